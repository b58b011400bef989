#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"

/// Lets its object swing about the place where it stands, as a boat does at anchor. It goes on while the game is
/// paused.
class Sway : public engine::Component
{
    REFLECT(Sway, engine::Component, distance, angle, growth, seconds, delay)

public:
    engine::Vector3 distance; ///< to either side
    float angle = 0;          ///< in degrees, to either side
    float growth = 0;         ///< how much larger and smaller it gets, as a part of its size
    float seconds = 4;        ///< there and back
    float delay = 0;          ///< in seconds, so that neighbours don't swing as one

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Vector3 position;
    engine::Vector3 scale;
    float rotation = 0;
};
