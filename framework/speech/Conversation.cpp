/*
 * Runs a conversation from its start to its end: opens it, takes or makes a choice, runs the
 * answer and lets a waiting action list go on. Interact either answers a lone option at once or
 * makes this the active conversation of PlayerInput, with a timer if it is timed. A choice passes
 * through RunOption to the answer, and the end event reaches OnEndConversation, which releases the
 * list. That list is kept in heldList with at most one of two records: overrideActiveList for the
 * choice, onFinishActiveList for the end. A record is taken out of its member before it is used,
 * since the scripts it starts may call back in.
 */
#include "speech/Conversation.h"
#include "actions/dialogue/ActionConversation.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/elements/MenuDialogList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActiveList.h"
#include "scripting/AdvGame.h"
#include "scripting/Cutscene.h"
#include "scripting/DialogueOption.h"
#include "scripting/RuntimeActionList.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(Vel::Conversation)

namespace Vel
{

void Conversation::OnStarted()
{
    const InventoryManager* inventory = KickStarter::inventoryManager();

    for (const auto& option : options)
    {
        // An icon with a texture of its own keeps it; the item's picture only fills an empty one.
        const InvItem* item = option->linkToInventory ? inventory->GetItem(option->linkedInventoryID) : nullptr;
        if (item && item->tex && option->cursorIcon && !option->cursorIcon->texture)
            option->cursorIcon->ReplaceTexture(item->tex);
    }
}

/// A list that waits for it goes on, and so does one that outlasts this scene.
void Conversation::OnDestroyed()
{
    PlayerInput* input = KickStarter::playerInput();
    if (!input || engine::scenes.IsClosing()) return;

    // What closes together is disabled together before.
    const bool isSceneLeft = !input->IsActiveAndEnabled();
    auto* copy = engine::Cast<RuntimeActionList>(heldList);
    // When the scene is left, the end is told only for a held copy of an asset that is still
    // enabled; a list of the scene itself isn't made to go on.
    if (isSceneLeft && (!copy || !copy->IsActiveAndEnabled())) return;
    if (isSceneLeft) copy->OnBeforeChangeScene();

    // ReleaseList spares the override record while a choice is pending. Clearing that first lets
    // End below free the list.
    if (input->PendingOptionConversation() == this) input->SetPendingOptionConversation(nullptr);
    ActionList* answer = isSceneLeft ? nullptr : FindAnswer();
    // An answer that still runs has to finish before the held list goes on. The routine belongs to
    // the asset manager because this component is going away, and emptying both members keeps End
    // from letting the list go on at once.
    if (answer && onFinishActiveList)
    {
        KickStarter::actionListAssetManager()->StartRoutine(
            LetGoAfter(answer, std::exchange(heldList, nullptr), std::exchange(onFinishActiveList, nullptr)));
    }
    End();
}

// --- Its start ---

/// From now on it takes part, even while its object is hidden.
void Conversation::Open()
{
    isOpen = true;
    // The old value tells whether the listeners are there already, so they are added at the first
    // opening and not again at later ones.
    if (std::exchange(isListening, true)) return;

    EventManager::OnEndActionList.Add(this, &Conversation::OnEndActionList);
    EventManager::OnEndConversation.Add(this, &Conversation::OnEndConversation);
    EventManager::OnFinishLoading.Add(this, &Conversation::OnFinishLoading);
}

void Conversation::Interact(ActionList* actionList, ActionConversation* actionConversation)
{
    PlayerInput* input = KickStarter::playerInput();
    if (!input) return;

    // The options are public, so null entries can have come in since OnCreated; the counting below
    // dereferences them.
    std::erase(options, nullptr);
    overrideActiveList = nullptr;
    // Without a new list onFinishActiveList stays, so a list can wait through several rounds of
    // choice and answer. A new list replaces it, and LetGo then frees the former one without
    // letting it go on.
    if (actionList) onFinishActiveList = nullptr;
    if (!HoldsList()) LetGo(std::exchange(heldList, nullptr), nullptr);
    if (actionList) HoldList(*actionList, actionConversation);

    timeOut.Stop();
    if (input->activeConversation != this) input->EndConversation();
    // End instead of a plain return: a list that was given a continuation above must go on even
    // when there is nothing to say.
    if (GetCount() == 0 || RepeatsItself()) return End();

    Open();
    EventManager::Call_OnStartConversation(this);
    if (const std::shared_ptr<ButtonDialog> option = FindLoneOption())
    {
        // It is listed just while RunOption works. An Interact from inside that call, with the
        // same lone option, is then caught by RepeatsItself and ends instead of recursing.
        loneOptions.push_back(option);
        RunOption(option);
        std::erase(loneOptions, option);
        // The answer may run on after RunOption has returned. Remembering its option makes the
        // next Interact end the conversation if that option is still the lone one. After an end
        // nothing is remembered, so it can play again another time.
        if (isOpen) lastLoneOption = option;
        return;
    }
    input->activeConversation = this;
    StartTimer(timer);
}

/// The list stops at its step, and goes on from an option, or when the conversation is over.
void Conversation::HoldList(ActionList& list, const ActionConversation* step)
{
    const auto actions = list.GetActions();
    // The step is sought by its address. One that isn't in this list holds nothing.
    const auto place = std::ranges::find(actions, static_cast<const Action*>(step), &std::shared_ptr<Action>::get);
    if (!step || place == actions.end()) return;

    const ActionListManager* lists = KickStarter::actionListManager();
    const std::shared_ptr<ActiveList> run = lists ? lists->GetActiveList(&list) : nullptr;
    const int index = static_cast<int>(place - actions.begin());
    // An override goes on at the step itself, a plain wait after it: for a step at index 4, the
    // record starts at 4, or at 5 with Continue. When no option can show, no override is made and
    // the list isn't held.
    if (!step->overrideOptions)
    {
        onFinishActiveList = FindContinuation(list, *step, index);
        // What is to follow the list has to wait as well.
        const bool goesOn = onFinishActiveList && onFinishActiveList->actionList == &list;
        if (goesOn && run) run->conversationOnEnd = nullptr;
    }
    else if (GetCount() > 0) overrideActiveList = std::make_shared<ActiveList>(&list, true, index);
    if (!HoldsList()) return;

    heldList = &list;
    if (auto* copy = engine::Cast<RuntimeActionList>(&list)) copy->isHeld = true;
    if (overrideActiveList && run) run->Reset(false);
}

void Conversation::GoOn(float secondsLeft)
{
    Open();
    KickStarter::playerInput()->activeConversation = this;
    // With a timer of 5, a saved 2 gives 2 seconds, a saved 8 is cut to 5, and 0 or less starts
    // the full 5 again.
    StartTimer(secondsLeft > 0 ? std::min(secondsLeft, timer) : timer);
}

std::shared_ptr<ButtonDialog> Conversation::FindLoneOption() const
{
    // A count of 1 means that slot 0 exists, so the index can't be -1. If just the middle one of
    // three options can show, slot 0 gives index 1.
    return autoPlay && GetCount() == 1 ? options[ConvertSlotToOption(0)] : nullptr;
}

bool Conversation::RepeatsItself() const
{
    const std::shared_ptr<ButtonDialog> option = FindLoneOption();
    return option && (option == lastLoneOption || std::ranges::count(loneOptions, option) > 0);
}

/// Where the list goes on after the conversation; none when it stops there.
std::shared_ptr<ActiveList> Conversation::FindContinuation(ActionList& list, const ActionConversation& step,
                                                           int index) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // While gameplay is allowed during conversations no continuation is made, even for a step that
    // is set to wait.
    const bool waits = step.willWait && !settings->allowGameplayDuringConversations;
    if (!waits || step.endings.empty()) return nullptr;

