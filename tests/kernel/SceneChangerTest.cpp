/*
 * Drives scene changes, preloads and sub-scenes through SceneChanger and checks the state they end
 * in as well as the order of their events. Listeners on EventManager append to one shared log, and
 * TakeEvents empties it, so a later comparison sees only what came after. A request reports by its
 * return value whether it was accepted, and Run then advances the frames in which the rest
 * happens. The build list holds Empty, Second and Third at the indices 0, 1 and 2, and tests start
 * in Empty.
 */
#include "kernel/SceneChanger.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "events/EventManager.h"
#include "kernel/StateHandler.h"
#include "kernel/SubScene.h"
#include "navigation/Marker.h"
#include "persistence/PlayerData.h"
#include "scripting/ActionListAsset.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

namespace
{

using Log = std::vector<std::string>;
// The listeners are plain functions without a fixture to write to, so the log lives here and
// outlasts a test. The fixture's constructor clears it for that reason.
Log events;
std::function<void()> goOn; ///< what a listener was given to let the change go on

void LogBefore(const std::string& next)
{
    events.push_back("before " + next);
}
// The event does not carry a scene name, so the current one is read here. That also proves that
// the new scene is already current when listeners are told.
void LogAfter(LoadingGame)
{
    events.push_back("after " + SceneChanger::CurrentSceneName());
}
void LogAwait(const std::string& next)
{
    events.push_back("await " + next);
}
void LogPreloaded(const std::string& name)
{
    events.push_back("preloaded " + name);
}
void LogSubScene(SubScene* subScene)
{
    events.push_back("sub-scene " + subScene->SceneName());
}
// Keeps the callback instead of calling it, which leaves the change pending until the test calls
// goOn itself.
void HoldUp(SceneInfo* next, const std::function<void()>& callback)
{
    events.push_back("delay " + next->Filename());
    goOn = callback;
}

} // namespace

class SceneChangerTest : public FrameworkTest
{
protected:
    // Bound during construction, so the base class must have a SceneChanger ready before any SetUp
    // runs. Tests go on using the reference after scene changes, which means that it has to
    // outlive the scenes.
    SceneChanger& changer = *KickStarter::sceneChanger();

    SceneChangerTest()
    {
        events.clear();
        EventManager::OnBeforeChangeScene.Add(&LogBefore);
        EventManager::OnAfterChangeScene.Add(&LogAfter);
        EventManager::OnAwaitSceneActivation.Add(&LogAwait);
        EventManager::OnCompleteScenePreload.Add(&LogPreloaded);
        EventManager::OnAddSubScene.Add(&LogSubScene);
    }

    static Log TakeEvents() { return std::exchange(events, {}); }

    // Checks more than the name, because a change could arrive and still leave the screen faded
    // out or the game outside gameplay. Refused and failed changes are held to the same standard.
    static void ExpectPlayable(const std::string& scene)
    {
        EXPECT_EQ(SceneChanger::CurrentSceneName(), scene);
        EXPECT_FALSE(KickStarter::sceneChanger()->IsLoading());
        EXPECT_EQ(KickStarter::mainCamera()->GetFadeAlpha(), 0);
        EXPECT_TRUE(KickStarter::stateHandler()->IsInGameplay());
    }
};

TEST_F(SceneChangerTest, EachWayLeadsIntoTheNextScene)
{
    struct Way
    {
        bool useLoadingScreen;
        bool useAsyncLoading;
        float loadingDelay;
    };
    // The rounds alternate between the two scenes, starting from Empty: round 0 goes to Second by
    // index, round 1 back to Empty by name, and so on. Both overloads are thus covered along with
    // the loading options.
    const Way ways[] = {{false, false, 0}, {false, true, 0}, {true, false, 0}, {true, true, 0}, {true, true, 0.1f}};
    // Index 2 is Third. It appears neither in the expected events nor as the previous scene, so
    // the stop at the loading screen must stay invisible to listeners.
    settings->loadingScene = 2;
    for (const Way& way : ways)
    {
        SCOPED_TRACE(&way - ways);
        settings->useLoadingScreen = way.useLoadingScreen;
        settings->useAsyncLoading = way.useAsyncLoading;
        settings->loadingDelay = way.loadingDelay;

        const bool goesByName = SceneChanger::CurrentSceneName() == "Second";
        const std::string next = goesByName ? "Empty" : "Second";
        EXPECT_TRUE(goesByName ? changer.ChangeScene(next, true) : changer.ChangeScene(1, true));
        EXPECT_TRUE(changer.IsLoading());
        // Long enough to include the loading delay of 0.1 in the last round.
        Run(0.5);

        ExpectPlayable(next);
        EXPECT_EQ(TakeEvents(), (Log{"before " + next, "after " + next}));
        EXPECT_EQ(changer.PreviousSceneName(), goesByName ? "Second" : "Empty");
        EXPECT_EQ(changer.GetPreviousSceneIndex(true), goesByName ? 1 : 0);
    }
}

