/*
 * Checks how scenes are loaded, added, unloaded and copied, mostly by the order in which things
 * happen. Resident components and one Diary, which listens to the scene events, write into one
 * shared log, so lines from both stand in the order they were made. The fixture writes two scene
 * files, starts the engine on the scene Empty, hooks up the diary and clears the log. A test then
 * acts and compares what TakeLog hands over, and that empties the log for the next step.
 */
#include "engine/reflect/Register.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

/// Notes what is the active scene in its callbacks, and keeps references of its own.
class Resident : public Component
{
    REFLECT(Resident, Component, neighbour, home)

public:
    // Static, so it outlives the objects of closed scenes and carries over from test to test until
    // SetUp clears it.
    inline static std::vector<std::string> log;
    Ref<Resident> neighbour;
    Ref<SceneObject> home;
    std::string opensWhenDisabled;
    std::string leavesWhenDisabled;

    // The name is taken by value because the coroutine goes on after its caller's temporary string
    // is gone. A reference would dangle after the first co_await.
    Routine Travel(std::string sceneName)
    {
        co_await EndOfFrame();
        scenes.Load(sceneName);
        // Written in the same run as the load, with no wait between, so it shows that the new
        // scene is already active when Load returns.
        log.push_back("arrived in " + scenes.GetActive()->name);
        co_await NextFrame();
        log.push_back("went on");
    }

protected:
    void OnCreated() override { Note("created"); }
    void OnDisabled() override
    {
        Note("disabled");
        // The exchange empties the string before Load runs, so being disabled again during that
        // load doesn't start another one.
        if (!opensWhenDisabled.empty()) scenes.Load(std::exchange(opensWhenDisabled, ""));
        // The new Resident has both strings empty, so it makes nothing in turn when it is disabled
        // itself.
        if (!leavesWhenDisabled.empty()) scenes.CreateObject(leavesWhenDisabled).AddComponent<Resident>();
    }

private:
    void Note(const std::string& callback)
    {
        // Names the active scene, not the one that the object is in. An additive load shows the
        // difference: Bob of Third is "created in Second".
        log.push_back(GetName() + " " + callback + " in " + scenes.GetActive()->name);
    }
};

class Diary : public Object
{
    REFLECT(Diary, Object)

public:
    void OnActiveChanged(Scene* old, Scene* now)
    {
        // The old scene may be null, as it is after a single load, and is then written as "-".
        Resident::log.push_back("active: " + (old ? old->name : "-") + " > " + now->name);
    }
    void OnLoaded(Scene& scene) { Resident::log.push_back("loaded: " + scene.name); }
    void OnUnloaded(const std::string& sceneName, int) { Resident::log.push_back("unloaded: " + sceneName); }
};

class ScenesTest : public SceneTest
{
protected:
    Diary diary;
    using Log = std::vector<std::string>;

    void SetUp() override
    {
        // The files must exist before a test loads them. The diary is hooked up after Start and
        // the log cleared last, so the opening of the first scene leaves no lines in it.
        SceneTest::SetUp();
        WriteFile("scenes/Second.json", R"({"objects": [{"name": "Ann", "components": [{"type": "Resident"}]}]})");
        WriteFile("scenes/Third.json", R"({"objects": [{"name": "Bob", "components": [{"type": "Resident"}]}]})");
        Start();
        scenes.activeChanged.Add(&diary, &Diary::OnActiveChanged);
        scenes.loaded.Add(&diary, &Diary::OnLoaded);
        scenes.unloaded.Add(&diary, &Diary::OnUnloaded);
        Resident::log.clear();
    }

    static Log TakeLog() { return std::exchange(Resident::log, {}); }
};

} // namespace

REGISTER_TYPE(Resident)
REGISTER_TYPE(Diary)

TEST_F(ScenesTest, ASingleLoadReplacesTheSceneBeforeItIsAnnounced)
{
    EXPECT_TRUE(scenes.Load("Second"));
    // Ann is created while Second already counts as active, and before Empty is reported as
    // unloaded. The activeChanged event comes later and has no old scene left to pass on.
    EXPECT_EQ(TakeLog(), (Log{"Ann created in Second", "unloaded: Empty", "active: - > Second", "loaded: Second"}));
    // A scene can also be chosen by its number in the build list, where 2 stands for Third.
    EXPECT_TRUE(scenes.Load(2));
    EXPECT_EQ(TakeLog(), (Log{"Ann disabled in Second", "Bob created in Third", "unloaded: Second", "active: - > Third",
                              "loaded: Third"}));
    EXPECT_EQ(scenes.FindObject("Ann"), nullptr);
}

TEST_F(ScenesTest, AnAdditiveSceneLeavesTheActiveOneAlone)
{
    scenes.Load("Second");
    TakeLog();
    scenes.Load("Third", LoadMode::Additive);
    EXPECT_EQ(TakeLog(), (Log{"Bob created in Second", "loaded: Third"}));

    // The unloading is done by the end of the next frame. The active role then passes to Third,
    // which is announced before the unloading, the other way round than in a single load.
    scenes.UnloadAsync(*scenes.FindLoaded("Second"));
    RunFrame();
    EXPECT_EQ(TakeLog(), (Log{"Ann disabled in Second", "active: - > Third", "unloaded: Second"}));
    // The last scene left can't be unloaded, and the refusal is a null operation.
    EXPECT_EQ(scenes.UnloadAsync(*scenes.GetActive()), nullptr);
}

