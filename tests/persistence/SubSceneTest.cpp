/*
 * Opens the scene "Second" in three ways, as the main scene, beside another, or left over when the
 * main one is removed, and checks that scripts, things, carried items, maps and sounds come out
 * alike. A test begins with StartProgram, then runs lists of scene and inventory steps through
 * Begin or Play, and Enter and Leave build on these. What the scene's scripts did arrives in the
 * static TestStep::log, which Look empties and joins with what it finds in the scene. The files on
 * disk outlive StartProgram, so a save made before it can be loaded after it.
 */
#include "actions/inventory/ActionInventoryTemplate.h"
#include "actions/scene/ActionSceneAdd.h"
#include "engine/audio/AudioSource.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/input/Input.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvCollection.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/NavigationManager.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "navigation/NavigationEngine.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "tests/characters/SeveralPlayersTest.h"
#include "tests/support/TestStep.h"
#include "tests/support/WriteSound.h"

using namespace Vel;

/// The scene "Second" is a small room, which the game reaches from "Empty".
class SubSceneTest : public SeveralPlayersTest
{
protected:
    using Log = std::vector<std::string>;
    using Steps = std::vector<std::shared_ptr<Action>>;

    // How "Second" came to be open. Enter and Leave take different steps for each role, while the
    // first test expects the same results from all three.
    enum class Role
    {
        // Opened with ChangeScene, without a list of steps.
        Main,
        Beside,
        // First added beside "Empty", which is then removed, so that "Second" is left alone.
        InPlaceOfMain
    };

