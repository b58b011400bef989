/*
 * Tests how posted events reach their listeners, and how script steps wait for events and send
 * them. The first tests use events and listeners of their own, which write to one shared log, so
 * that the order across listeners can be compared as a whole. The later ones run action lists
 * whose steps find an event by name or by position, and then see from the script log which list
 * went on.
 */
#include "engine/scene/Component.h"
#include "game/services/EventAggregator.h"
#include "game/services/EventContainer.h"
#include "game/services/GameEvents.h"
#include "game/services/SendEvent.h"
#include "game/services/Tinmoor2Event.h"
#include "game/services/WaitEvent.h"
#include "tests/scripting/ScriptTest.h"

namespace
{

struct BellRangEvent : Tinmoor2Event
{
    int strokes = 0;
};

struct DoorOpenedEvent : Tinmoor2Event
{
};

/// Notes what it hears, and then does what a test asks for.
class Listener : public engine::Object
{
public:
    // Shared by all listeners, since the order between them is what the tests compare. TakeHeard
    // empties it, so each check sees just what came after the last one.
    static inline std::vector<std::string> heard;

    explicit Listener(std::string name) : name(std::move(name)) {}
    const engine::Type& GetType() const override { return Vel::Action::StaticType(); }

    std::function<void()> then;

    void Listen() { EventAggregator::Subscribe(this, &Listener::OnBell); }
    void Leave() { EventAggregator::Unsubscribe(this, &Listener::OnBell); }
    void OnBell(engine::Object*, const BellRangEvent& event)
    {
        heard.push_back(name + std::to_string(event.strokes));
        // Calls a copy, because the function may set `then` to nullptr while it runs, which would
        // otherwise destroy it in the middle of its own call.
        if (const auto act = then) act();
    }

private:
    std::string name;
};

void Ring(int strokes)
{
    // The empty braces stand for the base Tinmoor2Event, which comes first when the struct is
    // initialised as an aggregate.
    EventAggregator::Post(nullptr, BellRangEvent{{}, strokes});
}

using Heard = std::vector<std::string>;
Heard TakeHeard()
{
    return std::exchange(Listener::heard, {});
}

} // namespace

TEST(EventAggregatorTest, DeliversInOrderToThoseWhoListenedAsThePostBegan)
{
    Listener a("a"), b("b"), late("late");
    a.Listen();
    b.Listen();
    // Subscribing twice counts twice, so one ring is heard as a1, b1, a1.
    a.Listen();
    EventAggregator::Post(nullptr, DoorOpenedEvent{});
    EXPECT_EQ(TakeHeard(), Heard{});
    Ring(1);
    EXPECT_EQ(TakeHeard(), (Heard{"a1", "b1", "a1"}));

    // Whoever leaves during a delivery still hears it; whoever comes waits for the next.
    a.Leave();
    a.then = [&]
    {
        a.then = nullptr;
        b.Leave();
        // Leaving again without a subscription must change nothing for the others.
        b.Leave();
        late.Listen();
        Ring(3);
    };
    Ring(2);
    // a's one Leave took its later subscription and left a before b. Ring(2) reaches a, whose
    // function posts 3 to the new list of a and late; then the outer delivery goes on to b, which
    // was there when it began.
    EXPECT_EQ(TakeHeard(), (Heard{"a2", "a3", "late3", "b2"}));
}

TEST(EventAggregatorTest, TheDestroyedHearNothing)
{
    Listener a("a");
    auto b = std::make_unique<Listener>("b");
    a.Listen();
    b->Listen();
    // Unlike one who has merely left, a listener destroyed during the delivery must not be called,
    // although it was subscribed when the post began.
    a.then = [&] { b.reset(); };
    Ring(1);
    EXPECT_EQ(TakeHeard(), Heard{"a1"});
}

class GameEventStepsTest : public ScriptTest
{
protected:
    template <class Step>
    static std::shared_ptr<Step> EventStep(std::string list, std::string event)
    {
        auto step = std::make_shared<Step>();
        step->fieldName = std::move(list);
        step->eventName = std::move(event);
        return step;
    }
};

TEST_F(GameEventStepsTest, AScriptWaitsForWhatAnotherSends)
{
    auto& waiting =
        AddList({EventStep<WaitEvent>("WaterPuzzleEvents", "WaterPuzzleFinishedEvent"), Step("opened")}, "Waiting");
    auto& sending =
        AddList({EventStep<SendEvent>("WaterPuzzleEvents", "WaterPuzzleFinishedEvent"), Step("sent")}, "Sending");

    // The second visit shows that a wait which has ended starts anew and isn't satisfied by the
    // event of the first visit.
    for (int visit = 0; visit < 2; ++visit) // steps are used again
    {
        waiting.Interact();
        Run(0.5);
        EXPECT_EQ(TakeLog(), Log{});
        sending.Interact();
        Run(0.5);
        // The sender's list goes on before the waiting one does.
        EXPECT_EQ(TakeLog(), (Log{"sent", "opened"}));
    }
}

TEST_F(GameEventStepsTest, PositionsCountWhereNoNameMovesThem)
{
    const auto& lists = EventContainer::Lists();
    // The size and the places are pinned because a step can refer to its event by these numbers,
    // as the one below does with 25 and 1.
    ASSERT_EQ(lists.size(), 33u);
    EXPECT_EQ(lists[25].name, "WaterPuzzleEvents");
    EXPECT_EQ(lists[27].events[1].name, "SetMainCamera");

    const auto byPosition = std::make_shared<WaitEvent>();
    byPosition->fieldIndex = 25;
    byPosition->eventIndex = 1;
    byPosition->fieldName = "WaterPuzzleEvents";
    byPosition->eventName = "WaterPuzzleStartEvent"; // not asked for, as the list's name moves nothing
    AddList({byPosition, Step("on")}).Interact();
    EventAggregator::Post(nullptr, Tinmoor2::MiniGames::WaterPuzzle::WaterPuzzleStartEvent{});
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log{});
    EventAggregator::Post(nullptr, Tinmoor2::MiniGames::WaterPuzzle::WaterPuzzleFinishedEvent{});
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log{"on"});
}

TEST_F(GameEventStepsTest, WithoutAnEventTheScriptGoesOn)
{
    engine::LogCapture log;
    // The first step lacks even its list, the second has the list but not the event. Neither may
    // hold up the script.
    AddList({EventStep<WaitEvent>("NoSuchEvents", "X"), EventStep<SendEvent>("WaterPuzzleEvents", "X"), Step("on")})
        .Interact();
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log{"on"});
    EXPECT_TRUE(log.Contains("There is no game event 'X' (-1) in the list 'NoSuchEvents' (-1)."));
    EXPECT_TRUE(log.Contains("'WaterPuzzleEvents'"));
}
