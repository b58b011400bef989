/*
 * Checks which scene, variables and settings EngineVersionHandler assigns to an object, when it
 * puts one under a folder object, and when it locks the system cursor. The functions are static
 * and get their context from the loaded scenes and from the managers registered with KickStarter.
 * Each test therefore arranges that shared state first and then asks.
 */
#include "kernel/EngineVersionHandler.h"
#include "engine/input/Input.h"
#include "interaction/cursor/CursorManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SubScene.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class EngineVersionHandlerTest : public FrameworkTest
{
};

TEST_F(EngineVersionHandlerTest, KnowsWhichObjectsBelongToTheActiveScene)
{
    engine::SceneObject& here = AddObject();
    engine::SceneObject& kept = AddObject();
    // This takes the object out of the active scene. The second argument then decides whether such
    // a survivor still counts, while null is refused even with true.
    engine::scenes.KeepAcrossLoads(kept);
    EXPECT_FALSE(EngineVersionHandler::ObjectIsInActiveScene(nullptr, true));
    EXPECT_TRUE(EngineVersionHandler::ObjectIsInActiveScene(&here, false));
    EXPECT_TRUE(EngineVersionHandler::ObjectIsInActiveScene(&kept, true));
    EXPECT_FALSE(EngineVersionHandler::ObjectIsInActiveScene(&kept, false));
}

TEST_F(EngineVersionHandlerTest, FindsTheVariablesAndSettingsOfAnObjectsOwnScene)
{
    ASSERT_TRUE(KickStarter::sceneChanger()->AddSubScene("Second"));
    RunFrame();
    SubScene* second = KickStarter::sceneChanger()->GetSubScene("Second");
    ASSERT_TRUE(second);
    engine::SceneObject& inSecond = AddObject();
    // The object starts in the main scene and is moved, so the lookups must go by where it is now.
    engine::scenes.Move(inSecond, *second->GetScene());

    EXPECT_EQ(EngineVersionHandler::GetLocalVariablesOfSceneObject(&AddObject()), KickStarter::localVariables());
    EXPECT_EQ(EngineVersionHandler::GetLocalVariablesOfSceneObject(&inSecond), second->LocalVariables());
    EXPECT_EQ(EngineVersionHandler::GetSceneSettingsOfSceneObject(&inSecond), second->SceneSettings());
    EXPECT_NE(second->LocalVariables(), KickStarter::localVariables());

    // The object still lies in the same scene, but without a registered sub-scene the lookup gives
    // null instead of falling back to the main scene's variables.
    KickStarter::sceneChanger()->UnregisterSubScene(second);
    EXPECT_FALSE(EngineVersionHandler::GetLocalVariablesOfSceneObject(&inSecond));
}

TEST_F(EngineVersionHandlerTest, PutsObjectsInFoldersOnly)
{
    engine::SceneObject& object = AddObject("Narrator");
    AddObject("Plain");
    AddObject("_Moved").transform.SetPosition({1, 0, 0});
    engine::scenes.KeepAcrossLoads(AddObject("_Elsewhere"));
    // Each name fails for its own reason: empty, no leading underscore, not at the origin, outside
    // the active scene, and not there at all.
    for (const char* name : {"", "Plain", "_Moved", "_Elsewhere", "_Missing"})
    {
        EXPECT_FALSE(EngineVersionHandler::PutInFolder(&object, name)) << name;
    }
    EXPECT_EQ(object.GetParent(), nullptr);

    engine::SceneObject& folder = AddObject("_Sounds");
    EXPECT_TRUE(EngineVersionHandler::PutInFolder(&object, "_Sounds"));
    EXPECT_EQ(object.GetParent(), &folder);
}

TEST_F(EngineVersionHandlerTest, LocksAnOwnCursorOnlyWhenAsked)
{
    auto& cursor = engine::resources.Create<CursorManager>();
    KickStarter::SetCursorManager(&cursor);
    // With this off, the first request to lock is ignored; the same request succeeds once the
    // cursor is rendered by hardware.
    cursor.lockSystemCursor = false;
    EngineVersionHandler::SetCursorLock(true);
    EXPECT_FALSE(EngineVersionHandler::CursorLock());

    cursor.cursorRendering = CursorRendering::Hardware;
    EngineVersionHandler::SetCursorLock(true);
    EXPECT_TRUE(EngineVersionHandler::CursorLock());
    EngineVersionHandler::SetCursorLock(false);
    EXPECT_FALSE(EngineVersionHandler::CursorLock());
}
