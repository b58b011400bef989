#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include <memory>
#include <vector>

namespace Vel
{

class ActionListAsset;
class Document;
class InvItem;
class Objective;

/// The game's items, documents and objectives, as designed.
class InventoryManager : public engine::Asset
{
    REFLECT(InventoryManager, engine::Asset, items, documents, objectives, unhandledHotspot, unhandledGive,
            passUnhandledHotspotAsParameter)

public:
    std::vector<std::shared_ptr<InvItem>> items;
    std::vector<std::shared_ptr<Document>> documents;
    std::vector<std::shared_ptr<Objective>> objectives;

    // What happens when an item is used on, or given to, a hotspot that has no interaction for it
    engine::Ref<ActionListAsset> unhandledHotspot;
    engine::Ref<ActionListAsset> unhandledGive;
    bool passUnhandledHotspotAsParameter = false;

    // The first that matches; none when there is none

    InvItem* GetItem(int id) const;
    InvItem* GetItem(const std::string& name) const;
    Document* GetDocument(int id) const;
    Objective* GetObjective(int id) const;
};

} // namespace Vel
