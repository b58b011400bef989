/*
 * Turns the end of a drag into the clicks that two taps would give.
 */
#include "game/DraggedPiece.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(DraggedPiece)

void DraggedPiece::OnDragEnd(engine::PointerEvent& event)
{
    const engine::Ref<engine::Button> target =
        event.over ? event.over->GetComponentInParents<engine::Button>() : nullptr;
    if (target == button) return; // a tap

    // What is taken already is shown larger.
    const bool isTaken = GetTransform().GetLocalScale().x > 1;
    // Comes before the target's click, which needs a piece already taken.
    if (!isTaken) button->Click();
    if (target) target->Click();
}
