/*
 * Puts cameras of several kinds into a scene with one player, lets simulated frames pass and
 * checks where the view ends up. Most tests follow one pattern: set up the camera, move the
 * player, run frames, then compare position or angles with values worked out by hand. Where no
 * frame runs before a check, the result has to be there at once. The player, the main camera and
 * the event manager are shared by everything within a test, so the order of steps often carries
 * the meaning.
 */
#include "camera/GameCamera.h"
#include "camera/FirstPersonCamera.h"
#include "camera/GameCameraAnimated.h"
#include "camera/GameCameraThirdPerson.h"
#include "camera/MainCamera.h"
#include "camera/MainCameraTrack.h"
#include "characters/Player.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/timeline/TimelineDirector.h"
#include "events/EventManager.h"
#include "navigation/Paths.h"
#include "navigation/PlayerStart.h"
#include "tests/support/CameraFixture.h"

using namespace Vel;

// Adds a player to the camera scene for every test, so that following cameras have a target from
// the first frame.
class GameCameraTest : public CameraFixture
{
protected:
    Player& player = AddPlayer();

    // Writes the position straight to the transform, without Teleport or the teleport event. To a
    // camera this looks like ordinary movement, a difference on which the walking and leaping test
    // depends.
    void PutPlayer(const engine::Vector3& place) const { player.GetTransform().SetPosition(place); }
};

TEST_F(GameCameraTest, EachAxisMovesWithTheTargetInItsOwnWay)
{
    auto& view = AddCamera<GameCamera>({1, 2, -10});
    view.actFromDefaultPlayerStart = false;
    view.lockXLocAxis = view.lockYLocAxis = view.lockXRotAxis = false;
    // Half of the player's way along x is passed on: from 1, a move of 4 gives 1 + 4 * 0.5 = 3.
    view.xGradient = 0.5f;
    view.limitYLoc = true;
    // The player's rise of 5 would carry the camera from 2 past this range, so y is expected at
    // its upper end, 3. The z axis isn't unlocked and keeps its -10.
    view.constrainYLoc = {2, 3};
    view.dampSpeed = 1;
    RunFrame();
    PutPlayer({4, 5, 0});
    RunFrame();
    RunFrame();
    EXPECT_EQ(view.GetTransform().GetPosition(), engine::Vector3(3, 3, -10));
    EXPECT_NEAR(view.GetTransform().GetEuler().x, 10, 1e-3f);

    // A player this high would ask for a very steep view; the pitch has to stop at 85 degrees.
    PutPlayer({0, 100, 10});
    RunFrame();
    EXPECT_NEAR(view.GetTransform().GetEuler().x, 85, 1e-3f);
}

TEST_F(GameCameraTest, FollowsOnAfterACloseUp)
{
    // The second camera stands far off at x = 50, so any mix-up of the two poses would show in the
    // x checked below.
    auto &view = AddCamera<GameCamera>({0, 0, -10}), &closeUp = AddCamera<GameCamera>({50, 0, -2}, "Close-up");
    view.lockXLocAxis = false;
    view.dampSpeed = 1;
    view.MakeActive();
    RunFrame();
    PutPlayer({5, 0, 0});
    Run(0.1);
    EXPECT_EQ(view.GetTransform().GetPosition().x, 5);
    closeUp.MakeActive();
    Run(0.1);
    view.MakeActive();
    // No frame has run since the switch back. The follower must still hold its place at 5, and the
    // main camera must have taken it over within MakeActive.
    EXPECT_EQ(view.GetTransform().GetPosition().x, 5);
    EXPECT_EQ(KickStarter::mainCamera()->GetTransform().GetPosition().x, 5);
}

TEST_F(GameCameraTest, LooksAtTheTarget)
{
    auto& view = AddCamera<GameCamera>({0, 0, -10});
    view.lockYRotAxis = false;
    view.yRotConstrainType = CameraRotConstrainType::LookAtTarget;
    view.focalPointIsTarget = true;
    RunFrame();
    PutPlayer({10, 0, 0});
    // Four seconds give the turn time to settle. From (0, -10) to (10, 0) in x and z the direction
    // is 45 degrees and the distance the root of 200, about 14.14.
    Run(4);
    EXPECT_NEAR(view.GetTransform().GetEuler().y, 45, 0.1f);
    EXPECT_NEAR(view.focalDistance, 14.14f, 0.02f);

    view.limitY = true;
    // The target stays at 45 degrees, outside this range, so the yaw has to come back to 30 within
    // a single frame.
    view.constrainY = {-30, 30};
    RunFrame();
    EXPECT_NEAR(view.GetTransform().GetEuler().y, 30, 0.01f);
}

