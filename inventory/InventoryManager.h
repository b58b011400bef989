/*
 * Holds the design data in three lists that share ownership of their records. The getters return
 * plain pointers, which are valid only as long as something still owns the record.
 */
#pragma once
#include "engine/resources/Asset.h"
#include <memory>
#include <vector>

namespace Vel
{

class Document;
class InvItem;
class Objective;

/// The game's items, documents and objectives, as designed.
class InventoryManager : public engine::Asset
{
    REFLECT(InventoryManager, engine::Asset, items, documents, objectives)

public:
    std::vector<std::shared_ptr<InvItem>> items;
    std::vector<std::shared_ptr<Document>> documents;
    std::vector<std::shared_ptr<Objective>> objectives;

    InvItem* GetItem(int id) const;
    Document* GetDocument(int id) const;
    Objective* GetObjective(int id) const;
};

} // namespace Vel
