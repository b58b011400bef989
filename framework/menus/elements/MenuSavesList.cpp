/*
 * Lists saved games or importable files and saves, loads or imports the one clicked.
 * RecalculateSize decides how many slots there are and whether one offers a new save; labels,
 * pictures and clicks rely on that state. A handled click subscribes to the events of its action
 * before starting it. The outcome arrives through those events, which unsubscribe again and, on
 * success, run the action list for the remembered slot.
 */
#include "menus/elements/MenuSavesList.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "persistence/SaveFile.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::MenuSavesList)

namespace Vel
{
namespace
{

int CountSaves()
{
    return static_cast<int>(KickStarter::saveSystem()->FoundSaveFiles().size());
}

} // namespace

MenuSavesList::MenuSavesList()
{
    slotSize = {20, 5};
    isClickable = true;
}

// --- The slots ---

const SaveFile* MenuSavesList::GetSaveFile(int slot) const
{
    return KickStarter::saveSystem()->GetSaveFile(GetOptionID(slot));
}

int MenuSavesList::GetNumFilledSlots() const
{
    if (fixedOption) return CountSaves();
    if (allowEmptySlots) return KickStarter::settingsManager()->maxSaves;
    if (saveListType == Vel_SaveListType::Import)
        return static_cast<int>(KickStarter::saveSystem()->FoundImportFiles().size());
    // Relies on newSaveSlot being up to date: 3 saves and the new slot make 4.
    return CountSaves() + (newSaveSlot ? 1 : 0);
}

int MenuSavesList::GetMaxOffset() const
{
    return numSlots == 0 ? 0 : std::max(MaxSlotsForOffset() - maxSlots, 0);
}

void MenuSavesList::RecalculateSize(MenuSource source)
{
    const bool isSaving = saveListType == Vel_SaveListType::Save;
    // The import files have to be gathered before they are counted below. -1 is passed when no
    // variable is to be checked.
    if (saveListType == Vel_SaveListType::Import)
        KickStarter::saveSystem()->GatherImportFiles(importProductName, importSaveFilename,
                                                     checkImportBool ? checkImportVar : -1);
    newSaveSlot = false;
    if (fixedOption)
    {
        const bool exists = SaveSystem::DoesSaveExist(optionToShow);
        newSaveSlot = isSaving && !exists;
        // Only a load list with hideIfNotValid drops its fixed slot when the save is missing. A
        // save list keeps it, as a place for a new save.
        numSlots = saveListType == Vel_SaveListType::Load && hideIfNotValid && !exists ? 0 : 1;
    }
    else
    {
        // At the maximum number of saves no new one is offered: with a maximum of 10, the slot is
        // there for 9 saves and gone for 10.
        newSaveSlot = isSaving && !allowEmptySlots && showNewSaveOption &&
                      CountSaves() < KickStarter::settingsManager()->maxSaves;
        // The order matters here: GetNumFilledSlots reads newSaveSlot, and GetMaxOffset reads
        // numSlots.
        numSlots = allowEmptySlots ? maxSlots : std::min(GetNumFilledSlots(), maxSlots);
        offset = std::min(offset, GetMaxOffset());
    }
    MenuListElement::RecalculateSize(source);
}

ElementSource MenuSavesList::FindSource() const
{
    ElementSource source = MenuListElement::FindSource();
    for (const SaveFile& save : ListedSaves())
    {
        source.Add(save.saveID);
        // The time is needed too, because overwriting a save changes its contents but not its ID.
        source.Add(save.writtenAt);
    }
    return source;
}

const std::vector<SaveFile>& MenuSavesList::ListedSaves() const
{
    const SaveSystem& saves = *KickStarter::saveSystem();
    return saveListType == Vel_SaveListType::Import ? saves.FoundImportFiles() : saves.FoundSaveFiles();
}

ElementSource MenuSavesList::FindEntry(int slot) const
{
    if (UsesSaveID()) return ElementSource(GetOptionID(slot));

    const std::vector<SaveFile>& saves = ListedSaves();
    const int index = offset + slot;
    // Slots past the last save get -1. With 3 saves, index 3 is the one for a new save.
    return ElementSource(index < std::ssize(saves) ? saves[index].saveID : -1); // a new one
}

bool MenuSavesList::IsNewSave(int slot) const
{
    if (saveListType != Vel_SaveListType::Save) return false;
    if (UsesSaveID()) return !SaveSystem::DoesSaveExist(GetOptionID(slot));
    // By position, only the place right after the last save is new: with 3 saves, offset 2 and
    // slot 1 give 3. By ID, a slot is new as long as no save has that ID.
    return newSaveSlot && offset + slot == CountSaves();
}

// --- Showing ---

std::string MenuSavesList::GetLabel(int slot, int language) const
{
    if (IsNewSave(slot)) return RuntimeLanguages::Translate(newSaveText, lineID, language, Vel_TextType::MenuElement);

    const int index = offset + slot, id = GetOptionID(slot);
    if (saveListType == Vel_SaveListType::Import) return SaveSystem::GetImportSlotLabel(index, id, UsesSaveID());

    const std::string label = SaveSystem::GetSaveSlotLabel(index, id, UsesSaveID());
    // Only a load list that goes by save ID can have a slot without a save behind it, so the empty
    // text is limited to that case.
    const bool isEmpty = saveListType == Vel_SaveListType::Load && UsesSaveID() && label.empty();
    return isEmpty
               ? RuntimeLanguages::Translate(emptySlotText, emptySlotTextLineID, language, Vel_TextType::MenuElement)
               : label;
}

engine::Texture* MenuSavesList::GetScreenshot(int slot) const
{
    const int index = offset + slot, id = GetOptionID(slot);
    engine::Texture* screenshot = saveListType == Vel_SaveListType::Import
                                      ? SaveSystem::GetImportSlotScreenshot(index, id, UsesSaveID())
                                      : SaveSystem::GetSaveSlotScreenshot(index, id, UsesSaveID());
    return screenshot ? screenshot : blankSlotTexture.Get();
}

void MenuSavesList::PreDisplay(int slot, int language, bool isActive)
{
    MenuListElement::PreDisplay(slot, language, isActive);
    UISlot* uiSlot = GetUISlot(slot);
    if (uiSlot && displayType != SaveDisplayType::LabelOnly) uiSlot->SetImage(GetScreenshot(slot));
}

void MenuSavesList::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuListElement::Display(style, slot, zoom, isActive);
    const engine::Rect place = GetSlotRectRelative(slot);
    const engine::Texture* picture = displayType == SaveDisplayType::LabelOnly ? nullptr : GetScreenshot(slot);
    if (picture) engine::gui.DrawTexture(ZoomRect(place, zoom), picture);
    DrawText(place, ShownText(slot), style, zoom);
}

