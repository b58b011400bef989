/*
 * Runs configured events when a variable changes its value. One event reports variables of all
 * locations, so the handler checks the ID, then where the variable lives, then whether a saved
 * game is just being restored. Only what passes these checks reaches Run, in the form that suits
 * the location.
 */
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "persistence/SaveSystem.h"
#include "scripting/GVar.h"
#include "scripting/LocalVariables.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/Variables.h"

namespace Vel
{

class EventVariableChange : public EventBase
{
    REFLECT(EventVariableChange, EventBase, variables, variableLocation, varID)

    engine::Ref<Variables> variables; ///< only counts for variables of components
    VariableLocation variableLocation = VariableLocation::Global;
    int varID = -1; ///< -1 for any

    std::vector<Variant> Variants() const override
    {
        return {{"Variable/Change Global", "OnVariableChange"},
                {"Variable/Change Local", "OnVariableChange"},
                {"Variable/Change Component", "OnVariableChange"}};
    }
    // Index into Variants, whose entries have to follow the order of VariableLocation: global,
    // local, component.
    int Choice() const override { return static_cast<int>(variableLocation); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        switch (variableLocation)
        {
        case VariableLocation::Global: return {{ParameterType::GlobalVariable, "Global variable"}};
        case VariableLocation::Local: return {{ParameterType::LocalVariable, "Local variable"}};
        case VariableLocation::Component: return {{ParameterType::ComponentVariable, "Component variable"}};
        }
        return {};
    }

    std::string ConditionHelp() const override
    {
        const std::string location(engine::NameOf(variableLocation));
        // For a global variable with ID 3 the result is "Whenever Global variable 3's value is
        // changed."; with -1 it is "Whenever a Global variable's value is changed."
        const std::string whose =
            varID < 0 ? "a " + location + " variable's" : location + " variable " + engine::ToText(varID) + "'s";
        return "Whenever " + whose + " value is changed.";
    }

    // The variants all name the same event, so it is heard whatever the choice and IsWhereMeant
    // tells them apart.
    void Listen(bool on) override { Hear<&Self::React, anyChoice>(on, EventManager::OnVariableChange); }

    void React(GVar* variable)
    {
        // An ID alone is not enough: with 3 and Local chosen, a global variable 3 passes the first
        // test but fails the second.
        if ((varID != -1 && varID != variable->id) || !IsWhereMeant(variable)) return;

        // What a saved game brings back is no news.
        const SaveSystem* saves = KickStarter::saveSystem();
        // Changes count again once the scene has begun, even if the load is still under way.
        // Without a save system nothing is held back.
        if (saves && saves->IsLoadUnderWay() && !saves->HasSceneBegun()) return;

        // A component variable is passed as the GVar itself, the others by their ID.
        if (variableLocation == VariableLocation::Component) Run({variable});
        else Run({variable->id});
    }

    // Tells whether the variable belongs to the chosen location. Globals can be asked directly and
    // locals are looked up in their list, but component variables are found by elimination.
    bool IsWhereMeant(const GVar* variable) const
    {
        switch (variableLocation)
        {
        case VariableLocation::Global: return variable->IsGlobalVariable();
        case VariableLocation::Local: return IsIn(LocalVariables::GetAllVars(), variable);
        case VariableLocation::Component: break;
        }

        // What is in neither the global nor the local list is taken to belong to a component. A
        // missing RuntimeVariables only skips the first test.
        const RuntimeVariables* global = KickStarter::runtimeVariables();
        if (global && IsIn(global->globalVars, variable)) return false;
        if (IsIn(LocalVariables::GetAllVars(), variable)) return false;
        // Without a chosen Variables component any component's variable will do; otherwise it has
        // to be in that component's list.
        return !variables || IsIn(variables->vars, variable);
    }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventVariableChange)
