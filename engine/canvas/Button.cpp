#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Button)

namespace engine
{

void Button::OnPointerClick(PointerEvent& event)
{
    if (event.button == PointerButton::Left) Click();
}

void Button::Click()
{
    if (!CanBeUsed()) return;

    // A click may change the lists, or destroy the button.
    const std::vector<Reaction> others = reactions;
    const std::vector<DesignerCall> calls = onClick;
    clicked();
    for (const Reaction& reaction : others)
        reaction();
    for (const DesignerCall& call : calls)
        call.Run();
}

} // namespace engine
