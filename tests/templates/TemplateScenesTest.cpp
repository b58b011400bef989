/*
 * Plays whole template scenes in a headless game with scripted input, then tries example
 * components one by one on a hotspot fixture. In the scene tests Start() writes the input, loads a
 * scene and sets the clock to zero, and RunUntil() steps the game to moments on that same clock.
 * The example tests add a component, move or press the mouse and check the scripts that ran, the
 * selection or a position.
 */
#include "characters/Player.h"
#include "engine/app/Application.h"
#include "engine/audio/AudioSource.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/canvas/Label.h"
#include "engine/core/Log.h"
#include "engine/graphics/Screen.h"
#include "engine/gui/Gui.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuButton.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "templates/ClickByHoveringCursorExample.h"
#include "templates/CustomInteractionSystemExample.h"
#include "templates/FPCrouch.h"
#include "templates/WorldSpaceCursorExample.h"
#include "tests/interaction/HotspotTest.h"
#include "tests/support/TemporaryFolder.h"
#include <fstream>
#include <gtest/gtest.h>

using namespace Vel;

/// A small game with a scene for each template, played as a player does.
class TemplateScenesTest : public testing::Test
{
protected:
    const TemporaryFolder folder;
    engine::LogCapture log;
    std::unique_ptr<engine::Application> game;

    ~TemplateScenesTest() override
    {
        // Ended before the log is read, so that messages from closing down are checked too.
        game.reset();
        for (const std::string& line : log.Lines())
            EXPECT_FALSE(line.starts_with("Warning:") || line.starts_with("Error:")) << line;
    }

    /// The input is that of `velmora --input`.
    void Start(const std::string& scene, const std::string& input)
    {
        // The stream is a temporary that closes at the end of the statement, so the file is whole
        // before the game opens it.
        std::ofstream(folder.path / "input.txt") << input;
        // The old game has to go first: the assignment below would otherwise build the new one
        // while the old still lives.
        game.reset();
        // The data folder is the same for each start within a test and new for each test, which
        // lets a second game find what the first one saved.
        game = std::make_unique<engine::Application>(engine::Options{.gameFolder = "tests/data/templates",
                                                                     .dataFolder = folder.path / "data",
                                                                     .scene = scene,
                                                                     .inputScript = folder.path / "input.txt",
                                                                     .headless = true});
        ASSERT_TRUE(game->Start());
        time = 0;
    }

    /// In seconds since the start.
    void RunUntil(double end)
    {
        // The clock carries on between calls, so RunUntil(2.5) after RunUntil(2) runs half a
        // second. A moment already reached runs nothing.
        for (; time < end; time += engine::Application::fixedFrame)
            game->RunFrame(engine::Application::fixedFrame);
    }

    template <class T>
    static T& Find(const char* name)
    {
        return *engine::scenes.FindObject(name)->GetComponent<T>();
    }

private:
    double time = 0;
};

TEST_F(TemplateScenesTest, VerbsAndItemsMakeSentences)
{
    const auto sentenceAt = [this](double moment)
    {
        RunUntil(moment);
        return Find<engine::Label>("Sentence").text;
    };
    const auto story = [] { return GlobalVariables::GetStringValue(1); };
    Start("verbs", R"(
        1 move 940 210
        1.4 click 270 577       # Open
        1.6 move 940 210
        2 click 940 210
        6 move 870 630
        6.4 click 870 630       # the key
        6.8 move 940 210
        7.2 click 940 210
        9 click 120 681         # Look at
        9.4 move 1000 630
        9.8 click 1000 630      # the lamp
        10 move 300 100)");

    // The pointer rests on the door from 1 s. The verb clicked at 1.4 s takes the place of walking
    // until the interaction is over.
    EXPECT_EQ(sentenceAt(1.3), "Walk to door");
    EXPECT_EQ(sentenceAt(1.9), "Open door");
    EXPECT_EQ(sentenceAt(2.5), "Open door");
    EXPECT_GT(KickStarter::player()->GetTransform().GetPosition().x, -4);
    EXPECT_EQ(sentenceAt(5.9), "Walk to door");
    EXPECT_EQ(story(), "It is locked.");

    EXPECT_EQ(sentenceAt(6.3), "Use key");
    EXPECT_EQ(sentenceAt(7.1), "Use key on door");
    EXPECT_EQ(sentenceAt(7.5), "Use key on door");
    EXPECT_EQ(sentenceAt(8.5), "Walk to door");
    EXPECT_EQ(story(), "It opens.");

    EXPECT_EQ(sentenceAt(9.7), "Look at lamp");
    EXPECT_EQ(sentenceAt(11), "");
    EXPECT_EQ(story(), "It is out of oil.");
}

