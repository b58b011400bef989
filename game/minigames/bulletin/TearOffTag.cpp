/*
 * Takes its image, theme and selected scale from a TagModel and answers a press by flipping its
 * own selection before it posts TearOffTagClickedEvent. Presses do nothing until a place has taken
 * the tag.
 */
#include "game/minigames/bulletin/TearOffTag.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/minigames/bulletin/TagPlace.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BulletinBoardPuzzle::TearOffTag)

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

void TearOffTag::OnEnabled()
{
    Listen(_tagButton->clicked, &TearOffTag::OnClicked);
}

void TearOffTag::Initialize(const TagModel& model)
{
    _tagModel = model;
    _tagImage->sprite = model.TagSprite;
    SetInteractable(true);
}

void TearOffTag::SetIsSelected(bool isSelected)
{
    _isSelected = isSelected;
    engine::Transform& transform = GetTransform();
    // Selecting multiplies the present scale: with a SelectedScale of 1.5, a tag at one grows to
    // 1.5, and a second call with true would make it 2.25. Deselecting returns to one from any
    // size.
    transform.SetLocalScale(isSelected ? transform.GetLocalScale() * _tagModel.SelectedScale : engine::Vector3::One);
}

void TearOffTag::SetInteractable(bool isInteractable)
{
    _tagButton->isInteractable = isInteractable;
}

void TearOffTag::OnClicked()
{
    if (!_currentPlace) return; // before the start

    LogPuzzle("Tag clicked : " + std::string(engine::NameOf(GetBulletinThemeType())));
    SetIsSelected(!_isSelected);
    EventAggregator::Post(this, TearOffTagClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
