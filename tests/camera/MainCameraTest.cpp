/*
 * Tests the main camera, which shows the view of one attached camera and adds transitions, shakes,
 * fades, bars and split screens on top. The tests call it directly and read back position, fade
 * alpha or viewport after a known time. Durations are mostly checked shortly before and after
 * their end, with a margin for the length of a frame. Pausing needs both the state handler and the
 * clock, so the tests do it through one helper.
 */
#include "camera/MainCamera.h"
#include "camera/GameCamera25D.h"
#include "engine/graphics/Texture.h"
#include "kernel/StateHandler.h"
#include "persistence/ConstantID.h"
#include "persistence/PlayerData.h"
#include "tests/support/CameraFixture.h"

using namespace Vel;

class MainCameraTest : public CameraFixture
{
protected:
    // Bound to the main camera of the scene in which the test starts; it doesn't follow when
    // another scene is loaded.
    MainCamera& main = *KickStarter::mainCamera();

    float GetX() const { return main.GetTransform().GetPosition().x; }
    static void ExpectRect(const engine::Rect& found, const engine::Rect& expected)
    {
        constexpr float tolerance = 1e-4f;
        EXPECT_NEAR(found.x, expected.x, tolerance);
        EXPECT_NEAR(found.y, expected.y, tolerance);
        EXPECT_NEAR(found.width, expected.width, tolerance);
        EXPECT_NEAR(found.height, expected.height, tolerance);
    }
    // Pause mode alone wouldn't stop the scaled time, and a time scale of zero alone wouldn't tell
    // the game that it is paused. Each pause has to be ended by the test, or the frames after it
    // stand still.
    static void Pause(bool isPaused)
    {
        KickStarter::stateHandler()->SetEnforcePauseMode(isPaused);
        engine::clock.timeScale = isPaused ? 0 : 1;
    }
};

TEST_F(MainCameraTest, GoesFromOneViewToTheNext)
{
    auto &left = AddCamera<_Camera>({0, 0, -10}), &right = AddCamera<_Camera>({10, 0, -10});
    right.Camera()->size = 7;
    main.SetGameCamera(&left);
    EXPECT_EQ(GetX(), 0);
    // The main camera draws in its place, so the attached camera's own lens has to be off.
    EXPECT_FALSE(left.Camera()->IsEnabled());

    main.SetGameCamera(&right, 2);
    EXPECT_EQ(main.GetTransitionFromCamera(), &left);
    EXPECT_EQ(main.GetLastGameplayCamera(), &left);
    Run(1);
    // After one of two seconds x is halfway from 0 to 10, and the size is halfway from 5 to 7.
    EXPECT_NEAR(GetX(), 5, 0.2f);
    EXPECT_NEAR(main.Camera()->size, 6, 0.1f);
    Run(1.1);
    EXPECT_EQ(GetX(), 10);
    EXPECT_FALSE(main.IsInTransition());

    // Back from where it is, although the one that it leaves moves on.
    main.SetGameCamera(&left, 2, MoveMethod::Linear, {}, true);
    right.GetTransform().SetPosition({20, 0, -10});
    Run(1);
    // Halfway between the new place of the camera left behind and the goal: (20 + 0) / 2 = 10.
    // Starting from the old place it would be only 5.
    EXPECT_NEAR(GetX(), 10, 0.3f);
}

TEST_F(MainCameraTest, CutsFromAPictureBehindTheScene)
{
    auto& painted = AddCamera<GameCamera25D>({3, 0, 0});
    auto& other = AddCamera<_Camera>({7, 0, 0});
    main.SetGameCamera(&painted);
    main.SetGameCamera(&other, 2);
    // The two seconds are ignored when the camera left behind is a GameCamera25D, and the new view
    // is there without a frame having passed.
    EXPECT_FALSE(main.IsInTransition());
    EXPECT_EQ(GetX(), 7);
}

TEST_F(MainCameraTest, CalmsDownAndIsWhereItWas)
{
    main.GetTransform().SetPosition({4, 0, -10});
    main.Shake(1, 2, CameraShakeEffect::TranslateAndRotate);
    float farthest = 0;
    // These frames still lie within the two seconds of the shake; the 0.3 seconds after them lead
    // past its end.
    for (int i = 0; i < 110; i++)
    {
        RunFrame();
        farthest = std::max(farthest, std::abs(GetX() - 4));
    }
    EXPECT_GT(farthest, 0.05f);
    EXPECT_LE(farthest, 0.5f); // with no game camera it would drift away
    EXPECT_TRUE(main.IsShaking());
    Run(0.3);
    EXPECT_FALSE(main.IsShaking());
    // Exactly 4, so nothing of the shake's offsets may remain in the position.
    EXPECT_EQ(GetX(), 4);
}