    // Writes the files before any program starts. A test that needs another "Second" or "Third"
    // writes over it before it calls StartProgram.
    SubSceneTest()
    {
        WriteFile("project.json", R"({"name": "Test", "scenes": ["Empty", "Second", "Third"],
            "layers": ["Default", "Ignore Raycast", "NavMesh"]})");
        // The number 20 ties the template to the menu below: the button has it as constantID, and
        // the menu's element names it as linkedUiID. A tap on the bell then runs the list "Ring",
        // which logs "rings".
        WriteFile("templates/Panel.json", R"({"name": "Panel", "components": [{"type": "Canvas"}], "children": [
            {"name": "Bell", "components": [{"type": "RectTransform", "sizeDelta": [200, 50]}, {"type": "Image"},
                {"type": "engine.Button"}, {"type": "ConstantID", "constantID": 20}]}]})");
        WriteFile("assets/Ring.json",
                  R"({"type": "ActionListAsset", "actions": [{"type": "TestStep", "name": "rings"}]})");
        WriteFile("assets/PanelMenu.json", R"({"type": "Menu", "title": "Panel", "appearType": "DuringGameplay",
            "menuSource": "EngineUiTemplate", "canvas": "Panel", "elements": [
                {"type": "MenuButton", "linkedUiID": 20, "buttonClickType": "RunActionList", "actionList": "Ring"}]})");
        // Door and lamp start as "Off", so a door that is on after coming back can't be the
        // scene's design, and must have been remembered. The key stands for item 1 and the coin
        // for item 2. "Welcome" runs on a start and logs "starts", "Again" runs on a load and logs
        // "goes on", so the log tells which of the two the scene took its opening for.
        WriteScene("Second", R"(
            {"name": "Door", "components": [{"type": "BoxCollider"}, {"type": "Hotspot"},
                {"type": "RememberHotspot", "constantID": 1, "startState": "Off"}]},
            {"name": "Lamp", "position": [0, 0, 10], "components": [{"type": "SpriteRenderer"},
                {"type": "RememberVisibility", "constantID": 2, "startState": "Off"}]},
            {"name": "Key", "components": [{"type": "SceneItem"},
                {"type": "RememberSceneItem", "constantID": 3, "defaultLinkedItemID": 1}]},
            {"name": "Coin", "components": [{"type": "SceneItem"},
                {"type": "RememberSceneItem", "constantID": 4, "defaultLinkedItemID": 2}]},
            {"name": "Welcome", "components": [{"type": "ActionListStarter", "actionList": "Welcome", "runOnStart": true},
                {"type": "Cutscene", "actions": [{"type": "TestStep", "name": "starts"}]}]},
            {"name": "Again", "components": [{"type": "ActionListStarter", "actionList": "Again", "runOnLoad": true},
                {"type": "Cutscene", "actions": [{"type": "TestStep", "name": "goes on"}]}]})");
    }

    /// The same player's files, but nothing of what was in memory.
    void StartProgram(bool useAsyncLoading)
    {
        Start();
        OpenProject();
        settings->useAsyncLoading = useAsyncLoading;
        AddItem(1);
        AddItem(2);
        KickStarter::menuManager()->menus = {engine::resources.Load<Menu>("PanelMenu")};
        KickStarter::playerMenus()->RebuildMenus();
        // The log is static and would carry entries from an earlier round into this one. It is
        // cleared last, so that nothing logged while starting counts either.
        TestStep::log.clear();
    }

    static std::shared_ptr<Action> Adding() { return ActionSceneAdd::CreateNew_Add("Second", false); }
    static std::shared_ptr<Action> Removing(const std::string& scene = "Second")
    {
        return ActionSceneAdd::CreateNew_Remove(scene);
    }
    // Moves the thing with this constant ID from the scene to the player: 3 gives item 1, the key,
    // and 4 gives item 2, the coin. With removeOriginal the thing leaves the scene, which is what
    // the tests look for later.
    static std::shared_ptr<Action> Taking(int constantID)
    {
        const auto step = Action::CreateNew<ActionInventoryTemplate>();
        step->method = ActionInventoryTemplate::Method::SceneToItem;
        step->itemSource = ItemSource::PlayerInventory;
        step->sceneItemConstantID = constantID;
        step->removeOriginal = true;
        return step;
    }

    // Starts the steps as a cutscene and returns without running a frame, so that a caller can
    // still do something while the first step is under way, such as skipping the list.
    static void Begin(const Steps& steps)
    {
        auto& list = Add<Cutscene>();
        list.actions = steps;
        list.Interact();
    }
    // Gives the list 0.2 seconds to come to its end. Longer lists need Begin with a Run of their
    // own.
    void Play(const Steps& steps)
    {
        Begin(steps);
        Run(0.2);
    }

    // The main scene is removed by a second list, after the first has had its 0.2 seconds to open
    // "Second", as that scene has to take over.
    void Enter(Role role)
    {
        if (role == Role::Main) return ChangeScene("Second");

        Play({Adding()});
        if (role == Role::InPlaceOfMain) Play({Removing("Empty")});
    }
    // Whichever way is taken, "Empty" is open afterwards without "Second", so Enter can follow
    // with the same role again.
    void Leave(Role role) { role == Role::Beside ? Play({Removing()}) : ChangeScene("Empty"); }

    // Points at the middle between two opposite corners, then presses and lets go. A frame runs
    // before each of the two reports, so the pointer is in place before the press, and press and
    // release fall into different frames.
    void TapBell()
    {
        const engine::SceneObject* bell = engine::scenes.FindObject("Bell");
        // A failure here leaves this method but not Look, which goes on and then lacks "rings".
        ASSERT_TRUE(bell);
        const auto corners = bell->GetComponent<engine::RectTransform>()->GetWorldCorners();
        engine::input.Report(engine::PointerMove{engine::Vector2(corners[0] + corners[2]) / 2});
        for (const float pressure : {1.0f, 0.0f})
        {
            RunFrame();
            engine::input.Report(engine::ControlChange{engine::Control::MouseLeft, pressure});
        }
        Run(0.05);
    }

    static int CountCarried(int itemID)
    {
        return KickStarter::runtimeInventory()->playerInvCollection->GetCount(itemID);
    }

    /// The scripts that have run since the last look, whether the menu answers, and all that is there.
    Log Look()
    {
        // The tap comes before the log is taken, so "rings" stands behind whatever the scene's
        // scripts logged. Taking the log also empties it, and the next Look tells only what is
        // new. "Second" has to be open, as the door and the lamp are used without asking whether
        // they exist.
        TapBell();
        Log seen = std::exchange(TestStep::log, {});
        if (engine::scenes.FindFirst<Hotspot>()->IsOn()) seen.push_back("door");
        if (engine::scenes.FindObject("Lamp")->GetComponent<engine::SpriteRenderer>()->IsEnabled())
            seen.push_back("lamp");
        if (engine::scenes.FindObject("Key")) seen.push_back("key lies");
        if (engine::scenes.FindObject("Coin")) seen.push_back("coin lies");
        // Adds one entry per item carried: none for 0, and two for 2, so an item given twice makes
        // the comparison fail.
        seen.insert(seen.end(), CountCarried(1), "has key");
        seen.insert(seen.end(), CountCarried(2), "has coin");
        return seen;
    }
};

