/*
 * Registers PopUpLabelData and looks labels up by index, with bounds checked at both ends.
 */
#include "scripting/PopUpLabelData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::PopUpLabelData)

namespace Vel
{

std::string PopUpLabelData::GetValue(int index) const
{
    return index >= 0 && index < static_cast<int>(labels.size()) ? labels[index] : std::string();
}

} // namespace Vel
