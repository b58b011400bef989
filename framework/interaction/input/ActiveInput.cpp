/*
 * Watches a named button or axis and, in the game states it is meant for, fires an event and runs
 * a script asset. `TestForInput` checks the enabled flag, the state and the input in turn, then
 * leaves the rest to `TriggerIfStateMatches`, which can also be called alone. The static methods
 * handle lists of inputs: `Upgrade` fills in the IDs by which saved games find the enabled flags
 * again.
 */
#include "interaction/input/ActiveInput.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"
#include <algorithm>

REGISTER_TYPE(Vel::ActiveInput)

namespace Vel
{

ActiveInput::ActiveInput(const std::vector<int>& usedIDs) : ID(FindFreeID(usedIDs, 1)) {}

std::string ActiveInput::Label() const
{
    if (!label.empty()) return label;
    return inputName.empty() ? "(Untitled)" : inputName;
}

void ActiveInput::SetIsEnabled(bool value)
{
    // Without an input name, enabling only logs a warning; disabling works regardless.
    if (value && inputName.empty()) VelDebug::LogWarning("Active input " + std::to_string(ID) + " has no input name!");
    else isEnabled = value;
}

bool ActiveInput::IsGameStateValid(GameState state) const
{
    return std::ranges::count(gameStateFlags, state) > 0;
}

// --- Use ---

bool ActiveInput::TestForInput()
{
    // A press that isn't meant for it is left to others.
    return isEnabled && IsGameStateValid(KickStarter::stateHandler()->gameState()) && WasInputUsed() &&
           TriggerIfStateMatches();
}

bool ActiveInput::WasInputUsed() const
{
    PlayerInput* input = KickStarter::playerInput();
    if (!input) return false;

    if (inputType == SimulateInputType::Axis)
    {
        const float value = input->InputGetAxis(inputName);
        // The sign of the threshold picks the direction: 0.2 is passed by 0.3, and -0.2 by -0.3.
        // An axis held there passes at every call.
        return axisThreshold < 0 ? value < axisThreshold : value > axisThreshold;
    }
    return buttonType == ActiveInputButtonType::OnButtonDown ? input->InputGetButtonDown(inputName)
                                                             : input->InputGetButtonUp(inputName);
}

bool ActiveInput::TriggerIfStateMatches()
{
    if (!IsGameStateValid(KickStarter::stateHandler()->gameState())) return false;

    EventManager::Call_OnActiveInputFire(this);

    // A list that is still running isn't started again unless it allows that. The event has fired
    // by then, and the input still counts as used.
    const bool isBusy = actionListAsset && !actionListAsset->canRunMultipleInstances &&
                        KickStarter::actionListAssetManager()->IsListRunning(actionListAsset);
    if (actionListAsset && !isBusy) AdvGame::RunActionListAsset(actionListAsset);
    return true;
}

// --- The settings' list ---

void ActiveInput::Upgrade()
{
    const SettingsManager* settings = KickStarter::settingsManager();

    // All IDs are collected first. With records 0 and 1, numbering in a single pass could give the
    // first the 1 that the second has.
    std::vector<int> usedIDs;
    for (const auto& activeInput : settings->activeInputs)
    {
        if (activeInput) usedIDs.push_back(activeInput->ID);
    }
    for (const auto& activeInput : settings->activeInputs)
    {
        if (!activeInput) continue;

        if (activeInput->ID == 0) usedIDs.push_back(activeInput->ID = FindFreeID(usedIDs, 1));
        // Done once per record, or flags chosen later would be overwritten by the old single
        // state.
        if (!activeInput->hasUpgraded) activeInput->gameStateFlags = {activeInput->gameState};
        activeInput->hasUpgraded = true;
    }
}

std::string ActiveInput::CreateSaveData(const std::vector<std::shared_ptr<ActiveInput>>& activeInputs)
{
    std::vector<std::string> states;
    for (const auto& activeInput : activeInputs)
    {
        if (activeInput) states.push_back(std::to_string(activeInput->ID) + (activeInput->isEnabled ? ":1" : ":0"));
    }
    return engine::Join(states, "|");
}

// The text "1:1|2:0" enables input 1 and disables 2; inputs that it doesn't name keep their state.
void ActiveInput::LoadSaveData(const std::string& dataString)
{
    const SettingsManager* settings = KickStarter::settingsManager();

    for (const std::string& state : engine::Split(dataString, "|"))
    {
        const std::vector<std::string> fields = engine::Split(state, ":");
        if (fields.size() < 2) continue;

        // An unreadable ID becomes 0, which no upgraded record has.
        const int ID = engine::ParseInt(fields[0]).value_or(0);
        for (const auto& activeInput : settings->activeInputs)
        {
            if (activeInput && activeInput->ID == ID) activeInput->isEnabled = engine::ParseInt(fields[1]) == 1;
        }
    }
}

} // namespace Vel