// Six rounds, three roles with and without loading in the background. Each changes the scene,
// leaves it and comes back, then saves and loads both in the running program and in a new one.
TEST_F(SubSceneTest, ASceneIsTheSameGameHoweverItWasOpened)
{
    for (const bool isAsync : {false, true})
    {
        for (const Role role : {Role::Main, Role::Beside, Role::InPlaceOfMain})
        {
            SCOPED_TRACE("role " + std::to_string(static_cast<int>(role)) + (isAsync ? ", in the background" : ""));
            StartProgram(isAsync);
            Enter(role);
            EXPECT_EQ(Look(), (Log{"starts", "rings", "key lies", "coin lies"}));

            // The key is taken and the door turned on before leaving. Coming back is still a start
            // for the scripts, so "starts" is expected again, but with the changes kept.
            Play({Taking(3)});
            engine::scenes.FindFirst<Hotspot>()->TurnOn();
            Leave(role);
            Enter(role);
            EXPECT_EQ(Look(), (Log{"starts", "rings", "door", "coin lies", "has key"}));

            SaveSystem::SaveGame(1);
            // Both passes load the same save, in which the coin still lies there. The first pass
            // takes the coin after loading, so the second also shows that this didn't reach the
            // save.
            for (const bool isNewProgram : {false, true})
            {
                if (isNewProgram) StartProgram(isAsync);
                ASSERT_TRUE(SaveSystem::LoadGame(1));
                Run(0.2);
                EXPECT_EQ(Look(), (Log{"goes on", "rings", "door", "coin lies", "has key"}));
                // The scene must still be playable after a load. The Look before has emptied the
                // log, so only "rings" comes from scripts here.
                Play({Taking(4)});
                EXPECT_EQ(Look(), (Log{"rings", "door", "has key", "has coin"}));
            }
        }
    }
}

// Leaves out the role Beside, in which "Empty" remains the main scene and "Second" doesn't take
// its place.
TEST_F(SubSceneTest, OneThatTakesTheMainScenesPlaceHasItsGroundItsMapsAndItsEvents)
{
    WriteFile("Dusk.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="100" height="100">
        <rect width="100" height="100" fill="#333333"/></svg>)");
    // The ground is shaped like a U: a wall fills the space from x = -1 to 1 above y = 1. The way
    // from (-3, 3) to (3, 3) therefore bends at (-1, 1) and (1, 1), and with its end has three
    // points.
    const std::string objects = R"(
        {"name": "Ground", "layer": "NavMesh", "components": [{"type": "NavigationMesh"},
            {"type": "PolygonCollider", "isTrigger": true,
                "paths": [[[-4, -1], [4, -1], [4, 4], [1, 4], [1, 1], [-1, 1], [-1, 4], [-4, 4]]]}]},
        {"name": "Depth", "components": [{"type": "SortingMap", "sortingAreas": [{"z": 1, "order": 7}]}]},
        {"name": "Dusk", "position": [0, 0, 10], "components": [{"type": "SpriteRenderer", "sprite": "Dusk"},
            {"type": "TintMap", "tintMapTexture": "Dusk"}]},
        {"name": "Cat", "position": [0, 0, 10], "components": [{"type": "SpriteRenderer"},
            {"type": "FollowSortingMap", "followSortingMap": true}, {"type": "FollowTintMap"}]},
        {"name": "Events", "components": [{"type": "EventRunner", "events": [
            {"type": "EventInventoryAddRemove", "actionListAsset": "Ring"}]}]})";
    WriteScene("Second", objects, R"("navigationMethod": "PolygonCollider", "navMesh": "Ground",
        "sortingMap": "Depth", "tintMap": "Dusk")");
    for (const Role role : {Role::Main, Role::InPlaceOfMain})
    {
        SCOPED_TRACE("role " + std::to_string(static_cast<int>(role)));
        StartProgram(false);
        Enter(role);

        NavigationEngine* navigation = KickStarter::navigationManager()->navigationEngine;
        EXPECT_TRUE(navigation && navigation->GetPointsArray({-3, 3, 0}, engine::Vector3(3, 3, 0), nullptr).size() == 3)
            << "around the two corners of the wall";
        const auto* cat = engine::scenes.FindObject("Cat")->GetComponent<engine::SpriteRenderer>();
        // The 7 is the order of the sorting area in "Depth". The tint comes from the picture
        // "Dusk", whose grey #333333 is 51 of 255, or 0.2.
        EXPECT_EQ(cat->order, 7);
        EXPECT_NEAR(cat->color.r, 0.2f, 0.01f);
        // The event in the scene answers the new item by running "Ring". StartProgram adds its
        // items before it clears the log, so they leave no entry.
        KickStarter::runtimeInventory()->Add(1);
        EXPECT_EQ(TestStep::log, Log{"rings"});
    }
}

