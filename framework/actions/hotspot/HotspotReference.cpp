/*
 * Resolves the hotspot a step refers to and finds one of its buttons by type and number.
 */
#include "actions/hotspot/HotspotReference.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/VelDebug.h"
#include "scripting/FieldBinder.h"

namespace Vel
{

void HotspotReference::FindHotspot(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeHotspot, hotspot, constantID, parameterID);
}

Button* HotspotReference::FindButton(InteractionType type, int number, const std::string& warning,
                                     const char* slotName) const
{
    // The caller has to test runtimeHotspot first. Examine has one button, so the number is
    // ignored, and a null one is returned without a warning.
    if (type == InteractionType::Examine) return runtimeHotspot->lookButton.get();

    const bool isUse = type == InteractionType::Use;
    const auto& buttons = isUse ? runtimeHotspot->useButtons : runtimeHotspot->invButtons;
    // Numbers start at 0: with two buttons, 0 and 1 pass, while -1 and 2 lead to the warning.
    if (number >= 0 && number < std::ssize(buttons)) return buttons[number].get();

    VelDebug::LogWarning(warning + runtimeHotspot->GetName() + (isUse ? "'s Use " : "'s Inventory ") + slotName + " " +
                             std::to_string(number) + " because it doesn't exist!",
                         runtimeHotspot);
    return nullptr;
}

} // namespace Vel
