#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class FixedJoint;
}

namespace Vel
{

/// Lets a pick-up go when the joint on this object that holds it breaks.
class JointBreaker : public engine::Component
{
    REFLECT(JointBreaker, engine::Component)

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::FixedJoint> fixedJoint;

    void OnJointBroken(float force);
};

} // namespace Vel
