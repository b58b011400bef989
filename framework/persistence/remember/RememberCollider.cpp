/*
 * Switches the object's collider on or off, first from startState when the scene is initialised
 * and later from a loaded record. All three methods pick the collider through the same lookup, so
 * what is recorded is also what is restored.
 */
#include "persistence/remember/RememberCollider.h"
#include "engine/bodies/Collider3D.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Collider.h"

REGISTER_TYPE(Vel::ColliderData)
REGISTER_TYPE(Vel::RememberCollider)

namespace Vel
{

/// A solid one goes before a flat one.
static engine::Collider* FindRecordedCollider(const engine::SceneObject& object)
{
    engine::Collider* solid = object.GetComponent<engine::Collider3D>();
    return solid ? solid : object.GetComponent<engine::Collider>();
}

void RememberCollider::OnInitialiseScene()
{
    if (auto* collider = FindRecordedCollider(Owner())) collider->SetEnabled(startState == Vel_OnOff::On);
}

bool RememberCollider::Fill(ColliderData& data)
{
    const auto* collider = FindRecordedCollider(Owner());
    // An object without a collider still gets a record, with isOn false.
    data.isOn = collider && collider->IsEnabled();
    return true;
}

void RememberCollider::Apply(const ColliderData& data)
{
    if (auto* collider = FindRecordedCollider(Owner())) collider->SetEnabled(data.isOn);
}

} // namespace Vel
