/*
 * Generates grounds from seeds, sends a walker across them and asserts after each frame that it is
 * on the floor, not too fast and not late. MakeScene has to run first: it seeds the draws and sets
 * the ground, the floor and the others that the remaining methods use. RunUnevenFrame is the
 * common step of both kinds of walk. Walk is the strict one, for a character who moves itself with
 * plain settings, and also watches its pace. WalkAnyhow allows for bodies, outside movers, random
 * options and interruptions, and so has wider bounds.
 */
#include "characters/Player.h"
#include "engine/bodies/Body2D.h"
#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/math/Numbers.h"
#include "tests/navigation/GroundTest.h"
#include "tests/support/RandomOptions.h"
#include "tests/support/Rounds.h"
#include <cstdlib>
#include <numbers>

using namespace Vel;
using engine::Vector2;
using engine::Vector3;

/// Characters walk between random places of random grounds, with holes and others in the way, at an uneven frame rate.
/// Every step is checked. WALKS sets how many grounds are tried, and WALK the only one.
/// What moves the body of a walker.
enum class Mover
{
    // The order counts: the seed modulo 6 picks the mover, so a new value or another order gives
    // known seeds a different scene.
    Itself,
    KinematicBody,
    FreeBody,
    SomebodyElse, ///< along its way, without regard for its corners
    Animation,    ///< where it faces, so that it goes in a curve
    Sprite        ///< itself, when the sprite shows another picture
};
ENUM_NAMES(Mover, Itself, KinematicBody, FreeBody, SomebodyElse, Animation, Sprite)

class RandomWalkTest : public GroundTest, public testing::WithParamInterface<Vel_NavigationMethod>
{
protected:
    // Draws of scene, options and frame times come from here. An extra draw anywhere shifts those
    // after it, and a seed then stands for another walk.
    engine::Random random;
    engine::Region floor; ///< without the places of characters
    std::vector<engine::Ref<NPC>> others;
    // When others walk about, Walk gives the walker twice the time and doesn't check whether it
    // passes through somebody.
    bool isCrowdMoving = false;
    int pictures = 0;
    Mover mover = Mover::Itself;

    // Null unless the mover is Sprite.
    engine::Ref<engine::SpriteRenderer> picture;

    static constexpr float slack = 0.01f; ///< how far a way may lie beyond the edge

    /// Uneven, around the center.
    Outline MakeOutline(Vector2 center, float minRadius, float maxRadius, int corners)
    {
        // The angle grows evenly and only the radius is random, so the outline can't cross itself
        // and its center is inside.
        Outline outline;
        for (int corner = 0; corner < corners; ++corner)
        {
            const float angle = 2 * std::numbers::pi_v<float> * corner / corners;
            outline.push_back(center + Vector2(std::cos(angle), std::sin(angle)) * random.Range(minRadius, maxRadius));
        }
        return outline;
    }

    // The square may reach beyond the ground, so a place from here need not be on the floor.
    Vector2 AnyPlace(float radius = 8) { return {random.Range(-radius, radius), random.Range(-radius, radius)}; }

    /// With room around it.
    Vector2 PlaceOnFloor()
    {
        // Draws until a place and the four points 0.2 around it are on the floor. It asks the
        // current ground, so the ground must be open, and it would not return if no such place
        // existed.
        for (;;)
        {
            const Vector2 place = AnyPlace();
            bool hasRoom = true;
            for (const Vector2 side : {Vector2(0.2f, 0), Vector2(-0.2f, 0), Vector2(0, 0.2f), Vector2(0, -0.2f)})
                hasRoom = hasRoom && ground->IsOnFloor(place + side);
            if (hasRoom) return place;
        }
    }

