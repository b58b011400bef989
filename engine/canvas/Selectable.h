#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/canvas/Graphic.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/EnumNames.h"

namespace engine
{

enum class SelectableState
{
    Normal,
    Highlighted, ///< the pointer is over it
    Pressed,
    Selected,
    Disabled ///< not to be used now
};
ENUM_NAMES(SelectableState, Normal, Highlighted, Pressed, Selected, Disabled)

/// By what a control shows its state.
enum class SelectableLook
{
    Nothing,
    Colors,
    Sprites,
    Animation ///< the animator on its object gets the state's name as a trigger
};
ENUM_NAMES(SelectableLook, Nothing, Colors, Sprites, Animation)

/// With which the graphic is tinted.
struct SelectableColors
{
    REFLECT_VALUE(SelectableColors, normal, highlighted, pressed, selected, disabled, multiplier, fadeTime)

    Color normal = Color::White;
    Color highlighted = {1.15f, 1.15f, 1.15f};
    Color pressed = {0.75f, 0.75f, 0.75f};
    Color selected = {1.15f, 1.15f, 1.15f};
    Color disabled = {0.7f, 0.7f, 0.7f, 0.5f};
    float multiplier = 1;
    float fadeTime = 0.1f; ///< seconds, also while the game is paused
};

/// Instead of the image's own.
struct SelectableSprites
{
    REFLECT_VALUE(SelectableSprites, highlighted, pressed, selected, disabled)

    Ref<Sprite> highlighted;
    Ref<Sprite> pressed;
    Ref<Sprite> selected;
    Ref<Sprite> disabled;
};

/// A control on a canvas: something that the player can press, select, and use while it is interactable.
class Selectable : public Component,
                   public PointerEnterHandler,
                   public PointerExitHandler,
                   public PointerDownHandler,
                   public PointerUpHandler,
                   public SelectHandler,
                   public DeselectHandler,
                   public MoveHandler
{
    REFLECT(Selectable, Component, isInteractable, targetGraphic, look, colors, sprites)

public:
    bool isInteractable = true; ///< its own flag
    Ref<Graphic> targetGraphic; ///< that shows the state; the one on its object when there is none
    SelectableLook look = SelectableLook::Colors;
    SelectableColors colors;
    SelectableSprites sprites;

    /// With the groups around it, and only while it is enabled.
    bool CanBeUsed() const;
    SelectableState GetState() const;
    /// What shows its state.
    Graphic* GetTargetGraphic() const;

    /// In the event system.
    void Select();
    bool IsSelected() const;

    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnSelect() override {}
    void OnDeselect() override {}
    /// Selects the next control in that direction.
    void OnMove(Vector2 direction) override;

protected:
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    bool isPointerOver = false;
    bool isPressed = false;
    SelectableState shownState = SelectableState::Normal;
    float fadeLeft = 0; ///< seconds until the colour is reached

    void Show(SelectableState state);
    Color GetColor() const;
    Sprite* GetSprite() const;
};

} // namespace engine
