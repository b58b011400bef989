/*
 * Moves an upright capsule by sweeping it through the world and then shifting its object. `Move`
 * goes sideways first, tries again from a step's height if that fell short, then goes up or down,
 * and last gets pushed out of what it still overlaps. It stops `gap` short of what it hits.
 * Positions in here are those of the capsule's centre, not of the object. `isGrounded` carries
 * over from one move to the next and decides whether a step may be climbed.
 */
#include "engine/bodies/CharacterController.h"
#include "engine/bodies/Bodies.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::CharacterController)

namespace engine
{

namespace
{

/// It keeps this far from everything, or it would stick.
constexpr float gap = 0.01f;

// `normal` must have a length of 1, or the wrong share of the vector is taken away.
Vector3 Along(const Vector3& vector, const Vector3& normal)
{
    return vector - normal * Dot(vector, normal);
}

} // namespace

float CharacterController::GetWorldRadius() const
{
    const Vector3 scale = GetTransform().GetWorldScale();
    return std::max(std::abs(radius) * std::max(std::abs(scale.x), std::abs(scale.z)), gap);
}

float CharacterController::GetWorldHeight() const
{
    // At least two radii, which keeps `GetHalfLine` from going negative and the clamp in
    // `ClosestPoint` valid.
    return std::max(std::abs(height * GetTransform().GetWorldScale().y), 2 * GetWorldRadius());
}

float CharacterController::GetHalfLine() const
{
    return GetWorldHeight() / 2 - GetWorldRadius();
}

Bounds CharacterController::GetBounds() const
{
    return {GetWorldCenter(), {GetWorldRadius(), GetWorldHeight() / 2, GetWorldRadius()}};
}

Vector3 CharacterController::ClosestPoint(const Vector3& point) const
{
    const Vector3 middle = GetWorldCenter();
    const float halfLine = GetHalfLine();
    const Vector3 onLine = {middle.x, std::clamp(point.y, middle.y - halfLine, middle.y + halfLine), middle.z};
    const Vector3 away = point - onLine;
    return away.Length() <= GetWorldRadius() ? point : onLine + away.Normalized() * GetWorldRadius();
}

bool CharacterController::CanStandOn(const Vector3& normal) const
{
    return Angle(normal, Vector3::Up) <= slopeLimit;
}

/// At an edge it touches at a slant, so what counts is the ground behind the edge.
bool CharacterController::IsGround(const BodyHit& hit) const
{
    if (CanStandOn(hit.normal)) return true;

    // The ray goes down 0.02 further in than the touched point, from half a radius above it to
    // half a radius below.
    const Vector3 behind = hit.point - Vector3(hit.normal.x, 0, hit.normal.z).Normalized() * (2 * gap);
    const float reach = GetWorldRadius() / 2;
    for (const BodyHit& ground :
         bodies.RayCastAll({behind + Vector3::Up * reach, -Vector3::Up}, 2 * reach, allLayers, false))
    {
        if (!ground.collider->Owner().IsChildOf(Owner())) return CanStandOn(ground.normal);
    }
    return false;
}

/// As far as it gets; the rest of the way leads along what it meets.
Vector3 CharacterController::Slide(Vector3 position, Vector3 motion)
{
    constexpr int mostWalls = 4;
    const Vector3 wanted = motion;
    for (int wall = 0; wall < mostWalls && motion.Length() > 1e-6f; ++wall)
    {
        // Looks `gap` further than it goes, to notice what it would otherwise end up too close to.
        const Vector3 reach = motion.Normalized() * (motion.Length() + gap);
        const auto hit = bodies.SweepCapsule(*this, position, GetWorldRadius(), GetHalfLine(), reach);
        if (!hit) return position + motion;

        // With 1 to go and a hit at 0.61 it moves 0.6, and 0.4 is left to slide. A hit nearer than
        // `gap` gives 0, not a move backwards.
        const Vector3 done = motion.Normalized() * std::clamp(hit->distance - gap, 0.0f, motion.Length());
        position += done;
        // What is too steep to stand on is a wall: it doesn't lift.
        const bool isSteep = motion.y == 0 && !CanStandOn(hit->normal);
        const Vector3 normal = isSteep ? Vector3(hit->normal.x, 0, hit->normal.z).Normalized() : hit->normal;
        motion = Along(motion - done, normal);
        // Ends once the rest leads at a right angle to what was wanted or back from it, or it
        // could go to and fro in a corner.
        if (Dot(motion, wanted) <= 0) break;
    }
    return position;
}

void CharacterController::Move(const Vector3& motion)
{
    if (!IsActiveAndEnabled()) return;

    const Vector3 start = GetWorldCenter();
    const Vector3 sideways = {motion.x, 0, motion.z};
    Vector3 position = Slide(start, sideways);

    // What stopped it may be a step.
    const float step = std::abs(stepOffset * GetTransform().GetWorldScale().y);
    const float missing = sideways.Length() - Distance(start, position);
    // Still the ground of the last move, so this has to come before the reset below.
    if (isGrounded && step > 0 && missing > 1e-4f)
    {
        // Up, then the whole way sideways again from the start; the sweep after it looks for the
        // step beneath.
        const Vector3 raised = Slide(Slide(start, Vector3::Up * step), sideways);
        const auto ground =
            bodies.SweepCapsule(*this, raised, GetWorldRadius(), GetHalfLine(), Vector3::Up * -(step + gap));
        const Vector3 onStep = ground ? raised - Vector3::Up * std::max(0.0f, ground->distance - gap) : raised;
        // Height is left out, or climbing alone would pass for progress.
        const bool isFarther = Vector2(onStep.x - start.x, onStep.z - start.z).Length() >
                               Vector2(position.x - start.x, position.z - start.z).Length() + 1e-4f;
        if (ground && isFarther && IsGround(*ground)) position = onStep;
    }

    isGrounded = false;
    if (motion.y > 0) position = Slide(position, {0, motion.y, 0});
    else
    {
        const float down = -motion.y;
        // It rests `gap` above the ground, so the sweep goes 2 * `gap` further to find that ground
        // even when `down` is 0.
        const auto ground =
            bodies.SweepCapsule(*this, position, GetWorldRadius(), GetHalfLine(), Vector3::Up * -(down + 2 * gap));
        isGrounded = ground && IsGround(*ground);
        const float fall = ground ? std::clamp(ground->distance - gap, 0.0f, down) : down;
        if (fall > 1e-5f) position -= Vector3::Up * fall;
        // Too steep to stand on: what is left of the fall leads down along the slope.
        if (ground && !isGrounded) position = Slide(position, Along(Vector3::Up * -(down - fall), ground->normal));
    }
    position += bodies.FindWayOut(*this, position, GetWorldRadius(), GetHalfLine());

    const float frameTime = clock.GetFrameTime();
    // From the way it really went, not the motion asked for. Without frame time there is nothing
    // to divide by.
    velocity = frameTime > 0 ? (position - start) / frameTime : Vector3();
    if ((position - start).LengthSquared() > 0)
        GetTransform().SetPosition(GetTransform().GetPosition() + position - start);
}

} // namespace engine
