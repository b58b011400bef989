#pragma once
#include "engine/core/Ref.h"
#include <string>

namespace Vel
{

class Hotspot;
class InvInstance;

/// What a click would do now, in words, and with what.
class HotspotLabelData
{
public:
    const std::string& HotspotLabel() const { return label; }
    bool HasLabel() const { return !label.empty(); }
    Vel::Hotspot* Hotspot() const { return hotspot; }
    Vel::InvInstance* InvInstance() const { return invInstance; }

    void SetData(Vel::Hotspot* newHotspot, Vel::InvInstance* newInvInstance, std::string newLabel);
    void SetData(Vel::InvInstance* newInvInstance, std::string newLabel);
    void SetData(std::string newLabel);
    void ClearString() { SetData(std::string()); }

private:
    std::string label;
    engine::Ref<Vel::Hotspot> hotspot;
    engine::Ref<Vel::InvInstance> invInstance;
};

} // namespace Vel
