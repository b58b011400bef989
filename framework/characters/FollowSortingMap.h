#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include <string>
#include <vector>

namespace engine
{
class SortedComponent;
}

namespace Vel
{

class SortingMap;

/// Is covered by what stands before it, and told how large it is, by a sorting map. A sorting group among the children
/// is sorted as a whole; otherwise it is the renderers.
class FollowSortingMap : public engine::Component
{
    REFLECT(FollowSortingMap, engine::Component, lockSorting, affectChildren, followSortingMap, customSortingMap,
            offsetOriginal)

public:
    bool lockSorting = false;                 ///< a script has chosen what covers it
    bool affectChildren = true;               ///< all renderers below the object, too
    bool followSortingMap = true;             ///< the scene's, rather than its own
    engine::Ref<SortingMap> customSortingMap; ///< its own
    bool offsetOriginal = false;              ///< the renderers keep their order among each other

    /// Takes the map that it is to follow now.
    void UpdateSortingMap();
    SortingMap* GetSortingMap() const;
    /// None for the scene's.
    void SetSortingMap(SortingMap* map);

    void LockSortingOrder(int order);
    void LockSortingLayer(const std::string& layer);
    /// The order and layer of each part, for saves: "3:Default|7:Default".
    std::string SaveSorting() const;
    void LoadSorting(const std::string& data);

    // As factors

    /// 0 when the map leaves the scale to the character.
    float GetLocalScale() const;
    float GetLocalSpeed() const;

    // What the map said last
    int SortingOrder() const { return sortingOrder; }
    const std::string& SortingLayer() const { return sortingLayer; }

    /// Its rank among those in the same area. Each is a little further back than the one before it.
    void SetDepth(int depth);
    int SharedDepth() const { return sharedDepth; }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnLateFrame() override;
    void OnDisabled() override;

private:
    struct Sorted
    {
        engine::Ref<engine::SortedComponent> component;
        int offset = 0; ///< added to the map's order
    };

    std::vector<Sorted> sorted;
    bool isGroup = false;
    bool isOnRoot = false; ///< of a character, whose place is its own affair
    engine::Ref<SortingMap> sortingMap;
    int sortingOrder = 0;
    std::string sortingLayer;
    int sharedDepth = 0;
    engine::Vector3 depthShift; ///< against the parent, for the shared depth

    void FindSorted();
    void Apply(const Sorted& each, const SortingMap& map) const;
};

} // namespace Vel
