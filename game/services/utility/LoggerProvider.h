#pragma once
#include "engine/scene/Component.h"

/// Once there is one, the game writes no log.
class LoggerProvider : public engine::Component
{
    REFLECT(LoggerProvider, engine::Component)

protected:
    void OnCreated() override;
};
