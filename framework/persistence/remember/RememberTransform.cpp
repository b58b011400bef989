/*
 * Turns an object's place, scale, parent and presence into a TransformData record and back. Saving
 * reads the transform in the chosen space, and SaveParent then notes either a character's
 * attachment point or a plain parent's constant ID. Loading settles the parent first and the
 * coordinates after, since local ones count from the parent. The parent fields written on saving
 * decide which branch LoadParent takes, so the two must change together.
 */
#include "persistence/remember/RememberTransform.h"
#include "characters/NPC.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveSystem.h"
#include "persistence/Serializer.h"
#include "persistence/remember/RememberNPC.h"
#include "persistence/remember/RememberSceneItem.h"
#include <algorithm>

REGISTER_TYPE(Vel::RememberTransform)

namespace Vel
{

void RememberTransform::OnSpawn()
{
    // Copies of one template would otherwise share an ID, and their records could not be told
    // apart. Without a linked template the object keeps the ID it has.
    if (linkedTemplateID == 0) return;

    const int newID = GetInstanceId();
    Renumber(Owner(), newID);
    VelDebug::Log("Spawned new instance of " + GetName() + ", given new ID: " + std::to_string(newID), this);
}

// --- Saving ---

TransformData RememberTransform::SaveTransformData() const
{
    TransformData data;
    data.objectID = constantID;
    data.savePrevented = savePrevented;
    data.loadOrder = loadOrder;

    const engine::Transform& transform = GetTransform();
    const bool isGlobal = transformSpace == GlobalLocal::Global;
    const engine::Vector3 position = isGlobal ? transform.GetPosition() : transform.GetLocalPosition();
    engine::Vector3 angles = isGlobal ? transform.GetEuler() : transform.GetLocalEuler();
    const auto* character = GetComponent<Char>();
    // In global space a character's own rotation replaces that of its transform; local angles are
    // taken as they are.
    if (isGlobal && character) angles = character->TransformRotation().ToEuler();
    const engine::Vector3 scale = transform.GetLocalScale();
    data.LocX = position.x, data.LocY = position.y, data.LocZ = position.z;
    data.RotX = angles.x, data.RotY = angles.y, data.RotZ = angles.z;
    data.ScaleX = scale.x, data.ScaleY = scale.y, data.ScaleZ = scale.z;

    // Scene items are made again from their own records.
    data.bringBack = saveScenePresence && !GetComponent<RememberSceneItem>();
    // The template number goes along only with an object that is to be brought back, so the record
    // of a scene item has 0 here.
    data.linkedTemplateID = data.bringBack ? linkedTemplateID : 0;
    if (saveParent) SaveParent(data);
    return data;
}

bool RememberTransform::IsHeldBy(const Char& character) const
{
    const engine::SceneObject* parent = Owner().GetParent();
    return parent && std::ranges::count(character.attachmentPoints, &parent->transform,
                                        [](const AttachmentPoint& point) { return point.transform.Get(); });
}

void RememberTransform::SaveParent(TransformData& data) const
{
    const engine::SceneObject* parent = Owner().GetParent();
    if (!parent) return;

    const Char* holder = parent->GetComponentInParents<Char>();
    const int holderID = holder && !holder->IsPlayer() ? Serializer::GetConstantID(&holder->Owner(), false) : 0;
    // A held object is recorded by attachment point. An NPC without a constant ID could not be
    // found again, so its case falls through to the plain parent below.
    if (holder && IsHeldBy(*holder) && (holder->IsPlayer() || holderID != 0))
    {
        const auto point = std::ranges::find(holder->attachmentPoints, &parent->transform,
                                             [](const AttachmentPoint& one) { return one.transform.Get(); });
        data.heldAttachmentPointID = point->ID;
        data.parentIsPlayer = holder->IsPlayer();
        data.parentIsNPC = !data.parentIsPlayer;
        data.parentID = holderID;

        const auto* player = engine::Cast<Player>(holder);
        const bool isOneOfSeveral = KickStarter::settingsManager()->playerSwitching == PlayerSwitching::Allow;
        // On the way to another player, who goes on elsewhere, that one is active already.
        const bool isActive = player && player->ID() == KickStarter::saveSystem()->CurrentPlayerID();
        // The active player gets no ID here, as LoadParent takes a negative one to mean the
        // current player. With switching allowed, an inactive player 2 is recorded as 2.
        if (player && isOneOfSeveral && !isActive) data.parentPlayerID = player->ID();
        return;
    }

    data.parentID = Serializer::GetConstantID(parent, false);
    if (data.parentID == 0)
        VelDebug::LogWarning("Could not save " + GetName() + "'s parent since it has no Constant ID", this);
}

// --- Loading ---

void RememberTransform::LoadTransformData(const TransformData& data)
{
    savePrevented = data.savePrevented;
    // The flag itself is restored, and when it is set, parent and coordinates stay as they are.
    if (savePrevented) return;

    LoadParent(data);
    if (GetComponent<NPC>() && GetComponent<RememberNPC>()) return; // which places it

    engine::Transform& transform = GetTransform();
    const engine::Vector3 position(data.LocX, data.LocY, data.LocZ);
    const engine::Vector3 angles(data.RotX, data.RotY, data.RotZ);
    if (transformSpace == GlobalLocal::Global)
    {
        transform.SetPosition(position);
        transform.SetEuler(angles);
    }
    else
    {
        transform.SetLocalPosition(position);
        transform.SetLocalEuler(angles);
    }
    transform.SetLocalScale({data.ScaleX, data.ScaleY, data.ScaleZ});
}

void RememberTransform::LoadParent(const TransformData& data)
{
    if (data.parentIsPlayer)
    {
        PlayerTemplate* other =
            data.parentPlayerID < 0 ? nullptr : KickStarter::settingsManager()->GetPlayerTemplate(data.parentPlayerID);
        if (data.parentPlayerID < 0) PutIntoHand(KickStarter::player(), data);
        else if (other) PutIntoHand(other->GetSceneInstance(), data);
        return;
    }
    if (data.parentID == 0)
    {
        // No recorded parent means the top of the scene, but only where parents are recorded at
        // all; otherwise the object keeps the parent it has.
        if (saveParent) Owner().SetParent(nullptr);
        return;
    }

    const ConstantID* parent = ConstantID::GetComponent(data.parentID);
    if (!parent) return;
    if (!data.parentIsNPC) return Owner().SetParent(&parent->Owner());

    auto* npc = parent->GetComponent<NPC>();
    // An NPC that is the player by now is passed over.
    if (npc && !npc->IsPlayer()) PutIntoHand(npc, data);
}

void RememberTransform::PutIntoHand(Char* character, const TransformData& data)
{
    if (!character) return;

    // A right hand in the record outranks the point number: Hand::Right with point 0 gives 1.
    const int pointID = data.heldHand == Hand::Right ? 1 : data.heldAttachmentPointID;
    for (AttachmentPoint& point : character->attachmentPoints)
    {
        if (point.ID != pointID || !point.transform) continue;

        Owner().SetParent(&point.transform->Owner());
        point.heldObject = &Owner(); // so that it can be dropped again
    }
}

} // namespace Vel
