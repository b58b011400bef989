#include "actions/player/ActionPlayerSwitch.h"
#include "characters/Player.h"
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "persistence/FileFormatHandler_Json.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "tests/support/Rounds.h"
#include "tests/support/Snapshot.h"
#include "tests/support/TemporaryFolder.h"
#include <gtest/gtest.h>
#include <regex>
#include <set>

using namespace Vel;

/// Runs scripts of any steps in a game with several scenes and players, and saves it in between. What then comes of it
/// in another program must be what comes of it without.
class SavedDeedsTest : public testing::Test
{
protected:
    /// A script of an open scene, a scene to go to, or a player to switch to.
    struct Deed
    {
        std::string name;
        int frames = 10; ///< until the next one
    };

    static constexpr double frameTime = 1.0 / 30;
    static constexpr int saveID = 1;

    engine::LogCapture log;
    const TemporaryFolder folder;
    std::unique_ptr<engine::Application> game;

    SavedDeedsTest() { SaveSystem::SetFileFormatHandler(std::make_shared<FileFormatHandler_Json>()); }
    ~SavedDeedsTest() override { SaveSystem::SetFileFormatHandler(nullptr); }

    /// A new program.
    void Start()
    {
        game.reset();
        game = std::make_unique<engine::Application>(
            engine::Options{.gameFolder = "tests/data/steps", .dataFolder = folder.path / "data", .headless = true});
        ASSERT_TRUE(game->Start());
        Run(10);
    }

    void Run(int frames)
    {
        for (; frames > 0; --frames)
            game->RunFrame(frameTime);
    }

    /// Until nothing stands between the player and a save.
    void Wait()
    {
        const auto isBusy = []
        {
            const SaveSystem& saves = *KickStarter::saveSystem();
            return KickStarter::sceneChanger()->IsLoading() || !saves.HasSceneBegun() || saves.IsLoadUnderWay() ||
                   KickStarter::actionListManager()->AreAnyListsRunning();
        };
        for (int frame = 0; isBusy(); ++frame)
        {
            ASSERT_LT(frame, 400) << "never ends";
            Run(1);
        }
    }

    void Do(const Deed& deed)
    {
        Wait();
        const engine::SceneObject* found = engine::scenes.FindObject(deed.name);
        if (engine::scenes.GetBuildIndex(deed.name) >= 0) KickStarter::sceneChanger()->ChangeScene(deed.name, true);
        else if (deed.name == "Anna" || deed.name == "Ben")
        {
            auto& script = engine::scenes.CreateObject("Switch").AddComponent<Cutscene>();
            script.actions = {ActionPlayerSwitch::CreateNew(deed.name == "Ben", false, false)};
            script.Interact();
        }
        else if (found) found->GetComponent<ActionList>()->Interact();
        Run(deed.frames);
    }

    Deed ChooseDeed(engine::Random& dice)
    {
        // These leave the game, or change what isn't of the saved one. The box can't be brought to another scene.
        static const std::set<std::string> others = {"ActionEndGame",
                                                     "ActionSaveHandle that loads",
                                                     "ActionManageProfiles and switch",
                                                     "PlatformLoad",
                                                     "PlatformSave",
                                                     "SetAchievement",
                                                     "SetMusicVolume",
                                                     "SetSkeletonSkin",
                                                     "SetPathDircetion",
                                                     "ActionCharHold",
                                                     "ActionCharHold and drop",
                                                     "Switch"};
        Wait();
        std::vector<std::string> names = {"Anna", "Ben", "workshop", "yard", "yard"};
        const int kind = dice.Range(0, 10);
        if (kind > 2) names.clear();
        for (const ActionList* script : engine::scenes.FindAll<ActionList>())
        {
            if (kind > 2 && !others.contains(script->Owner().name)) names.push_back(script->Owner().name);
        }
        return {names[dice.Range(0, static_cast<int>(names.size()))], dice.Range(0, 40)};
    }

