#include "persistence/remember/RememberNPC.h"
#include "characters/NPC.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Hotspot.h"
#include "persistence/NPCData.h"
#include "persistence/Serializer.h"
#include "persistence/remember/RememberHotspot.h"

REGISTER_TYPE(Vel::RememberNPC)

namespace Vel
{

void RememberNPC::OnCreated()
{
    if (!ownHotspot) ownHotspot = Component::GetComponent<Hotspot>();
}

void RememberNPC::OnInitialiseScene()
{
    TurnHotspot(startState == Vel_OnOff::On);
}

void RememberNPC::TurnHotspot(bool isOn)
{
    if (!ownHotspot || Component::GetComponent<RememberHotspot>()) return;
    isOn ? ownHotspot->TurnOn() : ownHotspot->TurnOff();
}

std::string RememberNPC::SaveData()
{
    auto* npc = Component::GetComponent<NPC>();
    if (!npc) return {};

    NPCData data;
    data.objectID = constantID;
    data.savePrevented = savePrevented;
    data.isOn = ownHotspot && ownHotspot->IsOn();

    const engine::Vector3 position = GetTransform().GetPosition();
    const engine::Vector3 scale = GetTransform().GetLocalScale();
    data.LocX = position.x;
    data.LocY = position.y;
    data.LocZ = position.z;
    data.ScaleX = scale.x;
    data.ScaleY = scale.y;
    data.ScaleZ = scale.z;
    npc->SaveData(data);
    return Serializer::SaveScriptData(data);
}

void RememberNPC::LoadData(const std::string& text)
{
    auto* npc = Component::GetComponent<NPC>();
    const auto data = npc ? Serializer::LoadScriptData<NPCData>(text) : std::nullopt;
    if (!data) return;

    savePrevented = data->savePrevented;
    if (savePrevented) return;

    TurnHotspot(data->isOn);
    GetTransform().SetLocalScale({data->ScaleX, data->ScaleY, data->ScaleZ});
    npc->Teleport({data->LocX, data->LocY, data->LocZ});
    npc->SetRotation(engine::Quaternion::FromEuler({data->RotX, data->RotY, data->RotZ}));
    npc->LoadData(*data);
}

} // namespace Vel
