/*
 * Works out a control's state, shows it as a tint, a sprite or an animation trigger, and hands the
 * selection on to neighbouring controls. The pointer events merely set flags or the event system's
 * selection. OnLateFrame derives the state from these afresh and calls Show when it differs from
 * `shownState`. GetColor and GetSprite read `shownState`, so it has to be set before they are
 * asked.
 */
#include "engine/canvas/Selectable.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Image.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"

REGISTER_TYPE(engine::SelectableColors)
REGISTER_TYPE(engine::SelectableSprites)
REGISTER_TYPE(engine::Selectable)

namespace engine
{

bool Selectable::CanBeUsed() const
{
    if (!isInteractable || !IsActiveAndEnabled()) return false;

    // The walk begins at the control's own object and goes up to the root. One enabled group that
    // is not interactable is enough; a group further in cannot lift that.
    for (const SceneObject* object = &Owner(); object; object = object->GetParent())
    {
        const auto* group = object->GetComponent<CanvasGroup>();
        if (group && group->IsEnabled() && !group->isInteractable) return false;
    }
    return true;
}

SelectableState Selectable::GetState() const
{
    // The order is the precedence: a selected control under the pointer shows as Selected, not
    // Highlighted, and a disabled one shows nothing else.
    if (!CanBeUsed()) return SelectableState::Disabled;
    if (isPressed) return SelectableState::Pressed;
    if (IsSelected()) return SelectableState::Selected;
    return isPointerOver ? SelectableState::Highlighted : SelectableState::Normal;
}

Graphic* Selectable::GetTargetGraphic() const
{
    return targetGraphic ? targetGraphic.Get() : GetComponent<Graphic>();
}

// --- Events ---

void Selectable::OnPointerEnter(PointerEvent& /*event*/)
{
    isPointerOver = true;
}

void Selectable::OnPointerExit(PointerEvent& /*event*/)
{
    isPointerOver = false;
}

void Selectable::OnPointerDown(PointerEvent& event)
{
    if (event.button != PointerButton::Left || !CanBeUsed()) return;

    isPressed = true;
    Select();
}

void Selectable::OnPointerUp(PointerEvent& event)
{
    // Does not ask CanBeUsed, so a control that was disabled while held down is still let go.
    if (event.button == PointerButton::Left) isPressed = false;
}

void Selectable::Select()
{
    if (EventSystem* system = EventSystem::GetCurrent()) system->SetSelected(&Owner());
}

bool Selectable::IsSelected() const
{
    const EventSystem* system = EventSystem::GetCurrent();
    return system && system->GetSelected() == &Owner();
}

void Selectable::OnMove(Vector2 direction)
{
    const auto middleOf = [](const Selectable& control)
    {
        const auto* rect = control.GetComponent<RectTransform>();
        const Transform& transform = control.GetTransform();
        // Without a rectangle the object's own origin counts as its middle.
        const Vector2 middle = rect ? rect->GetRect().Center() : Vector2();
        return Vector2(transform.ToWorld({middle.x, middle.y, 0}));
    };

    // Near, and not far to the side. An open list keeps the selection.
    const Canvas* canvas = Owner().GetComponentInParents<Canvas>();
    // On a canvas inside another, only controls with that same nearest canvas can follow.
    const bool staysWithin = canvas && canvas->IsWithinAnother();
    const Vector2 from = middleOf(*this);
    Selectable* next = nullptr;
    float best = 0;
    for (Selectable* control : scenes.FindAll<Selectable>())
    {
        const Vector2 way = middleOf(*control) - from;
        const float along = Dot(way, direction);
        const bool canFollow = !staysWithin || control->Owner().GetComponentInParents<Canvas>() == canvas;
        if (control == this || along <= 0 || !canFollow || !control->CanBeUsed()) continue;
        if (Canvases::IsHidden(control->Owner())) continue;

        // The cosine of the angle divided by the distance. Moving along (1, 0), a control at (100,
        // 0) gets 100 / 10000 = 0.01 and one at (100, 100) gets 100 / 20000 = 0.005. `along` is
        // above 0 here, so the length cannot be 0. Of equal scores the first found stays.
        const float score = along / way.LengthSquared();
        if (score <= best) continue;
        best = score;
        next = control;
    }
    if (next) next->Select();
}

// --- Looks ---

void Selectable::OnEnabled()
{
    Show(GetState());
    // Show has just begun a fade; without any time left, OnLateFrame sets the full colour at once.
    fadeLeft = 0;
    OnLateFrame();
}

void Selectable::OnDisabled()
{
    // Otherwise a control that is enabled again could come back pressed or highlighted from
    // before.
    isPointerOver = isPressed = false;
}

void Selectable::OnLateFrame()
{
    if (const SelectableState state = GetState(); state != shownState) Show(state);

    Graphic* graphic = look == SelectableLook::Colors ? GetTargetGraphic() : nullptr;
    if (!graphic) return;

    const float passed = clock.GetRealFrameTime();
    // The share is taken of what is left, which makes the steps even: with 0.1 s left and frames
    // of 0.025 s it is 1/4, then 1/3, then 1/2, then the colour itself.
    graphic->tint = fadeLeft > passed ? Lerp(graphic->tint, GetColor(), passed / fadeLeft) : GetColor();
    fadeLeft = std::max(fadeLeft - passed, 0.0f);
}

void Selectable::Show(SelectableState state)
{
    shownState = state;
    fadeLeft = colors.fadeTime;
    if (look == SelectableLook::Sprites)
    {
        if (auto* image = Cast<Image>(GetTargetGraphic())) image->stateSprite = GetSprite();
    }
    if (look == SelectableLook::Animation)
    {
        if (auto* animator = GetComponent<Animator>()) animator->SetTrigger(NameOf(state));
    }
}

Color Selectable::GetColor() const
{
    // In the order of SelectableState, whose value is the index. The multiplier leaves alpha
    // alone.
    const std::array all = {colors.normal, colors.highlighted, colors.pressed, colors.selected, colors.disabled};
    const Color& color = all[static_cast<std::size_t>(shownState)];
    return {color.r * colors.multiplier, color.g * colors.multiplier, color.b * colors.multiplier, color.a};
}

Sprite* Selectable::GetSprite() const
{
    // Also in the order of SelectableState. Normal has no sprite here and gives null.
    const std::array<Sprite*, 5> all = {nullptr, sprites.highlighted, sprites.pressed, sprites.selected,
                                        sprites.disabled};
    return all[static_cast<std::size_t>(shownState)];
}

} // namespace engine
