#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "interaction/input/SimulateInputType.h"
#include "kernel/GameState.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class ActionListAsset;

enum class ActiveInputButtonType
{
    OnButtonDown,
    OnButtonUp
};
ENUM_NAMES(ActiveInputButtonType, OnButtonDown, OnButtonUp)

using FlagsGameState = std::vector<GameState>;

/// Runs a script when an input is used.
class ActiveInput : public engine::Object
{
    REFLECT(ActiveInput, engine::Object, label, ID, inputName, enabledOnStart, gameState, gameStateFlags,
            actionListAsset, inputType, axisThreshold, buttonType, hasUpgraded)

public:
    std::string label;
    int ID = 0; ///< by which saved games know it; see `Upgrade`
    std::string inputName;
    bool enabledOnStart = true;
    GameState gameState = GameState::Normal;             ///< of older data; see `Upgrade`
    FlagsGameState gameStateFlags = {GameState::Normal}; ///< in which it acts
    engine::Ref<ActionListAsset> actionListAsset;
    SimulateInputType inputType = SimulateInputType::Button;
    float axisThreshold = 0.2f; ///< below 0 for the other direction
    ActiveInputButtonType buttonType = ActiveInputButtonType::OnButtonDown;
    bool hasUpgraded = true;

    ActiveInput() = default;
    explicit ActiveInput(int ID) : ID(ID) {}
    /// With an ID that is none of these.
    explicit ActiveInput(const std::vector<int>& usedIDs);

    std::string Label() const;
    bool IsEnabled() const { return isEnabled; }
    /// Not without the name of an input.
    void SetIsEnabled(bool value);
    void SetDefaultState() { isEnabled = enabledOnStart; }
    bool IsGameStateValid(GameState state) const;

    /// True when it was used in this frame, in a state of the game in which it acts.
    bool TestForInput();
    bool TriggerIfStateMatches();

    /// Brings the settings' records up to date, which may be of an older kind, or have no ID.
    static void Upgrade();
    /// Which of them are enabled, as a text for saved games: "1:1|2:0".
    static std::string CreateSaveData(const std::vector<std::shared_ptr<ActiveInput>>& activeInputs);
    static void LoadSaveData(const std::string& dataString);

private:
    bool isEnabled = false; ///< in the running game

    bool WasInputUsed() const;
};

} // namespace Vel
