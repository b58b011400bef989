#pragma once
#include "actions/ValueCheck.h"

namespace Vel
{

class SceneSettings;

/// Compares an attribute of the current scene with a value.
class ActionSceneCheckAttribute : public ValueCheck
{
    REFLECT(ActionSceneCheckAttribute, ValueCheck, attributeID, attributeNumber, isAdditive, sceneSettings)
    STEP(Scene, "Check attribute", "Queries the value of a scene attribute declared in the Scene Manager.")

public:
    int attributeID = -1;
    int attributeNumber = 0;                  ///< for editors
    bool isAdditive = false;                  ///< of older data
    engine::Ref<SceneSettings> sceneSettings; ///< the current scene's when none is set

    template <class Value>
    static std::shared_ptr<ActionSceneCheckAttribute> CreateNew(int attributeID, const Value& value,
                                                                IntCondition condition = IntCondition::EqualTo,
                                                                bool isCaseSensitive = true)
    {
        const auto step = Action::CreateNew<ActionSceneCheckAttribute>();
        step->attributeID = attributeID;
        step->SetCheckValue(value);
        step->intCondition = condition;
        step->checkCase = isCaseSensitive;
        return step;
    }

    void AssignParentList(ActionList* list) override;
    /// None when there is no such attribute.
    int GetNextOutputIndex() override;
    bool CheckCondition() override;
};

} // namespace Vel
