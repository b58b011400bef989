/*
 * Declares the store for flags that are off the rope. The controller fills it from the config,
 * then pulls flags out and puts them back. A click on its button goes out as StashClickedEvent, on
 * which the controller drops the selection.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

class Flag;
class FlagConfig;
class FlagPlace;
struct FlagModel;

class FlagStash : public engine::Component
{
    REFLECT(FlagStash, engine::Component, _flagPlaces, _stashButton)
    NEEDS(_flagPlaces, _stashButton)

public:
    void InitializeStash(const FlagConfig& config);
    /// Into its own place.
    void PutFlag(Flag& flag);
    void PullFlag(const Flag& flag);
    /// None when such a flag hangs on the rope.
    Flag* GetFlagByModel(const FlagModel& model) const;

protected:
    void OnEnabled() override;

private:
    // The order matters: InitializeStash gives the place at an index the model at the same index
    // of FlagModels.
    std::vector<engine::Ref<FlagPlace>> _flagPlaces;
    engine::Ref<engine::Button> _stashButton;

    void OnClicked();
    void OnPuzzleFinished(engine::Object* sender, const FlagsPuzzleFinishEvent& eventData);
};

struct StashClickedEvent : Tinmoor2Event
{
};

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
