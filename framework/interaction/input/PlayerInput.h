#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "interaction/dragging/DragState.h"
#include "interaction/input/HeldObjects.h"
#include "interaction/input/InputDevices.h"
#include "interaction/input/MouseState.h"
#include "interaction/input/Press.h"
#include "scripting/LerpUtils.h"
#include <functional>
#include <optional>
#include <string>
#include <utility>

namespace Vel
{

class ArrowPrompt;
class Container;
class Conversation;
class DragBase;
class Menu;
class MenuDrag;
class SettingsManager;
enum class MovementMethod;
struct MainData;

/// What the player asks for, whatever the device. Everything else in the framework reads the devices only through this.
///
/// The cursor is in pixels from the lower left; drags are in pixels from the upper left, as menus are.
class PlayerInput : public engine::Component, public InputDevices
{
    REFLECT(PlayerInput, engine::Component, directMovementResponsiveness, clickDelay, doubleClickDelay,
            dragOverrideInput, directMenuThreshold, touchThreshold)

public:
    float directMovementResponsiveness = 50; ///< how fast the movement follows the stick; 0 for at once
    float clickDelay = 0.3f;                 ///< in quarters of a second: for so long after a click there is no other
    float doubleClickDelay = 1;              ///< in quarters of a second: until then another click makes a double one
    std::string dragOverrideInput;           ///< holds and drags in place of the first button
    float directMenuThreshold = 0.05f;
    float touchThreshold = 0.2f; ///< seconds; a shorter touch is a tap, when touches move a cursor

    float timeScale = 1;      ///< that of the game when it is not paused
    std::string skipMovieKey; ///< the input that ends the movie which plays; emptied when the player uses it
    engine::Ref<Conversation> activeConversation; ///< whose options are shown
    engine::Ref<ArrowPrompt> activeArrows;
    engine::Ref<Container> activeContainer; ///< the open one

    /// A script's word on the cursor during gameplay.
    enum class ForceGameplayCursor
    {
        None,
        KeepLocked,
        KeepUnlocked
    };
    ForceGameplayCursor forceGameplayCursor = ForceGameplayCursor::None;

    void OnInitGameEngine();
    void InitialiseCursorLock(MovementMethod movementMethod);
    // Called by the frame driver
    void UpdateTimeCurve(); ///< also while the input system is off
    void UpdateInput();
    void UpdateDirectInput(bool isInGameplay);
    /// In place of both, while the player isn't listened to: nothing is asked for, and nothing held.
    void Rest();
    void DetectConversationInputs();
    void DetectConversationNumerics();
    void DrawDragLine();
    void _FixedUpdate();
    /// Its lines in the status window.
    void DrawStatus();

    // --- Clicks ---

    /// For the scene, a tap on a touch screen may count one frame later, so that menus can use it up first.
    MouseState GetMouseState(bool forScene = false) const;
    /// Uses the press up: whoever asks later in this frame sees no click, nor does its end make one.
    void ResetMouseClick();
    /// The same, but others still see the click of this frame.
    void TakePress() { press.Take(); }
    /// A press acts on an item once, although the button of its slot on a canvas tells of it, too. True for whoever
    /// asks first.
    bool TakeItemClick() { return !std::exchange(hasClickedItem, true); }
    /// The last one, or the one that goes on.
    const Press& GetPress() const { return press; }
    /// Lets no click happen for a moment.
    void ResetClick() { clickTime = clickDelay; }
    void ResetDoubleClick() { doubleClickTime = doubleClickDelay; }
    bool CanClick() const { return clickTime <= 0; }
    bool CanDoubleClick() const { return doubleClickTime > 0 && clickTime <= 0; }
    bool ClickedRecently(bool checkForDouble) const
    {
        return lastclickTime > 0 && lastClickWasDouble == checkForDouble;
    }
    bool LastClickWasDouble() const { return lastClickWasDouble; }

    // --- Drags ---

    DragState GetDragState() const { return dragState; }
    /// From where the drag began; how fast the pointer moves, in pixels per second, while a camera is dragged.
    engine::Vector2 GetDragVector() const { return dragState == DragState::_Camera ? deltaDragMouse : dragVector; }
    /// An item that was just selected waits to be dragged.
    void EnforcePreInventoryDragState();
    void SetActiveDragElement(MenuDrag* menuDrag);
    void ResetDragMovement() { dragSpeed = 0; }
    bool IsDragMoveSpeedOverWalkThreshold() const;

