/*
 * Checks how presses, touches and stick movement turn into clicks, drags and cursor positions, and
 * how the same input object handles time scale, conversations and saved data. Most timing is
 * expressed by running frames between changes of the devices, because whether something is a
 * click, a hold or a drag depends on what earlier frames saw. Menus and the scene can get
 * different answers in one frame, so click tests read both. Listeners added to the shared events
 * are removed again before their test ends.
 */
#include "interaction/input/PlayerInput.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/StateHandler.h"
#include "kernel/VelScreen.h"
#include "menus/elements/MenuDialogList.h"
#include "persistence/MainData.h"
#include "speech/Conversation.h"
#include "tests/interaction/InputTest.h"

using namespace Vel;
using enum MouseState;
using engine::Control;
using engine::TouchPhase;
using engine::Vector2;

class PlayerInputTest : public InputTest
{
protected:
    /// What is done before a frame, and the click that menus and the scene see in it.
    struct Step
    {
        std::function<void()> act;
        MouseState forMenus;
        MouseState forScene;
    };

    void Play(const std::vector<Step>& steps)
    {
        for (std::size_t index = 0; index < steps.size(); ++index)
        {
            // A step without an action just lets a frame pass. The action comes before the frame,
            // so the expected states belong to the frame that first sees it.
            if (steps[index].act) steps[index].act();
            RunFrame();
            EXPECT_EQ(input.GetMouseState(), steps[index].forMenus) << "step " << index;
            EXPECT_EQ(input.GetMouseState(true), steps[index].forScene) << "step " << index;
        }
    }

    /// The state in the frame of the press, which is then over.
    MouseState Click(Control button = Control::MouseLeft)
    {
        Press(button);
        RunFrame();
        // The state has to be read before the release, since the second frame no longer shows the
        // click. That second frame also counts towards the time between two clicks.
        const MouseState state = input.GetMouseState();
        Release(button);
        RunFrame();
        return state;
    }

    void SelectItem(bool canDrag)
    {
        AddItem(0);
        settings->inventoryDragDrop = canDrag;
        KickStarter::runtimeInventory()->selectedInstance = std::make_shared<InvInstance>(0, 1);
    }

    _Camera& DragCamera()
    {
        auto& camera = Add<_Camera>();
        camera.isDragControlled = true;
        KickStarter::mainCamera()->SetGameCamera(&camera);
        return camera;
    }
};

// --- Clicks ---

TEST_F(PlayerInputTest, AMousePressIsAClickThenAHoldAndIsLetGo)
{
    const auto press = [] { Press(Control::MouseLeft); };
    const auto release = [] { Release(Control::MouseLeft); };
    Play({{nullptr, Normal, Normal},
          {press, SingleClick, SingleClick},
          {release, Normal, Normal}, // too short to be a hold
          {[&]
           {
               // After a pause of 0.3 seconds the next press is a new single click; a shorter one
               // could make it a double click.
               Run(0.3);
               press();
           },
           SingleClick, SingleClick},
          {nullptr, HeldDown, HeldDown},
          {[&] { Press(Control::MouseRight); }, RightClick, RightClick},
          {[&] { Run(0.1); }, HeldDown, HeldDown},
          {release, LetGo, LetGo},
          {nullptr, Normal, Normal}});
}

TEST_F(PlayerInputTest, TheTimeBetweenClicksDecidesWhatTheSecondOneIs)
{
    struct Case
    {
        double seconds;
        MouseState second;
    };
    // Three spans are told apart: after 0.03 seconds the second press is ignored, after 0.2 it
    // makes a double click, and after 0.3 it is a click of its own.
    for (const Case& test : {Case{0.03, Normal}, Case{0.2, DoubleClick}, Case{0.3, SingleClick}})
    {
        SCOPED_TRACE(test.seconds);
        Run(0.5);
        EXPECT_EQ(Click(), SingleClick);
        // The release frame of the first click and the press frame of the second lie between the
        // two presses as well. Taking them off here makes the distance from press to press equal
        // to test.seconds.
        Run(test.seconds - 2 * engine::Application::fixedFrame);
        EXPECT_EQ(Click(), test.second);
        EXPECT_EQ(input.ClickedRecently(true), test.second == DoubleClick);
    }
}

