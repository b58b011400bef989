/*
 * Declares a block that carries a copy of its model and a link back to its place, and the event
 * that reports a click on it. BlockPlace sets the link, and TotemPuzzleController reads the models
 * to save and compare the totem.
 */
#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "game/minigames/totem/BlockConfig.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::TotemPuzzle
{

class BlockPlace;

class TotemBlock : public engine::Component
{
    REFLECT(TotemBlock, engine::Component)
    NEEDS(_blockButton, _blockImage)

public:
    const TotemPuzzle::BlockModel& BlockModel() const { return _blockModel; }
    void SetBlockModel(const TotemPuzzle::BlockModel& blockModel);

    BlockPlace* CurrentPlace() const { return _currentPlace; }
    /// Puts it there.
    void SetCurrentPlace(BlockPlace* place);

    bool IsSelected() const { return _isSelected; }
    void SetIsSelected(bool isSelected);

    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _blockButton;
    engine::Ref<engine::Image> _blockImage;
    TotemPuzzle::BlockModel _blockModel;
    // Empty until a BlockPlace takes the block. It stays set while a selected block hangs under
    // another parent, which is how the block finds its way back.
    engine::Ref<BlockPlace> _currentPlace;
    bool _isSelected = false;
    engine::Vector3 _selectedScale = engine::Vector3::One;

    void OnClicked();
};

struct BlockClickedEvent : Tinmoor2Event
{
    TotemPuzzle::TotemBlock* TotemBlock;
};

} // namespace Tinmoor2::MiniGames::TotemPuzzle