engine::Texture* MenuSavesList::FindPicture(int slot) const
{
    if (displayType == SaveDisplayType::LabelOnly) return nullptr;
    // Prefers the blank texture to the screenshot, the reverse of GetScreenshot.
    return blankSlotTexture ? blankSlotTexture.Get() : GetScreenshot(slot);
}

// --- Clicks ---

bool MenuSavesList::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (KickStarter::stateHandler()->gameState() == GameState::Cutscene) return false;

    // The result comes by event, without the slot, so the slot is kept for the action list.
    eventSlot = slot;
    // Drops handlers left from an earlier click, so that one result is not handled twice.
    StopListening();
    // Importing ignores autoHandle. For the other types, turning it off leaves the whole click to
    // the action list.
    if (saveListType == Vel_SaveListType::Import) Import(slot);
    else if (!autoHandle) RunActionList(slot);
    else if (saveListType == Vel_SaveListType::Load) Load(slot);
    else if (!Save(slot)) return false;
    return MenuListElement::ProcessClick(menu, slot, mouseState);
}

bool MenuSavesList::Save(int slot)
{
    if (KickStarter::playerMenus()->IsSavingLocked(nullptr, true)) return false;

    // Subscribed before the save starts, so that a result raised during the call is not missed.
    EventManager::OnFinishSaving.Add(this, &MenuSavesList::OnCompleteSave);
    EventManager::OnFailSaving.Add(this, &MenuSavesList::OnFailSaveLoad);
    // By ID, even a save that does not exist yet goes through SaveGame, which is given the ID to
    // use. SaveNewGame is only for the extra slot at the end.
    if (UsesSaveID() || !IsNewSave(slot))
    {
        SaveSystem::SaveGame(offset + slot, GetOptionID(slot), UsesSaveID(), true, {});
        return true;
    }
    // The list follows the new save to its place.
    if (KickStarter::settingsManager()->orderSavesByUpdateTime) offset = 0;
    else Shift(Vel_ShiftInventory::ShiftNext, 1);
    SaveSystem::SaveNewGame();
    return true;
}

