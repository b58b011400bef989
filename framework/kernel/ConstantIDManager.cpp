/*
 * Registers numbered components and finds them, or the objects that own them, by number, scene or
 * persistence. Recorders in persistent menus go into a registry of their own, which just
 * MenuConstantIDs and PersistentObjects read. Look-ups of a single component go through First with
 * a condition on the owner, and look-ups of many go through Owners, which lists each object once.
 * Scenes matter to searches by number just while sub-scenes are open.
 */
#include "kernel/ConstantIDManager.h"
#include "characters/Player.h"
#include "engine/canvas/Canvas.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneObjectExtensions.h"
#include "persistence/Remember.h"
#include <unordered_set>

namespace Vel
{
namespace
{

bool SubScenesAreOpen()
{
    const SceneChanger* sceneChanger = KickStarter::sceneChanger();
    return sceneChanger->SubScenesAreOpen();
}

bool IsInPersistentMenu(const ConstantID& id)
{
    // Just recorders can count as part of a menu; any other numbered component goes into the main
    // registry, even inside a menu.
    if (!engine::Cast<Remember>(&id)) return false;

    const engine::SceneObject* root = &id.Owner();
    // The canvas is looked for on the topmost parent, so a canvas further down doesn't make the
    // object part of a persistent menu.
    while (root->GetParent())
        root = root->GetParent();
    return root->GetComponent<engine::Canvas>() && SceneObjectExtensions::IsPersistent(root);
}

bool IsInPersistentOrMainScene(const engine::SceneObject& object)
{
    return SceneObjectExtensions::IsPersistent(&object) || object.GetScene() == SceneChanger::CurrentScene();
}

bool IsInScene(const ConstantID& id, const engine::Scene* scene)
{
    return id.GetScene() == scene;
}

std::vector<ConstantID*> Existing(const Registry<ConstantID>& ids)
{
    // A copy lets the caller go through the list while components register or unregister.
    std::vector<ConstantID*> existing;
    for (ConstantID* id : ids)
        existing.push_back(id);
    return existing;
}

/// The first one with the number that fulfils the condition. 0 is no number.
template <class Condition>
ConstantID* First(const Registry<ConstantID>& ids, int value, Condition&& condition)
{
    if (value == 0) return nullptr;

    for (ConstantID* id : ids)
    {
        // If several match, the order of the registry decides.
        if (id->constantID == value && condition(*id)) return id;
    }
    return nullptr;
}

/// The objects of those that fulfil the condition, each once.
template <class Condition>
std::vector<engine::SceneObject*> Owners(const Registry<ConstantID>& ids, Condition&& condition)
{
    std::vector<engine::SceneObject*> objects;
    std::unordered_set<engine::SceneObject*> known;
    for (ConstantID* id : ids)
    {
        // The insertion succeeds just the first time, so an object with three matching components
        // is listed once. The vector keeps the order of the registry, which the set wouldn't.
        if (condition(*id) && known.insert(&id->Owner()).second) objects.push_back(&id->Owner());
    }
    return objects;
}

} // namespace

void ConstantIDManager::Register(ConstantID& id)
{
    (IsInPersistentMenu(id) ? menuConstantIDs : constantIDs).Add(&id);
}

void ConstantIDManager::Unregister(ConstantID& id)
{
    // Those in menus stay for as long as their menu exists, also while it is turned off.
    if (!IsInPersistentMenu(id)) constantIDs.Remove(&id);
}

std::vector<ConstantID*> ConstantIDManager::ConstantIDs() const
{
    return Existing(constantIDs);
}

std::vector<ConstantID*> ConstantIDManager::MenuConstantIDs() const
{
    return Existing(menuConstantIDs);
}

ConstantID* ConstantIDManager::GetConstantID(int value, bool prioritisePersistentOrMainScene) const
{
    // This condition holds for every owner of a registered component, so the number alone decides.
    return Find(value, prioritisePersistentOrMainScene, &Has<ConstantID>);
}

ConstantID* ConstantIDManager::GetConstantID(int value, const engine::Scene* scene, bool sceneOnlyPrioritises) const
{
    return Find(value, scene, sceneOnlyPrioritises, &Has<ConstantID>);
}

ConstantID* ConstantIDManager::Find(int value, bool prioritisePersistentOrMainScene, Condition condition) const
{
    // The first pass is needed just when sub-scenes can repeat a number. If it finds nothing, the
    // search below covers all scenes.
    if (prioritisePersistentOrMainScene && SubScenesAreOpen())
    {
        ConstantID* preferred = First(constantIDs, value,
                                      [condition](const ConstantID& id)
                                      { return IsInPersistentOrMainScene(id.Owner()) && condition(id.Owner()); });
        if (preferred) return preferred;
    }
    return First(constantIDs, value, [condition](const ConstantID& id) { return condition(id.Owner()); });
}

ConstantID* ConstantIDManager::Find(int value, const engine::Scene* scene, bool sceneOnlyPrioritises,
                                    Condition condition) const
{
    // Without sub-scenes the given scene is ignored, so persistent objects are found as well.
    if (!SubScenesAreOpen()) return Find(value, false, condition);

    ConstantID* inScene =
        First(constantIDs, value,
              [condition, scene](const ConstantID& id) { return IsInScene(id, scene) && condition(id.Owner()); });
    // If number 7 exists in scene A but B is asked for, the result is null, or the one from A when
    // the scene is just a preference.
    return inScene || !sceneOnlyPrioritises ? inScene : Find(value, false, condition);
}

engine::SceneObject* ConstantIDManager::OwnerOf(const ConstantID* id)
{
    return id ? &id->Owner() : nullptr;
}

std::vector<engine::SceneObject*> ConstantIDManager::ObjectsWith(int value) const
{
    // Unlike in First, 0 isn't turned away here: it gives the objects whose components have no
    // number.
    return Owners(constantIDs, [value](const ConstantID& id) { return id.constantID == value; });
}

std::vector<engine::SceneObject*> ConstantIDManager::ObjectsWith(int value, const engine::Scene* scene) const
{
    if (!SubScenesAreOpen()) return ObjectsWith(value);
    return Owners(constantIDs,
                  [value, scene](const ConstantID& id) { return id.constantID == value && IsInScene(id, scene); });
}

std::vector<engine::SceneObject*> ConstantIDManager::ObjectsIn(const engine::Scene* scene) const
{
    // The scene is always compared here, even without sub-scenes, since there is no number to
    // narrow the search.
    return Owners(constantIDs, [scene](const ConstantID& id) { return IsInScene(id, scene); });
}

std::vector<engine::SceneObject*> ConstantIDManager::PersistentObjects() const
{
    // Objects below a player are left out along with the player itself, as the parents are
    // searched too.
    std::vector<engine::SceneObject*> objects = Owners(
        constantIDs, [](const ConstantID& id)
        { return SceneObjectExtensions::IsPersistent(&id.Owner()) && !id.Owner().GetComponentInParents<Player>(); });
    // Those in menus may also be among the others, where they are found by their numbers.
    for (engine::SceneObject* object : Owners(menuConstantIDs, [](const ConstantID&) { return true; }))
    {
        // Owners removes duplicates within one registry, but an object may have components in
        // both.
        if (std::ranges::find(objects, object) == objects.end()) objects.push_back(object);
    }
    return objects;
}

} // namespace Vel
