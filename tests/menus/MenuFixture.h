/*
 * Gives menu tests a way to design menus in code, turn them into the game's menus and operate them
 * by mouse or keys. Design and AddSlots prepare the menus of the menu manager, Build makes
 * PlayerMenus take them over and runs a frame, and Get then finds a menu by title. Clicks on a
 * MenuTestElement end up in one static list that TakeClicks empties.
 */
#pragma once
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "tests/interaction/InputTest.h"
#include "tests/support/TestStep.h"

/// An element with slots to click, which writes down its clicks. The framework draws it 100 pixels wide and 40 high.
class MenuTestElement : public Vel::MenuElement
{
    REFLECT(MenuTestElement, Vel::MenuElement, numSlots)

public:
    inline static std::vector<std::string> clicks;

    explicit MenuTestElement(std::string newTitle = "Slots", int slots = 1)
    {
        title = std::move(newTitle);
        numSlots = slots;
        isClickable = true;
        sizeType = Vel::Vel_SizeType::AbsolutePixels;
        slotSize = {100, 40};
    }

    void LoadEngineUI(Vel::Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    bool ProcessClick(Vel::Menu* menu, int slot, Vel::MouseState mouseState) override;
    std::string GetHotspotLabelOverride(int slot, int /*language*/) const override
    {
        return title + std::to_string(slot);
    }
    void ShiftAmong(int entryCount, int amount, bool isNext, bool isLooped)
    {
        const auto shiftType = isNext ? Vel::Vel_ShiftInventory::ShiftNext : Vel::Vel_ShiftInventory::ShiftPrevious;
        Shift(shiftType, 4, entryCount, amount, isLooped);
    }
};

/// A game with menus. The designer's menus become the game's with `Build`.
class MenuFixture : public InputTest
{
protected:
    Vel::PlayerMenus& menus = *Vel::KickStarter::playerMenus();
    Vel::StateHandler& state = *Vel::KickStarter::stateHandler();

    // Both logs are static and would otherwise show up in the next test.
    ~MenuFixture() override
    {
        MenuTestElement::clicks.clear();
        TestStep::log.clear();
    }

    Vel::Menu& Design(const std::string& title, Vel::AppearType appearType = Vel::AppearType::Manual)
    {
        auto& designed = Vel::KickStarter::menuManager()->menus;
        auto& menu = engine::resources.Create<Vel::Menu>();
        // Read before the menu is added, so IDs start at 1 in an empty list: the third menu gets
        // 3.
        menu.id = static_cast<int>(designed.size()) + 1;
        menu.title = title;
        menu.appearType = appearType;
        menu.spacing = 0;
        designed.emplace_back(&menu);
        return menu;
    }

    static MenuTestElement& AddSlots(Vel::Menu& menu, const std::string& title, int slots = 1)
    {
        auto element = std::make_shared<MenuTestElement>(title, slots);
        // The index the element is about to take, counted from 0.
        element->ID = menu.NumElements();
        menu.elements.push_back(element);
        return *element;
    }

    void Build()
    {
        menus.RebuildMenus();
        RunFrame();
    }
    // The title must be that of a built menu, since the result is dereferenced directly.
    static Vel::Menu& Get(const std::string& title) { return *Vel::PlayerMenus::GetMenuWithName(title); }

    /// From the upper left, as menus lie.
    void ClickAt(engine::Vector2 place)
    {
        // The mouse counts from the bottom, so a place 40 below the upper edge of the 720 high
        // screen becomes 680.
        MoveTo(place.x, 720 - place.y);
        Run(0.4); // so that it is no double click
        // Press and release fall into separate frames, so the game sees the button go down and
        // then up.
        Press(engine::Control::MouseLeft);
        RunFrame();
        Release(engine::Control::MouseLeft);
        RunFrame();
    }

    void UseKeys()
    {
        settings->inputMethod = Vel::InputMethod::KeyboardOrController;
        Vel::KickStarter::menuManager()->keyboardControlWhenPaused = true;
    }

    static std::vector<std::string> TakeClicks() { return std::exchange(MenuTestElement::clicks, {}); }
};
