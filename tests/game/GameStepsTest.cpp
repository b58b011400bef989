/*
 * Runs the game's own script steps in small action lists and checks which way they branch and what
 * they change. OutputOf builds a list around a branching step so that the output it takes can be
 * read from the script log. The achievement tests put a Store in place of the platform's games
 * service: it records what is reported and holds back the answer until a test gives it.
 */
#include "camera/Parallax2D.h"
#include "characters/FootstepSounds.h"
#include "characters/Player.h"
#include "characters/Surface.h"
#include "engine/skeletons/Skeleton.h"
#include "game/services/CheckInCutscene.h"
#include "game/services/PlayerCustomData.h"
#include "game/services/RunWithActiveFootsteps.h"
#include "game/services/RunWithWeight.h"
#include "game/services/SetAchievement.h"
#include "game/services/SetPathDircetion.h"
#include "game/services/SetSkeletonSkin.h"
#include "game/services/platform/AndroidAchievementResolver.h"
#include "game/services/platform/GamesService.h"
#include "game/services/platform/PlatformManager.h"
#include "kernel/StateHandler.h"
#include "navigation/Paths.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/RuntimeVariables.h"
#include "tests/scripting/ScriptTest.h"

using namespace Systems::Platforms;

class GameStepsTest : public ScriptTest
{
protected:
    /// Runs the step, and returns the number of the output that it takes, or "" when its list stops there.
    template <class Step>
    static std::string OutputOf(const std::shared_ptr<Step>& step)
    {
        // The step is at index 0, and each output has two steps after it: one that logs the
        // output's number and one that must not be reached. Output 1 thus skips to index 1 + 2 * 1
        // = 3, which logs "1" and stops.
        Steps steps = {step};
        // Callers run the same step many times, so the endings of the last run have to go first.
        step->endings.clear();
        for (int output = 0; output < step->NumSockets(); ++output)
        {
            Vel::ActionEnd end;
            end.resultAction = Vel::ResultAction::Skip;
            end.skipAction = 1 + 2 * output;
            step->endings.push_back(end);
            steps.push_back(ScriptTest::Step(std::to_string(output)));
            steps.back()->endings = {Vel::Action::GenerateStopActionEnd()};
            steps.push_back(ScriptTest::Step("unreached"));
        }
        AddList(steps).Interact();
        const Log log = TakeLog();
        // The first entry is the output taken. A skip that lands one step too far would show up as
        // "unreached".
        return log.empty() ? "" : log.front();
    }
};

TEST_F(GameStepsTest, AWeightedBranchIsTakenAsOftenAsItsWeightSays)
{
    const auto step = std::make_shared<RunWithWeight>();
    step->weightNumber = 2;
    step->weightValues = {1, 3};
    step->totalWeight = 4;
    std::map<std::string, int> taken;
    for (int run = 0; run < 400; ++run)
        ++taken[OutputOf(step)];
    // Two keys mean that no run ended without an output, which would have added "". The size is
    // checked before taken["0"], as that would insert a missing key.
    EXPECT_EQ(taken.size(), 2u);
    // A weight of 1 in 4 gives 100 of 400 runs on average. The standard deviation is below 9, so a
    // margin of 35 hardly ever fails by chance.
    EXPECT_NEAR(taken["0"], 100, 35);

    // A total of 0 must not stop the choice: the weights alone lead to output 1, as output 0
    // weighs nothing.
    step->weightValues = {0, 3};
    step->totalWeight = 0;
    EXPECT_EQ(OutputOf(step), "1") << "without the sum";

    // With no weight at all there is nothing to choose, and the list stops.
    step->weightValues = {0, 0};
    EXPECT_EQ(OutputOf(step), "");
}

TEST_F(GameStepsTest, BranchesOnCutsceneAndGround)
{
    const auto inCutscene = std::make_shared<CheckInCutscene>();
    // Output 0 is for being in a cutscene, output 1 for being outside one.
    EXPECT_EQ(OutputOf(inCutscene), "1");
    Vel::KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    EXPECT_EQ(OutputOf(inCutscene), "0");

    for (const char* label : {"Wood", "Stone"})
        settings->surfaces.emplace_back(std::make_shared<Vel::Surface>())->label = label;
    const auto onGround = std::make_shared<RunWithActiveFootsteps>();
    engine::LogCapture log;
    EXPECT_EQ(OutputOf(onGround), ""); // nobody walks there
    auto& steps = AddPlayer().Owner().AddComponent<Vel::FootstepSounds>();
    // Detection is off so that the surface set by hand counts. Stone is the second surface in the
    // settings, hence output 1.
    steps.autoDetectSurface = false;
    steps.SetCurrentSurface(settings->surfaces[1].get());
    EXPECT_EQ(OutputOf(onGround), "1");
}