TEST_F(MainCameraTest, HoldsItsPoseWhileTheGameIsPaused)
{
    // First the main camera stands by itself at x = 0, then it follows a camera at x = 4.
    for (const bool isAttached : {false, true})
    {
        if (isAttached) main.SetGameCamera(&AddCamera<_Camera>({4, 0, -10}));
        main.Shake(1, 2, CameraShakeEffect::TranslateAndRotate);
        Run(0.5);
        const engine::Vector3 position = main.GetTransform().GetPosition(), angles = main.GetTransform().GetEuler();
        // Makes sure the shake has moved the view at all; otherwise standing still during the
        // pause would prove nothing.
        ASSERT_NE(position, engine::Vector3(isAttached ? 4 : 0, 0, -10));

        Pause(true);
        Run(0.5);
        EXPECT_EQ(main.GetTransform().GetPosition(), position);
        EXPECT_EQ(main.GetTransform().GetEuler(), angles);
        Pause(false);
    }
}

TEST_F(MainCameraTest, AFadeTakesUpWhatTheLastOneHasLeft)
{
    main.FadeOut(2);
    Run(1);
    EXPECT_NEAR(main.GetFadeAlpha(), 0.5f, 0.03f);
    // With false the fade goes on from the alpha of 0.5 and needs only the second half of its
    // time. It still runs after 0.9 seconds and is over after 1.1.
    main.FadeOut(2, false);
    Run(0.9);
    EXPECT_TRUE(main.isFading());
    Run(0.2);
    EXPECT_FALSE(main.isFading());
    EXPECT_EQ(main.GetFadeAlpha(), 1);

    main.FadeIn(2);
    Run(1);
    EXPECT_NEAR(main.GetFadeAlpha(), 0.5f, 0.03f);
    main.FadeIn(2, false);
    Run(1.1);
    EXPECT_FALSE(main.isFading());
    // A duration of zero takes effect within the call, so the second one wins without any frame.
    main.FadeOut(0);
    main.FadeIn(0);
    EXPECT_EQ(main.GetFadeAlpha(), 0);
}

TEST_F(MainCameraTest, AFadeMayStopWithTheGame)
{
    struct Case
    {
        CameraFadePauseBehaviour behaviour;
        float paused, afterwards;
    };
    // Each fade is half done when the pause begins. Hold and Hide keep 0.5 and finish later,
    // Continue reaches 1 although the time scale is zero, and Cancel drops to 0 and doesn't come
    // back.
    for (const auto& [behaviour, paused, afterwards] :
         {Case{CameraFadePauseBehaviour::Hold, 0.5f, 1}, Case{CameraFadePauseBehaviour::Hide, 0.5f, 1},
          Case{CameraFadePauseBehaviour::Continue, 1, 1}, Case{CameraFadePauseBehaviour::Cancel, 0, 0}})
    {
        SCOPED_TRACE(engine::NameOf(behaviour));
        // Takes away what the case before has left on the screen.
        main.FadeIn(0);
        main.FadeOut(2, true, behaviour);
        Run(1);
        Pause(true);
        Run(1.2);
        EXPECT_NEAR(main.GetFadeAlpha(), paused, 0.05f);
        Pause(false);
        Run(1.2);
        EXPECT_EQ(main.GetFadeAlpha(), afterwards);
    }
}

TEST_F(MainCameraTest, TheLastSwitchOfAFrameCounts)
{
    auto &first = AddCamera<_Camera>({1, 0, 0}), &second = AddCamera<_Camera>({2, 0, 0});
    main.Crossfade(1, &first);
    // The crossfade asked for just before must be given up entirely: neither its camera nor its
    // fading may show in the next frame.
    main.SetGameCamera(&second);
    RunFrame();
    EXPECT_EQ(main.attachedCamera(), &second);
    EXPECT_FALSE(main.isFading());
}

