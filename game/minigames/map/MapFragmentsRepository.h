#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/map/MapFragmentsSaveResult.h"
#include "scripting/GVar.h"

namespace Vel
{
class Variables;
}

namespace Tinmoor2::MiniGames::MapPuzzle
{

class FragmentPlace;

/// What the variables of an object remember of the map.
class MapFragmentsRepository : public engine::Component
{
    REFLECT(MapFragmentsRepository, engine::Component, _localVariables)
    NEEDS(_localVariables)

public:
    /// The fragment that a script wants to add.
    int GetNewFragment() const { return _addedFragment->IntegerValue(); }
    void SaveFragments(const std::vector<engine::Ref<FragmentPlace>>& places);
    /// One for each place, or none when nothing is saved.
    std::vector<MapFragmentSaveModel> GetSavedFragments() const;

protected:
    void OnEnabled() override;

private:
    engine::Ref<Vel::Variables> _localVariables;
    engine::Ref<Vel::GVar> _addedFragment;
    engine::Ref<Vel::GVar> _fragments;
};

} // namespace Tinmoor2::MiniGames::MapPuzzle
