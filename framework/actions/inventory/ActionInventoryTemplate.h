/*
 * Describes a step that moves an item between an inventory and the scene. method sets the
 * direction, and itemSource names the inventory on the other side, or none. AssignValues turns the
 * stored fields into runtime references, and RunItemToScene and RunSceneToItem work on those, with
 * FindItems and StoreItems as their shared way in and out of a collection.
 */
#pragma once
#include "actions/inventory/ItemSource.h"
#include "scripting/Action.h"

namespace Vel
{

class Container;
class InvCollection;
class InvInstance;
class SceneItem;

/// Puts an item into the scene as an object, or takes such an object up again.
class ActionInventoryTemplate : public Action
{
public:
    enum class Method
    {
        ItemToScene,
        SceneToItem
    };
    // Matters for ItemToScene alone; LastSelectedItem ignores itemSource and invID.
    enum class ItemSpawnMethod
    {
        SpecificItem,
        LastSelectedItem
    };

private:
    REFLECT(ActionInventoryTemplate, Action, method, itemSpawnMethod, itemSource, invID, invParameterID,
            spawnedObjectParameterID, newItemParameterID, sceneItem, sceneItemParameterID, sceneItemConstantID,
            removeOriginal, applyRememberData, playerID, playerIDParameterID, container, containerParameterID,
            containerConstantID)
    STEP(Inventory, "Scene Item", "Spawns an item's object in the scene, or takes such an object into an inventory.")

public:
    Method method = Method::ItemToScene;
    ItemSpawnMethod itemSpawnMethod = ItemSpawnMethod::SpecificItem;
    ItemSource itemSource = ItemSource::NoSource; ///< where the item comes from, or goes
    int invID = 0;
    int invParameterID = -1;
    int spawnedObjectParameterID = -1;
    int newItemParameterID = -1;
    engine::Ref<SceneItem> sceneItem;
    int sceneItemParameterID = -1;
    int sceneItemConstantID = 0;
    // In ItemToScene it lets the holder lose the item; in SceneToItem it has the object deleted
    // once the item is taken up.
    bool removeOriginal = false;
    bool applyRememberData = true; ///< the object comes back as it was left
    int playerID = -1;             ///< -1 for the active one
    int playerIDParameterID = -1;
    engine::Ref<Container> container;
    int containerParameterID = -1;
    int containerConstantID = 0;

    static std::shared_ptr<ActionInventoryTemplate> CreateNew_ItemToScene(int invID);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // These four are filled by AssignValues and aren't in the REFLECT list. The first two receive
    // results of Run, the other two are its input.
    engine::Ref<ActionParameter> runtimeSpawnedObjectParameter;
    engine::Ref<ActionParameter> runtimeNewItemParameter;
    engine::Ref<SceneItem> runtimeSceneItem;
    engine::Ref<Container> runtimeContainer;

    void RunItemToScene() const;
    void RunSceneToItem() const;
    std::shared_ptr<InvInstance> GetItemToSpawn(const InvCollection* items) const;
    std::shared_ptr<InvCollection> FindItems() const;
    void StoreItems(const InvCollection* items) const;
};
ENUM_NAMES(ActionInventoryTemplate::Method, ItemToScene, SceneToItem)
ENUM_NAMES(ActionInventoryTemplate::ItemSpawnMethod, SpecificItem, LastSelectedItem)

} // namespace Vel
