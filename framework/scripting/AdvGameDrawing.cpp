// Drawing in the GUI pass
#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "kernel/KickStarter.h"
#include "kernel/VelScreen.h"
#include "menus/MenuManager.h"
#include "scripting/AdvGame.h"
#include "scripting/TextEffects.h"

namespace Vel
{

// Both sizes are multiplied by the screen's width, but centreY by its height. On a screen of 1920
// x 1080, a centre of 0.5, 0.5 with sizes of 0.1 gives a square of 192 pixels whose upper left
// corner is at 864, 444.
engine::Rect AdvGame::GUIRect(float centreX, float centreY, float width, float height)
{
    const auto screenWidth = static_cast<float>(VelScreen::width());
    const auto screenHeight = static_cast<float>(VelScreen::height());
    const engine::Vector2 size = {screenWidth * width, screenWidth * height};
    return {screenWidth * centreX - size.x / 2, screenHeight * centreY - size.y / 2, size.x, size.y};
}

engine::Rect AdvGame::GUIBox(float centreX, float centreY, float size)
{
    return GUIRect(centreX, centreY, size, size);
}

engine::Rect AdvGame::GUIBox(engine::Vector2 screenPosition, float size)
{
    const auto screenWidth = static_cast<float>(VelScreen::width());
    const auto screenHeight = static_cast<float>(VelScreen::height());
    // The GUI counts from the top, so y is turned round: with a height of 1080, 270 from below
    // becomes 0.75, which GUIRect turns into 810 from the top.
    return GUIBox(screenPosition.x / screenWidth, (screenHeight - screenPosition.y) / screenHeight, size);
}

/// The text and what is around it are one picture, which fades as a whole.
void AdvGame::DrawTextEffect(const engine::Rect& place, const std::string& text, engine::GuiStyle& style,
                             const engine::Color& outColor, const engine::Color& inColor, float size,
                             TextEffects textEffects)
{
    // Leaving here keeps the caller's style as it was, background included, since nothing has been
    // drawn yet.
    if (text.empty() || textEffects == TextEffects::None) return;

    const MenuManager* menus = KickStarter::menuManager();
    // The size acts as a divisor: a safe area 2000 wide and a size of 2 give 5. Zero and negative
    // sizes stay as they are, which also avoids dividing by zero.
    if (menus->scaleTextEffects && size > 0) size = VelScreen::safeArea().width / 200 / size;

    const engine::Color textColor = inColor; // which may be that of the style
    const bool isColoured = engine::Contains(text, "<color=");
    // The effects go into a copy, so that the caller's style doesn't keep the outline and the
    // shadow.
    engine::GuiStyle shown = style;
    shown.color = textColor;
    shown.outlineColor = shown.shadowColor = isColoured ? engine::Color::Black : outColor;
    // With a size of 4 the outline is 2 wide, while the shadow is moved by 4 both ways.
    if (textEffects == TextEffects::Outline || textEffects == TextEffects::OutlineAndShadow) shown.outline = size / 2;
    if (textEffects == TextEffects::Shadow || textEffects == TextEffects::OutlineAndShadow) shown.shadow = {size, size};
    engine::gui.Label(place, text, &shown);

    style.background = nullptr; // what comes on top has none
    style.color = textColor;
}

} // namespace Vel
