#include "scripting/PopUpLabelData.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::PopUpLabelData)

namespace Vel
{

PopUpLabelData::PopUpLabelData(const std::vector<int>& usedIDs, std::vector<std::string> labels, int lineID)
    : id(FindFreeID(usedIDs, 1)), labels(std::move(labels)), lineID(lineID)
{
}

std::string PopUpLabelData::GetValue(int index) const
{
    return index >= 0 && index < Length() ? labels[index] : std::string();
}

std::string PopUpLabelData::GetPopUpsString() const
{
    return engine::Join(labels, "]");
}

} // namespace Vel
