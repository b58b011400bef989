/*
 * Declares the step with its settings, its creators and what it finds at run time. The creators
 * fill in the public fields, of which each kind of transform uses only some. AssignParentList has
 * to come before AssignValues, which may look up a local variable, and AssignValues before Run or
 * Skip. Those share the private Move, which leaves its length in duration for SkippedTime.
 */
#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include "interaction/dragging/TransformType.h"
#include "scripting/Action.h"
#include "scripting/MoveMethod.h"
#include "scripting/VariableLocation.h"

namespace Vel
{

class Marker;
class Moveable;

/// Moves, turns or scales an object, at once or over time.
class ActionTransform : public Action
{
public:
    // To takes the vector as the final value, By adds it to the current one. CopyMarker uses
    // neither.
    enum class ToBy
    {
        To,
        By
    };
    enum class SetVectorMethod
    {
        EnteredHere,
        FromVector3Variable
    };

private:
    // The references found at run time and the duration are left out, as AssignValues and Move
    // work them out anew.
    REFLECT(ActionTransform, Action, isPlayer, playerID, linkedProp, constantID, parameterID, transformType, toBy,
            setVectorMethod, newVector, newVectorParameterID, vectorVarID, vectorVarParameterID, variableLocation,
            variables, variablesConstantID, marker, markerID, markerParameterID, transitionTime,
            transitionTimeParameterID, moveMethod, timeCurve, scaleDuration, doEulerRotation, clearExisting,
            inWorldSpace)
    NEEDS(linkedProp)
    STEP(Object, "Transform", "Moves, rotates or scales an object over time, or until it matches a marker.")

public:
    bool isPlayer = false; ///< the object is the player's; the parameter below then tells which player
    int playerID = -1;
    // Not used while isPlayer is set; the Moveable then comes from the player.
    engine::Ref<Moveable> linkedProp;
    int constantID = 0;
    int parameterID = -1;
    TransformType transformType = TransformType::Translate;
    ToBy toBy = ToBy::To;

    // Where to: a position, Euler angles or a scale
    SetVectorMethod setVectorMethod = SetVectorMethod::EnteredHere;
    // With Rotate these are degrees. It isn't read with CopyMarker or FromVector3Variable.
    engine::Vector3 newVector;
    int newVectorParameterID = -1;
    // This and the next five fields up to the marker are looked up only with FromVector3Variable.
    int vectorVarID = 0;
    int vectorVarParameterID = -1;
    VariableLocation variableLocation = VariableLocation::Global;
    engine::Ref<Variables> variables;
    int variablesConstantID = 0;
    engine::Ref<Marker> marker; ///< with CopyMarker
    int markerID = 0;
    int markerParameterID = -1;

    // Negative values count as 0. With scaleDuration it is the time for 5 units or 100 degrees
    // instead of the whole move.
    float transitionTime = 0; ///< seconds
    int transitionTimeParameterID = -1;
    // Passed to the Moveable together with timeCurve, for markers and vectors alike.
    MoveMethod moveMethod = MoveMethod::Linear;
    engine::Curve timeCurve;      ///< with CustomCurve
    // Has no effect with CopyMarker, where the full transitionTime is used.
    bool scaleDuration = false;   ///< the way takes longer, the further it is
    // Counts only with Rotate; Move passes false for the other kinds.
    bool doEulerRotation = false; ///< each angle changes by itself
    bool clearExisting = false;   ///< ends the object's other moves
    // AssignValues clears it for Scale and for By with a vector, so there it has no effect.
    bool inWorldSpace = false;    ///< rather than against the parent

    using Pointer = std::shared_ptr<ActionTransform>;
    // Moves to a marker; the other creators take a vector.
    static Pointer CreateNew(Moveable* objectToMove, Marker* markerToMoveTo, bool inWorldSpace, float transitionTime,
                             MoveMethod moveMethod = MoveMethod::Linear, const engine::Curve& timeCurve = {});

    // The timing is a time in seconds, and perhaps a method and its curve.
    template <class... Timing>
    static Pointer CreateNew_TranslateBy(Moveable* objectToMove, const engine::Vector3& vector, const Timing&... timing)
    {
        // The pack is passed on as it is, so the defaults of Create fill in a method and curve
        // that the caller leaves out.
        return Create(TransformType::Translate, ToBy::By, objectToMove, vector, timing...);
    }
    template <class... Timing>
    static Pointer CreateNew_TranslateTo(Moveable* objectToMove, const engine::Vector3& vector, const Timing&... timing)
    {
        return Create(TransformType::Translate, ToBy::To, objectToMove, vector, timing...);
    }
    template <class... Timing>
    static Pointer CreateNew_RotateBy(Moveable* objectToMove, const engine::Vector3& vector, const Timing&... timing)
    {
        // A vector with one turning axis is added to the angles, while several axes are combined
        // into one turn about the world's axes.
        return Create(TransformType::Rotate, ToBy::By, objectToMove, vector, timing...);
    }
    template <class... Timing>
    static Pointer CreateNew_RotateTo(Moveable* objectToMove, const engine::Vector3& vector, const Timing&... timing)
    {
        return Create(TransformType::Rotate, ToBy::To, objectToMove, vector, timing...);
    }
    template <class... Timing>
    static Pointer CreateNew_ScaleBy(Moveable* objectToMove, const engine::Vector3& vector, const Timing&... timing)
    {
        // Adds to the scale and doesn't multiply it: (2, 2, 2) by (1, 1, 1) gives (3, 3, 3).
        return Create(TransformType::Scale, ToBy::By, objectToMove, vector, timing...);
    }
    template <class... Timing>
    static Pointer CreateNew_ScaleTo(Moveable* objectToMove, const engine::Vector3& vector, const Timing&... timing)
    {
        return Create(TransformType::Scale, ToBy::To, objectToMove, vector, timing...);
    }

    // Keeps the list's local variables, where AssignValues finds a variable with a local location.
    // An asset file's step passes none on.
    void AssignParentList(ActionList* list) override { localVariables = LocalVariablesOf(list); }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;
    // Relies on Move having run, as duration is 0 until then and otherwise that of the latest
    // move.
    float SkippedTime() const override { return willWait ? duration : 0; }

private:
    // Null when nothing was found; Run and Skip then leave everything as it is.
    engine::Ref<Moveable> runtimeLinkedProp;
    engine::Ref<Marker> runtimeMarker;
    engine::Ref<GVar> runtimeVariable;
    engine::Ref<LocalVariables> localVariables;
    // Set by Move, after clamping and scaling, and not shortened when the move is made at once.
    float duration = 0; ///< of the move, in seconds

    static Pointer Create(TransformType transformType, ToBy toBy, Moveable* objectToMove, const engine::Vector3& vector,
                          float transitionTime, MoveMethod moveMethod = MoveMethod::Linear,
                          const engine::Curve& timeCurve = {});
    // Expects runtimeLinkedProp to be set; its callers check that.
    void Move(bool isAtOnce);
    engine::Vector3 GetCurrent() const;
    engine::Vector3 GetTarget(const engine::Vector3& current) const;
    // Const for the step, but it turns the object briefly and restores it.
    engine::Vector3 GetTurnedAngles(const engine::Vector3& degrees) const;
};
ENUM_NAMES(ActionTransform::ToBy, To, By)
ENUM_NAMES(ActionTransform::SetVectorMethod, EnteredHere, FromVector3Variable)

} // namespace Vel
