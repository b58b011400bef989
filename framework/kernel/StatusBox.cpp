/*
 * Draws the status window. DrawDebugWindow runs in the GUI pass, checks the setting, places the
 * window and gives it StatusWindow as the callback that fills it. The content is asked from the
 * services anew at each draw, and nothing is kept between draws but the window's rectangle and its
 * skin, both static.
 */
#include "kernel/StatusBox.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/gui/Gui.h"
#include "engine/resources/Resources.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/Timer.h"
#include "scripting/VariablesManager.h"

namespace Vel
{
namespace
{

constexpr int windowID = 10;
constexpr float windowWidth = 260;
constexpr float titleHeight = 21;

void DrawBlocks()
{
    const ActionListManager* lists = KickStarter::actionListManager();
    const StateHandler* state = KickStarter::stateHandler();
    const PlayerMenus* menus = KickStarter::playerMenus();
    // Each condition checks its service before asking it, so a service that is absent counts as
    // not blocking.
    const std::pair<bool, const char*> blocks[] = {
        {lists && lists->IsGameplayBlocked(nullptr, false), "Gameplay is blocked"},
        {state && !state->MovementSystemIsEnabled(), "Movement system disabled"},
        {state && !state->InteractionSystemIsEnabled(), "Interaction system disabled"},
        {menus && menus->PreventSaving(), "Saves is blocked"},
    };
    bool isFirst = true;
    for (const auto& [isBlocked, text] : blocks)
    {
        if (!isBlocked) continue;
        // The exchange gives true once, so the gap comes before the first blocked entry and not at
        // all when nothing is blocked. With gameplay and saving blocked: one gap, then two labels.
        if (std::exchange(isFirst, false)) engine::gui.Space(4);
        engine::gui.Label(text);
    }
}

void DrawTimers()
{
    for (const auto& timer : KickStarter::variablesManager()->timers)
    {
        if (timer && timer->IsRunning()) engine::gui.Label("Timer " + timer->Label() + " is running");
    }
}

} // namespace

void StatusBox::DrawDebugWindow()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->showActiveActionLists != DebugWindowDisplays::EditorAndBuild) return;

    // Tied to the menus' depth: with a globalDepth of 3 the window gets 4.
    engine::gui.depth = KickStarter::menuManager()->globalDepth + 1;
    // Only the size is reset. The position stays in the rectangle, and Window returns it with any
    // drag applied, so the result has to be stored again.
    debugWindowRect.width = windowWidth;
    debugWindowRect.height = titleHeight; // it grows with its content
    debugWindowRect = engine::gui.Window(windowID, debugWindowRect, "Vel status", [] { StatusWindow(windowID); });
}

void StatusBox::StatusWindow(int /*windowID*/)
{
    // Loaded at the first draw and then kept; while it is empty, each draw tries again.
    if (!sceneManagerSkin) sceneManagerSkin = engine::resources.Load<engine::GuiSkin>("SceneManagerSkin");
    // The skin is shared by the whole GUI, so it is noted here and put back at the end. A return
    // in between would leave the other windows with this one's skin.
    engine::GuiSkin& previousSkin = engine::gui.GetSkin();
    engine::gui.SetSkin(sceneManagerSkin);

    if (const StateHandler* state = KickStarter::stateHandler())
    {
        engine::gui.Label("Current game state: " + std::string(engine::NameOf(state->gameState())));
    }
    Options::DrawStatus();
    if (SceneChanger* changer = KickStarter::sceneChanger()) changer->DrawStatus();
    // The button's result is not read, so a click has no effect here.
    if (const Player* player = KickStarter::player()) engine::gui.Button("Current player: " + player->Owner().name);
    if (MainCamera* camera = KickStarter::mainCamera()) camera->DrawStatus();
    DrawTimers();

    if (PlayerInput* input = KickStarter::playerInput()) input->DrawStatus();
    engine::gui.Space(4);
    if (ActionListManager* lists = KickStarter::actionListManager()) lists->DrawStatus();
    if (ActionListAssetManager* lists = KickStarter::actionListAssetManager()) lists->DrawStatus();
    DrawBlocks();

    engine::gui.MakeWindowDraggable();
    engine::gui.SetSkin(&previousSkin);
}

} // namespace Vel
