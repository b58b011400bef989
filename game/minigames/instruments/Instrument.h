/*
 * Gives tools and the battery one class: both can be moved, locked and tapped, and both remember a
 * home. _instrumentType is what the order of use is checked against, while _isPuzzleResult alone
 * decides which event a tap posts. The two fields are set independently, so the battery needs
 * both.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"
#include <memory>

namespace engine
{
class Button;
class Image;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
{

enum class InstrumentType
{
    // Counting starts at 1, which makes Battery 7 and leaves 0 as none of them.
    Wrench = 1,
    Hammer,
    FlatheadScrewdriver,
    InsulatingTape,
    PhilipsScrewdriver,
    Nippers,
    Battery
};
ENUM_NAMES(InstrumentType, Wrench, Hammer, FlatheadScrewdriver, InsulatingTape, PhilipsScrewdriver, Nippers, Battery)

/// A tool, or the battery that is repaired with them.
class Instrument : public engine::Component
{
    REFLECT(Instrument, engine::Component, _instrumentType, _isPuzzleResult, _movingTime)
    NEEDS(_instrumentButton, _instrumentImage)

public:
    InstrumentsPuzzzle::InstrumentType InstrumentType() const { return _instrumentType; }
    /// The battery.
    bool IsPuzzleResult() const { return _isPuzzleResult; }

    void SetInteractable(bool isInteractable);
    void SetImageActive();
    void MoveToTarget(engine::SceneObject& target, engine::Reaction onComplete);
    /// Moves to where it lay at first.
    void ResetInstrument(engine::Reaction onComplete = {});
    /// At once.
    void PutInto(engine::SceneObject& place);

protected:
    void OnEnabled() override;

private:
    InstrumentsPuzzzle::InstrumentType _instrumentType = InstrumentsPuzzzle::InstrumentType::Wrench;
    bool _isPuzzleResult = false;
    float _movingTime = 0.3f; ///< seconds
    engine::Ref<engine::Button> _instrumentButton;
    engine::Ref<engine::Image> _instrumentImage;
    engine::Ref<engine::SceneObject> _cachedParent; ///< its home
    // Empty until the first glide, then kept so that a later glide or PutInto can stop it.
    std::shared_ptr<engine::Tween> move;

    void OnClicked();
};

// Posted for a tool; an instrument marked as the puzzle's result posts BatteryClickedEvent
// instead.
struct InstrumentClickedEvent : Tinmoor2Event
{
    InstrumentsPuzzzle::Instrument* Instrument;
};

} // namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
