/*
 * Checks the small helpers that the game adds to its scenes: singletons, object pools, hotspots,
 * menus, cutscenes and the behaviours and events of animations. The tests build a few objects in
 * code or load a short scene from JSON, then drive the helpers by frames, by direct calls or by
 * messages sent by name, as scripts do. Results show in the game's global variables, the menus,
 * the log or the objects themselves. UseVariables has to come before anything that looks a
 * variable up, and the idle timers are static, so tests that depend on them set them first.
 */
#include "camera/Parallax2D.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "game/services/GenericSingleton.h"
#include "game/services/animation/AnimationSpriteFader.h"
#include "game/services/animation/BuereaucratAnimatorEventSender.h"
#include "game/services/animation/CabelStationCityAnimatorEventSender.h"
#include "game/services/animation/IceCreamAnimatorEventSender.h"
#include "game/services/animation/ParallaxController.h"
#include "game/services/animation/PlayerAnimatorController.h"
#include "game/services/animation/StartBreathController.h"
#include "game/services/animation/StreetFoodAnimatorEventSender.h"
#include "game/services/animation/yardkeeper_swipe_idle1_soundcontroller.h"
#include "game/services/scene/AutoDisableSingleHotspots.h"
#include "game/services/scene/CutsceneController.h"
#include "game/services/scene/DisableInGameMenu.h"
#include "game/services/scene/GameplayStateChecker.h"
#include "game/services/scene/InventoryLocker.h"
#include "game/services/scene/InventoryShowController.h"
#include "game/services/scene/MovementController.h"
#include "game/services/scene/PathController.h"
#include "game/services/scene/PlayerStopMove.h"
#include "game/services/scene/SceneController.h"
#include "game/services/utility/ObjectPool.h"
#include "game/services/utility/OnScreenDebugConsole.h"
#include "game/services/utility/PooledObject.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "navigation/Marker.h"
#include "navigation/Paths.h"
#include "tests/interaction/HotspotTest.h"
#include "tests/scripting/VariablesTest.h"
#include "tests/support/WriteSound.h"

// --- One of its kind ---

class SingletonTest : public SceneTest
{
protected:
    using Console = Systems::Reporting::OnScreenDebugConsole;
};

// Follows one singleton through its life: made on demand, kept when a second one turns up, and
// replaced by a placed one after it was destroyed.
TEST_F(SingletonTest, IsFoundOrMadeAndStaysAlone)
{
    // Nothing of this class exists yet, so Instance makes an object and names it after the class.
    Console& made = Console::Instance();
    EXPECT_EQ(made.GetName(), "OnScreenDebugConsole");
    EXPECT_EQ(&Console::Instance(), &made);

    // Held by a Ref, which turns false when its component is destroyed. A plain reference could
    // not be asked afterwards.
    engine::Ref<Console> second = &Add<Console>();
    RunFrame();
    EXPECT_FALSE(second);
    EXPECT_EQ(&Console::Instance(), &made);

    // Removed at once, so that the next one placed is alone and must not be taken for a surplus
    // copy.
    engine::DestroyNow(&made.Owner());
    Console& placed = Add<Console>("Placed");
    RunFrame();
    EXPECT_EQ(&Console::Instance(), &placed);
}

// The finder stands before the console in the scene, so it asks for the instance before the
// console has started. When the console then starts, it finds itself already registered and must
// not remove itself as a second one.
TEST_F(SingletonTest, OneThatIsFoundBeforeItsOwnStartSurvives)
{
    WriteFile("scenes/Second.json", R"({"objects": [
        {"name": "First", "components": [{"type": "ConsoleFinder"}]},
        {"name": "Console", "components": [{"type": "OnScreenDebugConsole"}]}]})");
    ASSERT_TRUE(engine::scenes.Load("Second"));
    RunFrame();
    // The name tells the two apart: one that was made on demand would be called
    // "OnScreenDebugConsole".
    EXPECT_EQ(Console::Instance().GetName(), "Console");
}

