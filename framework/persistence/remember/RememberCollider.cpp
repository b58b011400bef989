#include "persistence/remember/RememberCollider.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Collider.h"

REGISTER_TYPE(Vel::ColliderData)
REGISTER_TYPE(Vel::RememberCollider)

namespace Vel
{

void RememberCollider::OnInitialiseScene()
{
    if (auto* collider = GetComponent<engine::Collider>()) collider->SetEnabled(startState == Vel_OnOff::On);
}

bool RememberCollider::Fill(ColliderData& data)
{
    const auto* collider = GetComponent<engine::Collider>();
    data.isOn = collider && collider->IsEnabled();
    return true;
}

void RememberCollider::Apply(const ColliderData& data)
{
    if (auto* collider = GetComponent<engine::Collider>()) collider->SetEnabled(data.isOn);
}

} // namespace Vel
