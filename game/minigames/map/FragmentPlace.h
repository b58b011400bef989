#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Tinmoor2::MiniGames::MapPuzzle
{

class MapFragment;
struct MapFragmentModel;
struct MapFragmentSaveModel;

class FragmentPlace : public engine::Component
{
    REFLECT(FragmentPlace, engine::Component)

public:
    MapFragment* InnerFragment() const { return _innerFragment; }
    /// It stays where it is seen.
    void SetInnerFragment(MapFragment* fragment);

    // Take the fragment that lies in it.
    void Initialize(const MapFragmentModel& model);
    void InitializeFromLoad(const MapFragmentModel& model, const MapFragmentSaveModel& saved);

private:
    engine::Ref<MapFragment> _innerFragment;

    void TakeFragment();
};

} // namespace Tinmoor2::MiniGames::MapPuzzle
