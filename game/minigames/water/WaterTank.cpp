/*
 * Moves water between containers in a row. A move first checks the lead container and its
 * neighbours, and starts pouring only if all of them can take the step, so a refused move changes
 * no level. Where there is a neighbour, the lead's change and the opposite shares cancel out,
 * which keeps the total the same. InitializeWaterContainers has to run first, as the step is 0
 * until then.
 */
#include "game/minigames/water/WaterTank.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "game/minigames/water/WaterContainer.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::WaterPuzzle::WaterTank)

namespace Tinmoor2::MiniGames::WaterPuzzle
{

void WaterTank::InitializeWaterContainers(float waterFillingStep, const std::vector<float>& startWaterFillings)
{
    _waterFillingStep = waterFillingStep;
    for (std::size_t index = 0; index < _waterContainers.size(); ++index)
    {
        // The start values are indexed without a check, so there must be at least one for each
        // container.
        _waterContainers[index]->SetStartWaterFilling(startWaterFillings[index]);
        _maxFillingAmount = _waterContainers[index]->MaxFillingAmount();
    }
}

bool WaterTank::TryChangeWaterFillings(int leadContainerIndex, ArrowDirection arrowDirection,
                                       const engine::Reaction& onCompleteAction)
{
    const float change = arrowDirection == ArrowDirection::Up ? _waterFillingStep : -_waterFillingStep;
    WaterContainer& lead = *_waterContainers[static_cast<std::size_t>(leadContainerIndex)];
    const std::vector<WaterContainer*> neighbours = GetNeighbourContainers(leadContainerIndex);

    // Each neighbour must be able to take the whole step, though it gets a share.
    const bool canMove =
        lead.IsMoveAvailable(change) &&
        std::ranges::all_of(neighbours, [&](const auto* neighbour) { return neighbour->IsMoveAvailable(-change); });
    if (!canMove)
    {
        // Runs before the return, so the caller's reaction is already over when it sees false.
        onCompleteAction();
        return false;
    }
    // With a step of 1, raising a middle container takes 0.5 from each side, while raising one at
    // the end takes 1 from its only neighbour.
    for (WaterContainer* neighbour : neighbours)
        neighbour->ChangeWaterFilling(-change / static_cast<float>(neighbours.size()));
    // Only the lead's pour carries the action, so it comes once for a move and not once for each
    // container.
    lead.ChangeWaterFilling(change, onCompleteAction);
    return true;
}

// A container at either end has one neighbour, and a lone container has none.
std::vector<WaterContainer*> WaterTank::GetNeighbourContainers(int leadContainerIndex) const
{
    const auto lead = static_cast<std::size_t>(leadContainerIndex);
    std::vector<WaterContainer*> neighbours;
    if (lead + 1 < _waterContainers.size()) neighbours.push_back(_waterContainers[lead + 1]);
    if (lead > 0) neighbours.push_back(_waterContainers[lead - 1]);
    return neighbours;
}

bool WaterTank::AreContainersCorrectlyFilled(float winningWaterAmount) const
{
    // Counts the matches instead of stopping at the first miss, so that every level gets logged.
    std::size_t correct = 0;
    for (std::size_t index = 0; index < _waterContainers.size(); ++index)
    {
        const float filling = _waterContainers[index]->WatterFillingAmount();
        LogPuzzle("Container " + std::to_string(index + 1) + " filling : " + engine::ToText(filling));
        // For a goal of 3, a level of 2.99995 counts and 2.999 doesn't.
        if (std::abs(filling - winningWaterAmount) <= WaterContainer::tolerance) ++correct;
    }
    return correct == _waterContainers.size();
}

} // namespace Tinmoor2::MiniGames::WaterPuzzle
