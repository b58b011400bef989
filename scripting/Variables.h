#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <vector>

namespace Vel
{

class GVar;

/// Variables of one scene object.
class Variables : public engine::Component
{
    REFLECT(Variables, engine::Component, vars)

public:
    std::vector<std::shared_ptr<GVar>> vars;

    GVar* GetVariable(int id) const;
};

} // namespace Vel
