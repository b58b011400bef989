#include "inventory/InvInstance.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/HotspotPrefix.h"
#include "interaction/hotspots/MatchingInvInteractionData.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/Container.h"
#include "inventory/InvCollection.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::InvInstance)

namespace Vel
{

bool InvInstance::IsValid(const InvInstance* invInstance)
{
    return invInstance && invInstance->count >= 1 && invInstance->itemID >= 0 && invInstance->invItem;
}

InvInstance::InvInstance(int itemID, int count) : itemID(itemID), count(count)
{
    if (const InventoryManager* manager = KickStarter::inventoryManager()) invItem = manager->GetItem(itemID);
}

engine::Texture* InvInstance::Tex() const
{
    return invItem ? invItem->tex.Get() : nullptr;
}

engine::Texture* InvInstance::ActiveTex() const
{
    return invItem ? invItem->activeTex.Get() : nullptr;
}

Vel::CursorIcon* InvInstance::CursorIcon()
{
    if (!cursorIcon && invItem)
    {
        cursorIcon = std::make_shared<Vel::CursorIcon>();
        cursorIcon->Copy(invItem->cursorIcon, true);
    }
    return cursorIcon.get();
}

bool InvInstance::HasCursorIcon()
{
    return Tex() || CursorIconBase::IsValid(CursorIcon());
}

bool InvInstance::CanBeAnimated()
{
    const Vel::CursorIcon* icon = CursorIcon();
    return ActiveTex() || (CursorIconBase::IsValid(icon) && icon->isAnimated);
}

void InvInstance::SetSelectItemMode(Vel::SelectItemMode mode)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    selectItemMode = settings && settings->CanGiveItems() ? mode : Vel::SelectItemMode::Use;
}

void InvInstance::Use(int iconID)
{
    if (!IsValid(this)) return;

    EventManager* events = KickStarter::eventManager();
    const CursorManager* cursor = KickStarter::cursorManager();
    ActionListAsset* actionList = cursor ? cursor->GetUnhandledInteraction(iconID) : nullptr;
    for (const auto& interaction : enabledInteractions)
    {
        if (!interaction->icon || interaction->icon->id != iconID || !interaction->actionList) continue;
        actionList = interaction->actionList;
        break;
    }
    if (events) events->Call_OnUseInventory(this, iconID);
    AdvGame::RunActionListAsset(actionList);
}

void InvInstance::Examine()
{
    if (!IsValid(this) || !invItem->lookActionList) return;

    const CursorManager* cursor = KickStarter::cursorManager();
    EventManager* events = KickStarter::eventManager();
    if (events) events->Call_OnUseInventory(this, cursor ? cursor->lookCursor_ID : -1);
    AdvGame::RunActionListAsset(invItem->lookActionList);
}

int InvInstance::CountInteractions()
{
    matchingInvInteractionData = std::make_shared<MatchingInvInteractionData>(*this);
    return static_cast<int>(enabledInteractions.size()) + matchingInvInteractionData->NumMatchingInteractions();
}

int InvInstance::GetNextInteraction(int i)
{
    if (!invItem) return i;
    return i + 1 < CountInteractions() ? i + 1 : 0;
}

int InvInstance::GetPreviousInteraction(int i)
{
    if (!invItem) return i;
    return i > 0 ? i - 1 : std::max(CountInteractions() - 1, 0);
}

int InvInstance::GetActiveInvButtonID() const
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!interaction || !matchingInvInteractionData) return -1;

    const int match = interaction->InteractionIndex() - static_cast<int>(enabledInteractions.size());
    const int index = matchingInvInteractionData->GetInvInteractionIndex(match);
    const InvCombineInteraction* combination = RecordAt(enabledCombineInteractions, index);
    return combination ? combination->combineID : -1;
}

std::string InvInstance::GetHotspotPrefixLabel(int languageNumber, bool canGive) const
{
    const CursorManager* cursor = KickStarter::cursorManager();
    const std::string label = invItem ? invItem->GetLabel(languageNumber) : std::string();
    if (!cursor) return label;

    const bool isGiving = canGive && selectItemMode == Vel::SelectItemMode::Give;
    const auto& before = isGiving ? cursor->hotspotPrefix3 : cursor->hotspotPrefix1;
    const auto& after = isGiving ? cursor->hotspotPrefix4 : cursor->hotspotPrefix2;
    const std::string start = AdvGame::CombineLanguageString(before ? before->GetLabel(languageNumber) : std::string(),
                                                             label, languageNumber);
    return AdvGame::CombineLanguageString(start, after ? after->GetLabel(languageNumber) : std::string(),
                                          languageNumber);
}

InvCollection* InvInstance::GetSource() const
{
    if (!IsValid(this)) return nullptr;

    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    if (inventory && inventory->playerInvCollection->Contains(this)) return inventory->playerInvCollection.get();

    const Container* container = GetSourceContainer();
    return container ? container->invCollection.get() : nullptr;
}

Container* InvInstance::GetSourceContainer() const
{
    for (Container* container : engine::scenes.FindAll<Container>())
    {
        if (container->invCollection->Contains(this)) return container;
    }
    return nullptr;
}

} // namespace Vel
