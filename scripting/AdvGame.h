#pragma once
#include "scripting/ActionParameter.h"
#include <string>

namespace engine
{
class SceneObject;
}

namespace Vel
{

class ActionListAsset;
class Conversation;
class LocalVariables;
class RuntimeActionList;

/// What every part of the framework needs for texts and scripts.
class AdvGame
{
public:
    // Save strings join records with "|" and fields with ":", which must not occur inside a value.
    static std::string PrepareStringForSaving(const std::string& text);
    static std::string PrepareStringForLoading(const std::string& text);

    /// Replaces "[var:3]" and its like by what they stand for.
    static std::string ConvertTokens(const std::string& text);
    static std::string ConvertTokens(const std::string& text, int languageNumber, LocalVariables* localVariables,
                                     const ActionParameters& parameters);

    // --- Running list assets: none when there is nothing to run ---

    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, Conversation* endConversation, int index,
                                                 bool doSkip, bool addToSkipQueue);
    /// With a value for one parameter; -1 for none.
    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, int parameterID = -1, int parameterValue = 0);
    /// With an object for the first parameter.
    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, engine::SceneObject* parameterValue);
    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, int index, bool addToSkipQueue);
    static RuntimeActionList* RunActionListAsset(ActionListAsset* asset, Conversation* endConversation);
    static RuntimeActionList* SkipActionListAsset(ActionListAsset* asset, int index = 0,
                                                  Conversation* endConversation = nullptr);
};

} // namespace Vel
