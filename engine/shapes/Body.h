#pragma once
#include "engine/scene/Component.h"

namespace engine
{

/// Makes an object one that moves about: the colliders on it and on its children enter and leave others.
/// Two colliders without a body belong to the scenery, and never meet however they lie.
class Body : public Component
{
    REFLECT(Body, Component)

protected:
    void OnCreated() override;
};

} // namespace engine
