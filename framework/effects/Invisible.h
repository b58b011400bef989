#pragma once
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"

namespace Vel
{

/// Hides what designers see of its object, when the game runs.
class Invisible : public engine::Component
{
    REFLECT(Invisible, engine::Component, affectOwnSceneObject, childrenToAffect)

public:
    enum class ChildrenToAffect
    {
        None,
        OnlyActive,
        All
    };

    bool affectOwnSceneObject = true;
    ChildrenToAffect childrenToAffect = ChildrenToAffect::None;

protected:
    void OnCreated() override;
};
ENUM_NAMES(Invisible::ChildrenToAffect, None, OnlyActive, All)

} // namespace Vel
