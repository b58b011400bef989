/*
 * Checks the StateHandler as the centre that visits registered objects in a frame, works out the
 * game state, announces its changes and holds the switches of the subsystems. The Logging types
 * override update methods to append a word to one global list; a test registers some of them, runs
 * a frame and compares the list with the expected order. State changes and hotspot announcements
 * go into the same list, so the fixture clears it before each test.
 */
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "engine/audio/Audio.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/dragging/DragBase.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/StateHandler.h"
#include "persistence/MainData.h"
#include "sound/Sound.h"
#include "speech/Conversation.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

namespace
{

using Log = std::vector<std::string>;
Log calls;

} // namespace

// Each tells when it is called.

class LoggingCharacter : public Char
{
    REFLECT(LoggingCharacter, Char)

public:
    // Lets a test change the registry from within the visit. It runs after the name is logged, so
    // a character that removes itself still appears in the list.
    std::function<void()> onUpdate;

    void _Update() override
    {
        calls.push_back(GetName());
        if (onUpdate) onUpdate();
    }
    // The space in this and the physics entry matters: onlyUpdates tells plain updates by its
    // absence.
    void _LateUpdate() override { calls.push_back(GetName() + " late"); }
    void _FixedUpdate() override { calls.push_back(GetName() + " physics"); }
};
REGISTER_TYPE(LoggingCharacter)

class LoggingPlayer : public Player
{
    REFLECT(LoggingPlayer, Player)

public:
    void _Update() override { calls.emplace_back("player"); }
};
REGISTER_TYPE(LoggingPlayer)

class LoggingDraggable : public DragBase
{
    REFLECT(LoggingDraggable, DragBase)

public:
    void UpdateMovement() override { calls.emplace_back("draggable"); }
    void _FixedUpdate() override { calls.emplace_back("draggable physics"); }
    void DrawGrabIcon() override { calls.emplace_back("grab icon"); }
};
REGISTER_TYPE(LoggingDraggable)

class LoggingSound : public Sound
{
    REFLECT(LoggingSound, Sound)

public:
    void _Update() override { calls.emplace_back("sound"); }
};
REGISTER_TYPE(LoggingSound)

class LoggingCamera : public _Camera
{
    REFLECT(LoggingCamera, _Camera)

public:
    void _Update() override { calls.emplace_back("camera"); }
};
REGISTER_TYPE(LoggingCamera)

class LoggingLateComer : public engine::Component
{
    REFLECT(LoggingLateComer, engine::Component)

    void OnLateFrame() override { calls.emplace_back("other late"); }
};
REGISTER_TYPE(LoggingLateComer)

class StateHandlerTest : public FrameworkTest
{
protected:
    StateHandler& stateHandler = *KickStarter::stateHandler();

    StateHandlerTest()
    {
        calls.clear();
        EventManager::OnExitGameState.Add(&LogExit);
        EventManager::OnEnterGameState.Add(&LogEnter);
    }
    // The pause flag belongs to the engine, not to the fixture, and would otherwise carry over
    // into the next test.
    ~StateHandlerTest() override { engine::audio.isPaused = false; }

    static void LogExit(GameState state) { calls.push_back("exit " + std::string(engine::NameOf(state))); }
    static void LogEnter(GameState state) { calls.push_back("enter " + std::string(engine::NameOf(state))); }

    template <class T>
    T& AddRegistered(std::string name = "Object")
    {
        T& object = Add<T>(std::move(name));
        stateHandler.Register(&object);
        return object;
    }

    // Empties the list first, so what it returns belongs to one frame, without the entries that
    // setting up left behind.
    Log RunFrameLogged()
    {
        calls.clear();
        RunFrame();
        return calls;
    }
};

TEST_F(StateHandlerTest, EachFrameVisitsTheRegisteredObjectsInItsOrder)
{
    AddRegistered<LoggingCamera>();
    AddRegistered<LoggingPlayer>();
    AddRegistered<LoggingCharacter>("character");
    AddRegistered<LoggingSound>();
    AddRegistered<LoggingDraggable>();
    Add<LoggingLateComer>();
    // One physics step per frame, so the physics entries come exactly once in a logged frame.
    engine::clock.physicsStep = engine::Application::fixedFrame;

    Run(0.1); // until steps and frames go together
    // The order goes by kind, not by registration: the camera was registered first and is updated
    // after the characters. Grab icons are drawn at the very end.
    const Log all = {"character physics", "draggable physics", "draggable", "sound", "player", "character", "camera",
                     "other late",        "character late",    "grab icon"};
    EXPECT_EQ(RunFrameLogged(), all);

    // Only grabbing is refused by the draggables' switch.
    stateHandler.SetPlayerSystem(false);
    stateHandler.SetCameraSystem(false);
    stateHandler.SetDraggableSystem(false);
    const Log some = {"character physics", "draggable physics", "draggable",      "sound",
                      "character",         "other late",        "character late", "grab icon"};
    EXPECT_EQ(RunFrameLogged(), some);

    // The late comer is the one left because the engine calls it through OnLateFrame; the test did
    // not register it with the StateHandler.
    stateHandler.SetVelState(false);
    EXPECT_EQ(RunFrameLogged(), Log{"other late"});
}

