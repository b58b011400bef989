/*
 * Checks how the engine's services and managers come up when a scene starts, and what survives a
 * change of scene. The fixture hangs listeners on the EventManager that write the announced events
 * into one shared list, and the tests compare that list, the answers of KickStarter or the
 * captured log with what they expect. Settings, references and scene files are mostly prepared
 * first, because they take effect when the next scene is opened.
 */
#include "characters/Player.h"
#include "characters/PlayerSpawner.h"
#include "characters/PlayerTemplate.h"
#include "events/EventManager.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/ManagerPackage.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "persistence/LevelStorage.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/RuntimeVariables.h"
#include "speech/RuntimeLanguages.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class StartUpTest : public FrameworkTest
{
protected:
    // Static because the listeners are lambdas without captures, turned into plain function
    // pointers by the plus sign, and so cannot reach a fixture object. The list therefore outlives
    // a test, and the constructor has to clear it.
    inline static std::vector<std::string> events;

    StartUpTest()
    {
        events.clear();
        EventManager::OnInitialiseScene.Add(+[] { events.emplace_back("initialise"); });
        EventManager::OnBeginGame.Add(+[] { events.emplace_back("begin game"); });
        EventManager::OnStartScene.Add(+[] { events.emplace_back("start"); });
        EventManager::OnAfterChangeScene.Add(+[](LoadingGame) { events.emplace_back("after change"); });
        EventManager::OnSetPlayer.Add(+[](Player* player) { events.push_back("player " + player->GetName()); });
    }
};

TEST_F(StartUpTest, ThePersistentEngineIsBuiltOnceInItsOrderAndAdoptedByTheNextScene)
{
    StateHandler* stateHandler = KickStarter::stateHandler();
    engine::SceneObject& persistent = stateHandler->Owner();
    EXPECT_EQ(persistent.name, "PersistentEngine");
    EXPECT_EQ(persistent.GetScene(), &engine::scenes.GetPersistent());

    // Compared by address and in order, Transform first. The ranges must also be equally long, so
    // a service added to the persistent object has to be entered here at its place.
    const engine::Type* expected[] = {
        &engine::Transform::StaticType(),
        &Options::StaticType(),
        &RuntimeInventory::StaticType(),
        &RuntimeVariables::StaticType(),
        &StateHandler::StaticType(),
        &SceneChanger::StaticType(),
        &SaveSystem::StaticType(),
        &LevelStorage::StaticType(),
        &PlayerMenus::StaticType(),
        &RuntimeLanguages::StaticType(),
        &ActionListAssetManager::StaticType(),
        &PlayerSpawner::StaticType(),
        &RuntimeDocuments::StaticType(),
        &RuntimeObjectives::StaticType(),
    };
    std::vector<const engine::Type*> services;
    for (const auto& component : persistent.GetComponents())
        services.push_back(&component->GetType());
    EXPECT_TRUE(std::ranges::equal(services, expected));

    const engine::Ref<KickStarter> oldScene = KickStarter::kickStarter();
    KickStarter::runtimeInventory()->lastClickedInstance = std::make_shared<InvInstance>();
    OpenScene("Second");

    EXPECT_EQ(KickStarter::stateHandler(), stateHandler);
    EXPECT_EQ(engine::scenes.FindAll<StateHandler>().size(), 1u);
    EXPECT_TRUE(KickStarter::runtimeInventory()->lastClickedInstance) << "services start only once";
    EXPECT_FALSE(oldScene);
    EXPECT_EQ(KickStarter::eventManager()->GetScene()->name, "Second");
    EXPECT_TRUE(KickStarter::kickStarter()->HasInitialisedVel());
    EXPECT_TRUE(stateHandler->CanRun());
}

TEST_F(StartUpTest, ASceneBeginsWithItsEventsInTheirOrderAndTheGameOnlyOnce)
{
    // The first scene had begun before anybody listened.
    KickStarter::stateHandler()->CanGlobalOnStart();
    OpenScene("Second");
    // CanGlobalOnStart has allowed the game's beginning to be announced once more, so it appears
    // here between initialise and start and is gone again for the third scene.
    EXPECT_EQ(events, (std::vector<std::string>{"initialise", "begin game", "start", "after change"}));

    events.clear();
    OpenScene("Third");
    EXPECT_EQ(events, (std::vector<std::string>{"initialise", "start", "after change"}));

    // A restart is a new game.
    events.clear();
    KickStarter::RestartGame(true, "Empty");
    Run(0.1);
    EXPECT_EQ(events, (std::vector<std::string>{"initialise", "begin game", "start", "after change"}));
}

TEST_F(StartUpTest, DefaultsStandInForMissingManagers)
{
    Resource::References()->settingsManager = nullptr;
    Resource::References()->menuManager = nullptr;
    // KickStarter holds on to managers it has looked up, so the cache must go before the missing
    // references are noticed.
    KickStarter::ClearManagerCache();

    engine::LogCapture log;
    OpenScene("Second");
    EXPECT_TRUE(log.Contains("Unassigned Vel Manager(s): Settings, Menu - all Managers must be assigned"));
    EXPECT_TRUE(KickStarter::kickStarter()->HasInitialisedVel());
    // No "begin game" here: unlike the test above, nothing has allowed it a second time.
    EXPECT_EQ(events, (std::vector<std::string>{"initialise", "start", "after change"}));
}