TEST_F(GameStepsTest, ChangesPathsAndSkinsOrNothing)
{
    auto& path = Add<Vel::Paths>();
    auto& figure = Add<engine::Skeleton>();
    auto& ofPlayer = Add<engine::Skeleton>();
    figure.data = ofPlayer.data = &engine::resources.Create<engine::SkeletonData>();
    // Two skins make 0 and 1 valid; 2 is used below as the first number out of range.
    figure.data->skins.resize(2);
    AddPlayer().Owner().AddComponent<PlayerCustomData>().playerSkeletonStateMachine = &ofPlayer;

    const auto turn = std::make_shared<SetPathDircetion>();
    turn->movePath = &path;
    turn->pathDirection = Vel::Vel_PathType::ReverseOnly;
    const auto dress = std::make_shared<SetSkeletonSkin>();
    dress->skeletonWithSkin = &figure;
    dress->skin = 1;
    // Has the figure as its skeleton too, but isPlayer makes it take the player's. It runs after
    // `dress` with its skin left unset, so the figure would lose skin 1 if the flag were ignored.
    const auto dressPlayer = std::make_shared<SetSkeletonSkin>();
    dressPlayer->skeletonWithSkin = &figure;
    dressPlayer->isPlayer = true;
    AddList({turn, dress, dressPlayer}).Interact();
    EXPECT_EQ(path.pathType, Vel::Vel_PathType::ReverseOnly);
    EXPECT_EQ(figure.GetSkin(), 1);
    EXPECT_EQ(ofPlayer.GetSkin(), 0);

    // One step without a path and one with a skin that doesn't exist: each logs one line and
    // changes nothing, and the list still reaches "on".
    engine::LogCapture log;
    dress->skin = 2;
    AddList({std::make_shared<SetPathDircetion>(), dress, Step("on")}).Interact();
    EXPECT_EQ(TakeLog(), Log{"on"});
    EXPECT_EQ(figure.GetSkin(), 1);
    EXPECT_EQ(log.Lines().size(), 2u);
}

// --- Achievements ---

class Store : public GamesService
{
public:
    bool isSignedIn = false;
    std::vector<std::string> reports;
    // The callback of the latest report, kept so that a test can decide when the store answers,
    // and with what.
    std::function<void(bool)> answer;

    void SignIn() override { isSignedIn = true; }
    bool IsSignedIn() const override { return isSignedIn; }
    void ReportProgress(const std::string& id, double progress, std::function<void(bool)> answered) override
    {
        // The progress is cut to a whole number, so a full report reads "id-gardener 100".
        reports.push_back(id + " " + std::to_string(static_cast<int>(progress)));
        answer = std::move(answered);
    }
};

class AchievementsTest : public GameStepsTest
{
protected:
    std::shared_ptr<Store> store = std::make_shared<Store>();

    AchievementsTest()
    {
        // The store and the file of ids must be in place before the project is opened.
        GamesService::current = store;
        WriteFile("games-ids.xml", R"(<?xml version="1.0"?><resources>
            <string name="app_id">17</string>
            <string name="achievement_x">bad1</string>
            <string name="achievement_">bad2</string>
            <string name="achievement_gardener">id-gardener</string>
            <string name="achievement_sailor">id-sailor</string></resources>)");
        OpenProject();
    }
    // `current` is static and outlives the test, so a plain service replaces the store for those
    // that follow.
    ~AchievementsTest() override { GamesService::current = std::make_shared<GamesService>(); }

    static void Achieve(const std::string& name)
    {
        const auto step = std::make_shared<SetAchievement>();
        step->AchievementName = name;
        AddList({step}).Interact();
    }
};

TEST_F(AchievementsTest, AreFoundByTheirNamesWithoutTheFirstLetter)
{
    const AndroidAchievementResolver resolver;
    EXPECT_EQ(resolver.GetAchievementIdByName("Gardener"), "id-gardener");
    // "sailor" without its first letter is "ailor", which "Old Sailor" contains whatever the case
    // of the S.
    EXPECT_EQ(resolver.GetAchievementIdByName("Old Sailor"), "id-sailor");
    // "x" without its first letter is empty, and an empty text is found in any name. Such entries
    // must not turn up for "Thief".
    EXPECT_EQ(resolver.GetAchievementIdByName("Thief"), ""); // not one of those with nothing behind the underscore
}

TEST_F(AchievementsTest, TheStoresAnswerIsKeptInAVariable)
{
    engine::LogCapture log;
    auto variable = std::make_shared<Vel::GVar>();
    variable->label = "Gardener";
    // The variable has the achievement's name, which is how the answer finds it. The runtime
    // variables are filled from the manager's, so the transfer comes after.
    Vel::KickStarter::variablesManager()->vars = {variable};
    Vel::KickStarter::runtimeVariables()->TransferFromManager();
    const auto isAchieved = [] { return Vel::GlobalVariables::GetVariable("Gardener")->BooleanValue(); };

    Achieve("Gardener");
    Achieve("Gardener");
    EXPECT_TRUE(store->reports.empty()) << "nobody has signed in yet";
    OpenScene("Second");
    EXPECT_TRUE(store->reports.empty());
    Achieve("Thief");
    RunFrame();
    // The request made before signing in has outlasted the change of scene, and two requests have
    // become one report. "Thief" has no id and adds none.
    EXPECT_EQ(store->reports, Log{"id-gardener 100"});
    // Reporting alone doesn't set the variable; the store's answer does.
    EXPECT_FALSE(isAchieved());
    // The answer may come after the manager is gone, and has to reach the variable all the same.
    engine::DestroyNow(&PlatformManager::Instance().Owner());
    store->answer(true);
    EXPECT_TRUE(isAchieved());
    store->answer(false);
    EXPECT_FALSE(isAchieved());
}
