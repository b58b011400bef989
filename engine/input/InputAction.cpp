/*
 * Answers for an action by asking the global `input` about its controls, so the answers stand for
 * the frame that `Input::Update` last prepared.
 */
#include "engine/input/InputAction.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::InputAction)

namespace engine
{

static float Strongest(const std::vector<Control>& controls)
{
    float strongest = 0;
    for (const Control control : controls)
        strongest = std::max(strongest, input.GetValue(control));
    return strongest;
}

float InputAction::GetValue() const
{
    return isEnabled ? Strongest(controls) : 0;
}

Vector2 InputAction::GetDirection() const
{
    if (!isEnabled) return {};

    const Vector2 push(Strongest(right) - Strongest(left), Strongest(up) - Strongest(down));
    // Cuts long pushes but keeps weak ones: D and W together give (1, 1), which becomes about
    // (0.71, 0.71), while a stick at (0.3, 0.4) stays as it is.
    return push.LengthSquared() > 1 ? push.Normalized() : push;
}

bool InputAction::IsHeld() const
{
    return std::ranges::any_of(controls, [](Control control) { return input.IsHeld(control); });
}

bool InputAction::WentDown() const
{
    return std::ranges::any_of(controls, [](Control control) { return input.WentDown(control); });
}

bool InputAction::WentUp() const
{
    return std::ranges::any_of(controls, [](Control control) { return input.WentUp(control); });
}

} // namespace engine
