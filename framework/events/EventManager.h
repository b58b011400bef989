/*
 * Turns one table, events/EventTable.inc, into static events and into the functions that raise
 * them, by including the table twice under different macro definitions. The first pass makes EVENT
 * declare an engine::Event; the second generates templates named Call_ plus the event name, or
 * nothing where the raising function is written by hand further down. A subsystem calls one of
 * these functions, which may first drop the call, choose between two events or unpack its
 * arguments, and then calls the event with what handlers receive. The events are static members,
 * so the whole program shares one set, whatever instances of the component exist.
 */
#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include <functional>
#include <string>
#include <vector>

namespace engine
{
// Declaring these is enough because the handler types use them only behind pointers and
// references, Vector3 also as the element of a vector that is itself passed by reference. Code
// that reads their members has to include their own headers.
class AudioClip;
class AudioSource;
class Texture;
class TimelineDirector;
struct Quaternion;
struct Vector2;
struct Vector3;
} // namespace engine

namespace Vel
{

// These stay declared and not included, so that a change inside one of them does not rebuild every
// file that only raises or hears events. The price is that nothing in this header can reach their
// members or know their base classes, which is why IsThere needs a cast. A source file that does
// look inside includes the header itself, as EventManagerInventory.cpp does for InvInstance.
class _Camera;
class ActionList;
class ActionListAsset;
class ActiveInput;
class Button;
class Char;
class Container;
class Conversation;
class DetectHotspots;
class DocumentInstance;
class DragBase;
class DragTrack;
class Expression;
class FootstepSounds;
class GVar;
class Hotspot;
class InvCollection;
class InvInstance;
class InvItem;
class JournalPage;
class Menu;
class MenuElement;
class MenuJournal;
class Moveable_PickUp;
class Objective;
class ObjectiveInstance;
class ObjectiveState;
class Paths;
class Player;
class PlayerStart;
class Recipe;
class SaveFile;
class SceneInfo;
class SceneItem;
class Sound;
class Speech;
class SubScene;
class Timer;
class TrackSnapData;
class Variables;
class Vel_Trigger;

// With no underlying type written, each of these is an int, and its full definition has to agree
// or it will conflict with the declaration here. The declaration is enough to pass values around,
// as the handler types do. Naming an enumerator, such as InventoryEventType::Add, takes the header
// that defines it.
enum class CameraSplitOrientation;
enum class DebugLogType;
enum class FileAccessState;
enum class GameState;
enum class HighlightType;
enum class InventoryEventType;
enum class LoadingGame;
enum class QTEType;
enum class SoundType;
enum class Vel_ShiftInventory;

/// Where every subsystem announces what happened. A component subscribes when enabled:
///     Listen(EventManager::OnHotspotSelect, &Board::OnSelect);
/// Anything else does with `Add` and `Remove`, since the events themselves outlive every scene. They are raised only
/// through the `Call_On...` operations, which cost next to nothing when nobody listens.
class EventManager : public engine::Component
{
    REFLECT(EventManager, engine::Component)

public:
    // --- What handlers receive ---

    using Delegate_Generic = void();
    using Delegate_NoParameters = void();

    // Game, scenes and scripts
    using Delegate_ChangeGameState = void(GameState gameState);
    using Delegate_AfterSceneChange = void(LoadingGame loadingGame);
    using Delegate_OnCompleteScenePreload = void(const std::string& nextSceneName);
    using Delegate_OnDelayChangeScene = void(SceneInfo* sceneInfo, const std::function<void()>& callback);
    using Delegate_Scene = void(SubScene* subScene);
    using Delegate_OnDebugLog = std::string(const std::string& message, DebugLogType debugLogType,
                                            const engine::Object* context, bool isDisplayed);
    using Delegate_OnBeginActionList = void(ActionList* actionList, ActionListAsset* actionListAsset, int startingIndex,
                                            bool isSkipping);
    using Delegate_OnEndActionList = void(ActionList* actionList, ActionListAsset* actionListAsset, bool isSkipping);
    using Delegate_OnPauseActionList = void(ActionList* actionList);
    using Delegate_OnRunTrigger = void(Vel_Trigger* trigger, engine::SceneObject* collidingObject);
    using Delegate_OnTeleport = void(engine::SceneObject* sceneObject);
    using Delegate_OnVariableChange = void(GVar* variable);
    using Delegate_OnVariableUpload = void(GVar* variable, Variables* variables);
    using Delegate_Timer = void(Timer* variableTimer);
    using Delegate_OnRequestTextTokenReplacement = std::string(const std::string& tokenKey,
                                                               const std::string& tokenValue);