    Snapshot Do(const std::vector<Deed>& deeds)
    {
        engine::random.Seed(1);
        for (const Deed& deed : deeds)
            Do(deed);
        Wait();
        Run(60);
        return Snapshot::Take();
    }

    void Save()
    {
        Wait();
        SaveSystem::SaveGame(saveID);
        for (int frame = 0; frame < 10 && !SaveSystem::DoesSaveExist(saveID); ++frame)
            game->RunFrame(0);
    }

    void Load()
    {
        Wait();
        ASSERT_TRUE(SaveSystem::LoadGame(saveID));
        do
            game->RunFrame(0);
        while (KickStarter::saveSystem()->IsLoadUnderWay() || KickStarter::sceneChanger()->IsLoading());
    }

    /// Whether two runs may differ at this place of their snapshots.
    static bool MayDiffer(const std::string& place)
    {
        static const std::regex places[] = {
            std::regex(R"(Switch( \d+)?(\..*)?)"),                                // this test's own script
            std::regex(R"(options\.(lastSaveID|previousSaveIDs|saveFileNames))"), // and its saves
            std::regex(R"(_(Music|Ambience)(\..*)?)"),                            // made when they are needed
            std::regex(R"(.*\.Remember\w+\.\w+ToSave)"),                          // found when they are needed
            std::regex(R"(Body( 2)?\.parent)"),                                   // the players come in any order
            std::regex(R"(saved \w+\.-?\d{7,} .*)"),                              // a copy has another number each time
            std::regex(R"(saved\.mainData\.fadeType)"),                           // of a fade that is over
            std::regex(R"(.*SoundData"\.samplePoint)"),                           // may be a sample behind
            // What a sound played before it fell silent
            std::regex(R"(Radio\.AudioSource\.(clip|loop)|.*SoundData"\.(clipID|isLooping))"),
            // What the last search for a way has left
            std::regex(R"((Anna|Ben|Cat|Dog)\.(Paths\.nodes\..*|CircleCollider\.isTrigger))"),
            std::regex(R"((Floor|Grass)\.PolygonCollider\.paths\.[1-9]\..*)"),
            // Who walks may be a frame behind.
            std::regex(R"(saved.*(NPCData"|playerData\.\d)\.(player)?)"
                       R"((RotY|[sS]priteDirection|followTimer|[mM]oveSpeed|([tT]arget|[pP]rev)Node))"),
        };
        return std::ranges::any_of(places, [&](const std::regex& each) { return std::regex_match(place, each); });
    }

    static std::string FindLost(const Snapshot& loaded, const Snapshot& undisturbed)
    {
        std::string lost;
        for (const std::string& line : engine::Split(loaded.Compare({&undisturbed, 1}, 0.2), "\n"))
        {
            // "  place: one / other"
            if (!line.empty() && !MayDiffer(line.substr(2, line.find(": ") - 2))) lost += line + "\n";
        }
        return lost;
    }

    /// After the first deeds the game has been saved.
    void CompareWithLoadedGame(const std::vector<Deed>& later)
    {
        const Snapshot undisturbed = Do(later);
        Load();
        EXPECT_EQ(FindLost(Do(later), undisturbed), "") << "in the same program";
        Start();
        Load();
        EXPECT_EQ(FindLost(Do(later), undisturbed), "") << "in another program";
    }
};

TEST_F(SavedDeedsTest, WhatHangsTogetherStaysTogether)
{
    const std::vector<Deed> stories[] = {
        {{"ActionChangeMaterial"}, {"ActionRename"}, {"ActionCharHold"}}, // held by the player as it is
        {{"ActionCharMove"}, {"ActionCharHold of somebody else"}},        // by somebody who isn't where he began
        {{"yard"}, {"Push the swing"}},                                   // on something that moves
        {{"yard"}, {"Open the shed"}, {"Turn the ladder"}},               // in a scene beside the main one
        {{"yard"}, {"Take the lantern"}, {"workshop"}},                   // brought from another scene
        {{"yard"}, {"Take the lantern"}, {"Give it to the dog"}},         // passed on
        {{"ActionTransform", 0}},                                         // still turning
        {{"ActionTrackSet", 0}},                                          // on its way along a track
        {{"ActionCameraSplit", 0}},                                       // seen since this very frame
    };
    for (const std::vector<Deed>& story : stories)
    {
        SCOPED_TRACE(story.back().name);
        Start();
        for (const Deed& deed : story)
            Do(deed);
        Save();
        CompareWithLoadedGame({});
    }
}