// Asks for the singleton as soon as it is created itself, which is the early moment the test above
// needs.
class ConsoleFinder : public engine::Component
{
    REFLECT(ConsoleFinder, engine::Component)

protected:
    void OnCreated() override { Systems::Reporting::OnScreenDebugConsole::Instance(); }
};

// Lets a scene file name this component by its "type". The test uses it only in that way, so the
// class can stand below it.
REGISTER_TYPE(ConsoleFinder)

TEST_F(SceneTest, APoolLendsTheFirstIdleCopy)
{
    using Systems::Pool::ObjectPool;
    // The pool copies this object. Model and size are set before the first frame, so the pool
    // starts with a single copy.
    engine::SceneObject& model = AddObject("Mark");
    auto& pool = Add<ObjectPool>("Pool");
    pool.poolledObject = &model;
    pool.poolSize = 1;
    RunFrame();

    engine::SceneObject& borrower = AddObject("Borrower");
    // The flag says whether the copy is active when it is handed out. The borrower becomes its
    // parent.
    auto* first = pool.GetPooledObject(&borrower, true);
    auto* second = pool.GetPooledObject(&borrower, false); // the pool grows
    EXPECT_NE(first, second);
    EXPECT_TRUE(first->Owner().IsActive());
    EXPECT_FALSE(second->Owner().IsActive());
    EXPECT_EQ(first->Owner().GetParent(), &borrower);

    // A pool takes back only what it has lent itself, so the copy stays picked.
    Add<ObjectPool>("Other").ReturnPooledObjectToPool(first);
    EXPECT_TRUE(first->IsPicked);
    // The copy knows its own pool. It goes back beneath it, is idle again and is therefore the
    // next one lent.
    first->ReturnToPool();
    EXPECT_EQ(first->Owner().GetParent(), &pool.Owner());
    EXPECT_EQ(pool.GetPooledObject(&borrower, true), first);

    // The pool may still remember copies that are gone now. It must pass over them and provide a
    // living one, here even without a borrower.
    engine::DestroyNow(&borrower); // with what it borrowed
    EXPECT_TRUE(pool.GetPooledObject(nullptr, true));
}

// --- What the game adds to its scenes ---

class SceneHelpersTest : public HotspotTest
{
protected:
    /// The game's global variables: flags, but for those whose names speak of a type or a direction.
    static void UseVariables(const std::vector<std::string>& labels)
    {
        auto& variables = Vel::KickStarter::variablesManager()->vars;
        for (const std::string& label : labels)
        {
            auto& variable = *variables.emplace_back(std::make_shared<Vel::GVar>());
            // Counted after the variable was added, so the ids start at 1. A test that looks
            // variables up by number depends on this.
            variable.id = static_cast<int>(variables.size());
            variable.label = label;
            // Anything else stays a flag. Names such as "Player-Animation Type" hold a number, so
            // they become a choice of five entries.
            if (!label.ends_with("Type") && !label.ends_with("Direction")) continue;
            variable.type = Vel::VariableType::PopUp;
            variable.popUps = {"A", "B", "C", "D", "E"};
        }
        // Comes last, when ids, labels and types are complete.
        Vel::KickStarter::runtimeVariables()->TransferFromManager();
    }

    // The label must have been given to UseVariables before, as the result is not checked for
    // null.
    static Vel::GVar& Variable(const std::string& label) { return *Vel::GlobalVariables::GetVariable(label); }
};

