#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/totem/BlockConfig.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Tinmoor2::MiniGames::TotemPuzzle
{

class BlockPlace;
class Palette;
class TotemBlock;
class TotemRepository;
class TotemSoundController;
struct BlockClickedEvent;
struct PaletteClickedEvent;

/// Blocks are swapped and painted until the totem is as it should be.
class TotemPuzzleController : public engine::Component
{
    REFLECT(TotemPuzzleController, engine::Component, _blockPlaces, _palettes, _blockConfig, _totemRepository,
            _temporaryParentForSelectedBlock)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_blockPlaces, _palettes, _blockConfig, _totemRepository, _temporaryParentForSelectedBlock, _soundController)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<BlockPlace>> _blockPlaces; ///< saves know them by their order
    std::vector<engine::Ref<Palette>> _palettes;
    engine::Ref<BlockConfig> _blockConfig;
    engine::Ref<TotemRepository> _totemRepository;
    engine::Ref<engine::SceneObject> _temporaryParentForSelectedBlock; ///< in front of the totem
    engine::Ref<TotemBlock> _previousBlock;                            ///< the selected one
    engine::Ref<Palette> _previousPalette;                             ///< the selected one
    engine::Ref<TotemSoundController> _soundController;

    void StartGame(engine::Object* sender, const TotemPuzzleStartEvent& eventData);
    void OnFinishLoading(int saveId);
    void ResetPuzzle();
    void OnBlockClicked(engine::Object* sender, const BlockClickedEvent& eventData);
    void OnPaletteClicked(engine::Object* sender, const PaletteClickedEvent& eventData);

    void SelectBlock(TotemBlock& block);
    void ReturnSelectedBlock();
    void DeselectPalette();
    void ColorBlock(TotemBlock& block);
    void SwapBlocks(TotemBlock& block);
    void CheckForWin();

    /// None when no such block is known.
    const BlockModel* GetBlockModel(BlockType blockType, PaletteColor paletteColor) const;
    /// One for each place, or none when nothing is saved.
    std::vector<BlockModel> GetSavedTotemBlocks() const;
    void SaveTotemBlocks();
    void SetPresentPalettes();
    void SetItemsInteractable(bool isInteractable);
};

} // namespace Tinmoor2::MiniGames::TotemPuzzle
