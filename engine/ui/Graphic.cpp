/*
 * Turns a control's place on its canvas into pixels and lends the GUI its colour and depth while
 * the derived class draws.
 */
#include "engine/ui/Graphic.h"
#include "engine/graphics/Screen.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasScaler.h"
#include <utility>

REGISTER_TYPE(engine::Graphic)

namespace engine
{

void Graphic::OnGui()
{
    const Canvas* canvas = Owner().GetComponentInParents<Canvas>();
    const CanvasScaler* scaler = Owner().GetComponentInParents<CanvasScaler>();
    const float scale = scaler ? scaler->GetScale() : 1;

    const Vector3 position = GetTransform().GetPosition() * scale;
    const Vector2 pixels = size * scale;
    // Heights count upwards on the canvas but downwards on the screen: 100 pixels up on a screen
    // of 1080 is 540 - 100 = 440.
    const Vector2 centre(static_cast<float>(Screen::GetWidth()) / 2 + position.x,
                         static_cast<float>(Screen::GetHeight()) / 2 - position.y);

    const Color previousColor = std::exchange(gui.color, color);
    // Negated, since a higher order lies in front.
    const int previousDepth = std::exchange(gui.depth, canvas ? -canvas->order : 0);
    Draw({centre.x - pixels.x / 2, centre.y - pixels.y / 2, pixels.x, pixels.y}, scale);
    gui.color = previousColor;
    gui.depth = previousDepth;
}

} // namespace engine
