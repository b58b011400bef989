#pragma once
#include "game/services/platform/IPlatform.h"

namespace Systems::Platforms
{

/// The player has signed in before the game starts.
class NintendoSwitchPlatform : public IPlatform
{
public:
    NintendoSwitchPlatform();

    bool IsAuthenticated() const override { return true; }
    PlatformType GetPlatformType() const override { return PlatformType::NintendoSwitch; }
};

} // namespace Systems::Platforms
