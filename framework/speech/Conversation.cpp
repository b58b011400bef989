#include "speech/Conversation.h"
#include "actions/dialogue/ActionConversation.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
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

void Conversation::OnEnabled()
{
    Listen(EventManager::OnEndActionList, &Conversation::OnEndActionList);
    Listen(EventManager::OnEndConversation, &Conversation::OnEndConversation);
    Listen(EventManager::OnFinishLoading, &Conversation::OnFinishLoading);
}

void Conversation::OnStarted()
{
    const InventoryManager* inventory = KickStarter::inventoryManager();

    for (const auto& option : options)
    {
        const InvItem* item = option->linkToInventory ? inventory->GetItem(option->linkedInventoryID) : nullptr;
        if (item && item->tex && option->cursorIcon && !option->cursorIcon->texture)
            option->cursorIcon->ReplaceTexture(item->tex);
    }
}

// --- Its start ---

void Conversation::Interact(ActionList* actionList, ActionConversation* actionConversation)
{
    PlayerInput* input = KickStarter::playerInput();
    if (!input) return;

    std::erase(options, nullptr);
    overrideActiveList = nullptr;
    if (actionList)
    {
        onFinishActiveList = nullptr;
        const auto actions = actionList->GetActions();
        const auto step =
            std::ranges::find(actions, static_cast<Action*>(actionConversation), &std::shared_ptr<Action>::get);
        const int index = static_cast<int>(step - actions.begin());
        if (!actionConversation || step == actions.end())
        {
        }
        else if (actionConversation->overrideOptions)
        {
            overrideActiveList = std::make_shared<ActiveList>(actionList, true, index);
            actionList->ResetList();
        }
        else onFinishActiveList = FindContinuation(*actionList, *actionConversation, index);
    }

    timeOut.Stop();
    if (GetCount() == 0) return input->EndConversation();
    // An answer that is over at once leads back here: then there is nothing more to say.
    if (RepeatsItself()) return AnnounceEnd();
    if (const std::shared_ptr<ButtonDialog> option = FindLoneOption())
    {
        EventManager::Call_OnStartConversation(this);
        loneOptions.push_back(option);
        RunOption(option);
        std::erase(loneOptions, option);
        return;
    }

    EventManager::Call_OnStartConversation(this);
    input->activeConversation = this;
    StartTimer(timer);
}

void Conversation::GoOn(float secondsLeft)
{
    KickStarter::playerInput()->activeConversation = this;
    StartTimer(secondsLeft > 0 ? std::min(secondsLeft, timer) : timer);
}

std::shared_ptr<ButtonDialog> Conversation::FindLoneOption() const
{
    return autoPlay && GetCount() == 1 ? options[ConvertSlotToOption(0)] : nullptr;
}

bool Conversation::RepeatsItself() const
{
    const std::shared_ptr<ButtonDialog> option = FindLoneOption();
    return option && std::ranges::count(loneOptions, option) > 0;
}

/// Where the list goes on after the conversation; none when it stops there.
std::shared_ptr<ActiveList> Conversation::FindContinuation(ActionList& list, const ActionConversation& step,
                                                           int index) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool waits = step.willWait && !settings->allowGameplayDuringConversations;
    if (!waits || step.endings.empty()) return nullptr;

    const ActionEnd& end = step.endings.front();
    switch (end.resultAction)
    {
    case ResultAction::Continue:
        if (index + 1 >= std::ssize(list.GetActions())) return nullptr;
        return std::make_shared<ActiveList>(&list, true, index + 1);
    case ResultAction::Skip: return std::make_shared<ActiveList>(&list, true, list.GetTarget(end));
    case ResultAction::RunCutscene:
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
    if (option != options.end() && ((*option)->isOn || force)) Choose(*option, Owner().IsActive());
}

