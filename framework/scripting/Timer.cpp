/*
 * Moves a value in fixed steps from one bound to the other, as Update counts a ticker down by the
 * frame time. The value lives in the timer or in a linked global variable, and Value and SetValue
 * hide which. Start begins at the first value, while Resume keeps the current one. At the last
 * value the timer completes or, if it loops, goes round again. The save methods write the timers'
 * state as text and restore it by timer ID.
 */
#include "scripting/Timer.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "scripting/AdvGame.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/Records.h"
#include "scripting/VariablesManager.h"

REGISTER_TYPE(Vel::Timer)

namespace Vel
{

Timer::Timer(const std::vector<int>& usedIDs) : id(FindFreeID(usedIDs)) {}

const std::string& Timer::Label()
{
    if (label.empty()) label = "(Untitled)";
    return label;
}

// --- The value ---

GVar* Timer::Variable()
{
    if (!linkToVariable) return nullptr;

    // A variable that was found is kept until SetDefaultState clears it; a failed search is
    // repeated at the next call.
    if (!variable) variable = GlobalVariables::GetVariable(variableID, false);
    return variable;
}

float Timer::Value()
{
    if (!linkToVariable) return unlinkedValue;

    const GVar* linked = Variable();
    if (!linked) return 0;
    return linked->type == VariableType::Float ? linked->floatVal : static_cast<float>(linked->val);
}

void Timer::SetValue(float value)
{
    if (!linkToVariable)
    {
        unlinkedValue = value;
        return;
    }
    GVar* linked = Variable();
    if (!linked) return;

    if (linked->type == VariableType::Float) linked->SetFloatValue(value);
    else linked->SetIntegerValue(engine::TruncateToInt(value));
    linked->Upload(VariableLocation::Global);
}

float Timer::Progress()
{
    return engine::InverseLerp(minValue, maxValue, Value());
}

float Timer::Limit(float value) const
{
    return std::min(std::max(value, minValue), maxValue);
}

// --- Running ---

void Timer::SetDefaultState()
{
    isOn = false;
    variable = nullptr;
    unlinkedValue = FirstValue();
}

void Timer::Start()
{
    const float value = Limit(Value());
    // This matters for a timer that already runs, as a stopped one is set to its first value
    // below. Counting up from 0 to 10 with a value of 12, the limit gives 10; a looping timer
    // stays there, and one that does not loop goes back to 0.
    SetValue(!loops && HasReached(value, LastValue()) ? FirstValue() : value);
    if (isOn) return;

    isOn = true;
    SetValue(FirstValue());
    ticker = updateFrequency;
    AdvGame::RunActionListAsset(actionListAssetOnUpdate);
    EventManager::Call_OnTimerStart(this);
}

void Timer::Resume(bool resetTicker)
{
    if (isOn) return;

    isOn = true;
    SetValue(Limit(Value()));
    if (resetTicker) ticker = updateFrequency;
    EventManager::Call_OnTimerStart(this);
}

void Timer::Update()
{
    if (!isOn || updateIncreaseAmount == 0 || updateFrequency <= 0) return;

    const SceneChanger* changer = KickStarter::sceneChanger();
    if (changer->IsLoading()) return;

    const StateHandler* state = KickStarter::stateHandler();
    // Returning before the ticker is touched freezes the wait, so the remaining seconds are still
    // due when gameplay returns.
    if (onlyRunDuringGameplay && !state->IsInGameplay()) return;

    if (maxValue <= minValue)
    {
        VelDebug::LogWarning("Timer " + Label() + " must have a 'Max value' greater than its 'Min value'");
        return;
    }

    ticker -= engine::clock.GetFrameTime();
    if (ticker > 0) return;
    // Time beyond zero is dropped, and a frame makes one step at most: with a frequency of 0.1, a
    // frame of 0.25 seconds still gives one.
    ticker = updateFrequency;

    if (linkToVariable && !Variable())
    {
        engine::LogWarning("Cannot find Global variable with ID = " + std::to_string(variableID) + " for Timer " +
                           Label());
        return;
    }

    SetValue(Value() + updateIncreaseAmount);
    const float value = Value(); // a variable may have cut off its fraction
    if (!HasReached(value, LastValue())) return OnUpdate();

    if (!loops)
    {
        SetValue(LastValue());
        return OnComplete();
    }
    // A loop shows the last value if a step lands on it. From 0 to 10 in steps of 1, 10 stays for
    // one step and 11 then becomes 0; in steps of 3, 9 is followed by 12, which becomes 0 at once.
    if (value != LastValue()) SetValue(FirstValue());
    OnUpdate();
}

void Timer::OnUpdate()
{
    AdvGame::RunActionListAsset(actionListAssetOnUpdate);
    EventManager::Call_OnTimerUpdate(this);
}

void Timer::OnComplete()
{
    // Cleared before the list and the event, so that a Start called from either makes a full
    // restart and is not undone here.
    isOn = false;
    AdvGame::RunActionListAsset(actionListAssetOnComplete);
    EventManager::Call_OnTimerComplete(this);
}

// --- Saving: "3:1:4.5:0.25|4:0:0:1" ---

std::string Timer::CreateSaveData(const std::vector<std::shared_ptr<Timer>>& timers)
{
    std::vector<std::string> records;
    for (const auto& timer : timers)
    {
        if (!timer) continue;

        // The fields are ID, running flag, value and ticker: "3:1:4.5:0.25" is timer 3, running at
        // 4.5 with 0.25 seconds to its next step.
        records.push_back(std::to_string(timer->id) + (timer->isOn ? ":1:" : ":0:") + engine::ToText(timer->Value()) +
                          ":" + engine::ToText(timer->ticker));
    }
    return engine::Join(records, "|");
}

void Timer::LoadSaveData(const std::string& dataString)
{
    const VariablesManager* manager = KickStarter::variablesManager();
    if (dataString.empty()) return;

    for (const std::string& record : engine::Split(dataString, "|"))
    {
        const std::vector<std::string> fields = engine::Split(record, ":");
        if (fields.size() < 4) continue;

        Timer* timer = manager->GetTimer(engine::ParseInt(fields[0]).value_or(0));
        if (!timer) continue;

        // Resume does nothing for a running timer, so the flag must be cleared first. The ticker
        // and value are loaded before it because it limits the value and announces the start.
        timer->isOn = false;
        timer->ticker = engine::ParseFloat(fields[3]).value_or(0);
        timer->SetValue(engine::ParseFloat(fields[2]).value_or(0));
        // It goes on from there, as if nothing had happened.
        if (engine::ParseInt(fields[1]) == 1) timer->Resume(false);
    }
}

} // namespace Vel
