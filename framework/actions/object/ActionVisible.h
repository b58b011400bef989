/*
 * Declares the visibility step and its two states. The settings go through AssignValues into
 * runtimeObToAffect, which is what Run works on.
 */
#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace Vel
{

enum class VisState
{
    Visible,
    Invisible
};
ENUM_NAMES(VisState, Visible, Invisible)

class ActionVisible : public Action
{
    REFLECT(ActionVisible, Action, obToAffect, constantID, parameterID, visState, affectChildren)
    NEEDS(obToAffect)
    STEP(Object, "Visibility", "Shows or hides an object.")

public:
    engine::Ref<engine::SceneObject> obToAffect;
    int constantID = 0;
    int parameterID = -1;
    VisState visState = VisState::Visible;
    // Adds the renderers below the object; its own component is switched either way.
    bool affectChildren = false;

    static std::shared_ptr<ActionVisible> CreateNew(engine::SceneObject* objectToAffect, VisState newVisiblityState,
                                                    bool affectChildren = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // May be null after AssignValues, and Run then changes nothing.
    engine::Ref<engine::SceneObject> runtimeObToAffect;
};

} // namespace Vel