// The helper sits on the door and also rules the hotspots beneath it. It must give back only what
// it took: a hotspot that was off before, or was turned off meanwhile, stays off.
TEST_F(SceneHelpersTest, HotspotsAreOffOnlyWhileAnItemIsHeld)
{
    Vel::Hotspot& door = AddHotspot("Door");
    Vel::Hotspot& handle = AddHotspot("Handle");
    Vel::Hotspot& lock = AddHotspot("Lock");
    handle.Owner().SetParent(&door.Owner());
    lock.Owner().SetParent(&door.Owner());
    // Off before the helper exists, so it must remain off in all the checks below.
    lock.TurnOff();
    auto& helper = door.Owner().AddComponent<AutoDisableSingleHotspots>();
    const auto whichAreOn = [&] { return std::array{door.IsOn(), handle.IsOn(), lock.IsOn()}; };

    const auto item = Carry(1);
    item->Select();
    // The extra parentheses keep the macro from splitting its arguments at the commas between the
    // braces.
    EXPECT_EQ(whichAreOn(), (std::array{false, false, false}));
    inventory.SetNull();
    EXPECT_EQ(whichAreOn(), (std::array{true, true, false}));

    item->Select();
    // Turning the helper off while the item is still held must give the hotspots back, or they
    // would stay off for good.
    helper.SetEnabled(false);
    EXPECT_EQ(whichAreOn(), (std::array{true, true, false}));

    // What a script turns off meanwhile stays off.
    helper.SetEnabled(true);
    // The helper has already turned the handle off here. The call in the next line changes nothing
    // to be seen, yet it must be remembered when the item is put away.
    item->Select();
    handle.TurnOff();
    inventory.SetNull();
    EXPECT_EQ(whichAreOn(), (std::array{true, false, false}));
}

TEST_F(SceneHelpersTest, VariablesTellOfTheGame)
{
    UseVariables({"Blocked", "InMarker"});
    const Vel::GVar& isBlocked = Variable("Blocked");
    const Vel::GVar& isInMarker = Variable("InMarker");

    // The variable's name comes from the scene's data, as it would in the game.
    WriteScene("Second", R"({"name": "Checker", "components": [
        {"type": "GameplayStateChecker", "_gameplayStateVariableName": "Blocked"}]})");
    OpenScene("Second");
    EXPECT_FALSE(isBlocked.BooleanValue());
    Vel::KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    RunFrame();
    EXPECT_TRUE(isBlocked.BooleanValue());

    // With a radius of 1, a player at a distance of exactly 1 still counts as inside, and 1.1 is
    // outside.
    Vel::Player& player = AddPlayer({1, 0});
    auto& place = Add<MovementController>();
    place.customMarker = &Add<Vel::Marker>();
    place.activeRadius = 1;
    place.CheckPlayerInMarker();
    EXPECT_TRUE(isInMarker.BooleanValue());
    player.GetTransform().SetPosition({1.1f, 0});
    place.CheckPlayerInMarker();
    EXPECT_FALSE(isInMarker.BooleanValue());

    // Made just here, so that it holds nothing from the steps before. The list of markers is
    // empty, so the number 0 must be told instead of read.
    engine::LogCapture log;
    place.CheckPlayerInMarkerList(0);
    EXPECT_TRUE(log.Contains("has no marker 0"));
}

// The end of a cutscene does not simply allow saving again. It goes by the variable, which says
// whether saving was allowed in this place.
TEST_F(SceneHelpersTest, SavingIsAllowedAgainAfterACutsceneWhereItWas)
{
    UseVariables({"Is Save Enable?"});
    const Vel::PlayerMenus& menus = *Vel::KickStarter::playerMenus();
    auto& cutscene = Add<CutsceneController>();
    cutscene.CutsceneOn();
    EXPECT_TRUE(Vel::KickStarter::stateHandler()->IsInCutscene());
    EXPECT_TRUE(menus.PreventSaving());
    cutscene.CutsceneOff();
    EXPECT_FALSE(Vel::KickStarter::stateHandler()->IsInCutscene());
    EXPECT_TRUE(menus.PreventSaving());
    // The variable alone changes nothing; it is read when CutsceneOff is called again.
    Variable("Is Save Enable?").SetBooleanValue(true);
    cutscene.CutsceneOff();
    EXPECT_FALSE(menus.PreventSaving());
}

// The first call turns the path to its reverse, and each further call switches to the other
// direction.
TEST_F(SceneHelpersTest, APathIsWalkedBackFirst)
{
    auto& path = Add<Vel::Paths>();
    auto& controller = path.Owner().AddComponent<PathController>();
    RunFrame();
    for (const auto type :
         {Vel::Vel_PathType::ReverseOnly, Vel::Vel_PathType::ForwardOnly, Vel::Vel_PathType::ReverseOnly})
    {
        controller.ChangePathDirection();
        EXPECT_EQ(path.pathType, type);
    }
}

