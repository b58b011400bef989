#pragma once
#include "engine/math/Curve.h"
#include "engine/math/Vector3.h"
#include "persistence/Hand.h"
#include "scripting/Action.h"

namespace Vel
{

class Char;

/// Gives a character something to hold, lets it reach for something, or lets it drop what it holds.
class ActionCharHold : public Action
{
public:
    enum class CharHoldMethod
    {
        ParentObjectToHand,
        MoveHandWithIK,
        DropObject
    };
    enum class IKHoldMethod
    {
        SetTarget,
        Release,
        ReleaseInstantly
    };

private:
    REFLECT(ActionCharHold, Action, _char, _charID, isPlayer, playerID, playerParameterID, objectToHold, objectToHoldID,
            objectToHoldParameterID, charHoldMethod, ikHoldMethod, ikTransitionCurve, hand, attachmentPointID,
            attachmentPointParameterID, localEulerAngles, localEulerAnglesParameterID, deleteDroppedObject,
            droppedObjectParameterID)
    NEEDS(_char)
    STEP(Character, "Hold object",
         "Parents an object to a Character's hand, or moves the hand to the object. The hand transforms must be "
         "defined on the Character.")

public:
    engine::Ref<Char> _char;
    int _charID = 0;
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one
    int playerParameterID = -1;

    engine::Ref<engine::SceneObject> objectToHold; ///< of a template, a copy is held
    int objectToHoldID = 0;
    int objectToHoldParameterID = -1;

    CharHoldMethod charHoldMethod = CharHoldMethod::ParentObjectToHand;
    IKHoldMethod ikHoldMethod = IKHoldMethod::SetTarget;
    engine::Curve ikTransitionCurve = engine::Curve::Linear();
    Hand hand = Hand::Left;     ///< that reaches; in older data also the one that holds
    int attachmentPointID = -1; ///< that holds
    int attachmentPointParameterID = -1;
    engine::Vector3 localEulerAngles; ///< of the held object
    int localEulerAnglesParameterID = -1;
    bool deleteDroppedObject = false;
    int droppedObjectParameterID = -1; ///< takes up what was dropped

    void AssignValues(const ActionParameters& parameters) override;
    void Upgrade() override;
    float Run() override;
    void Skip() override { Act(true); }

private:
    engine::Ref<Char> runtimeChar;
    engine::Ref<engine::SceneObject> runtimeObjectToHold;
    engine::Ref<engine::SceneObject> loadedObject; ///< the copy
    engine::Ref<ActionParameter> droppedObjectParameter;

    void Act(bool isAtOnce);
    void Hold();
    void MoveHand(bool isAtOnce);
    void Drop();
};
ENUM_NAMES(ActionCharHold::CharHoldMethod, ParentObjectToHand, MoveHandWithIK, DropObject)
ENUM_NAMES(ActionCharHold::IKHoldMethod, SetTarget, Release, ReleaseInstantly)

} // namespace Vel
