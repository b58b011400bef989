/*
 * Finds the path on its object at the start and flips its type at each call.
 */
#include "game/services/scene/PathController.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "navigation/Paths.h"

REGISTER_TYPE(PathController)

void PathController::OnStarted()
{
    paths = GetComponent<Vel::Paths>();
    if (!paths) engine::LogError("There is no path on '" + GetName() + "'.");
}

void PathController::ChangePathDirection()
{
    if (!paths) return;

    // The flag starts as false, so the first call sets ReverseOnly and the second ForwardOnly.
    paths->pathType = direction ? Vel::Vel_PathType::ForwardOnly : Vel::Vel_PathType::ReverseOnly;
    direction = !direction;
}
