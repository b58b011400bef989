/*
 * Flies a bee to another petal along planned points. PlanFlight sets the target and the route and
 * must come first; Fly then starts a routine that leaves the old petal, moves the bee frame by
 * frame, sits it down and reports back. LeavePetal and SitDownOnTarget keep the bee's petal and
 * the petal's bee in step.
 */
#include "game/minigames/flowers/Bee.h"
#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/flowers/Petal.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlowersPuzzle::Bee)

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

void Bee::OnEnabled()
{
    if (!_cachedParent) _cachedParent = Owner().GetComponentInParents<Petal>();
}

void Bee::SetHiveColor(HiveColor color)
{
    _hiveColor = color;
    _beeAnimator->SetInteger("Color", BeeUndefinedColor);
    _beeAnimator->SetTrigger("Reset");
    // The animator's numbers follow the order of the enum, from Blue 0 to Red 3, so reordering
    // HiveColor would change what is shown.
    _beeAnimator->SetInteger("Color", static_cast<int>(color));
}

void Bee::PlanFlight(Petal& target, std::vector<engine::Vector3> route)
{
    _petalTarget = &target;
    _route = std::move(route);
    angles = GetTransform().GetEuler();
}

void Bee::PrepareToFly(engine::SceneObject& air)
{
    Owner().SetParent(&air);
}

void Bee::Fly(float seconds, engine::Reaction onFlyComplete)
{
    _beeAnimator->SetBool("IsFlying", true);
    StartRoutine(FlyRoutine(seconds, std::move(onFlyComplete)));
}

engine::Routine Bee::FlyRoutine(float seconds, engine::Reaction onFlyComplete)
{
    LeavePetal();
    // Each leg gets the same time whatever its length: 0.5 seconds over 4 points makes 0.125 each.
    // An empty route skips the loop and the bee lands at once.
    const float stepTime = seconds / static_cast<float>(_route.size());
    for (const engine::Vector3 end : _route)
    {
        const engine::Vector3 start = GetTransform().GetPosition();
        for (float elapsed = 0; elapsed < stepTime; elapsed += engine::clock.GetFrameTime())
        {
            const float part = elapsed / stepTime;
            GetTransform().SetPosition(
                {engine::Lerp(start.x, end.x, part), engine::Lerp(start.y, end.y, part), start.z});
            co_await engine::NextFrame();
        }
    }
    SitDownOnTarget();
    onFlyComplete();
}

void Bee::LeavePetal()
{
    // Another bee may have landed there meanwhile, and its entry must stay.
    if (_cachedParent && _cachedParent->InnerBee() == this) _cachedParent->SetInnerBee(nullptr);
}

void Bee::SitDownOnTarget()
{
    engine::Transform& transform = GetTransform();
    // The flight loop ends just short of the last point, so the bee is set on it exactly, with its
    // own z.
    if (!_route.empty()) transform.SetPosition({_route.back().x, _route.back().y, transform.GetPosition().z});
    transform.SetEuler(angles);
    _petalTarget->SetInnerBee(this);
    _cachedParent = _petalTarget;
    _beeAnimator->SetBool("IsFlying", false);
}

bool Bee::IsOnTarget() const
{
    return _petalTarget && _petalTarget->InnerBee() == this;
}

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