TEST_F(ScenesTest, UnknownAndBrokenScenesAreRefusedAndChangeNothing)
{
    WriteFile("scenes/Second.json", "{ broken");
    // Missing is in the list but has no file here, and 7 lies beyond the three entries. Each of
    // the five refusals below logs one message.
    scenes.SetBuildScenes({"Empty", "Second", "Missing"});
    LogCapture messages;
    EXPECT_FALSE(scenes.Load("Nowhere"));
    EXPECT_FALSE(scenes.Load(7));
    EXPECT_FALSE(scenes.Load("Second"));
    EXPECT_FALSE(scenes.Load("Missing"));
    EXPECT_EQ(scenes.LoadAsync("Nowhere"), nullptr);
    EXPECT_EQ(messages.Lines().size(), 5u);
    EXPECT_EQ(scenes.GetActive()->name, "Empty");
    EXPECT_EQ(TakeLog(), Log{});
}

TEST_F(ScenesTest, AHeldLoadWaitsForItsActivation)
{
    auto load = scenes.LoadAsync("Second");
    load->allowActivation = false;
    Run(0.1);
    // Progress halts at 0.9 while activation is held back, and no callback has run yet.
    EXPECT_FLOAT_EQ(load->GetProgress(), 0.9f);
    EXPECT_EQ(TakeLog(), Log{});

    load->allowActivation = true;
    RunFrame();
    EXPECT_TRUE(load->IsDone());
    EXPECT_EQ(scenes.GetActive()->name, "Second");

    load = scenes.LoadAsync("Third");
    load->allowActivation = false;
    // Dropping the handle doesn't release the hold: Third must stay closed even though nobody can
    // allow it any more.
    load = nullptr;
    Run(0.1);
    EXPECT_EQ(scenes.GetActive()->name, "Second");
}

TEST_F(ScenesTest, KeptObjectsAndTheirRoutinesOutliveTheLoadThatTheyStart)
{
    Resident& traveller = Add<Resident>("Traveller");
    scenes.KeepAcrossLoads(traveller.Owner());
    TakeLog();
    traveller.StartRoutine(traveller.Travel("Second"));
    // In the first frame the routine gets past EndOfFrame and loads Second. In the next it resumes
    // after NextFrame.
    RunFrame();
    RunFrame();
    const Log log = TakeLog();
    // The load writes lines of its own before these two, so they are looked up from the end.
    EXPECT_EQ(log[log.size() - 2], "arrived in Second");
    EXPECT_EQ(log.back(), "went on");
    EXPECT_EQ(traveller.GetScene()->name, Scenes::persistentName);
    EXPECT_EQ(scenes.FindAll<Resident>(),
              (std::vector<Resident*>{&traveller, scenes.FindObject("Ann")->GetComponent<Resident>()}));
}

TEST_F(ScenesTest, ASceneMayBeChangedInsideAClosingCallback)
{
    scenes.Load("Second");
    scenes.FindObject("Ann")->GetComponent<Resident>()->opensWhenDisabled = "Empty";
    // Ann's OnDisabled asks for Empty in the middle of her own destruction.
    DestroyNow(scenes.FindObject("Ann"));
    RunFrame();
    EXPECT_EQ(scenes.GetActive()->name, "Empty");

    scenes.Load("Second");
    scenes.FindObject("Ann")->GetComponent<Resident>()->opensWhenDisabled = "Third";
    // Closing Second makes Ann ask for Third while Empty is being loaded. Whichever load wins,
    // exactly one scene may remain.
    scenes.Load("Empty");
    RunFrame();
    EXPECT_EQ(scenes.GetLoaded().size(), 1u);
}

TEST_F(ScenesTest, WhatIsMadeWhileAllScenesCloseEndsWithThem)
{
    scenes.Load("Second");
    scenes.Load("Third", LoadMode::Additive);
    // Ann lives in Second, so she leaves her object behind from a scene that wasn't the active one
    // when the load began.
    scenes.SetActive(*scenes.FindLoaded("Third"));
    scenes.FindObject("Ann")->GetComponent<Resident>()->leavesWhenDisabled = "Note";
    scenes.Load("Empty");
    // Throws away the lines of the load itself. The two frames after it must add none, or
    // something had survived.
    TakeLog();
    RunFrame();
    RunFrame();
    EXPECT_TRUE(scenes.FindAll<Resident>(true).empty());
    EXPECT_EQ(TakeLog(), Log{});
}

TEST_F(ScenesTest, ACopyRefersToItsOwnParts)
{
    SceneObject& house = AddObject("House");
    Resident& outside = Add<Resident>("Outside");
    Resident& first = house.AddComponent<Resident>();
    SceneObject& room = AddObject("Room");
    room.SetParent(&house);
    Resident& second = room.AddComponent<Resident>();
    // These two references point into the house and must point to the matching parts of the copy.
    // The one to Outside leads out of it and must stay as it is.
    first.neighbour = &second;
    first.home = &house;
    second.neighbour = &outside;

    SceneObject& copy = scenes.Instantiate(house, Vector3(1, 2, 3), Quaternion::Identity);
    Resident* copiedFirst = copy.GetComponent<Resident>();
    Resident* copiedSecond = copy.FindChild("Room")->GetComponent<Resident>();
    EXPECT_EQ(copiedFirst->neighbour, copiedSecond);
    EXPECT_EQ(copiedFirst->home, &copy);
    EXPECT_EQ(copiedSecond->neighbour, &outside);
    // The room was never moved from its parent, so its copy stands where the copied house was put.
    EXPECT_EQ(copiedSecond->GetTransform().GetPosition(), Vector3(1, 2, 3));
}