// The volume is set before the scene opens, so the source has to take it as it starts. At 0 it
// must be playing all the same. The sound lasts a second, 8000 samples at 8000 a second, and
// loops.
TEST_F(SubSceneTest, ASoundThatStartsByItselfHasThePlayersVolume)
{
    WriteSound(folder.path / "game/Rain.wav", std::vector<float>(8000, 0.5f), 8000);
    WriteScene("Second", R"({"name": "Rain", "components": [
        {"type": "AudioSource", "clip": "Rain", "loop": true, "playOnStart": true}, {"type": "Sound"}]})");
    for (const float volume : {0.0f, 0.5f})
    {
        StartProgram(false);
        Options::SetSFXVolume(volume);
        Begin({Adding()});
        Run(0.05);
        const auto* rain = engine::scenes.FindObject("Rain")->GetComponent<engine::AudioSource>();
        EXPECT_TRUE(rain->IsPlaying());
        EXPECT_EQ(rain->volume, volume);
    }
}

// Exactly one "starts" is right: none would mean that the added scene was lost in the restart, two
// that it was started twice.
TEST_F(SubSceneTest, OneThatTheGamesStartListAddsStartsOnce)
{
    for (const bool isAsync : {false, true})
    {
        StartProgram(isAsync);
        settings->actionListOnStart = &engine::resources.Create<ActionListAsset>();
        settings->actionListOnStart->actions = {Adding()};
        KickStarter::RestartGame(false, "Third");
        Run(0.3);
        EXPECT_EQ(TestStep::log, Log{"starts"}) << isAsync;
    }
}

// The box asks for three frames to restore. It has a script for a start but none for a load, so
// the single "starts" comes from the first opening, and a second one would mean that the load took
// the scene for a new one.
TEST_F(SubSceneTest, ALoadWaitsForASubSceneThatTakesItsTime)
{
    WriteScene("Third", R"({"name": "Box", "components": [
        {"type": "NumberRecorder", "constantID": 5, "framesToRestore": 3},
        {"type": "ActionListStarter", "actionList": "Box", "runOnStart": true},
        {"type": "Cutscene", "actions": [{"type": "TestStep", "name": "starts"}]}]})");
    StartProgram(false);
    Play({ActionSceneAdd::CreateNew_Add("Third", false)});
    SaveSystem::SaveGame(1);
    SaveSystem::LoadGame(1);
    Run(0.2);
    EXPECT_TRUE(KickStarter::sceneChanger()->GetSubScene("Third"));
    EXPECT_EQ(TestStep::log, Log{"starts"});
}

