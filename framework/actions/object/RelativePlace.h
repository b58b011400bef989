#pragma once
#include "actions/object/PositionRelativeTo.h"
#include "engine/math/Quaternion.h"
#include "engine/scene/SceneObject.h"
#include "scripting/ActionParameter.h"
#include "scripting/VariableLocation.h"

namespace Vel
{

class ActionList;
class LocalVariables;

/// From where the place counts that a step puts an object to, for steps to derive from. Their field tables end with its
/// fields.
class RelativePlace
{
public:
    PositionRelativeTo positionRelativeTo = PositionRelativeTo::Nothing;
    engine::Ref<engine::SceneObject> relativeSceneObject;
    int relativeSceneObjectID = 0;
    int relativeSceneObjectParameterID = -1;
    engine::Vector3 relativeVector; ///< with EnteredValue
    int relativeVectorParameterID = -1;

    // With VectorVariable
    int vectorVarID = 0;
    int vectorVarParameterID = -1;
    VariableLocation variableLocation = VariableLocation::Global;
    engine::Ref<Variables> variables;
    int variablesConstantID = 0;

protected:
    engine::Ref<LocalVariables> localVariables; ///< those of the list's scene

    void FindReference(const ActionParameters& parameters, bool isAssetFile);
    /// Seen from a camera, a player or an object, x is to its right, y above it and z before it.
    void Apply(engine::Vector3& position, engine::Quaternion& rotation, bool canFollowPlayer = true) const;

private:
    engine::Ref<engine::SceneObject> runtimeRelativeSceneObject;
    engine::Ref<GVar> runtimeVariable;

    const engine::Transform* FindObserver(bool canFollowPlayer) const;
};

} // namespace Vel
