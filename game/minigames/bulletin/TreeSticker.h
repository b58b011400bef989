#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

/// Something else to find on the board, once.
class TreeSticker : public engine::Component
{
    REFLECT(TreeSticker, engine::Component)
    NEEDS(_treeStickerButton)

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _treeStickerButton;

    void OnClicked();
};

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