TEST_F(MainCameraTest, AnInterruptedCrossfadeLeavesNothingBehind)
{
    auto &first = AddCamera<_Camera>({1, 0, 0}), &second = AddCamera<_Camera>({2, 0, 0});
    main.SetGameCamera(&first);
    main.Crossfade(1, &second);
    // The crossfade changes the camera in the course of a frame, so one has to pass before the
    // check.
    RunFrame();
    EXPECT_EQ(main.attachedCamera(), &second);
    EXPECT_TRUE(main.isFading());

    // By the player, by another fade, by the way to another camera
    const std::function<void()> interruptions[] = {[this]
                                                   {
                                                       Pause(true);
                                                       RunFrame();
                                                       Pause(false);
                                                   },
                                                   [this] { main.FadeOut(0.5f); },
                                                   [&] { main.SetGameCamera(&first, 0.5f); }};
    for (const auto& interrupt : interruptions)
    {
        main.Crossfade(1, &second);
        Run(0.5);
        interrupt();
        // Half a second later the interrupted crossfade would be at its end. Were it still at
        // work, it would by then have taken the cover away again, and the alpha would be below 1.
        main.FadeOut(0.3f);
        Run(0.5);
        EXPECT_EQ(main.GetFadeAlpha(), 1); // the screen stays covered
    }
    main.FadeIn(0);
    // Left alone, a crossfade still has to work after all the interruptions and end with a clear
    // view.
    main.Crossfade(1, &first);
    Run(1.2);
    EXPECT_EQ(main.GetFadeAlpha(), 0);
}

TEST_F(MainCameraTest, KeepsTheWantedShapeOnAnyScreen)
{
    struct Case
    {
        int width, height;
        AspectRatioEnforcement enforcement;
        engine::Rect viewport;
    };
    settings->maxAspectRatio = 2;
    // Fixed: 800 / (16 / 9) = 450 rows of 600, so 0.75 with bars of 0.125. In a range from 1.5 to
    // 2, a ratio of 2.4 is cut to 2000 of 2400 columns, 1.8 fits, and 1.2 is cut to 800 of 1000
    // rows.
    for (const Case& test : {Case{800, 600, AspectRatioEnforcement::NoneEnforced, {0, 0, 1, 1}},
                             Case{800, 600, AspectRatioEnforcement::Fixed, {0, 0.125f, 1, 0.75f}},
                             Case{2400, 1000, AspectRatioEnforcement::Range, {1 / 12.0f, 0, 10 / 12.0f, 1}},
                             Case{1800, 1000, AspectRatioEnforcement::Range, {0, 0, 1, 1}},
                             Case{1200, 1000, AspectRatioEnforcement::Range, {0, 0.1f, 1, 0.8f}}})
    {
        SCOPED_TRACE(std::to_string(test.width) + " " + std::string(engine::NameOf(test.enforcement)));
        // For a range the wanted ratio is the lower end and the maximum set above the upper one.
        settings->wantedAspectRatio = test.enforcement == AspectRatioEnforcement::Range ? 1.5f : 16 / 9.0f;
        settings->aspectRatioEnforcement = test.enforcement;
        Resize(test.width, test.height);
        RunFrame();
        const engine::Rect area = main.GetPlayableScreenArea(true, false);
        ExpectRect(area, test.viewport);
        ExpectRect(main.Camera()->viewport, test.viewport);
        // The cursor stays inside.
        const engine::Vector2 corner = main.LimitToAspect({0, 0});
        // Strictly greater, so the cursor keeps off the very edge even where there are no bars.
        EXPECT_GT(corner.x, area.x * test.width);
        EXPECT_GT(corner.y, area.y * test.height);
    }
}