// A layer follows the player if its list of places is empty or contains the place in question. One
// controller's call also reaches the layers of the others: that of the second layer is not called
// here, yet its layer follows.
TEST_F(SceneHelpersTest, LayersFollowThePlayerWhereTheyBelong)
{
    // Hands out pointers to both components, since the checks look at the layer while the calls go
    // to its controller.
    const auto addLayer = [](int place, std::vector<int> places)
    {
        auto& layer = Add<Vel::Parallax2D>();
        auto& controller = layer.Owner().AddComponent<ParallaxController>();
        controller.sceneNumber = place;
        controller.sceneArray = std::move(places);
        return std::pair(&layer, &controller);
    };
    const auto [everywhere, first] = addLayer(1, {});
    const auto [here, second] = addLayer(2, {1, 2});
    const auto [elsewhere, third] = addLayer(3, {3});
    engine::SceneObject& player = AddPlayer().Owner();
    RunFrame();

    third->SetTransform(true);
    first->SetTransform(true);
    EXPECT_EQ(everywhere->transformToReactTo, &player.transform);
    EXPECT_EQ(here->transformToReactTo, &player.transform);
    EXPECT_FALSE(elsewhere->transformToReactTo);

    engine::DestroyNow(&here->Owner());
    second->SetTransform(false);
    EXPECT_FALSE(everywhere->transformToReactTo);
}

TEST_F(SceneHelpersTest, ALockedInventoryStaysUntilItIsReleased)
{
    auto& menu = engine::resources.Create<Vel::Menu>();
    menu.title = "Inventory";
    menu.positionType = Vel::Vel_PositionType::Aligned;
    menu.alignment = engine::TextAnchor::TopLeft;
    Vel::KickStarter::menuManager()->menus = {&menu};
    // The menus of the running game are built from the manager's list, so this has to follow the
    // assignment.
    Vel::KickStarter::playerMenus()->RebuildMenus();
    Add<InventoryShowController>();
    auto& locker = Add<InventoryLocker>();
    // Moves the pointer, then gives the controller and the menu 0.2 seconds to respond before it
    // looks.
    const auto isShownAt = [&](float x, float y)
    {
        MoveTo(x, y);
        Run(0.2);
        return Vel::PlayerMenus::GetMenuWithName("Inventory")->IsOn();
    };
    // These calls show that the menu normally goes when the pointer leaves it. Without that, its
    // staying while locked would prove nothing.
    EXPECT_TRUE(isShownAt(5, 715));
    EXPECT_FALSE(isShownAt(900, 100));
    EXPECT_TRUE(isShownAt(5, 715));
    // Locked while the pointer is over the menu, so it is shown at that moment and has to stay so.
    locker.Lock();
    EXPECT_TRUE(isShownAt(900, 100));
    locker.Release();
    EXPECT_FALSE(isShownAt(900, 100));
}

TEST_F(SceneHelpersTest, MenusChangeOverWhileAnItemIsHeld)
{
    // As many as are needed for the ids 56 and 57 to exist. They are looked up by number, so the
    // labels may all be the same.
    UseVariables(std::vector<std::string>(57, "Flag"));
    for (const char* title : {"InGame", "CloseInvButton", "InventoryButton"})
    {
        auto& menu = engine::resources.Create<Vel::Menu>();
        menu.title = title;
        Vel::KickStarter::menuManager()->menus.emplace_back(&menu);
    }
    Vel::KickStarter::playerMenus()->RebuildMenus();
    // Puts the whole state into one text: the titles of the menus that are on, then the ids that
    // are true, each with a space behind it. Comparing it also catches a menu that should not have
    // changed.
    const auto whatIsOn = [this]
    {
        Run(0.1);
        std::string on;
        for (const Vel::Menu* menu : Vel::PlayerMenus::GetMenus())
            on += menu->IsOn() ? menu->title + " " : "";
        for (const int id : {56, 57})
            on += Vel::GlobalVariables::GetVariable(id)->BooleanValue() ? std::to_string(id) + " " : "";
        return on;
    };
    // The message is matched by the method's name, so its spelling has to stay as it is there.
    Add<DisableInGameMenu>().Owner().SendMessage("AddInvSelItteraction");
    Vel::PlayerMenus::GetMenuWithName("CloseInvButton")->TurnOn();
    Vel::PlayerMenus::GetMenuWithName("InventoryButton")->TurnOn();
    EXPECT_EQ(whatIsOn(), "CloseInvButton InventoryButton ");

    Carry(1)->Select();
    EXPECT_EQ(whatIsOn(), "InGame 56 57 ");
    inventory.SetNull();
    // Not simply the state from before: the close button returns, the inventory button stays off,
    // and 56 remains true while 57 does not.
    EXPECT_EQ(whatIsOn(), "InGame CloseInvButton 56 ");
}