TEST_F(GameCameraTest, ShowsHowFarTheTargetHasComeOnAPath)
{
    auto& path = Add<Paths>();
    // The doubled node makes a piece of length zero, which must not upset the measuring. The whole
    // path is 10 + 0 + 10 = 20 long and runs at height 3, while the player stays on the ground.
    path.nodes = {{-5, 3, 0}, {5, 3, 0}, {5, 3, 0}, {5, 3, 10}};
    auto& view = AddCamera<GameCameraAnimated>();
    view.animatedCameraType = AnimatedCameraType::SyncWithTargetMovement;
    view.pathToFollow = &path;
    RunFrame();
    // Progress is the length up to the nearest point over the whole: 5 / 20 = 0.25 and 15 / 20 =
    // 0.75. Places before the first node or beyond the last one give 0 and 1.
    for (const auto& [place, progress] :
         {std::pair{engine::Vector3(0, 0, 0), 0.25f}, std::pair{engine::Vector3(-9, 0, 0), 0.0f},
          std::pair{engine::Vector3(5, 0, 5), 0.75f}, std::pair{engine::Vector3(5, 0, 99), 1.0f}})
    {
        PutPlayer(place);
        // Read without a frame in between, so the progress has to be worked out from the player's
        // present position.
        EXPECT_NEAR(view.GetProgress(), progress, 1e-5f);
    }
}

TEST_F(GameCameraTest, ThePlayersHeadStaysAtItsHeight)
{
    engine::SceneObject& head = AddObject("Head");
    head.SetParent(&player.Owner());
    head.transform.SetLocalPosition({0, 1.7f, 0});
    head.AddComponent<engine::Camera>();
    auto& view = head.AddComponent<FirstPersonCamera>();
    // The camera sits on a child object, and the player has to find it there although it was added
    // after the player.
    EXPECT_EQ(player.FirstPersonCameraComponent(), &view);

    // More than the view allows: of the 80 degrees asked for, the player's tilt may show only 60.
    view.SetPitch(80, true);
    view._UpdateFPCamera(false);
    EXPECT_EQ(player.GetTilt(), 60);

    // In the middle of a step another part of the game begins.
    head.transform.SetLocalPosition({0, 1.9f, 0});
    // The head is at 1.9 at this moment. If the camera took that as its resting height, each such
    // event could lift the head a little more; the next update has to bring it back to 1.7.
    KickStarter::eventManager()->Call_OnInitialiseScene();
    view._UpdateFPCamera(true);
    EXPECT_FLOAT_EQ(head.transform.GetLocalPosition().y, 1.7f);
}

TEST_F(GameCameraTest, ASequenceShowsItsCamerasAndGivesTheViewBack)
{
    MainCamera& main = *KickStarter::mainCamera();
    main.SetGameCamera(&AddCamera<_Camera>({0, 0, 0}, "Game"));
    AddCamera<_Camera>({10, 0, 0}, "Scene");

    auto shot = std::make_shared<MainCameraShot>();
    // The shot names its camera by the name of the scene object, not by a pointer, so this must
    // match the "Scene" given above.
    shot->gameCamera = "Scene";
    auto track = std::make_shared<MainCameraTrack>();
    // With one second of easing in, half a second is half the way from x = 0 to x = 10, hence
    // about 5. At 1.5 seconds the clip has its full weight and x is exactly 10.
    track->clips = {{.name = "Look", .start = 0, .duration = 4, .easeIn = 1, .shot = shot}};
    auto& timeline = engine::resources.Create<engine::Timeline>();
    timeline.tracks = {track};
    auto& director = Add<engine::TimelineDirector>("Director");
    director.SetTimeline(&timeline);
    director.Play();

    const auto getX = [&] { return main.GetTransform().GetPosition().x; };
    Run(0.5);
    EXPECT_NEAR(getX(), 5, 0.5f);
    Run(1);
    EXPECT_EQ(getX(), 10);
    director.Stop();
    // The view goes back to the game camera in the frame after the stop, without easing.
    RunFrame();
    EXPECT_EQ(getX(), 0);
}

