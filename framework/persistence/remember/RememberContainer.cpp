/*
 * Saves a container's contents as the text of its collection and rebuilds the collection from it,
 * with a second path for older saves.
 */
#include "persistence/remember/RememberContainer.h"
#include "engine/reflect/Register.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"

REGISTER_TYPE(Vel::ContainerData)
REGISTER_TYPE(Vel::RememberContainer)

namespace Vel
{

bool RememberContainer::Fill(ContainerData& data)
{
    const Container* container = Find(containerToSave);
    if (!container) return false;

    data.collectionData = container->invCollection->GetSaveData();
    return true;
}

void RememberContainer::Apply(const ContainerData& data)
{
    Container* container = Find(containerToSave);
    if (!container) return;

    // Replaces the whole collection, so what the container held before isn't merged with the
    // record.
    container->invCollection = InvCollection::LoadData(data.collectionData, container);
    if (!data.collectionData.empty()) return;

    // Older saves keep parallel lists: items 4 and 7 with counts 1 and 3 add one of item 4 and
    // three of item 7. Entries without a partner are ignored.
    const std::vector<int> itemIDs = StringToIntArray(data._linkedIDs);
    const std::vector<int> counts = StringToIntArray(data._counts);
    for (std::size_t index = 0; index < std::min(itemIDs.size(), counts.size()); ++index)
        container->invCollection->Add(std::make_shared<InvInstance>(itemIDs[index], counts[index]));
}

} // namespace Vel
