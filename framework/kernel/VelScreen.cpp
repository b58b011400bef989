/*
 * Reads the size of the player's screen from the engine at each call and derives the ratio and the
 * longest side from it; nothing is stored.
 */
#include "kernel/VelScreen.h"
#include "engine/graphics/Screen.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include <algorithm>

namespace Vel
{

int VelScreen::width()
{
    return engine::Screen::GetWidth();
}

int VelScreen::height()
{
    return engine::Screen::GetHeight();
}

float VelScreen::AspectRatio()
{
    // The casts come first, since whole numbers would turn 1920 by 1080 into 1.
    return static_cast<float>(width()) / static_cast<float>(height());
}

int VelScreen::LongestDimension()
{
    return std::max(width(), height());
}

engine::Rect VelScreen::safeArea()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->relyOnSafeArea) return engine::Screen::GetSafeArea();

    return {0, 0, static_cast<float>(width()), static_cast<float>(height())};
}

} // namespace Vel
