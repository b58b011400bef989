/*
 * Gives tests the variables of a running game and a counter of their changes. A test makes
 * variables with Variable and hands them to UseGlobals, which returns the ones that the game then
 * works with. The counter listens from the moment the fixture is made; Take reads it and sets it
 * back, so a check sees the changes since the last one.
 */
#pragma once
#include "events/EventManager.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/LocalVariables.h"
#include "scripting/PopUpLabelData.h"
#include "scripting/RuntimeVariables.h"
#include "tests/support/FrameworkTest.h"

/// Variables of a running game, and how often they changed.
class VariablesTest : public FrameworkTest
{
protected:
    struct Changes : engine::Object
    {
        int count = 0;

        Changes() { Vel::EventManager::OnVariableChange.Add(this, &Changes::OnChange); }
        const engine::Type& GetType() const override { return Vel::GVar::StaticType(); }
        void OnChange(Vel::GVar* /*variable*/) { ++count; }
        int Take() { return std::exchange(count, 0); }
    };
    Changes changes;

    static std::shared_ptr<Vel::GVar> Variable(int id, Vel::VariableType type, std::string label = {})
    {
        auto variable = std::make_shared<Vel::GVar>();
        variable->id = id;
        variable->type = type;
        variable->label = std::move(label);
        return variable;
    }

    /// Begins with these variables as the project's.
    static const Vel::GVars& UseGlobals(const Vel::GVars& variables)
    {
        Vel::KickStarter::variablesManager()->vars = variables;
        // Has to follow the assignment, since it takes over what the manager holds at that moment.
        Vel::KickStarter::runtimeVariables()->TransferFromManager();
        return Vel::GlobalVariables::GetAllVars();
    }
};
