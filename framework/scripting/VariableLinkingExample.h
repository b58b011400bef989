#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

class GVar;
class Variables;

/// Shows how code shares a number with a variable whose link is CustomScript.
class VariableLinkingExample : public engine::Component
{
    REFLECT(VariableLinkingExample, engine::Component, myCustomInteger, variableIDToSyncWith)

public:
    int myCustomInteger = 0;
    int variableIDToSyncWith = 0;

protected:
    void OnEnabled() override;

private:
    void OnDownload(GVar* variable, Variables* variables);
    void OnUpload(GVar* variable, Variables* variables);
};

} // namespace Vel
