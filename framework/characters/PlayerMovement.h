#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include <functional>
#include <vector>

namespace engine
{
class SceneObject;
}

namespace Vel
{

class Player;
enum class MovementMethod;

/// Moves the active player as the input asks, by the project's movement method.
///
/// Screen positions are in pixels from the lower left.
class PlayerMovement : public engine::Component
{
    REFLECT(PlayerMovement, engine::Component)

public:
    /// Once a frame, in gameplay.
    void UpdatePlayerMovement();
    /// The player can't ask for a movement any more. Whoever is on a way of their own goes on.
    void EndControl();

    /// Where a click leads; zero when it leads nowhere. On the ground, or on whatever can be clicked.
    engine::Vector3 ClickPoint(engine::Vector2 screenPosition, bool onNavMesh) const;

    /// How near to a destination the player counts as there.
    float DestinationThreshold() const;
    void SetDestinationThreshold(float value) { destinationThresholdOverride = value; }
    /// What marks the place that was clicked; may be none.
    engine::SceneObject* ClickTemplateInstance() const { return clickTemplateInstance; }

    virtual bool EngineUIBlocksClick() const;

    /// By its own input, rather than by a place to go to.
    static bool IsLedDirectly(MovementMethod method);

protected:
    void OnStarted() override;
    void OnDisabled() override { EndControl(); }

private:
    engine::LayerMask pointClickLayerMask = engine::allLayers;
    engine::Ref<engine::SceneObject> clickTemplateInstance;
    float destinationThresholdOverride = -1;
    bool doubleClickRan = false;              ///< a double click has made the player run
    float moveStraightToCursorUpdateTime = 0; ///< until a held walk may look for another way
    float moveStraightToCursorHoldTime = 0;   ///< until a press is no tap
    bool movingFromHold = false;
    engine::Ref<Player> ledPlayer; ///< whom the input moves
    bool isAsked = false;          ///< for that, in this frame
    engine::Vector2 lastFrameMoveKeys;
    engine::Vector3 cameraAlignedInput; ///< in the world

    // --- PlayerMovement.cpp ---

    void FollowInput(Player& player);
    void Lead(Player& player);
    void Walk(Player& player, bool run);
    void KeepLeading();
    void UpdateTimers();
    static bool IsHeldByInteractionMenu();
    /// Whether there was one, on neither a menu nor a hotspot.
    static bool HandleClickElsewhere();
    static bool IsClickOnSomething();
    void MoveByMethod(Player& player);
    void MoveByFirstPerson(Player& player);

    void PointClickControl(Player& player);
    /// Whether the order was for the ground, even if there was nothing to do.
    bool ProcessHit(const engine::Vector3& point, const engine::SceneObject* object, bool run);
    static std::vector<engine::Vector3> FindWay(const Player& player, const engine::Vector3& point);
    void MoveAlongPoints(Player& player, std::vector<engine::Vector3> points, bool run);
    void ShowClick(const engine::Vector3& hitPoint, const std::vector<engine::Vector3>& way);
    static bool ApplyRunLock(const Player& player, bool run);

    // --- PlayerMovementSearch.cpp ---

    void ProcessClick(engine::Vector2 screenPosition, bool run);
    bool IsNearestGroundMeant() const;
    void ProcessNearestGround(engine::Vector2 screenPosition, bool run);
    bool SearchAlong(engine::Vector2 screenPosition, engine::Vector2 direction, bool run);
    bool TestRay(engine::Vector2 screenPosition, bool run);
    engine::Vector3 StraightToCursorPoint() const;
    /// Tries places around it, further and further away, until one will do.
    static bool SearchAround(engine::Vector2 screenPosition, bool alsoDown,
                             const std::function<bool(engine::Vector2 place)>& tryPlace);
    static engine::Vector2 ToScenePoint(engine::Vector2 screenPosition);

    // --- PlayerMovementDrag.cpp ---

    void StraightToCursorControl(Player& player);
    void WalkStraightToTap(Player& player);
    void FollowCursor(Player& player);
    void EndHeldWalk(Player& player, bool endPath);
    /// Of length 1, or none while the player isn't dragged far enough.
    engine::Vector2 GetDragDirection(Player& player, engine::Vector2 moveKeys) const;
    void DragPlayer(Player& player, bool doRotation, engine::Vector2 moveKeys);
    bool IsDragged(Player& player) const;
    void TwoTouchDrag(Player& player, engine::Vector2 moveKeys);
    void DragPlayerLook(Player& player);

    // --- PlayerMovementDirect.cpp ---

    void DirectControl(Player& player, bool isFirstPerson, engine::Vector2 moveKeys);
    void MoveRelativeToCamera(Player& player, bool isFirstPerson, engine::Vector2 moveKeys);
    void MoveLikeTank(Player& player, bool isFirstPerson, engine::Vector2 moveKeys);
    void PathLockedControl(Player& player, engine::Vector2 moveKeys);
    void FirstPersonControl(Player& player);
    engine::Vector3 GetWorldInput(const Player& player, bool isFirstPerson, engine::Vector2 moveKeys) const;
    void SetMoveDirection(Player& player, engine::Vector2 moveKeys);
};

} // namespace Vel
