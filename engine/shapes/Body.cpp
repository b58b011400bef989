/*
 * Enters each body into the global `shapes` when it is created.
 */
#include "engine/shapes/Body.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Shapes.h"

REGISTER_TYPE(engine::Body)

namespace engine
{

void Body::OnCreated()
{
    shapes.Add(*this);
}

} // namespace engine
