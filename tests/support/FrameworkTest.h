#pragma once
#include "interaction/cursor/CursorManager.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "kernel/References.h"
#include "kernel/Resource.h"
#include "kernel/SceneManager.h"
#include "kernel/SettingsManager.h"
#include "menus/MenuManager.h"
#include "scripting/ActionsManager.h"
#include "scripting/VariablesManager.h"
#include "speech/SpeechManager.h"
#include "tests/support/SceneTest.h"

namespace Vel
{
class InvInstance;
class InvItem;
class Player;
} // namespace Vel

/// A running game of the framework. Its managers are as if newly made, and each of its scenes ("Empty", which is open,
/// "Second" and "Third") has an engine object and a main camera. There is no player until the test adds one. Whatever
/// listens to the framework's events is forgotten after the test.
class FrameworkTest : public SceneTest
{
protected:
    engine::Ref<Vel::SettingsManager> settings;

    FrameworkTest()
    {
        WriteFile("Black.svg",
                  R"(<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"><rect width="1" height="1"/></svg>)");
        for (const char* name : {"Empty", "Second", "Third"})
            WriteScene(name);
        OpenProject();
    }
    ~FrameworkTest() override;

    /// Again, when the test has changed the game's files. `Start` before it makes that a new program.
    void OpenProject()
    {
        engine::resources.Open(folder.path / "game");

        auto& references = engine::resources.Create<Vel::References>("References");
        references.sceneManager = &engine::resources.Create<Vel::SceneManager>();
        references.settingsManager = settings = &engine::resources.Create<Vel::SettingsManager>();
        references.actionsManager = &engine::resources.Create<Vel::ActionsManager>();
        references.variablesManager = &engine::resources.Create<Vel::VariablesManager>();
        references.inventoryManager = &engine::resources.Create<Vel::InventoryManager>();
        references.speechManager = &engine::resources.Create<Vel::SpeechManager>();
        references.cursorManager = &engine::resources.Create<Vel::CursorManager>();
        references.menuManager = &engine::resources.Create<Vel::MenuManager>();
        Vel::Resource::SetReferences(&references);

        settings->spawnPersistentEngineTemplate = false;
        settings->blackOutWhenInitialising = false;
        settings->movementMethod = Vel::MovementMethod::None;
        OpenScene("Empty");
    }

    /// With more objects than the usual ones, and with fields of its `SceneSettings`, as designer data.
    void WriteScene(const std::string& name, const std::string& moreObjects = {}, const std::string& fields = {}) const
    {
        WriteFile("scenes/" + name + ".json", R"({"objects": [
            {"name": "GameEngine", "components": [
                {"type": "KickStarter"}, {"type": "MultiSceneChecker"}, {"type": "MenuSystem"}, {"type": "Dialog"},
                {"type": "PlayerInput"}, {"type": "PlayerInteraction"}, {"type": "PlayerMovement"},
                {"type": "PlayerCursor"}, {"type": "PlayerQTE"}, {"type": "SceneSettings")" +
                                                  (fields.empty() ? "" : ", " + fields) + R"(},
                {"type": "NavigationManager"}, {"type": "ActionListManager"}, {"type": "LocalVariables"},
                {"type": "MenuPreview"}, {"type": "EventManager"}]},
            {"name": "MainCamera", "tag": "MainCamera", "components": [{"type": "Camera"},
                {"type": "AudioListener"}, {"type": "MainCamera", "fadeTexture": "Black"}]})" +
                                                  (moreObjects.empty() ? "" : ", " + moreObjects) + "]}");
    }

    /// Without asking the framework, as when the game starts there. The scene has begun afterwards.
    void OpenScene(const std::string& name)
    {
        ASSERT_TRUE(engine::scenes.Load(name));
        RunFrame();
    }

    /// The game's player from now on, who can walk.
    static Vel::Player& AddPlayer(engine::Vector2 position = {}, std::string name = "Player");

    /// To what the game knows; the label is "Item" and the ID unless the test gives one.
    static Vel::InvItem& AddItem(int id, std::string label = {});

    /// A text that the game knows, with one translation for each language after the first.
    static Vel::SpeechLine& AddLine(int id, std::string text, std::vector<std::string> translations = {},
                                    Vel::Vel_TextType type = Vel::Vel_TextType::Speech);

    /// Gives such items to the player.
    static std::shared_ptr<Vel::InvInstance> Carry(int itemID, int count = 1);
};