TEST_F(GameCameraTest, AClipThatIsFullButForAHairShowsItsCamera)
{
    KickStarter::mainCamera()->SetGameCamera(&AddCamera<_Camera>({}, "Game"));
    // Static because the handler below is turned into a plain function pointer by the unary plus.
    // That works only for a lambda without captures, and such a lambda can still reach a static
    // variable.
    static const _Camera* shown;
    EventManager::OnSwitchCamera.Add(+[](_Camera*, _Camera* camera, float) { shown = camera; });
    MainCameraPlayableBehaviour clip;
    clip.gameCamera = &AddCamera<_Camera>({}, "Scene");
    // The weight misses 1 by 0.00005, as rounding may leave it. The mixer must take this for a
    // full clip and announce its camera, or the event would never come for such a clip.
    const engine::TimelineInput input = {.behaviour = &clip, .weight = 0.99995f, .time = 1.5, .duration = 2};
    MainCameraMixer mixer;
    mixer.callCustomEvents = true;
    // The inputs are a view of one element, so the input has to outlive this call.
    mixer.ProcessFrame({.binding = nullptr, .isPlaying = true, .frameTime = 0, .clip = {}, .inputs = {&input, 1}});
    EXPECT_EQ(shown, clip.gameCamera);
}

TEST_F(GameCameraTest, StandsBehindThePlayerWhoComesThroughADoor)
{
    auto& view = AddCamera<GameCameraThirdPerson>();
    RunFrame();
    auto& start = Add<PlayerStart>("Door");
    start.GetTransform().SetPosition({5, 0, 5});
    start.GetTransform().SetEuler({0, 90, 0});
    // Placing the player at this start also switches to this camera, so the test never makes it
    // active itself.
    start.cameraOnStart = &view;
    player.turn2DCharactersIn3DSpace = true;
    start.PlacePlayerAt();
    Run(0.1);
    EXPECT_NEAR(view.SpinAngle(), 90, 0.01f);
    // Facing 90 degrees means looking along x, so behind the player is a smaller x: about 5 - 2 =
    // 3 at the camera's usual distance.
    EXPECT_LT(view.GetTransform().GetPosition().x, 4);
}

TEST_F(GameCameraTest, TurnsBehindAWalkingPlayerButNotForALeap)
{
    auto& view = AddCamera<GameCameraThirdPerson>();
    view.MakeActive();
    // Walks one unit along x in one second, in steps of the given frame time, and returns how far
    // the camera has turned. The player and the spin are put back first, so that each walk starts
    // alike.
    const auto walk = [&](double frame)
    {
        PutPlayer({});
        view.SnapToRotation(0, 0, false);
        view.SnapAngle();
        for (double time = 0; time < 1; time += frame)
        {
            PutPlayer({static_cast<float>(time), 0, 0});
            application->RunFrame(frame);
        }
        return view.SpinAngle();
    };
    const float usual = walk(1.0 / 60);
    // Also keeps the division below meaningful: with no turn at all the ratios would say nothing.
    EXPECT_GT(usual, 3);
    // The turn may differ by no more than 15 percent at half or twice the frame rate, so it has to
    // depend on the time passed and not on the number of frames.
    for (const double rate : {30, 120})
        EXPECT_NEAR(walk(1 / rate) / usual, 1, 0.15) << rate;

    // Runs a leap from a spin of zero and expects the camera not to turn in the second after it. A
    // leap not known as one would look like a very fast walk and swing the view round.
    const auto expectCalmAfter = [&](const auto& leap)
    {
        view.SnapToRotation(0, 0, false);
        view.SnapAngle();
        leap();
        Run(1);
        EXPECT_NEAR(view.SpinAngle(), 0, 0.1f);
    };
    expectCalmAfter(
        [&]
        {
            PutPlayer({5, 0, 0});
            // Here the position was set by hand, so the event alone tells the camera that this was
            // no walk. In the second case Teleport has to see to that itself.
            EventManager::Call_OnTeleport(&player.Owner());
        });
    expectCalmAfter([&] { player.Teleport({-5, 0, 0}); }); // as at the end of a skipped walk
}

