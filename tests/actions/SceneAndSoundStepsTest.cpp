#include "actions/scene/ActionScene.h"
#include "actions/sound/ActionSoundShot.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "kernel/SceneChanger.h"
#include "tests/scripting/ScriptTest.h"
#include "tests/support/WriteSound.h"

using namespace Vel;

using SceneAndSoundStepsTest = ScriptTest;

TEST_F(SceneAndSoundStepsTest, SwitchesToASceneByNameOrNumber)
{
    AddList({ActionScene::CreateNew_Switch(""), Step("never")}).Interact();
    Run(0.1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Empty");

    AddList({ActionScene::CreateNew_Switch("Second"), Step("never")}).Interact();
    Run(0.1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");

    // Names, where the settings ask for them, lead to the same scenes.
    settings->referenceScenesInSave = ChooseSceneBy::Name;
    AddList({ActionScene::CreateNew_Switch(2), Step("never")}).Interact();
    Run(0.1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Third");
    EXPECT_EQ(TakeLog(), Log());

    // To load one for later is no way out.
    AddList({ActionScene::CreateNew_PreloadOnly("Empty"), Step("goes on")}).Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"goes on"}));
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Third");
}

TEST_F(SceneAndSoundStepsTest, PlaysASoundOnceAndWaitsForItsLength)
{
    WriteSound(folder.path / "game/ring.wav", std::vector<float>(22050, 0.5f));
    OpenProject();
    auto* clip = engine::resources.Load<engine::AudioClip>("ring");
    ASSERT_TRUE(clip);

    AddList({ActionSoundShot::CreateNew(clip, nullptr, true), Step("over")}).Interact();
    EXPECT_EQ(engine::scenes.FindAll<engine::AudioSource>().size(), 1);
    Run(0.4);
    EXPECT_EQ(TakeLog(), Log());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"over"}));

    // On a source of the scene's, which keeps its own clip; silenced when the script is skipped.
    auto& source = Add<engine::AudioSource>();
    const auto shot = ActionSoundShot::CreateNew(clip);
    shot->audioSource = &source;
    AddList({shot}, "Ring").Interact();
    EXPECT_TRUE(source.IsPlaying());
    EXPECT_FALSE(source.GetClip());
}