TEST_F(PlayerInputTest, AClickIsUsedUpOnce)
{
    Press(Control::Space); // the named input does the same
    RunFrame();
    EXPECT_EQ(input.GetMouseState(), SingleClick);
    input.ResetMouseClick();
    EXPECT_EQ(input.GetMouseState(true), Normal);

    Release(Control::Space);
    Run(0.3);
    // The pause alone would let the next press count as a single click, so the Normal below comes
    // from this call.
    input.ResetClick();
    EXPECT_EQ(Click(), Normal);
}

TEST_F(PlayerInputTest, AFingerClicksWhereItLies)
{
    settings->inputMethod = InputMethod::TouchScreen;
    // The inner lambda captures by value because a step runs it after this call has returned and
    // its arguments are gone.
    const auto touch = [](TouchPhase phase, int finger = 0) { return [=] { Touch(phase, {200, 50}, finger); }; };
    Play({{touch(TouchPhase::Began), SingleClick, SingleClick},
          {nullptr, HeldDown, HeldDown},
          {touch(TouchPhase::Began, 1), RightClick, RightClick}, // a second finger
          {touch(TouchPhase::Ended, 1), Normal, Normal},
          {nullptr, HeldDown, HeldDown}});
    EXPECT_EQ(input.GetMousePosition(), Vector2(200, 50));
}

TEST_F(PlayerInputTest, AFingerCanPushACursorAndClicksWithATap)
{
    settings->inputMethod = InputMethod::TouchScreen;
    settings->offsetTouchCursor = true;
    settings->touchUpInteractScene = true;
    input.SetSimulatedCursorPosition({300, 200});
    const auto touch = [](TouchPhase phase, Vector2 position = {100, 100}) { return [=] { Touch(phase, position); }; };

    // Menus come first, and may use the tap up.
    const std::vector<Step> tap = {{touch(TouchPhase::Began), Normal, Normal},
                                   {touch(TouchPhase::Ended), Normal, Normal},
                                   {nullptr, Normal, Normal},
                                   {nullptr, SingleClick, Normal}};
    // The click reaches menus two frames after the finger is lifted, and the scene one frame later
    // still, in the next Play.
    Play(tap);
    Play({{nullptr, Normal, SingleClick}, {nullptr, Normal, Normal}});
    Run(0.5);
    Play(tap);
    // The click is used up here, between the frame of the menus and that of the scene, so the
    // scene must not get it.
    input.ResetMouseClick();
    Play({{nullptr, Normal, Normal}, {nullptr, Normal, Normal}});

    // A longer touch moves the cursor, and is no tap.
    Touch(TouchPhase::Began);
    // This is longer than a tap may last, so lifting the finger later yields LetGo and no delayed
    // click.
    Run(0.3);
    Touch(TouchPhase::Moved, {101, 100});
    RunFrame();
    Touch(TouchPhase::Moved, {131, 90});
    RunFrame();
    // The cursor moves by as much as the finger does, not to where it lies: from (101, 100) to
    // (131, 90) is 30 right and 10 down, which takes (300, 200) to (330, 190). The tolerance
    // covers the first move of one pixel.
    EXPECT_NEAR(input.GetMousePosition().x, 330, 1);
    EXPECT_NEAR(input.GetMousePosition().y, 190, 1);
    Touch(TouchPhase::Ended, {131, 90});
    Play({{nullptr, LetGo, LetGo}, {nullptr, Normal, Normal}, {nullptr, Normal, Normal}});
}

