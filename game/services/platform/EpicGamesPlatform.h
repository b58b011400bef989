#pragma once
#include "game/services/platform/IPlatform.h"

namespace Systems::Platforms
{

/// This store isn't asked for anything.
class EpicGamesPlatform : public IPlatform
{
public:
    PlatformType GetPlatformType() const override { return PlatformType::EpicGames; }
};

} // namespace Systems::Platforms
