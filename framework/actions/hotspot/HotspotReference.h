#pragma once
#include "actions/hotspot/InteractionType.h"
#include "engine/core/Ref.h"
#include "scripting/ActionParameter.h"
#include <string>

namespace Vel
{

class Button;
class Hotspot;

/// The hotspot of a step, for steps to derive from. Their field tables begin with its fields.
class HotspotReference
{
public:
    engine::Ref<Hotspot> hotspot;
    int parameterID = -1;
    int constantID = 0;

protected:
    engine::Ref<Hotspot> runtimeHotspot; ///< none when there is no such hotspot

    void FindHotspot(const ActionParameters& parameters);
    /// None when the hotspot doesn't have that many; the warning begins as told: "Cannot run Hotspot ".
    Button* FindButton(InteractionType type, int number, const std::string& warning, const char* slotName) const;
};

} // namespace Vel