TEST_F(SceneHelpersTest, MessagesLetTheSmallHelpersAct)
{
    const engine::LogCapture log;
    UseVariables({"May hide"});
    WriteScene("Second", R"(
        {"name": "Switch", "components": [{"type": "ObjectActivitySwitcher"}], "children": [{"name": "Door"}]},
        {"name": "Can", "components": [{"type": "BlueCanHideEventCaller", "_blueCanHideGVarName": "May hide"}]},
        {"name": "Saver", "components": [{"type": "BackgroundActionListStarter", "actionList": "Save"}]},
        {"name": "Save", "components": [{"type": "Cutscene", "actions": [{"type": "TestStep", "name": "save"}]}]})");
    OpenScene("Second");
    const engine::SceneObject& door = *engine::scenes.FindObject("Door");

    // isDone is asked both before and after the message. It is a std::function because some of the
    // lambdas capture the door.
    struct Case
    {
        const char* object;
        const char* message;
        std::function<bool()> isDone;
    };
    // The order matters. The door starts active, and "TurnOn" can only show an effect because
    // "TurnOff" came before it.
    const Case cases[] = {
        {"Switch", "TurnOff", [&] { return !door.IsActive(); }},
        {"Switch", "TurnOn", [&] { return door.IsActive(); }},
        {"Can", "BlueCanHide", [] { return Variable("May hide").BooleanValue(); }},
        {"Saver", "RunActionListBackground", [] { return TakeLog() == Log{"save"}; }},
    };
    for (const Case& test : cases)
    {
        // Without this check a result that was there from the beginning would pass. No frame runs
        // before the second check, so the message has to act at once.
        EXPECT_FALSE(test.isDone()) << test.message;
        engine::scenes.FindObject(test.object)->SendMessage(test.message);
        EXPECT_TRUE(test.isDone()) << test.message;
    }
}

TEST_F(SceneHelpersTest, AnotherSceneOpensAndItsStarterRunsUnasked)
{
    WriteScene("Third", R"(
        {"name": "Starter", "components": [{"type": "ActionListEngineStarter", "actionList": "Greeting"}]},
        {"name": "Greeting", "components": [{"type": "Cutscene", "actions": [{"type": "TestStep", "name": "hello"}]}]})");
    // Nothing is sent to the starter in the new scene. That "hello" is logged shows that it ran
    // its list by itself.
    Add<SceneController>().Owner().SendMessage("SwitchScene", 2);
    Run(0.1);
    EXPECT_TRUE(engine::scenes.FindObject("Starter"));
    EXPECT_EQ(TakeLog(), Log{"hello"});
}

TEST_F(SceneHelpersTest, ThePlayerIsStoppedOnTheWay)
{
    Vel::Player& player = AddPlayer();
    player.MoveToPoint({10, 0});
    Run(0.5);
    const float reached = player.GetTransform().GetPosition().x;
    // Makes sure the player was really walking, and further than the 0.3 allowed below. Otherwise
    // one who never set out would pass as stopped.
    EXPECT_GT(reached, 0.3f);
    Add<PlayerStopMove>().Owner().SendMessage("StopMove");
    // A full second more would carry a walking player well past the tolerance, as the goal is 10
    // away.
    Run(1);
    EXPECT_NEAR(player.GetTransform().GetPosition().x, reached, 0.3f);
    EXPECT_EQ(player.charState, Vel::CharState::Idle);
}

