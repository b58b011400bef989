#pragma once
#include "actions/InvAction.h"
#include "actions/object/RelativePlace.h"
#include "scripting/Action.h"

namespace Vel
{

class InvItem;

/// Puts a copy of a template into the scene, takes an object out of it, or changes one for the other.
class ActionInstantiate : public Action, public RelativePlace
{
    REFLECT(ActionInstantiate, Action, invAction, sceneObject, parameterID, constantID, replaceSceneObject,
            replaceParameterID, replaceConstantID, spawnedObjectParameterID, positionRelativeTo, relativeSceneObject,
            relativeSceneObjectID, relativeSceneObjectParameterID, relativeVector, relativeVectorParameterID,
            vectorVarID, vectorVarParameterID, variableLocation, variables, variablesConstantID)
    NEEDS(sceneObject)
    STEP(Object, "Add or remove", "Adds a copy of a template to the scene, or removes an object from it.")

public:
    InvAction invAction = InvAction::Add;
    engine::Ref<engine::SceneObject> sceneObject; ///< the template, or what is removed
    int parameterID = -1;                         ///< an item stands for its own template
    int constantID = 0;
    engine::Ref<engine::SceneObject> replaceSceneObject; ///< what gives its place to the copy
    int replaceParameterID = -1;
    int replaceConstantID = 0;
    int spawnedObjectParameterID = -1; ///< takes the copy

    static std::shared_ptr<ActionInstantiate> CreateNew_Add(engine::SceneObject* templateToAdd);
    static std::shared_ptr<ActionInstantiate> CreateNew_Remove(engine::SceneObject* objectToRemove);
    static std::shared_ptr<ActionInstantiate> CreateNew_Replace(engine::SceneObject* templateToAdd,
                                                                engine::SceneObject* objectToRemove);

    void AssignParentList(ActionList* list) override { localVariables = LocalVariablesOf(list); }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<engine::SceneObject> _sceneObject;
    engine::Ref<engine::SceneObject> runtimeReplaceSceneObject;
    engine::Ref<ActionParameter> runtimeSpawnedObjectParameter;

    static engine::SceneObject* FindSpawned(const InvItem& item);
    /// The object that is in the scene already, where the template is no template or has the step's ConstantID.
    engine::SceneObject* FindPresent() const;
    void Add() const;
    void Replace() const;
    static engine::SceneObject& MakeCopy(const engine::SceneObject& original, const engine::Vector3& position,
                                         const engine::Quaternion& rotation);
};

} // namespace Vel