// One list opens and closes "Second" without a pause, so the scene is stored right after it was
// opened. That must neither bring the key back nor lose the coin.
TEST_F(SubSceneTest, WhatWasTakenStaysAwayWhenTheSceneIsStoredAtOnce)
{
    for (const bool isAsync : {false, true})
    {
        StartProgram(isAsync);
        Play({Adding(), Taking(3)});
        Play({Removing()});
        Play({Adding(), Removing()});
        Play({Adding()});
        EXPECT_FALSE(engine::scenes.FindObject("Key"));
        EXPECT_TRUE(engine::scenes.FindObject("Coin"));
    }
}

TEST_F(SubSceneTest, ASkippedCutsceneOpensAndClosesScenesAsAPlayedOne)
{
    const auto wait = [] { return std::make_shared<TestStep>("waits", 0.05f); };
    // Steps with the scenes that should be open in the end. The third case opens "Second" twice
    // and takes the key the second time.
    const std::pair<Steps, Log> cases[] = {
        {{Adding(), Taking(3)}, {"Empty", "Second"}},
        {{Adding(), Taking(3), wait(), Removing()}, {"Empty"}},
        {{Adding(), wait(), Removing(), Adding(), Taking(3), wait(), Removing()}, {"Empty"}}};
    // SkippedBefore puts a wait in front, so the skip comes before any scene step has begun.
    // SkippedInStep has no such wait, and the skip falls into the first step, which adds the
    // scene.
    enum Way
    {
        Played,
        SkippedBefore,
        SkippedInStep
    };
    for (const auto& [steps, expected] : cases)
    {
        for (const bool isAsync : {false, true})
        {
            for (const Way way : {Played, SkippedBefore, SkippedInStep})
            {
                SCOPED_TRACE(testing::Message() << steps.size() << " steps, way " << way << ", async " << isAsync);
                StartProgram(isAsync);
                Steps script = steps;
                if (way == SkippedBefore) script.insert(script.begin(), wait());
                Begin(script);
                if (way != Played) KickStarter::actionListManager()->EndCutscene();
                Run(0.4);

                Log open;
                for (const engine::Scene* scene : engine::scenes.GetLoaded())
                    open.push_back(scene->name);
                EXPECT_EQ(open, expected);
                // One and not two: a step that had already begun when the list was skipped must
                // not give its item again.
                EXPECT_EQ(CountCarried(1), 1);

                Play({Adding()});
                EXPECT_FALSE(engine::scenes.FindObject("Key"));
            }
        }
    }
}

// Player 1 stands in "Second" and goes and comes with it. His place after the scene opens again
// must be the one he was moved to, not the one he started from.
TEST_F(SubSceneTest, APlayerWhoIsNotLedStaysWhereHeWasMoved)
{
    for (const Role role : {Role::Beside, Role::Main})
    {
        templates.clear();
        StartProgram(false);
        AllowSwitching();
        ChangeScene("Third");
        Enter(role);
        // Here "Second" is the main scene and is about to be removed, so another has to be open to
        // take its place.
        if (role == Role::Main) Play({ActionSceneAdd::CreateNew_Add("Empty", false)});
        ASSERT_TRUE(Find(1));
        Find(1)->Teleport({2, 1});

        Play({Removing()});
        EXPECT_FALSE(Find(1));
        Play({Adding()});
        ASSERT_TRUE(Find(1));
        EXPECT_EQ(Find(1)->GetTransform().GetPosition(), engine::Vector3(2, 1, 0));
    }
}

// The first player has "Second" beside "Third", the other one starts in "Empty". Switching there
// and back opens "Second" again, which must count as going on: a second "starts" would repeat its
// opening.
TEST_F(SubSceneTest, ASubSceneGoesOnWhenTheGameComesBackToItsPlayer)
{
    for (const bool isAsync : {false, true})
    {
        templates.clear();
        StartProgram(isAsync);
        AllowSwitching();
        settings->players[1]->SetStartingSceneName("Empty");
        ChangeScene("Third");
        Play({Adding()});
        for (const int playerID : {1, 0})
            SwitchTo(playerID);
        EXPECT_EQ(TestStep::log, (Log{"starts", "goes on"}));
    }
}
