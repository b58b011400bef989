/*
 * Adds to the base class's hiding a move of the object to the layer named in the settings, only
 * when the scene uses EngineNavigation.
 */
#include "navigation/NavMeshSegment.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::NavMeshSegment)

namespace Vel
{

void NavMeshSegment::OnCreated()
{
    NavMeshBase::OnCreated();

    const SceneSettings* scene = KickStarter::sceneSettings();
    if (!scene || scene->navigationMethod != Vel_NavigationMethod::EngineNavigation) return;

    const int layer = engine::layers.Find(KickStarter::settingsManager()->navMeshLayer);
    // A negative index means that no such layer was found; the object then keeps the one it has.
    if (layer >= 0) Owner().layer = layer;
    else VelDebug::LogWarning("No 'NavMesh' layer exists - please define one in the Tags Manager.", this);
}

} // namespace Vel
