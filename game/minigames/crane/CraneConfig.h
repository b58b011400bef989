#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Tinmoor2::MiniGames::CranePuzzle
{

class CraneConfig : public engine::Asset
{
    REFLECT(CraneConfig, engine::Asset, CorrectSequence, TargetAnswerCount, ClickSound, WinSound)

public:
    std::vector<int> CorrectSequence; ///< the button for each step of the crane
    int TargetAnswerCount = 1;        ///< right ones in a row
    engine::Ref<engine::AudioClip> ClickSound;
    engine::Ref<engine::AudioClip> WinSound;
};

} // namespace Tinmoor2::MiniGames::CranePuzzle
