#pragma once
#include "engine/app/Application.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <fstream>
#include <string_view>

/// A running game without a screen, in an empty scene. Its clock goes on only when the test lets it.
class SceneTest : public testing::Test
{
protected:
    TemporaryFolder folder;
    std::unique_ptr<engine::Application> application;

    void SetUp() override
    {
        WriteFile("project.json", R"({"name": "Test", "scenes": ["Empty", "Second", "Third"]})");
        WriteFile("scenes/Empty.json", R"({"objects": []})");
        Start();
    }

    /// Again, when the test has changed the game's files.
    void Start()
    {
        application.reset();
        application = std::make_unique<engine::Application>(
            engine::Options{.gameFolder = folder.path / "game", .dataFolder = folder.path / "data", .headless = true});
        ASSERT_TRUE(application->Start());
    }

    /// Below the game's folder.
    void WriteFile(std::string_view name, std::string_view content) const
    {
        const std::filesystem::path path = folder.path / "game" / name;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary) << content;
    }

    engine::SceneObject& AddObject(std::string name = "Object") { return engine::scenes.CreateObject(std::move(name)); }

    /// On an object of its own.
    template <class T>
    T& Add(std::string name = "Object")
    {
        return AddObject(std::move(name)).AddComponent<T>();
    }

    void RunFrame() { application->RunFrame(engine::Application::fixedFrame); }

    /// In frames of a sixtieth of a second.
    void Run(double seconds)
    {
        for (double passed = 0; passed < seconds - 1e-6; passed += engine::Application::fixedFrame) RunFrame();
    }
};
