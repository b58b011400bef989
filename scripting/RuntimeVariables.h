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
};

} // namespace Vel
