/*
 * Checks the order, removal and results of events whose handlers are methods of objects. A
 * Listener adds its calls to a shared list as id * 10 + number, so 21 means that listener 2 heard
 * a 1. Comparing the whole list therefore checks who was called, how often and in which order.
 */
#include "engine/core/Event.h"
#include "engine/reflect/Register.h"
#include <gtest/gtest.h>

using namespace engine;

namespace
{

class Listener : public Object
{
    REFLECT(Listener, Object)

public:
    int id = 0;
    std::vector<int>* heard = nullptr;
    std::function<void()> action;

    void OnNumber(int number)
    {
        heard->push_back(id * 10 + number);
        if (action) action();
    }
    int Answer() { return id; }
};

} // namespace

REGISTER_TYPE(Listener)

TEST(EventTest, FiringWalksTheHandlersAsTheyWereWhenItBegan)
{
    std::vector<int> heard;
    Event<void(int)> event;
    event(0);

    Listener first, second;
    for (Listener* listener : {&first, &second})
        listener->heard = &heard;
    first.id = 1;
    second.id = 2;
    event.Add(&first, &Listener::OnNumber);
    event.Add(&second, &Listener::OnNumber);
    // Changes the event in the middle of its own call. The second listener must still be heard in
    // this round, as 21, and the added handler must wait for the next one, where the first
    // listener answers twice.
    first.action = [&]
    {
        event.Remove(&second, &Listener::OnNumber);
        event.Add(&first, &Listener::OnNumber);
    };
    event(1);
    EXPECT_EQ(heard, (std::vector{11, 21}));

    first.action = nullptr;
    event(2);
    EXPECT_EQ(heard, (std::vector{11, 21, 12, 12}));
}

TEST(EventTest, RemovesTheLastEqualHandlerAndSkipsTheDead)
{
    std::vector<int> heard;
    Event<void(int)> event;
    Listener first;
    first.heard = &heard;
    first.id = 1;
    {
        Listener second;
        second.heard = &heard;
        second.id = 2;
        event.Add(&first, &Listener::OnNumber);
        event.Add(&second, &Listener::OnNumber);
        event.Add(&first, &Listener::OnNumber);
        // If the earlier of the two equal handlers went instead, the order below would be 21, 11.
        event.Remove(&first, &Listener::OnNumber);
        event(1);
        EXPECT_EQ(heard, (std::vector{11, 21}));
    }
    event(2);
    EXPECT_EQ(heard, (std::vector{11, 21, 12}));

    event.Remove(&first, &Listener::OnNumber);
    // No equal handler is left by now, so this call must change nothing.
    event.Remove(&first, &Listener::OnNumber);
    event(3);
    EXPECT_EQ(heard.size(), 3u);
}

TEST(EventTest, TheLastHandlersResultCounts)
{
    Event<int()> event;
    EXPECT_EQ(event(), 0);
    Listener first, second;
    first.id = 1;
    second.id = 2;
    event.Add(&first, &Listener::Answer);
    event.Add(&second, &Listener::Answer);
    EXPECT_EQ(event(), 2);
}