    const ActionEnd& end = step.endings.front();
    switch (end.resultAction)
    {
    case ResultAction::Continue:
        // There must be an action after the step: in a list of 3, index 1 gives a record that
        // starts at 2, and index 2 gives none.
        if (index + 1 >= std::ssize(list.GetActions())) return nullptr;
        return std::make_shared<ActiveList>(&list, true, index + 1);
    case ResultAction::Skip: return std::make_shared<ActiveList>(&list, true, list.GetTarget(end));
    case ResultAction::RunCutscene:
        // A list of the scene goes on with a cutscene, a copy of an asset with another asset. That
        // asset has no list yet, so its record names only the asset, and LetGo starts it from
        // there.
        if (!engine::Cast<RuntimeActionList>(&list))
            return end.linkedCutscene ? std::make_shared<ActiveList>(end.linkedCutscene, true, 0) : nullptr;
        if (end.linkedAsset)
        {
            const auto record = std::make_shared<ActiveList>();
            record->actionListAsset = end.linkedAsset;
            record->inSkipQueue = true;
            return record;
        }
        return nullptr;
    case ResultAction::Stop: return nullptr;
    }
    return nullptr;
}

// --- The choice ---

void Conversation::RunOption(int slot, bool force)
{
    const int index = ConvertSlotToOption(slot, force);
    if (index >= 0) Choose(options[index], true);
}