TEST_F(MainCameraTest, TwoCamerasShareTheScreen)
{
    auto &first = AddCamera<_Camera>({1, 0, 0}), &second = AddCamera<_Camera>({2, 0, 0});
    main.SetSplitScreen(&first, &second, CameraSplitOrientation::Horizontal, true, 0.6f, 0.3f);
    // The shares of 0.6 and 0.3 don't add up to 1; a strip between 0.3 and 0.4 belongs to neither
    // camera.
    ExpectRect(main.Camera()->viewport, {0, 0.4f, 1, 0.6f});
    ExpectRect(second.Camera()->viewport, {0, 0, 1, 0.3f});
    EXPECT_TRUE(second.Camera()->IsEnabled());

    // The main camera now draws the second view, so the two lenses change places: the first has to
    // draw for itself.
    main.SwapSplitScreenMainCamera();
    EXPECT_EQ(main.attachedCamera(), &second);
    EXPECT_TRUE(first.Camera()->IsEnabled());
    EXPECT_FALSE(second.Camera()->IsEnabled()); // or it would draw over the other's half

    // One in a box over the other
    const float depth = main.Camera()->depth;
    // The rectangle is given by its centre, so its left edge is at 0.5 - 0.4 / 2 = 0.3. The main
    // camera draws the box and needs the greater depth to come out on top of the first one.
    main.SetBoxOverlay(&first, &second, {0.5f, 0.5f, 0.4f, 0.2f});
    EXPECT_GT(main.Camera()->depth, first.Camera()->depth);
    EXPECT_NEAR(main.Camera()->viewport.x, 0.3f, 1e-5f);
    main.RemoveSplitScreen();
    // The depth raised for the box must be put back, or it would grow with each overlay.
    EXPECT_EQ(main.Camera()->depth, depth);
    EXPECT_EQ(main.attachedCamera(), &first);
    EXPECT_FALSE(first.Camera()->IsEnabled());
    ExpectRect(main.Camera()->viewport, {0, 0, 1, 1});

    main.SetSplitScreen(&first, &second, CameraSplitOrientation::Vertical, true);
    // One half disappears without RemoveSplitScreen being called. The main camera has to notice
    // this by itself and take the whole screen again.
    engine::Destroy(&second.Owner());
    Run(0.1);
    EXPECT_FALSE(main.IsSplitScreen());
    ExpectRect(main.Camera()->viewport, {0, 0, 1, 1});
}

TEST_F(MainCameraTest, ComesBackFromASavedGame)
{
    auto &first = AddCamera<_Camera>({1, 0, 0}), &second = AddCamera<_Camera>({2, 0, 0});
    first.Owner().AddComponent<ConstantID>().SetManualID(11);
    auto& secondID = second.Owner().AddComponent<ConstantID>();
    secondID.SetManualID(12);
    main.SetSplitScreen(&first, &second, CameraSplitOrientation::Vertical, true);
    main.Shake(0.5f, 3, CameraShakeEffect::Rotate);

    PlayerData data;
    main.SaveData(data);
    // Everything saved is undone first, so that what is found after loading can only come from the
    // data.
    main.RemoveSplitScreen();
    main.StopShaking();
    main.SetGameCamera(&second);
    main.LoadData(data);
    EXPECT_EQ(main.attachedCamera(), &first);
    EXPECT_TRUE(main.IsShaking());
    EXPECT_TRUE(second.Camera()->IsEnabled());
    EXPECT_EQ(main.Camera()->viewport.width, 0.49f);

    // The second camera is gone, or had no number.
    for (const bool isOverlay : {false, true})
    {
        // Zero stands for no camera. A width above zero makes the saved state a box instead of a
        // split, and both must end with one full view rather than half an empty screen.
        data.splitCameraID = 0;
        data.overlayRectWidth = isOverlay ? 0.5f : 0;
        main.LoadData(data);
        EXPECT_FALSE(main.IsSplitScreen());
        EXPECT_EQ(main.Camera()->viewport.width, 1);
    }
}

TEST_F(MainCameraTest, TheLastPictureCoversTheNextScene)
{
    main.TakeOverlayScreenshot();
    EXPECT_EQ(main.GetFadeAlpha(), 1);
    // From here on the old main camera belongs to the scene left behind, so only its address is
    // used.
    ASSERT_TRUE(engine::scenes.Load("Second"));
    MainCamera& next = *KickStarter::mainCamera();
    ASSERT_NE(&next, &main);
    ASSERT_TRUE(next.GetFadeTexture());
    EXPECT_EQ(next.GetFadeTexture()->GetName(), "OverlayTexture");
    next.FadeIn(0.5f);
    Run(0.3);
    // The picture has to stay for the whole fade of 0.5 seconds; changed at 0.3, it would jump to
    // black before the eyes of the player. Only afterwards does the usual texture return.
    EXPECT_EQ(next.GetFadeTexture()->GetName(), "OverlayTexture");
    Run(0.3);
    EXPECT_EQ(next.GetFadeTexture()->GetName(), "Black");
}
