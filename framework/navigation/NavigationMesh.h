#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/EnumNames.h"
#include "navigation/NavMeshBase.h"
#include <vector>

namespace engine
{
class Collider2D;
class PolygonCollider;
} // namespace engine

namespace Vel
{

/// Which other characters are walked around.
enum class CharacterEvasion
{
    None,
    OnlyStationaryCharacters,
    AllCharacters
};
ENUM_NAMES(CharacterEvasion, None, OnlyStationaryCharacters, AllCharacters)

/// How many corners the place of such a character has.
enum class CharacterEvasionPoints
{
    Four,
    Eight,
    Sixteen
};
ENUM_NAMES(CharacterEvasionPoints, Four, Eight, Sixteen)

enum class CharacterEvasionMethod
{
    Carve, ///< their places are no part of the ground
    Push   ///< who meets them is pushed aside
};
ENUM_NAMES(CharacterEvasionMethod, Carve, Push)

/// A walkable area of a scene: the ground that its colliders cover. In 2D scenes holes can be cut out of it.
class NavigationMesh : public NavMeshBase
{
    REFLECT(NavigationMesh, NavMeshBase, polygonColliderHoles, characterEvasion, characterEvasionPoints,
            characterEvasionYScale, accuracy, characterEvasionMethod, upDirection)
    REFLECT_OPERATIONS(TurnOn, TurnOff)

public:
    std::vector<engine::Ref<engine::PolygonCollider>> polygonColliderHoles;
    CharacterEvasion characterEvasion = CharacterEvasion::OnlyStationaryCharacters;
    CharacterEvasionPoints characterEvasionPoints = CharacterEvasionPoints::Four;
    float characterEvasionYScale = 1; ///< flattens the places of characters, as the scene is foreshortened
    float accuracy = 1;
    CharacterEvasionMethod characterEvasionMethod = CharacterEvasionMethod::Carve;
    engine::Vector3 upDirection = engine::Vector3::Up;

    /// Makes it the ground that characters walk on.
    void TurnOn();
    void TurnOff();

    void AddHole(engine::PolygonCollider* newHole);
    void RemoveHole(engine::PolygonCollider* oldHole);
    void ResetHoles();

    const std::vector<engine::Ref<engine::Collider2D>>& Collider2Ds();
    const std::vector<engine::Ref<engine::PolygonCollider>>& PolygonCollider2Ds();
    /// How many paths the designers gave the polygon of this index; those after them are holes.
    std::size_t OriginalPathCount(std::size_t polygon = 0);

    // For the navigation engines

    /// Takes the polygon back to what the designers drew, and cuts the holes out of it if so asked.
    void CutHoles(std::size_t polygon, bool withHoles);
    /// What it has then with the holes, where they are now.
    std::vector<std::vector<engine::Vector2>> GetCutPaths(std::size_t polygon);
    /// Where clicks find it. Its shape is solid or flat.
    void PutOnNavMeshLayer(bool isSolid = false);
    /// In a 2D scene.
    bool IsOnFloor(engine::Vector2 point);

private:
    std::vector<engine::Ref<engine::Collider2D>> colliders;
    std::vector<engine::Ref<engine::PolygonCollider>> polygons;
    std::vector<std::size_t> originalPathCounts;
};

} // namespace Vel
