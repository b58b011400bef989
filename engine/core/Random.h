#pragma once
#include <cstdint>

namespace engine
{

/// Random numbers that come in the same order after the same seed, on every platform.
class Random
{
public:
    constexpr explicit Random(std::uint64_t seed = 0) { Seed(seed); }

    constexpr void Seed(std::uint64_t seed)
    {
        state = 0;
        Next();
        state += seed;
        Next();
    }

    /// From `min` up to, but not including, `maxExcluded`; `min` when there is nothing between them.
    int Range(int min, int maxExcluded);

    /// Both ends included.
    float Range(float min, float max);

    /// From 0 to 1, both included.
    float Value();

private:
    std::uint64_t state = 0;

    constexpr std::uint32_t Next();
};

/// The one that the whole game draws from. Belongs to the main thread.
extern Random random;

constexpr std::uint32_t Random::Next()
{
    // PCG32: a linear step, of which the best bits are mixed by a shift and a rotation.
    const std::uint64_t old = state;
    state = old * 6364136223846793005u + 1442695040888963407u;
    const auto mixed = static_cast<std::uint32_t>((old >> 18 ^ old) >> 27);
    const auto turn = static_cast<std::uint32_t>(old >> 59);
    return mixed >> turn | mixed << (-turn & 31);
}

} // namespace engine
