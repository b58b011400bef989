#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Reflect.h"
#include "scripting/ActionListSource.h"

namespace engine
{
class Texture;
}

namespace Vel
{

class ActionListAsset;
class Cutscene;

/// One of the arrows of an `ArrowPrompt`.
struct Arrow
{
    REFLECT_VALUE(Arrow, isPresent, linkedCutscene, linkedActionList, texture)

    bool isPresent = false;
    engine::Ref<Cutscene> linkedCutscene;
    engine::Ref<ActionListAsset> linkedActionList;
    engine::Ref<engine::Texture> texture;
    engine::Rect rect; ///< where it was drawn last, in pixels from the upper left

    /// The script that the source asks for, if there is one.
    void Run(ActionListSource actionListSource) const;
    void Draw() const;
};

} // namespace Vel
