#pragma once
#include <cstdlib>

/// How often a random test runs: a few times in the usual run, ROUNDS times as often when that is set.
///     ROUNDS=50 ./test -R Random
inline int Rounds(int usual)
{
    const char* factor = std::getenv("ROUNDS");
    return usual * (factor ? std::atoi(factor) : 1);
}

/// With which random numbers it begins: SEED=12 repeats a round that failed.
inline int FirstSeed()
{
    const char* seed = std::getenv("SEED");
    return seed ? std::atoi(seed) : 0;
}
