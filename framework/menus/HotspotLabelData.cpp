#include "menus/HotspotLabelData.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvInstance.h"

namespace Vel
{

void HotspotLabelData::SetData(Vel::Hotspot* newHotspot, Vel::InvInstance* newInvInstance, std::string newLabel)
{
    hotspot = newHotspot;
    invInstance = newInvInstance;
    label = std::move(newLabel);
}

void HotspotLabelData::SetData(Vel::InvInstance* newInvInstance, std::string newLabel)
{
    SetData(nullptr, newInvInstance, std::move(newLabel));
}

void HotspotLabelData::SetData(std::string newLabel)
{
    SetData(nullptr, nullptr, std::move(newLabel));
}

} // namespace Vel