void Conversation::RunOptionWithID(int ID, bool force)
{
    const auto option = std::ranges::find(options, ID, [](const auto& candidate) { return candidate->ID; });
    // An option that is off needs force. While the object is hidden the answer comes at once,
    // without the delay.
    if (option != options.end() && ((*option)->isOn || force)) Choose(*option, Owner().IsActive());
}

void Conversation::Choose(std::shared_ptr<ButtonDialog> option, bool isDelayed)
{
    timeOut.Stop();
    PlayerInput* input = KickStarter::playerInput();
    // Asked before the option runs, as an immediate RunOption empties the record.
    const bool overridesList = HasActionListOverride();
    const engine::Ref<Conversation> self = this;

    // A choice is not yet the end: this conversation only stops being the active one, and stays
    // open for its answer. Another one that is active does end.
    if (input->activeConversation == this) input->activeConversation = nullptr;
    else input->EndConversation();
    if (!isDelayed || interactionSource == InteractionSource::CustomScript) RunOption(option);
    else
    {
        const auto run = [self, option]
        {
            // The routine runs on PlayerInput and may get here after the conversation is gone.
            if (self) self->RunOption(option);
        };
        input->StartRoutine(input->DelayConversation(self, run));
    }
    // An override ends with the choice, as the list itself goes on from there. If the choice is
    // delayed, ReleaseList keeps the record as long as the input has this conversation pending, so
    // that RunOption still finds it.
    if (self && overridesList) End();
}

void Conversation::RunOption(std::shared_ptr<ButtonDialog> option)
{
    // Both marks are set before anything is told or run, so that listeners and answers already see
    // them.
    if (option->autoTurnOff) option->isOn = false;
    option->hasBeenChosen = true;

    lastOption = -1;
    // For an override lastOption must be set before the list goes on; in the other cases it stays
    // -1. An option that isn't among the options is answered in the ordinary way.
    const auto place = std::ranges::find(options, option);
    if (overrideActiveList && place != options.end())
    {
        lastOption = static_cast<int>(place - options.begin());
        EventManager::Call_OnClickConversation(this, option->ID);
        // A listener may have ended it.
        LetGo(std::exchange(heldList, nullptr), std::exchange(overrideActiveList, nullptr));
        return;
    }

    Open();
    engine::Ref<Conversation> endConversation;
    if (interactionSource != InteractionSource::CustomScript)
    {
        if (option->conversationAction == ConversationAction::ReturnToConversation) endConversation = this;
        if (option->conversationAction == ConversationAction::RunOtherConversation)
            endConversation = option->newConversation;
    }
    const engine::Ref<Conversation> self = this;
    EventManager::Call_OnClickConversation(this, option->ID);
    // A listener may have destroyed the conversation; self is then empty and no member may be
    // touched. Once an answer has started, OnEndActionList takes over.
    if (!self || RunResponse(*option, endConversation)) return;

    if (interactionSource != InteractionSource::CustomScript)
    {
        VelDebug::Log("No DialogueOption object found on Conversation '" + GetName() + "' option " +
                          std::to_string(option->ID),
                      this);
    }
    // A script of the game's own may have opened it again.
    if (KickStarter::playerInput()->activeConversation != this) End();
    // Nothing was started whose end could lead on, so the next conversation is opened here.
    // RepeatsItself keeps a lone option without an answer from choosing itself for ever.
    if (endConversation && !endConversation->RepeatsItself()) endConversation->Interact();
}

