/*
 * Marks the shared mesh outdated when a surface is enabled or disabled, and has it prepared on
 * start.
 */
#include "engine/navigation/NavMeshSurface.h"
#include "engine/navigation/NavMesh.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::NavMeshSurface)

namespace engine
{

void NavMeshSurface::OnEnabled()
{
    navMesh.MarkChanged();
}

void NavMeshSurface::OnStarted()
{
    navMesh.Prepare();
}

void NavMeshSurface::OnDisabled()
{
    navMesh.MarkChanged();
}

} // namespace engine