void MenuSavesList::Load(int slot)
{
    EventManager::OnFinishLoading.Add(this, &MenuSavesList::OnCompleteLoad);
    EventManager::OnFailLoading.Add(this, &MenuSavesList::OnFailSaveLoad);
    // A load that is refused at once leaves nothing to wait for.
    if (!SaveSystem::LoadGame(offset + slot, GetOptionID(slot), UsesSaveID())) StopListening();
}

void MenuSavesList::Import(int slot)
{
    EventManager::OnFinishImporting.Add(this, &MenuSavesList::OnCompleteImport);
    EventManager::OnFailImporting.Add(this, &MenuSavesList::OnFailImport);
    SaveSystem::ImportGame(offset + slot, GetOptionID(slot), UsesSaveID());
}

void MenuSavesList::RunActionList(int slot) const
{
    AdvGame::RunActionListAsset(actionListOnSave, parameterID, GetOptionID(slot));
}

// --- What came of it ---

void MenuSavesList::StopListening()
{
    // Removes all six handlers, whichever action added them. A handler added in Save, Load or
    // Import needs its counterpart here.
    EventManager::OnFinishSaving.Remove(this, &MenuSavesList::OnCompleteSave);
    EventManager::OnFailSaving.Remove(this, &MenuSavesList::OnFailSaveLoad);
    EventManager::OnFinishLoading.Remove(this, &MenuSavesList::OnCompleteLoad);
    EventManager::OnFailLoading.Remove(this, &MenuSavesList::OnFailSaveLoad);
    EventManager::OnFinishImporting.Remove(this, &MenuSavesList::OnCompleteImport);
    EventManager::OnFailImporting.Remove(this, &MenuSavesList::OnFailImport);
}

void MenuSavesList::CompleteAction(bool doFade)
{
    // Unsubscribes before the menu closes and the action list runs, so whatever these set off does
    // not come back to this list.
    StopListening();
    if (autoHandle && parentMenu) parentMenu->TurnOff(doFade);
    RunActionList(eventSlot);
}

void MenuSavesList::OnCompleteSave(SaveFile* /*saveFile*/)
{
    CompleteAction(true);
}

void MenuSavesList::OnCompleteLoad(int /*saveID*/)
{
    // The menu closes at once after loading, whereas after saving it fades.
    CompleteAction(false);
}

void MenuSavesList::OnCompleteImport()
{
    // Unlike after a save or load, the menu stays open.
    StopListening();
    RunActionList(eventSlot);
}

void MenuSavesList::OnFailSaveLoad(int /*saveID*/)
{
    // After a failure the menu stays open and the action list does not run, so the player can try
    // again.
    StopListening();
}

void MenuSavesList::OnFailImport()
{
    StopListening();
}

} // namespace Vel
