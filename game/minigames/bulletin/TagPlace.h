#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/bulletin/BulletinConfig.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

class TearOffTag;

enum class TagPlaceType
{
    Poster,
    Stash
};
ENUM_NAMES(TagPlaceType, Poster, Stash)

class TagPlace : public engine::Component
{
    REFLECT(TagPlace, engine::Component, _tagPlaceType, _bulletinThemeType)
    NEEDS(_placeButton)

public:
    TagPlaceType GetTagPlaceType() const { return _tagPlaceType; }
    /// That of its poster, or of the tag for which a place in the stash is.
    BulletinThemeType GetBulletinThemeType() const { return _bulletinThemeType; }
    void SetBulletinThemeType(BulletinThemeType theme) { _bulletinThemeType = theme; }

    TearOffTag* InnerTag() const { return _innerTag; }
    /// None empties it.
    void SetInnerTag(TearOffTag* tag);

    /// For such a tag. The one that lies in it becomes one.
    void Initialize(const TagModel& model);
    void SetInteractable(bool isPlaceInteractable, bool isTagInteractable);

protected:
    void OnEnabled() override;

private:
    TagPlaceType _tagPlaceType = TagPlaceType::Poster;
    BulletinThemeType _bulletinThemeType = BulletinThemeType::Small;
    engine::Ref<TearOffTag> _innerTag;
    engine::Ref<engine::Button> _placeButton;

    void OnClicked();
};

struct TagPlaceClickedEvent : Tinmoor2Event
{
    BulletinBoardPuzzle::TagPlace* TagPlace;
};

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
