// Drawing in the GUI pass
#include "engine/gui/Gui.h"
#include "kernel/KickStarter.h"
#include "kernel/VelScreen.h"
#include "menus/MenuManager.h"
#include "scripting/AdvGame.h"
#include "scripting/TextEffects.h"

namespace Vel
{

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
    return GUIBox(screenPosition.x / screenWidth, (screenHeight - screenPosition.y) / screenHeight, size);
}

namespace
{

/// The text with black in place of its colours, for what lies behind it.
std::string Blacken(const std::string& text)
{
    const std::string opening = "<color=";
    std::string result;
    std::size_t start = 0;
    for (std::size_t tag = text.find(opening); tag != text.npos; tag = text.find(opening, start))
    {
        const std::size_t end = text.find('>', tag);
        if (end == text.npos) break;

        result += text.substr(start, tag - start) + "<color=black>";
        start = end + 1;
    }
    return result + text.substr(start);
}

/// The text with copies of it behind.
void DrawWithCopies(const engine::Rect& place, const std::string& text, engine::GuiStyle& style,
                    const engine::Color& outColor, const engine::Color& inColor,
                    std::initializer_list<engine::Vector2> offsets)
{
    if (style.background) engine::gui.Label(place, "", &style);
    style.background = nullptr;

    const std::string copy = Blacken(text);
    style.color = outColor;
    for (const engine::Vector2 offset : offsets)
    {
        engine::gui.Label({place.x + offset.x, place.y + offset.y, place.width, place.height}, copy, &style);
    }
    style.color = inColor;
    engine::gui.Label(place, text, &style);
}

} // namespace

void AdvGame::DrawTextEffect(const engine::Rect& place, const std::string& text, engine::GuiStyle& style,
                             const engine::Color& outColor, const engine::Color& inColor, float size,
                             TextEffects textEffects)
{
    if (text.empty()) return;

    const engine::Color textColor = inColor; // which may be that of the style, and changes with it
    const MenuManager* menus = KickStarter::menuManager();
    if (menus->scaleTextEffects && size > 0) size = VelScreen::safeArea().width / 200 / size;

    const float half = size / 2;
    if (textEffects == TextEffects::Outline || textEffects == TextEffects::OutlineAndShadow)
    {
        DrawWithCopies(
            place, text, style, outColor, textColor,
            {{-half, 0}, {-half, -half}, {0, -half}, {half, -half}, {half, 0}, {half, half}, {0, half}, {-half, half}});
    }
    if (textEffects == TextEffects::Shadow || textEffects == TextEffects::OutlineAndShadow)
        DrawWithCopies(place, text, style, outColor, textColor, {{size, 0}, {size, size}});
}

} // namespace Vel