// --- Animations ---

class AnimationHelpersTest : public SceneHelpersTest
{
protected:
    // Made with the fixture, so each test has its own animator before its body begins.
    engine::Animator& animator = Add<engine::Animator>();

    // Calls the behaviour directly after each frame, as if its state were playing, so no
    // controller is needed. The steps are rounded up to whole frames.
    void Idle(PlayerAnimatorController& behaviour, double seconds)
    {
        for (double passed = 0; passed < seconds; passed += engine::Application::fixedFrame)
        {
            RunFrame();
            behaviour.OnStateUpdated(animator, {}, 0);
        }
    }

    /// Leads the animator into a state that has such a behaviour.
    template <class Behaviour>
    void EnterStateWith()
    {
        // "Idle" is the first state, and one frame is spent there before "Busy" is played. The
        // behaviour thus sees a real entry into its state, which the last frame carries out.
        auto& controller = engine::resources.Create<engine::AnimatorController>();
        controller.layers.emplace_back().states = {{.name = "Idle"},
                                                   {.name = "Busy", .behaviours = {std::make_shared<Behaviour>()}}};
        animator.SetController(&controller);
        RunFrame();
        animator.Play("Busy");
        RunFrame();
    }
};

TEST_F(AnimationHelpersTest, ThePlayerBreathesAndGetsBored)
{
    UseVariables({"Is Start Breath", "Player-Animation Type", "Stop Blue Can idles?"});
    const Vel::GVar& isBreathing = Variable("Is Start Breath");
    const Vel::GVar& idle = Variable("Player-Animation Type");
    Vel::GVar& isStopped = Variable("Stop Blue Can idles?");
    engine::LogCapture log; // some of the variables are missing
    PlayerAnimatorController behaviour;
    // Both are static and would otherwise carry over what earlier tests have counted.
    PlayerAnimatorController::timer = PlayerAnimatorController::breathTimer = 0;

    // After 0.4 seconds there is no breath yet; after 0.6 in all there is one.
    Idle(behaviour, 0.4);
    EXPECT_FALSE(isBreathing.BooleanValue());
    Idle(behaviour, 0.2);
    EXPECT_TRUE(isBreathing.BooleanValue());
    // While this flag is set no idle animation is chosen, even after 8 seconds. The time still
    // counts, for once it is cleared a tenth of a second is enough.
    isStopped.SetBooleanValue(true);
    Idle(behaviour, 8);
    EXPECT_EQ(idle.IntegerValue(), 0);
    isStopped.SetBooleanValue(false);
    Idle(behaviour, 0.1);
    EXPECT_GE(idle.IntegerValue(), 1);

    // A cutscene ends the breathing and sets the waiting time back to zero.
    Vel::KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    Idle(behaviour, 0.1);
    EXPECT_FALSE(isBreathing.BooleanValue());
    EXPECT_EQ(PlayerAnimatorController::timer, 0);
    // Hundreds of updates have run by now, so a missing variable must be told once and not in
    // every frame.
    EXPECT_LE(log.Lines().size(), 4u); // one for each that is missing
}

// All three values start out different from what is expected, so each check shows that entering
// the state has reset them.
TEST_F(AnimationHelpersTest, ABreathThatBeginsIsNoLongerAskedFor)
{
    UseVariables({"Is Start Breath", "Player-Animation Direction"});
    Variable("Is Start Breath").SetBooleanValue(true);
    Variable("Player-Animation Direction").SetIntegerValue(3);
    PlayerAnimatorController::timer = 5;
    EnterStateWith<StartBreathController>();
    EXPECT_FALSE(Variable("Is Start Breath").BooleanValue());
    EXPECT_EQ(Variable("Player-Animation Direction").IntegerValue(), 0);
    EXPECT_EQ(PlayerAnimatorController::timer, 0);
}

