/*
 * Gives a new track a free ID and finds a name to show for it.
 */
#include "sound/MusicStorage.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include <algorithm>

REGISTER_TYPE(Vel::MusicStorage)

namespace Vel
{

MusicStorage::MusicStorage(std::span<const int> idArray)
{
    // Counts up from 0, so {0, 1, 3} gives 2.
    while (std::ranges::count(idArray, ID) > 0)
        ID++;
}

std::string MusicStorage::Label() const
{
    if (!label.empty()) return label;
    return audioClip ? audioClip->GetName() : "Untitled";
}

} // namespace Vel
