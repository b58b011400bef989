#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// A variable of the game.
class GVar : public engine::Object
{
    REFLECT(GVar, engine::Object, label, id)

public:
    std::string label;
    int id = 0;
};

} // namespace Vel
