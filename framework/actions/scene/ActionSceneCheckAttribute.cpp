/*
 * Looks up one scene attribute by its ID, in the scene settings fixed when the step gets its
 * parent list, and leaves the comparing and the choice of output to ValueCheck.
 */
#include "actions/scene/ActionSceneCheckAttribute.h"
#include "engine/reflect/Register.h"
#include "inventory/InvVar.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "scripting/LocalVariables.h"

REGISTER_TYPE(Vel::ActionSceneCheckAttribute)

namespace Vel
{

void ActionSceneCheckAttribute::AssignParentList(ActionList* list)
{
    // Filled only when empty, so settings assigned beforehand win over those of the current scene.
    if (!sceneSettings) sceneSettings = KickStarter::sceneSettings();
    ValueCheck::AssignParentList(list);
}

int ActionSceneCheckAttribute::GetNextOutputIndex()
{
    // An ID of -1 gives no output silently; any other ID that isn't found gives none either, but
    // warns.
    if (attributeID == -1) return -1;
    if (sceneSettings && sceneSettings->GetAttribute(attributeID)) return ValueCheck::GetNextOutputIndex();

    LogWarning("Cannot find the scene attribute with an ID of " + std::to_string(attributeID));
    return -1;
}

bool ActionSceneCheckAttribute::CheckCondition()
{
    const InvVar* attribute = sceneSettings ? sceneSettings->GetAttribute(attributeID) : nullptr;
    if (!attribute) LogWarning("Cannot check state of attribute since it cannot be found!");
    // A missing attribute makes the check fail whatever the condition is, as Compare is then never
    // reached.
    return attribute && Compare(*attribute, nullptr, KickStarter::localVariables());
}

} // namespace Vel
