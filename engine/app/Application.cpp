/*
 * Runs one game from opening to close. Start opens the services and loads the first scene, Run
 * repeats RunFrame until something ends it, and the destructor lets unfinished work end before it
 * closes everything. The services aren't members and outlast this object, so the constructor sets
 * some of them back and the destructor empties them. RunFrame holds the order in which they work
 * on each other's results within a frame.
 */
#include "engine/app/Application.h"
#include "engine/audio/Audio.h"
#include "engine/bodies/Bodies.h"
#include "engine/canvas/Canvases.h"
#include "engine/core/Background.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/files/DataFolder.h"
#include "engine/graphics/DrawnPictures.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Renderers.h"
#include "engine/graphics/TextLayout.h"
#include "engine/gui/Gui.h"
#include "engine/input/Input.h"
#include "engine/navigation/NavMesh.h"
#include "engine/reflect/DataReader.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Routines.h"
#include "engine/scene/Scenes.h"
#include "engine/shapes/Shapes.h"
#include "engine/tweens/Tweens.h"
#include "engine/video/Movie.h"
#include <chrono>
#include <random>
#include <thread>

namespace engine
{

Application::Application(Options options) : options(std::move(options))
{
    current = this;
    SetLogOn(true);
    clock = {};
    background.isAwaited = this->options.headless;
    audio.isPaused = false;
    audio.isSuspended = false;
    audio.volume = 1;
    TextLayout::languageReadsFromRight = false;
    // A run without a screen repeats itself exactly.
    random.Seed(this->options.headless ? 0 : std::random_device{}());
}

Application::~Application()
{
    // While a movie plays, RunFrame does nothing else, so the work awaited next would get no
    // frames.
    movie.Stop();
    // This still runs whole frames, so it has to come before anything is closed.
    FinishWork();
    lifecycle.SendQuit();
    background.Close();
    scenes.Clear();
    routines.Clear();
    tweens.Clear();
    lifecycle.Clear();
    bodies.Clear();
    navMesh.Clear();
    resources.Clear();
    audio.Close();
    input.Close();
    gui.Close();
    painter.Close();
    drawnPictures.Close();
    // Last, so that whatever is closed above can still ask for the current application.
    current = nullptr;
}

bool Application::Start()
{
    if (!resources.Open(options.gameFolder) || !project.Read(options.gameFolder)) return false;

    dataFolder = FindDataFolder(project.name, options.dataFolder);
    // Not a reason to stop: the game runs on after the message.
    if (const std::error_code error = OpenDataFolder(dataFolder))
    {
        LogError("Nothing can be saved, as the folder '" + dataFolder.string() + "' can't be used: " + error.message());
    }
    // RunFrame uses the preferences without a check, so they must exist before the first frame.
    preferences = std::make_unique<Preferences>(dataFolder);

    // From here on the project file's contents are handed out, before the first scene is loaded
    // below.
    layers.SetNames(project.layers);
    layers.SetSortingNames(project.sortingLayers);
    DataReader::SetTags(project.tags);
    scenes.SetBuildScenes(project.scenes);
    quality.Open();

    if (!options.headless) drawnPictures.Open(dataFolder / "pictures");
    // Without a window the picture has the same size, but is painted in memory.
    if (options.headless) painter.OpenInMemory(project.width, project.height);
    else if (!painter.OpenWindow(project.name.c_str(), project.width, project.height)) return false;
    audio.Open(!options.headless);
    input.Define(project.inputs);
    if (!options.headless) input.OpenDevices();
    if (!options.inputScript.empty() && !input.script.Open(options.inputScript)) return false;
    if (!StartFirstScene()) return false;
    if (!options.headless) painter.StartCard();
    return true;
}

bool Application::StartFirstScene()
{
    // The option goes before the project's start scene, and without either the build scene with
    // number 0 is loaded.
    if (!options.scene.empty()) return scenes.Load(options.scene);
    return project.startScene.empty() ? scenes.Load(0) : scenes.Load(project.startScene);
}

void Application::FinishWork()
{
    isEnding = true;
    const auto latestEnd = std::chrono::steady_clock::now() + std::chrono::seconds(5);
    // This object holds one reference itself; a count above 1 means that somebody keeps what
    // StayOpen gave. After five real seconds the wait ends anyway.
    while (unfinishedWork.use_count() > 1 && std::chrono::steady_clock::now() < latestEnd)
    {
        RunFrame(fixedFrame);
        if (!options.headless) std::this_thread::sleep_for(std::chrono::milliseconds(4));
    }
}

void Application::Run()
{
    using RealClock = std::chrono::steady_clock;
    RealClock::time_point last = RealClock::now();
    // With a limit of 60, a headless run covers one second of game time, however fast it goes.
    for (long frame = 0; !shouldQuit && (options.frames == 0 || frame < options.frames); ++frame)
    {
        // Nobody else would end it.
        const bool isPlayedByScript = options.headless && !options.inputScript.empty();
        // A frame limit goes before the script's end: the game then runs on until its frames are
        // used up.
        if (isPlayedByScript && options.frames == 0 && input.script.IsOver()) break;

        const RealClock::time_point now = RealClock::now();
        const double passed = std::chrono::duration<double>(now - last).count();
        last = now;
        // Headless frames count as 1/60 second whatever they really took, so that runs can be
        // repeated.
        RunFrame(options.headless ? fixedFrame : passed);
        if (options.headless) continue;

        // Where the screen doesn't hold frames back, they would keep a core busy.
        const std::chrono::duration<double> shortestFrame(painter.HasCard() && painter.HasPainted() ? 0.004
                                                                                                    : fixedFrame);
        // Counted from the frame's beginning: after 3 ms of work it sleeps 1 ms of the 4, and
        // after a longer frame not at all.
        std::this_thread::sleep_until(now + std::chrono::duration_cast<RealClock::duration>(shortestFrame));
    }
}

void Application::RunFrame(double seconds)
{
    // What the system has paused stands still, but for what must still be saved.
    if (audio.isSuspended && unfinishedWork.use_count() == 1)
    {
        // Input is still read, or a request to quit would go unnoticed during the pause.
        input.Update();
        if (input.WasQuitRequested()) Quit();
        return;
    }
    // A movie takes the whole frame: neither the clock nor scenes, physics and painting go on.
    if (movie.IsPlaying())
    {
        movie.RunFrame(seconds);
        if (input.WasQuitRequested()) Quit();
        return;
    }

    clock.Advance(seconds);
    audio.Update();
    input.Update();

    lifecycle.StartNew();
    // Physics runs in steps of its own size, as many as the clock grants in this frame. Each step
    // gets physicsStep, not the frame's seconds.
    while (clock.TakePhysicsStep())
    {
        lifecycle.RunPhysicsStep();
        bodies.RunPhysicsStep(clock.physicsStep);
        shapes.RunPhysicsStep();
        routines.RunPhysicsStep();
    }
    lifecycle.RunFrame();
    routines.RunDue();
    tweens.RunFrame();
    // After the frame's own code, routines and tweens, so that the late frame can build on the
    // animated pose.
    lifecycle.RunAnimation();
    lifecycle.RunTimeline();
    lifecycle.RunLateFrame();

    // After the last code that moves things, and before the drawing that needs the layout.
    canvases.Arrange();
    painter.Clear(Color::Black); // nobody else does where there is no camera
    renderers.Draw();
    // Canvases are drawn after the scene and the GUI after them, so each lies over what came
    // before.
    canvases.Draw();
    gui.RunPass();
    routines.RunEndOfFrame();
    // The picture is complete here, with all that the end-of-frame routines did, but not yet
    // presented.
    input.script.SaveScreenshots();
    painter.Present();

    // Only now, after drawing, so that what was marked during the frame is still there until its
    // end.
    lifecycle.DestroyMarked();
    background.FinishSome();
    preferences->WriteBesideTheGame();
    scenes.FinishOperations();
    if (input.WasQuitRequested()) Quit();
}

} // namespace engine