    // Hotspots, input and draggables
    using Delegate_ChangeHotspot = void(Hotspot* hotspot);
    using Delegate_InteractHotspot = void(Hotspot* hotspot, Button* button);
    using Delegate_OnHotspotSetInteractionState = void(Hotspot* hotspot, Button* button, bool newState);
    using HotspotList = std::vector<engine::Ref<Hotspot>>;
    using Delegate_HotspotCollection = HotspotList(DetectHotspots* hotspotDetector, const HotspotList& hotspots);
    using Delegate_OnUpdateDragLine = void(const engine::Vector2& startScreenPosition,
                                           const engine::Vector2& endScreenPosition);
    using Delegate_OnChangeCursorMode = void(int cursorID);
    using Delegate_OnSetHardwareCursor = void(engine::Texture* cursorTexture, const engine::Vector2& clickOffset);
    using Delegate_OnCursorLock = void(bool isLocked);
    using Delegate_OnQTEBegin = void(QTEType qteType, const std::string& inputName, float duration);
    using Delegate_OnQTEWinLose = void(QTEType qteType);
    using Delegate_ActiveInput = void(ActiveInput* activeInput);
    using Delegate_OnMoveable = void(DragBase* dragBase);
    using Delegate_OnDraggableSnap = void(DragBase* dragBase, DragTrack* track, TrackSnapData* trackSnapData);
    using Delegate_OnPickUpThrow = void(Moveable_PickUp* pickUp);

    // Speech and conversations
    using Delegate_StartSpeech = void(Char* speakingCharacter, const std::string& speechText, int lineID);
    using Delegate_StopSpeech = void(Char* speakingCharacter);
    using Delegate_Speech = void(Speech* speech);
    using Delegate_OnSkipSpeech = void(Speech* speech, bool justCompletingScroll);
    using Delegate_SpeechToken = void(Char* speakingCharacter, int lineID, const std::string& tokenKey,
                                      const std::string& tokenValue);
    using Delegate_SpeechTokenAlt = void(Speech* speech, const std::string& tokenKey, const std::string& tokenValue);
    using Delegate_OnRequestSpeechTokenReplacement = std::string(Speech* speech, const std::string& tokenKey,
                                                                 const std::string& tokenValue);
    using Delegate_OnLoadSpeechAssetBundle = void(int language);
    using Delegate_Conversation = void(Conversation* conversation);
    using Delegate_ConversationChoice = void(Conversation* conversation, int optionID);

    // Menus
    using Delegate_OnMenuElementClick = void(Menu* menu, MenuElement* element, int slot, int buttonPressed);
    using Delegate_OnMouseOverMenu = void(Menu* menu, MenuElement* element, int slot);
    using Delegate_OnMenuElementVisiblity = void(MenuElement* element);
    using Delegate_OnMenuElementShift = void(MenuElement* element, Vel_ShiftInventory shiftType);
    using Delegate_OnMenuTurnOn = void(Menu* menu, bool isInstant);
    using Delegate_OnEnableInteractionMenus = void(Hotspot* hotspot, InvItem* invItem);
    using Delegate_OnModifyJournalPage = void(MenuJournal* journal, JournalPage* page, int index);
    using Delegate_OnRequestMenuElementHotspotLabel = std::string(Menu* menu, MenuElement* element, int slot,
                                                                  int language);
    using Delegate_OnHideSelectedElement = void(Menu* menu, MenuElement* element, int slot);

    // Options and sound
    using Delegate_OnChangeLanguage = void(int language);
    using Delegate_OnChangeVolume = void(SoundType soundType, float volume);
    using Delegate_OnChangeSubtitles = void(bool showSubtitles);
    using Delegate_OnPlaySoundtrack = void(int trackID, bool loop, float fadeTime, int startingSample);
    using Delegate_OnStopSoundtrack = void(float fadeTime);
    using Delegate_OnHandleSound = void(Sound* sound, engine::AudioSource* audioSource, engine::AudioClip* audioClip,
                                        float fadeTime);

