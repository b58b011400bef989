#pragma once
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"
#include "interaction/input/Arrow.h"
#include <array>

namespace Vel
{

/// What chooses an arrow.
enum class ArrowPromptType
{
    KeyOnly,
    ClickOnly,
    KeyAndClick
};
ENUM_NAMES(ArrowPromptType, KeyOnly, ClickOnly, KeyAndClick)

enum class Vel_Direction
{
    None,
    Up,
    Down,
    Left,
    Right
};
ENUM_NAMES(Vel_Direction, None, Up, Down, Left, Right)

/// Up to four arrows at the edges of the screen, each of which runs a script. One prompt can be on at a time.
class ArrowPrompt : public engine::Component
{
    REFLECT(ArrowPrompt, engine::Component, source, arrowPromptType, upArrow, downArrow, leftArrow, rightArrow,
            disableHotspots, positionFactor, scaleFactor)
    REFLECT_OPERATIONS(TurnOn, TurnOff)

public:
    ActionListSource source = ActionListSource::InScene;
    ArrowPromptType arrowPromptType = ArrowPromptType::KeyAndClick;
    Arrow upArrow;
    Arrow downArrow;
    Arrow leftArrow;
    Arrow rightArrow;
    bool disableHotspots = true; ///< while it is on
    float positionFactor = 1;    ///< of the distance to the edges, which is a tenth of the screen
    float scaleFactor = 1;

    /// They can be chosen once they have faded in. Without any arrow, nothing happens.
    void TurnOn();
    void TurnOff();

    void DoUp() { Choose(Vel_Direction::Up); }
    void DoDown() { Choose(Vel_Direction::Down); }
    void DoLeft() { Choose(Vel_Direction::Left); }
    void DoRight() { Choose(Vel_Direction::Right); }

    // What the player does in a frame
    /// x to the right, y down.
    void ChooseByKeys(engine::Vector2 push, float threshold);
    /// In pixels from the upper left. True when an arrow is there.
    bool ChooseByClick(engine::Vector2 point);

    /// In the GUI pass.
    void DrawArrows();

protected:
    void OnEnabled() override;
    void OnStarted() override { OnEnabled(); }
    void OnDisabled() override;

private:
    static constexpr float restingSize = 0.05f; ///< in parts of the screen's width

    bool isOn = false;                                      ///< can be chosen from
    Vel_Direction directionToAnimate = Vel_Direction::None; ///< the chosen one, which grows as it fades
    float alpha = 0;
    float arrowSize = restingSize;
    engine::RoutineRun fade;

    std::array<Arrow*, 4> Arrows() { return {&upArrow, &downArrow, &leftArrow, &rightArrow}; }
    Arrow& GetArrow(Vel_Direction direction) { return *Arrows()[static_cast<int>(direction) - 1]; }
    void Choose(Vel_Direction direction);
    void Disable();
    engine::Routine FadeIn();
    engine::Routine FadeOut();
    engine::Rect GetRect(Vel_Direction direction) const;
};

} // namespace Vel
