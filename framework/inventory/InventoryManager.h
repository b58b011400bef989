#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include "inventory/InvBin.h"
#include "inventory/InvVar.h"
#include "inventory/ObjectiveStateLabel.h"
#include <memory>
#include <vector>

namespace Vel
{

class ActionListAsset;
class Document;
class InvItem;
class Objective;
class Recipe;

/// The catalogue of the game's items, recipes, documents and objectives, as designed.
class InventoryManager : public engine::Asset
{
    REFLECT(InventoryManager, engine::Asset, items, bins, invVars, unhandledCombine, unhandledHotspot,
            passUnhandledHotspotAsParameter, unhandledGive, recipes, documents, objectives, objectiveStateActiveLabel,
            objectiveStateCompleteLabel, objectiveStateFailLabel)

public:
    std::vector<std::shared_ptr<InvItem>> items;
    std::vector<InvBin> bins; ///< categories
    InvVars invVars;          ///< the properties that items, documents and objectives may have
    std::vector<std::shared_ptr<Recipe>> recipes;
    std::vector<std::shared_ptr<Document>> documents;
    std::vector<std::shared_ptr<Objective>> objectives;

    // What happens when an item is combined with another, used on a hotspot or given to it, and none of them has an
    // interaction for that
    engine::Ref<ActionListAsset> unhandledCombine;
    engine::Ref<ActionListAsset> unhandledHotspot;
    engine::Ref<ActionListAsset> unhandledGive;
    bool passUnhandledHotspotAsParameter = false;

    ObjectiveStateLabel objectiveStateActiveLabel = ObjectiveStateLabel("Active");
    ObjectiveStateLabel objectiveStateCompleteLabel = ObjectiveStateLabel("Complete");
    ObjectiveStateLabel objectiveStateFailLabel = ObjectiveStateLabel("Fail");

    void OnLoaded() override;

    // The first that matches; none when there is none

    InvItem* GetItem(int id) const;
    InvItem* GetItem(const std::string& name) const;
    std::string GetLabel(int id) const;
    InvVar* GetProperty(int id) const { return InvVar::Find(invVars, id); }
    InvVar* GetProperty(const std::string& label) const { return InvVar::Find(invVars, label); }
    Document* GetDocument(int id) const;
    Objective* GetObjective(int id) const;
    Recipe* GetRecipe(int id) const;
    const InvBin* GetCategory(int id) const;
    const InvBin* GetCategory(const std::string& label) const;

    // Categories and what is in them; -1 for no such category

    bool IsInItemsCategory(int binID) const;
    bool IsInDocumentsCategory(int binID) const;
    bool IsInObjectivesCategory(int binID) const;
    int GetFirstItemsCategoryID() const;
    int GetFirstDocumentsCategoryID() const;
    int GetFirstObjectivessCategoryID() const;
    std::vector<InvItem*> GetItemsInCategory(int binID) const;
    std::vector<Document*> GetDocumentsInCategory(int binID) const;
    std::vector<Objective*> GetObjectivesInCategory(int binID) const;

    /// Each player has a state of its own in it.
    bool ObjectiveIsPerPlayer(int objectiveID) const;
};

} // namespace Vel
