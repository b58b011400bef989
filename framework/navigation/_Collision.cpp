/*
 * Switches the object's collider and, if controlsObjectLayer is set, moves the object to the
 * matching layer from the settings.
 */
#include "navigation/_Collision.h"
#include "engine/bodies/Collider3D.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(Vel::_Collision)

namespace Vel
{

void _Collision::Set(bool isOn)
{
    engine::Collider* collider = GetComponent<engine::Collider3D>();
    // A flat collider is looked for only when there is no 3D one, so just one is switched.
    if (!collider) collider = GetComponent<engine::Collider>();
    if (collider) collider->SetEnabled(isOn);

    const SettingsManager* settings = KickStarter::settingsManager();
    if (!controlsObjectLayer) return;

    const int layer = engine::layers.Find(isOn ? settings->hotspotLayer : settings->deactivatedLayer);
    // A negative result leaves the layer as it was.
    if (layer >= 0) Owner().layer = layer;
}

} // namespace Vel
