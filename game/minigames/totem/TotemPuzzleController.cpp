/*
 * Runs the totem puzzle from reset to win. A reset fills the places from the saved totem, or from
 * the start composition when no usable save exists, and then enables blocks and palettes. Clicks
 * arrive as events: a first block is selected, a second one is swapped with it, and a selected
 * palette paints the clicked block. Swaps and successful paintings are saved at once, and the
 * totem is then compared with the correct composition. _previousBlock and _previousPalette hold
 * the selection, and they are never both set.
 */
#include "game/minigames/totem/TotemPuzzleController.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "game/minigames/totem/BlockPlace.h"
#include "game/minigames/totem/Palette.h"
#include "game/minigames/totem/TotemBlock.h"
#include "game/minigames/totem/TotemRepository.h"
#include "game/minigames/totem/TotemSoundController.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TotemPuzzle::TotemPuzzleController)

namespace Tinmoor2::MiniGames::TotemPuzzle
{

namespace
{

using enum ListRule;
// Compositions are indexed by place, so they need an entry for each one. Several loops also use
// InnerBlock without a null check, so no place may be without a block.
const bool needsLists = NeedLists(&TotemPuzzleController::StaticType,
                                  {
                                      {"_blockPlaces", NamesEvery, "BlockPlace"},
                                      {"_blockPlaces", EachHolds, "TotemBlock"},
                                      {"_blockConfig.CorrectTotemComposition", OneForEach, "_blockPlaces"},
                                      {"_blockConfig.StartTotemComposition", OneForEach, "_blockPlaces"},
                                  });

} // namespace

void TotemPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<TotemPuzzleStartEvent>::EventCallback, &TotemPuzzleController::StartGame);
    Listen(EventAggregator::Event<BlockClickedEvent>::EventCallback, &TotemPuzzleController::OnBlockClicked);
    Listen(EventAggregator::Event<PaletteClickedEvent>::EventCallback, &TotemPuzzleController::OnPaletteClicked);
    Listen(Vel::EventManager::OnFinishLoading, &TotemPuzzleController::OnFinishLoading);
}

// --- The start ---

void TotemPuzzleController::StartGame(engine::Object*, const TotemPuzzleStartEvent&)
{
    ResetPuzzle();
}

void TotemPuzzleController::OnFinishLoading(int)
{
    ResetPuzzle();
}

void TotemPuzzleController::ResetPuzzle()
{
    // Places find only the blocks that lie in them.
    if (_previousBlock) ReturnSelectedBlock();
    // The highlight is removed too, because selecting the palette again would otherwise enlarge it
    // from its already enlarged scale.
    if (_previousPalette) DeselectPalette();

    const std::vector<BlockModel> saved = GetSavedTotemBlocks();
    // A reference to one of the two lists, without a copy; saved has to live until the loop is
    // done.
    const std::vector<BlockModel>& shown = saved.empty() ? _blockConfig->StartTotemComposition : saved;
    for (std::size_t index = 0; index < _blockPlaces.size(); ++index)
        _blockPlaces[index]->Initialize(shown[index]);
    // Must come before SetItemsInteractable, which enables only those palettes that are marked as
    // present.
    SetPresentPalettes();
    SetItemsInteractable(true);
}

std::vector<BlockModel> TotemPuzzleController::GetSavedTotemBlocks() const
{
    const std::vector<int> types = _totemRepository->GetBlockTypes();
    const std::vector<int> colors = _totemRepository->GetBlockColors();
    // A save counts only as a whole. With five places, five types and four colours give an empty
    // list, and the start composition is shown.
    if (types.size() != _blockPlaces.size() || colors.size() != types.size()) return {};

    std::vector<BlockModel> blocks;
    for (std::size_t index = 0; index < types.size(); ++index)
    {
        const BlockModel* model = GetBlockModel(BlockType(types[index]), PaletteColor(colors[index]));
        // One pair without a known model discards the entire save, so that no place is left
        // without a model.
        if (!model) return {};
        blocks.push_back(*model);
    }
    return blocks;
}

const BlockModel* TotemPuzzleController::GetBlockModel(BlockType blockType, PaletteColor paletteColor) const
{
    const auto& models = _blockConfig->BlockModels;
    const auto found =
        std::ranges::find_if(models, [=](const BlockModel& model)
                             { return model.BlockType == blockType && model.PaletteColor == paletteColor; });
    // Points into the config's own list, so it is valid only as long as that list does not change.
    return found == models.end() ? nullptr : &*found;
}

void TotemPuzzleController::SetPresentPalettes()
{
    for (Palette* palette : _palettes)
    {
        switch (palette->PaletteColor())
        {
        // The repository keeps no flag for Clear, so such a palette is left as it is.
        case PaletteColor::Clear: break;
        case PaletteColor::Blue: palette->SetIsPresent(_totemRepository->IsBluePalettePresent()); break;
        case PaletteColor::Green: palette->SetIsPresent(_totemRepository->IsGreenPalettePresent()); break;
        case PaletteColor::Black: palette->SetIsPresent(_totemRepository->IsBlackPalettePresent()); break;
        case PaletteColor::Red: palette->SetIsPresent(_totemRepository->IsRedPalettePresent()); break;
        case PaletteColor::White: palette->SetIsPresent(_totemRepository->IsWhitePalettePresent()); break;
        }
    }
}

