/*
 * Tells platforms apart; PlatformManager answers Android until it has one.
 */
#pragma once

namespace Systems::Platforms
{

enum class PlatformType
{
    Android,
    IOS,
    EpicGames,
    NintendoSwitch
};

} // namespace Systems::Platforms