TEST_F(PlayerInputTest, EachTapOfAFingerThatPushesACursorClicksOnce)
{
    settings->inputMethod = InputMethod::TouchScreen;
    settings->offsetTouchCursor = true;
    const auto countClicks = [&](double seconds)
    {
        int clicks = 0;
        // Clicks are counted frame by frame, so one that is reported in two frames would show up
        // as 2.
        for (double passed = 0; passed < seconds; passed += engine::Application::fixedFrame)
        {
            RunFrame();
            clicks += IsClick(input.GetMouseState());
        }
        return clicks;
    };
    const auto tap = [&](int pause)
    {
        Touch(TouchPhase::Began);
        const int clicks = countClicks(0.1);
        Touch(TouchPhase::Ended);
        // Lets the input see the lifted finger before the pause is counted in frames.
        RunFrame();
        return clicks + countClicks(pause * engine::Application::fixedFrame);
    };
    // The next finger comes as soon as the first one counts as a tap, and stays.
    EXPECT_EQ(tap(1), 0);
    // The click of the first tap is still due when this finger lands. It must arrive exactly once,
    // and the new finger, held for a second, must add none, even when it is lifted.
    Touch(TouchPhase::Began);
    EXPECT_EQ(countClicks(1), 1);
    Touch(TouchPhase::Ended);
    EXPECT_EQ(countClicks(1), 0);

    KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    // The pause of 30 frames is long enough for the delayed click to arrive within the tap's own
    // count, also during a cutscene.
    EXPECT_EQ(tap(30), 1);
    EXPECT_EQ(tap(30), 1);
}

// --- Drags ---

TEST_F(PlayerInputTest, AHoldThatDragsThePlayerIsNotLetGo)
{
    settings->movementMethod = MovementMethod::Drag;
    MoveTo(100, 100);
    Press(Control::MouseLeft);
    Run(0.2);
    MoveTo(130, 60);
    RunFrame();
    EXPECT_EQ(input.GetDragState(), DragState::Player);
    EXPECT_EQ(input.GetDragVector(), Vector2(30, 40)); // down is positive

    Release(Control::MouseLeft);
    // Without the drag, letting go after a hold of this length would give LetGo.
    Play({{nullptr, Normal, Normal}});
}

TEST_F(PlayerInputTest, AnItemIsDraggedOnceItHasMovedFarEnough)
{
    settings->dragThreshold = 0.1f;
    // The setting is a fraction of the longer screen side, so the distance in pixels is worked out
    // from the screen the test runs on.
    const auto threshold = static_cast<float>(VelScreen::LongestDimension()) * 0.1f;

    MoveTo(10, 10);
    Press(Control::MouseLeft);
    RunFrame();
    SelectItem(true); // as a menu does on a press
    // The button went down before an item was selected, so the drag state is set by hand to the
    // stage that waits for movement.
    input.EnforcePreInventoryDragState();
    Run(0.1);
    EXPECT_EQ(input.GetDragState(), DragState::PreInventory);
    // The second round returns to the starting point. Once the threshold has been passed, coming
    // back within it does not undo the drag.
    for (const float distance : {threshold + 5, 0.0f}) // and stays so
    {
        MoveTo(10 + distance, 10);
        Run(0.05);
        EXPECT_EQ(input.GetDragState(), DragState::Inventory);
    }
}