/// As when the program starts in that scene.
TEST_F(StartUpTest, AGameMayBeginInAnyScene)
{
    // The two scenes lack different things: Second has no MultiSceneChecker, and Third has one but
    // no MainCamera. The messages expected below follow from that.
    WriteFile("scenes/Second.json",
              R"({"objects": [{"name": "GameEngine", "components": [{"type": "KickStarter"}]}]})");
    WriteFile("scenes/Third.json", R"({"objects": [{"name": "GameEngine", "components": [
        {"type": "KickStarter"}, {"type": "MultiSceneChecker"}]}]})");
    // The template holds a Container, which the engine built without a template does not have, and
    // a TextSpeed for the variable Pace, which the expected message reports as undefined.
    WriteFile("templates/PersistentEngine.json", R"({"name": "PersistentEngine", "components": [
        {"type": "Container"}, {"type": "TextSpeed", "variable": "Pace"}, {"type": "Music"}, {"type": "StateHandler"}]})");
    OpenProject();
    auto& menu = engine::resources.Create<Menu>();
    menu.appearType = AppearType::DuringGameplay;
    KickStarter::menuManager()->menus = {&menu};
    // Imitates a fresh start: the persistent object goes at once, KickStarter forgets its
    // variables, and the scene is loaded directly. The log is opened before the load because the
    // message may come during it. Exactly one StateHandler afterwards shows that the engine was
    // built anew.
    const auto begin = [&](const std::string& scene, const std::string& message)
    {
        engine::DestroyNow(&KickStarter::stateHandler()->Owner());
        KickStarter::ClearVariables();
        engine::LogCapture log;
        EXPECT_TRUE(engine::scenes.Load(scene));
        Run(0.1);
        EXPECT_EQ(engine::scenes.FindAll<StateHandler>().size(), 1u);
        EXPECT_TRUE(log.Contains(message)) << testing::PrintToString(log.Lines());
    };

    settings->useLoadingScreen = true;
    begin("Empty", "the current scene is the 'Loading' scene");
    settings->useLoadingScreen = false;
    begin("Second", "A MultiSceneChecker component must be attached");
    begin("Third", "No MainCamera found");
    // Nothing is asserted after this; a cutscene merely has to run for a tenth of a second in a
    // scene without a MainCamera.
    KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    Run(0.1);

    settings->spawnPersistentEngineTemplate = true;
    begin("Empty", "There is no global variable 'Pace'");
    EXPECT_TRUE(KickStarter::stateHandler()->GetComponent<Container>());
}

TEST_F(StartUpTest, AScenesOwnManagersCountOnlyInThatScene)
{
    auto& package = engine::resources.Create<ManagerPackage>();
    auto& own = engine::resources.Create<CursorManager>();
    package.cursorManager = &own;
    CursorManager* project = KickStarter::cursorManager();

    // The package names just a cursor manager, so the settings manager still comes from the
    // project. With the next scene the package is out of play, as it hung on the old scene's
    // settings.
    KickStarter::sceneSettings()->requiredManagerPackage = &package;
    EXPECT_EQ(KickStarter::cursorManager(), &own);
    EXPECT_EQ(KickStarter::settingsManager(), settings);

    OpenScene("Second");
    EXPECT_EQ(KickStarter::cursorManager(), project);
}

TEST_F(StartUpTest, ALocalPlayerTakesTheOthersPlace)
{
    auto& first = Add<Player>("First");
    auto& second = Add<Player>("Second");
    first.id = 0;
    second.id = -2;

    KickStarter::SetPlayer(&first);
    // Setting the same player again is not announced: the list at the end holds First once.
    KickStarter::SetPlayer(&first);
    EXPECT_EQ(first.GetScene(), &engine::scenes.GetPersistent());
    EXPECT_EQ(KickStarter::saveSystem()->CurrentPlayerID(), 0);

    const engine::Ref<Player> replaced = &first;
    KickStarter::SetPlayer(&second);
    RunFrame();
    EXPECT_FALSE(replaced);
    EXPECT_EQ(KickStarter::player(), &second);
    EXPECT_EQ(KickStarter::saveSystem()->CurrentPlayerID(), -2);

    // Taking the player away is not announced either. The listener relies on that, since it asks
    // the player for its name.
    KickStarter::SetPlayer(nullptr);
    EXPECT_EQ(events, (std::vector<std::string>{"player First", "player Second"}));
}

TEST_F(StartUpTest, TheSettingsPlayerIsSpawnedOnceAndKeptUntilASceneHasItsOwn)
{
    // Owned by the test and not by a scene. The template is made from its Player, so it has to
    // live as long as a player may be spawned.
    const auto original = std::make_unique<engine::SceneObject>("Hero");
    settings->playerTemplate = std::make_shared<PlayerTemplate>(&original->AddComponent<Player>());
    WriteScene("Third", R"({"name": "Local", "components": [{"type": "Player"}]})");

    OpenScene("Second");
    const engine::Ref<Player> spawned = KickStarter::player();
    ASSERT_TRUE(spawned);
    OpenScene("Empty");
    EXPECT_EQ(KickStarter::player(), spawned);

    engine::LogCapture log;
    OpenScene("Third");
    RunFrame();
    EXPECT_FALSE(spawned);
    EXPECT_EQ(KickStarter::player()->GetName(), "Local");
    EXPECT_EQ(KickStarter::player()->ID(), -4);
    EXPECT_TRUE(log.Contains("this will override the default for the duration of scene Third"));
}