TEST_F(StateHandlerTest, MembersMayComeAndGoWhileTheyAreVisited)
{
    auto& first = AddRegistered<LoggingCharacter>("first");
    auto& second = AddRegistered<LoggingCharacter>("second");
    auto& third = AddRegistered<LoggingCharacter>("third");
    stateHandler.Register(&third); // a second time does no harm

    first.onUpdate = [&]
    {
        stateHandler.Unregister(&first);
        stateHandler.Unregister(&second);
        AddRegistered<LoggingCharacter>("fourth");
        first.onUpdate = nullptr;
    };
    third.onUpdate = [&] { engine::DestroyNow(&third); };

    const auto onlyUpdates = [](Log log)
    {
        std::erase_if(log, [](const std::string& call) { return call.find(' ') != std::string::npos; });
        return log;
    };
    // First takes itself and second out, so second is no longer visited although the round had
    // begun; third still is. Fourth was registered during the round and waits for the next frame,
    // by which time third has destroyed itself.
    EXPECT_EQ(onlyUpdates(RunFrameLogged()), (Log{"first", "third"}));
    EXPECT_EQ(onlyUpdates(RunFrameLogged()), Log{"fourth"});
}

TEST_F(StateHandlerTest, TheFirstReasonDecidesTheStateAndChangesAreAnnouncedLate)
{
    auto& conversation = Add<Conversation>();
    EXPECT_EQ(stateHandler.gameState(), GameState::Normal);

    // A conversation alone gives DialogOptions; the overlay's cutscene outranks it, and the
    // enforced pause outranks both. The state read here follows at once, without a frame.
    KickStarter::playerInput()->activeConversation = &conversation;
    EXPECT_EQ(stateHandler.gameState(), GameState::DialogOptions);
    EXPECT_FALSE(stateHandler.IsInGameplay());
    settings->allowGameplayDuringConversations = true;
    EXPECT_TRUE(stateHandler.IsInGameplay());

    KickStarter::mainCamera()->ForceOverlayForFrames(2);
    EXPECT_EQ(stateHandler.gameState(), GameState::Cutscene);
    stateHandler.SetEnforcePauseMode(true);
    EXPECT_EQ(stateHandler.gameState(), GameState::Paused);
    EXPECT_TRUE(calls.empty());

    // The announcement goes straight from the last announced state to the present one:
    // DialogOptions and Cutscene were passed through in between and are not mentioned.
    EXPECT_EQ(RunFrameLogged(), (Log{"exit Normal", "enter Paused"}));
    stateHandler.SetEnforcePauseMode(false);
    EXPECT_EQ(RunFrameLogged(), (Log{"exit Paused", "enter DialogOptions"}));

    // What changes back within a frame was nothing.
    stateHandler.SetEnforcePauseMode(true);
    stateHandler.SetEnforcePauseMode(false);
    EXPECT_EQ(RunFrameLogged(), Log());
}

TEST_F(StateHandlerTest, APauseHoldsTimeAndSound)
{
    KickStarter::playerInput()->timeScale = 0.5f;
    stateHandler.SetEnforcePauseMode(true);
    RunFrame();
    EXPECT_EQ(engine::clock.timeScale, 0);
    EXPECT_TRUE(engine::audio.isPaused);

    stateHandler.SetEnforcePauseMode(false);
    RunFrame();
    EXPECT_EQ(engine::clock.timeScale, 0.5f);
    EXPECT_FALSE(engine::audio.isPaused);

    // A script that lets time go on during the pause must not leave the game silent.
    stateHandler.SetEnforcePauseMode(true);
    RunFrame();
    engine::clock.timeScale = 0.25f;
    stateHandler.SetEnforcePauseMode(false);
    RunFrame();
    // The clock was not at 0 when the pause ended, so the script's 0.25 stays and the 0.5 of the
    // player input is not put back.
    EXPECT_EQ(engine::clock.timeScale, 0.25f);
    EXPECT_FALSE(engine::audio.isPaused);
}

TEST_F(StateHandlerTest, AHotspotIsAnnouncedOnce)
{
    const auto logArrival = +[](Hotspot* hotspot) { calls.push_back(hotspot->Component::GetName() + " came"); };
    const auto logLeaving = +[](Hotspot* hotspot) { calls.push_back(hotspot->Component::GetName() + " left"); };
    EventManager::OnRegisterHotspot.Add(logArrival);
    EventManager::OnUnregisterHotspot.Add(logLeaving);

    auto& hotspot = Add<Hotspot>("Door");
    stateHandler.Unregister(&hotspot);
    stateHandler.Unregister(&hotspot);
    stateHandler.Register(&hotspot);
    stateHandler.Register(&hotspot);
    // Adding the hotspot already announces it. Then the first Unregister and the first Register
    // each count, and their repetitions are silent, which makes three entries from five steps.
    EXPECT_EQ(calls, (Log{"Door came", "Door left", "Door came"}));

    EventManager::OnRegisterHotspot.Remove(logArrival);
    EventManager::OnUnregisterHotspot.Remove(logLeaving);
}

TEST_F(StateHandlerTest, SavesAllSwitchesButThatOfDraggables)
{
    MainData saved;
    stateHandler.SetCursorSystem(false);
    stateHandler.SetTriggerSystem(false);
    stateHandler.SetDraggableSystem(false);
    stateHandler.SaveMainData(saved);

    stateHandler.SetCursorSystem(true);
    stateHandler.SetTriggerSystem(true);
    // Turned off after saving, so that its being on at the end can only come from loading.
    stateHandler.SetMenuSystem(false);
    stateHandler.SetDraggableSystem(true);
    stateHandler.LoadMainData(saved);
    EXPECT_FALSE(stateHandler.CursorSystemIsEnabled());
    EXPECT_TRUE(stateHandler.AreTriggersDisabled());
    EXPECT_TRUE(stateHandler.MenuSystemIsEnabled());
    // Off when saved and on before loading: had it been restored, it would be off now.
    EXPECT_TRUE(stateHandler.DraggableSystemIsEnabled());
}