    // --- The cursor ---

    engine::Vector2 GetMousePosition() const { return mousePosition; }
    /// From the upper left.
    engine::Vector2 GetInvertedMouse() const;
    bool IsMouseOnScreen() const { return mouseIsOnScreen; }
    /// False while no finger tells where the cursor is.
    bool IsCursorReadable() const;
    void SetSimulatedCursorPosition(engine::Vector2 newPosition);

    bool IsCursorLocked() const { return cursorIsLocked; }
    /// Whether the player wants it locked. Scripts and the state of the game may decide otherwise.
    bool GetInGameCursorState() const { return toggleCursorOn; }
    void SetInGameCursorState(bool lockState);
    void ToggleCursor();
    engine::Vector2 LockedCursorPosition() const override;
    void OverrideLockedCursorPosition(engine::Vector2 position) { lockedCursorPositionOverride = position; }
    void ReleaseLockedCursorPositionOverride();

    // --- Looking around ---

    virtual engine::Vector2 GetSmoothFreeAim(engine::Vector2 targetFreeAim);
    engine::Vector2 GetFreeAim() const;
    void ClearFreeAimInput() { freeAim = {}; }

    // --- Direct movement ---

    engine::Vector2 GetMoveKeys() const { return moveKeys; }
    bool IsPlayerControlledRunning() const { return playerIsControlledRunning; }
    bool CanDirectControlPlayer() const;
    /// After a cut to another camera the player walks on as before, until the stick moves.
    void BeginCameraLockSnap();
    bool IsCameraLockSnapped() const { return cameraLockSnap; }

    // --- Time ---

    /// Only above 0. The physics step can keep its share of it.
    void SetTimeScale(float newTimeScale, bool affectFixedDeltaTime = false);
    /// The time scale follows the curve, in real time.
    void SetTimeCurve(engine::Curve newTimeCurve, bool affectFixedDeltaTime = false);
    bool HasTimeCurve() const { return !timeCurve.keys.empty(); }
    float GetDeltaTime() const;

    // --- Conversations ---

    bool IsInConversation(bool alsoPendingOption = false) const;
    /// Its options will show again.
    Conversation* PendingOptionConversation() const;
    void SetPendingOptionConversation(Conversation* conversation);
    void EndConversation();
    /// To be started on this component.
    engine::Routine DelayConversation(engine::Ref<Conversation> conversation, std::function<void()> callback);

    virtual void FlashHotspots();

    // --- Saving ---

    void SaveMainData(MainData& mainData) const;
    void LoadMainData(const MainData& mainData);
    void OnLoad();

    // --- Held objects, screen arrows and the navigation of menus ---

    using TouchInstance = HeldObjects::TouchInstance;

    bool IsDragObjectHeld() const { return !heldObjects.IsEmpty(); }
    bool IsDragObjectHeld(const DragBase* dragBase) const { return heldObjects.Find(dragBase); }
    HeldObjectData* GetHeldObjectData(const DragBase* dragBase) const { return heldObjects.Find(dragBase); }
    std::vector<HeldObjectData*> GetHeldObjectData() const { return heldObjects.GetAll(); }
    engine::Vector3 GetDragForce(const DragBase* dragBase) const;
    /// By how much a held object slows its bearer down: 1 for not at all.
    float GetDragMovementSlowDown() const { return heldObjects.GetMovementSlowDown(); }
    const TouchInstance* GetTouchInstance(int index) const { return heldObjects.GetTouchInstance(index); }
    /// Of every object that is held.
    void LetGo() { heldObjects.LetGo(); }

    void RemoveActiveArrows();
    /// The active ones wait while their object is hidden.
    bool AreArrowsShown() const;
    bool ActiveArrowsDisablingHotspots() const;

    bool CanKeyboardControlMenusDuringGameplay() const { return canKeyboardControlMenusDuringGameplay; }
    void SetCanKeyboardControlMenusDuringGameplay(bool value);
    /// Keys and controllers go through the slots of a menu that the framework draws.
    virtual void InputControlMenu(Menu* menu);

protected:
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    // Clicks
    Press press;
    bool hasClickedItem = false; ///< by what is pressed now
    MouseState mouseState = MouseState::Normal;
    float clickTime = 0; ///< falls by four in a second
    float doubleClickTime = 0;
    bool lastClickWasDouble = false;
    float lastclickTime = 0; ///< seconds of game time that the last click still counts as recent
    float touchTime = 0;     ///< of the finger that moves the cursor; -1 in the frame after a short touch