    void MakeScene(int seed)
    {
        // Seeding comes before the first draw, so that a ground can be repeated from its number
        // alone.
        random.Seed(seed);
        OpenScene("Empty");
        // These refer to characters of the scene that has just been replaced.
        others.clear();
        ground = &AddGround(MakeOutline({}, 4, 9, random.Range(5, 16)));
        ground->characterEvasion = CharacterEvasion::OnlyStationaryCharacters;
        ground->characterEvasionPoints = static_cast<CharacterEvasionPoints>(random.Range(0, 3));
        for (int hole = random.Range(0, 8); hole > 0; --hole)
            AddHole(MakeOutline(AnyPlace(5), 0.3f, 1.5f, random.Range(3, 9)));
        Open(GetParam());
        // Read after Open, when the holes have become paths of the polygon, and before the others
        // are added. Taken later, it could have their places cut out as well, and standing next to
        // somebody would count as off the floor.
        const engine::PolygonCollider& polygon = *ground->PolygonCollider2Ds().front();
        std::vector<Outline> paths;
        for (std::size_t path = 0; path < polygon.GetPathCount(); ++path)
            paths.push_back(polygon.GetPath(path));
        floor = engine::Region(paths);

        // Others who go about make it look for a better way from time to time.
        isCrowdMoving = random.Value() < 0.5f;
        // With a standing crowd nothing changes on the way, and the frequency is 0.
        settings->pathfindUpdateFrequency = isCrowdMoving ? 0.4f : 0;
        for (int other = random.Range(0, 4); other > 0; --other)
            others.emplace_back(&AddCharacter(PlaceOnFloor(), 0.4f));
    }

    /// Or into the place of somebody who stands there.
    float DistanceFromFreeFloor(Vector2 place) const
    {
        // Unlike floor, this reads the polygon as it is now, with the places that are cut out for
        // standing characters.
        return Distance(ground->PolygonCollider2Ds().front()->ClosestPoint(place), place);
    }

    void RunUnevenFrame(NPC* walker = nullptr)
    {
        for (const engine::Ref<NPC>& other : others)
        {
            // An idle one sets out with a chance of 1 in 100 per frame, so that some stand while
            // others walk.
            if (isCrowdMoving && other->charState == CharState::Idle && random.Value() < 0.01f)
                other->MoveToPoint(PlaceOnFloor(), false, true);
        }
        // One frame in twenty or so lasts a quarter of a second, as if the program had hung. The
        // others lie between 144 and 25 frames per second.
        const double time = random.Value() < 0.05f ? 0.25 : random.Range(1 / 144.0f, 1 / 25.0f);
        if (walker && IsMovedByOthers()) MoveFromOutside(*walker, static_cast<float>(time));
        // In about a tenth of the frames the picture stays the same, and with antiGlideMode the
        // walker has to make up for it later. The counter gives each sprite a new name.
        if (picture && random.Value() < 0.9f)
            picture->sprite = &engine::resources.Create<engine::Sprite>("Step " + std::to_string(++pictures));
        application->RunFrame(time);
    }

    bool IsMovedByOthers() const { return mover == Mover::SomebodyElse || mover == Mover::Animation; }

    void MoveFromOutside(NPC& walker, float time) const
    {
        const Vector2 place = PlaceOf(walker);
        const Vector3 forward = walker.TransformForward();
        // Facing is a direction in x and z, and its z becomes the y of the 2D scene. SomebodyElse
        // heads straight for the current target position instead.
        const Vector2 way =
            mover == Mover::Animation ? Vector2(forward.x, forward.z) : Vector2(walker.GetTargetPosition()) - place;
        const float step = walker.walkSpeedScale * time;
        // Outside these states the walker is standing, turning or done, and a push would carry it
        // off its place.
        const bool isOnItsWay = walker.IsMovingAlongPath() && walker.charState == CharState::Move;
        if (isOnItsWay) walker.GetTransform().SetPosition(place + way.Normalized() * step);
    }

