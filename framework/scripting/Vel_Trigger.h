#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "scripting/ActionList.h"
#include "scripting/TriggerChoices.h"
#include <algorithm>
#include <string>
#include <vector>

namespace Vel
{

class Player;
enum class LoadingGame;

/// A script that runs when something enters, stays in or leaves the object's collider.
class Vel_Trigger : public ActionList
{
    REFLECT(Vel_Trigger, ActionList, detects, obToDetect, detectComponent, triggerType, cancelInteractions,
            triggerReacts, detectionMethod, detectsPlayer, detectsAllPlayers, obsToDetect, canInterruptSelf,
            sceneObjectParameterID)
    REFLECT_OPERATIONS(TurnOn, TurnOff)

public:
    TriggerDetects detects = TriggerDetects::Player;
    engine::Ref<engine::SceneObject> obToDetect;
    std::string detectComponent;     ///< names of components, or tags, with ";" between them
    int triggerType = 0;             ///< 0 on entering, 1 all the time while inside, 2 on leaving
    bool cancelInteractions = false; ///< the player stops walking to a hotspot
    TriggerReacts triggerReacts = TriggerReacts::OnlyDuringGameplay;
    TriggerDetectionMethod detectionMethod = TriggerDetectionMethod::RigidbodyCollision;

    // Whose position counts
    bool detectsPlayer = true;
    bool detectsAllPlayers = false; ///< rather than only the active one
    std::vector<engine::Ref<engine::SceneObject>> obsToDetect;

    bool canInterruptSelf = true;    ///< starts over when it fires again
    int sceneObjectParameterID = -1; ///< the asset's parameter that takes the detected object; -1 for none

    using ActionList::Interact;
    void Interact() override { Interact(nullptr); }
    /// With the object that was detected; none for a trigger that fires by itself.
    void Interact(engine::SceneObject* collisionOb);

    // The collider is what a trigger is switched by.

    void TurnOn();
    void TurnOff();
    bool IsOn() const;

    /// Its position counts from the next time on that the trigger is turned on.
    void AddObjectToDetect(engine::SceneObject* object);
    void RemoveObjectToDetect(engine::SceneObject* object);
    /// Whether the object may fire the trigger now.
    bool IsObjectCorrect(const engine::SceneObject* obToCheck) const;
    bool CheckForPoint(const engine::Vector3& position) const;

    /// Once a frame.
    void _Update();

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnPhysicsStep() override { stepsToSettle = std::max(stepsToSettle - 1, 0); }
    void OnTriggerEntered(engine::Collider& other) override { OnContact(0, other); }
    void OnTriggerStayed(engine::Collider& other) override { OnContact(1, other); }
    void OnTriggerLeft(engine::Collider& other) override { OnContact(2, other); }

private:
    static constexpr int activePlayer = -1;
    static constexpr int noPlayer = -2;

    /// An object whose position is watched.
    struct PositionDetectObject
    {
        engine::Ref<engine::SceneObject> obToDetect;
        int playerID = noPlayer;
        bool lastFrameWithin = false;
    };

    engine::Ref<engine::Collider> collider;
    std::vector<PositionDetectObject> positionDetectObjects;
    int stepsToSettle = 0; ///< after a load, until contacts are news

    void InitTrigger();
    void FindPositionDetectObjects();
    void SetCollider(bool isOn);
    bool IsFiredBy(PositionDetectObject& watched) const;
    bool CanReact() const;
    bool Detects(const engine::SceneObject& object) const;
    void PassToParameter(engine::SceneObject* object);
    void OnContact(int contactType, engine::Collider& other);
    void OnPlayerSpawn(Player* player);
    void OnPlayerRemove(Player* player);
    void OnAfterChangeScene(LoadingGame loadingGame);
};

} // namespace Vel
