/*
 * Saves the name of the owning object and writes it back on load, even when empty.
 */
#include "persistence/remember/RememberName.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::NameData)
REGISTER_TYPE(Vel::RememberName)

namespace Vel
{

bool RememberName::Fill(NameData& data)
{
    data.newName = GetName();
    return true;
}

void RememberName::Apply(const NameData& data)
{
    Owner().name = data.newName;
}

} // namespace Vel
