/*
 * Defines the events that the rest of the program can subscribe to, and the Call_ functions that
 * raise them. Those functions turn one report into the right event: they choose by a flag or
 * state, leave out objects that are not there and adjust some values. While the manager is
 * enabled, the events configured in the settings are connected as well. Where handlers may alter a
 * value or delay a step, the function also covers the case that nobody listens.
 */
#include "events/EventManager.h"
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "inventory/InvInstance.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/MenuElement.h"
#include "persistence/FileAccessState.h"
#include "speech/Speech.h"

REGISTER_TYPE(Vel::EventManager)

namespace Vel
{

// Each EVENT entry in the table expands to the definition of one static event, with Handler naming
// a type inside EventManager. An event added to the table therefore needs no further definition
// here.
#define EVENT(name, Handler) engine::Event<EventManager::Handler> EventManager::name;
#include "events/EventTable.inc"

void EventManager::OnEnabled()
{
    // Connects the configured events in the settings' list as it stands at this moment.
    EventBase::ListenAll(KickStarter::settingsManager()->events, true);
}

void EventManager::OnDisabled()
{
    // Counterpart to OnEnabled. It goes through the list anew, so an event taken out of it in the
    // meantime is not reached here.
    EventBase::ListenAll(KickStarter::settingsManager()->events, false);
}

// --- Game ---

void EventManager::Call_OnChangeGameState(GameState oldGameState, GameState newGameState)
{
    // Leaving is announced before entering. The states are not compared, so both events are raised
    // even if old and new are equal.
    OnExitGameState(oldGameState);
    OnEnterGameState(newGameState);
}

// --- Scenes and the kernel ---

void EventManager::Call_OnDelayChangeScene(SceneInfo* sceneInfo, const std::function<void()>& callback)
{
    // With handlers the change waits until one of them calls back.
    if (OnDelayChangeScene.HasHandlers()) OnDelayChangeScene(sceneInfo, callback);
    else callback();
}

// The conditional picks one of two events and calls it at once. This works because both have the
// same handler type, and it picks the event itself, not a copy. Other functions here use the same
// form.
void EventManager::Call_OnManuallySwitchVel(bool turnOn)
{
    (turnOn ? OnManuallyTurnVelOn : OnManuallyTurnVelOff)();
}

std::string EventManager::Call_OnDebugLog(std::string message, DebugLogType debugLogType, const engine::Object* context,
                                          bool isDisplayed)
{
    // Without handlers there is no result to use, so the caller gets its text back unchanged.
    if (!OnDebugLog.HasHandlers()) return message;

    // What the event returns replaces the message, so handlers can reword it.
    return OnDebugLog(message, debugLogType, context, isDisplayed);
}

// --- Action lists, quick-time events and active inputs ---

void EventManager::Call_OnQTEEnd(QTEType qteType, bool wasWon)
{
    (wasWon ? OnQTEWin : OnQTELose)(qteType);
}

// --- Saving, loading and profiles ---

void EventManager::Call_OnSave(FileAccessState fileAccessState, int saveID, SaveFile* saveFile)
{
    // The data differs by moment: only After passes the SaveFile, the other two the ID. The
    // bindings for saving rely on this split.
    switch (fileAccessState)
    {
    case FileAccessState::Before: OnBeforeSaving(saveID); break;
    case FileAccessState::After: OnFinishSaving(saveFile); break;
    case FileAccessState::Fail: OnFailSaving(saveID); break;
    }
}

// Here it is Before that passes the SaveFile, while After and Fail pass the ID. A caller has to
// supply whichever argument its state uses.
void EventManager::Call_OnLoad(FileAccessState fileAccessState, int saveID, SaveFile* saveFile)
{
    switch (fileAccessState)
    {
    case FileAccessState::Before: OnBeforeLoading(saveFile); break;
    case FileAccessState::After: OnFinishLoading(saveID); break;
    case FileAccessState::Fail: OnFailLoading(saveID); break;
    }
}

void EventManager::Call_OnImport(FileAccessState fileAccessState)
{
    // Importing has no ID or file to report, so the state alone decides and handlers get no
    // arguments.
    switch (fileAccessState)
    {
    case FileAccessState::Before: OnBeforeImporting(); break;
    case FileAccessState::After: OnFinishImporting(); break;
    case FileAccessState::Fail: OnFailImporting(); break;
    }
}

// --- Hotspots ---

void EventManager::Call_OnChangeHotspot(Hotspot* hotspot, bool wasSelected)
{
    // Handlers are not told of a hotspot that is gone, so they need not check for it themselves.
    if (!IsThere(hotspot)) return;

    (wasSelected ? OnHotspotSelect : OnHotspotDeselect)(hotspot);
}

void EventManager::Call_OnTurnHotspot(Hotspot* hotspot, bool isOn)
{
    if (!IsThere(hotspot)) return;

    (isOn ? OnHotspotTurnOn : OnHotspotTurnOff)(hotspot);
}

void EventManager::Call_OnInteractHotspot(Hotspot* hotspot, Button* button)
{
    // Only the hotspot is checked: the button is passed on as it is, null included.
    if (!IsThere(hotspot)) return;

    OnHotspotInteract(hotspot, button);
}

void EventManager::Call_OnHotspotSetInteractionState(Hotspot* hotspot, Button* button, bool isOn)
{
    // Here the button is required too, since the event reports that button's new state.
    if (!IsThere(hotspot) || !button) return;

    OnHotspotSetInteractionState(hotspot, button, isOn);
}

void EventManager::Call_OnRegisterHotspot(Hotspot* hotspot, bool wasRegistered)
{
    // A hotspot that is being destroyed still announces that it leaves.
    (wasRegistered ? OnRegisterHotspot : OnUnregisterHotspot)(hotspot);
}

EventManager::HotspotList EventManager::Call_OnModifyHotspotDetectorCollection(DetectHotspots* hotspotDetector,
                                                                               HotspotList hotspots)
{
    // The detector keeps its own list if nobody wants to change it.
    if (!OnModifyHotspotDetectorCollection.HasHandlers()) return hotspots;

    // With handlers, the list they return takes the place of the one passed in.
    return OnModifyHotspotDetectorCollection(hotspotDetector, hotspots);
}

// --- Players and characters ---

void EventManager::Call_OnCharacterTimeline(Char* character, engine::TimelineDirector* director, int trackIndex,
                                            bool isEntering)
{
    if (!IsThere(character)) return;

    (isEntering ? OnCharacterEnterTimeline : OnCharacterExitTimeline)(character, director, trackIndex);
}

// --- Camera ---

void EventManager::Call_OnSwitchCamera(_Camera* fromCamera, _Camera* toCamera, float transitionTime)
{
    // Only the camera being switched to has to be there. The one left behind may be missing, so
    // handlers must allow for a null fromCamera.
    if (!IsThere(toCamera)) return;

    OnSwitchCamera(fromCamera, toCamera, transitionTime);
}

// --- Menus ---

void EventManager::Call_OnMouseOverMenuElement(Menu* menu, MenuElement* element, int slot)
{
    // Raised for each call without comparing it to the last one, so handlers that care only about
    // changes have to keep track themselves.
    OnMouseOverMenu(menu, element, slot);
}

// The event follows from what IsVisible says now, so the element must have its new visibility
// before this is called.
void EventManager::Call_OnMenuElementChangeVisibility(MenuElement* element)
{
    (element->IsVisible() ? OnMenuElementShow : OnMenuElementHide)(element);
}

void EventManager::Call_OnEnableInteractionMenus(Hotspot* hotspot, InvInstance* invInstance)
{
    // An invalid instance gives a null item, and the event is still raised. Handlers have to
    // expect a hotspot without an item.
    InvItem* invItem = InvInstance::IsValid(invInstance) ? invInstance->invItem.Get() : nullptr;
    OnEnableInteractionMenus(hotspot, invItem);
}

void EventManager::Call_OnModifyJournalPage(MenuJournal* journal, JournalPage* page, int index, bool wasAdded)
{
    (wasAdded ? OnJournalPageAdd : OnJournalPageRemove)(journal, page, index);
}

// --- Speech ---

void EventManager::Call_OnStartSpeech(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                      int lineID)
{
    // Speech events come in pairs: the plain one carries the character, text and line ID, the _Alt
    // one the Speech itself. Handlers of the plain event are called first, and anyone connected to
    // both hears each line twice.
    OnStartSpeech(speakingCharacter, speechText, lineID);
    OnStartSpeech_Alt(speech);
}

void EventManager::Call_OnStartSpeechScroll(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                            int lineID)
{
    OnStartSpeechScroll(speakingCharacter, speechText, lineID);
    OnStartSpeechScroll_Alt(speech);
}

void EventManager::Call_OnEndSpeechScroll(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                          int lineID)
{
    OnEndSpeechScroll(speakingCharacter, speechText, lineID);
    OnEndSpeechScroll_Alt(speech);
}

void EventManager::Call_OnCompleteSpeechScroll(Speech* speech, Char* speakingCharacter, const std::string& speechText,
                                               int lineID)
{
    OnCompleteSpeechScroll(speakingCharacter, speechText, lineID);
    OnCompleteSpeechScroll_Alt(speech);
}

void EventManager::Call_OnStopSpeech(Speech* speech, Char* speakingCharacter)
{
    OnStopSpeech(speakingCharacter);
    OnStopSpeech_Alt(speech);
}

void EventManager::Call_OnSpeechToken(Speech* speech, const std::string& tokenKey, const std::string& tokenValue)
{
    // Unlike the other speech calls, this one reads the speaker and line ID from the Speech, which
    // therefore must not be null. The speaker may be, for narration.
    OnSpeechToken(speech->speaker, speech->log.lineID, tokenKey, tokenValue);
    OnSpeechToken_Alt(speech, tokenKey, tokenValue);
}

// --- Sound and music ---

void EventManager::Call_OnPlaySoundtrack(int trackID, bool isMusic, bool loop, float fadeTime, int startingSample)
{
    (isMusic ? OnPlayMusic : OnPlayAmbience)(trackID, loop, std::max(fadeTime, 0.0f), startingSample);
}

// A negative fade time is raised to 0: -1 becomes 0, while 0.5 stays as it is. Handlers can thus
// use the time without checking its sign, as they can when a track starts.
void EventManager::Call_OnStopSoundtrack(bool isMusic, float fadeTime)
{
    (isMusic ? OnStopMusic : OnStopAmbience)(std::max(fadeTime, 0.0f));
}

} // namespace Vel
