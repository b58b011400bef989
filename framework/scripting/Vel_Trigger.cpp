/*
 * Runs an action list when something enters, stays in or leaves a collider. Contacts that the
 * engine reports go through OnContact, while watched positions are compared with the collider in
 * _Update; detectionMethod lets only one of the two act. Both ask IsObjectCorrect whether the
 * object counts and the game's state permits it, then call Interact. The collider's enabled flag
 * is the switch, so InitTrigger has to find the collider before IsOn or CheckForPoint can be true.
 */
#include "scripting/Vel_Trigger.h"
#include "characters/Player.h"
#include "engine/bodies/Collider3D.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/Collider2D.h"
#include "events/EventManager.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAsset.h"

REGISTER_TYPE(Vel::Vel_Trigger)

namespace Vel
{

// --- Set-up ---

void Vel_Trigger::OnEnabled()
{
    // Comes before the listeners, so that OnPlayerSpawn and OnPlayerRemove find a watched list
    // that is already built.
    InitTrigger();
    Listen(EventManager::OnPlayerSpawn, &Vel_Trigger::OnPlayerSpawn);
    Listen(EventManager::OnPlayerRemove, &Vel_Trigger::OnPlayerRemove);
    Listen(EventManager::OnAfterChangeScene, &Vel_Trigger::OnAfterChangeScene);
}

void Vel_Trigger::OnStarted()
{
    // A second try, for a state handler that was still null when the trigger was enabled.
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void Vel_Trigger::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
}

void Vel_Trigger::InitTrigger()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);

    // A 3D collider is preferred; the wider search then takes one of another kind, such as a 2D
    // one.
    collider = GetComponent<engine::Collider3D>();
    if (!collider) collider = GetComponent<engine::Collider>();
    // Rebuilding the list resets every lastFrameWithin, so an object that is already inside counts
    // as entering at the next look.
    if (detectionMethod == TriggerDetectionMethod::TransformPosition) FindPositionDetectObjects();
    if (!collider)
        VelDebug::LogWarning("Trigger '" + GetName() + " cannot detect collisions because it has no Collider!", this);
}

void Vel_Trigger::FindPositionDetectObjects()
{
    positionDetectObjects.clear();
    for (const auto& object : obsToDetect)
    {
        if (object) positionDetectObjects.push_back({object});
    }
    if (!detectsPlayer) return;

    const SettingsManager* settings = KickStarter::settingsManager();
    // A single entry without an object stands for the active player, and IsFiredBy fills in who
    // that is. Without player switching this holds even if detectsAllPlayers is set.
    if (settings->playerSwitching != PlayerSwitching::Allow || !detectsAllPlayers)
    {
        positionDetectObjects.push_back({nullptr, activePlayer});
        return;
    }
    // Finds the players that exist now; OnPlayerSpawn and OnPlayerRemove keep the list right
    // afterwards.
    for (const Player* player : EngineVersionHandler::FindObjectsOfType<Player>())
    {
        positionDetectObjects.push_back({&player->Owner(), player->ID()});
    }
}

void Vel_Trigger::OnPlayerSpawn(Player* player)
{
    if (detectionMethod != TriggerDetectionMethod::TransformPosition || !detectsPlayer || !detectsAllPlayers) return;

    const auto isThisPlayer = [&](const PositionDetectObject& watched)
    { return watched.obToDetect == &player->Owner(); };
    // FindPositionDetectObjects may have found this player already, and a second entry would run
    // the script twice for one crossing.
    if (std::ranges::none_of(positionDetectObjects, isThisPlayer))
        positionDetectObjects.push_back({&player->Owner(), player->ID()});
}

void Vel_Trigger::OnPlayerRemove(Player* player)
{
    if (detectionMethod != TriggerDetectionMethod::TransformPosition || !detectsPlayer || !detectsAllPlayers) return;

    std::erase_if(positionDetectObjects,
                  [&](const PositionDetectObject& watched) { return watched.obToDetect == &player->Owner(); });
}

void Vel_Trigger::AddObjectToDetect(engine::SceneObject* object)
{
    const bool isListed = std::find(obsToDetect.begin(), obsToDetect.end(), object) != obsToDetect.end();
    if (object && !isListed) obsToDetect.push_back(object);
}

