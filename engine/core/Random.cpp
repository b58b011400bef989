#include "engine/core/Random.h"

#include "engine/math/Numbers.h"

namespace engine
{

constinit Random random;

int Random::Range(int min, int maxExcluded)
{
    if (maxExcluded <= min) return min;

    // Draws below the remainder are repeated, else the first numbers would come more often.
    const auto count = static_cast<std::uint32_t>(maxExcluded) - static_cast<std::uint32_t>(min);
    const std::uint32_t remainder = -count % count;
    std::uint32_t draw = Next();
    while (draw < remainder)
        draw = Next();
    return static_cast<int>(static_cast<std::uint32_t>(min) + draw % count);
}

float Random::Range(float min, float max)
{
    return Lerp(min, max, Value());
}

float Random::Value()
{
    constexpr int bits = 24; // as many as a float holds exactly
    return static_cast<float>(Next() >> (32 - bits)) / ((1 << bits) - 1);
}

} // namespace engine
