#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// Runs a script when an input is used.
class ActiveInput : public engine::Object
{
    REFLECT(ActiveInput, engine::Object, ID, inputName, enabledOnStart)

public:
    int ID = 1;
    std::string inputName;
    bool enabledOnStart = true;
    bool isEnabled = false; ///< in the running game

    /// Brings the settings' records up to date, which may be of an older kind.
    static void Upgrade() {}
};

} // namespace Vel
