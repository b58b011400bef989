/*
 * Fires interaction events and slot clicks at a nine-verbs interface and reads what comes of them:
 * the text of the verb line, the colours of a verb button or the selected cursor. The fixture sets
 * up cursors, items and menu elements, opens the menu and only then adds the interface to the
 * canvas. The verb line and the colours are read after frames have run, the cursor straight after
 * the event.
 */
#include "actions/engine/ActionPause.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "events/EventManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/GameState.h"
#include "menus/elements/MenuInteraction.h"
#include "menus/elements/MenuInventoryBox.h"
#include "menus/elements/MenuLabel.h"
#include "scripting/ActionListAsset.h"
#include "templates/AutoWalkTo.h"
#include "templates/NineVerbsInterface.h"
#include "tests/menus/elements/ElementFixture.h"

using namespace Vel;

/// A menu with a verb line and two items: a key and a lamp. There is a door in the scene.
class NineVerbsTest : public ElementFixture
{
protected:
    PlayerCursor& cursor = *KickStarter::playerCursor();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    Hotspot& door = Add<Hotspot>("door");
    engine::Label* line = nullptr;
    engine::Button* give = nullptr;

    NineVerbsTest()
    {
        settings->interactionMethod = Vel_InteractionMethod::CustomScript;
        settings->inventoryInteractions = InventoryInteractions::Multiple;
        auto& icons = KickStarter::cursorManager()->cursorIcons;
        icons.clear();
        // The ids are not positions: walking has id 9 but is the third icon, which matters for a
        // list that runs parallel to the icons.
        for (const auto& [id, label] : {std::pair(0, "Use"), std::pair(4, "Give"), std::pair(9, "Walk to")})
        {
            icons.push_back(std::make_shared<CursorIcon>());
            icons.back()->id = id;
            icons.back()->label = label;
        }
        for (const int id : {1, 2})
        {
            AddItem(id, id == 1 ? "Key" : "Lamp").canBeLowerCase = true;
            Carry(id);
        }
        Design<MenuInventoryBox>("Items").maxSlots = 2;
        auto& verb = Design<MenuInteraction>("Give");
        verb.iconID = 4;
        give = &Tie(verb.linkedUiID, engine::Controls::AddButton(CanvasObject(), {}, {60, 20}, ""));
        auto& verbLine = Design<MenuLabel>("Verb line");
        // This text stands in the line while there is no sentence, so the tests look for "-" and
        // not for an empty string.
        verbLine.label = "-";
        line = &Tie(verbLine.linkedUiID, engine::Controls::AddLabel(CanvasObject(), {}, {200, 20}, ""));
        Open();
        CanvasObject().AddComponent<Templates::NineVerbs::NineVerbsInterface>();
        Run(0.1);
    }

    std::string LabelOver(int slot)
    {
        return EventManager::OnRequestMenuElementHotspotLabel(menu, &Get<MenuInventoryBox>("Items"), slot, 0);
    }
    // Two frames pass before the text is read, so a change made in one frame can reach the label
    // in the next.
    std::string ReadLine()
    {
        RunFrame();
        RunFrame();
        return line->text;
    }
    Vel::Button& AddVerb(int iconID)
    {
        const auto button = std::make_shared<Vel::Button>();
        button->iconID = iconID;
        door.provideUseInteraction = true;
        door.useButtons.push_back(button);
        return *button;
    }
};

TEST_F(NineVerbsTest, TheSentenceStaysWhileItIsCarriedOut)
{
    // Without a player action or a script there is nothing to wait for, so the line keeps its
    // dash.
    Vel::Button& use = AddVerb(0);
    EXPECT_EQ(ReadLine(), "-");
    EventManager::OnHotspotInteract(&door, &use);
    EXPECT_EQ(ReadLine(), "-") << "it does nothing";

    use.playerAction = PlayerAction::WalkTo;
    EventManager::OnHotspotInteract(&door, &use);
    EXPECT_EQ(ReadLine(), "Use door");
    // A walk holds the sentence for a short while, which starts again with each interaction. The
    // second comes about 0.4 s after the first; 0.4 s later the sentence is still there, and 0.2 s
    // after that it is gone.
    Run(0.4);
    EXPECT_EQ(ReadLine(), "Use door");
    EventManager::OnHotspotInteract(&door, &use);
    Run(0.4);
    EXPECT_EQ(ReadLine(), "Use door") << "it is a new one";
    Run(0.2);
    EXPECT_EQ(ReadLine(), "-");

    door.interactionSource = InteractionSource::AssetFile;
    auto& script = engine::resources.Create<ActionListAsset>();
    script.actions = {ActionPause::CreateNew(2)};
    use.assetFile = &script;
    EventManager::OnHotspotInteract(&door, &use);
    script.Interact();
    Run(1.5);
    EXPECT_EQ(ReadLine(), "Use door");
    Run(1);
    EXPECT_EQ(ReadLine(), "-");

    // Another script goes on.
    auto& later = engine::resources.Create<ActionListAsset>();
    later.actions = {ActionPause::CreateNew(4)};
    EventManager::OnHotspotInteract(&door, &use);
    script.Interact();
    later.Interact();
    // At 3.5 s the door's own 2 s script is over and the 4 s pause alone holds the sentence; at
    // 4.5 s neither does.
    Run(3.5);
    EXPECT_EQ(ReadLine(), "Use door");
    Run(1);
    EXPECT_EQ(ReadLine(), "-");

    // A background script does not hold the sentence, even though the button still has its walk
    // from above.
    script.actionListType = ActionListType::RunInBackground;
    EventManager::OnHotspotInteract(&door, &use);
    EXPECT_EQ(ReadLine(), "-");
}