/// False when nothing is left that will tell of its end.
bool Conversation::RunResponse(const ButtonDialog& option, Conversation* endConversation)
{
    switch (interactionSource)
    {
    case InteractionSource::InScene:
        if (!option.dialogueOption || !option.dialogueOption->Owner().IsActive()) return false;
        // Set anew before each run: the null of an option that stops also clears the link from an
        // earlier run.
        option.dialogueOption->conversation = endConversation;
        option.dialogueOption->Interact();
        return true;
    case InteractionSource::AssetFile:
        if (!option.assetFile) return false;
        AdvGame::RunActionListAsset(option.assetFile, endConversation);
        return true;
    case InteractionSource::CustomScript:
        if (option.customScriptObject && !option.customScriptFunction.empty())
            option.customScriptObject->SendMessage(option.customScriptFunction);
        return false;
    }
    return false;
}

/// The copy of an asset lives on while it is held, with the values of its parameters.
void Conversation::LetGo(ActionList* held, const std::shared_ptr<ActiveList>& next)
{
    const engine::Ref<RuntimeActionList> copy = engine::Cast<RuntimeActionList>(held);
    if (copy) copy->isHeld = false;
    // The held list goes on in place; another list or asset is started at the index of its record.
    if (next && next->actionList == held) held->GoOnFrom(next->startIndex);
    else if (next && next->actionList) next->actionList->Interact(next->startIndex, true);
    else if (next) AdvGame::RunActionListAsset(next->actionListAsset, next->startIndex, true);

    // What has just gone on may have reached another conversation that holds the same copy, which
    // must then live on.
    if (!copy || copy->isHeld) return;

    const std::shared_ptr<ActiveList> run = KickStarter::actionListAssetManager()->GetActiveList(copy);
    if (!run || !run->IsRunning()) copy->DestroySelf();
}

// The parameters are taken by value, so they live in the routine and outlast the conversation that
// started it. An answer that was destroyed counts as finished.
engine::Routine Conversation::LetGoAfter(engine::Ref<ActionList> answer, engine::Ref<ActionList> held,
                                         std::shared_ptr<ActiveList> next)
{
    const auto isRunning = [&]
    {
        const ActionListManager* lists = KickStarter::actionListManager();
        return answer && lists && lists->IsListRunning(answer);
    };
    while (isRunning())
        co_await engine::NextFrame();
    LetGo(held, next);
}

// --- The time for it ---

void Conversation::StartTimer(float secondsLeft)
{
    timeOut.Stop();
    if (!isTimed) return;

    // The start is moved back by the time already used. With a timer of 5, 2 seconds left and the
    // clock at 100, it becomes 97, and GetTimeRemaining gives (97 + 5 - 100) / 5 = 0.4.
    startTime = engine::clock.GetTime() - (timer - secondsLeft);
    timeOut = KickStarter::playerInput()->StartRoutine(RunDefaultLater(this, secondsLeft));
}

engine::Routine Conversation::RunDefaultLater(engine::Ref<Conversation> conversation, float seconds)
{
    co_await engine::Seconds(seconds);
    if (conversation) conversation->RunDefault();
}

void Conversation::RunDefault()
{
    const PlayerInput* input = KickStarter::playerInput();
    if (!input || input->activeConversation != this) return;

    // Forced slots count all options, so here slot and index are the same. Without force, an
    // option that can't show would shift the choice to a later one.
    if (defaultOption >= 0 && defaultOption < std::ssize(options)) RunOption(defaultOption, true);
    else TurnOff();
}

float Conversation::GetTimeRemaining() const
{
    return static_cast<float>(startTime + timer - engine::clock.GetTime()) / timer;
}

// --- Its end ---

void Conversation::TurnOff()
{
    PlayerInput* input = KickStarter::playerInput();
    if (!input || input->activeConversation != this) return;

    timeOut.Stop();
    input->EndConversation();
}

void Conversation::End()
{
    PlayerInput* input = KickStarter::playerInput();
    // An active conversation ends through the input. One that is open but not active, as during an
    // answer, tells of its end itself. One that isn't open has no end to tell and only frees its
    // list.
    if (input && input->activeConversation == this) input->EndConversation();
    else if (isOpen) EventManager::Call_OnEndConversation(this);
    else ReleaseList();
}