    NPC& AddWalker()
    {
        engine::SceneObject& object = AddObject("Walker");
        // Kept inactive until body, collider, player and switches are in place, so that it doesn't
        // start half set up.
        object.SetActive(false);
        object.transform.SetPosition(PlaceOnFloor());
        object.AddComponent<engine::CircleCollider>().SetRadius(0.4f);
        const bool hasBody = mover == Mover::KinematicBody || mover == Mover::FreeBody;
        if (hasBody) object.AddComponent<engine::Body2D>().isKinematic = mover == Mover::KinematicBody;
        // Its own player is sent on a walk like anybody else, however it is moved otherwise.
        const bool isPlayer = random.Value() < 0.4f;
        NPC& walker = isPlayer ? object.AddComponent<Player>() : object.AddComponent<NPC>();
        settings->movementMethod = static_cast<MovementMethod>(random.Range(0, 6));
        KickStarter::SetPlayer(engine::Cast<Player>(&walker));
        // They make room for a player and stand their ground for an NPC.
        for (const engine::Ref<NPC>& other : others)
            other->moveOutOfPlayersWay = isPlayer;
        walker.useRigidbody2DForMovement = hasBody;
        walker.ignoreGravity = true;
        // The character then merely turns, and MoveFromOutside supplies the movement. Otherwise
        // both would move it and it would be too fast.
        if (IsMovedByOthers()) walker.motionControl = MotionControl::JustTurning;
        picture = nullptr;
        if (mover == Mover::Sprite)
        {
            picture = &object.AddComponent<engine::SpriteRenderer>();
            walker.spriteChild = &object.transform;
            walker.antiGlideMode = true;
        }
        object.SetActive(true);
        return walker;
    }

    /// All that the designers can choose, but for what slows it down so much that it takes its time.
    std::string ChooseOptions(NPC& walker)
    {
        // The chosen names are returned for the trace, so that a failure tells which options were
        // on.
        RandomOptions options(random, engine::NameOf(mover));
        walker.retroPathfinding = options.Choose("retroPathfinding");
        walker.turnBeforeWalking = options.Choose("turnBeforeWalking");
        settings->alwaysPathfindInSpriteDirection = options.Choose("alwaysPathfindInSpriteDirection");
        settings->experimentalAccuracy = options.Choose("experimentalAccuracy");
        settings->destinationAccuracy = options.Choose("destinationAccuracy") ? 1 : 0.8f;
        ground->characterEvasionMethod =
            options.Choose("Push") ? CharacterEvasionMethod::Push : CharacterEvasionMethod::Carve;
        if (options.Choose("AllCharacters")) ground->characterEvasion = CharacterEvasion::AllCharacters;
        settings->verticalReductionFactor = options.Choose("verticalReductionFactor") ? 0.6f : 1;
        if (options.Choose("deceleration")) walker.acceleration = walker.deceleration = 30;
        return options.chosen;
    }

    /// On its way it may be sent elsewhere, stopped or made to look for a better way.
    void WalkAnyhow(NPC& walker);

    void Walk(NPC& walker);
};

