#pragma once
#include "actions/object/RelativePlace.h"
#include "scripting/Action.h"

namespace Vel
{

class Marker;

class ActionTeleport : public Action, public RelativePlace
{
    REFLECT(ActionTeleport, Action, obToMove, obToMoveID, obToMoveParameterID, isPlayer, playerID, playerParameterID,
            teleporter, markerID, markerParameterID, copyRotation, recalculateActivePathFind, snapCamera,
            positionRelativeTo, relativeSceneObject, relativeSceneObjectID, relativeSceneObjectParameterID,
            relativeVector, relativeVectorParameterID, vectorVarID, vectorVarParameterID, variableLocation, variables,
            variablesConstantID)
    NEEDS(obToMove)
    STEP(Object, "Teleport", "Moves an object to a marker at once, and perhaps turns it as the marker is turned.")

public:
    engine::Ref<engine::SceneObject> obToMove;
    int obToMoveID = 0;
    int obToMoveParameterID = -1;
    bool isPlayer = false; ///< the object is the player's, rather than the one above
    int playerID = -1;
    int playerParameterID = -1;
    engine::Ref<Marker> teleporter; ///< without one, the place counts from the object's own
    int markerID = 0;
    int markerParameterID = -1;
    bool copyRotation = false;
    bool recalculateActivePathFind = false; ///< a character on its way finds a new one from there
    bool snapCamera = false;                ///< with the player, the camera comes along at once

    static std::shared_ptr<ActionTeleport> CreateNew(engine::SceneObject* objectToMove, Marker* markerToTeleportTo,
                                                     bool copyRotation = true);

    void AssignParentList(ActionList* list) override { localVariables = LocalVariablesOf(list); }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<engine::SceneObject> runtimeObToMove;
    engine::Ref<Marker> runtimeTeleporter;

    static void SnapCamera();
};

} // namespace Vel
