#pragma once
#include "engine/app/Project.h"
#include "engine/files/Preferences.h"
#include <filesystem>
#include <string>

namespace engine
{

struct Options
{
    std::filesystem::path gameFolder;
    std::filesystem::path dataFolder;  ///< the usual place for the platform when empty
    std::string scene;                 ///< the project's start scene when empty
    bool headless = false;             ///< no window, no sound device, a fixed time step
    long frames = 0;                   ///< ends after so many; 0 for no limit
};

/// The running game: it opens the engine's services in their order and closes them when it ends.
class Application
{
public:
    /// The time of a frame when no real clock drives the game.
    static constexpr double fixedFrame = 1.0 / 60;

    explicit Application(Options options);
    ~Application();

    /// False, after an error in the log, when the game's folder, its project file or its first scene can't be opened.
    bool Start();
    /// Until the player closes the window, the game quits or the frames are used up.
    void Run();

    /// Everything that happens in one frame, in its order.
    void RunFrame(double seconds);

    static void Quit() { shouldQuit = true; }
    static const Project& GetProject() { return project; }
    static const std::filesystem::path& GetDataFolder() { return dataFolder; }
    /// The same on every machine, wherever the program is installed: "<project's name>/Data".
    static std::string GetDataPath() { return project.name + "/Data"; }

private:
    inline static bool shouldQuit = false;
    inline static std::filesystem::path dataFolder;
    static Project project;

    Options options;
};

} // namespace engine
