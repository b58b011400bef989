/*
 * Measures how long EventAggregator takes to post an event to 0, 1 or 100 subscribed listeners.
 */
#include "engine/core/Object.h"
#include "game/services/EventAggregator.h"
#include "scripting/Action.h"
#include <benchmark/benchmark.h>
#include <deque>

namespace
{

struct TickEvent
{
};

class Listener : public Vel::Action
{
public:
    int heard = 0;

    void OnTick(engine::Object*, const TickEvent&) { ++heard; }
};

void PostToSubscribers(benchmark::State& state)
{
    // Subscriptions hold on to addresses, and the deque keeps its elements in place.
    std::deque<Listener> listeners(state.range(0));
    for (Listener& listener : listeners)
        EventAggregator::Subscribe(&listener, &Listener::OnTick);
    for (auto _ : state)
        EventAggregator::Post(nullptr, TickEvent{});
    // The aggregator outlives this function, so the listeners must be unsubscribed before they are
    // destroyed.
    for (Listener& listener : listeners)
        EventAggregator::Unsubscribe(&listener, &Listener::OnTick);
}
BENCHMARK(PostToSubscribers)->Arg(0)->Arg(1)->Arg(100);

} // namespace
