/*
 * Builds a menu for tests of its elements: elements and canvas controls go on a design, then Open
 * has the player's menus rebuilt from that design and keeps the resulting menu. Design, Tie and
 * CanvasObject therefore come before Open, while Get and Click need it to have run. Tie links a
 * control to its element by writing one number both into the design and into a component on the
 * control.
 */
#pragma once
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Controls.h"
#include "engine/canvas/EventSystem.h"
#include "interaction/input/MouseState.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "persistence/ConstantID.h"
#include "scripting/GVar.h"
#include "scripting/RuntimeVariables.h"
#include "tests/support/FrameworkTest.h"

/// A game with a menu named "Menu". A test adds what a designer would have put on it, opens it, and then works with the
/// game's copies.
class ElementFixture : public FrameworkTest
{
protected:
    engine::Ref<Vel::Menu> menu; ///< the game's

    template <class Element>
    Element& Design(const std::string& title)
    {
        const auto element = std::make_shared<Element>();
        element->title = title;
        // Taken before the element is added, so IDs count up from 0 in the order of the calls.
        element->ID = static_cast<int>(design.elements.size());
        design.elements.push_back(element);
        return *element;
    }

    /// On the menu's canvas, which is made for it.
    template <class Control>
    Control& Tie(int& id, Control& control)
    {
        id = ++lastID;
        control.Owner().template AddComponent<Vel::ConstantID>().constantID = id;
        return control;
    }
    engine::SceneObject& CanvasObject()
    {
        // Made on the first call. A button made on CanvasObject() within a call of Tie gets its ID
        // after the canvas: 1 for the canvas, then 2 for the button.
        if (!canvas)
        {
            canvas = &Add<engine::Canvas>("Canvas");
            Add<engine::EventSystem>("EventSystem");
            Tie(design.canvasID, *canvas);
            design.menuSource = Vel::MenuSource::EngineUiInScene;
        }
        return canvas->Owner();
    }

    void Open()
    {
        design.title = "Menu";
        Vel::KickStarter::menuManager()->menus = {&design};
        Vel::KickStarter::playerMenus()->RebuildMenus();
        menu = Vel::PlayerMenus::GetMenuWithName("Menu");
        menu->TurnOn();
        RunFrame();
        RunFrame();
    }

    template <class Element>
    Element& Get(const std::string& title)
    {
        return *engine::Cast<Element>(menu->GetElementWithName(title));
    }

    static Vel::GVar& AddVariable(int id, Vel::VariableType type)
    {
        const auto variable = std::make_shared<Vel::GVar>();
        variable->id = id;
        variable->type = type;
        return *Vel::KickStarter::runtimeVariables()->globalVars.emplace_back(variable);
    }

    // Goes straight to the element's slot, past any canvas button, and returns what the element
    // answers.
    bool Click(Vel::MenuElement& element, int slot = 0, Vel::MouseState state = Vel::MouseState::SingleClick)
    {
        return element.ProcessClick(menu, slot, state);
    }

    Vel::Menu& design = engine::resources.Create<Vel::Menu>();

private:
    engine::Ref<engine::Canvas> canvas;
    int lastID = 0;
};
