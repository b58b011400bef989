#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/math/Quaternion.h"
#include "engine/reflect/Reflect.h"
#include <array>
#include <vector>

namespace engine
{

class SceneObject;
class Transform;

enum class Goal
{
    LeftFoot,
    RightFoot,
    LeftHand,
    RightHand,
    Count
};

/// Which objects below an animated one are the ends of its limbs and what it looks with; each may be none. The two
/// parents of a hand or foot bend so that it gets where it should.
struct Limbs
{
    REFLECT_VALUE(Limbs, leftFoot, rightFoot, leftHand, rightHand, body, head, eyes)

    Ref<SceneObject> leftFoot = {};
    Ref<SceneObject> rightFoot = {};
    Ref<SceneObject> leftHand = {};
    Ref<SceneObject> rightHand = {};
    Ref<SceneObject> body = {};
    Ref<SceneObject> head = {};
    Ref<SceneObject> eyes = {};
};

/// Where hands and feet should be and where to look, whatever the animation says. It holds for one frame, and weights
/// say how far: from 0 to 1, others count as the nearer of these.
class Goals
{
public:
    void SetPosition(Goal goal, const Vector3& position, float weight);
    void SetRotation(Goal goal, const Quaternion& rotation, float weight);
    /// Body, head and eyes each turn by their part of the weight.
    void SetLookAt(const Vector3& position, float weight, float body = 0, float head = 1, float eyes = 0);

    /// Bends the limbs of the object, and forgets the goals.
    void Reach(const SceneObject& object, const Limbs& limbs);
    /// Puts back what it has turned, for the next frame's animation.
    void Relax();

private:
    struct Target
    {
        Vector3 position;
        float positionWeight = 0;
        Quaternion rotation;
        float rotationWeight = 0;
    };

    struct Turned
    {
        Ref<Transform> transform;
        Vector3 before;
        Vector3 after;
    };

    std::array<Target, static_cast<std::size_t>(Goal::Count)> targets;
    Vector3 lookAt;
    std::array<float, 3> lookWeights = {}; ///< of body, head and eyes
    std::vector<Turned> turned;

    void Turn(Transform& transform, const Quaternion& rotation);
    void Bend(SceneObject& hand, const Vector3& position);
    Vector3 Look(SceneObject& part, const Vector3& facing, float weight);
};

} // namespace engine