TEST_F(GameCameraTest, APlayerWithTheBackToAWallIsNotInTheWay)
{
    auto& view = AddCamera<GameCameraThirdPerson>();
    view.collisionLayerMask = engine::allLayers;
    view.MakeActive();
    auto& wall = Add<engine::BoxCollider3D>("Wall");
    engine::Camera& lens = *KickStarter::mainCamera()->Camera();
    // Looks at what the lens leaves out of its picture, after a few frames for the camera to
    // react. The steps below take turns between the player and nothing, so a value left over from
    // the step before can't pass unnoticed.
    const auto expectLeftOut = [&](const engine::SceneObject* object)
    {
        Run(0.1);
        EXPECT_EQ(lens.leftOut.Get(), object);
    };
    wall.GetTransform().SetPosition({0, 1.5f, -2});
    expectLeftOut(nullptr);
    // The wall comes 0.8 nearer and pushes the camera as much closer, from about 1.2 to about 0.4
    // from the player, who would then fill the picture.
    wall.GetTransform().SetPosition({0, 1.5f, -1.2f});
    expectLeftOut(&player.Owner());

    // Another camera takes over, and the player must be drawn again although the wall hasn't
    // moved.
    AddCamera<GameCamera>().MakeActive();
    expectLeftOut(nullptr);
    // The lens has to be told even when the MainCamera component is off.
    KickStarter::mainCamera()->Disable();
    view.MakeActive();
    expectLeftOut(&player.Owner());
    // Leaving the player out belongs to the collision check, so switching off either the check or
    // the whole component must undo it.
    view.detectCollisions = false;
    expectLeftOut(nullptr);
    view.detectCollisions = true;
    expectLeftOut(&player.Owner());
    view.SetEnabled(false);
    expectLeftOut(nullptr);
}

TEST_F(GameCameraTest, OnlyTheGameHidesThePlayersMeshes)
{
    const auto addPart = [](engine::SceneObject& parent) -> engine::SceneObject&
    {
        engine::SceneObject& part = AddObject("Part");
        part.SetParent(&parent);
        return part;
    };
    engine::SceneObject &pilgrim = AddObject("Pilgrim"), &hand = addPart(pilgrim), &glove = addPart(pilgrim);
    const auto& body = pilgrim.AddComponent<engine::MeshRenderer>();
    const auto& lamp = addPart(pilgrim).AddComponent<engine::Light>();
    const auto& badge = addPart(pilgrim).AddComponent<engine::SpriteRenderer>();
    // The staff hangs on a hand that has no mesh of its own and stays visible when the player
    // hides. The finger hangs on a glove with a mesh and disappears along with the body.
    const auto& staff = addPart(hand).AddComponent<engine::MeshRenderer>();
    glove.AddComponent<engine::MeshRenderer>();
    const auto& finger = addPart(glove).AddComponent<engine::MeshRenderer>();
    pilgrim.AddComponent<Paths>();
    // The object is inactive while the Player is added, so both hand bones are set before the
    // component comes to life.
    pilgrim.SetActive(false);
    auto& walker = pilgrim.AddComponent<Player>();
    walker.leftHandBone = &hand.transform;
    walker.rightHandBone = &glove.transform;
    pilgrim.SetActive(true);
    KickStarter::SetPlayer(&walker);
    auto& view = AddCamera<GameCameraThirdPerson>();
    view.collisionLayerMask = engine::allLayers;
    view.MakeActive();
    auto& wall = Add<engine::BoxCollider3D>("Wall");
    // Lists the renderers that are switched on, in a fixed order, so that one string comparison
    // covers all five and shows the difference on failure.
    const auto describe = [&]
    {
        std::string seen;
        for (const auto& [name, part] : std::initializer_list<std::pair<const char*, const engine::Renderer*>>{
                 {"body ", &body}, {"finger ", &finger}, {"lamp ", &lamp}, {"badge ", &badge}, {"staff ", &staff}})
            seen += part->IsEnabled() ? name : "";
        return seen;
    };
    // The middle distance is the one at which the camera leaves the player out. That must not
    // touch the renderers' own switches, or Hide and Show would clash with it; the last round
    // checks that nothing stays behind.
    for (const float z : {-20.0f, -1.2f, -20.0f})
    {
        wall.GetTransform().SetPosition({0, 1.5f, z});
        Run(0.1);
        EXPECT_EQ(describe(), "body finger lamp badge staff ");
        walker.Hide();
        Run(0.1);
        EXPECT_EQ(describe(), "lamp badge staff ");
        walker.Show();
    }
}