    // Players and characters
    using Delegate_Player = void(Player* player);
    using Delegate_OnOccupyPlayerStart = void(Player* player, PlayerStart* playerStart);
    using Delegate_OnCharacterTimeline = void(Char* character, engine::TimelineDirector* director, int trackIndex);
    using Delegate_OnCharacterSetPath = void(Char* character, Paths* path);
    using Delegate_OnCharacterReachNode = void(Char* character, Paths* path, int node);
    using Delegate_OnCharacterEndPath = void(Char* character, Paths* path);
    /// A handler may replace the position, and so lead the character elsewhere.
    using Delegate_OnCharacterRecalculatePathfind = void(Char* character, engine::Vector3& targetPosition);
    using Delegate_OnPointAndClick = void(std::vector<engine::Vector3>& pointArray, bool run);
    using Delegate_OnSetLookDirection = void(Char* character, const engine::Vector3& direction, bool isInstant);
    using Delegate_SetHeadTurnTarget = void(Char* character, engine::Transform* headTurnTarget,
                                            const engine::Vector3& targetOffset, bool isInstant);
    using Delegate_ClearHeadTurnTarget = void(Char* character, bool isInstant);
    using Delegate_OnCharacterSetExpression = void(Char* character, Expression* expression);
    using Delegate_OnCharacterTeleport = void(Char* character, const engine::Vector3& position,
                                              const engine::Quaternion& rotation);
    using Delegate_OnCharacterHoldObject = void(Char* character, engine::SceneObject* heldObject,
                                                int attachmentPointID);
    using Delegate_PlayFootstepSound = void(Char* character, FootstepSounds* footstepSounds, bool isWalkingSound,
                                            engine::AudioSource* audioSource, engine::AudioClip* audioClip);
    using Delegate_FootstepSounds = void(FootstepSounds* footstepSounds);

    // Inventory, documents and objectives
    using Delegate_ChangeInventory = void(InvItem* invItem, int amount);
    using Delegate_ChangeInventory_Alt = void(InvCollection* invCollection, InvInstance* invInstance, int amount);
    using Delegate_Inventory = void(InvItem* invItem);
    using Delegate_Inventory_Alt = void(InvCollection* invCollection, InvInstance* invInstance);
    using Delegate_InteractInventory_Alt = void(InvInstance* invInstance, int iconID);
    using Delegate_CombineInventory = void(InvItem* invItem, InvItem* invItem2);
    using Delegate_CombineInventory_Alt = void(InvInstance* invInstanceA, InvInstance* invInstanceB);
    using Delegate_InventoryHighlight = void(InvItem* invItem, HighlightType highlightType);
    using Delegate_InventoryHighlight_Alt = void(InvInstance* invInstance, HighlightType highlightType);
    using Delegate_ContainerItem = void(Container* container, InvInstance* containerItem);
    using Delegate_Container = void(Container* container);
    using Delegate_Crafting = void(Recipe* recipe, InvInstance* invInstance);
    using Delegate_OnInventorySpawn = void(InvInstance* invInstance, SceneItem* sceneItem);
    using Delegate_OnRequestInventoryCountText = std::string(InvInstance* invInstance, bool isSelectedCursor);
    using Delegate_HandleDocument = void(DocumentInstance* documentInstance);
    using Delegate_HandleObjective = void(Objective* objective, ObjectiveState* state);

    // Camera
    using Delegate_OnSwitchCamera = void(_Camera* fromCamera, _Camera* toCamera, float transitionTime);
    using Delegate_OnShakeCamera = void(float intensity, float duration);
    using Delegate_OnCameraSplitScreenStart = void(_Camera* camera, CameraSplitOrientation splitOrientation,
                                                   float splitAmountMain, float splitAmountOther, bool isTopLeftSplit);
    using Delegate_OnCameraSplitScreenStop = void(_Camera* camera);

    // Saves and profiles
    using Delegate_SaveID = void(int saveID);
    using Delegate_SaveFile = void(SaveFile* saveFile);
    using Delegate_OnSwitchProfile = void(int profileID);

    // --- The events ---

#define EVENT(name, Handler) static engine::Event<Handler> name;
#include "events/EventTable.inc"

    // --- What raises them ---

