#pragma once
#include "engine/scene/Component.h"
#include <span>
#include <string>

/// Turns the named events of an animation into events of the game.
class IAnimatorEventSender : public engine::Component
{
    REFLECT(IAnimatorEventSender, engine::Component)
    REFLECT_OPERATIONS(SendEvent)

public:
    void SendEvent(const std::string& eventName);

protected:
    struct NamedEvent
    {
        std::string_view name;
        void (*post)(engine::Object* sender);
    };

    virtual std::span<const NamedEvent> GetEvents() const = 0;
};
