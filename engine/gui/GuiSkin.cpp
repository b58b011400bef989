/*
 * Builds the skin that is used when a game sets none, along with the small panel textures behind
 * its boxes, buttons and windows.
 */
#include "engine/gui/GuiSkin.h"
#include "engine/graphics/Plate.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"

REGISTER_TYPE(engine::GuiSkin)

namespace engine
{

namespace
{

// Wider than the corner radii of 5 and 8, so the round corners lie in the edges that aren't
// stretched. Of a panel's 24 pixels, 4 remain in the middle to stretch.
constexpr float panelBorder = 10;

Texture& CreatePanel(const char* name, const Color& fill, const Color& rim, float radius)
{
    constexpr int side = 24;
    auto& texture = resources.Create<Texture>(name);
    texture.SetPicture(DrawPlate(side, radius, fill, rim));
    return texture;
}

} // namespace

GuiSkin& GuiSkin::CreateDefault()
{
    auto& skin = resources.Create<GuiSkin>("Default skin");
    skin.titleHeight = 26;
    skin.spacing = 2;

    skin.label.size = 14;
    skin.label.color = {0.89f, 0.91f, 0.94f};
    skin.label.wraps = true;
    skin.label.padding = {2, 3};

    // Each style starts as a copy, so the order matters: a change to the label further down would
    // no longer reach the others.
    skin.box = skin.label;
    skin.box.anchor = TextAnchor::Center;
    skin.box.background = &CreatePanel("Box", {0.11f, 0.13f, 0.17f, 0.85f}, {1, 1, 1, 0.14f}, 5);
    skin.box.border = panelBorder;
    skin.box.padding = {8, 6};

    skin.button = skin.box;
    skin.button.background = &CreatePanel("Button", {0.28f, 0.36f, 0.47f, 1}, {0.47f, 0.57f, 0.7f, 1}, 5);
    skin.button.padding = {10, 3};

    skin.window = skin.box;
    skin.window.background = &CreatePanel("Window", {0.09f, 0.11f, 0.15f, 0.93f}, {0.36f, 0.44f, 0.55f, 0.9f}, 8);
    skin.window.isBold = true;
    skin.window.wraps = false;
    skin.window.padding = {10, 8};
    return skin;
}

} // namespace engine
