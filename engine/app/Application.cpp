#include "engine/app/Application.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/files/DataFolder.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderers.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Routines.h"
#include "engine/scene/Scenes.h"
#include <chrono>
#include <random>

namespace engine
{

Application::Application(Options options) : options(std::move(options))
{
    current = this;
    clock = {};
    // A run without a screen repeats itself exactly.
    random.Seed(this->options.headless ? 0 : std::random_device{}());
}

Application::~Application()
{
    lifecycle.SendQuit();
    scenes.Clear();
    routines.Clear();
    lifecycle.Clear();
    resources.Clear();
    painter.Close();
    current = nullptr;
}

bool Application::Start()
{
    if (!resources.Open(options.gameFolder) || !project.Read(options.gameFolder)) return false;

    std::error_code error;
    const auto folder = OpenDataFolder(project.name, options.dataFolder, error);
    if (!folder)
    {
        LogError("The folder for saved games can't be opened: " + error.message());
        return false;
    }
    dataFolder = *folder;
    preferences = std::make_unique<Preferences>(dataFolder);

    layers.SetNames(project.layers);
    layers.SetSortingNames(project.sortingLayers);
    scenes.SetBuildScenes(project.scenes);

    if (options.headless)
        painter.OpenInMemory(project.width, project.height);
    else if (!painter.OpenWindow(project.name.c_str(), project.width, project.height))
        return false;
    return StartFirstScene();
}

bool Application::StartFirstScene()
{
    if (!options.scene.empty()) return scenes.Load(options.scene);
    return project.startScene.empty() ? scenes.Load(0) : scenes.Load(project.startScene);
}

void Application::Run()
{
    using RealClock = std::chrono::steady_clock;

    RealClock::time_point last = RealClock::now();
    for (long frame = 0; !shouldQuit && (options.frames == 0 || frame < options.frames); ++frame)
    {
        const RealClock::time_point now = RealClock::now();
        const double passed = std::chrono::duration<double>(now - last).count();
        last = now;
        RunFrame(options.headless ? fixedFrame : passed);
    }
}

void Application::RunFrame(double seconds)
{
    clock.Advance(seconds);

    lifecycle.StartNew();
    while (clock.TakePhysicsStep())
    {
        lifecycle.RunPhysicsStep();
        routines.RunPhysicsStep();
    }
    lifecycle.RunFrame();
    routines.RunDue();
    lifecycle.RunLateFrame();

    renderers.Draw();
    lifecycle.RunGui();
    routines.RunEndOfFrame();
    painter.Present();

    lifecycle.DestroyMarked();
    scenes.FinishOperations();
}

} // namespace engine
