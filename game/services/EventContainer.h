#pragma once
#include <string_view>
#include <vector>

namespace engine
{
class Object;
}
class WaitEvent;

/// The events that scripts know, in named lists.
class EventContainer
{
public:
    /// One class of events, and what the bus does for it. Every post hands over the same object.
    struct Prototype
    {
        std::string_view name;
        void (*post)(engine::Object* sender);
        void (*subscribe)(WaitEvent* step);
        void (*unsubscribe)(WaitEvent* step);
    };

    struct List
    {
        std::string_view name;
        std::vector<Prototype> events;
    };

    static const std::vector<List>& Lists();
};
