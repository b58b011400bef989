/*
 * Turns the cursor's place on the screen into a small offset for the camera's rotation.
 * CreateRotationOffset decides from the game state whether the offset follows the cursor, returns
 * to zero or keeps its last value, and FindCursorOffset gives the goal it moves towards.
 */
#include "camera/CursorInfluenceCamera.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelScreen.h"

REGISTER_TYPE(Vel::CursorInfluenceCamera)

namespace Vel
{

engine::Vector2 CursorInfluenceCamera::CreateRotationOffset()
{
    if (!followCursor) return {};

    const StateHandler* stateHandler = KickStarter::stateHandler();
    if (forceFreeze) return actualCursorOffset;

    // Turns the older flag into the newer setting once and clears it, before the setting is read
    // below.
    if (std::exchange(cursorInfluenceDuringCutscenes, false)) cutsceneBehaviour = CutsceneBehaviour::Allow;

    const GameState state = stateHandler->gameState();
    const auto behaves = [&](CutsceneBehaviour behaviour)
    {
        return (state == GameState::Cutscene && cutsceneBehaviour == behaviour) ||
               (state == GameState::DialogOptions && conversationBehaviour == behaviour);
    };
    const bool follows = stateHandler->IsInGameplay() || behaves(CutsceneBehaviour::Allow) ||
                         (state == GameState::Paused && updateWhilePaused);
    // With Freeze neither case holds, so the last offset stays; Reset glides back to zero at the
    // same speed as following.
    if (follows || behaves(CutsceneBehaviour::Reset))
    {
        const engine::Vector2 goal = follows ? FindCursorOffset() : engine::Vector2();
        actualCursorOffset = engine::Lerp(actualCursorOffset, goal, GetLerpSpeed(followCursorSpeed));
    }
    return actualCursorOffset;
}

engine::Vector2 CursorInfluenceCamera::FindCursorOffset() const
{
    const PlayerInput* input = KickStarter::playerInput();
    if (!input) return {};

    const engine::Vector2 cursor = input->GetMousePosition();
    // The centre becomes 0 and the edges -1 and 1: on a screen 1920 wide, 1440 gives 0.5, and an
    // influence of 0.3 makes it 0.15.
    engine::Vector2 place(cursor.x / static_cast<float>(VelScreen::width() / 2) - 1,
                          cursor.y / static_cast<float>(VelScreen::height() / 2) - 1);
    constexpr float limitedRadius = 1.4f;
    if (place.LengthSquared() < limitedRadius * limitedRadius)
    {
        if (constrainCursorInfluenceX) place.x = ConstrainAxis(place.x, limitCursorInfluenceX, false);
        if (constrainCursorInfluenceY) place.y = ConstrainAxis(place.y, limitCursorInfluenceY, false);
    }
    return place * cursorInfluence;
}

} // namespace Vel
