#pragma once
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"

namespace Vel
{

enum class CallStartupProcess
{
    Start,
    FirstFrameUpdate
};
ENUM_NAMES(CallStartupProcess, Start, FirstFrameUpdate)

/// Starts the scene when it opens as the main one. Opened beside another, it becomes a sub-scene.
class MultiSceneChecker : public engine::Component
{
    REFLECT(MultiSceneChecker, engine::Component, callStartupProcess)

public:
    /// Everything else in the scene has started when the scene's own start begins.
    static constexpr int callbackOrder = 100;

    CallStartupProcess callStartupProcess = CallStartupProcess::Start;

    /// None when there is none in the scene.
    static MultiSceneChecker* GetSceneInstance(const engine::Scene* scene);

    /// Builds the framework's services, before anything else in the scene asks for them.
    void PrepareScene();
    /// Whether the project has all its managers; errors in the log when not.
    static bool TestManagerPresence();
    /// Begins the scene, once.
    void RunStartProcess();

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;
    void OnDisabled() override;

private:
    bool runStart = false;

    bool IsInMainScene() const;
};

} // namespace Vel
