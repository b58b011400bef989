#pragma once
#include "persistence/remember/Recorder.h"
#include <vector>

namespace engine
{
class Animator;
}

namespace Vel
{

struct AnimatorData : RememberData
{
    REFLECT_RECORD(AnimatorData, RememberData, controllerID, parameterData, layerWeightData, stateData)

    // Each entry of the lists is followed by "|"
    std::string controllerID;
    std::string parameterData;
    std::string layerWeightData; ///< from the second layer on
    std::string stateData;       ///< for each layer the number of its state, and how far that is
};

/// The value with which a parameter begins.
struct DefaultAnimParameter
{
    REFLECT_VALUE(DefaultAnimParameter, intValue, floatValue)

    int intValue = 0; ///< 1 for a flag that is set
    float floatValue = 0;

    DefaultAnimParameter() = default;
    explicit DefaultAnimParameter(int value) : intValue(value) {}
    explicit DefaultAnimParameter(float value) : floatValue(value) {}
};

/// Records what an animator plays, and its parameters.
class RememberAnimator : public Recorder<AnimatorData>
{
    REFLECT(RememberAnimator, Remember, animatorToSave, saveController, setDefaultParameterValues,
            retainParametersWhenDisabled, defaultAnimParameters)

public:
    engine::Ref<engine::Animator> animatorToSave; ///< the object's when none is set
    bool saveController = false;                  ///< also which controller it has
    bool setDefaultParameterValues = false;       ///< when the scene begins
    bool retainParametersWhenDisabled = false;
    std::vector<DefaultAnimParameter> defaultAnimParameters; ///< in the controller's order

    void OnInitialiseScene() override;

protected:
    void OnStarted() override;
    bool Fill(AnimatorData& data) override;
    void Apply(const AnimatorData& data) override;
};

} // namespace Vel
