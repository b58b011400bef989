/*
 * Turns the state of the menus into strings for a saved game and applies such strings again on
 * loading. SaveMainData writes four of them: locks, visibility, element visibility and journal
 * pages. In each, "|" parts the records and ":" the fields, and a record begins with the ID of its
 * menu. LoadMainData reads them in the same order, locks first, so a menu that the save unlocks is
 * free again before its visibility is restored. Writer and reader must agree on the separators and
 * the field order, so a change to one needs the same change in the other.
 */
#include "engine/core/Text.h"
#include "engine/graphics/Texture.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/JournalPage.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuInventoryBox.h"
#include "menus/elements/MenuJournal.h"
#include "persistence/MainData.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/AssetLoader.h"
#include "speech/SpeechManager.h"

/// Menus are known by their IDs: "3:False|4:True".
namespace Vel
{
namespace
{

using Fields = std::vector<std::string>;

// The loaders read the first field of a record without asking for its size, so they rely on Split
// giving at least one part even for empty text.
std::vector<Fields> SplitRecords(const std::string& data)
{
    std::vector<Fields> records;
    for (const std::string& record : engine::Split(data, "|"))
        records.push_back(engine::Split(record, ":"));
    return records;
}

std::string TextOf(bool value)
{
    return value ? "True" : "False";
}

// Case and surrounding blanks don't matter, so " TRUE " is read as true. Anything else gives no
// value rather than false, which lets the callers leave the present state alone.
std::optional<bool> ParseBool(std::string_view text)
{
    const std::string word = engine::ToLower(engine::Trim(text));
    if (word == "true") return true;
    if (word == "false") return false;
    return std::nullopt;
}

template <class Menus>
Menu* FindMenu(const Menus& menus, const std::string& idText)
{
    // Text that isn't a number finds no menu, and the callers then skip the record. Where an ID
    // occurs twice, the first menu is taken.
    const std::optional<int> id = engine::ParseInt(idText);
    for (Menu* menu : menus)
    {
        if (id && menu && menu->id == *id) return menu;
    }
    return nullptr;
}

MenuElement* FindElement(const Menu* menu, const std::string& idText)
{
    const std::optional<int> id = engine::ParseInt(idText);
    // A null menu is allowed, so the result of FindMenu can be passed straight in.
    if (!menu || !id) return nullptr;

    const auto element = std::ranges::find(menu->elements, *id, &MenuElement::ID);
    return element == menu->elements.end() ? nullptr : element->get();
}

// A text is kept where no line ID leads to it. "~" parts the pages.
std::string SavePage(const JournalPage& page)
{
    // A page with a line ID is saved as that number alone, such as "12", and gets its text from
    // the speech manager on loading. Other text is written out after "-1*", with each "~"
    // replaced, so "a~b" becomes "-1*a*TILDE*b".
    if (page.lineID >= 0) return std::to_string(page.lineID);
    return "-1*" + engine::ReplaceAll(AdvGame::PrepareStringForSaving(page.text), "~", "*TILDE*");
}

std::string SavePicture(const JournalPage& page)
{
    const std::string name = page.texture ? AssetLoader::GetAssetInstanceID(page.texture) : "";
    return engine::ReplaceAll(AdvGame::PrepareStringForSaving(name), "~", "*TILDE*");
}

engine::Texture* LoadPicture(const std::string& data)
{
    const std::string name = AdvGame::PrepareStringForLoading(engine::ReplaceAll(data, "*TILDE*", "~"));
    return AssetLoader::RetrieveAsset<engine::Texture>(nullptr, name);
}

// Reverses SavePage. The first star tells the two forms apart: "-1*a*TILDE*b" is cut there, and
// the rest becomes "a~b" again. Later stars belong to the text.
std::shared_ptr<JournalPage> LoadPage(const std::string& data)
{
    auto page = std::make_shared<JournalPage>();
    const std::size_t star = data.find('*');
    page->lineID = engine::ParseInt(data.substr(0, star)).value_or(-1);
    if (star != std::string::npos)
    {
        // Saving prepares the string and then replaces "~", so loading undoes the two steps in the
        // opposite order.
        page->text = AdvGame::PrepareStringForLoading(engine::ReplaceAll(data.substr(star + 1), "*TILDE*", "~"));
        return page;
    }
    const SpeechManager* speechManager = KickStarter::speechManager();
    const SpeechLine* line = page->lineID >= 0 ? speechManager->GetLine(page->lineID) : nullptr;
    // The ID may no longer lead to a line, or may lead to one that isn't a journal entry. Null
    // tells AssignMenuJournals to drop the page.
    if (!line || line->textType != Vel_TextType::JournalEntry) return nullptr;

    page->text = line->text;
    return page;
}

} // namespace

void PlayerMenus::SaveMainData(MainData& mainData) const
{
    mainData.menuLockData = CreateMenuLockData();
    mainData.menuVisibilityData = CreateMenuVisibilityData();
    mainData.menuElementVisibilityData = CreateMenuElementVisibilityData();
    mainData.menuJournalData = CreateMenuJournalData();
}

void PlayerMenus::LoadMainData(const MainData& mainData)
{
    for (const Menu* menu : menus)
    {
        for (const auto& element : menu->elements)
        {
            // Scroll offsets aren't among the saved strings, so each inventory box starts from its
            // reset position.
            if (auto* inventoryBox = engine::Cast<MenuInventoryBox>(element.get())) inventoryBox->ResetOffset();
        }
    }
    AssignMenuLocks(mainData.menuLockData);
    AssignMenuVisibility(mainData.menuVisibilityData);
    AssignMenuElementVisibility(mainData.menuElementVisibilityData);
    AssignMenuJournals(mainData.menuJournalData);
}

// --- Saving ---

std::string PlayerMenus::CreateMenuLockData() const
{
    std::vector<std::string> records;
    for (const Menu* menu : menus)
        records.push_back(std::to_string(menu->id) + ":" + TextOf(menu->isLocked));
    return engine::Join(records, "|");
}

/// Once it has come or gone.
bool PlayerMenus::IsToBeOn(const Menu& menu) const
{
    // A game saved in the middle of a fade records where the fade is heading: a menu fading in is
    // stored as True, one fading out as False.
    return menu.IsEnabled() && !menu.IsFadingOut();
}

std::string PlayerMenus::CreateMenuVisibilityData() const
{
    std::vector<std::string> records;
    for (const Menu* menu : menus)
    {
        // Only menus under manual control are recorded. AssignMenuVisibility makes the same test,
        // so a record is also skipped if its menu has since stopped being one.
        if (menu->IsManualControlled()) records.push_back(std::to_string(menu->id) + ":" + TextOf(IsToBeOn(*menu)));
    }
    return engine::Join(records, "|");
}

std::string PlayerMenus::CreateMenuElementVisibilityData() const
{
    std::vector<std::string> records;
    for (const Menu* menu : menus)
    {
        std::vector<std::string> entries;
        for (const auto& element : menu->elements)
            entries.push_back(element->GetVisibilitySaveData());
        // Entries are joined by "+", and the loader expects each to be an element ID and a value,
        // as in "3:7=True+8=False". A menu without elements gets no record.
        if (!entries.empty()) records.push_back(std::to_string(menu->id) + ":" + engine::Join(entries, "+"));
    }
    return engine::Join(records, "|");
}

std::string PlayerMenus::CreateMenuJournalData() const
{
    std::vector<std::string> records;
    for (const Menu* menu : menus)
    {
        for (const auto& element : menu->elements)
        {
            // Each journal gets its own record, so a menu that has two of them appears twice.
            // Journal 7 in menu 3, showing the second of two pages, might give
            // "3:7:12~-1*Hello:2".
            const auto* journal = engine::Cast<MenuJournal>(element.get());
            if (!journal) continue;

            std::vector<std::string> pages, pictures;
            for (const auto& page : journal->pages)
            {
                pages.push_back(SavePage(*page));
                pictures.push_back(SavePicture(*page));
            }
            records.push_back(std::to_string(menu->id) + ":" + std::to_string(journal->ID) + ":" +
                              engine::Join(pages, "~") + ":" + std::to_string(journal->showPage));
            // The fifth field is added only if a page has a picture. It then has an entry for
            // every page, empty ones included, because the loader pairs pictures with pages by
            // position.
            const bool hasPictures = std::ranges::any_of(pictures, [](const auto& name) { return !name.empty(); });
            if (hasPictures) records.back() += ":" + engine::Join(pictures, "~");
        }
    }
    return engine::Join(records, "|");
}

// --- Loading. What can't be read, or belongs to no menu, is passed over. ---

void PlayerMenus::AssignMenuLocks(const std::string& data)
{
    for (const Fields& record : SplitRecords(data))
    {
        // Both the ID and the value must be readable. Otherwise the menu keeps the lock it has
        // now.
        const std::optional<bool> locks = record.size() > 1 ? ParseBool(record[1]) : std::nullopt;
        const std::optional<int> id = engine::ParseInt(record[0]);
        if (!id || !locks) continue;

        const bool isLocked = *locks;
        for (const engine::Ref<Menu>& menu : MenuList(menus))
        {
            if (!menu || menu->id != *id) continue;

            if (isLocked) menu->ForceOff(true); // a locked menu can't be turned off later
            menu->isLocked = isLocked;
        }
    }
}

void PlayerMenus::AssignMenuVisibility(const std::string& data)
{
    for (const Fields& record : SplitRecords(data))
    {
        Menu* menu = FindMenu(menus, record[0]);
        const std::optional<bool> isOn = record.size() > 1 ? ParseBool(record[1]) : std::nullopt;
        if (!menu || !isOn || !menu->IsManualControlled()) continue;

        // Menus that turn off on loading ignore the saved value, even if it was True. The rest are
        // returned to it.
        if (!menu->ShouldTurnOffWhenLoading())
        {
            menu->Return(*isOn);
            continue;
        }
        // It lists the saved games, and the player has just chosen one.
        if (menu->IsOn() && menu->actionListOnTurnOff)
        {
            VelDebug::LogWarning("The '" + menu->title + "' menu's 'ActionList On Turn Off' (" +
                                     menu->actionListOnTurnOff->GetName() +
                                     ") was not run because the menu was turned off as a result of loading.  The "
                                     "SavesList element's 'ActionList after loading' can be used to run the same "
                                     "Actions instead.",
                                 menu);
        }
        menu->ForceOff(true);
    }
}

void PlayerMenus::AssignMenuElementVisibility(const std::string& data)
{
    for (const Fields& record : SplitRecords(data))
    {
        Menu* menu = FindMenu(menus, record[0]);
        if (!menu || record.size() < 2) continue;

        for (const std::string& entry : engine::Split(record[1], "+"))
        {
            const std::vector<std::string> parts = engine::Split(entry, "=");
            MenuElement* element = FindElement(menu, parts[0]);
            const std::optional<bool> isVisible = parts.size() > 1 ? ParseBool(parts[1]) : std::nullopt;
            if (element && isVisible) element->SetIsVisible(*isVisible);
        }
        // The layout is worked out once, after all the entries of the menu have been applied.
        menu->Recalculate();
    }
}

void PlayerMenus::AssignMenuJournals(const std::string& data)
{
    for (const Fields& record : SplitRecords(data))
    {
        // A record needs at least menu, journal and pages. The shown page and the pictures may be
        // absent and have defaults below.
        auto* journal =
            record.size() < 3 ? nullptr : engine::Cast<MenuJournal>(FindElement(FindMenu(menus, record[0]), record[1]));
        if (!journal) continue;

        std::vector<std::shared_ptr<JournalPage>> pages;
        const std::vector<std::string> entries = engine::Split(record[2], "~");
        std::vector<std::string> pictures = engine::Split(record.size() > 4 ? record[4] : "", "~");
        // Gives every saved page a picture entry: three pages without a picture field get three
        // empty names. The index below counts saved entries, not loaded pages, so a dropped page
        // doesn't shift the pictures of those after it.
        pictures.resize(entries.size());
        for (std::size_t index = 0; index < entries.size(); ++index)
        {
            const auto page = LoadPage(entries[index]);
            if (!page) continue;

            page->texture = LoadPicture(pictures[index]);
            pages.push_back(page);
        }
        // A journal that was saved empty has an empty page field. That one passes, and the journal
        // is emptied as it was.
        if (pages.empty() && !record[2].empty()) continue; // its lines are gone: better the old pages than none

        journal->pages = std::move(pages);
        const int shown = record.size() > 3 ? engine::ParseInt(record[3]).value_or(1) : 1;
        const int count = static_cast<int>(journal->pages.size());
        // Pages count from 1. With three pages, a saved 5 becomes 3 and a saved 0 becomes 1. For
        // an empty journal the upper limit wins and gives 0, which is why the minimum is taken
        // last.
        journal->showPage = std::min(std::max(shown, 1), count);
    }
}

} // namespace Vel
