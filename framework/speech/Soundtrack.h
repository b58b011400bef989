#pragma once
#include "speech/Sound.h"

namespace Vel
{

struct MainData;

/// Plays tracks one after another.
class Soundtrack : public Sound
{
    REFLECT(Soundtrack, Sound)

public:
    virtual void SaveMainData(MainData& /*mainData*/) const {}
    virtual void LoadMainData(const MainData& /*mainData*/) {}
};

} // namespace Vel
