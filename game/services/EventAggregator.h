#pragma once
#include "engine/core/Event.h"

/// The bus by which the game's own parts and its scripts talk: everyone who subscribed to just this class of event
/// hears it, at once and in the order of subscription. Components listen when they are enabled:
///     Listen(EventAggregator::Event<TileClickedEvent>::EventCallback, &Board::OnTileClicked);
///     EventAggregator::Post(this, TileClickedEvent{{}, tile});
class EventAggregator
{
public:
    template <class T>
    class Event
    {
    public:
        inline static engine::Event<void(engine::Object* sender, const T& eventData)> EventCallback;

        static void Post(engine::Object* sender, const T& eventData) { EventCallback(sender, eventData); }
    };

    template <class T, class Target, class Class>
    static void Subscribe(Target* target, void (Class::*operation)(engine::Object* sender, const T& eventData))
    {
        Event<T>::EventCallback.Add(target, operation);
    }

    /// Takes out the last equal subscription; does nothing when there is none.
    template <class T, class Target, class Class>
    static void Unsubscribe(Target* target, void (Class::*operation)(engine::Object* sender, const T& eventData))
    {
        Event<T>::EventCallback.Remove(target, operation);
    }

    template <class T>
    static void Post(engine::Object* sender, const T& eventData)
    {
        Event<T>::Post(sender, eventData);
    }
};
