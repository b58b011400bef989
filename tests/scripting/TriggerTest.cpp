/*
 * Checks when a Vel_Trigger runs its script: by position or by contact, on entering or leaving,
 * and in which states of the game. The fixture has a trigger at the origin and a walker. MoveTo
 * puts the walker somewhere and runs frames so that the trigger can notice, and TakeFired tells
 * how many steps were logged since it was last asked. Some tests call Interact or IsObjectCorrect
 * directly instead, without moving anything.
 */
#include "characters/Player.h"
#include "engine/bodies/Body2D.h"
#include "engine/shapes/BoxCollider.h"
#include "kernel/StateHandler.h"
#include "scripting/ActionListAsset.h"
#include "scripting/SetTriggerParameters.h"
#include "scripting/Vel_Trigger.h"
#include "tests/support/TestStep.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class TriggerTest : public FrameworkTest
{
protected:
    engine::SceneObject& walker = AddObject("Walker");
    Vel_Trigger& trigger = AddTrigger();

    /// A square of one unit about the origin. A script that waits keeps it busy.
    static Vel_Trigger& AddTrigger(float wait = 0)
    {
        engine::SceneObject& object = AddObject("Trigger");
        object.AddComponent<engine::BoxCollider>().isTrigger = true;
        auto& trigger = object.AddComponent<Vel_Trigger>();
        trigger.actionListType = ActionListType::RunInBackground;
        trigger.actions = {std::make_shared<TestStep>("fired", wait)};
        TestStep::log.clear();
        return trigger;
    }

    void WatchWalker()
    {
        trigger.detectionMethod = TriggerDetectionMethod::TransformPosition;
        trigger.AddObjectToDetect(&walker);
        trigger.TurnOn();
    }

    void MoveTo(float x)
    {
        // The walker jumps there without passing what lies between. The square reaches from -0.5
        // to 0.5, so 5 is outside, while 0 and 0.2 are inside.
        walker.transform.SetPosition({x, 0, 0});
        Run(0.1);
    }

    static std::size_t TakeFired() { return std::exchange(TestStep::log, {}).size(); }
};

TEST_F(TriggerTest, FiresByPositionOnEnteringOrLeaving)
{
    // Outside before the watching starts, so that the move to 0 is an entry. The move to 0.2 stays
    // inside and is no second one.
    MoveTo(5);
    WatchWalker();
    MoveTo(0);
    MoveTo(0.2f);
    EXPECT_EQ(TakeFired(), 1u);
    MoveTo(5);
    EXPECT_EQ(TakeFired(), 0u);

    trigger.triggerType = 2;
    MoveTo(0);
    EXPECT_EQ(TakeFired(), 0u);
    MoveTo(5);
    EXPECT_EQ(TakeFired(), 1u);

    // To be turned off is no way of leaving.
    MoveTo(0);
    trigger.TurnOff();
    Run(0.1);
    // No frame runs between this and the move, so the trigger doesn't see the walker inside after
    // it is on again, and there is nothing to leave.
    trigger.TurnOn();
    MoveTo(5);
    EXPECT_EQ(TakeFired(), 0u);
}

TEST_F(TriggerTest, FiresByContactWithWhatItDetects)
{
    walker.tag = "Cat";
    walker.AddComponent<engine::BoxCollider>();
    walker.AddComponent<engine::Body2D>();
    // Moves the walker out, drops what that logged, and moves it in again. True means exactly one
    // firing, so two would count as a failure as well.
    const auto firesWith = [&](TriggerDetects detects, std::string names = {})
    {
        trigger.detects = detects;
        trigger.detectComponent = std::move(names);
        MoveTo(5);
        TakeFired();
        MoveTo(0);
        return TakeFired() == 1;
    };
    EXPECT_TRUE(firesWith(TriggerDetects::AnyObject));
    // Names are parted by semicolons. The empty one in the middle does no harm, and the one at the
    // end of the next list matches nothing.
    EXPECT_TRUE(firesWith(TriggerDetects::AnyObjectWithTag, "Dog;;Cat"));
    EXPECT_FALSE(firesWith(TriggerDetects::AnyObjectWithTag, "Dog;"));
    EXPECT_TRUE(firesWith(TriggerDetects::AnyObjectWithComponent, "Nothing;Body2D"));
    EXPECT_FALSE(firesWith(TriggerDetects::AnyObjectWithComponent, "Player"));
    EXPECT_FALSE(firesWith(TriggerDetects::SetObject));
    EXPECT_FALSE(firesWith(TriggerDetects::Player));

    trigger.obToDetect = &walker;
    EXPECT_TRUE(firesWith(TriggerDetects::SetObject));

    // To be turned off or hidden is no way of leaving.
    trigger.triggerType = 2;
    // The walker still stands at 0 from the last check. Going off and on around it must not fire,
    // yet the real move to 5 afterwards must, so the trigger has to find the walker again.
    trigger.TurnOff();
    Run(0.1);
    trigger.TurnOn();
    Run(0.1);
    trigger.Owner().SetActive(false);
    Run(0.1);
    trigger.Owner().SetActive(true);
    Run(0.1);
    EXPECT_EQ(TakeFired(), 0u);
    MoveTo(5);
    EXPECT_EQ(TakeFired(), 1u);
}

