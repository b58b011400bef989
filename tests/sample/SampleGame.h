#pragma once
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Label.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <memory>

/// The sample game without a screen. It writes down what the player gets to see: the scenes and what is said.
class SampleGame : public testing::Test
{
protected:
    TemporaryFolder folder;
    engine::LogCapture log;
    std::unique_ptr<engine::Application> application;
    std::vector<std::string> seen;

    /// Where the story begins, unless another scene is named. The game itself begins with "title".
    void Start(const std::filesystem::path& inputScript = {}, const std::string& firstScene = "shore")
    {
        seen.clear();
        application.reset();
        application = std::make_unique<engine::Application>(engine::Options{.gameFolder = "sample",
                                                                            .dataFolder = folder.path / "data",
                                                                            .scene = firstScene,
                                                                            .inputScript = inputScript,
                                                                            .headless = true});
        ASSERT_TRUE(application->Start());
    }

    /// In steps that are longer than a player's, to save time.
    void Run(double seconds)
    {
        constexpr double step = 1.0 / 20;
        for (double passed = 0; passed < seconds - 1e-6; passed += step)
        {
            application->RunFrame(step);
            Note(scene, Vel::SceneChanger::CurrentSceneName());
            Note(caption, GetText("Caption"));
            Note(narration, GetText("Narration"));
        }
    }

    /// What the menu with this name shows.
    static std::string GetText(std::string_view title)
    {
        for (const Vel::Menu* menu : Vel::PlayerMenus::GetMenus())
        {
            if (menu->title == title && menu->IsEnabled())
                return menu->RuntimeCanvas()->Owner().GetComponentInChildren<engine::Label>()->text;
        }
        return {};
    }

private:
    std::string scene;
    std::string caption;
    std::string narration;

    void Note(std::string& last, std::string now)
    {
        if (now != last && !now.empty()) seen.push_back(now);
        last = std::move(now);
    }
};
