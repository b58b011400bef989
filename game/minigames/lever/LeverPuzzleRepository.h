/*
 * Keeps no state of its own beyond references to two boolean variables, so what is added is read
 * back from them and outlasts a reset of the puzzle.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "scripting/GVar.h"

namespace Tinmoor2::MiniGames::LeverPuzzle
{

/// What the variables of its object remember: which levers the player has added.
class LeverPuzzleRepository : public engine::Component
{
    REFLECT(LeverPuzzleRepository, engine::Component)
    NEEDS(_variables)

public:
    void AddDoorLever() { Add(_haveDoorLever); }
    void AddStickLever() { Add(_haveStickLever); }
    // A variable that isn't bound yet, as before OnEnabled, counts as a lever not found.
    bool IsDoorLeverPresent() const { return _haveDoorLever && _haveDoorLever->BooleanValue(); }
    bool IsStickLeverPresent() const { return _haveStickLever && _haveStickLever->BooleanValue(); }

protected:
    void OnEnabled() override;

private:
    engine::Ref<Vel::Variables> _variables;
    engine::Ref<Vel::GVar> _haveDoorLever;
    engine::Ref<Vel::GVar> _haveStickLever;

    static void Add(Vel::GVar* haveLever);
};

} // namespace Tinmoor2::MiniGames::LeverPuzzle
