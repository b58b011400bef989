/*
 * Keeps the album's progress in three variables: one integer for a requested sticker and two
 * strings that hold lists of integers. OnEnabled looks the variables up, so it has to run before
 * any other method. Nothing is cached: lists are parsed on each read and written back whole.
 */
#include "game/minigames/stickers/StickersRepository.h"
#include "engine/reflect/Register.h"
#include "game/minigames/IntegerList.h"
#include "scripting/Variables.h"

#include "game/minigames/PuzzleVariables.h"
REGISTER_TYPE(Tinmoor2::MiniGames::StickersPuzzle::StickersRepository)

namespace Tinmoor2::MiniGames::StickersPuzzle
{

void StickersRepository::OnEnabled()
{
    // The numbers 0 to 2 tell the variables apart and must stay matched with their types.
    _addedSticker = FindOrAddVariable(*_localVariables, 0, Vel::VariableType::Integer);
    _addedStickersList = FindOrAddVariable(*_localVariables, 1, Vel::VariableType::String);
    _placedStickersList = FindOrAddVariable(*_localVariables, 2, Vel::VariableType::String);
}

std::vector<int> StickersRepository::GetAddedStickers() const
{
    return ReadIntegerList(*_addedStickersList);
}

void StickersRepository::SaveStickers(int stickerIndex)
{
    std::vector<int> added = GetAddedStickers();
    // A sticker is listed once. With 0 and 3 saved, adding 3 changes nothing, while adding 6 gives
    // 0, 3, 6.
    if (std::ranges::find(added, stickerIndex) != added.end()) return;

    added.push_back(stickerIndex);
    WriteIntegerList(*_addedStickersList, added);
}

std::vector<int> StickersRepository::GetPlacedStickers() const
{
    return ReadIntegerList(*_placedStickersList);
}

void StickersRepository::SavePlacedStickers(const std::vector<int>& stickerTypes)
{
    WriteIntegerList(*_placedStickersList, stickerTypes);
}

} // namespace Tinmoor2::MiniGames::StickersPuzzle
