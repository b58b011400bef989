#pragma once
#include "engine/core/Event.h"

/// The bus by which the game's own parts and its scripts talk: everyone who subscribed to just this class of event
/// hears it, at once and in the order of subscription. Subscribe when enabled, unsubscribe when disabled.
///     EventAggregator::Subscribe(this, &Board::OnTileClicked); // void OnTileClicked(engine::Object*, const
///     TileClickedEvent&) EventAggregator::Post(this, TileClickedEvent{tile});
class EventAggregator
{
public:
    template <class T>
    class Event
    {
    public:
        static void Post(engine::Object* sender, const T& eventData) { EventCallback(sender, eventData); }

    private:
        friend class EventAggregator;
        inline static engine::Event<void(engine::Object* sender, const T& eventData)> EventCallback;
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
