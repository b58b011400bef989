/*
 * Plays at random with keys, mouse and fingers while scripts take away one kind of control after
 * another, and checks that whatever lost its control stays still. The single test crosses a table
 * of ways to move with the table from GetLosses. In each case PlayAnyhow first runs freely, then
 * the loss is set and places are compared over another second of play, then the loss is lifted and
 * the input let go. The generator is seeded anew for each case, and the trace names the way, the
 * loss and the round, so a failing case can be found again.
 */
#include "engine/bodies/BoxCollider3D.h"
#include "engine/core/Random.h"
#include "engine/shapes/BoxCollider.h"
#include "interaction/dragging/DragTrack_Straight.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/ArrowPrompt.h"
#include "kernel/StateHandler.h"
#include "scripting/Interaction.h"
#include "tests/characters/PlayerMovementTest.h"
#include "tests/support/Rounds.h"

using namespace Vel;
using engine::Control;
using engine::TouchPhase;
using engine::Vector2;

/// The player does anything with the devices, while scripts take away what they control.
///     ROUNDS=20 ./test -R LostControl
class LostControlTest : public PlayerMovementTest
{
protected:
    engine::Random random;
    StateHandler& state = *KickStarter::stateHandler();
    Moveable_Drag& lever = AddLever();
    Hotspot& door = AddDoor();
    ArrowPrompt& arrows = Add<ArrowPrompt>("Arrows");

    LostControlTest()
    {
        // Without perspective the place on the screen doesn't depend on depth, so a world position
        // aims equally well at objects at other distances.
        KickStarter::CameraMain()->isOrthographic = true;
        KickStarter::CameraMainTransform()->SetPosition({0, 0, -10});
        settings->dragThreshold = 0;
        settings->dragWalkThreshold = 1;
        Run(0.5);
    }

    // --- What the player does ---

    static constexpr Control keys[] = {Control::Left, Control::Right, Control::Up, Control::Down, Control::LeftShift};

    // Aims at the lever in 30 of 100 cases and at the door in 0.7 * 0.2 = 14 of 100. The rest is
    // spread over a field of 8 by 4 units, where so small a lever would seldom be hit by chance.
    Vector2 AnyPlace()
    {
        if (random.Value() < 0.3f) return Vector2(lever.GetTransform().GetPosition());
        if (random.Value() < 0.2f) return Vector2(door.GetTransform().GetPosition());
        return {random.Range(-4.0f, 4.0f), random.Range(-2.0f, 2.0f)};
    }

    void DoAnything()
    {
        // This relies on an upper bound that is excluded, as the last valid index is one below the
        // size.
        const Control key = keys[random.Range(0, std::size(keys))];
        random.Value() < 0.6f ? Press(key) : Release(key);
        if (settings->inputMethod != InputMethod::TouchScreen)
        {
            Point(AnyPlace());
            // In 60 of 100 steps the button stays as it is, so that a press can last over several
            // moves and become a drag.
            if (random.Value() < 0.4f) random.Value() < 0.6f ? Press(Control::MouseLeft) : Release(Control::MouseLeft);
            return;
        }
        const int finger = random.Range(0, 2);
        // The second finger does nothing unless the first is down.
        if (finger == 1 && !isTouching[0]) return;
        const Vector2 place(KickStarter::CameraMain()->WorldToScreen(AnyPlace()));
        // Only a finger that is down can be lifted, with a chance of one in five. Otherwise it
        // moves, and one that is up begins a touch, so the phases of a finger come in a valid
        // order.
        const bool isEnd = isTouching[finger] && random.Value() < 0.2f;
        Touch(isEnd ? TouchPhase::Ended : isTouching[finger] ? TouchPhase::Moved : TouchPhase::Began, place, finger);
        // Set after the touch is sent, since the phase above is chosen by the former state.
        isTouching[finger] = !isEnd;
    }

