/*
 * Saves a character's transform, whether its hotspot is on and what its NPC component adds, and
 * restores them in the order hotspot, scale, place, NPC data.
 */
#include "persistence/remember/RememberNPC.h"
#include "characters/NPC.h"
#include "engine/reflect/Register.h"
#include "interaction/hotspots/Hotspot.h"
#include "persistence/remember/RememberHotspot.h"

REGISTER_TYPE(Vel::RememberNPC)

namespace Vel
{

void RememberNPC::TurnHotspot(bool isOn)
{
    Hotspot* hotspot = Find(ownHotspot);
    // Where the object has a RememberHotspot, that one decides; otherwise two recorders would set
    // the same hotspot.
    if (hotspot && !GetComponent<RememberHotspot>()) isOn ? hotspot->TurnOn() : hotspot->TurnOff();
}

bool RememberNPC::Fill(NPCData& data)
{
    const Hotspot* hotspot = Find(ownHotspot);
    // Without a hotspot this records off.
    data.isOn = hotspot && hotspot->IsOn();

    const engine::Vector3 position = GetTransform().GetPosition();
    const engine::Vector3 angles = GetTransform().GetEuler();
    const engine::Vector3 scale = GetTransform().GetLocalScale();
    data.LocX = position.x, data.LocY = position.y, data.LocZ = position.z;
    data.RotX = angles.x, data.RotY = angles.y, data.RotZ = angles.z;
    data.ScaleX = scale.x, data.ScaleY = scale.y, data.ScaleZ = scale.z;
    if (auto* npc = GetComponent<NPC>()) npc->SaveData(data);
    return true;
}

void RememberNPC::Apply(const NPCData& data)
{
    TurnHotspot(data.isOn);
    GetTransform().SetLocalScale({data.ScaleX, data.ScaleY, data.ScaleZ});
    auto* npc = GetComponent<NPC>();
    // Place and rotation are set through the NPC, so an object without that component gets back
    // its hotspot state and scale alone.
    if (!npc) return;

    npc->Teleport({data.LocX, data.LocY, data.LocZ});
    npc->SetRotation(engine::Quaternion::FromEuler({data.RotX, data.RotY, data.RotZ}));
    npc->LoadData(data);
}

} // namespace Vel
