#include "interaction/input/PlayerInput.h"
#include "characters/Player.h"
#include "engine/core/Clock.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/input/ArrowPrompt.h"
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

void PlayerInput::OnInitGameEngine()
{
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

void PlayerInput::InitialiseCursorLock(MovementMethod movementMethod)
{
    const SettingsManager* settings = KickStarter::settingsManager();

    const bool willBeFirstPerson = movementMethod == MovementMethod::FirstPerson;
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
}

void PlayerInput::FlashHotspots()
{
    for (Hotspot* hotspot : KickStarter::stateHandler()->Hotspots())
    {
        if (hotspot->highlight && hotspot->IsOn() && hotspot->PlayerIsWithinBoundary()) hotspot->Flash();
    }
    EventManager::Call_OnHotspotsFlash();
}

// --- The cursor ---

engine::Vector2 PlayerInput::GetInvertedMouse() const
{
    return {mousePosition.x, static_cast<float>(VelScreen::height()) - mousePosition.y};
}

engine::Vector2 PlayerInput::LockedCursorPosition() const
{
    const engine::Vector2 screen(static_cast<float>(VelScreen::width()), static_cast<float>(VelScreen::height()));
    return lockedCursorPositionOverride.value_or(screen / 2);
}

void PlayerInput::ReleaseLockedCursorPositionOverride()
{
    lockedCursorPositionOverride.reset();
    mousePosition = InputMousePosition(cursorIsLocked);
}

void PlayerInput::SetSimulatedCursorPosition(engine::Vector2 newPosition)
{
    simulatedCursor = newPosition;
    if (!cursorIsLocked) mousePosition = newPosition;
}

void PlayerInput::SetInGameCursorState(bool lockState)
{
    toggleCursorOn = lockState;
    if (lockState) freeAimLerp.Reset();
}

void PlayerInput::ToggleCursor()
{
    SetInGameCursorState(!toggleCursorOn);
}

// --- Looking around ---

engine::Vector2 PlayerInput::GetSmoothFreeAim(engine::Vector2 targetFreeAim)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->freeAimSmoothSpeed <= 0) return targetFreeAim;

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
    if (newTimeScale <= 0) return;

    timeScale = newTimeScale;
    if (KickStarter::stateHandler()->gameState() == GameState::Paused) return;

    engine::clock.timeScale = newTimeScale;
    if (affectFixedDeltaTime) engine::clock.physicsStep = defaultFixedDeltaTime * newTimeScale;
}

void PlayerInput::SetTimeCurve(engine::Curve newTimeCurve, bool affectFixedDeltaTime)
{
    timeCurve = std::move(newTimeCurve);
    timeCurveAffectsFixedDeltaTime = affectFixedDeltaTime;
    changeTimeStart = engine::clock.GetTime();
}

void PlayerInput::UpdateTime()
{
    if (HasTimeCurve())
    {
        const auto time = static_cast<float>(engine::clock.GetTime() - changeTimeStart);
        const bool isOver = time > timeCurve.keys.back().time;
        SetTimeScale(timeCurve.Evaluate(time), timeCurveAffectsFixedDeltaTime);
        if (isOver) timeCurve = {};
    }
    const float passed = 4 * GetDeltaTime();
    clickTime = std::max(clickTime - passed, 0.0f);
    doubleClickTime = std::max(doubleClickTime - passed, 0.0f);
}

// --- Screen arrows and menus ---

void PlayerInput::RemoveActiveArrows()
{
    if (activeArrows) activeArrows->TurnOff();
}

bool PlayerInput::ActiveArrowsDisablingHotspots() const
{
    return activeArrows && activeArrows->disableHotspots;
}

// --- Saving ---

void PlayerInput::SaveMainData(MainData& mainData) const
{
    mainData.timeScale = timeScale;
    mainData.activeArrows = activeArrows ? Serializer::GetConstantID(&activeArrows->Owner()) : 0;
    // The answer to a choice that has just been made is yet to come, so the player chooses again.
    const Conversation* conversation = activeConversation ? activeConversation : pendingOptionConversation;
    mainData.activeConversation = conversation ? Serializer::GetConstantID(&conversation->Owner()) : 0;
    mainData.conversationTime =
        conversation && conversation->isTimed ? conversation->GetTimeRemaining() * conversation->timer : 0;
    mainData.canKeyboardControlMenusDuringGameplay = canKeyboardControlMenusDuringGameplay;
}

void PlayerInput::LoadMainData(const MainData& mainData)
{
    LetGo();
    RemoveActiveArrows();
    if (ArrowPrompt* arrows = ConstantID::GetComponent<ArrowPrompt>(mainData.activeArrows)) arrows->TurnOn();

    activeConversation = pendingOptionConversation = nullptr;
    auto* conversation = ConstantID::GetComponent<Conversation>(mainData.activeConversation);
    if (conversation) conversation->GoOn(mainData.conversationTime);
    timeScale = mainData.timeScale;
    canKeyboardControlMenusDuringGameplay = mainData.canKeyboardControlMenusDuringGameplay;
    if (mainData.toggleCursorState > 0) toggleCursorOn = mainData.toggleCursorState == 1;
}

void PlayerInput::OnLoad()
{
    pendingOptionConversation = nullptr;
    ResetMouseClick();
}

} // namespace Vel
