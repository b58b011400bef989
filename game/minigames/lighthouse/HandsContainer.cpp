/*
 * Moves hands in by type or takes them all off, and gives the caller a single reaction for a whole
 * group.
 */
#include "game/minigames/lighthouse/HandsContainer.h"
#include "engine/reflect/Register.h"
#include <algorithm>
#include <iterator>

REGISTER_TYPE(Tinmoor2::MiniGames::LighthousePuzzle::HandsContainer)

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

void HandsContainer::ResetHands()
{
    for (Hand* hand : _hands)
        hand->HandOff();
}

void HandsContainer::HandsOn(const std::vector<HandType>& handTypes, const engine::Reaction& onComplete)
{
    std::vector<Hand*> moving;
    for (const HandType type : handTypes)
        std::ranges::copy_if(_hands, std::back_inserter(moving),
                             [=](const auto& hand) { return hand->HandType() == type; });
    // The hand at the back gets the caller's reaction and the others an empty one.
    for (Hand* hand : moving)
        hand->HandOn(hand == moving.back() ? onComplete : engine::Reaction());
    // With no matching hand nobody would report back, so the caller is answered at once.
    if (moving.empty()) onComplete();
}

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
