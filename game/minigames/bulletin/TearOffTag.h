/*
 * Declares a tag that is picked by a press and moved between places, and the event that tells of
 * the press. Its theme comes from the model given to Initialize; its place is set by TagPlace,
 * which also parents and deselects it.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/bulletin/BulletinConfig.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

class TagPlace;

class TearOffTag : public engine::Component
{
    REFLECT(TearOffTag, engine::Component)
    NEEDS(_tagButton, _tagImage)

public:
    BulletinThemeType GetBulletinThemeType() const { return _tagModel.BulletinThemeType; }
    void Initialize(const TagModel& model);

    TagPlace* CurrentPlace() const { return _currentPlace; }
    // Records the place and no more. TagPlace::SetInnerTag calls it together with the change of
    // parent, so the two stay in step.
    void SetCurrentPlace(TagPlace* place) { _currentPlace = place; }

    void SetIsSelected(bool isSelected);
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _tagButton;
    engine::Ref<engine::Image> _tagImage;
    bool _isSelected = false;
    TagModel _tagModel;
    engine::Ref<TagPlace> _currentPlace;

    void OnClicked();
};

/// The tag has changed its selection by then.
struct TearOffTagClickedEvent : Tinmoor2Event
{
    BulletinBoardPuzzle::TearOffTag* TearOffTag;
};

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
