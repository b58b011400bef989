/*
 * Registers GVar and copies its two values into private backups.
 */
#include "scripting/GVar.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::GVar)

namespace Vel
{

void GVar::BackupValue()
{
    backupVal = val;
    backupFloatVal = floatVal;
}

} // namespace Vel