TEST_F(PlayerInputTest, ACameraIsDraggedOnlyByAPressThatMoves)
{
    settings->dragThreshold = 0.05f;
    DragCamera();
    const auto dragTo = [&](float x)
    {
        MoveTo(x, 100);
        RunFrame();
        return input.GetDragState();
    };
    // Places the mouse before the press, so that the way to this point cannot count as dragging.
    dragTo(100);
    Press(Control::MouseLeft);
    Run(0.1);
    EXPECT_EQ(input.GetDragState(), DragState::None);
    EXPECT_EQ(dragTo(300), DragState::_Camera);
    dragTo(400);
    // A camera drag reports speed and not distance: 100 pixels in one frame of a sixtieth of a
    // second make 6000.
    EXPECT_NEAR(input.GetDragVector().x, 100 * 60, 1); // pixels per second

    // The speed of this drag must not begin the next one.
    Release(Control::MouseLeft);
    // The mouse travels 200 pixels with the button up. If that movement or the old speed were
    // carried over, the motionless press that follows would count as a drag.
    dragTo(600);
    Run(0.5);
    Press(Control::MouseLeft);
    Run(0.1);
    EXPECT_EQ(input.GetDragState(), DragState::None);
}

TEST_F(PlayerInputTest, WhileTimeStandsStillADragHasNoSpeed)
{
    DragCamera();
    settings->dragThreshold = 0;
    MoveTo(10, 10);
    Press(Control::MouseLeft);
    RunFrame();
    // Two moves are made, so that the drag is under way by the time its speed is read.
    for (const float x : {100.0f, 200.0f})
    {
        MoveTo(x, 10);
        RunFrame();
    }
    EXPECT_GT(input.GetDragVector().x, 0);

    KickStarter::stateHandler()->SetEnforcePauseMode(true);
    RunFrame();
    MoveTo(300, 10);
    RunFrame();
    EXPECT_EQ(input.GetDragState(), DragState::_Camera);
    // The drag goes on, but a speed is distance over time and no time passes in the pause, so
    // moving 100 pixels has to give zero.
    EXPECT_EQ(input.GetDragVector(), Vector2());
}

// --- The cursor ---

TEST_F(PlayerInputTest, TheCursorIsLockedAsLongAsThePlayerCanAct)
{
    std::vector<bool> announced;
    // The event takes a plain function pointer, and a lambda that becomes one cannot capture. It
    // therefore reaches the local vector through this static pointer, which is why the listener
    // must be removed before the vector is gone.
    static std::vector<bool>* log;
    log = &announced;
    const auto listen = +[](bool isLocked) { log->push_back(isLocked); };
    EventManager::OnCursorLock.Add(listen);

    input.SetInGameCursorState(true);
    Run(0.1);
    EXPECT_TRUE(input.IsCursorLocked());
    KickStarter::stateHandler()->SetEnforcePauseMode(true);
    Run(0.1);
    EXPECT_FALSE(input.IsCursorLocked());
    KickStarter::stateHandler()->SetEnforcePauseMode(false);
    // The wish for a locked cursor is still set, and the pause is over, so it is this setting that
    // keeps the cursor free.
    input.forceGameplayCursor = PlayerInput::ForceGameplayCursor::KeepUnlocked;
    Run(0.1);
    EXPECT_FALSE(input.IsCursorLocked());
    // Listeners hear of changes, not of frames: one lock and one unlock. Leaving the pause with
    // the cursor kept unlocked changes nothing and adds no third entry.
    EXPECT_EQ(announced, (std::vector<bool>{true, false}));
    EventManager::OnCursorLock.Remove(listen);
}

TEST_F(PlayerInputTest, AStickMovesTheCursorUpToTheEdge)
{
    settings->inputMethod = InputMethod::KeyboardOrController;
    settings->scaleCursorSpeedWithScreen = false;
    input.SetSimulatedCursorPosition({100, 100});
    Push(Control::RightStickRight, 1);
    Run(0.1);
    // 0.1 * 4 * 300 is 120 pixels, so the cursor should be near 220. Scaling with the screen is
    // off, which keeps this number the same on other resolutions.
    EXPECT_NEAR(input.GetMousePosition().x, 100 + 0.1 * 4 * 300, 1);
    EXPECT_FLOAT_EQ(input.GetMousePosition().y, 100);

    // At the same speed five seconds would carry the cursor 6000 pixels further, so it must be
    // stopped at the last column, width - 1.
    Run(5);
    EXPECT_FLOAT_EQ(input.GetMousePosition().x, static_cast<float>(VelScreen::width() - 1));
}