void Conversation::Choose(std::shared_ptr<ButtonDialog> option, bool isDelayed)
{
    timeOut.Stop();
    PlayerInput* input = KickStarter::playerInput();
    const bool overridesList = HasActionListOverride();
    const engine::Ref<Conversation> self = this;

    input->activeConversation = nullptr;
    if (!isDelayed || interactionSource == InteractionSource::CustomScript) RunOption(option);
    else
    {
        const auto run = [self, option]
        {
            if (self) self->RunOption(option);
        };
        input->StartRoutine(input->DelayConversation(self, run));
    }
    if (self && overridesList) AnnounceEnd();
}

void Conversation::RunOption(std::shared_ptr<ButtonDialog> option)
{
    if (option->autoTurnOff) option->isOn = false;
    option->hasBeenChosen = true;

    lastOption = -1;
    const auto place = std::ranges::find(options, option);
    if (overrideActiveList && place != options.end())
    {
        lastOption = static_cast<int>(place - options.begin());
        EventManager::Call_OnClickConversation(this, option->ID);
        if (const auto record = std::exchange(overrideActiveList, nullptr)) Continue(*record);
        return;
    }

    engine::Ref<Conversation> endConversation;
    if (interactionSource != InteractionSource::CustomScript)
    {
        if (option->conversationAction == ConversationAction::ReturnToConversation) endConversation = this;
        if (option->conversationAction == ConversationAction::RunOtherConversation)
            endConversation = option->newConversation;
    }
    const engine::Ref<Conversation> self = this;
    EventManager::Call_OnClickConversation(this, option->ID);
    if (!self || RunResponse(*option, endConversation)) return;

    VelDebug::Log("No DialogueOption object found on Conversation '" + GetName() + "' option " +
                      std::to_string(option->ID),
                  this);
    AnnounceEnd();
    if (endConversation && !endConversation->RepeatsItself()) endConversation->Interact();
}

/// False when the option has none.
bool Conversation::RunResponse(const ButtonDialog& option, Conversation* endConversation)
{
    switch (interactionSource)
    {
    case InteractionSource::InScene:
        if (!option.dialogueOption) return false;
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
        return true;
    }
    return false;
}

void Conversation::Continue(ActiveList& record)
{
    if (record.actionListAsset)
        record.actionList = AdvGame::RunActionListAsset(record.actionListAsset, record.startIndex, true);
    else if (record.actionList) record.actionList->Interact(record.startIndex, true);
}

// --- The time for it ---

void Conversation::StartTimer(float secondsLeft)
{
    timeOut.Stop();
    if (!isTimed) return;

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

void Conversation::AnnounceEnd()
{
    EventManager::Call_OnEndConversation(this);
}

bool Conversation::IsResponse(const ButtonDialog& option, const ActionList* list, const ActionListAsset* asset) const
{
    if (interactionSource == InteractionSource::InScene) return list && option.dialogueOption == list;
    return interactionSource == InteractionSource::AssetFile && asset && option.assetFile == asset;
}

void Conversation::OnEndActionList(ActionList* list, ActionListAsset* asset, bool /*isSkipping*/)
{
    if (overrideActiveList) return;

    const auto answered =
        std::ranges::find_if(options, [&](const auto& option) { return IsResponse(*option, list, asset); });
    if (answered == options.end()) return;
    // The others open it again.
    if ((*answered)->conversationAction != ConversationAction::ReturnToConversation || GetNumEnabledOptions() == 0)
        AnnounceEnd();
}

void Conversation::OnEndConversation(Conversation* conversation)
{
    // The script that goes on may open the conversation anew.
    const std::shared_ptr<ActiveList> record = std::exchange(onFinishActiveList, nullptr);
    if (conversation != this || !record) return;

    if (ActionListManager* lists = KickStarter::actionListManager()) lists->ResetSkippableData();
    Continue(*record);
}

void Conversation::OnFinishLoading(int /*saveID*/)
{
    onFinishActiveList = nullptr;
    overrideActiveList = nullptr;
}

// --- Queries ---

bool Conversation::IsOverridingActionList(const ActionList* actionList) const
{
    return overrideActiveList && overrideActiveList->actionList == actionList;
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
