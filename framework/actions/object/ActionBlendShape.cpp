/*
 * Gives a figure one of its shape keys, or clears a whole group of them. AssignValues settles
 * whose Shapeable is meant, Run starts the fade and may wait for it, and both Run and Skip go
 * through DoShape, differing only in the time they give it.
 */
#include "actions/object/ActionBlendShape.h"
#include "characters/Player.h"
#include "effects/Shapeable.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionBlendShape)

namespace Vel
{

std::shared_ptr<ActionBlendShape> ActionBlendShape::CreateNew_SetKey(Shapeable* shapeable, int groupID, int keyID,
                                                                     float value, float transitionTime,
                                                                     bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionBlendShape>();
    step->shapeObject = shapeable;
    step->shapeGroupID = groupID;
    step->shapeKeyID = keyID;
    step->shapeValue = value;
    step->fadeTime = transitionTime;
    step->willWait = waitUntilFinish;
    return step;
}

std::shared_ptr<ActionBlendShape> ActionBlendShape::CreateNew_DisableAll(Shapeable* shapeable, int groupID,
                                                                         float transitionTime, bool waitUntilFinish)
{
    // The key and value of 0 are mere fillers: DoShape reads neither once disableAllKeys is set.
    const auto step = CreateNew_SetKey(shapeable, groupID, 0, 0, transitionTime, waitUntilFinish);
    step->disableAllKeys = true;
    return step;
}

void ActionBlendShape::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeShapeObject, shapeObject, constantID, parameterID);
    // For the player, the figure bound above is replaced, even by null. A missing player thus
    // never makes the step fall back on shapeObject.
    if (!isPlayer) return;

    const Player* player = AssignPlayer(playerID, parameters, playerParameterID);
    runtimeShapeObject = player ? player->GetShapeable() : nullptr;
    if (!runtimeShapeObject) LogWarning("Cannot BlendShape Player since cannot find Shapeable script on Player.");
}

float ActionBlendShape::Run()
{
    // Toggles between starting and ending. With a fadeTime of 1.5 and willWait set, the first call
    // returns 1.5 and the next one 0, without starting the fade again.
    isRunning = !isRunning;
    if (!isRunning || !runtimeShapeObject) return 0;

    DoShape(fadeTime);
    return willWait ? fadeTime : 0;
}

void ActionBlendShape::DoShape(float seconds) const
{
    // Skip comes here directly, without the check in Run, so the test is needed here as well.
    if (!runtimeShapeObject) return;

    if (disableAllKeys) runtimeShapeObject->DisableAllKeys(shapeGroupID, seconds, moveMethod, timeCurve);
    else runtimeShapeObject->SetActiveKey(shapeGroupID, shapeKeyID, shapeValue, seconds, moveMethod, timeCurve);
}

} // namespace Vel
