#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>

namespace Vel
{

class KickStarter;
class LocalVariables;
class MainCamera;
class MultiSceneChecker;
class SceneSettings;

/// Stands for a scene that is open beside the main one. Meanwhile that scene's engine object, camera and player are
/// switched off, so that the main scene's services stay in charge.
class SubScene : public engine::Component
{
    REFLECT(SubScene, engine::Component, selfInitialise)

public:
    bool selfInitialise = false; ///< for a scene without an engine object: makes itself known when it opens

    int SceneIndex() const { return sceneIndex; }
    const std::string& SceneName() const { return sceneName; }
    /// None for a scene without an engine object, like the settings.
    Vel::LocalVariables* LocalVariables() const { return localVariables; }
    Vel::SceneSettings* SceneSettings() const { return sceneSettings; }

    /// Takes the scene of the checker out of charge.
    void Initialise(MultiSceneChecker& multiSceneChecker);
    /// Puts the scene in charge; this record is gone afterwards.
    void MakeMain();

protected:
    void OnCreated() override;
    void OnDestroyed() override;

private:
    int sceneIndex = -1;
    std::string sceneName;
    engine::Ref<Vel::LocalVariables> localVariables;
    engine::Ref<Vel::SceneSettings> sceneSettings;
    engine::Ref<KickStarter> kickStarter;
    engine::Ref<MainCamera> mainCamera;

    void SetScene(const engine::Scene& scene);
};

} // namespace Vel
