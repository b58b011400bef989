#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"

namespace Vel
{

class ActionsManager;
class CursorManager;
class InventoryManager;
class MenuManager;
class SceneManager;
class SettingsManager;
class SpeechManager;
class VariablesManager;

/// Managers that a scene uses in place of the project's; those left out stay the project's.
class ManagerPackage : public engine::Asset
{
    REFLECT(ManagerPackage, engine::Asset, actionsManager, sceneManager, settingsManager, inventoryManager,
            variablesManager, speechManager, cursorManager, menuManager)

public:
    engine::Ref<ActionsManager> actionsManager;
    engine::Ref<SceneManager> sceneManager;
    engine::Ref<SettingsManager> settingsManager;
    engine::Ref<InventoryManager> inventoryManager;
    engine::Ref<VariablesManager> variablesManager;
    engine::Ref<SpeechManager> speechManager;
    engine::Ref<CursorManager> cursorManager;
    engine::Ref<MenuManager> menuManager;

    bool IsFullyAssigned() const;
    /// Makes them the project's.
    void AssignManagers();
};

} // namespace Vel
