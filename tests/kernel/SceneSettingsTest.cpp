/*
 * Checks how a scene's own settings work together with those of the project: the camera
 * perspective, the navigation engine and the default sound, and how a package of managers is
 * written into References. The fixture registers both kinds of settings with KickStarter, which is
 * how the static functions of SceneSettings can answer without an argument. Tests change fields on
 * these objects and then ask, since answers follow the current values.
 */
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/ManagerPackage.h"
#include "kernel/NavigationManager.h"
#include "kernel/References.h"
#include "kernel/Resource.h"
#include "kernel/SceneManager.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "navigation/NavigationEngine.h"
#include "sound/Sound.h"
#include "tests/support/SceneTest.h"
#include "tests/support/WriteSound.h"

using namespace Vel;

// Adds no behaviour. It is registered below so that NavigationManager can create it from the class
// name given as text in the scene settings.
class TestNavigation : public NavigationEngine
{
    REFLECT(TestNavigation, NavigationEngine)
};
REGISTER_TYPE(TestNavigation)

class SceneSettingsTest : public SceneTest
{
protected:
    engine::Ref<SettingsManager> project;
    engine::Ref<SceneSettings> scene;

    // Makes and registers new settings on every call. The sound test relies on this when it calls
    // the function again after Start.
    void SetUp() override
    {
        SceneTest::SetUp();
        project = &engine::resources.Create<SettingsManager>();
        KickStarter::SetSettingsManager(project);
        scene = &Add<SceneSettings>();
        KickStarter::SetGameEngine(&scene->Owner());
    }
};

TEST_F(SceneSettingsTest, ASceneMayBeSeenInAnotherWayThanTheProject)
{
    struct Case
    {
        CameraPerspective perspective;
        MovingTurning movingTurning;
        bool isEngine2D;
        bool isTopDown;
        bool isInScreenSpace;
        bool differs;
    };
    // The project is 2D. Engine2D counts only in a 2D scene, so the last row answers false to all
    // three questions, and in 2D it also acts in screen space. The first row does not differ
    // although the override is on, because its values match the project's.
    const Case cases[] = {
        {CameraPerspective::TwoD, MovingTurning::Engine2D, true, false, true, false},
        {CameraPerspective::TwoD, MovingTurning::TopDown, false, true, false, true},
        {CameraPerspective::TwoD, MovingTurning::ScreenSpace, false, false, true, true},
        {CameraPerspective::TwoD, MovingTurning::WorldSpace, false, false, false, true},
        {CameraPerspective::ThreeD, MovingTurning::Engine2D, false, false, false, true},
    };
    project->cameraPerspective = CameraPerspective::TwoD;
    scene->overrideCameraPerspective = true;
    for (const Case& test : cases)
    {
        SCOPED_TRACE(&test - cases);
        scene->cameraPerspective = test.perspective;
        scene->movingTurning = test.movingTurning;
        EXPECT_EQ(SceneSettings::IsEngine2D(), test.isEngine2D);
        EXPECT_EQ(SceneSettings::IsTopDown(), test.isTopDown);
        EXPECT_EQ(SceneSettings::ActInScreenSpace(), test.isInScreenSpace);
        EXPECT_EQ(SceneSettings::CameraPerspective(), test.perspective);
        EXPECT_EQ(scene->OverridesCameraPerspective(), test.differs);
    }

    // The scene still holds ThreeD from the last row, so a true answer can only come from the
    // project.
    scene->overrideCameraPerspective = false;
    EXPECT_TRUE(SceneSettings::IsEngine2D());
}

TEST_F(SceneSettingsTest, NavigationKeepsItsEngineWhileTheMethodStays)
{
    auto& navigation = scene->Owner().AddComponent<NavigationManager>();
    scene->navigationMethod = Vel_NavigationMethod::Custom;
    engine::LogCapture log;
    navigation.ResetEngine();
    EXPECT_TRUE(log.Contains("a custom script must be assigned"));
    EXPECT_FALSE(navigation.navigationEngine);

    scene->customNavigationClass = "TestNavigation";
    navigation.ResetEngine();
    const NavigationEngine* first = navigation.navigationEngine;
    EXPECT_TRUE(first);
    // Despite its name, a reset keeps the engine as long as method and class stay the same.
    // OnAwake replaces it even then.
    navigation.ResetEngine();
    EXPECT_EQ(navigation.navigationEngine, first);
    navigation.OnAwake(nullptr);
    EXPECT_NE(navigation.navigationEngine, first);
}

TEST_F(SceneSettingsTest, APackageReplacesOnlyTheManagersThatItHas)
{
    auto& package = engine::resources.Create<ManagerPackage>("Night");
    // The managers are assigned to the References resource, so without one there is nothing to
    // write to and a message is all that happens.
    engine::LogCapture log;
    package.AssignManagers();
    EXPECT_TRUE(log.Contains("no References file found"));

    auto& references = engine::resources.Create<References>();
    // Filled beforehand to show that an empty slot in the package leaves the existing manager in
    // place instead of clearing it.
    references.settingsManager = project;
    package.AssignManagers();
    EXPECT_TRUE(log.Contains("Night No Mangers assigned."));

    package.sceneManager = &engine::resources.Create<SceneManager>();
    package.AssignManagers();
    EXPECT_TRUE(log.Contains("Night - (1) Manager assigned."));
    EXPECT_EQ(references.sceneManager, package.sceneManager);
    EXPECT_EQ(references.settingsManager, project);
    EXPECT_FALSE(package.IsFullyAssigned());
}

TEST_F(SceneSettingsTest, TheDefaultSoundPlaysWhatItIsGiven)
{
    WriteSound(folder.path / "game/Click.wav", std::vector<float>(44100));
    WriteSound(folder.path / "game/Wind.wav", std::vector<float>(44100));
    Start();
    // Repeated so that scene and project refer to settings made after Start.
    SetUp();
    KickStarter::SetPersistentEngine();
    auto* click = engine::resources.Load<engine::AudioClip>("Click");
    auto* wind = engine::resources.Load<engine::AudioClip>("Wind");

    engine::LogCapture log;
    scene->PlayDefaultSound(click, false, false);
    EXPECT_TRUE(log.Contains("Cannot play audio 'Click' since no Default Sound is defined"));

    auto& source = Add<engine::AudioSource>();
    scene->defaultSound = &source.Owner().AddComponent<Sound>();
    scene->PlayDefaultSound(wind, true, false);
    EXPECT_EQ(source.GetClip(), wind);
    EXPECT_TRUE(source.loop);
    // Without looping, the clip is played as an effect, so the source keeps Wind as its own clip.
    scene->PlayDefaultSound(click, false, false);
    EXPECT_EQ(source.GetClip(), wind) << "a one-off effect plays over the clip";

    // With true as the third argument, asking for the clip that is already set does not start it
    // over, and the position stays at 1000. Another clip, such as Click below, still replaces it.
    source.SetSamplePosition(1000);
    scene->PlayDefaultSound(wind, false, true);
    EXPECT_EQ(source.GetSamplePosition(), 1000);
    scene->PlayDefaultSound(click, false, true);
    EXPECT_EQ(source.GetClip(), click);

    // A sound assigned later must be used by the next call; keeping hold of the former source
    // would play Wind in the wrong place.
    auto& other = Add<engine::AudioSource>();
    scene->defaultSound = &other.Owner().AddComponent<Sound>();
    scene->PlayDefaultSound(wind, true, false);
    EXPECT_EQ(other.GetClip(), wind) << "the scene's sound was replaced";
}
