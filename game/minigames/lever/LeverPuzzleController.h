/*
 * Declares the hub between the columns, which hold the levers, the bulbs, which show a full row,
 * and the repository, which keeps the found levers. Event handlers and the reflected operations
 * end in the same methods, so both ways change the state alike.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/lever/LeverConfig.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::LeverPuzzle
{

class LeverBulb;
class LeverColumn;
class LeverPuzzleRepository;
struct LeverClickedEvent;

/// Each tap moves all levers, until they stand in the right row.
class LeverPuzzleController : public engine::Component
{
    REFLECT(LeverPuzzleController, engine::Component, _leverConfig, _columns, _correctPlaceIndex, _bulbs,
            _leverPuzzleRepository)
    REFLECT_OPERATIONS(TestResetPuzzle, AddDoorLever, AddStickLever)
    NEEDS(_leverConfig, _columns, _bulbs, _leverPuzzleRepository, _sound)

public:
    void AddDoorLever();
    void AddStickLever();
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    engine::Ref<LeverConfig> _leverConfig;
    std::vector<engine::Ref<LeverColumn>> _columns;
    // Counted from 0 at the top, like the places of a column; with 2 the puzzle is won when each
    // column's lever is in the third place.
    int _correctPlaceIndex = 0;                 ///< the row
    std::vector<engine::Ref<LeverBulb>> _bulbs; ///< one for each row
    engine::Ref<LeverPuzzleRepository> _leverPuzzleRepository;
    engine::Ref<Vel::Sound> _sound;
    // Set by FinishPuzzle and cleared only by ResetPuzzle. While it holds, neither the end of a
    // slide nor a newly found lever unlocks the levers.
    bool isFinished = false;

    void StartGame(engine::Object* sender, const LeverPuzzleStartEvent& eventData);
    void OnFinishLoading(int saveID);
    void OnLeverClicked(engine::Object* sender, const LeverClickedEvent& eventData);
    void OnAddDoorLever(engine::Object* sender, const LeverPuzzleAddDoorLeverEvent& eventData);
    void OnAddStickLever(engine::Object* sender, const LeverPuzzleAddStickLeverEvent& eventData);
    void ResetPuzzle();
    void AddLever(LeverCategory category);
    void SetBulbsState();
    void OnLeversMoved();
    void SetLeversInteractable(bool isInteractable);
    bool CheckForWin() const;
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::LeverPuzzle