    // Drags
    DragState dragState = DragState::None;
    engine::Vector2 dragStartPosition;
    engine::Vector2 dragEndPosition; ///< of the line that is drawn; zero for none
    engine::Vector2 dragVector;
    float dragSpeed = 0;            ///< its length
    engine::Vector2 deltaDragMouse; ///< in pixels per second
    bool resetMouseDelta = false;   ///< a drag has just begun
    engine::Ref<MenuDrag> activeDragElement;
    HeldObjects heldObjects;

    // The cursor
    engine::Vector2 mousePosition; ///< kept to the part of the screen where the game is drawn
    engine::Vector2 unconstrainedMousePosition;
    engine::Vector2 lastMousePosition;
    engine::Vector2 simulatedCursor; ///< moved by the cursor axes
    bool mouseIsOnScreen = true;
    bool toggleCursorOn = false;
    bool cursorIsLocked = false;
    std::optional<engine::Vector2> lockedCursorPositionOverride;

    // Movement
    engine::Vector2 freeAim;
    LerpUtils::Vector2Lerp freeAimLerp;
    engine::Vector2 moveKeys;
    LerpUtils::Vector2Lerp directMoveLerp = LerpUtils::Vector2Lerp(true);
    bool playerIsControlledRunning = false;
    bool cameraLockSnap = false;

    bool canCycleInteractionInput = true; ///< the axis has been at rest since the last step
    bool canKeyboardControlMenusDuringGameplay = false;
    bool scrollingLocked = false; ///< a direction that is held moves the selection once
    engine::Ref<Conversation> pendingOptionConversation;

    // Time
    float defaultFixedDeltaTime = 0; ///< 0 until the scene begins
    engine::Curve timeCurve;         ///< empty for none
    bool timeCurveAffectsFixedDeltaTime = false;
    float timeOnCurve = 0; ///< real seconds, without pauses

    // --- The frame ---

    void UpdateClickTime();
    void SetPhysicsScale(float scale) const;
    void UpdateMouse(const SettingsManager& settings);
    void UpdateTouch(const SettingsManager& settings);
    void UpdateController(const SettingsManager& settings);
    bool ShouldLockCursor(const SettingsManager& settings) const;
    void MoveSimulatedCursor(const SettingsManager& settings);
    static engine::Vector2 KeepOnScreen(engine::Vector2 position);
    engine::Vector2 ReadTouchFreeAim(const SettingsManager& settings) const;
    void DetectCursorInputs(const SettingsManager& settings);
    bool RunDefaultInventoryInteraction(const SettingsManager& settings);
    void CycleInteractions(const SettingsManager& settings);
    void UpdateActiveInputs(const SettingsManager& settings);

    void StartClickState();
    bool HasNewTouch() const;
    void BeginClick();
    void BeginRightClick();
    void PressDragOverride();
    void Hold(bool twoTouches);
    void Release(bool isCanceled);
    bool IsTouchCanceled() const;
    void SetDoubleClickState();
    bool IsTouchUpMode() const;

    static bool IsDraggingItem(const SettingsManager& settings);
    void SetDragState(bool twoTouches);
    DragState FindDragState(const SettingsManager& settings) const;
    DragState FindTwoTouchDragState(const SettingsManager& settings) const;
    static bool IsCameraDragControlled();
    void UpdateDrag();
    void UpdateDragSpeed();
    void UpdateDragLine();

    void UpdateHeldObjects();
    void OnGrabMoveable(DragBase* dragBase) { heldObjects.Add(dragBase); }
    void OnDropMoveable(DragBase* dragBase) { heldObjects.Remove(dragBase); }

    void ChooseArrow(const SettingsManager& settings);
    engine::Vector2 ReadMovement(const SettingsManager& settings) const;
    void UpdateRunning(const SettingsManager& settings);
    engine::Vector2 CreateMoveKeys(engine::Vector2 input, const SettingsManager& settings);

    bool CanChooseOptionsByKey() const;
    void ChooseOption(int index);
};

} // namespace Vel
