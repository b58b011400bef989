/*
 * Keeps the finished stages in memory and, as JSON text, in the object's first variable.
 * UpdateSavedStages replaces the record in memory, and SaveStage adds to it and writes it all
 * back.
 */
#include "game/minigames/maze/MazePuzzleRepository.h"
#include "engine/formats/RecordJson.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "scripting/Variables.h"

#include "game/minigames/PuzzleVariables.h"
REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeStageSaveResult)
REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazePuzzleSaveResult)
REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazePuzzleRepository)

namespace Tinmoor2::MiniGames::MazePuzzle
{

void MazePuzzleRepository::OnEnabled()
{
    UpdateSavedStages();
}

void MazePuzzleRepository::UpdateSavedStages()
{
    _mazeStagesStats = FindOrAddVariable(*_variables, 0, Vel::VariableType::String);
    MazePuzzleSaveResult saved;
    const bool isRead =
        engine::FromJson(_mazeStagesStats->TextValue(), &saved, engine::FieldTypeOf<MazePuzzleSaveResult>());
    // Text that cannot be read gives an empty record, so play begins at index 0.
    _mazeSaveResult = isRead ? std::move(saved) : MazePuzzleSaveResult();
}

void MazePuzzleRepository::SaveStage(int stageIndex, bool hasVisitedAllCells)
{
    _mazeSaveResult.SavedStages.push_back({stageIndex, hasVisitedAllCells});
    _mazeStagesStats->SetTextValue(engine::ToJson(&_mazeSaveResult, engine::FieldTypeOf<MazePuzzleSaveResult>()));
}

bool MazePuzzleRepository::AreAllCellsVisitedForAllStages(int stageCountToCheck) const
{
    int visited = 0;
    for (const MazeStageSaveResult& stage : _mazeSaveResult.SavedStages)
    {
        // Entries for a replayed stage may follow: with 0 full, 1 full, 2 not full and then 2
        // full, the count reaches 3. With 1 not full it stays at 1.
        if (stage.StageIndex == visited && stage.HasVisitedAllCells) ++visited;
    }
    return visited == stageCountToCheck;
}

} // namespace Tinmoor2::MiniGames::MazePuzzle