/// Nobody has chosen, or will choose, for a list that waits.
void Conversation::ReleaseList()
{
    const PlayerInput* input = KickStarter::playerInput();
    // While a choice is pending, RunOption has yet to use the override record, so that and the
    // held list stay.
    const bool isChosen = input && input->PendingOptionConversation() == this;
    if (const auto record = isChosen ? nullptr : std::exchange(overrideActiveList, nullptr))
    {
        LetGo(std::exchange(heldList, nullptr), nullptr);
        record->End();
    }
    // The script that goes on may open the conversation anew.
    const std::shared_ptr<ActiveList> record = std::exchange(onFinishActiveList, nullptr);
    if (!record) return;

    if (ActionListManager* lists = KickStarter::actionListManager()) lists->ResetSkippableData();
    LetGo(std::exchange(heldList, nullptr), record);
}

/// The one that runs; none between two choices.
ActionList* Conversation::FindAnswer() const
{
    const ActionListManager* lists = KickStarter::actionListManager();
    for (const auto& option : options)
    {
        const bool isInScene = interactionSource == InteractionSource::InScene;
        // A custom script has no list to wait for, so for that source the result is null.
        if (isInScene && lists && lists->IsListRunning(option->dialogueOption)) return option->dialogueOption;
        if (interactionSource != InteractionSource::AssetFile || !option->assetFile) continue;

        const std::vector<RuntimeActionList*> runs = option->assetFile->GetRuntimeInstances();
        if (!runs.empty()) return runs.front();
    }
    return nullptr;
}

bool Conversation::IsResponse(const ButtonDialog& option, const ActionList* list, const ActionListAsset* asset) const
{
    // The test for null matters: an option without an answer would otherwise match an event that
    // brings no list.
    if (interactionSource == InteractionSource::InScene) return list && option.dialogueOption == list;
    return interactionSource == InteractionSource::AssetFile && asset && option.assetFile == asset;
}

void Conversation::OnEndActionList(ActionList* list, ActionListAsset* asset, bool /*isSkipping*/)
{
    const PlayerInput* input = KickStarter::playerInput();
    const bool isOpenAgain = input && input->activeConversation == this;
    // With an override the list decides what follows. If the choice is open again, the answer has
    // already led back here.
    if (overrideActiveList || isOpenAgain) return;

    const auto answered =
        std::ranges::find_if(options, [&](const auto& option) { return IsResponse(*option, list, asset); });
    if (answered == options.end()) return;
    // The others open it again, if there is anything left to say.
    if ((*answered)->conversationAction != ConversationAction::ReturnToConversation || GetCount() == 0) End();
}

void Conversation::OnEndConversation(Conversation* conversation)
{
    if (conversation != this) return;

    // Before ReleaseList, because the list that goes on may open the conversation again, and
    // clearing it afterwards would undo that.
    isOpen = false;
    lastLoneOption = nullptr;
    ReleaseList();
}

void Conversation::OnFinishLoading(int /*saveID*/)
{
    // The records are dropped first, so nothing from before the loading goes on; LetGo only frees
    // a copy that was held.
    onFinishActiveList = nullptr;
    overrideActiveList = nullptr;
    lastLoneOption = nullptr;
    LetGo(std::exchange(heldList, nullptr), nullptr);
}

// --- Queries ---

bool Conversation::IsOverridingActionList(const ActionList* actionList) const
{
    return overrideActiveList && overrideActiveList->actionList == actionList;
}

bool Conversation::HoldsList(const ActionList* list, const ActionListAsset* asset) const
{
    if (!HoldsList() || !heldList) return false;

    const auto* copy = engine::Cast<RuntimeActionList>(heldList);
    // Each run of an asset is a copy of its own, so they are compared by source, and the list is
    // then ignored.
    return asset ? copy && copy->assetSource == asset : heldList == list;
}

bool Conversation::IsActive(bool includeResponses) const
{
    const PlayerInput* input = KickStarter::playerInput();
    if (input && (input->activeConversation == this || input->PendingOptionConversation() == this)) return true;
    if (!includeResponses) return false;

    const ActionListAssetManager* assets = KickStarter::actionListAssetManager();
    const ActionListManager* lists = KickStarter::actionListManager();
    return std::ranges::any_of(options,
                               [&](const auto& option)
                               {
                                   if (interactionSource == InteractionSource::AssetFile)
                                       return assets->IsListRunning(option->assetFile);
                                   return interactionSource == InteractionSource::InScene && lists &&
                                          lists->IsListRunning(option->dialogueOption);
                               });
}

} // namespace Vel
