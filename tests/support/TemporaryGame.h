#pragma once
#include "engine/app/Application.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TemporaryFolder.h"
#include <fstream>
#include <memory>
#include <stdexcept>
#include <string_view>

/// A game without a screen, in an empty scene. Its clock goes on only when somebody lets it.
class TemporaryGame
{
public:
    TemporaryFolder folder;
    std::unique_ptr<engine::Application> application;

    TemporaryGame()
    {
        WriteFile("project.json", R"({"name": "Test", "scenes": ["Empty", "Second", "Third"]})");
        for (const char* scene : {"scenes/Empty.json", "scenes/Second.json", "scenes/Third.json"})
            WriteFile(scene, R"({"objects": []})");
        Start();
    }

    /// Again, when the game's files have changed.
    void Start()
    {
        application.reset();
        application = std::make_unique<engine::Application>(
            engine::Options{.gameFolder = folder.path / "game", .dataFolder = folder.path / "data", .headless = true});
        if (!application->Start()) throw std::runtime_error("The game doesn't start");
    }

    /// Below the game's folder.
    void WriteFile(std::string_view name, std::string_view content) const
    {
        const std::filesystem::path path = folder.path / "game" / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << content;
    }

    void RunFrame() { application->RunFrame(engine::Application::fixedFrame); }

    /// In frames of a sixtieth of a second.
    void Run(double seconds)
    {
        for (double passed = 0; passed < seconds - 1e-6; passed += engine::Application::fixedFrame)
            RunFrame();
    }
};