TEST_F(SavedDeedsTest, WhatAPlayerHoldsIsWhereThatPlayerIs)
{
    const auto findHolder = []() -> std::string
    {
        const engine::SceneObject* lantern = engine::scenes.FindObject("Lantern");
        const Player* holder = lantern ? lantern->GetComponentInParents<Player>() : nullptr;
        return holder ? holder->Owner().name : "nobody";
    };
    const std::pair<const char*, std::vector<Deed>> stories[] = {
        {"Anna", {{"yard"}, {"Take the lantern"}, {"Ben"}, {"yard"}}},
        {"Ben",
         {{"yard"}, {"Ask Ben along"}, {"Ben"}, {"Take the lantern"}, {"Anna"}, {"Ask Ben along"}, {"workshop"}}},
        {"Ben",
         {{"yard"}, {"Ask Ben along"}, {"Ben"}, {"Take the lantern"}, {"Anna"}, {"Send Ben away"}, {"workshop"}}},
    };
    for (const auto& [holder, story] : stories)
    {
        SCOPED_TRACE(story[story.size() - 2].name);
        Start();
        for (const Deed& deed : story)
            Do(deed);
        EXPECT_EQ(findHolder(), holder);
        Save();
        Start();
        Load();
        EXPECT_EQ(findHolder(), holder) << "after it was loaded";
    }
}

TEST_F(SavedDeedsTest, ARestartedGameIsANewOne)
{
    const std::vector<Deed> stories[] = {
        {{"yard"}, {"Ask Ben along"}, {"Ben"}, {"Take the lantern"}, {"Anna"}, {"Ask Ben along"}},
        {{"yard"}, {"Take the lantern"}, {"Ask Ben along"}, {"Ben"}, {"Open the shed"}},
        {{"Ben"}, {"ActionPlayerLock"}, {"ActionInventorySet"}, {"Anna"}},
        {{"ActionPlayerLock"}, {"ActionInventorySet"}, {"ActionNavMesh that furnishes the scene"}, {"Ben"}},
    };
    const auto look = [this]
    {
        // The player's saves stay, and the restart is a change of scenes.
        Snapshot snapshot = Do(std::vector<Deed>());
        for (const char* place : {"options.lastSaveID", "options.saveFileNames", "saved.mainData.previousSceneIndex",
                                  "saved.mainData.previousSceneName"})
            snapshot.LeaveOut(place);
        return snapshot;
    };
    Start();
    const Snapshot fresh = look();
    for (const std::vector<Deed>& story : stories)
    {
        SCOPED_TRACE(story.back().name);
        Do(story);
        KickStarter::RestartGame(true, "workshop");
        EXPECT_EQ(look().Compare(fresh), "");
    }
}

TEST_F(SavedDeedsTest, AnythingGoesOnAsWithoutTheSave)
{
    for (int round = 0; round < Rounds(3) && !HasFailure(); ++round)
    {
        const int seed = FirstSeed() + round;
        engine::Random dice(static_cast<std::uint64_t>(seed));
        std::string story = "SEED=" + engine::ToText(seed);
        Start();
        for (int count = dice.Range(1, 10); count > 0; --count)
        {
            const Deed deed = ChooseDeed(dice);
            story += ", " + deed.name + " " + engine::ToText(deed.frames);
            Do(deed);
        }
        Save();
        std::vector<Deed> later;
        for (int count = dice.Range(0, 3); count > 0; --count)
        {
            later.push_back(ChooseDeed(dice));
            story += ", later " + later.back().name + " " + engine::ToText(later.back().frames);
        }
        SCOPED_TRACE(story);
        CompareWithLoadedGame(later);
    }
}
