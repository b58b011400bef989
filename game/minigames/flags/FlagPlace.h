/*
 * A place for at most one flag, used by both the rope and the stash. It remembers its flag and
 * becomes its parent, while Rope or FlagStash decides what goes in and keeps the flag's
 * CurrentFlagPlace in step.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/flags/Flag.h"

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

/// On the rope or in the stash.
class FlagPlace : public engine::Component
{
    REFLECT(FlagPlace, engine::Component, _flagPlaceType)
    NEEDS(_placeButton)

public:
    FlagPlaceType GetFlagPlaceType() const { return _flagPlaceType; }
    /// For which a place in the stash is.
    const FlagsPuzzle::FlagModel& FlagModel() const { return _flagModel; }
    void SetFlagModel(const FlagsPuzzle::FlagModel& model) { _flagModel = model; }

    Flag* InnerFlag() const { return _innerFlag; }
    /// None empties it.
    void SetInnerFlag(Flag* flag);

    void SetInteractable(bool isPlaceInteractable, bool isFlagInteractable);

protected:
    void OnEnabled() override;

private:
    FlagPlaceType _flagPlaceType = FlagPlaceType::Rope;
    engine::Ref<engine::Button> _placeButton;
    engine::Ref<Flag> _innerFlag;
    // InitializeStash sets it for places of the stash; those on the rope keep the default, which
    // Rope doesn't read.
    FlagsPuzzle::FlagModel _flagModel;

    void OnClicked();
};

struct FlagPlaceClickedEvent : Tinmoor2Event
{
    FlagsPuzzle::FlagPlace* FlagPlace;
};

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