void RandomWalkTest::Walk(NPC& walker)
{
    const Vector2 start = PlaceOf(walker);
    // One target in five is drawn without regard to the floor, so it may lie in a hole or beyond
    // the edge.
    const Vector2 target = random.Value() < 0.2f ? AnyPlace() : PlaceOnFloor();
    const bool run = random.Value() < 0.3f;
    engine::LogCapture log;
    walker.MoveToPoint(target, run, true);
    // The target is on a part that can't be reached, which is no failure here. The walk is dropped
    // before the checks begin.
    if (log.Contains("cannot build spanning tree")) return walker.EndPath();

    SCOPED_TRACE(testing::Message() << "from " << start.x << ", " << start.y << " to " << target.x << ", " << target.y);
    const auto nodes = [&] { return walker.activePath ? walker.activePath->nodes : std::vector<Vector3>(); };
    const float length = walker.activePath ? walker.activePath->GetTotalLength() : 0;
    // The time for the length at walking speed, plus 3 seconds. With a length of 8 and a speed of
    // 2 that is 7 seconds, or 11 among a moving crowd, which causes detours.
    const double end = engine::clock.GetTime() + (isCrowdMoving ? 2 : 1) * length / walker.walkSpeedScale + 3;
    const float topSpeed = run ? walker.runSpeedScale : walker.walkSpeedScale;

    // Who begins in somebody else's place goes out of it.
    float inOthers = std::max(slack, DistanceFromFreeFloor(start));
    float speed = 0;
    std::vector<Vector3> way = nodes();
    while (walker.activePath || walker.charState != CharState::Idle)
    {
        const Vector2 before = PlaceOf(walker);
        // The path is gone once the walker arrives, so the last nodes seen are kept for the checks
        // of corners and end.
        way = nodes().empty() ? way : nodes();
        RunUnevenFrame();
        const Vector2 now = PlaceOf(walker);
        const float time = engine::clock.GetFrameTime();
        const float step = Distance(before, now);
        const auto place = testing::Message() << " at " << now.x << ", " << now.y;
        ASSERT_LT(engine::clock.GetTime(), end) << "stuck" << place;
        ASSERT_LE(Distance(floor.ClosestPoint(now), now), slack) << "off the floor" << place;
        if (!isCrowdMoving)
        {
            ASSERT_LE(DistanceFromFreeFloor(now), inOthers + 1e-3f) << "through somebody" << place;
            inOthers = std::max(slack, DistanceFromFreeFloor(now));
        }
        ASSERT_LE(step, topSpeed * time * 1.01f + 1e-4f) << "leaps" << place;

        // Once it is on its way it keeps its pace; only at a corner the straight line is shorter than the way.
        std::vector<Vector3> corners = nodes();
        // The nodes from before and after the frame are both needed, since a corner that was
        // passed in this frame may have left the path already.
        corners.insert(corners.end(), way.begin(), way.end());
        const bool isAtCorner = std::ranges::any_of(corners, [&](const Vector3& node)
                                                    { return Distance(Vector2(node), now) < step + topSpeed * time; });
        // The last stretch is left out of the pace check, as the walker may slow down there.
        const bool isNearEnd = !way.empty() && Distance(Vector2(way.back()), now) < 1 + 2 * topSpeed * time;
        const float lastSpeed = std::exchange(speed, step / time);
        // The speed may drop by at most 5 percent from one frame to the next. In the first frame
        // the last speed is 0, so setting off is no failure.
        if (walker.activePath && !isAtCorner && !isNearEnd) ASSERT_GT(speed, lastSpeed * 0.95f) << "falters" << place;
    }
    // It stops at once when the feet do, and where it was sent to.
    const Vector2 stop = PlaceOf(walker);
    // One more frame after arrival must leave the place exactly as it was.
    RunUnevenFrame();
    EXPECT_EQ(PlaceOf(walker), stop) << "slides";
    if (!way.empty()) EXPECT_LT(Distance(Vector2(way.back()), stop), 0.33f);
}

TEST_P(RandomWalkTest, NobodyGetsStuckOrLeavesTheFloor)
{
    settings->verticalReductionFactor = 1;
    const char* only = std::getenv("WALK");
    const char* count = std::getenv("WALKS");
    const int first = only ? std::atoi(only) : 1;
    // WALK wins over WALKS: with WALK=7 and WALKS=50 only ground 7 is tried. Without either,
    // grounds 1 to 12 are.
    const int last = only ? first : count ? std::atoi(count) : 12;
    for (int seed = first; seed <= last; ++seed)
    {
        SCOPED_TRACE("ground " + std::to_string(seed));
        MakeScene(seed);
        NPC& walker = AddCharacter(PlaceOnFloor(), 0.4f);
        // A failed ASSERT leaves only Walk itself, so the loop has to ask whether to go on.
        for (int walk = 0; walk < 4 && !HasFatalFailure(); ++walk)
            Walk(walker);
        if (HasFailure()) return;
    }
}

