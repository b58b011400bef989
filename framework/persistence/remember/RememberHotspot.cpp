/*
 * Turns a hotspot's on state, its name and the enabled state of its interactions into a record and
 * back. GetRecordedButtons gives Fill and Apply the same order of three groups, so a position in
 * the text means the same on both sides. A second text, laid out alike, holds a key for each
 * button, which Apply passes to FindRecorded together with the position to pick the button.
 */
#include "persistence/remember/RememberHotspot.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "persistence/remember/FindRecorded.h"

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
    // A group that isn't provided stays in place as an empty list, so the use buttons remain the
    // second part and the item buttons the third. With no look button, two use buttons of which
    // the second is disabled, and no item buttons, the states read "|1,0|".
    return {canExamine && hotspot.provideLookInteraction ? Buttons{hotspot.lookButton} : Buttons(),
            hotspot.provideUseInteraction ? hotspot.useButtons : Buttons(),
            hotspot.provideInvInteraction ? hotspot.invButtons : Buttons()};
}

/// The verb or the item.
std::string KeyOf(const Button& button)
{
    // Spaces part the numbers because "," and "|" already part buttons and groups. Icon 2, item -1
    // and mode 0 give "2 -1 0".
    return engine::Join({std::to_string(button.iconID), std::to_string(button.invID),
                         std::to_string(static_cast<int>(button.selectItemMode))},
                        " ");
}

} // namespace

bool RememberHotspot::Fill(HotspotData& data)
{
    const Hotspot* hotspot = Find(hotspotToSave);
    if (!hotspot) return false;

    std::vector<std::string> parts, keyParts;
    for (const Buttons& buttons : GetRecordedButtons(*hotspot))
    {
        std::vector<std::string> states, keys;
        for (const auto& button : buttons)
        {
            // A missing button still takes an entry, "0" with an empty key, so that states and
            // keys stay in step.
            states.emplace_back(button && !button->isDisabled ? "1" : "0");
            keys.push_back(button ? KeyOf(*button) : "");
        }
        parts.push_back(engine::Join(states, ","));
        keyParts.push_back(engine::Join(keys, ","));
    }
    data.isOn = hotspot->IsOn();
    data.buttonStates = engine::Join(parts, "|");
    data.buttonKeys = engine::Join(keyParts, "|");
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
    std::vector<std::string> keyParts = engine::Split(data.buttonKeys, "|");
    // A record with fewer key groups than state groups is filled up with empty ones, so
    // keyParts[part] below is a valid access.
    keyParts.resize(parts.size());
    const std::vector<Buttons> recorded = GetRecordedButtons(*hotspot);
    for (std::size_t part = 0; part < std::min(parts.size(), recorded.size()); ++part)
    {
        const std::vector<std::string> states = engine::Split(parts[part], ",");
        const std::vector<std::string> keys =
            keyParts[part].empty() ? std::vector<std::string>() : engine::Split(keyParts[part], ",");
        for (std::size_t index = 0; index < states.size(); ++index)
        {
            Button* button = FindRecorded(recorded[part], keys, index, KeyOf);
            // An empty state says nothing about a button and is skipped, not read as off.
            if (button && !states[index].empty()) hotspot->SetButtonState(button, states[index] == "1");
        }
    }
    if (!data.hotspotName.empty()) hotspot->SetName(data.hotspotName, data.displayLineID);
    hotspot->ResetMainIcon();
}

} // namespace Vel
