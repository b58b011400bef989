/*
 * Makes the running menus from the designed ones, finds them for scripts and passes changes on to
 * them. RebuildMenus fills menus with copies, and only then makes the event system, sets the
 * labels and tells listeners. Duplicates for speech and hotspots and the menus that scripts
 * register have lists of their own, which AllMenus joins with menus into one new list. Lookups by
 * name search menus alone, while those by canvas or element search all four.
 */
#include "menus/PlayerMenus.h"
#include "camera/MainCamera.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/InputModule.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/input/OptionalMouseInputModule.h"
#include "inventory/InvInstance.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/SubScene.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/MenuManager.h"
#include "menus/elements/MenuCrafting.h"
#include "menus/elements/MenuInput.h"
#include "menus/elements/MenuInventoryBox.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "speech/Speech.h"

REGISTER_TYPE(Vel::PlayerMenus)

namespace Vel
{
namespace
{

/// A script may ask before the menus exist.
void ReportTooEarly(const std::string& caller)
{
    VelDebug::LogError(caller + " before the Menus have been initialised - consider adjusting your script's Script "
                                "Execution Order.");
}

} // namespace

// --- Life ---

void PlayerMenus::OnEnabled()
{
    Listen(EventManager::OnAddSubScene, &PlayerMenus::OnAddSubScene);
    Listen(EventManager::OnEnterGameState, &PlayerMenus::OnEnterGameState);
    Listen(EventManager::OnExitGameState, &PlayerMenus::OnExitGameState);
    Listen(EventManager::OnMouseOverMenu, &PlayerMenus::OnMouseOverMenu);
    Listen(EventManager::OnChangeLanguage, &PlayerMenus::OnChangeLanguage);
}

void PlayerMenus::OnDestroyed()
{
    // AllMenus gives a separate list, so destroying menus does not disturb the loop. Duplicates
    // and custom menus go too.
    for (Menu* menu : AllMenus())
        DestroyMenu(menu);
}

void PlayerMenus::RebuildMenus(MenuManager* menuManager)
{
    // The member is emptied before the first menu is destroyed, so a lookup by name made meanwhile
    // cannot find one that is going.
    for (Menu* menu : std::exchange(menus, {}))
        DestroyMenu(menu);

    MenuManager* manager = menuManager ? menuManager : KickStarter::menuManager();
    if (manager)
    {
        // The keyboard flags are settled before any menu is made.
        manager->Upgrade();
        for (const Menu* original : manager->menus)
        {
            if (!original) continue;

            // The game runs on a copy, and the designed menu serves as the source for the next
            // rebuild.
            Menu& menu = AddMenu(menus);
            menu.Copy(*original);
            // Other canvases are made when they are first needed.
            const bool needsCanvas =
                menu.menuSource == MenuSource::EngineUiInScene || menu.appearType == AppearType::MouseOver;
            // A menu that gets duplicated takes no canvas here, as ShowCopy loads one for each
            // copy. Where one is loaded, it has to be there before Initalise.
            if (needsCanvas && !menu.GetsDuplicated()) menu.LoadEngineUI(true);
            menu.Initalise();
        }
    }
    // AreAnyMenusUI looks through menus, so this waits until the list is full. Listeners are told
    // last, when the labels are in the current language.
    CreateEventSystem(false);
    OnChangeLanguage(Options::GetLanguage());
    EventManager::Call_OnGenerateMenus();
}

Menu& PlayerMenus::AddMenu(MenuList& list)
{
    Menu& menu = engine::resources.Create<Menu>();
    // The list holds references to menus and not the menus themselves, so the returned menu stays
    // where it is when the list grows.
    list.emplace_back(&menu);
    return menu;
}

void PlayerMenus::ShowCopy(Menu& copy)
{
    // The canvas comes first, so that the elements are linked before they are set up and sized.
    // The menu turns on last, with its layout done.
    copy.LoadEngineUI(true);
    copy.Initalise();
    copy.Recalculate();
    copy.TurnOn();
}

void PlayerMenus::DestroyMenu(Menu* menu)
{
    if (!menu) return;

    // A canvas made from a template goes with its menu, while one that stands in the scene is left
    // there. It is reached through the menu, so it has to go first.
    if (menu->menuSource == MenuSource::EngineUiTemplate && menu->RuntimeCanvas())
        engine::Destroy(&menu->RuntimeCanvas()->Owner());
    engine::Destroy(menu);
}

void PlayerMenus::ShowEnabledOnStartMenus()
{
    for (Menu* menu : menus)
        menu->EnableOnStart();
}

void PlayerMenus::CreateEventSystem(bool force)
{
    // One that is still there is kept, so this can be called again for each scene.
    if (eventSystem) return;

    const std::vector<engine::EventSystem*> systems = engine::scenes.FindAll<engine::EventSystem>();
    const MenuManager* manager = KickStarter::menuManager();
    if (!systems.empty())
    {
        // An event system found in the scene goes before the template and a plain one. The warning
        // is left out when no menu is on a canvas.
        eventSystem = systems.front();
        if (!AreAnyMenusUI()) return;
        return VelDebug::LogWarning("A local EventSystem object was found in the scene. It overrides the one that the "
                                    "Menus would create, and may cause problems. A custom EventSystem template can be "
                                    "assigned in the Menu Manager.",
                                    eventSystem);
    }
    // A template is used even when no menu is on a canvas; only the plain one below depends on
    // that, or on force.
    if (manager->eventSystem)
    {
        engine::SceneObject& object = engine::scenes.Instantiate(manager->eventSystem->Owner());
        // The copy gets the template's own name, whatever Instantiate called it.
        object.name = manager->eventSystem->GetName();
        eventSystem = object.GetComponent<engine::EventSystem>();
        return;
    }
    if (!force && !AreAnyMenusUI()) return;

    engine::SceneObject& object = engine::scenes.CreateObject("EventSystem");
    if (KickStarter::settingsManager()->IsTouchScreen()) object.AddComponent<engine::InputModule>();
    else object.AddComponent<OptionalMouseInputModule>();
    // It is added last, so the input module is already on the object.
    eventSystem = &object.AddComponent<engine::EventSystem>();
}

void PlayerMenus::OnInitialiseScene()
{
    CreateEventSystem(false);
    ForAllMenus([](Menu& menu) { menu.AfterSceneChange(); });
}

void PlayerMenus::OnAddSubScene(SubScene* /*subScene*/)
{
    ForAllMenus(
        [](Menu& menu)
        {
            // The sub-scene may have brought its canvas.
            if (menu.menuSource != MenuSource::EngineUiInScene || menu.RuntimeCanvas()) return;

            menu.LoadEngineUI(true);
            menu.Initalise();
        });
}

void PlayerMenus::OnChangeLanguage(int language)
{
    ForAllMenus(
        [language](Menu& menu)
        {
            // The labels change before the menu is recalculated, so that its size fits the new
            // language.
            for (const auto& element : menu.elements)
                element->UpdateLabel(language);
            menu.Recalculate();
        });
}

void PlayerMenus::ClearParents()
{
    ForAllMenus([](Menu& menu) { menu.ClearParent(); });
}

void PlayerMenus::PreScreenshotBackup()
{
    ForAllMenus([](Menu& menu) { menu.PreScreenshotBackup(); });
    backdrop.SetHiddenForScreenshot(true);
}

void PlayerMenus::PostScreenshotBackup()
{
    ForAllMenus([](Menu& menu) { menu.PostScreenshotBackup(); });
    backdrop.SetHiddenForScreenshot(false);
}

// --- Finding menus ---

PlayerMenus::MenuList PlayerMenus::AllMenus() const
{
    MenuList all;
    all.reserve(menus.size() + dupSpeechMenus.size() + dupHotspotMenus.size() + customMenus.size());
    // References to menus that are gone are left out, so callers can use each result without a
    // test. The order is fixed, and searches return the first match.
    for (const MenuList* list : {&menus, &dupSpeechMenus, &dupHotspotMenus, &customMenus})
        std::ranges::copy_if(*list, std::back_inserter(all), [](const auto& menu) { return menu.Get(); });
    return all;
}

std::vector<Menu*> PlayerMenus::GetMenus(bool includeDuplicatesAndCustom)
{
    const PlayerMenus* self = KickStarter::playerMenus();

    const MenuList list = includeDuplicatesAndCustom ? self->AllMenus() : self->menus;
    return {list.begin(), list.end()};
}

Menu* PlayerMenus::GetMenuWithName(const std::string& menuName)
{
    const PlayerMenus* self = KickStarter::playerMenus();
    const MenuManager* manager = KickStarter::menuManager();

    // Designed menus without running ones mean that RebuildMenus has not filled the list yet. A
    // project that has no menus goes on to the usual warning.
    if (self->menus.empty() && !manager->menus.empty())
    {
        ReportTooEarly("A custom script is calling 'PlayerMenus.GetMenuWithName ()'");
        return nullptr;
    }
    // Tokens are replaced in the name asked for, while titles are compared as they stand. If two
    // menus share a title, the first one is returned.
    const std::string name = AdvGame::ConvertTokens(menuName);
    for (Menu* menu : self->menus)
    {
        if (menu->title == name) return menu;
    }
    VelDebug::LogWarning("Couldn't find menu with the name '" + name + "'");
    return nullptr;
}

MenuElement* PlayerMenus::GetElementWithName(const std::string& menuName, const std::string& menuElementName)
{
    const PlayerMenus* self = KickStarter::playerMenus();
    const MenuManager* manager = KickStarter::menuManager();

    if (self->menus.empty() && !manager->menus.empty())
    {
        ReportTooEarly("A custom script is calling 'PlayerMenus.GetElementWithName ()'");
        return nullptr;
    }
    const std::string name = AdvGame::ConvertTokens(menuName);
    const std::string elementName = AdvGame::ConvertTokens(menuElementName);
    // Only the first menu with that title is searched, so an element in a second one of the same
    // name is not found.
    const auto menu = std::ranges::find_if(self->menus, [&](const Menu* menu) { return menu->title == name; });
    MenuElement* element = menu == self->menus.end() ? nullptr : (*menu)->GetElementWithName(elementName);
    if (!element)
        VelDebug::LogWarning("Couldn't find menu element '" + elementName + "' in a menu named '" + name + "'");
    return element;
}

Menu* PlayerMenus::GetMenuWithCanvas(const engine::Canvas* canvas) const
{
    for (Menu* menu : AllMenus())
    {
        // Menus that have no canvas would otherwise match a null one.
        if (canvas && menu->RuntimeCanvas() == canvas) return menu;
    }
    return nullptr;
}

Menu* PlayerMenus::GetMenuWithElement(const MenuElement* element) const
{
    for (Menu* menu : AllMenus())
    {
        const auto isIt = [&](const auto& own) { return own.get() == element; };
        if (element && std::ranges::any_of(menu->elements, isIt)) return menu;
    }
    return nullptr;
}

bool PlayerMenus::AreAnyMenusUI() const
{
    // Duplicates and custom menus do not count here.
    return std::ranges::any_of(menus, [](const Menu* menu) { return menu->IsEngineUI(); });
}

// --- Menus that scripts make ---

void PlayerMenus::RegisterCustomMenu(Menu* menu, bool deleteWhenTurnOff)
{
    if (!menu) return;
    // A menu that is already registered is turned away before its id is changed a second time.
    if (std::ranges::find(customMenus, menu, &engine::Ref<Menu>::Get) != customMenus.end())
        return VelDebug::LogWarning("Already registed custom menu '" + menu->title + "'", menu);

    menu->deleteUIWhenTurnOff = deleteWhenTurnOff;
    // With two menus registered already, id 4 becomes -(100 * 2 + 4) = -204. The count is read
    // before this menu joins the list.
    menu->id = -(100 * static_cast<int>(customMenus.size()) + menu->id);
    customMenus.emplace_back(menu);
    VelDebug::Log("Registered custom menu '" + menu->title + "'", menu);
}

void PlayerMenus::UnregisterCustomMenu(Menu* menu, bool showError)
{
    if (!menu) return;
    // The menu only leaves the list; it and its canvas live on.
    if (std::erase_if(customMenus, [menu](const auto& custom) { return custom.Get() == menu; }) > 0)
        VelDebug::Log("Unregistered custom menu '" + menu->title + "'", menu);
    else if (showError) VelDebug::LogWarning("Custom menu '" + menu->title + "' is not registered.", menu);
}

std::vector<Menu*> PlayerMenus::GetRegisteredCustomMenus() const
{
    return {customMenus.begin(), customMenus.end()};
}

void PlayerMenus::DestroyCustomMenus()
{
    // The list is emptied first, so a menu that is unregistered while canvases are destroyed does
    // not disturb the loop.
    const MenuList destroyed = std::exchange(customMenus, {});
    for (auto menu = destroyed.rbegin(); menu != destroyed.rend(); ++menu)
    {
        // The menu registered last goes first. Only the canvases are destroyed here, and
        // references to menus that are gone are passed over.
        if (*menu && (*menu)->RuntimeCanvas()) engine::Destroy(&(*menu)->RuntimeCanvas()->Owner());
    }
}

// --- After changes ---

void PlayerMenus::RecalculateAll()
{
    // The camera's rects are renewed first, so that the menus are recalculated with these in
    // place. Without a camera the menus still get their turn.
    if (MainCamera* mainCamera = KickStarter::mainCamera()) mainCamera->RecalculateRects();
    ForAllMenus([](Menu& menu) { menu.Recalculate(); });
}

void PlayerMenus::ResetInventoryBoxes()
{
    const PlayerMenus* self = KickStarter::playerMenus();

    self->ForAllMenus(
        [](Menu& menu)
        {
            // Menus without an inventory box are spared the work.
            if (menu.Holds<MenuInventoryBox>()) menu.Recalculate();
        });
}

void PlayerMenus::CreateRecipe()
{
    for (const Menu* menu : GetMenus(true))
    {
        for (const auto& element : menu->elements)
        {
            auto* crafting = engine::Cast<MenuCrafting>(element.get());
            // Duplicates and custom menus are included, so each output element there is set anew;
            // other crafting elements are left alone.
            if (crafting && crafting->craftingType == CraftingElementType::Output) crafting->SetOutput();
        }
    }
}

void PlayerMenus::RefreshDialogueOptions()
{
    ForAllMenus([](Menu& menu) { menu.RefreshDialogueOptions(); });
}

} // namespace Vel