    // Most only pass on what handlers receive.
#define EVENT(name, Handler)
// EVENT now expands to nothing, so an entry listed with it gets no generated function and needs
// one of the declarations further down. The table has to undefine EVENT before it ends, since
// otherwise defining it again with another body would be an error. In the function generated here,
// `auto` hands back whatever the event returns, a string for the text requests and nothing for
// void handlers. Forwarding keeps a caller's variable an lvalue, so a handler type with a
// non-const reference can still write into it.
#define EVENT_PASSED_ON(name, Handler)                                                                                 \
    template <class... Arguments>                                                                                      \
    static auto Call_##name(Arguments&&... arguments)                                                                  \
    {                                                                                                                  \
        return name(std::forward<Arguments>(arguments)...);                                                            \
    }
// For events whose first argument is the object they are about: the call is dropped when that
// object is null or destroyed. The function returns void, and RaiseAboutLiving accepts only events
// with a void handler whose first parameter is a pointer. An entry of another shape, say one
// returning std::string, fails to compile where its function is called. Arguments after the first
// are passed on unchecked.
#define EVENT_ABOUT_LIVING(name, Handler)                                                                              \
    template <class... Arguments>                                                                                      \
    static void Call_##name(Arguments&&... arguments)                                                                  \
    {                                                                                                                  \
        RaiseAboutLiving(name, std::forward<Arguments>(arguments)...);                                                 \
    }
#include "events/EventTable.inc"

    // Game
    static void Call_OnChangeGameState(GameState oldGameState, GameState newGameState);

    // Hotspots
    static void Call_OnChangeHotspot(Hotspot* hotspot, bool wasSelected);
    // Raises either OnHotspotTurnOn or OnHotspotTurnOff, depending on isOn. It keeps no record of
    // the last state, so calling it twice with the same value announces the same thing twice.
    static void Call_OnTurnHotspot(Hotspot* hotspot, bool isOn);
    // Announces the interaction as OnHotspotInteract, which is the name to subscribe to. Only the
    // hotspot has to exist; the button may be null, and handlers must be ready for that.
    static void Call_OnInteractHotspot(Hotspot* hotspot, Button* button);
    // Needs both a living hotspot and a button, because the new state belongs to that one button.
    // If either is missing nothing is raised. The event is the same for on and off, and handlers
    // tell them apart by the flag.
    static void Call_OnHotspotSetInteractionState(Hotspot* hotspot, Button* button, bool isOn);
    // Makes no check of the hotspot, unlike the other calls about a single hotspot. Handlers of
    // OnUnregisterHotspot can therefore receive one for which Exists() is already false, and
    // should use the pointer to drop their own entry and not to start new work on it.
    static void Call_OnRegisterHotspot(Hotspot* hotspot, bool wasRegistered);
    // Lets handlers replace the list of hotspots a detector has found. The list is taken by value,
    // so the caller's own vector stays as it was and only the returned one counts: a caller that
    // ignores the result loses the handlers' changes.
    static HotspotList Call_OnModifyHotspotDetectorCollection(DetectHotspots* hotspotDetector, HotspotList hotspots);

    // Scenes and the kernel
    static void Call_OnDelayChangeScene(SceneInfo* sceneInfo, const std::function<void()>& callback);
    static void Call_OnManuallySwitchVel(bool turnOn);
    static std::string Call_OnDebugLog(std::string message, DebugLogType debugLogType, const engine::Object* context,
                                       bool isDisplayed);

    // Action lists, quick-time events and active inputs
    static void Call_OnQTEEnd(QTEType qteType, bool wasWon);

    // Speech
    static void Call_OnStartSpeech(Speech* speech, Char* speakingCharacter, const std::string& speechText, int lineID);
    static void Call_OnStartSpeechScroll(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                         int lineID);
    static void Call_OnEndSpeechScroll(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                       int lineID);
    static void Call_OnCompleteSpeechScroll(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                            int lineID);
    static void Call_OnStopSpeech(Speech* speech, Char* speakingCharacter);
    static void Call_OnSpeechToken(Speech* speech, const std::string& tokenKey, const std::string& tokenValue);

    // Menus
    static void Call_OnMouseOverMenuElement(Menu* menu, MenuElement* element, int slot);
    static void Call_OnMenuElementChangeVisibility(MenuElement* element);
    static void Call_OnEnableInteractionMenus(Hotspot* hotspot, InvInstance* invInstance);
    static void Call_OnModifyJournalPage(MenuJournal* journal, JournalPage* page, int index, bool wasAdded);

    // Sound and music
    static void Call_OnPlaySoundtrack(int trackID, bool isMusic, bool loop, float fadeTime, int startingSample);
    static void Call_OnStopSoundtrack(bool isMusic, float fadeTime);

