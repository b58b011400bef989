/*
 * Listens to the fixed joint on its own object and, when that breaks, makes the held pick-up drop
 * the joint before the object is destroyed.
 */
#include "interaction/dragging/JointBreaker.h"
#include "engine/bodies/FixedJoint.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "interaction/dragging/Moveable_PickUp.h"

REGISTER_TYPE(Vel::JointBreaker)

namespace Vel
{

void JointBreaker::OnCreated()
{
    fixedJoint = GetComponent<engine::FixedJoint>();
    if (fixedJoint) fixedJoint->broken.Add(this, &JointBreaker::OnJointBroken);
}

void JointBreaker::OnJointBroken(float /*force*/)
{
    // The joint may hold nothing, or something that isn't a pick-up.
    const engine::Body* held = fixedJoint->connectedBody;
    if (auto* pickUp = held ? held->GetComponent<Moveable_PickUp>() : nullptr) pickUp->UnsetFixedJoint();
    engine::Destroy(&Owner());
}

} // namespace Vel
