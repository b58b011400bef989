/*
 * Declares the step that puts a new material in one slot of an object's or a player's renderer.
 * The change is immediate and has no fade.
 */
#pragma once
#include "scripting/Action.h"

namespace engine
{
class Material;
}

namespace Vel
{

class ActionChangeMaterial : public Action
{
    REFLECT(ActionChangeMaterial, Action, obToAffect, constantID, parameterID, isPlayer, playerID, materialIndex,
            newMaterial, newMaterialParameterID)
    NEEDS(obToAffect)
    STEP(Object, "Change material", "Changes the material on any scene-based mesh object.")

public:
    engine::Ref<engine::SceneObject> obToAffect;
    int constantID = 0;
    // Names the player instead when isPlayer is set, so one parameter serves both cases.
    int parameterID = -1;
    bool isPlayer = false; ///< the object is the player's, rather than the one above
    int playerID = -1;
    int materialIndex = 0; ///< the part that is made of it
    // A parameter's value is written into this field itself, not into a runtime copy.
    engine::Ref<engine::Material> newMaterial;
    int newMaterialParameterID = -1;

    static std::shared_ptr<ActionChangeMaterial> CreateNew(engine::SceneObject* objectToAffect,
                                                           engine::Material* newMaterial, int materialIndex = 0);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // The object that has the renderer, or null if none was found; Run then does nothing.
    engine::Ref<engine::SceneObject> runtimeObToAffect;
};

} // namespace Vel
