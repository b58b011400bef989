/*
 * Tells whether a package names all eight managers, and copies those it names into the project's
 * References. AssignManagers changes the References object in memory and logs how many it
 * replaced.
 */
#include "kernel/ManagerPackage.h"
#include "engine/reflect/Register.h"
#include "interaction/cursor/CursorManager.h"
#include "inventory/InventoryManager.h"
#include "kernel/References.h"
#include "kernel/Resource.h"
#include "kernel/SceneManager.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/MenuManager.h"
#include "scripting/ActionsManager.h"
#include "scripting/VariablesManager.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::ManagerPackage)

namespace Vel
{

// One empty field is enough for false. AssignManagers doesn't ask for this and also takes a partly
// filled package.
bool ManagerPackage::IsFullyAssigned() const
{
    return actionsManager && sceneManager && settingsManager && inventoryManager && variablesManager && speechManager &&
           cursorManager && menuManager;
}

void ManagerPackage::AssignManagers()
{
    References* references = Resource::References();
    if (!references)
    {
        VelDebug::LogError("Can't assign managers - no References file found in Resources folder.");
        return;
    }

    int count = 0;
    // An empty field leaves the project's manager as it was and isn't counted, so a package with
    // three managers replaces just those three.
    const auto assign = [&count](auto& target, const auto& manager)
    {
        if (!manager) return;
        target = manager;
        count++;
    };
    assign(references->sceneManager, sceneManager);
    assign(references->settingsManager, settingsManager);
    assign(references->actionsManager, actionsManager);
    assign(references->variablesManager, variablesManager);
    assign(references->inventoryManager, inventoryManager);
    assign(references->speechManager, speechManager);
    assign(references->cursorManager, cursorManager);
    assign(references->menuManager, menuManager);

    // Leaves early when nothing was copied; a call that yields void may be returned from a void
    // method.
    if (count == 0) return VelDebug::Log(name + " No Mangers assigned.", this);
    VelDebug::Log(name + " - (" + std::to_string(count) + (count == 1 ? ") Manager assigned." : ") Managers assigned."),
                  this);
}

} // namespace Vel