TEST_F(NineVerbsTest, ItemsAreUsedAndCombinedByClicks)
{
    auto& box = Get<MenuInventoryBox>("Items");
    // The handlers are turned into plain function pointers by the unary plus, so they cannot
    // capture; a static string is reached without that. It outlives the test, hence the clear().
    static std::string used;
    used.clear();
    EventManager::OnInventoryInteract_Alt.Add(+[](InvInstance* item, int iconID)
                                              { used += item->ItemLabel() + std::to_string(iconID); });
    EventManager::OnInventoryCombine_Alt.Add(+[](InvInstance* a, InvInstance* b)
                                             { used += a->ItemLabel() + "+" + b->ItemLabel(); });
    const auto click = [&](int slot, MouseState state = MouseState::SingleClick)
    {
        Click(box, slot, state);
        // Hands back what was logged and empties the log, so each check sees its own click alone.
        return std::exchange(used, {});
    };

    EXPECT_EQ(LabelOver(0), "Use key");
    EXPECT_EQ(LabelOver(7), "");
    // With no item selected, a right click reports nothing and a left click uses icon 0. Once
    // cursor 9 is selected the same click reports 9, though the slot gives no label then.
    EXPECT_EQ(click(0, MouseState::RightClick), "");
    EXPECT_EQ(click(0), "Key0");
    cursor.SetCursorFromID(9);
    EXPECT_EQ(LabelOver(0), "");
    EXPECT_EQ(click(0), "Key9");

    inventory.SelectItemByID(1, SelectItemMode::Use);
    EXPECT_EQ(LabelOver(0), "Use key on");
    EXPECT_EQ(LabelOver(1), "Use key on lamp");
    // The order tells the mouse buttons apart: a left click passes the selected item first, a
    // right click the clicked one.
    EXPECT_EQ(click(1), "Key+Lamp");
    inventory.SelectItemByID(1, SelectItemMode::Use);
    EXPECT_EQ(click(1, MouseState::RightClick), "Lamp+Key");
    inventory.SelectItemByID(1, SelectItemMode::Use);
    EXPECT_EQ(click(0), "");
    EXPECT_FALSE(inventory.SelectedItem());

    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    auto& script = engine::resources.Create<ActionListAsset>();
    // The script stands third, as the icon with id 9 does. It has no actions and the test does not
    // start it, yet the sentence shows.
    KickStarter::cursorManager()->unhandledCursorInteractions = {nullptr, nullptr, &script};
    EventManager::OnInventoryInteract_Alt(inventory.GetInstance(1).get(), 9);
    EXPECT_EQ(ReadLine(), "Walk to key");
}

TEST_F(NineVerbsTest, TheVerbThatAClickWouldUseIsHighlighted)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    settings->hotspotDetection = HotspotDetection::CustomScript;
    settings->allowDefaultinteractions = true;
    AddVerb(4);
    // A copy from before the door is active, since the highlight is made by changing the button's
    // own normal colour.
    const engine::SelectableColors colors = give->colors;

    door.SetAsActive();
    Run(0.1);
    EXPECT_EQ(give->colors.normal, colors.highlighted);
    door.SetAsInactive();
    Run(0.1);
    EXPECT_EQ(give->colors.normal, colors.normal);
}

TEST_F(NineVerbsTest, WalkingIsChosenWhereItIsOffered)
{
    Add<Templates::NineVerbs::AutoWalkTo>();
    cursor.ResetSelectedCursor();
    EventManager::OnHotspotSelect(&door);
    EXPECT_EQ(cursor.GetSelectedCursorID(), -1);

    AddVerb(9);
    EventManager::OnHotspotSelect(&door);
    EXPECT_EQ(cursor.GetSelectedCursorID(), 9);
    EventManager::OnHotspotDeselect(&door);
    EXPECT_EQ(cursor.GetSelectedCursorID(), -1);

    // A cursor chosen beforehand has to survive both events: leaving the door must not reset it to
    // -1 as above.
    cursor.SetCursorFromID(4);
    EventManager::OnHotspotSelect(&door);
    EventManager::OnHotspotDeselect(&door);
    EXPECT_EQ(cursor.GetSelectedCursorID(), 4);
}