// --- Time ---

TEST_F(PlayerInputTest, TheTimeScaleFollowsACurveToItsEnd)
{
    input.SetTimeCurve(engine::Curve::Linear(0, 1, 1, 0.5f), true);
    Run(0.5);
    // The line falls from 1 to 0.5 within a second and is near 0.75 halfway. The wide bounds prove
    // that the scale is on its way without fixing the exact frame.
    EXPECT_LT(engine::clock.timeScale, 0.9f);
    EXPECT_GT(engine::clock.timeScale, 0.6f);
    EXPECT_TRUE(input.HasTimeCurve());
    Run(2);
    EXPECT_FLOAT_EQ(engine::clock.timeScale, 0.5f);
    // The physics step shrinks along with the time scale: 0.02 * 0.5 is 0.01.
    EXPECT_FLOAT_EQ(engine::clock.physicsStep, 0.01f);
    EXPECT_FALSE(input.HasTimeCurve());

    input.SetTimeScale(0);
    // A scale of zero is not taken over into this field, which still holds the 0.5 that the curve
    // ended with.
    EXPECT_FLOAT_EQ(input.timeScale, 0.5f);
    input.SetTimeScale(1);
    EXPECT_FLOAT_EQ(engine::clock.physicsStep, 0.02f);

    // Also when time comes to a stop on the way
    input.SetTimeCurve(engine::Curve::Linear(0, 1, 1, 0));
    // The curve reaches zero after one second. It has to finish even though the scale it sets
    // brings game time to a halt.
    Run(1.1);
    EXPECT_FALSE(input.HasTimeCurve());
}

TEST_F(PlayerInputTest, TheNextSceneAndALoadedGameHaveASpeedOfTheirOwn)
{
    MainData normal, slowing;
    input.SaveMainData(normal);
    input.SetTimeCurve(engine::Curve::Linear(0, 0.5f, 1, 1));
    Run(0.5);
    input.SaveMainData(slowing);
    // Halfway through the curve the clock runs at about 0.75, but the save holds the value at the
    // curve's end, so a loaded game is not stuck at a speed in between.
    EXPECT_EQ(slowing.timeScale, 1);

    input.SetTimeScale(0.25f, true);
    input.LoadMainData(normal);
    EXPECT_EQ(engine::clock.timeScale, 1);
    EXPECT_FALSE(input.HasTimeCurve());

    for (const char* scene : {"Second", "Third"})
    {
        // The input object is fetched again in both rounds, because a scene has been opened in
        // between.
        KickStarter::playerInput()->SetTimeScale(0.5f, true);
        EXPECT_FLOAT_EQ(engine::clock.physicsStep, 0.01f);
        OpenScene(scene);
        EXPECT_EQ(engine::clock.timeScale, 1);
        EXPECT_FLOAT_EQ(engine::clock.physicsStep, 0.02f);
    }
}

TEST_F(PlayerInputTest, AGameThatRacesStillHasFrames)
{
    // Nothing is compared here. The test passes when the frame at this huge scale comes to an end,
    // so time per frame must not lead to endless catching up.
    input.SetTimeScale(1e9f);
    RunFrame();
    input.SetTimeScale(1);
    RunFrame();
}

// --- Conversations ---

class ListeningConversation : public Conversation
{
    REFLECT(ListeningConversation, Conversation)

public:
    std::vector<int> chosen;
    // Notes the slot in place of running the option, so that a test can see which slots were asked
    // for and in which order.
    void RunOption(int slot, bool /*force*/) override { chosen.push_back(slot); }
};
REGISTER_TYPE(ListeningConversation)

