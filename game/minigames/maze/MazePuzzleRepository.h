#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "scripting/GVar.h"
#include <vector>

namespace Vel
{
class Variables;
}

namespace Tinmoor2::MiniGames::MazePuzzle
{

struct MazeStageSaveResult
{
    REFLECT_VALUE(MazeStageSaveResult, StageIndex, HasVisitedAllCells)

    int StageIndex = 0;
    bool HasVisitedAllCells = false;
};

/// The finished stages, as saves hold them.
struct MazePuzzleSaveResult
{
    REFLECT_VALUE(MazePuzzleSaveResult, SavedStages)

    std::vector<MazeStageSaveResult> SavedStages; ///< in the order in which they were finished
};

/// What the variables of its object remember of the maze.
class MazePuzzleRepository : public engine::Component
{
    REFLECT(MazePuzzleRepository, engine::Component)
    NEEDS(_variables)

public:
    /// Reads them anew.
    void UpdateSavedStages();
    /// The next one to play, if there is one.
    int GetStageIndex() const { return static_cast<int>(_mazeSaveResult.SavedStages.size()); }
    void SaveStage(int stageIndex, bool hasVisitedAllCells);
    bool AreAllCellsVisitedForAllStages(int stageCountToCheck) const;

protected:
    void OnEnabled() override;

private:
    engine::Ref<Vel::Variables> _variables;
    engine::Ref<Vel::GVar> _mazeStagesStats;
    MazePuzzleSaveResult _mazeSaveResult;
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
