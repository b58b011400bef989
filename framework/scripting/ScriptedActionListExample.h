#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "speech/ITranslatable.h"
#include <memory>
#include <vector>

namespace Vel
{

class Action;
class Marker;

/// Shows how code builds a list of steps, and runs it.
class ScriptedActionListExample : public engine::Component, public ITranslatable
{
    REFLECT(ScriptedActionListExample, engine::Component, markerToMoveTo, inventoryItemIDToAdd, playerSpeechText,
            playerSpeechTranslationID, globalBoolVariableID)
    REFLECT_OPERATIONS(RunExampleOne, RunExampleTwo)

public:
    engine::Ref<Marker> markerToMoveTo;
    int inventoryItemIDToAdd = 0;
    std::string playerSpeechText = "This is a scripted ActionList!";
    int playerSpeechTranslationID = 0;
    int globalBoolVariableID = 0;

    /// The player walks to the marker, says something and gets an item.
    void RunExampleOne();
    /// Tells the value of a variable.
    void RunExampleTwo();

    std::string GetTranslatableString(int /*index*/) const override { return playerSpeechText; }
    int GetTranslationID(int /*index*/) const override { return playerSpeechTranslationID; }

private:
    void RunSteps(std::vector<std::shared_ptr<Action>> steps);
};

} // namespace Vel
