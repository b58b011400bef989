/*
 * Holds one tag at most and turns a press on its button into a TagPlaceClickedEvent. SetInnerTag
 * ties both sides together: the place keeps the tag, and the tag learns its place and becomes a
 * child of it. Initialize adopts a tag that already lies in the place.
 */
#include "game/minigames/bulletin/TagPlace.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/minigames/bulletin/TearOffTag.h"
#include "game/minigames/PieceIn.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BulletinBoardPuzzle::TagPlace)

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

void TagPlace::OnEnabled()
{
    Listen(_placeButton->clicked, &TagPlace::OnClicked);
}

void TagPlace::SetInnerTag(TearOffTag* tag)
{
    _innerTag = tag;
    // The tag that leaves keeps its current place and parent until another place takes it.
    if (!tag) return;

    tag->SetCurrentPlace(this);
    tag->Owner().SetParent(&Owner(), false);
    // Deselecting also sets the scale back to one, so a tag picked while enlarged lies here at
    // normal size.
    tag->SetIsSelected(false);
}

void TagPlace::Initialize(const TagModel& model)
{
    _bulletinThemeType = model.BulletinThemeType;
    TearOffTag* tag = FindPieceIn<TearOffTag>(Owner());
    if (tag)
    {
        SetInnerTag(tag);
        tag->Initialize(model);
    }
    SetInteractable(false, true);
}

void TagPlace::SetInteractable(bool isPlaceInteractable, bool isTagInteractable)
{
    _placeButton->isInteractable = isPlaceInteractable;
    if (_innerTag) _innerTag->SetInteractable(isTagInteractable);
}

void TagPlace::OnClicked()
{
    LogPuzzle("Place clicked : TagPlaceType: " + std::string(engine::NameOf(_tagPlaceType)));
    EventAggregator::Post(this, TagPlaceClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