    // One random action, then a tenth of a second in which the game can answer it.
    void PlayAnyhow(double seconds)
    {
        for (double time = 0; time < seconds; time += 0.1)
        {
            DoAnything();
            Run(0.1);
        }
    }

    void LetGoOfAll()
    {
        // Keys are released whether or not they are down, as the test doesn't keep count of them.
        for (const Control key : keys)
            Release(key);
        Release(Control::MouseLeft);
        // The second finger goes first, so that it is never left down alone by this loop.
        for (const int finger : {1, 0})
        {
            // The exchange clears the flag and tells whether there was a touch to end, so no
            // finger ends twice.
            if (std::exchange(isTouching[finger], false)) Touch(TouchPhase::Ended, {100, 100}, finger);
        }
    }

    // --- What scripts do ---

    struct Loss
    {
        const char* what;
        // What has to stand still under this loss. A false only means that it isn't checked, not
        // that it must move.
        bool stopsPlayer, stopsLever, stopsInteraction;
        // Called with true to take the control away and with false to give it back. The calls must
        // come in pairs, since the next case uses the same player, lever and settings.
        std::function<void(bool isLost)> set;
    };

    std::vector<Loss> GetLosses()
    {
        const auto lockPlayer = [this](bool isLost)
        {
            player.upMovementLocked = player.downMovementLocked = isLost;
            player.leftMovementLocked = player.rightMovementLocked = isLost;
        };
        const auto forbidMovement = [this](bool isLost)
        {
            // The method is kept in a member because taking and giving back are two separate
            // calls. A second true without a false between would store None and lose the real one.
            if (isLost) method = settings->movementMethod;
            settings->ChangeMovement(isLost ? MovementMethod::None : method);
        };
        return {
            {"input off", true, true, false, [this](bool isLost) { state.SetInputSystem(!isLost); }},
            {"movement off", true, false, false, [this](bool isLost) { state.SetMovementSystem(!isLost); }},
            {"no movement method", true, false, false, forbidMovement},
            {"player locked", true, false, false, lockPlayer},
            {"arrows", true, false, false, [this](bool isLost) { input.activeArrows = isLost ? &arrows : nullptr; }},
            {"cutscene", true, true, false, [this](bool isLost) { state.SetEnforceCutsceneMode(isLost); }},
            {"draggables off", false, true, false, [this](bool isLost) { state.SetDraggableSystem(!isLost); }},
            {"lever off", false, true, false, [this](bool isLost) { isLost ? lever.TurnOff() : lever.TurnOn(); }},
            {"lever gone", false, true, false, [this](bool isLost) { lever.Owner().SetActive(!isLost); }},
            {"lever disabled", false, true, false, [this](bool isLost) { lever.SetEnabled(!isLost); }},
            {"interaction off", false, false, true, [this](bool isLost) { state.SetInteractionSystem(!isLost); }}};
    }

private:
    MovementMethod method{};
    std::array<bool, 2> isTouching{};

    static Moveable_Drag& AddLever()
    {
        auto& track = Add<DragTrack_Straight>("Track");
        track.GetTransform().SetPosition({1, 1, 0});
        track.dragMovementCalculation = DragMovementCalculation::CursorPosition;
        engine::SceneObject& object = AddObject("Lever");
        // The lever sleeps until its track is set, so that it doesn't wake without one.
        object.SetActive(false);
        object.AddComponent<engine::BoxCollider3D>().size = {0.5f, 0.5f, 0.5f};
        auto& lever = object.AddComponent<Moveable_Drag>();
        lever.track = &track;
        object.SetActive(true);
        return lever;
    }

    static Hotspot& AddDoor()
    {
        engine::SceneObject& object = AddObject("Door");
        object.transform.SetPosition({-3, 1, 0});
        object.AddComponent<engine::BoxCollider>();
        return object.AddComponent<Hotspot>();
    }
};

