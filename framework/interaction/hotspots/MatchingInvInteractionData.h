#pragma once
#include "interaction/hotspots/SelectItemMode.h"
#include <memory>
#include <vector>

namespace Vel
{

class Hotspot;
class InvInstance;

/// The inventory interactions of a hotspot or an item that what the player carries can be used for. While the player
/// goes through the interactions, they follow the verbs.
class MatchingInvInteractionData
{
public:
    explicit MatchingInvInteractionData(const Hotspot& hotspot);
    explicit MatchingInvInteractionData(const InvInstance& invInstance);

    int NumMatchingInteractions() const { return static_cast<int>(invInstances.size()); }
    /// The items that match, in the order of the interactions.
    const std::vector<std::shared_ptr<InvInstance>>& InvInstances() const { return invInstances; }
    /// The place of a match among all inventory interactions; -1 when there is no such match.
    int GetInvInteractionIndex(int index) const;
    /// Prepares the item of a match to be used or given, as its interaction asks.
    void SetSelectItemMode(int index) const;

private:
    std::vector<std::shared_ptr<InvInstance>> invInstances;
    std::vector<int> invInteractionIndices;
    std::vector<SelectItemMode> selectItemModes;

    /// When the player carries the item.
    void AddMatch(int itemID, int invInteractionIndex, SelectItemMode selectItemMode);
};

} // namespace Vel