TEST_F(AnimationHelpersTest, TheYardkeepersBroomIsHeard)
{
    // The samples are all zero, a silent sound, but there are enough of them that it is not over
    // before the check.
    WriteSound(folder.path / "sweep.wav", std::vector<float>(44100));
    const std::unique_ptr<engine::Asset> sweep = engine::AudioClip::Import(folder.path / "sweep.wav");
    auto& yardkeeper = Add<engine::AudioSource>();
    yardkeeper.SetClip(static_cast<engine::AudioClip*>(sweep.get()));
    // The sound source is on the animator's parent, and that is where the behaviour has to find
    // it.
    animator.Owner().SetParent(&yardkeeper.Owner());
    EnterStateWith<yardkeeper_swipe_idle1_soundcontroller>();
    EXPECT_TRUE(yardkeeper.IsPlaying());
}

TEST_F(AnimationHelpersTest, ASpriteFadesWithAnAnimatedValue)
{
    auto& sprite = Add<engine::SpriteRenderer>();
    auto& fader = sprite.Owner().AddComponent<AnimationSpriteFader>();
    // The fader applies its own starting value as soon as it is added, before any frame has run.
    EXPECT_EQ(sprite.color.a, 0);
    fader.Alpha = 0.25f;
    RunFrame();
    // Compared exactly, which works because 0.25 has an exact binary form.
    EXPECT_EQ(sprite.color.a, 0.25f);
}

/// Counts the game's events of one class.
template <class Event>
class EventCounter : public engine::Object
{
public:
    int count = 0;

    // Counts from here on, so a counter has to exist before the event is sent.
    EventCounter() { EventAggregator::Subscribe(this, &EventCounter::OnEvent); }
    // The counter is not a registered class itself, so it gives the type of another one.
    const engine::Type& GetType() const override { return Vel::Action::StaticType(); }

private:
    void OnEvent(engine::Object*, const Event&) { ++count; }
};

// A new counter for each call, so the result starts from zero. It is read right after the message,
// which means that the sender has to post the event at once.
template <class Event>
int CountPosted(const IAnimatorEventSender& sender, const std::string& name)
{
    EventCounter<Event> counter;
    sender.Owner().SendMessage("SendEvent", name);
    return counter.count;
}

// Each sender turns the texts in its animations into events of their own classes. A wrong pairing
// of name and class would leave the counter at 0.
TEST_F(AnimationHelpersTest, NamedEventsOfAnimationsReachTheGame)
{
    using namespace Tinmoor2::Helpers;
    const auto& station = Add<CabelStationCityAnimatorEventSender>();
    const auto& office = Add<BuereaucratAnimatorEventSender>();
    EXPECT_EQ(CountPosted<HookIdleStartEvent>(station, "HookIdleStart"), 1);
    EXPECT_EQ(CountPosted<ChainIdleStartEvent>(station, "ChainIdleStart"), 1);
    EXPECT_EQ(CountPosted<RedCanOnEvent>(station, "RedCanOn"), 1);
    EXPECT_EQ(CountPosted<RedCanOffEvent>(station, "RedCanOff"), 1);
    EXPECT_EQ(CountPosted<TrophyMoveEvent>(office, "TrophyMove"), 1);
    EXPECT_EQ(CountPosted<CharacterReturnEvent>(office, "CharacterReturn"), 1);
    EXPECT_EQ(CountPosted<ChangeCoverOrderLayerEvent>(Add<IceCreamAnimatorEventSender>(), "ChangeCoverOrderLayer"), 1);
    EXPECT_EQ(CountPosted<CookReactToPourWater>(Add<StreetFoodAnimatorEventSender>(), "CookReactToPourWater"), 1);

    engine::LogCapture log;
    // The beginning of a valid name is not enough: "RedCan" must not pass for "RedCanOn", and it
    // is told in the log.
    EXPECT_EQ(CountPosted<RedCanOnEvent>(station, "RedCan"), 0);
    EXPECT_TRUE(log.Contains("AnimatorEventSender: Error. Invalid event name: RedCan"));
}
