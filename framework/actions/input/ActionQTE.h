/*
 * Declares a check step that plays a quick-time event and then branches on whether it was won. The
 * settings cover several kinds of event, and the static CreateNew functions take those that matter
 * for one kind. AssignValues, Run, Skip and Reset override the step interface, while
 * CheckCondition just hands back `isWon`, so the outcome has to be settled before it is asked for.
 */
#pragma once
#include "interaction/input/QTEHoldReleaseBehaviour.h"
#include "interaction/input/QTEType.h"
#include "scripting/ActionCheck.h"

namespace engine
{
// A forward declaration is enough, as the class appears here only as a pointer; the same goes for
// Menu below.
class Animator;
}

namespace Vel
{

class Menu;

/// Waits for the end of a quick-time event. Skipped, it is won; one that can't be done is lost.
class ActionQTE : public ActionCheck
{
    // Names the settings for reflection, so a new setting has to be added here as well as below.
    // `isWon` is left out because it is the result of a run, not a setting.
    REFLECT(ActionQTE, ActionCheck, qteType, inputName, inputNameParameterID, verticalInputName,
            verticalInputNameParameterID, menuName, menuNameParameterID, animateUI, wrongKeyFails, duration,
            durationParameterID, runIndefinitely, holdDuration, qteHoldReleaseBehaviour, targetPresses,
            targetPressesParameterID, doCooldown, cooldownTime, axisThreshold, rotationIsClockwise, targetRotations,
            targetRotationsParameterID)
    STEP(Input, "QTE",
         "Initiates a Quick Time Event for a set duration. The QTE type can be a single key-press, holding a button "
         "down, or button-mashing. The Input button must be declared in the project's inputs.")

public:
    QTEType qteType = QTEType::SingleKeypress;
    std::string inputName; ///< with ThumbstickRotation, the horizontal axis
    int inputNameParameterID = -1;
    std::string verticalInputName;
    int verticalInputNameParameterID = -1;
    std::string menuName; ///< shows meanwhile
    int menuNameParameterID = -1;
    bool animateUI = false; ///< the menu shows how it goes
    // For a single-axis event the wrong key is the wrong direction, as the parameter of
    // CreateNew_SingleAxis shows.
    bool wrongKeyFails = false;
    float duration = 0; ///< seconds
    int durationParameterID = -1;
    bool runIndefinitely = false;

    float holdDuration = 0;
    QTEHoldReleaseBehaviour qteHoldReleaseBehaviour = QTEHoldReleaseBehaviour::Reset;
    int targetPresses = 0;
    int targetPressesParameterID = -1;
    bool doCooldown = false;
    float cooldownTime = 0;
    // Matches the default in CreateNew_SingleAxis; change both together.
    float axisThreshold = 0.2f;
    bool rotationIsClockwise = true;
    // A float, unlike `targetPresses`, so part of a turn can be asked for, as in 1.5.
    float targetRotations = 1;
    int targetRotationsParameterID = -1;

    using Pointer = std::shared_ptr<ActionQTE>;
    static Pointer CreateNew_SingleKeypress(const std::string& inputButtonName, float duration,
                                            bool wrongButtonFails = false, const std::string& menuToDisplay = {},
                                            bool animateUI = false);
    static Pointer CreateNew_SingleAxis(const std::string& inputAxisName, float duration, float axisThreshold = 0.2f,
                                        bool wrongDirectionFails = false, const std::string& menuToDisplay = {},
                                        bool animateUI = false);
    static Pointer CreateNew_HoldKey(const std::string& inputButtonName, float duration, float requiredDuration,
                                     bool wrongButtonFails = false, const std::string& menuToDisplay = {},
                                     bool animateUI = false);
    /// A negative cooldown time is none.
    static Pointer CreateNew_ButtonMash(const std::string& inputButtonName, float duration, int requiredPresses,
                                        float cooldownTime = -1, bool wrongButtonFails = false,
                                        const std::string& menuToDisplay = {}, bool animateUI = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;
    void Reset(ActionList* actionList) override;
    bool CheckCondition() override { return isWon; }

private:
    // Starts as false, so a check made before there is an outcome counts as lost.
    bool isWon = false;

    static Pointer Create(QTEType type, const std::string& inputName, float duration, bool wrongKeyFails,
                          const std::string& menuName, bool animateUI);
    // This and the helpers below are const, so they can't change `isWon`; that is left to the
    // non-const members.
    bool CanBeDone() const;
    engine::Animator* FindAnimator(const Menu* menu) const;
    void StartEvent(engine::Animator* animator) const;
    void TurnOffMenu() const;
};

} // namespace Vel
