/*
 * Measures the work of the menus in a frame, for menus without a canvas and for menus tied to
 * canvases in the scene. The setup creates the managers as resources and hands them to
 * KickStarter, fills the menu manager and, if asked, builds a canvas with buttons for each menu.
 * The object with the game's components follows, and then the menus are rebuilt and shown. The
 * timed loop calls only the two methods of PlayerMenus, so the rest of a frame doesn't count.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Controls.h"
#include "engine/core/Log.h"
#include "engine/resources/Resources.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuButton.h"
#include "persistence/ConstantID.h"
#include "scripting/ActionListManager.h"
#include "tests/support/TemporaryGame.h"
#include <benchmark/benchmark.h>

using namespace Vel;

namespace
{

constexpr int elementCount = 20;

Menu& AddMenu(MenuManager& manager, int id, bool onCanvas)
{
    auto& menu = engine::resources.Create<Menu>();
    menu.id = id;
    menu.title = "Menu" + std::to_string(id);
    // ShowEnabledOnStartMenus shows the menus by this flag, and a hidden menu would leave little
    // to measure.
    menu.enabledOnStart = true;
    for (int index = 0; index < elementCount; ++index)
    {
        auto element = std::make_shared<MenuButton>();
        element->ID = index;
        element->sizeType = Vel_SizeType::Manual;
        element->slotSize = {10, 4};
        // Has to equal the constantID of a button on the canvas, which FrameOfMenus also sets to
        // index + 1.
        element->linkedUiID = index + 1;
        menu.elements.push_back(std::move(element));
    }
    manager.menus.emplace_back(&menu);
    if (onCanvas) menu.menuSource = MenuSource::EngineUiInScene;
    return menu;
}

/// In each frame the menus find out what lies under the pointer, and what each slot shows.
void FrameOfMenus(benchmark::State& state)
{
    TemporaryGame game;
    const engine::LogCapture log; // such a scene lacks much that the framework asks for
    auto& settings = engine::resources.Create<SettingsManager>();
    settings.spawnPersistentEngineTemplate = false;
    // The managers are set before the components are added, as those may ask KickStarter for them.
    KickStarter::SetSettingsManager(&settings);
    KickStarter::SetCursorManager(&engine::resources.Create<CursorManager>());
    auto& manager = engine::resources.Create<MenuManager>();
    KickStarter::SetMenuManager(&manager);

    const bool onCanvas = state.range(1) != 0;
    for (int id = 1; id <= state.range(0); ++id)
    {
        Menu& menu = AddMenu(manager, id, onCanvas);
        if (!onCanvas) continue;

        auto& canvas = engine::scenes.CreateObject(menu.title).AddComponent<engine::Canvas>();
        // The same number on the menu and on the canvas ties the two together: menu 3 gets 300.
        // The buttons use 1 to 20 on each canvas, so their numbers never meet those of a canvas.
        canvas.Owner().AddComponent<ConstantID>().constantID = menu.canvasID = 100 * id;
        for (int index = 0; index < elementCount; ++index)
        {
            // The 20 buttons stand in a column from y = -300 to 270. With a height of 28 and a
            // step of 30 they don't overlap.
            const engine::Vector2 place = {0, static_cast<float>(index * 30 - 300)};
            auto& button = engine::Controls::AddButton(canvas.Owner(), place, {200, 28}, "Button");
            button.Owner().AddComponent<ConstantID>().constantID = index + 1;
        }
    }
    engine::SceneObject& object = engine::scenes.CreateObject("GameEngine");
    object.AddComponent<KickStarter>();
    object.AddComponent<PlayerInput>();
    object.AddComponent<PlayerInteraction>();
    object.AddComponent<ActionListManager>();
    KickStarter::SetGameEngine(&object);
    KickStarter::SetPersistentEngine();
    KickStarter::playerMenus()->RebuildMenus();
    KickStarter::playerMenus()->ShowEnabledOnStartMenus();
    game.RunFrame();
    for (auto _ : state)
    {
        KickStarter::playerMenus()->CheckForInput();
        KickStarter::playerMenus()->UpdateAllMenus();
    }
}
BENCHMARK(FrameOfMenus)->ArgNames({"menus", "canvas"})->Args({10, 0})->Args({10, 1})->Unit(benchmark::kMicrosecond);

} // namespace
