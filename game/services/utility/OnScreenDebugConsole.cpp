/*
 * Collects lines of text and draws them over the game. AddText puts each line in _builder and
 * copies the whole to _text, which OnGui draws while _isEnabled is set. Enabling the component
 * empties both.
 */
#include "game/services/utility/OnScreenDebugConsole.h"
#include "engine/graphics/Screen.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Systems::Reporting::OnScreenDebugConsole)

namespace Systems::Reporting
{

void OnScreenDebugConsole::OnEnabled()
{
    _text.clear();
    _builder.clear();
}

void OnScreenDebugConsole::AddText(const std::string& line)
{
    _builder += line + '\n';
    _text = _builder;
}

void OnScreenDebugConsole::OnGui()
{
    if (!_isEnabled) return;

    // A copy, so that the size set below doesn't change the skin's own label style.
    engine::GuiStyle style = engine::gui.GetSkin().label;
    style.size = 50;
    engine::gui.Label({0, 0, static_cast<float>(engine::Screen::GetWidth()), _height}, _text, &style);
}

} // namespace Systems::Reporting
