/*
 * Keeps the player's cursor, aim, time scale, screen arrows and current conversation, and carries
 * part of that state into and out of saved games. OnInitGameEngine comes first, since it records
 * the physics step from which later scales are computed. UpdateTimeCurve and UpdateClickTime
 * advance their timers by real time, and the curve passes its values to SetTimeScale. That method
 * keeps the wanted scale apart from the engine's clock, so a change during a pause is remembered
 * without ending the pause.
 */
#include "interaction/input/PlayerInput.h"
#include "characters/Player.h"
#include "engine/core/Clock.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/ArrowPrompt.h"
#include "interaction/dragging/DragBase.h"
#include "interaction/dragging/HeldObjectData.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "persistence/MainData.h"
#include "persistence/Serializer.h"
#include "speech/Conversation.h"

REGISTER_TYPE(Vel::PlayerInput)

namespace Vel
{

/// What a saved game can ask for: a damaged file may hold any number.
static constexpr float greatestSavedTimeScale = 100;

void PlayerInput::OnInitGameEngine()
{
    // SetPhysicsScale multiplies this value. As long as it isn't above zero, the physics step is
    // left alone.
    defaultFixedDeltaTime = engine::clock.physicsStep;

    const SettingsManager* settings = KickStarter::settingsManager();
    InitialiseCursorLock(settings->movementMethod);

    ResetClick();
    ResetMouseClick();
    simulatedCursor = LockedCursorPosition();
    if (settings->CanDragCursor()) mousePosition = simulatedCursor;
}

void PlayerInput::OnEnabled()
{
    Listen(EventManager::OnGrabMoveable, &PlayerInput::OnGrabMoveable);
    Listen(EventManager::OnDropMoveable, &PlayerInput::OnDropMoveable);
}

/// The next scene begins at its own speed.
void PlayerInput::OnDestroyed()
{
    if (defaultFixedDeltaTime <= 0) return;

    SetPhysicsScale(1);
    // A clock that stands at zero stays stopped; just a running one is put back to 1.
    if (engine::clock.timeScale > 0) engine::clock.timeScale = 1;
}

void PlayerInput::InitialiseCursorLock(MovementMethod movementMethod)
{
    const SettingsManager* settings = KickStarter::settingsManager();

    const bool willBeFirstPerson = movementMethod == MovementMethod::FirstPerson;
    // The start setting has no effect if the given method isn't first person while the settings
    // still say that the game is.
    toggleCursorOn = (willBeFirstPerson || !settings->IsInFirstPerson()) && settings->lockCursorOnStart;
    if (toggleCursorOn && !willBeFirstPerson && settings->inputMethod == InputMethod::MouseAndKeyboard &&
        settings->hotspotDetection == HotspotDetection::MouseOver)
    {
        VelDebug::Log("Starting a non-First Person game with a locked cursor - is this correct?");
    }
    EventManager::Call_OnCursorLock(toggleCursorOn);
}

void PlayerInput::DrawStatus()
{
    if (activeConversation) engine::gui.Button("Conversation: " + activeConversation->GetName());
    for (const HeldObjectData* held : GetHeldObjectData())
    {
        if (const DragBase* object = held->DragObject()) engine::gui.Label("Dragging: " + object->GetName());
    }
}

void PlayerInput::FlashHotspots()
{
    for (Hotspot* hotspot : KickStarter::stateHandler()->Hotspots())
    {
        if (hotspot->highlight && hotspot->IsOn() && hotspot->PlayerIsWithinBoundary()) hotspot->Flash();
    }
    // Sent even if no hotspot passed the tests above.
    EventManager::Call_OnHotspotsFlash();
}

// --- The cursor ---

engine::Vector2 PlayerInput::GetInvertedMouse() const
{
    // Flips the vertical axis: at a screen height of 1080, y = 100 becomes 980.
    return {mousePosition.x, static_cast<float>(VelScreen::height()) - mousePosition.y};
}

engine::Vector2 PlayerInput::LockedCursorPosition() const
{
    const engine::Vector2 screen(static_cast<float>(VelScreen::width()), static_cast<float>(VelScreen::height()));
    // Without an override this is the centre, (960, 540) on a screen of 1920 by 1080.
    return lockedCursorPositionOverride.value_or(screen / 2);
}

void PlayerInput::ReleaseLockedCursorPositionOverride()
{
    lockedCursorPositionOverride.reset();
    // Must follow the reset, as a locked cursor's position may come from LockedCursorPosition,
    // which would still return the override.
    mousePosition = InputMousePosition(cursorIsLocked);
}

void PlayerInput::SetSimulatedCursorPosition(engine::Vector2 newPosition)
{
    simulatedCursor = newPosition;
    // While the cursor is locked, the new position is stored but the visible state in
    // mousePosition doesn't move.
    if (!cursorIsLocked) mousePosition = newPosition;
}

void PlayerInput::SetInGameCursorState(bool lockState)
{
    toggleCursorOn = lockState;
    // Drops the smoothing's progress, so that aiming starts afresh when the cursor locks.
    if (lockState) freeAimLerp.Reset();
}

void PlayerInput::ToggleCursor()
{
    // What is held can veto the switch, in either direction.
    if (heldObjects.CanToggleCursor()) SetInGameCursorState(!toggleCursorOn);
}

// --- Looking around ---

engine::Vector2 PlayerInput::GetSmoothFreeAim(engine::Vector2 targetFreeAim)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->freeAimSmoothSpeed <= 0) return targetFreeAim;

    // Moves from the current aim towards the target, which is first reduced by the slowdown of
    // what is being dragged.
    return freeAimLerp.Update(freeAim, targetFreeAim * GetDragMovementSlowDown(), settings->freeAimSmoothSpeed);
}

