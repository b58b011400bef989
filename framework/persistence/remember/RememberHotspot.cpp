#include "persistence/remember/RememberHotspot.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(Vel::HotspotData)
REGISTER_TYPE(Vel::RememberHotspot)

namespace Vel
{

void RememberHotspot::OnInitialiseScene()
{
    Hotspot* hotspot = Find(hotspotToSave);
    if (!IsActiveAndEnabled() || !hotspot) return;
    startState == Vel_OnOff::On ? hotspot->TurnOn() : hotspot->TurnOff();
}

namespace
{

using Buttons = std::vector<std::shared_ptr<Button>>;

/// The interactions whose states are recorded, in the order of the record.
std::vector<Buttons> GetRecordedButtons(const Hotspot& hotspot)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool canExamine = settings->interactionMethod == Vel_InteractionMethod::ContextSensitive;
    return {canExamine && hotspot.provideLookInteraction ? Buttons{hotspot.lookButton} : Buttons(),
            hotspot.provideUseInteraction ? hotspot.useButtons : Buttons(),
            hotspot.provideInvInteraction ? hotspot.invButtons : Buttons()};
}

} // namespace

bool RememberHotspot::Fill(HotspotData& data)
{
    const Hotspot* hotspot = Find(hotspotToSave);
    if (!hotspot) return false;

    std::vector<std::string> parts;
    for (const Buttons& buttons : GetRecordedButtons(*hotspot))
    {
        std::vector<std::string> states;
        for (const auto& button : buttons)
            states.emplace_back(button && !button->isDisabled ? "1" : "0");
        parts.push_back(engine::Join(states, ","));
    }
    data.isOn = hotspot->IsOn();
    data.buttonStates = engine::Join(parts, "|");
    data.displayLineID = hotspot->DisplayLineID();
    data.hotspotName = hotspot->GetName(0);
    return true;
}

void RememberHotspot::Apply(const HotspotData& data)
{
    Hotspot* hotspot = Find(hotspotToSave);
    if (!hotspot) return;

    data.isOn ? hotspot->TurnOn() : hotspot->TurnOff();

    const std::vector<std::string> parts = engine::Split(data.buttonStates, "|");
    const std::vector<Buttons> recorded = GetRecordedButtons(*hotspot);
    for (std::size_t part = 0; part < std::min(parts.size(), recorded.size()); ++part)
    {
        const std::vector<std::string> states = engine::Split(parts[part], ",");
        for (std::size_t index = 0; index < std::min(states.size(), recorded[part].size()); ++index)
        {
            Button* button = recorded[part][index].get();
            if (button && !states[index].empty()) hotspot->SetButtonState(button, states[index] == "1");
        }
    }
    if (!data.hotspotName.empty()) hotspot->SetName(data.hotspotName, data.displayLineID);
    hotspot->ResetMainIcon();
}

} // namespace Vel
