/*
 * Creates the pathfinding engine that the scene's settings name and keeps it until another is
 * chosen or the component is destroyed. OnAwake drops the old engine, has ResetEngine make a new
 * one, and then leaves at most the default mesh switched on. Engines are exchanged through
 * SetEngine, which destroys the one before.
 */
#include "kernel/NavigationManager.h"
#include "characters/Char.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationEngine.h"
#include "navigation/NavigationMesh.h"

REGISTER_TYPE(Vel::NavigationManager)

namespace Vel
{

void NavigationManager::OnAwake(NavigationMesh* defaultNavMesh)
{
    // ResetEngine keeps an engine of a fitting class, so the old one is dropped first to give each
    // scene start a new one.
    SetEngine(nullptr);
    ResetEngine();

    for (NavigationMesh* mesh : engine::scenes.FindAll<NavigationMesh>())
    {
        if (mesh != defaultNavMesh) mesh->TurnOff();
    }
    if (navigationEngine && !navigationEngine->RequiresNavMeshSceneObject()) return;
    if (defaultNavMesh) return defaultNavMesh->TurnOn();

    // Worth a warning only when an engine wants a mesh and there is a character to walk on it.
    if (navigationEngine && engine::scenes.FindFirst<Char>())
    {
        VelDebug::LogWarning("No NavMesh set. Characters will not be able to PathFind until one is defined - please "
                             "choose one using the Scene Manager.");
    }
}

void NavigationManager::ResetEngine()
{
    const SceneSettings* settings = KickStarter::sceneSettings();
    if (!settings) return;

    const std::string className = settings->navigationMethod == Vel_NavigationMethod::Custom
                                      ? settings->customNavigationClass
                                      : "NavigationEngine_" + std::string(engine::NameOf(settings->navigationMethod));
    if (className.empty())
    {
        VelDebug::LogWarning("Could not initialise navigation - a custom script must be assigned if the Pathfinding "
                             "method is set to Custom.");
        return;
    }
    // Looking for a part rather than the whole lets a type name with a namespace in front match.
    if (navigationEngine && engine::Contains(navigationEngine->GetType().GetName(), className)) return;

    auto* created = engine::resources.CreateByName<NavigationEngine>(className);
    // When no such class can be made, the engine so far stays in use.
    if (!created) return;

    SetEngine(created);
    created->OnReset(settings->navMesh);
}

bool NavigationManager::Is2D() const
{
    return navigationEngine && navigationEngine->is2D;
}

void NavigationManager::OnDestroyed()
{
    SetEngine(nullptr);
}

void NavigationManager::SetEngine(NavigationEngine* newEngine)
{
    engine::Destroy(navigationEngine);
    navigationEngine = newEngine;
}

} // namespace Vel
