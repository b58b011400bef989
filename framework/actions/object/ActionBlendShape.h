/*
 * Declares the step that sets or clears the looks of a figure, such as a face. The figure is
 * either named directly or taken from a player, and the change may fade in over time. Skipping
 * applies the same end result at once.
 */
#pragma once
#include "engine/math/Curve.h"
#include "scripting/Action.h"
#include "scripting/MoveMethod.h"

namespace Vel
{

class Shapeable;

/// Gives a figure a look, such as the expression of a face.
class ActionBlendShape : public Action
{
    REFLECT(ActionBlendShape, Action, shapeObject, constantID, parameterID, isPlayer, playerID, playerParameterID,
            shapeGroupID, shapeKeyID, shapeValue, disableAllKeys, fadeTime, moveMethod, timeCurve)
    NEEDS(shapeObject)
    STEP(Object, "Blend shape", "Gives a figure one of its looks, or takes them away.")

public:
    engine::Ref<Shapeable> shapeObject;
    int constantID = 0;
    int parameterID = -1;
    bool isPlayer = false; ///< the figure is the player's, rather than the one above
    int playerID = -1;
    int playerParameterID = -1;
    int shapeGroupID = 0;
    // Ignored, like shapeValue, when disableAllKeys is set; only the group counts then.
    int shapeKeyID = 0;
    float shapeValue = 0;        ///< from 0 to 100
    bool disableAllKeys = false; ///< of the group
    float fadeTime = 0;          ///< seconds
    // Passed on with timeCurve both for setting a key and for clearing the group.
    MoveMethod moveMethod = MoveMethod::Smooth;
    engine::Curve timeCurve; ///< for CustomCurve

    static std::shared_ptr<ActionBlendShape> CreateNew_SetKey(Shapeable* shapeable, int groupID, int keyID, float value,
                                                              float transitionTime = 0, bool waitUntilFinish = false);
    static std::shared_ptr<ActionBlendShape>
    CreateNew_DisableAll(Shapeable* shapeable, int groupID, float transitionTime = 0, bool waitUntilFinish = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    // A time of 0 reaches the end state without a fade, whether or not the step had been started.
    void Skip() override { DoShape(0); }
    // Matches what Run would have waited: with a fadeTime of 2 this is 2 if willWait is set and 0
    // if not.
    float SkippedTime() const override { return willWait ? fadeTime : 0; }

private:
    engine::Ref<Shapeable> runtimeShapeObject;

    // Leaves isRunning alone, so Skip can share it with Run.
    void DoShape(float seconds) const;
};

} // namespace Vel
