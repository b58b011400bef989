/*
 * Bends limbs and turns the looking parts of an animated object, so that for one frame hands, feet
 * and gaze go where they should. The setters just store targets and clamped weights. Reach applies
 * them, first the look and then the four limbs, and forgets them. Each rotation passes through
 * Turn, which records the local angles before and after, and Relax undoes the rotations from that
 * record. So Reach belongs after the animation of a frame, and Relax before that of the next.
 */
#include "engine/animation/Goals.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include <cmath>

REGISTER_TYPE(engine::Limbs)

namespace engine
{

namespace
{

/// The angle opposite to the first of three sides, in degrees.
float AngleOpposite(float a, float b, float c)
{
    // The formula divides by both of these sides.
    if (b <= 0 || c <= 0) return 0;
    // Law of cosines: sides 5, 3 and 4 give a cosine of 0, so 90 degrees. Rounding can push the
    // cosine just past 1, where acos would give NaN.
    return std::acos(std::clamp((b * b + c * c - a * a) / (2 * b * c), -1.0f, 1.0f)) * radiansToDegrees;
}

} // namespace

void Goals::SetPosition(Goal goal, const Vector3& position, float weight)
{
    Target& target = targets[static_cast<std::size_t>(goal)];
    target.position = position;
    target.positionWeight = Clamp01(weight);
}

void Goals::SetRotation(Goal goal, const Quaternion& rotation, float weight)
{
    Target& target = targets[static_cast<std::size_t>(goal)];
    target.rotation = rotation;
    target.rotationWeight = Clamp01(weight);
}

void Goals::SetLookAt(const Vector3& position, float weight, float body, float head, float eyes)
{
    lookAt = position;
    lookWeights = {Clamp01(weight * body), Clamp01(weight * head), Clamp01(weight * eyes)};
}

void Goals::Reach(const SceneObject& object, const Limbs& limbs)
{
    // From the body outwards: what hangs on it moves with it.
    SceneObject* const lookers[] = {limbs.body, limbs.head, limbs.eyes};
    // Handed from part to part, so that each one turns only by what the parts before it have left
    // over.
    Vector3 facing = object.transform.GetForward();
    for (std::size_t index = 0; index < lookWeights.size(); ++index)
    {
        if (lookers[index] && lookWeights[index] > 0) facing = Look(*lookers[index], facing, lookWeights[index]);
    }

    // In the order of Goal, since the same index picks the target.
    SceneObject* const ends[] = {limbs.leftFoot, limbs.rightFoot, limbs.leftHand, limbs.rightHand};
    for (std::size_t index = 0; index < targets.size(); ++index)
    {
        const Target& target = targets[index];
        SceneObject* end = ends[index];
        if (!end) continue;

        // Read before Bend, which turns the end along with its parents: the goal's rotation is
        // blended with the animated one.
        const Quaternion rotation = end->transform.GetRotation();
        if (target.positionWeight > 0)
            Bend(*end, Lerp(end->transform.GetPosition(), target.position, target.positionWeight));
        if (target.rotationWeight > 0) Turn(end->transform, Slerp(rotation, target.rotation, target.rotationWeight));
    }
    targets = {};
    lookWeights = {};
}

void Goals::Relax()
{
    // Backwards, because one transform may have been turned twice. After A to B and B to C, the
    // last entry leads back to B, and only then does the first one match and lead back to A.
    for (auto each = turned.rbegin(); each != turned.rend(); ++each)
    {
        // Somebody else may have turned it since.
        if (each->transform && each->transform->GetLocalEuler() == each->after)
            each->transform->SetLocalEuler(each->before);
    }
    turned.clear();
}

void Goals::Turn(Transform& transform, const Quaternion& rotation)
{
    const Vector3 before = transform.GetLocalEuler();
    transform.SetRotation(rotation);
    // The angles are read back instead of computed, as Relax compares them exactly.
    turned.push_back({&transform, before, transform.GetLocalEuler()});
}

/// Opens or closes the elbow until the hand is as far away as the position, then turns the arm towards it.
void Goals::Bend(SceneObject& hand, const Vector3& position)
{
    SceneObject* elbow = hand.GetParent();
    SceneObject* shoulder = elbow ? elbow->GetParent() : nullptr;
    if (!shoulder) return;

    const Vector3 start = shoulder->transform.GetPosition();
    const Vector3 middle = elbow->transform.GetPosition();
    const Vector3 end = hand.transform.GetPosition();
    const float upper = (middle - start).Length();
    const float lower = (end - middle).Length();
    // Two bones can't reach every distance: lengths 3 and 2 span from 1 to 5, and a target beyond
    // that gets a stretched or a fully folded limb.
    const float reach = std::clamp((position - start).Length(), std::abs(upper - lower), upper + lower);

    // A straight arm bends in the picture's plane.
    const Vector3 normal = Cross(middle - start, end - middle).Normalized();
    const Vector3 axis = normal == Vector3::Zero ? Vector3(0, 0, 1) : normal;
    const float now = AngleOpposite((end - start).Length(), upper, lower);
    const float wanted = AngleOpposite(reach, upper, lower);
    // From straight (180) to a wanted 90 degrees, the elbow turns by 90 about the normal of the
    // limb's plane.
    Turn(elbow->transform, Quaternion::AngleAxis(now - wanted, axis) * elbow->transform.GetRotation());

    // The hand is asked for its position again, as the elbow's turn has moved it away from `end`.
    const Quaternion towards = Quaternion::FromToRotation(hand.transform.GetPosition() - start, position - start);
    Turn(shoulder->transform, towards * shoulder->transform.GetRotation());
}

/// Says where it faces then.
Vector3 Goals::Look(SceneObject& part, const Vector3& facing, float weight)
{
    const Vector3 direction = lookAt - part.transform.GetPosition();
    // Weight 0.5 with the target 80 degrees aside turns by 40, and the returned facing leaves 40
    // for the next part.
    const Quaternion turn = Slerp(Quaternion::Identity, Quaternion::FromToRotation(facing, direction), weight);
    Turn(part.transform, turn * part.transform.GetRotation());
    return turn * facing;
}

} // namespace engine
