/*
 * Loads, adds and closes a scene by its number or its name. One decision, `GoesByName`, picks the
 * key for loading, for unloading and for the test whether the scene is active. `Open` and
 * `Prepare` first ask `MayOpen`, whereas `OpenAsync` starts a load without that question and
 * leaves a failure to its caller.
 */
#include "kernel/SceneInfo.h"
#include "engine/core/Log.h"
#include "kernel/FindScene.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

namespace Vel
{

bool SceneInfo::ScenesGoByName()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return settings->referenceScenesInSave == ChooseSceneBy::Name;
}

bool SceneInfo::GoesByName() const
{
    // Without a number only the name is left, whatever the settings say.
    return buildIndex < 0 || ScenesGoByName();
}

bool SceneInfo::IsCurrentActive() const
{
    const engine::Scene* scene = engine::scenes.GetActive();
    if (!scene) return false;

    return GoesByName() ? scene->name == filename : scene->GetBuildIndex() == buildIndex;
}

bool SceneInfo::MayOpen(bool forceReload) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const bool mayReload = forceReload || settings->reloadSceneWhenLoading;
    // Only the active scene can be refused, and only when neither the caller nor the settings want
    // a reload.
    return mayReload || !IsCurrentActive();
}

bool SceneInfo::Report(bool isOpen) const
{
    // Hands the result through, so that callers can log and return in one step.
    if (!isOpen)
        engine::LogError("Error when opening scene " +
                         (GoesByName() ? "'" + filename + "'" : std::to_string(buildIndex)) + ": it can't be loaded");
    return isOpen;
}

bool SceneInfo::Open(bool forceReload, engine::LoadMode mode) const
{
    if (!MayOpen(forceReload)) return false;

    FindScene(filename);
    return Report(GoesByName() ? engine::scenes.Load(filename, mode) : engine::scenes.Load(buildIndex, mode));
}

std::shared_ptr<engine::SceneOperation> SceneInfo::Prepare(bool forceReload) const
{
    // A refusal is silent; a load that fails is logged below. The caller gets none in both cases.
    if (!MayOpen(forceReload)) return nullptr;

    const std::shared_ptr<engine::SceneOperation> operation = OpenAsync(engine::LoadMode::Single);
    // Held back until the caller sets `allowActivation`.
    if (Report(operation != nullptr)) operation->allowActivation = false;
    return operation;
}

std::shared_ptr<engine::SceneOperation> SceneInfo::OpenAsync(engine::LoadMode mode) const
{
    FindScene(filename);
    return GoesByName() ? engine::scenes.LoadAsync(filename, mode) : engine::scenes.LoadAsync(buildIndex, mode);
}

bool SceneInfo::Add() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // True here means that the load has started, not that the scene is open.
    if (settings->useAsyncLoading) return OpenAsync(engine::LoadMode::Additive) != nullptr;

    return Open(false, engine::LoadMode::Additive);
}

void SceneInfo::Close(bool evenIfCurrent) const
{
    if (!evenIfCurrent && IsCurrentActive()) return;

    engine::Scene* scene = GoesByName() ? engine::scenes.FindLoaded(filename) : engine::scenes.FindLoaded(buildIndex);
    // A scene that isn't loaded is passed over.
    if (scene) engine::scenes.UnloadAsync(*scene);
}

} // namespace Vel
