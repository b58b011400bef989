#pragma once
#include "engine/app/Project.h"
#include "engine/files/Preferences.h"
#include <filesystem>
#include <memory>
#include <string>

namespace engine
{

struct Options
{
    std::filesystem::path gameFolder = {};
    std::filesystem::path dataFolder = {};  ///< the usual place for the platform when empty
    std::string scene = {};                 ///< the project's start scene when empty
    std::filesystem::path inputScript = {}; ///< what a player would do; see `InputScript`
    bool headless = false;                  ///< no window, no sound device, a fixed time step
    long frames = 0;                        ///< ends after so many; 0 for no limit
};

/// The running game: it opens the engine's services in their order and closes them when it ends. One at a time.
class Application
{
public:
    /// The time of a frame when no real clock drives the game.
    static constexpr double fixedFrame = 1.0 / 60;

    explicit Application(Options options);
    ~Application();
    Application(const Application&) = delete;
    Application& operator=(const Application&) = delete;

    /// False, after an error in the log, when the game's folder, its project file or its first scene can't be opened.
    bool Start();
    /// Until the player closes the window, the game quits or the frames are used up.
    void Run();
    /// Everything that happens in one frame, in its order.
    void RunFrame(double seconds);
    void Quit() { shouldQuit = true; }

    /// As long as somebody keeps this, the program goes on by itself before it ends, but for some seconds at most.
    std::shared_ptr<const void> StayOpen() const { return unfinishedWork; }
    bool IsEnding() const { return isEnding; }

    /// None between two games.
    static Application* GetCurrent() { return current; }

    const Options& GetOptions() const { return options; }
    const Project& GetProject() const { return project; }
    /// Where the player's saves and preferences are.
    const std::filesystem::path& GetDataFolder() const { return dataFolder; }
    Preferences& GetPreferences() { return *preferences; }
    /// A name for the place of the game's data that is the same on every machine: "<project's name>/Data".
    std::string GetDataPath() const { return project.name + "/Data"; }

private:
    inline static Application* current = nullptr;

    Options options;
    Project project;
    std::filesystem::path dataFolder;
    std::unique_ptr<Preferences> preferences;
    bool shouldQuit = false;
    bool isEnding = false;
    const std::shared_ptr<const void> unfinishedWork = std::make_shared<int>();

    bool StartFirstScene();
    void FinishWork();
};

} // namespace engine