TEST_F(TemplateScenesTest, TwoThumbsWalkAndLookAround)
{
    Start("joysticks", R"(
        1 drag 180 560 180 500 2
        1.5 drag 1100 560 1160 560 1
        4 tap 640 640)");
    const engine::Transform& person = engine::scenes.FindObject("Person")->transform;
    const engine::Transform& view = engine::scenes.FindObject("MainCamera")->transform;

    // Until 1.5 s only the first drag is under way, so the person walks and the view does not turn
    // yet.
    RunUntil(1.4);
    EXPECT_GT(person.GetPosition().z, 0.1f);
    EXPECT_NEAR(view.GetForward().x, 0, 0.01f);
    RunUntil(3.5);
    EXPECT_GT(std::abs(view.GetForward().x), 0.1f);
    RunUntil(3.8);
    // The person must stand still before the tap at 4 s, so that the rise measured from here is
    // the jump's own.
    const engine::Vector3 end = person.GetPosition();
    RunUntil(3.9);
    EXPECT_NEAR(Distance(person.GetPosition(), end), 0, 0.01f);
    RunUntil(4.3);
    EXPECT_GT(person.GetPosition().y, end.y + 0.2f);
}

TEST_F(TemplateScenesTest, TheGraphicsScreenChangesTheWindow)
{
    Start("graphics", R"(
        1 tap 770 190
        1.5 tap 770 310         # the last size
        2 tap 640 650)");
    RunUntil(1);
    EXPECT_EQ(engine::Screen::GetWidth(), 1280);
    RunUntil(2.5);
    EXPECT_EQ(engine::Screen::GetWidth(), 1920);
    EXPECT_EQ(engine::Screen::GetHeight(), 1080);

    // The next time it is as the player left it.
    Start("graphics", "");
    RunUntil(0.5);
    EXPECT_EQ(engine::Screen::GetWidth(), 1920);
}

TEST_F(TemplateScenesTest, ACellarToCrouchJumpAndLandIn)
{
    // C switches between crouching and standing. The press at 11 s comes under the beam and must
    // have no effect, not even later: if the player stood up once clear of it, the press at 15.5 s
    // would bring back the crouch.
    Start("cellar", R"(
        1 key C
        2 key C
        3 key Space
        3.9 key Up 2.5
        7 key C
        7.2 key Up 3.6          # to where the beam is
        11 key C
        12 key Up 3
        15.5 key C)");
    // Before the first key, so that the height and speed taken here are those of a standing
    // player.
    RunUntil(0.9);
    const Player& player = *KickStarter::player();
    const auto& crouch = Find<Templates::FirstPersonPlayer::FPCrouch>("Person");
    const engine::Transform& eyes = engine::scenes.FindObject("Eyes")->transform;
    const float walkSpeed = player.walkSpeedScale;
    const float height = eyes.GetPosition().y;
    RunUntil(1.9);
    EXPECT_LT(eyes.GetPosition().y, height - 0.5f);
    RunUntil(2.9);
    EXPECT_NEAR(eyes.GetPosition().y, height, 0.05f);
    RunUntil(3.3);
    EXPECT_GT(eyes.GetPosition().y, height + 0.3f);

    bool hasStaggered = false, isHeard = false;
    // The stagger and the sound of landing may be brief, so they are looked for every 0.1 s, and
    // one sample that meets them is enough.
    for (double moment = 4; moment < 6.9; moment += 0.1)
    {
        RunUntil(moment);
        hasStaggered |= player.walkSpeedScale < walkSpeed / 2;
        isHeard |= Find<engine::AudioSource>("Person").IsPlaying();
    }
    EXPECT_LT(eyes.GetPosition().y, 2) << "down from the gallery";
    EXPECT_TRUE(hasStaggered);
    EXPECT_TRUE(isHeard);
    EXPECT_EQ(player.walkSpeedScale, walkSpeed);

    RunUntil(11.5);
    EXPECT_TRUE(crouch.IsCrouching()) << "the beam is too low at " << player.GetTransform().GetPosition().z;
    RunUntil(16);
    EXPECT_FALSE(crouch.IsCrouching());
}

// --- The examples ---

class ExampleComponentsTest : public HotspotTest
{
protected:
    /// In the panel of buttons, where a label is 'L', a button 'B' and the gap between its two parts '-'. The last of
    /// the rows is clicked.
    void ClickRow(std::string_view rows)
    {
        const engine::GuiSkin& skin = engine::gui.GetSkin();
        const float gap = 2 * skin.button.padding.y + 10;
        // The panel starts a fifth of the way down a 720 pixel screen. For "LB" the button's top
        // is 144 plus the padding, the spacing and the height of one label. The string needs at
        // least one row, as the last is left out of the sum.
        float top = 0.2f * 720 + skin.button.padding.y;
        for (const char row : rows.substr(0, rows.size() - 1))
            top += skin.spacing + (row == '-' ? gap : (row == 'L' ? skin.label : skin.button).Measure("A").y);

        // Rows are counted from the top but the pointer from the bottom, hence the flip. Half a
        // button's height leads to the middle of the row.
        MoveTo(100, 720 - top - skin.button.Measure("A").y / 2);
        // Moving, pressing and releasing each get a frame of their own, so the panel sees the
        // pointer arrive before the press.
        RunFrame();
        Press(engine::Control::MouseLeft);
        RunFrame();
        Release(engine::Control::MouseLeft);
        Run(0.1);
    }
};

