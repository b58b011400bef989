/*
 * Saves the holes of a navigation mesh as the constant IDs of their objects and rebuilds the list
 * from those IDs on load.
 */
#include "persistence/remember/RememberNavMesh2D.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/PolygonCollider.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationMesh.h"

REGISTER_TYPE(Vel::NavMesh2DData)
REGISTER_TYPE(Vel::RememberNavMesh2D)

namespace Vel
{

bool RememberNavMesh2D::Fill(NavMesh2DData& data)
{
    const auto* navMesh = GetComponent<NavigationMesh>();
    if (!navMesh) return true;

    std::vector<int> numbers;
    for (const engine::PolygonCollider* hole : navMesh->polygonColliderHoles)
    {
        if (!hole) continue;
        // An ID of 0 means that the object has none. Such a hole couldn't be found again, so it is
        // left out with a warning.
        if (const int number = Serializer::GetConstantID(&hole->Owner(), false)) numbers.push_back(number);
        else
        {
            VelDebug::LogWarning("Cannot save " + navMesh->GetName() + "'s holes because " + hole->GetName() +
                                     " has no Constant ID!",
                                 this);
        }
    }
    data._linkedIDs = ArrayToString(numbers);
    return true;
}

void RememberNavMesh2D::Apply(const NavMesh2DData& data)
{
    auto* navMesh = GetComponent<NavigationMesh>();
    if (!navMesh) return;

    // The recorded holes replace the present ones instead of joining them.
    navMesh->polygonColliderHoles.clear();
    for (const int number : StringToIntArray(data._linkedIDs))
        navMesh->polygonColliderHoles.emplace_back(ConstantID::GetComponent<engine::PolygonCollider>(number));
    // An ID whose object isn't found leaves a null entry, which has to go before the holes are
    // reset from the list.
    std::erase(navMesh->polygonColliderHoles, nullptr);
    navMesh->ResetHoles();
}

} // namespace Vel
