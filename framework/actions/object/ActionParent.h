/*
 * Declares the step that changes an object's place in the hierarchy. The public fields describe
 * the parent, the object and an optional local placement, while the private references hold what
 * AssignValues made of them for Run to use.
 */
#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Transform.h"
#include "scripting/Action.h"

namespace Vel
{

class ActionParent : public Action
{
public:
    enum class ParentAction
    {
        SetParent,
        ClearParent
    };

private:
    REFLECT(ActionParent, Action, parentAction, parentTransform, parentTransformID, parentTransformParameterID,
            obToAffect, obToAffectID, obToAffectParameterID, isPlayer, playerID, playerParameterID, setPosition,
            newPosition, setRotation, newRotation)
    NEEDS(obToAffect)
    STEP(Object, "Set parent", "Makes an object the child of another one, or frees it from its parent.")

public:
    ParentAction parentAction = ParentAction::SetParent;
    // Used only by SetParent. It may stay empty when just the local position or rotation is to
    // change.
    engine::Ref<engine::Transform> parentTransform;
    int parentTransformID = 0;
    int parentTransformParameterID = -1;
    engine::Ref<engine::SceneObject> obToAffect;
    int obToAffectID = 0;
    int obToAffectParameterID = -1;
    bool isPlayer = false; ///< the object is the player's, rather than the one above
    int playerID = -1;
    int playerParameterID = -1;

    // Against the parent
    bool setPosition = false;
    // Ignored unless setPosition is true, and ClearParent doesn't read it at all.
    engine::Vector3 newPosition;
    bool setRotation = false;
    // Passed to LookRotation, so these are not angles: (1, 0, 0) means facing along the parent's x
    // axis.
    engine::Vector3 newRotation; ///< the direction in which it looks

    static std::shared_ptr<ActionParent> CreateNew_SetParent(engine::SceneObject* objectToParent,
                                                             engine::Transform* newParent);
    static std::shared_ptr<ActionParent> CreateNew_ClearParent(engine::SceneObject* objectToClear);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<engine::Transform> runtimeParentTransform;
    engine::Ref<engine::SceneObject> runtimeObToAffect;

    void SetParent() const;
    void ClearParent() const;
};
// Lists the enumerators by name, so a new ParentAction value needs adding here too.
ENUM_NAMES(ActionParent::ParentAction, SetParent, ClearParent)

} // namespace Vel
