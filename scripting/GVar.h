#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// A variable of the game.
class GVar : public engine::Object
{
    REFLECT(GVar, engine::Object, label, id, val, floatVal)

public:
    std::string label;
    int id = 0;
    int val = 0;
    float floatVal = 0;

    /// What a skipped cutscene starts from.
    void BackupValue();

private:
    int backupVal = 0;
    float backupFloatVal = 0;
};

} // namespace Vel
