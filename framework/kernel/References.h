/*
 * Declares the asset that ties the project's managers together, for Resource::References() to
 * find.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"

namespace Vel
{

// Forward declarations are enough for the Refs below and spare includers the managers' headers.
class ActionsManager;
class CursorManager;
class InventoryManager;
class MenuManager;
class SceneManager;
class SettingsManager;
class SpeechManager;
class VariablesManager;

/// The project's eight managers. There is one such asset in a game, named "References".
class References : public engine::Asset
{
    REFLECT(References, engine::Asset, actionsManager, sceneManager, settingsManager, inventoryManager,
            variablesManager, speechManager, cursorManager, menuManager, viewingMenuManager)

public:
    engine::Ref<ActionsManager> actionsManager;
    engine::Ref<SceneManager> sceneManager;
    engine::Ref<SettingsManager> settingsManager;
    engine::Ref<InventoryManager> inventoryManager;
    engine::Ref<VariablesManager> variablesManager;
    engine::Ref<SpeechManager> speechManager;
    engine::Ref<CursorManager> cursorManager;
    engine::Ref<MenuManager> menuManager;
    // A plain flag, reflected along with the managers, so a walk over the fields meets something
    // other than a Ref.
    bool viewingMenuManager = false;
};

} // namespace Vel
