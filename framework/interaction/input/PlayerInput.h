#pragma once
#include "engine/core/Ref.h"
#include "engine/input/Touch.h"
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "interaction/dragging/DragState.h"
#include "interaction/input/MouseState.h"
#include "interaction/input/SimulateInputType.h"
#include "scripting/LerpUtils.h"
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace Vel
{

class ArrowPrompt;
class Container;
class Conversation;
class DragBase;
class HeldObjectData;
class Menu;
class MenuDrag;
class SettingsManager;
enum class MovementMethod;
struct MainData;

/// What the player asks for, whatever the device. Everything else in the framework reads the devices only through this.
///
/// The cursor is in pixels from the lower left; drags are in pixels from the upper left, as menus are.
class PlayerInput : public engine::Component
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
    void UpdateInput();
    void UpdateDirectInput(bool isInGameplay);
    void DetectConversationInputs();
    void DetectConversationNumerics();
    void DrawDragLine();
    void _FixedUpdate();
    /// Its lines in the status window.
    void DrawStatus();

    // --- Clicks ---

    /// For the scene, a tap on a touch screen may count one frame later, so that menus can use it up first.
    MouseState GetMouseState(bool forScene = false) const;
    /// Uses the click up: whoever asks later in this frame sees none.
    void ResetMouseClick() { mouseState = MouseState::Normal; }
    /// Lets no click happen for a moment.
    void ResetClick() { clickTime = clickDelay; }
    void ResetDoubleClick() { doubleClickTime = doubleClickDelay; }
    bool CanClick() const { return clickTime <= 0; }
    /// A press ended in this frame that was too short for a hold, so that it never comes to `LetGo`.
    bool HasTapped() const { return resetMouseClickThisFrame && !lastClickWasDouble; }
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
    virtual engine::Vector2 LockedCursorPosition() const;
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
    /// The time scale follows the curve, in game time.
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

    // --- Reading the devices. Names that the game doesn't define read as not pressed. ---

    bool InputGetButtonDown(std::string_view axis, bool showError = false);
    bool InputGetButtonUp(std::string_view axis) const;
    bool InputGetButton(std::string_view axis);
    float InputGetAxis(std::string_view axis) const;
    float InputGetAxisRaw(std::string_view axis) const; ///< also while the input is switched off
    bool InputGetMouseButton(int button) const;         ///< 0 for the first
    bool InputGetMouseButtonDown(int button) const;
    engine::Vector2 InputMousePosition(bool isLocked) const;
    int InputTouchCount() const;
    int InputTouchFinger(int index) const; ///< stays the same for as long as the finger is down
    engine::Vector2 InputTouchPosition(int index) const;
    engine::Vector2 InputTouchDeltaPosition(int index) const;
    engine::TouchPhase InputTouchPhase(int index) const;
    engine::Vector2 InputGetFreeAim(bool isLocked, float scaleFactor = 1) const;
    bool InputAnyKeyDown() const;

    /// As if the player did it, for one frame. A button counts as pressed for whoever asks first.
    void SimulateInput(SimulateInputType inputType, std::string name, float value);
    void SimulateInputButton(std::string button) { SimulateInput(SimulateInputType::Button, std::move(button), 1); }
    void SimulateInputAxis(std::string axis, float value)
    {
        SimulateInput(SimulateInputType::Axis, std::move(axis), value);
    }

    // What answers in place of the devices, where it is set. It ends with the scene.
    using InputButtonDelegate = std::function<bool(std::string_view buttonName)>;
    using InputAxisDelegate = std::function<float(std::string_view axisName)>;
    using InputMouseButtonDelegate = std::function<bool(int button)>;
    using InputMouseDelegate = std::function<engine::Vector2(bool isLocked)>;
    using InputTouchDelegate = std::function<engine::Vector2(int index)>;
    using InputTouchPhaseDelegate = std::function<engine::TouchPhase(int index)>;
    InputButtonDelegate InputGetButtonDownDelegate;
    InputButtonDelegate InputGetButtonUpDelegate;
    InputButtonDelegate InputGetButtonDelegate;
    InputAxisDelegate InputGetAxisDelegate;
    InputMouseButtonDelegate InputGetMouseButtonDelegate;
    InputMouseButtonDelegate InputGetMouseButtonDownDelegate;
    InputMouseDelegate InputMousePositionDelegate;
    InputTouchDelegate InputTouchPositionDelegate;
    InputTouchDelegate InputTouchDeltaPositionDelegate;
    InputTouchPhaseDelegate InputGetTouchPhaseDelegate;
    InputMouseDelegate InputGetFreeAimDelegate;
    std::function<int()> InputTouchCountDelegate;
    std::function<DragState(DragState current)> InputGetDragStateDelegate;

    // --- Held objects, screen arrows and the navigation of menus ---

    struct TouchInstance
    {
        engine::Vector2 delta; ///< in pixels per second
        engine::Vector3 position;
    };

    bool IsDragObjectHeld() const { return !heldObjectDatas.empty(); }
    bool IsDragObjectHeld(const DragBase* dragBase) const { return GetHeldObjectData(dragBase); }
    HeldObjectData* GetHeldObjectData(const DragBase* dragBase) const;
    std::vector<HeldObjectData*> GetHeldObjectData() const;
    engine::Vector3 GetDragForce(const DragBase* dragBase) const;
    /// By how much a held object slows its bearer down: 1 for not at all.
    float GetDragMovementSlowDown() const;
    const TouchInstance* GetTouchInstance(int index) const;
    /// Of every object that is held.
    void LetGo();

    void RemoveActiveArrows();
    bool ActiveArrowsDisablingHotspots() const;

    bool CanKeyboardControlMenusDuringGameplay() const { return canKeyboardControlMenusDuringGameplay; }
    void SetCanKeyboardControlMenusDuringGameplay(bool value);
    /// Keys and controllers go through the slots of a menu that the framework draws.
    virtual void InputControlMenu(Menu* menu);

protected:
    void OnEnabled() override;

private:
    struct SimulatedInput
    {
        std::string name;
        float value;
        SimulateInputType inputType;
        int number = 0; ///< tells it from the same input in another frame

        bool operator==(const SimulatedInput&) const = default;
    };

    // Clicks
    MouseState mouseState = MouseState::Normal;
    float clickTime = 0; ///< falls by four in a second
    float doubleClickTime = 0;
    bool lastClickWasDouble = false;
    float lastclickTime = 0;               ///< seconds of game time that the last click still counts as recent
    bool resetMouseClickThisFrame = false; ///< a short press ended
    float touchTime = 0;                   ///< of the finger that moves the cursor; -1 in the frame after a short touch

    // Drags
    DragState dragState = DragState::None;
    engine::Vector2 dragStartPosition;
    engine::Vector2 dragEndPosition; ///< of the line that is drawn; zero for none
    engine::Vector2 dragVector;
    float dragSpeed = 0;            ///< its length
    engine::Vector2 deltaDragMouse; ///< in pixels per second
    bool resetMouseDelta = false;   ///< a drag has just begun
    engine::Ref<MenuDrag> activeDragElement;
    std::vector<std::shared_ptr<HeldObjectData>> heldObjectDatas; ///< in the order in which they were grabbed
    bool pickUpIsHeld = false;
    bool draggableIsHeld = false;
    bool canDragMoveable = false; ///< this press has not tried to grab anything yet
    engine::Vector3 lastCameraPosition;
    std::array<std::optional<TouchInstance>, 10> touchInstances;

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
    std::vector<SimulatedInput> simulatedInputs;
    int simulationCount = 0;

    // Time
    float defaultFixedDeltaTime = 0;
    engine::Curve timeCurve; ///< empty for none
    bool timeCurveAffectsFixedDeltaTime = false;
    double changeTimeStart = 0;

    // --- The frame ---

    void UpdateTime();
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
    void Press();
    void PressDragOverride();
    void Hold(bool twoTouches);
    void Release();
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
    void UpdateHeldKinds();
    void UpdateTouchInstances();
    void AttemptGrab();
    static DragBase* FindDraggableOfBody(const engine::Collider& collider);
    void OnGrabMoveable(DragBase* dragBase);
    void OnDropMoveable(DragBase* dragBase);

    void ChooseArrow(const SettingsManager& settings);
    engine::Vector2 ReadMovement(const SettingsManager& settings) const;
    void UpdateRunning(const SettingsManager& settings);
    engine::Vector2 CreateMoveKeys(engine::Vector2 input, const SettingsManager& settings);

    bool TakeSimulatedButton(std::string_view name);
    const SimulatedInput* FindSimulatedAxis(std::string_view name) const;
    engine::Routine Simulate(SimulatedInput input);
    bool CanChooseOptionsByKey() const;
    void ChooseOption(int index);
};

} // namespace Vel