void Vel_Trigger::RemoveObjectToDetect(engine::SceneObject* object)
{
    // An object that was never listed ends here, so that an entry made for a player isn't lost.
    if (std::erase(obsToDetect, object) == 0) return;

    // Unlike an addition, a removal takes effect at once.
    std::erase_if(positionDetectObjects,
                  [&](const PositionDetectObject& watched) { return watched.obToDetect == object; });
}

// --- On and off ---

void Vel_Trigger::TurnOn()
{
    SetCollider(true);
}

void Vel_Trigger::TurnOff()
{
    SetCollider(false);
    // Being turned off is no way of leaving.
    for (PositionDetectObject& watched : positionDetectObjects)
        watched.lastFrameWithin = false;
}

void Vel_Trigger::SetCollider(bool isOn)
{
    // The collider may have been added or replaced since. In position mode this also renews the
    // watched list, so turning the trigger on around someone counts as an entry.
    InitTrigger();
    if (collider) collider->SetEnabled(isOn);
    else
        VelDebug::LogWarning(
            "Cannot turn " + GetName() + (isOn ? " on" : " off") + " because it has no Collider component.", this);
}

bool Vel_Trigger::IsOn() const
{
    return collider && collider->IsEnabled();
}

void Vel_Trigger::OnAfterChangeScene(LoadingGame loadingGame)
{
    if (loadingGame != LoadingGame::InSameScene && loadingGame != LoadingGame::InNewScene) return;

    // Who is inside had come there before the game was saved.
    for (PositionDetectObject& watched : positionDetectObjects)
        IsFiredBy(watched);
    // OnPhysicsStep counts this down, and OnContact ignores contacts until it is 0, so bodies that
    // a load puts back inside don't run the script again. Watched positions need no such wait, as
    // the loop above has recorded them.
    stepsToSettle = 2;
}

// --- Detection ---

void Vel_Trigger::OnContact(int contactType, engine::Collider& other)
{
    // Being turned off or hidden is no way of leaving.
    if (stepsToSettle > 0 || !Owner().IsActive() || (collider && !collider->IsEnabled())) return;
    // Contact types use the same numbers as triggerType, so one comparison picks entering, staying
    // or leaving.
    if (detectionMethod != TriggerDetectionMethod::RigidbodyCollision || triggerType != contactType) return;
    if (IsObjectCorrect(&other.Owner())) Interact(&other.Owner());
}

void Vel_Trigger::_Update()
{
    if (detectionMethod != TriggerDetectionMethod::TransformPosition) return;

    // By index, since the script may turn the trigger on or off, and so renew the list.
    for (std::size_t index = 0; index < positionDetectObjects.size(); ++index)
    {
        // This look updates lastFrameWithin even if the object is refused below. Someone who
        // enters during a cutscene, with OnlyDuringGameplay set, has therefore used up the entry
        // and must leave and come back.
        if (!IsFiredBy(positionDetectObjects[index])) continue;

        engine::SceneObject* object = positionDetectObjects[index].obToDetect;
        if (IsObjectCorrect(object)) Interact(object);
    }
}

/// Since it was last looked at.
bool Vel_Trigger::IsFiredBy(PositionDetectObject& watched) const
{
    // The active player can change, so the object is renewed at each look. While there is no
    // player, the entry keeps the last one.
    if (watched.playerID == activePlayer)
    {
        if (const Player* player = KickStarter::player()) watched.obToDetect = &player->Owner();
    }
    const engine::SceneObject* object = watched.obToDetect;
    if (!object) return false;

    const bool isWithin = CheckForPoint(object->transform.GetPosition());
    // Stores the new state and hands back the old one. Going from false to true fires type 0 once,
    // true fires type 1 at every look, and true to false fires type 2.
    const bool wasWithin = std::exchange(watched.lastFrameWithin, isWithin);
    switch (triggerType)
    {
    case 0: return isWithin && !wasWithin;
    case 1: return isWithin;
    case 2: return wasWithin && !isWithin;
    default: return false;
    }
}

bool Vel_Trigger::CheckForPoint(const engine::Vector3& position) const
{
    // Nobody is inside a trigger that is off. With type 2 that would look like leaving, which is
    // why TurnOff clears the flags.
    if (!IsOn()) return false;

    // A solid one that isn't turned is as large as the box around it.
    const bool isTurned = collider->GetTransform().GetEuler() != engine::Vector3::Zero;
    // Bounds lie along the world's axes, so around a turned collider they would take in points
    // outside it.
    if (engine::Cast<engine::Collider2D>(collider.Get()) || isTurned) return collider->ContainsPoint(position);
    return collider->GetBounds().Contains(position);
}