TEST_F(LostControlTest, NothingMovesThatNobodyCanMove)
{
    struct Way
    {
        const char* name;
        InputMethod input;
        MovementMethod method;
        // Does nothing by default, so that a way without further settings can leave it out.
        std::function<void()> choose = [] {};
    };
    // The inner function copies its argument, because it is called after the outer one has
    // returned.
    const auto touch = [this](FirstPersonTouchScreen kind)
    { return [=, this] { settings->firstPersonTouchScreen = kind; }; };
    const auto move = [this](DirectMovementType type) { return [=, this] { settings->directMovementType = type; }; };
    // What a way chooses stays set for those after it, so "finger" still has the tank controls of
    // "tank".
    const Way ways[] = {
        {"keys", InputMethod::MouseAndKeyboard, MovementMethod::Direct, move(DirectMovementType::RelativeToCamera)},
        {"tank", InputMethod::KeyboardOrController, MovementMethod::Direct, move(DirectMovementType::TankControls)},
        {"clicks", InputMethod::MouseAndKeyboard, MovementMethod::PointAndClick},
        {"drags", InputMethod::MouseAndKeyboard, MovementMethod::Drag},
        {"cursor", InputMethod::MouseAndKeyboard, MovementMethod::StraightToCursor},
        {"finger", InputMethod::TouchScreen, MovementMethod::Direct},
        {"eyes", InputMethod::MouseAndKeyboard, MovementMethod::FirstPerson},
        {"one finger", InputMethod::TouchScreen, MovementMethod::FirstPerson,
         touch(FirstPersonTouchScreen::OneTouchToMoveAndTurn)},
        {"two fingers", InputMethod::TouchScreen, MovementMethod::FirstPerson,
         touch(FirstPersonTouchScreen::OneTouchToTurnAndTwoTouchesToMove)},
    };
    int walks = 0, pulls = 0;
    for (int round = FirstSeed(); round < FirstSeed() + Rounds(1); ++round)
    {
        // Nine ways with eleven losses make 99 seeds. Round 3 takes 3001 to 3099, so rounds never
        // share one.
        std::uint64_t seed = round * 1000;
        for (const Way& way : ways)
        {
            settings->inputMethod = way.input;
            settings->movementMethod = way.method;
            way.choose();
            for (const Loss& loss : GetLosses())
            {
                SCOPED_TRACE(std::string(way.name) + ", " + loss.what + ", SEED=" + std::to_string(round));
                random.Seed(++seed);
                LetGoOfAll();
                Return();
                Run(0.5);
                // Free play comes first, so that the loss can strike in the middle of a walk or a
                // pull.
                PlayAnyhow(1);
                walks += player.charState == CharState::Move;
                pulls += lever.isHeld;

                loss.set(true);
                PlayAnyhow(5); // until a way that was clicked is at its end
                const Vector2 place = Place();
                // The lever is compared by its value on the track, taken after the loss has had
                // time to work.
                const float pulled = lever.trackValue;
                PlayAnyhow(1);
                if (loss.stopsPlayer) EXPECT_EQ(Place(), place);
                if (loss.stopsLever) EXPECT_EQ(lever.trackValue, pulled);
                // A lever that stands still isn't enough: it must also have been let go.
                if (loss.stopsLever) EXPECT_FALSE(lever.isHeld);
                if (loss.stopsInteraction) EXPECT_FALSE(KickStarter::playerInteraction()->GetActiveHotspot());
                loss.set(false);

                // Nor does anything when the player asks for nothing.
                PlayAnyhow(0.5);
                LetGoOfAll();
                // Long enough for a walk begun by a click to end by itself.
                Run(5);
                const Vector2 last = Place();
                Run(0.5);
                EXPECT_EQ(Place(), last);
                EXPECT_FALSE(lever.isHeld);
                // The later cases are skipped, so the first failure isn't buried under those that
                // follow from it.
                if (HasFailure()) return;
            }
        }
    }
    // The checks above would also pass if nobody ever moved, so the free play must really have
    // walked and pulled.
    EXPECT_GT(walks, 10);
    EXPECT_GT(pulls, 0);
}
