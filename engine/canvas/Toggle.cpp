/*
 * Flips an on-off state by click or submit and shows it by enabling `mark`; SetOn fires `changed`
 * when the state differs.
 */
#include "engine/canvas/Toggle.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Toggle)

namespace engine
{

void Toggle::OnEnabled()
{
    Selectable::OnEnabled();
    // Brings the mark in line without firing `changed`.
    SetOnSilently(isOn);
}

void Toggle::SetOn(bool newState)
{
    if (newState == isOn) return;

    SetOnSilently(newState);
    changed(newState);
}

void Toggle::SetOnSilently(bool newState)
{
    isOn = newState;
    if (mark) mark->SetEnabled(isOn);
}

void Toggle::OnPointerClick(PointerEvent& event)
{
    if (event.button == PointerButton::Left) OnSubmit();
}

void Toggle::OnSubmit()
{
    if (CanBeUsed()) SetOn(!isOn);
}

} // namespace engine
