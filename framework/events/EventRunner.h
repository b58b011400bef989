#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

namespace Vel
{

class EventBase;

/// Bindings that count while this component is enabled. Those of the whole game are in the settings.
class EventRunner : public engine::Component
{
    REFLECT(EventRunner, engine::Component, events)

public:
    std::vector<std::shared_ptr<EventBase>> events; ///< some may be none

protected:
    void OnEnabled() override;
    void OnDisabled() override;
};

} // namespace Vel
