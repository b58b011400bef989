// Moving the player directly, and the inputs that run scripts
#include "characters/Player.h"
#include "engine/math/Angles.h"
#include "interaction/input/ActiveInput.h"
#include "interaction/input/ArrowPrompt.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"

namespace Vel
{
namespace
{

/// On a touch screen the game can have movement inputs of its own in place of drags.
bool IsTouchInputCustom(const SettingsManager& settings)
{
    // The custom settings count only with touch input. First person has its own setting, and all
    // other movement methods share the direct one.
    if (settings.inputMethod != InputMethod::TouchScreen) return false;
    return settings.movementMethod == MovementMethod::FirstPerson
               ? settings.firstPersonTouchScreen == FirstPersonTouchScreen::CustomInput
               : settings.directTouchScreen == DirectTouchScreen::CustomInput;
}

bool IsMovedByDrags(const SettingsManager& settings)
{
    return settings.inputMethod == InputMethod::TouchScreen || settings.movementMethod == MovementMethod::Drag;
}

engine::Vector2 LimitToFourDirections(engine::Vector2 input)
{
    // The weaker axis is dropped and the stronger keeps its strength: (0.8, 0.3) becomes (0.8, 0).
    // On a tie the vertical axis wins, so (0.5, 0.5) becomes (0, 0.5).
    return std::abs(input.x) > std::abs(input.y) ? engine::Vector2(input.x, 0) : engine::Vector2(0, input.y);
}

engine::Vector2 LimitToEightDirections(engine::Vector2 input)
{
    // Diagonals take both components from the horizontal strength, which makes them exact
    // diagonals whatever the vertical strength was.
    const float side = std::abs(input.x);
    const engine::Vector2 directions[] = {
        {0, std::abs(input.y)},  {-side, side}, {-side, 0}, {-side, -side},
        {0, -std::abs(input.y)}, {side, -side}, {side, 0},  {side, side},
    };
    // Anticlockwise from up, each in the middle of its eighth
    const float angle = engine::NormalizeAngle(engine::SignedAngle(engine::Vector2::Up, input) + 22.5f);
    // The added 22.5 degrees centre each eighth on its direction. Input (0.6, 0.8) lies about 37
    // degrees clockwise of up, which becomes about 346 after the shift, so index 7 gives (0.6,
    // 0.6). The cap at 7 keeps an angle of exactly 360 inside the table.
    return directions[std::min(static_cast<int>(angle / 45), 7)];
}

engine::Vector2 LimitDirections(engine::Vector2 input, const SettingsManager& settings)
{
    // Directions are limited only for direct movement relative to the camera and without touch;
    // any other input passes through unchanged.
    if (settings.movementMethod != MovementMethod::Direct || settings.inputMethod == InputMethod::TouchScreen ||
        settings.directMovementType != DirectMovementType::RelativeToCamera)
        return input;

    switch (settings.limitDirectMovement)
    {
    case LimitDirectMovement::NoLimit: return input;
    case LimitDirectMovement::FourDirections: return LimitToFourDirections(input);
    case LimitDirectMovement::EightDirections: return LimitToEightDirections(input);
    }
    return input;
}

} // namespace

// Clearing moveKeys outside gameplay keeps an old push from lasting into a cutscene or pause.
// While arrows are shown they take the input instead, and moveKeys is not updated.
void PlayerInput::UpdateDirectInput(bool isInGameplay)
{
    if (!isInGameplay)
    {
        moveKeys = {};
        return;
    }
    const SettingsManager* settings = KickStarter::settingsManager();
    if (AreArrowsShown()) ChooseArrow(*settings);
    else if (settings->movementMethod != MovementMethod::PointAndClick)
    {
        const engine::Vector2 input = ReadMovement(*settings);
        UpdateRunning(*settings);
        moveKeys = CreateMoveKeys(LimitDirections(input, *settings), *settings);
    }
    if (InputGetButtonDown("FlashHotspots")) FlashHotspots();
}

void PlayerInput::ChooseArrow(const SettingsManager& settings)
{
    const bool isSwiped = settings.inputMethod == InputMethod::TouchScreen && dragState == DragState::ScreenArrows;
    const engine::Vector2 push = isSwiped ? dragVector / settings.dragRunThreshold / settings.dragWalkThreshold
                                          : engine::Vector2(InputGetAxis("Horizontal"), -InputGetAxis("Vertical"));
    activeArrows->ChooseByKeys(push, settings.inputMethod == InputMethod::MouseAndKeyboard ? 0.05f : 0.95f);

    // The prompt is tested again because the choice by keys just above may have taken it away.
    const bool isClicked = activeArrows && IsClick(mouseState);
    // The click is used up only if it chose an arrow; otherwise it stays for whatever else reads
    // the mouse state.
    if (isClicked && activeArrows->ChooseByClick(GetInvertedMouse())) ResetMouseClick();
}

// Input comes from the axes, or from the current drag where movement is by drags and no custom
// input replaces them. The drag's y is negated to match the axis, and with no drag the result is
// zero.
engine::Vector2 PlayerInput::ReadMovement(const SettingsManager& settings) const
{
    const bool isFirstPersonCustom =
        settings.IsInFirstPerson() && settings.firstPersonTouchScreen == FirstPersonTouchScreen::CustomInput;
    const bool isDirectCustom = settings.inputMethod == InputMethod::TouchScreen &&
                                settings.movementMethod == MovementMethod::Direct &&
                                settings.directTouchScreen == DirectTouchScreen::CustomInput;
    engine::Vector2 input;
    if (!IsMovedByDrags(settings) || isFirstPersonCustom || isDirectCustom)
        input = {InputGetAxisRaw("Horizontal"), InputGetAxisRaw("Vertical")};
    else if (dragState != DragState::None) input = {dragVector.x, -dragVector.y};

    const Player* player = KickStarter::player();
    if (!player) return input;

    // Each axis consults just the lock for the way it is pushed, so a player locked on the left
    // can still go right. At zero it makes no difference which lock is read.
    const bool isXLocked = input.x < 0 ? player->leftMovementLocked : player->rightMovementLocked;
    const bool isYLocked = input.y < 0 ? player->downMovementLocked : player->upMovementLocked;
    return {isXLocked ? 0 : input.x, isYLocked ? 0 : input.y};
}

// A running lock on the player overrides all input: AlwaysWalk gives walking and any other lock
// gives running. Without a player the last value stays.
void PlayerInput::UpdateRunning(const SettingsManager& settings)
{
    Player* player = KickStarter::player();
    if (!player) return;

    const bool isFree = player->runningLocked == PlayerMoveLock::Free;
    if (!isFree)
    {
        playerIsControlledRunning = player->runningLocked != PlayerMoveLock::AlwaysWalk;
        return;
    }
    if (IsMovedByDrags(settings) && !IsTouchInputCustom(settings))
    {
        // A zero start position counts as no drag. With a dragRunThreshold of 5, the drag speed
        // has to be above 50 to run.
        playerIsControlledRunning =
            dragStartPosition != engine::Vector2::Zero && dragSpeed > settings.dragRunThreshold * 10;
    }
    else
    {
        playerIsControlledRunning = InputGetAxis("Run") > 0.1f || InputGetButton("Run");
        // The toggle lives on the player, so it outlasts this frame and is flipped once per press.
        if (InputGetButtonDown("ToggleRun")) player->toggleRun = !player->toggleRun;
    }
    const bool isDirect =
        settings.movementMethod == MovementMethod::FirstPerson || settings.movementMethod == MovementMethod::Direct;
    const bool canToggle = isDirect && settings.inputMethod != InputMethod::TouchScreen;
    // The toggle inverts the Run input and does not replace it: once it is on, the player runs by
    // default and holding Run makes them walk.
    if (canToggle && player->toggleRun) playerIsControlledRunning = !playerIsControlledRunning;
}

engine::Vector2 PlayerInput::CreateMoveKeys(engine::Vector2 input, const SettingsManager& settings)
{
    // During a snap the old keys are returned for as long as the input stays close to them. With a
    // threshold of 10 degrees, a push turned by 6 keeps the old direction, while one turned by 15
    // ends the snap and is used at once, without smoothing.
    if (cameraLockSnap)
    {
        // The length is squared, so a push weaker than 0.1 counts as released.
        const bool isReleased = input.LengthSquared() < 0.01f;
        if (!isReleased && engine::Angle(input, moveKeys) <= settings.cameraLockSnapAngleThreshold) return moveKeys;

        cameraLockSnap = false;
        return input;
    }
    // Smoothing starts from the previous moveKeys, so the caller has to store the result. A
    // responsiveness of zero or less turns smoothing off.
    return directMovementResponsiveness > 0 ? directMoveLerp.Update(moveKeys, input, directMovementResponsiveness)
                                            : input;
}

void PlayerInput::BeginCameraLockSnap()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const Player* player = KickStarter::player();
    if (!player || SceneSettings::IsEngine2D() || !KickStarter::stateHandler()->IsInGameplay()) return;
    // Only movement relative to the camera can be upset by a change of camera, and a threshold of
    // zero or less switches the snap off.
    if (settings->movementMethod != MovementMethod::Direct ||
        settings->directMovementType != DirectMovementType::RelativeToCamera ||
        settings->cameraLockSnapAngleThreshold <= 0)
        return;

    const bool isOnRails = player->activePath && player->lockedPath;
    if (!isOnRails && !player->IsTurning(90)) cameraLockSnap = true;
}

bool PlayerInput::CanDirectControlPlayer() const
{
    const Player* player = KickStarter::player();
    return player && !player->AllDirectionsLocked();
}

void PlayerInput::UpdateActiveInputs(const SettingsManager& settings)
{
    // The first input that fires ends the loop. That is needed as well as wanted: its script may
    // have changed the list, and the loop's iterators could then be invalid.
    for (const auto& listed : settings.activeInputs)
    {
        const std::shared_ptr<ActiveInput> activeInput = listed; // its script may change the list
        if (activeInput && activeInput->TestForInput()) return;
    }
}

} // namespace Vel
