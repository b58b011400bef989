#pragma once
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Label.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "persistence/SaveSystem.h"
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
            WriteDown();
        }
    }

    /// In a new program, which needs this time to start. None passes while it loads the game.
    static constexpr double startingTime = 0.1;
    void GoOnAnotherDay(int saveID, const std::filesystem::path& inputScript = {})
    {
        const std::vector<std::string> before = seen;
        Start(inputScript);
        Run(startingTime);
        LoadNow(saveID);
        WriteDown();
        seen = before;
    }

    /// In no time.
    void LoadNow(int saveID)
    {
        while (Vel::KickStarter::sceneChanger()->IsLoading() || !Vel::KickStarter::saveSystem()->HasSceneBegun())
            application->RunFrame(0);
        ASSERT_TRUE(Vel::SaveSystem::LoadGame(saveID));
        do
            application->RunFrame(0);
        while (Vel::KickStarter::saveSystem()->IsLoadUnderWay() || Vel::KickStarter::sceneChanger()->IsLoading());
    }

    void StartPlaying()
    {
        Start();
        Run(1);
        Press(engine::Control::Escape); // past the beginning
        Run(0.3);
    }

    void Press(engine::Control control)
    {
        engine::input.Report(engine::ControlChange{control});
        Run(0.1);
        engine::input.Report(engine::ControlChange{control, 0});
        Run(0.6);
    }

    /// From the top left.
    void Tap(float x, float y)
    {
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Began, {x, 720 - y}});
        Run(0.1);
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Ended, {x, 720 - y}});
        Run(0.6);
    }

    /// What the menu with this name shows, also while it is hidden for the picture of a save.
    static std::string GetText(std::string_view title)
    {
        for (const Vel::Menu* menu : Vel::PlayerMenus::GetMenus())
        {
            if (menu->title == title && menu->IsEnabled())
                return menu->RuntimeCanvas()->Owner().GetComponentInChildren<engine::Label>(true)->text;
        }
        return {};
    }

private:
    std::string scene;
    std::string caption;
    std::string narration;

    void WriteDown()
    {
        Note(scene, Vel::SceneChanger::CurrentSceneName());
        Note(caption, GetText("Caption"));
        Note(narration, GetText("Narration"));
    }

    void Note(std::string& last, std::string now)
    {
        if (now != last && !now.empty()) seen.push_back(now);
        last = std::move(now);
    }
};