TEST_F(GameCameraTest, GoesRoundThePlayerAndKeepsOutOfWalls)
{
    engine::SceneObject& rig = AddObject("Rig");
    engine::SceneObject& lens = AddObject("Lens");
    // The lens is a child of the rig, so this also covers a view whose engine camera isn't on the
    // same object.
    lens.SetParent(&rig);
    lens.AddComponent<engine::Camera>().isOrthographic = false;
    auto& view = rig.AddComponent<GameCameraThirdPerson>();
    view.collisionLayerMask = engine::allLayers;
    view.fastDistanceFactor = 0;
    Run(1);
    EXPECT_EQ(rig.transform.GetPosition(), engine::Vector3(0, 1.5f, -2)); // behind the player

    auto& wall = Add<engine::BoxCollider3D>("Wall");
    // The box is centred on the very spot where the camera rests, so the camera has to come
    // forward in front of its near face.
    wall.GetTransform().SetPosition({0, 1.5f, -2});
    Run(0.1);
    EXPECT_NEAR(rig.transform.GetPosition().z, -1.2f, 0.02f); // less the camera's own size
    wall.SetEnabled(false);
    Run(1);

    // The player's own body is in nobody's way, on whatever layer it is.
    player.Owner().AddComponent<engine::CapsuleCollider>().height = 4;
    // Four units high, the capsule encloses the point round which the camera turns. If it counted
    // as an obstacle, the distance would shrink from 2 at these angles.
    for (const float spin : {0.0f, 70.0f, 140.0f, 210.0f, 280.0f})
    {
        view.SnapToRotation(spin, 0, false);
        Run(0.1);
        EXPECT_NEAR(Distance(rig.transform.GetPosition(), {0, 1.5f, 0}), 2, 0.05f) << spin;
    }

    // The short way round
    view.SnapToRotation(10, 0, false);
    // From 10 to 350 the short way is 20 degrees down through zero. The spin isn't wrapped, so it
    // ends at -10 and not at 350.
    view.BeginAutoMove(4, {350, 20}, false);
    Run(0.2);
    EXPECT_LT(view.SpinAngle(), 10);
    Run(2);
    EXPECT_FALSE(view.IsAutoMoving());
    EXPECT_NEAR(view.SpinAngle(), -10, 0.01f);

    // Also to look at something, after any number of turns
    engine::Transform& bird = AddObject("Bird").transform;
    bird.SetPosition({-1, 1.5f, -50});
    // From the player the bird lies at about 181 degrees, some 21 away from 160. Taken as -179 and
    // without the two full turns, it would be over 1000 degrees off and the view would whirl
    // round.
    view.SnapToRotation(720 + 160, 0, false);
    Run(0.1);
    const float before = view.SpinAngle();
    const auto expectNear = [&](const char* when) { EXPECT_LT(std::abs(view.SpinAngle() - before), 30) << when; };
    view.SetLookAtOverride(&bird, 1);
    // Checked in every frame, as a swing the long way round could still end at the right angle.
    for (int frame = 0; frame < 90; ++frame)
    {
        RunFrame();
        expectNear("on the way there");
    }
    EXPECT_TRUE(view.IsLookAtInfluenceComplete());
    view.ClearLookAtOverride(1);
    Run(0.5);
    // The influence is only half gone when it is asked for again. It has to go on from there, so
    // 0.6 seconds are enough instead of a full one.
    view.SetLookAtOverride(&bird, 1);
    Run(0.6);
    expectNear("back again");
    EXPECT_TRUE(view.IsLookAtInfluenceComplete());
    view.ClearLookAtOverride(0);

    // It begins where the last view was, seen from the player.
    KickStarter::CameraMainTransform()->SetPosition({3, 1.5f, -3});
    // A rotation that doesn't fit the position on purpose: only the place counts. At (3, -3) the
    // camera is halfway between behind and beside the player, which is a spin of -45.
    KickStarter::CameraMainTransform()->SetRotation(engine::Quaternion::AngleAxis(10, engine::Vector3::Up));
    view.SnapToCurrentCamera(true);
    EXPECT_NEAR(view.SpinAngle(), -45, 1);

    view.doLimitSpin = true;
    const engine::Vector3 right = engine::Vector3::Right;
    // Right is at 90 degrees, which the limit brings down to 80.
    EXPECT_EQ(view.GetSpinAngle(right, -engine::Vector3::Forward), 80);
    view.minSpin = 100;
    view.maxSpin = 300;
    // Left is -90 or 270 degrees, and only the second lies between 100 and 300. The angle must be
    // turned into the range before it is limited, or it would end at 100.
    EXPECT_NEAR(view.GetSpinAngle(-right, engine::Vector3::Forward), 270, 1e-3f);
}
