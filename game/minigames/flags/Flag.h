/*
 * Holds one clickable flag of the puzzle: the model it shows, whether it is selected, and whether
 * it belongs to the rope or the stash. FlagClickedEvent carries a click on it to the controller,
 * and the rope and the stash then move the flag and drop its selection through the members here.
 */
#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "game/minigames/flags/FlagConfig.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

enum class FlagPlaceType
{
    Rope,
    Stash
};
ENUM_NAMES(FlagPlaceType, Rope, Stash)

class Flag : public engine::Component
{
    REFLECT(Flag, engine::Component, CurrentFlagPlace)
    NEEDS(_flagButton, _flagImage)

public:
    // Rope and FlagStash write this when they take the flag in, and the controller picks its
    // reaction from it, so it must change together with the place's inner flag.
    FlagPlaceType CurrentFlagPlace = FlagPlaceType::Stash;

    const FlagsPuzzle::FlagModel& FlagModel() const { return _flagModel; }
    void Initialize(const FlagsPuzzle::FlagModel& model);

    bool IsSelected() const { return _isSelected; }
    void SetIsSelected(bool isSelected);

    void SetInteractable(bool isInteractable);

    /// Where it lies in each of its places.
    const engine::Vector3& Offset() const { return offset; }

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _flagButton;
    engine::Ref<engine::Image> _flagImage;
    FlagsPuzzle::FlagModel _flagModel;
    bool _isSelected = false;
    engine::Vector3 offset;

    void OnClicked();
};

/// The flag has changed its selection by then.
struct FlagClickedEvent : Tinmoor2Event
{
    FlagsPuzzle::Flag* Flag;
};

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
