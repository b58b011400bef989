/*
 * Saves and restores whether a moveable is on, its transform and, for a Moveable_Drag, its place
 * on a track. Switch serves both the start of the scene and the load. Apply switches first, then
 * sets the transform, then lets Place put a drag back on its track, and hands the record to the
 * moveable's own LoadData last.
 */
#include "persistence/remember/RememberMoveable.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"
#include "interaction/dragging/DragTrack.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "persistence/remember/RememberNPC.h"

REGISTER_TYPE(Vel::RememberMoveable)

namespace Vel
{

void RememberMoveable::OnInitialiseScene()
{
    Moveable* moveable = Find(moveableToSave);
    if (IsActiveAndEnabled() && moveable) Switch(*moveable, startState == Vel_OnOff::On);
}

void RememberMoveable::Switch(Moveable& moveable, bool isOn)
{
    // Draggables have a switch of their own; for other moveables the layer is the switch, and Fill
    // reads that same layer back.
    if (auto* draggable = engine::Cast<DragBase>(&moveable)) return isOn ? draggable->TurnOn() : draggable->TurnOff();

    const SettingsManager* settings = KickStarter::settingsManager();
    const int layer = engine::layers.Find(isOn ? settings->hotspotLayer : settings->deactivatedLayer);
    // A negative result means that the layer wasn't found, and the object then keeps the one it
    // has.
    if (layer >= 0) moveable.Owner().layer = layer;
}

bool RememberMoveable::Fill(MoveableData& data)
{
    const Moveable* moveable = Find(moveableToSave);
    if (!moveable) return false;

    // Which camera is in use is no property of the object.
    const auto* draggable = engine::Cast<DragBase>(moveable);
    data.isOn = draggable
                    ? draggable->IsOn(false)
                    : moveable->Owner().layer == engine::layers.Find(KickStarter::settingsManager()->hotspotLayer);
    if (const auto* drag = engine::Cast<Moveable_Drag>(moveable))
    {
        const DragTrack* track = drag->dragMode == DragMode::LockToTrack ? drag->track.Get() : nullptr;
        // The track is recorded by constant ID, with 0 when there is none or the drag isn't locked
        // to one.
        data.trackID = track ? Serializer::GetConstantID(&track->Owner(), false) : 0;
        data.trackValue = drag->trackValue;
        data.revolutions = drag->revolutions;
        data.trackMove = drag->GetAutoMove();
        data.canCallSnapEvents = drag->canCallSnapEvents || drag->isHeld; // as the load lets it go
    }

    const engine::Transform& transform = moveable->GetTransform();
    // The setting decides the space of position and angles, while the scale is local either way.
    // Apply goes by the setting again, so it has to be the same at save and load.
    const bool isInWorld = saveTransformInSpace == Space::WorldSpace;
    const engine::Vector3 position = isInWorld ? transform.GetPosition() : transform.GetLocalPosition();
    const engine::Vector3 angles = isInWorld ? transform.GetEuler() : transform.GetLocalEuler();
    const engine::Vector3 scale = transform.GetLocalScale();
    data.LocX = position.x, data.LocY = position.y, data.LocZ = position.z;
    data.RotX = angles.x, data.RotY = angles.y, data.RotZ = angles.z;
    data.ScaleX = scale.x, data.ScaleY = scale.y, data.ScaleZ = scale.z;
    moveable->SaveData(data, isInWorld);
    return true;
}

void RememberMoveable::Apply(const MoveableData& data)
{
    Moveable* moveable = Find(moveableToSave);
    if (!moveable) return;

    Switch(*moveable, data.isOn);
    engine::Transform& transform = moveable->GetTransform();
    // For a player, or an NPC with its own recorder, position and rotation are left alone here;
    // the on state and the scale are still applied.
    const bool hasOwnRecord = moveable->GetComponent<Player>() || moveable->GetComponent<RememberNPC>();
    const engine::Vector3 position(data.LocX, data.LocY, data.LocZ);
    const engine::Vector3 angles(data.RotX, data.RotY, data.RotZ);
    if (!hasOwnRecord && saveTransformInSpace == Space::WorldSpace)
    {
        transform.SetPosition(position);
        if (data.doEulerRotation) transform.SetEuler(angles);
    }
    else if (!hasOwnRecord)
    {
        transform.SetLocalPosition(position);
        if (data.doEulerRotation) transform.SetLocalEuler(angles);
    }
    transform.SetLocalScale({data.ScaleX, data.ScaleY, data.ScaleZ});

    if (auto* drag = engine::Cast<Moveable_Drag>(moveable)) Place(*drag, data);
    moveable->LoadData(data);
}

void RememberMoveable::Place(Moveable_Drag& drag, const MoveableData& data)
{
    // Whatever the drag mode, a held object is released before anything is placed, which is why
    // this stands ahead of the mode check.
    if (drag.isHeld) drag.LetGo(true);
    if (drag.dragMode != DragMode::LockToTrack) return;

    // If the ID finds no track, the drag stays on the one it has, and the recorded value is
    // applied along that. Without either, there is nothing to place it on.
    if (auto* track = ConstantID::GetComponent<DragTrack>(data.trackID)) drag.SnapToTrack(track, data.trackValue);
    if (!drag.track) return;

    // Movement under way is stopped before the recorded values are written, and GoOnMoving takes
    // up the recorded one from the restored place.
    drag.StopAutoMove(false);
    drag.trackValue = data.trackValue;
    drag.revolutions = data.revolutions;
    drag.track->SetPositionAlong(data.trackValue, drag);
    drag.GoOnMoving(data.trackMove);
    // Set last, so that the recorded flag holds whatever the calls above did to it.
    drag.canCallSnapEvents = data.canCallSnapEvents;
}

} // namespace Vel
