/*
 * Hands the joint over to `bodies` when it is enabled.
 */
#include "engine/bodies/FixedJoint.h"
#include "engine/bodies/Bodies.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::FixedJoint)

namespace engine
{

void FixedJoint::OnEnabled()
{
    bodies.Add(*this);
}

} // namespace engine