bool Vel_Trigger::IsObjectCorrect(const engine::SceneObject* obToCheck) const
{
    if (!obToCheck || !CanReact()) return false;
    // Watched positions come from a list that is already chosen, so the detects setting matters
    // for contacts only.
    return detectionMethod == TriggerDetectionMethod::TransformPosition || Detects(*obToCheck);
}

bool Vel_Trigger::CanReact() const
{
    const StateHandler* state = KickStarter::stateHandler();
    // These checks come before the trigger's own choice: no value of triggerReacts lets it run
    // while triggers are disabled, the game is paused or a load is under way.
    if (state->AreTriggersDisabled()) return false;

    const GameState gameState = state->gameState();
    if (gameState == GameState::Paused) return false;

    const SaveSystem* saveSystem = KickStarter::saveSystem();
    if (saveSystem->IsLoadUnderWay()) return false;

    switch (triggerReacts)
    {
    case TriggerReacts::OnlyDuringGameplay:
    {
        const SettingsManager* settings = KickStarter::settingsManager();
        return gameState == GameState::Normal ||
               (gameState == GameState::DialogOptions && settings->allowGameplayDuringConversations);
    }
    case TriggerReacts::OnlyDuringCutscenes: return !state->IsInGameplay();
    case TriggerReacts::DuringCutscenesAndGameplay: return true;
    }
    return false;
}

bool Vel_Trigger::Detects(const engine::SceneObject& object) const
{
    const auto isListed = [&](const auto& matches)
    {
        // One match is enough: with "Door;Key" either tag will do. Empty pieces, as after a
        // closing ";", are passed over.
        const std::vector<std::string> names = engine::Split(detectComponent, ";");
        return std::ranges::any_of(names, [&](const std::string& name) { return !name.empty() && matches(name); });
    };
    switch (detects)
    {
    case TriggerDetects::Player:
    {
        const Player* player = KickStarter::player();
        return player && &object == &player->Owner();
    }
    case TriggerDetects::AnyObjectWithComponent:
        return isListed(
            [&](const std::string& name)
            {
                // A name that belongs to no known type matches nothing.
                const engine::Type* type = engine::Type::Find(name);
                return type && std::ranges::any_of(object.GetComponents(), [&](const auto& component)
                                                   { return component->GetType().IsA(*type); });
            });
    case TriggerDetects::AnyObject: return true;
    case TriggerDetects::SetObject: return obToDetect == &object;
    case TriggerDetects::AnyObjectWithTag: return isListed([&](const std::string& tag) { return object.tag == tag; });
    }
    return false;
}

// --- Firing ---

void Vel_Trigger::Interact(engine::SceneObject* collisionOb)
{
    if (!IsEnabled()) return;
    // Without canInterruptSelf a new firing is dropped, not kept for later. With it the list
    // starts over, which for type 1 happens at each firing while the object stays inside.
    if (AreActionsRunning())
    {
        if (!canInterruptSelf) return;
        Kill();
    }

    if (PlayerInteraction* interaction = KickStarter::playerInteraction())
    {
        if (cancelInteractions) interaction->StopMovingToHotspot();
        if (actionListType == ActionListType::PauseGameplay) interaction->DeselectHotspot(false);
    }
    // Listeners hear of the run before the parameter is set and the actions begin.
    EventManager::Call_OnRunTrigger(this, collisionOb);

    // Has to come before the actions start, since they may read the parameter. Without an object
    // the parameter keeps its value.
    if (collisionOb) PassToParameter(collisionOb);
    ActionList::Interact();
}

void Vel_Trigger::PassToParameter(engine::SceneObject* object)
{
    // An asset's parameter is found by sceneObjectParameterID; for other sources the first
    // parameter takes the object, and only if its type fits.
    if (source == ActionListSource::AssetFile)
    {
        if (ActionParameter* parameter = GetParameter(sceneObjectParameterID)) parameter->SetValue(object);
        return;
    }
    ActionParameter* first = NumParameters() > 0 ? GetParameters().front().get() : nullptr;
    if (!first) return;

    if (first->parameterType == ParameterType::SceneObject) first->SetValue(object);
    else
        VelDebug::Log("Cannot set the value of parameter 0 ('" + first->label +
                          "') as it is not of the type 'Scene Object'.",
                      this);
}

} // namespace Vel
