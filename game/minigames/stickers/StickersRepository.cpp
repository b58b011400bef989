#include "game/minigames/stickers/StickersRepository.h"
#include "engine/reflect/Register.h"
#include "game/minigames/IntegerList.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StickersPuzzle::StickersRepository)

namespace Tinmoor2::MiniGames::StickersPuzzle
{

void StickersRepository::OnEnabled()
{
    _addedSticker = _localVariables->GetVariable(0, Vel::VariableType::Integer);
    _addedStickersList = _localVariables->GetVariable(1, Vel::VariableType::String);
    _placedStickersList = _localVariables->GetVariable(2, Vel::VariableType::String);
}

std::vector<int> StickersRepository::GetAddedStickers() const
{
    return ReadIntegerList(*_addedStickersList);
}

void StickersRepository::SaveStickers(int stickerIndex)
{
    std::vector<int> added = GetAddedStickers();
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
