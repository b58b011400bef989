/*
 * Keeps the state of the map as JSON in one script variable, and reads from another which fragment
 * to add. OnEnabled finds both variables, so it has to run before the other methods.
 */
#include "game/minigames/map/MapFragmentsRepository.h"
#include "engine/formats/RecordJson.h"
#include "engine/reflect/Register.h"
#include "game/minigames/map/FragmentPlace.h"
#include "game/minigames/map/MapFragment.h"
#include "scripting/Variables.h"

#include "game/minigames/PuzzleVariables.h"
REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::MapFragmentsRepository)

namespace Tinmoor2::MiniGames::MapPuzzle
{

void MapFragmentsRepository::OnEnabled()
{
    _addedFragment = FindOrAddVariable(*_localVariables, 0, Vel::VariableType::Integer);
    _fragments = FindOrAddVariable(*_localVariables, 3, Vel::VariableType::String);
}

void MapFragmentsRepository::SaveFragments(const std::vector<engine::Ref<FragmentPlace>>& places)
{
    MapFragmentsSaveResult result;
    for (const FragmentPlace* place : places)
    {
        // Each place must hold a fragment by now, as the pointer is used unchecked.
        const MapFragment& fragment = *place->InnerFragment();
        // PlaceIndex is the list's size before this entry goes in, so the first place gets 0 and
        // the second 1.
        result.Fragments.push_back({.PlaceIndex = static_cast<int>(result.Fragments.size()),
                                    .IsPresent = fragment.IsPresent(),
                                    .RotationValue = fragment.Rotation(),
                                    .CorrectFragmentIndex = fragment.CorrectFragmentIndex(),
                                    .StartFragmentIndex = fragment.MapFragmentModel().StartFragmentIndex});
    }
    _fragments->SetTextValue(engine::ToJson(&result, engine::FieldTypeOf<MapFragmentsSaveResult>()));
}

std::vector<MapFragmentSaveModel> MapFragmentsRepository::GetSavedFragments() const
{
    MapFragmentsSaveResult result;
    const bool isRead =
        engine::FromJson(_fragments->TextValue(), &result, engine::FieldTypeOf<MapFragmentsSaveResult>());
    // Unreadable text gives an empty list and not a half-filled one, so the controller sees that
    // the size doesn't fit and uses the config.
    return isRead ? result.Fragments : std::vector<MapFragmentSaveModel>();
}

} // namespace Tinmoor2::MiniGames::MapPuzzle
