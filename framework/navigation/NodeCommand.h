#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"

namespace engine
{
class SceneObject;
}

namespace Vel
{

class ActionListAsset;
class Cutscene;
enum class ActionListSource;

/// What runs when a character reaches a node of a path.
struct NodeCommand
{
    REFLECT_VALUE(NodeCommand, cutscene, actionListAsset, parameterID, pausesCharacter)

    engine::Ref<Cutscene> cutscene;
    engine::Ref<ActionListAsset> actionListAsset;
    int parameterID = -1;        ///< receives the character; -1 for none
    bool pausesCharacter = true; ///< the character runs the list itself, and waits for it

    /// Hands the character over, and runs a list that nobody waits for.
    void SetParameter(ActionListSource source, engine::SceneObject* sceneObject) const;
};

} // namespace Vel