TEST_F(TriggerTest, ReactsOnlyWhenItMay)
{
    EXPECT_FALSE(trigger.IsObjectCorrect(nullptr));
    trigger.detects = TriggerDetects::AnyObject;
    EXPECT_TRUE(trigger.IsObjectCorrect(&walker));

    StateHandler& state = *KickStarter::stateHandler();
    state.SetTriggerSystem(false);
    EXPECT_FALSE(trigger.IsObjectCorrect(&walker));
    state.SetTriggerSystem(true);

    // Cutscene mode rules the trigger out at first, as it starts out reacting during gameplay
    // alone. A pause, further down, does so even when it reacts in both.
    state.SetEnforceCutsceneMode(true);
    EXPECT_FALSE(trigger.IsObjectCorrect(&walker));
    trigger.triggerReacts = TriggerReacts::OnlyDuringCutscenes;
    EXPECT_TRUE(trigger.IsObjectCorrect(&walker));
    state.SetEnforceCutsceneMode(false);
    EXPECT_FALSE(trigger.IsObjectCorrect(&walker));

    trigger.triggerReacts = TriggerReacts::DuringCutscenesAndGameplay;
    EXPECT_TRUE(trigger.IsObjectCorrect(&walker));
    state.SetEnforcePauseMode(true);
    EXPECT_FALSE(trigger.IsObjectCorrect(&walker));
}

TEST_F(TriggerTest, FiresAgainOnlyWhereItMayInterruptItself)
{
    Vel_Trigger& busy = AddTrigger(5);
    busy.canInterruptSelf = false;
    busy.Interact();
    // The first run still waits out its 5 seconds, so this call finds the script busy and starts
    // nothing.
    busy.Interact();
    EXPECT_EQ(TakeFired(), 1u);
    busy.canInterruptSelf = true;
    busy.Interact();
    EXPECT_EQ(TakeFired(), 1u);
}

TEST_F(TriggerTest, ItsScriptMaySwitchItOff)
{
    const auto turnOff = std::make_shared<TestStep>("off");
    turnOff->onRun = [&] { trigger.TurnOff(); };
    trigger.actions = {turnOff};
    WatchWalker();
    MoveTo(0);
    // The walker hasn't left, but being turned off made the trigger forget it, so it fires a
    // second time.
    trigger.TurnOn();
    MoveTo(0);
    EXPECT_EQ(TakeFired(), 2u);
}

TEST_F(TriggerTest, PassesTheObjectAndOtherValuesToItsAsset)
{
    auto& asset = engine::resources.Create<ActionListAsset>("Asset");
    asset.actions = trigger.actions;
    asset.useParameters = true;
    asset.parameters = {std::make_shared<ActionParameter>(0), std::make_shared<ActionParameter>(1)};
    asset.parameters[1]->parameterType = ParameterType::Integer;

    engine::SceneObject& object = AddObject("With asset");
    // Hidden while its parts are added and filled in, and shown when their values are in place.
    object.SetActive(false);
    object.AddComponent<engine::BoxCollider>();
    auto& withAsset = object.AddComponent<Vel_Trigger>();
    withAsset.source = ActionListSource::AssetFile;
    withAsset.assetFile = &asset;
    withAsset.sceneObjectParameterID = 0;
    auto& setter = object.AddComponent<SetTriggerParameters>();
    setter.initialGUIData.fromParameters = {std::make_shared<ActionParameter>(0), std::make_shared<ActionParameter>(1)};
    // The setter offers the trigger's own object for parameter 0, but the walker is expected there
    // in the end: what is passed to Interact wins.
    setter.initialGUIData.fromParameters[0]->sceneObject = &object;
    setter.initialGUIData.fromParameters[1]->intValue = 7;
    object.SetActive(true);

    withAsset.Interact(&walker);
    EXPECT_EQ(asset.GetParameter(0)->sceneObject, &walker);
    EXPECT_EQ(asset.GetParameter(1)->intValue, 7);
}
