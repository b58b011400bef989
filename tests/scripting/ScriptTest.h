/*
 * Gives script tests short ways to put lists into the scene or assets into the resources, and to
 * see in which order their steps ran. The order is read from TestStep::log, which is static and so
 * shared by the tests of one program; it is emptied when a fixture is made, and TakeLog empties it
 * between two checks. The lists and assets members are the managers of the program that runs at
 * the time.
 */
#pragma once
#include "events/EventManager.h"
#include "persistence/ConstantID.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActiveList.h"
#include "scripting/Cutscene.h"
#include "scripting/LocalVariables.h"
#include "scripting/RuntimeActionList.h"
#include "tests/support/TestStep.h"
#include "tests/support/FrameworkTest.h"

/// Scripts in a scene of the framework.
class ScriptTest : public FrameworkTest
{
protected:
    using Steps = std::vector<std::shared_ptr<Vel::Action>>;
    using Log = std::vector<std::string>;

    engine::Ref<Vel::ActionListManager> lists = Vel::KickStarter::actionListManager();
    engine::Ref<Vel::ActionListAssetManager> assets = Vel::KickStarter::actionListAssetManager();

    ScriptTest() { TestStep::log.clear(); }

    /// A new program, in which nothing has run yet.
    void StartAgain()
    {
        // The managers are fetched again after Start and OpenProject, as the members would
        // otherwise still refer to those of the former program.
        Start();
        OpenProject();
        lists = Vel::KickStarter::actionListManager();
        assets = Vel::KickStarter::actionListAssetManager();
        TestStep::log.clear();
    }

    static Vel::Cutscene& AddList(const Steps& steps, std::string name = "List")
    {
        auto& list = Add<Vel::Cutscene>(std::move(name));
        list.actions = steps;
        return list;
    }

    static Vel::ActionListAsset& AddAsset(const Steps& steps, std::string name = "Asset")
    {
        auto& asset = engine::resources.Create<Vel::ActionListAsset>(std::move(name));
        asset.actions = steps;
        return asset;
    }

    static std::shared_ptr<TestStep> Step(std::string name, float wait = 0)
    {
        return std::make_shared<TestStep>(std::move(name), wait);
    }

    static std::shared_ptr<TestStep> StepThat(std::string name, std::function<void()> onRun)
    {
        const auto step = Step(std::move(name));
        step->onRun = std::move(onRun);
        return step;
    }

    static Log TakeLog() { return std::exchange(TestStep::log, {}); }
};