TEST_F(SceneChangerTest, ARefusedChangeLeavesTheGamePlayable)
{
    engine::LogCapture log;
    EXPECT_FALSE(changer.ChangeScene(-1, true));
    EXPECT_FALSE(changer.ChangeScene("", true));
    EXPECT_FALSE(changer.ChangeScene(0, true)) << "it is the current one";
    EXPECT_FALSE(changer.ChangeScene("Empty", true));
    EXPECT_FALSE(changer.ChangeScene(7, true));
    EXPECT_TRUE(log.Contains("The scene with build index 7 was not found in the Build settings."));
    ExpectPlayable("Empty");
    EXPECT_EQ(events, Log()) << "nothing was torn down";

    // With a name, only the attempt tells.
    for (const bool useAsyncLoading : {false, true})
    {
        settings->useAsyncLoading = useAsyncLoading;
        // Without a loading screen an unknown name is accepted and fails only while loading, so
        // the game has to be made playable again afterwards.
        EXPECT_TRUE(changer.ChangeScene("Nowhere", true));
        Run(0.1);
        ExpectPlayable("Empty");
    }
    settings->useLoadingScreen = true;
    settings->loadingScene = 2;
    // With a loading screen the same name is refused at once. A valid target is refused too when
    // the loading screen's own index, 9 below, does not exist.
    EXPECT_FALSE(changer.ChangeScene("Nowhere", true));
    ExpectPlayable("Empty");
    settings->loadingScene = 9;
    EXPECT_FALSE(changer.ChangeScene(1, true));
    ExpectPlayable("Empty");

    settings->useLoadingScreen = false;
    log.Clear();
    EXPECT_TRUE(changer.ChangeScene(1, true));
    // Scene 2 exists, so the change already under way is the only ground for refusal. That first
    // change must still arrive.
    EXPECT_FALSE(changer.ChangeScene(2, true));
    EXPECT_TRUE(log.Contains("Cannot switch scene while another scene-loading operation is underway."));
    Run(0.1);
    ExpectPlayable("Second");
}

TEST_F(SceneChangerTest, AScenesFileIsEnoughWhenTheSettingsSaySo)
{
    WriteScene("Cellar");
    OpenProject();
    settings->referenceScenesInSave = ChooseSceneBy::Name;
    settings->loadingScene = 2;
    for (const bool useLoadingScreen : {false, true})
    {
        SCOPED_TRACE(useLoadingScreen);
        settings->useLoadingScreen = useLoadingScreen;
        settings->loadScenesFromAddressable = false;
        // The result is not compared, since an unknown name may be accepted first and fail later,
        // as in the test above. What counts is that Empty remains.
        changer.ChangeScene("Cellar", true);
        Run(0.2);
        ExpectPlayable("Empty");

        settings->loadScenesFromAddressable = true;
        EXPECT_TRUE(changer.ChangeScene("Cellar", true));
        Run(0.2);
        ExpectPlayable("Cellar");
        changer.ChangeScene("Empty", true);
        Run(0.2);
        // Sets the list back to the three scenes without Cellar, so that the second round again
        // begins with a scene known only by its file.
        engine::scenes.SetBuildScenes({"Empty", "Second", "Third"});
    }
}

