/*
 * Checks how PlayerData turns a scene and the constant ID of a PlayerStart into a stored position
 * and camera. If the scene is open, the start is looked up and used at once; if not, its ID waits
 * in tempPlayerStart until UpdateFromTempPosition resolves it. SetUp builds a scene with a default
 * start, and the log shows which lookups failed. A last test, without the scene, covers the update
 * times and labels of SaveFile.
 */
#include "camera/_Camera.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "navigation/PlayerStart.h"
#include "persistence/ConstantID.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveFile.h"
#include "persistence/SaveLabels.h"
#include "tests/support/SceneTest.h"

using namespace Vel;

class PlayerDataTest : public SceneTest
{
protected:
    engine::LogCapture log;
    PlayerData data;
    PlayerStart* defaultStart = nullptr;

    void SetUp() override
    {
        SceneTest::SetUp();
        KickStarter::SetPersistentEngine();
        engine::SceneObject& gameEngine = AddObject("GameEngine");
        auto& settings = gameEngine.AddComponent<SceneSettings>();
        KickStarter::SetGameEngine(&gameEngine);
        defaultStart = &Add<PlayerStart>("Default");
        settings.defaultPlayerStart = defaultStart;
        // This ID appears in the messages that the tests look for.
        data.playerID = 3;
        // Drops whatever the setup has logged, since one test expects no lines at all.
        log.Clear();
    }

    _Camera& AddCamera(const std::string& name, int number)
    {
        _Camera& camera = Add<_Camera>(name);
        // Zero means no ConstantID component, which makes a camera that cannot be saved.
        if (number != 0) camera.Owner().AddComponent<ConstantID>().constantID = number;
        return camera;
    }
};

TEST_F(PlayerDataTest, WaitsForASceneThatIsNotOpen)
{
    // The scene's own default start is wanted, so the 8 is ignored and -1 is kept instead.
    data.UpdatePosition(2, TeleportPlayerStartMethod::SceneDefault, 8);
    EXPECT_EQ(data.currentScene, 2);
    EXPECT_EQ(data.currentSceneName, "");
    EXPECT_EQ(data.tempPlayerStart, -1);

    // A scene given by name leaves the index at 2. With EnteredHere the ID itself is kept, even
    // when it is 0.
    data.UpdatePosition("Attic", TeleportPlayerStartMethod::EnteredHere, 8);
    EXPECT_EQ(data.currentScene, 2);
    EXPECT_EQ(data.tempPlayerStart, 8);
    data.UpdatePosition("Attic", TeleportPlayerStartMethod::EnteredHere, 0);
    EXPECT_EQ(data.previousSceneName, "");
    EXPECT_EQ(data.tempPlayerStart, 0);
}

TEST_F(PlayerDataTest, StandsOnAStartOfTheOpenScene)
{
    defaultStart->cameraOnStart = &AddCamera("View", 40);
    PlayerStart& door = Add<PlayerStart>("Door");
    door.Owner().AddComponent<ConstantID>().constantID = 9;
    door.GetTransform().SetPosition({1, 2, 3});

    const int openScene = engine::scenes.GetActive()->GetBuildIndex();
    data.UpdatePosition(openScene, TeleportPlayerStartMethod::EnteredHere, 9);
    EXPECT_EQ(data.PlayerPosition(), engine::Vector3(1, 2, 3));
    // Door has no camera of its own, so the default start's camera, ID 40, is used.
    EXPECT_EQ(data.gameCamera, 40);
    EXPECT_EQ(log.Lines().size(), 0);

    // No start has ID 10, so the failure is logged and the position taken from Door remains.
    data.UpdatePosition(openScene, TeleportPlayerStartMethod::EnteredHere, 10);
    EXPECT_TRUE(log.Contains("Cannot find PlayerStart with Constant ID = 10 for Player ID = 3 in the current scene."));
    EXPECT_EQ(data.PlayerPosition(), engine::Vector3(1, 2, 3));

    // Another player waited for the scene to open.
    PlayerData other;
    // Sets by hand what an update for a closed scene leaves behind. Resolving it finds Door, whose
    // z is 3, and sets the waiting ID back to 0.
    other.tempPlayerStart = 9;
    other.tempTeleportPlayerStartMethod = TeleportPlayerStartMethod::EnteredHere;
    other.UpdateFromTempPosition(nullptr);
    EXPECT_EQ(other.tempPlayerStart, 0);
    EXPECT_EQ(other.playerLocZ, 3);
}

TEST_F(PlayerDataTest, NamesACameraThatCantBeSaved)
{
    // The default start has no camera yet, so the message names the start. Once it has one without
    // a ConstantID, the message names the camera.
    data.UpdatePositionFromPlayerStart(defaultStart);
    EXPECT_TRUE(log.Contains("Cannot set Player ID = 3's active camera because PlayerStart Default has no Camera On "
                             "Start with a ConstantID component."));
    defaultStart->cameraOnStart = &AddCamera("View", 0);
    data.UpdatePositionFromPlayerStart(defaultStart);
    EXPECT_TRUE(log.Contains("Cannot set Player ID = 3's active camera because View has no ConstantID component."));
}

TEST(SaveFileTest, SortsTheNewestFirst)
{
    const auto written = [](int saveID, int seconds) { return SaveFile(saveID, 0, "", "", nullptr, "", seconds); };
    // The later save gets the smaller number, so sorting in ascending order puts the newest first.
    EXPECT_LT(written(1, 2000).updatedTime, written(2, 1000).updatedTime);
    EXPECT_EQ(written(0, 0).updatedTime, 0);
    using namespace std::chrono;
    // Seconds count from the start of 2015 in local time: 1000 seconds are 16 minutes and 40
    // seconds.
    EXPECT_EQ(written(1, 1000).GetUpdatedTime(), local_days(2015y / January / 1) + 16min + 40s);

    SaveFile file = written(1, 1);
    // SetLabel decodes the text and GetSafeLabel encodes it again.
    file.SetLabel("a*COLON*b");
    EXPECT_EQ(file.label, "a:b");
    EXPECT_EQ(file.GetSafeLabel(), "a*COLON*b");
    EXPECT_EQ(SaveLabels().GetTranslatableString(5), "Save");
}
