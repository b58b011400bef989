#include "game/minigames/lighthouse/HandsContainer.h"
#include "engine/reflect/Register.h"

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
    for (const HandType type : handTypes)
    {
        for (Hand* hand : _hands)
        {
            if (hand->HandType() == type) hand->HandOn(type == handTypes.back() ? onComplete : engine::Reaction());
        }
    }
}

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
