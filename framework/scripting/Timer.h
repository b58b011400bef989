#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class ActionListAsset;
class GVar;

/// Counts up or down in steps of game time, from one bound to the other.
class Timer : public engine::Object
{
    REFLECT(Timer, engine::Object, id, label, linkToVariable, variableID, updateIncreaseAmount, updateFrequency,
            minValue, maxValue, loops, actionListAssetOnUpdate, actionListAssetOnComplete, onlyRunDuringGameplay)

public:
    int id = 0;
    std::string label;
    bool linkToVariable = false; ///< the value is that of a global variable
    int variableID = 0;
    float updateIncreaseAmount = 1; ///< negative to count down
    float updateFrequency = 1;      ///< seconds between two steps
    float minValue = 0;
    float maxValue = 10;
    bool loops = false;                                   ///< goes on from the other bound, rather than complete
    engine::Ref<ActionListAsset> actionListAssetOnUpdate; ///< also runs at the start
    engine::Ref<ActionListAsset> actionListAssetOnComplete;
    bool onlyRunDuringGameplay = false;

    Timer() = default;
    /// With an ID that is none of these.
    explicit Timer(const std::vector<int>& usedIDs);

    int ID() const { return id; }
    const std::string& Label();
    bool IsRunning() const { return isOn; }
    float Value();
    void SetValue(float value);
    /// How far it is on the way from the lowest to the highest value, from 0 to 1.
    float Progress();
    /// That holds the value; none when the timer does.
    GVar* Variable();

    /// From its first value on. One that runs already only brings its value within the bounds.
    void Start();
    /// From where it was stopped.
    void Resume(bool resetTicker = true);
    void Stop() { isOn = false; }
    /// Once a frame.
    void Update();
    /// As a new game begins with it.
    void SetDefaultState();

    static std::string CreateSaveData(const std::vector<std::shared_ptr<Timer>>& timers);
    /// Into the game's timers.
    static void LoadSaveData(const std::string& dataString);

private:
    float ticker = 0; ///< seconds until the next step
    float unlinkedValue = 0;
    bool isOn = false;
    engine::Ref<GVar> variable;

    bool CountsUp() const { return updateIncreaseAmount > 0; }
    float FirstValue() const { return CountsUp() ? minValue : maxValue; }
    float LastValue() const { return CountsUp() ? maxValue : minValue; }
    bool HasReached(float value, float bound) const { return CountsUp() ? value >= bound : value <= bound; }
    float Limit(float value) const;
    void OnUpdate();
    void OnComplete();
};

} // namespace Vel
