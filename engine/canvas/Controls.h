#pragma once
#include "engine/math/Vector2.h"
#include <string>
#include <vector>

namespace engine
{

class Button;
class Dropdown;
class DropdownItem;
class Image;
class InputField;
class Label;
class SceneObject;
class ScrollArea;
class Slider;
class Toggle;

/// Ready-made controls with a plain, dark look. Each is added as a child; the place of its middle counts from the
/// parent's, like everything else about it that can be changed afterwards.
///     Button& button = Controls::AddButton(panel, {0, -40}, {160, 44}, "Begin");
///     button.clicked.Add(this, &Title::OnBegin);
struct Controls
{
    static Image& AddPanel(SceneObject& parent, Vector2 place, Vector2 size);
    static Label& AddLabel(SceneObject& parent, Vector2 place, Vector2 size, const std::string& text);
    static Button& AddButton(SceneObject& parent, Vector2 place, Vector2 size, const std::string& text);
    static Toggle& AddToggle(SceneObject& parent, Vector2 place, Vector2 size, const std::string& text);
    static Slider& AddSlider(SceneObject& parent, Vector2 place, Vector2 size);
    static Dropdown& AddDropdown(SceneObject& parent, Vector2 place, Vector2 size, std::vector<std::string> options);
    static DropdownItem& AddDropdownItem(SceneObject& parent, Vector2 place, Vector2 size, const std::string& text);
    static InputField& AddInputField(SceneObject& parent, Vector2 place, Vector2 size, const std::string& hint);
    /// Its content is as wide as it, and as high as told.
    static ScrollArea& AddScrollArea(SceneObject& parent, Vector2 place, Vector2 size, float contentHeight);
};

} // namespace engine
