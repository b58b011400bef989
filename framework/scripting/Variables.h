#pragma once
#include "engine/scene/Component.h"
#include "scripting/VariableType.h"
#include "speech/ITranslatable.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class GVar;

/// Variables of one scene object.
class Variables : public engine::Component, public ITranslatable
{
    REFLECT(Variables, engine::Component, vars)

public:
    std::vector<std::shared_ptr<GVar>> vars;

    // With the value of what the variable is linked to. None when there is no such variable, or one of another type.

    GVar* GetVariable(int id);
    GVar* GetVariable(const std::string& label);
    GVar* GetVariable(int id, VariableType type);
    GVar* GetVariable(const std::string& label, VariableType type);

    // The text of the variable at this place of the list
    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;

protected:
    void OnEnabled() override;
    void OnStarted() override;

private:
    void OnInitialiseScene();
    GVar* Synchronised(GVar* variable);
};

} // namespace Vel
