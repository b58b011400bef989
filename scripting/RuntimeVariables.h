#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

namespace Vel
{

class GVar;

/// The variables of the running game.
class RuntimeVariables : public engine::Component
{
    REFLECT(RuntimeVariables, engine::Component)

public:
    std::vector<std::shared_ptr<GVar>> globalVars;

    /// Takes over the variables of the project, as they are designed.
    void TransferFromManager() {}
    void OnInitPersistentEngine() {}
};

} // namespace Vel