    // Players and characters
    static void Call_OnCharacterTimeline(Char* character, engine::TimelineDirector* director, int trackIndex,
                                         bool isEntering);

    // Inventory, containers and crafting
    static void Call_OnChangeInventory(InvCollection* invCollection, InvInstance* invInstance,
                                       InventoryEventType inventoryEventType, int amountOverride);
    // Raises two events for one use, OnInventoryInteract with the item and then
    // OnInventoryInteract_Alt with the instance. A subscriber to both hears the same use twice. An
    // instance that InvInstance::IsValid rejects raises neither.
    static void Call_OnUseInventory(InvInstance* invInstance, int iconID);
    // Both instances have to be valid, otherwise nothing is raised. A comes before B in both
    // events, so the order in which the caller passes them is the order handlers see.
    static void Call_OnCombineInventory(InvInstance* invInstanceA, InvInstance* invInstanceB);
    // Raises the item event and then the instance event with the same highlightType. Handlers that
    // must tell two instances of the same item apart need the second, as the first carries only
    // the item.
    static void Call_OnInventoryHighlight(InvInstance* invInstance, HighlightType highlightType);
    // Raises OnContainerRemoveFail, so despite its general name it reports only a failed removal.
    // Both the container and the instance must pass their checks.
    static void Call_OnUseContainerFail(Container* container, InvInstance* invInstance);
    // Raises OnContainerOpen or OnContainerClose. The container must still exist when it is
    // closed, so a container that is going away has to announce its closing before it is
    // destroyed.
    static void Call_OnContainerOpenClose(Container* container, bool wasOpened);

    // Documents and objectives
    static void Call_OnHandleDocument(DocumentInstance* documentInstance, bool isOpening);
    // Raises OnDocumentAdd or OnDocumentRemove without checking the instance, so a null
    // documentInstance reaches the handlers as it is.
    static void Call_OnAddRemoveDocument(DocumentInstance* documentInstance, bool isAdded);
    // Handlers receive the objective and its state, not the instance. The state is read during the
    // call, so change it first and call this afterwards, or handlers are told of the old state.
    static void Call_OnObjectiveUpdate(ObjectiveInstance* objectiveInstance);
    // Sends the same pair as Call_OnObjectiveUpdate, but through OnObjectiveSelect; a selection
    // that also changes the state needs both calls.
    static void Call_OnObjectiveSelect(ObjectiveInstance* objectiveInstance);

    // Camera
    static void Call_OnSwitchCamera(_Camera* fromCamera, _Camera* toCamera, float transitionTime);

    // Saving, loading and profiles
    static void Call_OnSave(FileAccessState fileAccessState, int saveID, SaveFile* saveFile);
    static void Call_OnLoad(FileAccessState fileAccessState, int saveID, SaveFile* saveFile);
    static void Call_OnImport(FileAccessState fileAccessState);

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    /// Neither none nor destroyed. Most classes are only declared here; `Object` is always their first base.
    template <class T>
    static bool IsThere(const T* object)
    {
        // The null test has to come first, since Exists() is called on the object itself. For the
        // same reason a destroyed object must still be in memory when it is asked. T is often
        // incomplete here, so static_cast to Object would not compile; reinterpret_cast does, but
        // it leaves the address unchanged. That holds only while Object sits at the very start of
        // T. A class that puts another base with data before it must not be passed here.
        return object && reinterpret_cast<const engine::Object*>(object)->Exists();
    }

    // Subject and Others are deduced from the event alone. std::type_identity_t keeps the
    // remaining parameters out of deduction, so they are converted to the handler's types as in an
    // ordinary call. For an event of void(Hotspot*, Button*), Subject is Hotspot and Others is
    // Button*, and a caller may pass nullptr as the button; without it, nullptr would be deduced
    // as std::nullptr_t and clash with Button*. Reference parameters stay references.
    template <class Subject, class... Others>
    static void RaiseAboutLiving(const engine::Event<void(Subject*, Others...)>& event,
                                 std::type_identity_t<Subject*> subject, std::type_identity_t<Others>... others)
    {
        // Only the subject decides whether the event is raised. The others are passed on even when
        // null, so a handler checks them before use.
        if (IsThere(subject)) event(subject, others...);
    }
};

} // namespace Vel