TEST_F(ExampleComponentsTest, RestingOnAHotspotOrAButtonClicksIt)
{
    AddHotspot("Door", {3, 0});
    const auto button = std::make_shared<MenuButton>();
    button->buttonClickType = Vel_ButtonClickType::RunActionList;
    button->actionList = &MakeAsset("button");
    auto& bar = engine::resources.Create<Menu>();
    bar.title = "Bar";
    bar.elements = {button};
    KickStarter::menuManager()->menus = {&bar};
    KickStarter::playerMenus()->RebuildMenus();
    PlayerMenus::GetMenuWithName("Bar")->TurnOn();
    Add<ClickByHoveringCursorExample>();

    for (const auto& [place, script] :
         {std::pair(engine::Vector2(3, 0), "use5"), std::pair(engine::Vector2(), "button")})
    {
        // The click comes between 0.7 and 1 s of rest. The second place has its own wait: 0.7 s
        // after the move there the log is still empty.
        PointAt(place);
        Run(0.7);
        EXPECT_EQ(TakeLog(), Log());
        Run(0.3);
        EXPECT_EQ(TakeLog(), Log{script});
    }
}

TEST_F(ExampleComponentsTest, APanelOfButtonsUsesHotspotsAndItems)
{
    settings->interactionMethod = Vel_InteractionMethod::CustomScript;
    settings->hotspotDetection = HotspotDetection::CustomScript;
    settings->inventoryDisableLeft = false;
    AddHotspot("Window", {3, 0});
    Hotspot& door = AddHotspot("Door", {5, 0});
    AddLook(door);
    AddItemSlot(door, 1);
    KickStarter::inventoryManager()->GetItem(1)->lookActionList = &MakeAsset("look at item");
    Carry(0);
    Carry(1);
    Add<CustomInteractionSystemExample>();
    RunFrame();

    // Each string spells the panel as it stands at that moment. With no active hotspot the first
    // part is "LB"; with the door active it is "LBLBBB", whose last three buttons drop the
    // hotspot, use it and look at it. The item's part after the gap is alike, with one more button
    // that uses the item on the door.
    ClickRow("LB");
    EXPECT_EQ(interaction.GetActiveHotspot(), &door);
    ClickRow("LBLBB");
    ClickRow("LBLBBB");
    EXPECT_EQ(TakeLog(), (Log{"use5", "look"}));

    ClickRow("LBLBBB-LB");
    ASSERT_TRUE(inventory.SelectedItem());
    EXPECT_EQ(inventory.SelectedItem()->id, 1);
    ClickRow("LBLBBB-LBLBBBB");
    EXPECT_EQ(TakeLog(), Log{"item1"});

    // Selected again by id, so the item's buttons are there whatever the last click did to the
    // selection.
    inventory.SelectItemByID(1, SelectItemMode::Use);
    ClickRow("LBLBBB-LBLBBB");
    EXPECT_EQ(TakeLog(), Log{"look at item"});

    inventory.SelectItemByID(1, SelectItemMode::Use);
    ClickRow("LBLBBB-LBLB");
    EXPECT_FALSE(inventory.SelectedItem());
    ClickRow("LBLB");
    EXPECT_FALSE(interaction.GetActiveHotspot());
}

TEST_F(ExampleComponentsTest, UseRunsTheScriptOfTheSelectedItem)
{
    settings->interactionMethod = Vel_InteractionMethod::CustomScript;
    settings->inventoryDisableLeft = false;
    Carry(1)->invItem->useActionList = &MakeAsset("use");
    Add<CustomInteractionSystemExample>().SetNextInventoryItem();
    RunFrame();
    // No hotspot is active, so the first part is just "LB" and the item's part follows the gap.
    ClickRow("LB-LBLBB");
    EXPECT_EQ(TakeLog(), Log{"use"});
}

TEST_F(ExampleComponentsTest, ACursorInTheWorldLiesOnWhatItPointsAt)
{
    engine::Camera& camera = *KickStarter::CameraMain();
    camera.isOrthographic = false;
    camera.GetTransform().SetPosition({0, 0, -10});
    // The box is centred on the origin and 2 deep, so its face towards the camera lies at z = -1,
    // where the spot is.
    Add<engine::BoxCollider3D>("Wall").size = {20, 20, 2};
    for (const bool useVelCursor : {true, false})
    {
        auto& cursor = Add<WorldSpaceCursorExample>();
        cursor.collisionLayer = engine::Layers::MaskOf(0);
        cursor.useVelCursor = useVelCursor;
        // There and back: the spot becomes a pixel, and from a pointer on that pixel the cursor
        // has to find the spot again.
        const engine::Vector3 spot(2, 1, -1), pixel = camera.WorldToScreen(spot);
        MoveTo(pixel.x, pixel.y);
        Run(0.1);
        EXPECT_LT(Distance(cursor.GetTransform().GetPosition(), spot), 0.05f) << useVelCursor;
        EXPECT_LT(Distance(input.GetMousePosition(), engine::Vector2(pixel)), 1) << useVelCursor;
        // Destroyed at once, so that the next round does not run with two cursors.
        engine::DestroyNow(&cursor.Owner());
    }
}