void TotemPuzzleController::SetItemsInteractable(bool isInteractable)
{
    for (const BlockPlace* place : _blockPlaces)
        place->InnerBlock()->SetInteractable(isInteractable);
    for (Palette* palette : _palettes)
        palette->SetInteractable(isInteractable);
}

// --- The player's taps ---

void TotemPuzzleController::OnBlockClicked(engine::Object*, const BlockClickedEvent& eventData)
{
    TotemBlock& block = *eventData.TotemBlock;
    if (!block.CurrentPlace()) return; // before the start

    if (!_previousBlock && !_previousPalette)
    {
        SelectBlock(block);
        return;
    }
    // A second click on the selected block puts it back. Nothing has changed, so there is no save
    // and no check.
    if (_previousBlock == &block)
    {
        ReturnSelectedBlock();
        _soundController->PlayPutBlockSound();
        return;
    }
    // With no block selected, a palette must be, because the case with neither has already
    // returned. ColorBlock relies on this.
    if (_previousBlock) SwapBlocks(block);
    else ColorBlock(block);
    CheckForWin();
}

void TotemPuzzleController::OnPaletteClicked(engine::Object*, const PaletteClickedEvent& eventData)
{
    // Only one kind of selection may be open, or the next click on a block could mean both a swap
    // and a painting.
    if (_previousBlock) ReturnSelectedBlock();

    Palette* palette = eventData.Palette;
    // Has to be noted before DeselectPalette clears the field. A click on the selected palette
    // only deselects it.
    const bool wasSelected = _previousPalette == palette;
    if (_previousPalette) DeselectPalette();
    if (wasSelected)
    {
        _soundController->PlayPutColorSound();
        return;
    }
    palette->SetIsSelected(true);
    _previousPalette = palette;
    _soundController->PlayPickColorSound();
}

void TotemPuzzleController::SelectBlock(TotemBlock& block)
{
    block.SetIsSelected(true);
    _soundController->PlayPickBlockSound();
    _previousBlock = &block;
    // Changes the parent in the scene only. CurrentPlace and the place's InnerBlock stay as they
    // were, so the block can be returned or swapped later.
    block.Owner().SetParent(_temporaryParentForSelectedBlock);
}

void TotemPuzzleController::ReturnSelectedBlock()
{
    _previousBlock->SetIsSelected(false);
    // Setting the same place again moves the block back under it and to its origin.
    _previousBlock->SetCurrentPlace(_previousBlock->CurrentPlace());
    _previousBlock = nullptr;
}

void TotemPuzzleController::DeselectPalette()
{
    _previousPalette->SetIsSelected(false);
    _previousPalette = nullptr;
}

void TotemPuzzleController::ColorBlock(TotemBlock& block)
{
    const BlockModel* model = GetBlockModel(block.BlockModel().BlockType, _previousPalette->PaletteColor());
    // No model of this type exists in this colour: the block keeps its look and the palette stays
    // selected for another try.
    if (!model) return;

    block.SetBlockModel(*model);
    // One selection paints one block; for the next, the player has to pick the palette again.
    DeselectPalette();
    _soundController->PlayPutColorSound();
    SaveTotemBlocks();
}

void TotemPuzzleController::SwapBlocks(TotemBlock& block)
{
    // Both places are read first, because SetInnerBlock overwrites the block's CurrentPlace. If A
    // from place 0 is selected and B in place 2 is clicked, place 0 gets B and place 2 gets A.
    BlockPlace* selectedPlace = _previousBlock->CurrentPlace();
    BlockPlace* tappedPlace = block.CurrentPlace();
    selectedPlace->SetInnerBlock(&block);
    tappedPlace->SetInnerBlock(_previousBlock);
    _previousBlock->SetIsSelected(false);
    _previousBlock = nullptr;
    _soundController->PlayPutBlockSound();
    SaveTotemBlocks();
}

void TotemPuzzleController::SaveTotemBlocks()
{
    std::vector<int> types;
    std::vector<int> colors;
    for (const BlockPlace* place : _blockPlaces)
    {
        // Stored as the enum's number, in the order of the places: a red Bird adds 3 to the types
        // and 4 to the colours. Reordering either enum would change the meaning of existing saves.
        const BlockModel& model = place->InnerBlock()->BlockModel();
        types.push_back(static_cast<int>(model.BlockType));
        colors.push_back(static_cast<int>(model.PaletteColor));
    }
    _totemRepository->SaveBlockTypes(types);
    _totemRepository->SaveBlockColors(colors);
}

void TotemPuzzleController::CheckForWin()
{
    for (std::size_t index = 0; index < _blockPlaces.size(); ++index)
    {
        const BlockModel& shown = _blockPlaces[index]->InnerBlock()->BlockModel();
        const BlockModel& correct = _blockConfig->CorrectTotemComposition[index];
        // Only type and colour count; sprite and scale are not compared. The first difference ends
        // the check.
        if (shown.BlockType != correct.BlockType || shown.PaletteColor != correct.PaletteColor) return;
    }
    // The solved totem takes no more clicks until a reset enables the items again.
    SetItemsInteractable(false);
    _soundController->PlayWinSound();
    LogPuzzle("TotemPuzzle finished");
    EventAggregator::Post(this, TotemPuzzleFinishEvent());
}

} // namespace Tinmoor2::MiniGames::TotemPuzzle
