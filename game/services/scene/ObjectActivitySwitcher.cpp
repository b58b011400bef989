/*
 * Copies the list of its object's direct children, then sets each one active or inactive.
 */
#include "game/services/scene/ObjectActivitySwitcher.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(ObjectActivitySwitcher)

void ObjectActivitySwitcher::ActiveSwitch(bool isActive)
{
    engine::LogInfo(isActive ? "Hotspots - True" : "Hotspots - False");

    // What wakes up may move them.
    std::vector<engine::Ref<engine::SceneObject>> children;
    for (const auto& child : Owner().GetChildren())
        children.push_back(child.get());
    for (engine::SceneObject* child : children)
    {
        // A child may be gone by now if switching an earlier one destroyed it, hence the check.
        if (child) child->SetActive(isActive);
    }
}
