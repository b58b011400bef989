#pragma once
#include "engine/core/Random.h"
#include <string>
#include <string_view>

/// Turns some options on at random, and remembers their names for whoever has to find out what failed.
class RandomOptions
{
public:
    std::string chosen;

    RandomOptions(engine::Random& random, std::string_view beginning) : chosen(beginning), random(random) {}

    bool Choose(const std::string& name)
    {
        const bool isOn = random.Value() < 0.3f;
        if (isOn) chosen += ", " + name;
        return isOn;
    }

private:
    engine::Random& random;
};