TEST_F(SceneChangerTest, ListenersHoldAChangeUp)
{
    EventManager::OnDelayChangeScene.Add(&HoldUp);
    settings->useAsyncLoading = true;
    // Adds a second stop. The change first waits for the listener's callback, then, fully loaded,
    // for ActivateLoadedScene.
    settings->manualSceneActivation = true;

    changer.ChangeScene("Second", true);
    Run(0.2);
    EXPECT_EQ(TakeEvents(), (Log{"before Second", "delay Second"}));

    goOn();
    Run(0.2);
    EXPECT_EQ(TakeEvents(), Log{"await Second"});
    // Loading is complete although Empty is still the current scene; progress does not tell
    // whether the scene was entered.
    EXPECT_EQ(changer.GetLoadingProgress(), 1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Empty");

    changer.ActivateLoadedScene();
    Run(0.2);
    EXPECT_EQ(TakeEvents(), Log{"after Second"});
    ExpectPlayable("Second");
}

TEST_F(SceneChangerTest, APreloadedSceneWaitsUntilItIsWantedOrScrapped)
{
    engine::LogCapture log;
    settings->useAsyncLoading = true;
    changer.PreloadScene(1);
    Run(0.1);
    EXPECT_EQ(TakeEvents(), Log{"preloaded Second"});
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Empty");

    changer.PreloadScene("Second");
    EXPECT_TRUE(log.Contains("Skipping preload of scene 'Second' - already preloaded."));
    changer.ChangeScene(1, true);
    Run(0.1);
    ExpectPlayable("Second");
    EXPECT_EQ(TakeEvents(), (Log{"before Second", "after Second"}));

    changer.PreloadScene("Empty");
    Run(0.1);
    // Empty has finished preloading by now, hence its entry in the log below, but the request is
    // for Third. The unused preload must not get in the way of that change.
    changer.ChangeScene(2, true);
    EXPECT_TRUE(log.Contains("Opening scene 2, but have preloaded scene Empty.  Preloaded data will be scrapped."));
    Run(0.1);
    ExpectPlayable("Third");
    EXPECT_EQ(TakeEvents(), (Log{"preloaded Empty", "before Third", "after Third"}));
}

TEST_F(SceneChangerTest, ResettingTheSceneEntersItAnew)
{
    // The reference turns false once its object is destroyed, which shows that the scene was
    // really rebuilt. ChangeScene would refuse the current scene, so a reset has to take another
    // path.
    const engine::Ref<engine::SceneObject> object = &AddObject();
    changer.ResetCurrentScene();
    Run(0.2);
    EXPECT_FALSE(object);
    EXPECT_EQ(TakeEvents(), (Log{"before Empty", "after Empty"}));
    ExpectPlayable("Empty");
}

TEST_F(SceneChangerTest, ThePlayerStandsAtTheStart)
{
    WriteScene("Second", R"(
        {"name": "Door", "position": [3, 1], "rotation": [0, 90, 0], "components": [
            {"type": "PlayerStart", "chooseSceneBy": "Name", "previousSceneName": "Empty"}]},
        {"name": "Window", "position": [5, 2], "components": [
            {"type": "PlayerStart", "chooseSceneBy": "Name", "previousSceneName": "Third"}]})");
    OpenProject();
    AddPlayer({8, 8});
    // Visits the given scene and then Second, so that the given one is the previous scene on
    // arrival. PlayerStart is chosen by exactly that name.
    const auto comeFrom = [this](const char* scene)
    {
        for (const char* next : {scene, "Second"})
        {
            KickStarter::sceneChanger()->ChangeScene(next, true);
            Run(0.2);
        }
        return KickStarter::player()->GetTransform().GetPosition();
    };
    EXPECT_EQ(comeFrom("Third"), engine::Vector3(5, 2, 0));
    EXPECT_EQ(comeFrom("Empty"), engine::Vector3(3, 1, 0));
    // Door is turned by 90 degrees about the vertical axis, which makes x the forward direction.
    // The player takes over the rotation of the start as well as its position.
    EXPECT_NEAR(KickStarter::player()->TransformForward().x, 1, 0.01f);
}

TEST_F(SceneChangerTest, ThePlayersDistanceFromAMarkerIsAppliedOnce)
{
    settings->cameraPerspective = CameraPerspective::TwoD;
    auto& player = Add<Player>();
    KickStarter::SetPlayer(&player);
    auto& marker = Add<Marker>();
    player.GetTransform().SetPosition({3, 4, 5});
    marker.GetTransform().SetPosition({1, 1, 1});

    changer.SetRelativePosition(&marker);
    // The player is (2, 3, 4) away from the marker. In 2D only x and y are added, so (10, 10, 10)
    // becomes (12, 13, 10). The call uses the offset up, and the next one returns its argument
    // unchanged.
    EXPECT_EQ(changer.GetStartPosition({10, 10, 10}), engine::Vector3(12, 13, 10));
    EXPECT_EQ(changer.GetStartPosition({10, 10, 10}), engine::Vector3(10, 10, 10));
}

// --- Sub-scenes ---

TEST_F(SceneChangerTest, ASceneThatIsStillLoadingIsNotAddedAgain)
{
    // Loading in the background leaves the first request unfinished while the next two arrive.
    // They are refused by index and by name alike, and only one event follows.
    settings->useAsyncLoading = true;
    EXPECT_TRUE(changer.AddSubScene(1));
    EXPECT_FALSE(changer.AddSubScene(1));
    EXPECT_FALSE(changer.AddSubScene("Second"));
    Run(0.1);
    EXPECT_EQ(TakeEvents(), Log{"sub-scene Second"});
    EXPECT_FALSE(changer.AddSubScene(1));
}

TEST_F(SceneChangerTest, ASceneOpensBesideTheMainOneAndCanTakeItsPlace)
{
    EXPECT_FALSE(changer.AddSubScene(0)) << "it is the main one";
    EXPECT_FALSE(changer.AddSubScene(8));
    EXPECT_TRUE(changer.AddSubScene(1));
    EXPECT_FALSE(changer.AddSubScene("Second")) << "it is open";
    RunFrame();

    const SubScene* subScene = changer.GetSubScene(1);
    ASSERT_TRUE(subScene);
    EXPECT_EQ(subScene, changer.GetSubScene("Second"));
    EXPECT_EQ(TakeEvents(), Log{"sub-scene Second"});
    ExpectPlayable("Empty");
    EXPECT_EQ(engine::scenes.FindAll<MainCamera>().size(), 1u) << "the other one is switched off";

    PlayerData saved;
    changer.AddSubScene(2);
    // Scene 2 is listed although no frame has passed since it was added. Indices and names are
    // joined with a bar in the same order.
    changer.SavePlayerData(saved);
    EXPECT_EQ(saved.openSubScenes, "1|2");
    EXPECT_EQ(saved.openSubSceneNames, "Second|Third");
    EXPECT_TRUE(changer.RemoveScene(2));
    EXPECT_FALSE(changer.GetSubScene(2));

    settings->blackOutWhenInitialising = false;
    // Removing the main scene promotes the remaining sub-scene. Second stops being a sub-scene,
    // and its own camera and event manager, not those of Empty, must now be the registered ones.
    EXPECT_TRUE(changer.RemoveScene(0));
    Run(0.1);
    ExpectPlayable("Second");
    EXPECT_FALSE(changer.SubScenesAreOpen());
    EXPECT_EQ(KickStarter::mainCamera()->GetScene()->name, "Second");
    EXPECT_EQ(KickStarter::eventManager()->GetScene()->name, "Second");

    engine::LogCapture log;
    EXPECT_FALSE(changer.RemoveScene(1));
    EXPECT_TRUE(log.Contains("Cannot remove scene 1, as it is the only one open!"));

    // Older saves have more in front of the number.
    saved.openSubScenes = "0:0:2|x";
    // The first entry ends in 2, the index of Third. The entry x holds no number and must not keep
    // Third from opening.
    changer.LoadPlayerData(saved, true);
    EXPECT_TRUE(changer.GetSubScene("Third"));
}

TEST_F(SceneChangerTest, TheOldMainSceneStaysOpenAsASubScene)
{
    changer.AddSubScene("Second");
    RunFrame();
    // The active scene is switched in the engine, without asking the SceneChanger. It has to
    // notice this in the following frames and swap the roles of the two scenes.
    engine::scenes.SetActive(*engine::scenes.FindLoaded("Second"));
    Run(0.1);

    ExpectPlayable("Second");
    EXPECT_FALSE(changer.GetSubScene("Second"));
    ASSERT_TRUE(changer.GetSubScene("Empty"));

    // A scene change closes them all.
    changer.ChangeScene("Third", true);
    Run(0.1);
    ExpectPlayable("Third");
    EXPECT_FALSE(changer.SubScenesAreOpen());
    EXPECT_EQ(engine::scenes.GetLoaded().size(), 1u);
}
