/*
 * Checks the steps that switch, rename, run and query hotspots, using a door that is made anew for
 * every test. A step is put into a cutscene and run as the game would run it, after which the test
 * looks at the hotspot, the log of steps or the captured messages. Check steps give their answer
 * through the path the list takes, which IsTrue turns into a bool. Log entries pile up until
 * TakeLog is called, so a test has to read them before it asks the next question.
 */
#include "actions/hotspot/ActionHotspotCheckSelected.h"
#include "actions/hotspot/ActionHotspotEnable.h"
#include "actions/hotspot/ActionInteraction.h"
#include "actions/hotspot/ActionInteractionCheck.h"
#include "actions/hotspot/ActionInteractionRun.h"
#include "actions/hotspot/ActionRename.h"
#include "scripting/Cutscene.h"
#include "tests/interaction/HotspotTest.h"

using namespace Vel;

class HotspotStepsTest : public HotspotTest
{
protected:
    Hotspot& door = AddHotspot("Door", {}, {5, 3});

    // Adds a new cutscene on each call, so one test can run as many lists as it likes. The frame
    // at the end lets the effects settle before the test looks at them.
    void RunSteps(std::vector<std::shared_ptr<Action>> steps)
    {
        auto& list = Add<Cutscene>("List");
        list.actions = std::move(steps);
        list.Interact();
        RunFrame();
    }

    // Puts a logging step behind the check, which is reached only if the condition holds. An entry
    // left over from earlier would also count as true, so the log must be empty beforehand.
    bool IsTrue(const std::shared_ptr<ActionCheck>& check)
    {
        RunSteps({check, std::make_shared<TestStep>("yes")});
        return !TakeLog().empty();
    }
};

TEST_F(HotspotStepsTest, TurnsHotspotsOnAndOffWithThoseBelow)
{
    Hotspot& handle = AddHotspot("Handle");
    handle.Owner().SetParent(&door.Owner());

    const auto off = ActionHotspotEnable::CreateNew(&door, ChangeType::Disable);
    RunSteps({off});
    EXPECT_FALSE(door.IsOn());
    EXPECT_TRUE(handle.IsOn());

    // The same step runs again with the door already off, so the change to the handle can come
    // only from this setting.
    off->affectChildren = true;
    RunSteps({off});
    EXPECT_FALSE(handle.IsOn());

    const auto on = ActionHotspotEnable::CreateNew(&door, ChangeType::Enable);
    on->affectChildren = true;
    RunSteps({on});
    EXPECT_TRUE(door.IsOn() && handle.IsOn());
}

TEST_F(HotspotStepsTest, RenamesButNotToNothing)
{
    RunSteps({ActionRename::CreateNew(&door, "Gate")});
    EXPECT_EQ(door.GetName(0), "Gate");
    // An empty name and a missing hotspot are both passed over. They share one list, so the first
    // must not keep the second from running.
    RunSteps({ActionRename::CreateNew(&door, ""), ActionRename::CreateNew(nullptr, "Wall")});
    EXPECT_EQ(door.GetName(0), "Gate");
}

TEST_F(HotspotStepsTest, ChangesAndChecksSingleInteractions)
{
    AddLook(door);
    const auto isOn = [&](InteractionType type, int index)
    { return IsTrue(ActionInteractionCheck::CreateNew(&door, type, index)); };

    // Only the second Use interaction is switched off. The first is checked as well, to show that
    // the index is respected.
    RunSteps({ActionInteraction::CreateNew(&door, ChangeType::Disable, InteractionType::Use, 1),
              ActionInteraction::CreateNew(&door, ChangeType::Disable, InteractionType::Examine)});
    EXPECT_TRUE(isOn(InteractionType::Use, 0));
    EXPECT_FALSE(isOn(InteractionType::Use, 1));
    EXPECT_FALSE(isOn(InteractionType::Examine, 0));

    engine::LogCapture log;
    RunSteps({ActionInteraction::CreateNew(&door, ChangeType::Disable, InteractionType::Use, 3)});
    EXPECT_TRUE(log.Contains("Cannot change Hotspot Door's Use interaction 3 because it doesn't exist!"));
    // A missing button counts as not being on and is reported, so the answer false alone doesn't
    // tell the two cases apart.
    EXPECT_FALSE(isOn(InteractionType::Inventory, -1));
    EXPECT_TRUE(log.Contains("Cannot check Hotspot Door's Inventory button -1 because it doesn't exist!"));
}

TEST_F(HotspotStepsTest, RunsAnInteractionWithOrWithoutTheItem)
{
    AddPlayer({5, 0});
    Button& key = AddItemSlot(door, 1);
    key.playerAction = PlayerAction::WalkTo;

    const auto useKey = ActionInteractionRun::CreateNew(&door, InteractionType::Inventory, 0);
    useKey->requireItemHeld = true;
    // Leaves out the walk that the button asks for, but for this run alone: the button must still
    // say WalkTo afterwards.
    useKey->ignorePlayerAction = true;
    RunSteps({useKey});
    EXPECT_EQ(TakeLog(), Log());

    Carry(1);
    RunSteps({useKey});
    EXPECT_EQ(TakeLog(), Log{"item1"});
    EXPECT_EQ(key.playerAction, PlayerAction::WalkTo);

    RunSteps({ActionInteractionRun::CreateNew(&door, InteractionType::Use, 1)});
    EXPECT_EQ(TakeLog(), Log{"use3"});
}

TEST_F(HotspotStepsTest, TellsWhichHotspotIsSelected)
{
    const auto isDoor = ActionHotspotCheckSelected::CreateNew_SpecificHotspot(&door);
    // With true the check looks at the hotspot selected last, so it still holds after the pointer
    // has left the door for an empty spot.
    const auto wasDoor = ActionHotspotCheckSelected::CreateNew_SpecificHotspot(&door, true);
    const auto isNone = ActionHotspotCheckSelected::CreateNew_NoneSelected();
    EXPECT_FALSE(IsTrue(isDoor));
    EXPECT_TRUE(IsTrue(isNone));

    PointAt({0, 0});
    EXPECT_TRUE(IsTrue(isDoor));
    EXPECT_FALSE(IsTrue(isNone));

    PointAt({3, 3});
    EXPECT_FALSE(IsTrue(isDoor));
    EXPECT_TRUE(IsTrue(wasDoor));
}