TEST_F(PlayerInputTest, KeysChooseTheOptionsThatShow)
{
    auto& conversation = Add<ListeningConversation>();
    MenuDialogList list;
    input.activeConversation = &conversation;
    const auto pressBoth = [&]
    {
        conversation.chosen.clear();
        for (const Control key : {Control::F3, Control::Alpha2}) // the named input, and the digit itself
        {
            Press(key);
            RunFrame();
            Release(key);
            RunFrame();
        }
        return conversation.chosen;
    };
    EXPECT_TRUE(pressBoth().empty());
    settings->runConversationsWithKeys = true;
    // Slots count from zero, so F3 asks for slot 2 and the digit 2 for slot 1.
    EXPECT_EQ(pressBoth(), (std::vector{2, 1}));

    conversation.linkedDialogList = &list;
    list.offset = 4;
    // The list has scrolled by four, and a key means the place in the visible part: 2 + 4 and 1 +
    // 4.
    EXPECT_EQ(pressBoth(), (std::vector{6, 5}));
    list.indexPrefixDisplay = IndexPrefixDisplay::GlobalOrder;
    // In global order the numbers belong to the whole conversation, so the offset is no longer
    // added.
    EXPECT_EQ(pressBoth(), (std::vector{2, 1}));
}

TEST_F(PlayerInputTest, TheEndOfAConversationMayBeginAnotherOrTheSame)
{
    // Static because the listener below is a plain function pointer and cannot capture it.
    static engine::Ref<Conversation> next;
    const auto begin = +[](Conversation*) { KickStarter::playerInput()->activeConversation = next; };

    next = &Add<Conversation>("next");
    input.activeConversation = &Add<Conversation>();
    EventManager::OnEndConversation.Add(begin);
    input.EndConversation();
    // The listener sets the new conversation while the old one is being ended. EndConversation
    // must not clear the field after calling it, or the new one would be lost.
    EXPECT_EQ(input.activeConversation, next);
    // Now the conversation that ends is the one the listener begins again, so comparing old with
    // new cannot tell whether a new one was started.
    input.EndConversation();
    EXPECT_EQ(input.activeConversation, next);
    EventManager::OnEndConversation.Remove(begin);

    input.EndConversation();
    EXPECT_FALSE(input.IsInConversation());
}

TEST_F(PlayerInputTest, AnOptionRunsAfterADelay)
{
    auto& conversation = Add<Conversation>();
    bool hasRun = false;
    input.StartRoutine(input.DelayConversation(&conversation, [&] { hasRun = true; }));
    // The delay has to lie between 0.25 and 0.35 seconds. Until it is over, the game remains in
    // the state for dialog options.
    Run(0.25);
    EXPECT_FALSE(hasRun);
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions);
    Run(0.1);
    EXPECT_TRUE(hasRun);
    EXPECT_FALSE(input.IsInConversation(true));
}

// --- Saving ---

TEST_F(PlayerInputTest, ASavedGameKeepsTheWishForALockedCursorUnlessItSaysOtherwise)
{
    struct Case
    {
        int saved;
        bool before;
        bool after;
    };
    // A saved 0 says nothing and keeps the present wish, 1 asks for a locked cursor and 2 for a
    // free one. The present wish is set to the opposite for 1 and 2, so that the load has
    // something to change.
    for (const Case& test : {Case{0, true, true}, Case{1, false, true}, Case{2, true, false}})
    {
        input.SetInGameCursorState(test.before);
        input.SetCanKeyboardControlMenusDuringGameplay(true);
        MainData data;
        input.SaveMainData(data);
        data.toggleCursorState = test.saved;
        // Switched off after saving, so that finding it on again proves that the load restored it.
        input.SetCanKeyboardControlMenusDuringGameplay(false);

        input.LoadMainData(data);
        EXPECT_EQ(input.GetInGameCursorState(), test.after) << test.saved;
        EXPECT_TRUE(input.CanKeyboardControlMenusDuringGameplay());
        EXPECT_EQ(input.timeScale, 1);
    }
}
