/*
 * Decides when a menu takes clicks or keys, and moves its selection. Where the framework draws the
 * menu, selected_element and selected_slot hold the selection: GetNextSlot moves it in a
 * direction, and AutoSelect mends it when its element hides, empties or loses slots. Both leave
 * canvas menus alone; for those, other methods find the scene object to select, and Select hands
 * one to PlayerMenus. Most searches go through visibleElements, so that list has to be up to date
 * first.
 */
#include "engine/canvas/Canvas.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuSlider.h"

namespace Vel
{

// --- Whether the player can use it ---

bool Menu::ShowClickInCutscenesOption() const
{
    switch (appearType)
    {
    case AppearType::Manual:
    case AppearType::DuringConversation:
    case AppearType::WhenSpeechPlays:
    case AppearType::DuringCutscene:
    case AppearType::ExceptWhenPaused: return true;
    default: return false;
    }
}

bool Menu::IsClickable() const
{
    if (ignoreMouseClicks) return false;
    return !KickStarter::playerMenus()->IsInCutscene() || CanClickInCutscenes();
}

bool Menu::CanCurrentlyKeyboardControl(GameState gameState) const
{
    const MenuManager* manager = KickStarter::menuManager();
    // A menu that ignores clicks is closed to the keys as well.
    if (ignoreMouseClicks) return false;
    // A touch screen rules out the keys only where the framework draws the menu; a canvas menu
    // goes on to the tests below.
    if (!IsEngineUI() && KickStarter::settingsManager()->IsTouchScreen()) return false;

    const bool isPausedSubtitle =
        gameState == GameState::Paused && appearType == AppearType::WhenSpeechPlays && showWhenPaused;
    // A subtitle that stays up during a pause counts like a menu that blocks.
    if (manager->keyboardControlWhenPaused && (isPausedSubtitle || IsBlocking())) return true;

    if (manager->keyboardControlWhenDialogOptions && gameState == GameState::DialogOptions &&
        appearType == AppearType::DuringConversation)
        return true;

    if (manager->keyboardControlWhenCutscene && KickStarter::playerMenus()->IsInCutscene() && CanClickInCutscenes())
        return true;

    const PlayerInput* input = KickStarter::playerInput();
    // A menu with pauseWhenEnabled set can only pass by one of the tests above. Without a
    // PlayerInput the answer is no.
    return PlayerMenus::IsInGameplay(gameState) && input && input->CanKeyboardControlMenusDuringGameplay() &&
           CanPause() && !pauseWhenEnabled;
}

// --- The selection where the framework draws it ---

bool Menu::GetNextSlot(engine::Vector2 inputDirection, bool scrollingLocked)
{
    // False means the direction was not used, as for a canvas menu or an input within the dead
    // zone. Past that the answer is true, even when no slot lies that way.
    if (IsEngineUI()) return false;

    constexpr float deadZone = 0.1f;
    engine::Vector2 direction; // on the menu, where y grows downwards
    // The vertical axis is tested first and wins on a diagonal: an input of (0.8, 0.2) gives (0,
    // -1), which is up on the menu.
    if (std::abs(inputDirection.y) > deadZone) direction = {0, inputDirection.y > 0 ? -1.0f : 1.0f};
    else if (std::abs(inputDirection.x) > deadZone) direction = {inputDirection.x > 0 ? 1.0f : -1.0f, 0};
    else return false;

    if (!selected_element) return true;
    auto* slider = engine::Cast<MenuSlider>(selected_element.Get());
    // A slider gets the direction before the lock is looked at, so it can still be moved while
    // scrolling is locked. If it takes the direction, the selection stays on it.
    if ((slider && slider->KeyboardControl(direction)) || scrollingLocked) return true;

    // The best slot lies within a cone, near by and straight ahead.
    const engine::Vector2 origin = GetSlotCentre(*selected_element, selected_slot);
    engine::Ref<MenuElement> bestElement;
    int bestSlot = 0;
    float bestScore = 0;
    for (MenuElement* element : visibleElements)
    {
        const std::vector<engine::Vector2> centres = element->GetSlotCentres(*this);
        for (int slot = 0; slot < std::ssize(centres); ++slot)
        {
            const engine::Vector2 way = centres[slot] - origin;
            const float along = engine::Dot(way, direction);
            const float across = engine::Cross(way, direction);
            // A slot 10 ahead may lie up to 20 aside: 19 passes as 9.5 < 10, and 20 does not. The
            // first test drops what lies behind and also the current slot, whose way is zero,
            // which would otherwise divide by zero below.
            if (along <= 0 || std::abs(across * 0.5f) >= along) continue;

            // Distance and a wrong angle both lower the score. A slot 10 straight ahead gets 10 /
            // 100 = 0.1; one 20 straight ahead gets 0.05, and so does one 10 ahead and 10 aside.
            // On a tie the earlier one stays.
            const float score = along / way.LengthSquared();
            if (score <= bestScore) continue;

            bestScore = score;
            bestElement = element;
            bestSlot = slot;
        }
    }
    // With nothing in that direction, the selection stays where it was.
    if (bestElement)
    {
        selected_element = bestElement;
        selected_slot = bestSlot;
    }
    return true;
}

void Menu::AutoSelect()
{
    if (IsEngineUI() || visibleElements.empty()) return;

    if (selected_element)
    {
        const int count = selected_element->numSlots;
        // The hidden or empty element is still the selected one here, as SelectNearestSlot starts
        // from its place.
        if (!selected_element->IsVisible() || count == 0) SelectNearestSlot();
        else selected_slot = std::min(selected_slot, count - 1); // the last one may be gone
        return;
    }
    for (MenuElement* element : visibleElements)
    {
        // With no selection yet, the first clickable element that has slots is taken, in the order
        // of visibleElements.
        if (!element->isClickable || element->numSlots == 0) continue;

        selected_element = element;
        return;
    }
}

void Menu::SelectNearestSlot()
{
    // The old place has to be read before the loop, which overwrites the selection each time it
    // finds a nearer slot.
    const engine::Vector2 origin = GetSlotCentre(*selected_element, selected_slot);
    float nearest = std::numeric_limits<float>::max();
    for (MenuElement* element : visibleElements)
    {
        const std::vector<engine::Vector2> centres = element->GetSlotCentres(*this);
        for (int slot = 0; slot < std::ssize(centres); ++slot)
        {
            const float distance = (centres[slot] - origin).LengthSquared();
            if (distance >= nearest) continue;

            nearest = distance;
            selected_element = element;
            selected_slot = slot;
        }
    }
}

void Menu::Select(const std::string& elementName, int slot)
{
    if (MenuElement* element = GetElementWithName(elementName)) return Select(element, slot);
    VelDebug::LogWarning("Cannot find element '" + elementName + "' inside Menu '" + title + "'", this);
}

void Menu::Select(MenuElement* element, int slot)
{
    if (!element) return;
    if (!element->IsVisible())
    {
        return VelDebug::LogWarning("Cannot select element '" + element->title + "' inside Menu '" + title +
                                        "' because it is not visible!",
                                    this);
    }
    selected_element = element;
    selected_slot = slot;
    // The two fields are set even while the menu is off. The canvas object is passed on only when
    // the menu is enabled.
    if (IsEngineUI() && IsEnabled()) KickStarter::playerMenus()->SelectUIElement(element->GetObjectToSelect(slot));
}

engine::SceneObject* Menu::GetFirstObject() const
{
    for (const auto& element : elements)
    {
        // A visible element may have no object to select; the search then goes on to the next.
        engine::SceneObject* object = element->IsVisible() ? element->GetObjectToSelect(0) : nullptr;
        if (object) return object;
    }
    return nullptr;
}

engine::SceneObject* Menu::GetObjectToSelect() const
{
    // The first visible object goes before the named element, which serves when that option is off
    // or finds nothing.
    engine::SceneObject* first = autoSelectFirstVisibleElement ? GetFirstObject() : nullptr;
    if (first) return first;
    if (firstSelectedElement.empty()) return nullptr;

    const MenuElement* element = GetElementWithName(firstSelectedElement);
    // A named element that is hidden gives null without a warning; only a name that is not found
    // is reported.
    if (element) return element->IsVisible() ? element->GetObjectToSelect(0) : nullptr;

    VelDebug::LogWarning("Could not find element " + firstSelectedElement + " in Menu " + title, this);
    return nullptr;
}

engine::SceneObject* Menu::GetObjectToSelectNear(const engine::SceneObject& hidden) const
{
    engine::SceneObject* nearest = nullptr;
    float shortest = std::numeric_limits<float>::max();
    for (const MenuElement* element : visibleElements)
    {
        for (int slot = 0; slot < element->numSlots; ++slot)
        {
            engine::SceneObject* object = element->GetObjectToSelect(slot);
            // Inactive objects are passed over, which includes the hidden one itself if it is
            // already inactive.
            if (!object || !object->IsActive()) continue;

            const float distance = Distance(object->transform.GetPosition(), hidden.transform.GetPosition());
            if (distance >= shortest) continue;

            shortest = distance;
            nearest = object;
        }
    }
    return nearest;
}

} // namespace Vel