engine::Vector2 PlayerInput::GetFreeAim() const
{
    const Player* player = KickStarter::player();
    return player && player->freeAimLocked ? engine::Vector2() : freeAim;
}

// --- Time ---

float PlayerInput::GetDeltaTime() const
{
    return engine::clock.GetRealFrameTime();
}

void PlayerInput::SetTimeScale(float newTimeScale, bool affectFixedDeltaTime)
{
    // Written as a negation so that NaN is refused along with zero and negative numbers. The
    // previous scale then stays.
    if (!(newTimeScale > 0)) return;

    timeScale = newTimeScale;
    SetPhysicsScale(affectFixedDeltaTime ? newTimeScale : 1);
    // During a pause the clock isn't touched; the new scale waits in timeScale.
    if (KickStarter::stateHandler()->gameState() != GameState::Paused) engine::clock.timeScale = newTimeScale;
}

void PlayerInput::SetPhysicsScale(float scale) const
{
    // Always computed from the recorded step, so repeated calls don't compound: 0.02 at a scale of
    // 0.5 gives 0.01, and a later scale of 1 gives 0.02 again.
    if (defaultFixedDeltaTime > 0) engine::clock.physicsStep = defaultFixedDeltaTime * scale;
}

void PlayerInput::SetTimeCurve(engine::Curve newTimeCurve, bool affectFixedDeltaTime)
{
    timeCurve = std::move(newTimeCurve);
    timeCurveAffectsFixedDeltaTime = affectFixedDeltaTime;
    timeOnCurve = 0;
}

void PlayerInput::UpdateTimeCurve()
{
    if (!HasTimeCurve() || KickStarter::stateHandler()->gameState() == GameState::Paused) return;

    timeOnCurve += GetDeltaTime();
    // Applied before the curve is dropped, so the value past the last key still takes effect.
    // Where the curve yields zero or less, SetTimeScale refuses it and the last scale goes on.
    SetTimeScale(timeCurve.Evaluate(timeOnCurve), timeCurveAffectsFixedDeltaTime);
    if (timeOnCurve > timeCurve.keys.back().time) timeCurve = {};
}

void PlayerInput::UpdateClickTime()
{
    // The timers lose 4 per second, so a value of 1 lasts a quarter of a second.
    const float passed = 4 * GetDeltaTime();
    clickTime = std::max(clickTime - passed, 0.0f);
    doubleClickTime = std::max(doubleClickTime - passed, 0.0f);
}

// --- Screen arrows and menus ---

void PlayerInput::RemoveActiveArrows()
{
    if (activeArrows) activeArrows->TurnOff();
}

bool PlayerInput::AreArrowsShown() const
{
    return activeArrows && activeArrows->IsActiveAndEnabled();
}

bool PlayerInput::ActiveArrowsDisablingHotspots() const
{
    return AreArrowsShown() && activeArrows->disableHotspots;
}

// --- Saving ---

void PlayerInput::SaveMainData(MainData& mainData) const
{
    // A curve isn't saved, only where it leads.
    const float finalTimeScale = HasTimeCurve() ? timeCurve.keys.back().value : timeScale;
    // A curve may end at zero, which SetTimeScale wouldn't accept on loading, so 1 is saved
    // instead.
    mainData.timeScale = finalTimeScale > 0 ? finalTimeScale : 1;
    // An id of 0 stands for no arrows, and likewise for no conversation below.
    mainData.activeArrows = activeArrows ? Serializer::GetConstantID(&activeArrows->Owner()) : 0;
    // The answer to a choice that has just been made is yet to come, so the player chooses again.
    const Conversation* conversation = activeConversation ? activeConversation : pendingOptionConversation;
    mainData.activeConversation = conversation ? Serializer::GetConstantID(&conversation->Owner()) : 0;
    // The remaining share is turned into time: 0.25 of a timer of 20 is saved as 5. An untimed
    // conversation saves 0.
    mainData.conversationTime =
        conversation && conversation->isTimed ? conversation->GetTimeRemaining() * conversation->timer : 0;
    mainData.canKeyboardControlMenusDuringGameplay = canKeyboardControlMenusDuringGameplay;
}

// Clears the present state before restoring the saved one. Old arrows go before the saved ones
// turn on, and the conversation is reset before GoOn. The curve must go too, or UpdateTimeCurve
// would soon overwrite the loaded scale.
void PlayerInput::LoadMainData(const MainData& mainData)
{
    LetGo();
    RemoveActiveArrows();
    if (ArrowPrompt* arrows = ConstantID::GetComponent<ArrowPrompt>(mainData.activeArrows)) arrows->TurnOn();

    activeConversation = pendingOptionConversation = nullptr;
    auto* conversation = ConstantID::GetComponent<Conversation>(mainData.activeConversation);
    if (conversation) conversation->GoOn(mainData.conversationTime);
    timeCurve = {};
    // Gives the next call something to fall back on: a saved scale of 0, below 0 or NaN is
    // refused, which leaves 1. A saved 500 is cut to 100.
    SetTimeScale(1);
    SetTimeScale(std::min(mainData.timeScale, greatestSavedTimeScale));
    canKeyboardControlMenusDuringGameplay = mainData.canKeyboardControlMenusDuringGameplay;
    // 1 switches the lock on and a greater number switches it off, while 0 or less keeps the
    // present state.
    if (mainData.toggleCursorState > 0) toggleCursorOn = mainData.toggleCursorState == 1;
}

void PlayerInput::OnLoad()
{
    // SaveMainData falls back on this conversation when none is active, so one left from before
    // the load could end up in the next save.
    pendingOptionConversation = nullptr;
    ResetMouseClick();
}

} // namespace Vel