void RandomWalkTest::WalkAnyhow(NPC& walker)
{
    const Vector2 target = PlaceOnFloor();
    const bool run = random.Value() < 0.3f;
    walker.MoveToPoint(target, run, true);
    const float length = walker.activePath ? walker.activePath->GetTotalLength() : 0;
    // Wider than in Walk: a length of 8 at a speed of 2 gives 3 * 8 / 2 + 6 = 18 seconds, since
    // turning and options cost time.
    const double end = engine::clock.GetTime() + 3 * length / walker.walkSpeedScale + 6;
    // One walk in five is called off after 0.1 to 3 seconds. For the rest the value equals the
    // end, at which the walk would fail as stuck anyway.
    const double interruption = random.Value() < 0.2f ? engine::clock.GetTime() + random.Range(0.1f, 3.0f) : end;
    const float topSpeed = run ? walker.runSpeedScale : walker.walkSpeedScale;
    Vector2 destination = PlaceOf(walker);
    while (walker.activePath || walker.charState != CharState::Idle)
    {
        if (engine::clock.GetTime() >= interruption) walker.EndPath();
        // A new search may replace the path under way, so the destination is read anew before each
        // frame.
        if (walker.activePath && !walker.activePath->nodes.empty())
            destination = Vector2(walker.activePath->nodes.back());

        const Vector2 before = PlaceOf(walker);
        RunUnevenFrame(&walker);
        const float time = engine::clock.GetFrameTime();
        const Vector2 now = PlaceOf(walker);
        const auto place = testing::Message() << " at " << now.x << ", " << now.y << " on the way to " << destination.x
                                              << ", " << destination.y;
        ASSERT_LT(engine::clock.GetTime(), end) << "stuck" << place;
        ASSERT_LE(Distance(floor.ClosestPoint(now), now), slack) << "off the floor" << place;
        for (const engine::Ref<NPC>& other : others)
            ASSERT_LE(Distance(floor.ClosestPoint(PlaceOf(*other)), PlaceOf(*other)), slack) << "another, too" << place;
        // Bodies move in whole physics steps.
        const float stepTime = mover == Mover::Itself || IsMovedByOthers() ? time : time + engine::clock.physicsStep;
        ASSERT_LE(Distance(before, now), topSpeed * stepTime * 1.01f + 1e-3f) << "leaps" << place;
    }
    // A walk that was called off may end anywhere, so arrival is checked only if it ended before
    // the interruption.
    if (engine::clock.GetTime() < interruption) EXPECT_LT(Distance(destination, PlaceOf(walker)), 0.5f);
}

TEST_P(RandomWalkTest, WhoeverMovesTheBodyItArrives)
{
    const char* only = std::getenv("WALK");
    const int first = only ? std::atoi(only) : 1;
    const int last = only ? first : Rounds(18);
    for (int seed = first; seed <= last; ++seed)
    {
        // Set before AddWalker, which chooses components by it. Seeds 1 to 18 give each of the six
        // movers three grounds.
        mover = static_cast<Mover>(seed % 6);
        MakeScene(seed);
        NPC& walker = AddWalker();
        SCOPED_TRACE("ground " + std::to_string(seed) + ": " + ChooseOptions(walker));
        Run(0.1); // who stands in somebody else is pushed out
        for (int walk = 0; walk < 4 && !HasFatalFailure(); ++walk)
            WalkAnyhow(walker);
        if (HasFailure()) return;
    }
}

// Both tests run once per method, and the method's name becomes part of the test name.
INSTANTIATE_TEST_SUITE_P(Navigation, RandomWalkTest,
                         testing::Values(Vel_NavigationMethod::PolygonCollider, Vel_NavigationMethod::AStar2D),
                         [](const auto& info) { return std::string(engine::NameOf(info.param)); });
