/*
 * Ties a fragment to the place that holds it, both by reference and as a child in the scene;
 * setting up a place first looks for the fragment in it.
 */
#include "game/minigames/map/FragmentPlace.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/map/MapFragment.h"
#include "game/minigames/PieceIn.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::FragmentPlace)

namespace Tinmoor2::MiniGames::MapPuzzle
{

void FragmentPlace::SetInnerFragment(MapFragment* fragment)
{
    _innerFragment = fragment;
    // The former fragment is not detached here, so a swap must set both places.
    fragment->Owner().SetParent(&Owner());
}

void FragmentPlace::Initialize(const MapFragmentModel& model)
{
    TakeFragment();
    if (_innerFragment) _innerFragment->Initialize(model);
}

void FragmentPlace::InitializeFromLoad(const MapFragmentModel& model, const MapFragmentSaveModel& saved)
{
    TakeFragment();
    if (_innerFragment) _innerFragment->InitializeFromLoad(model, saved);
}

void FragmentPlace::TakeFragment()
{
    MapFragment* fragment = FindPieceIn<MapFragment>(Owner());
    // When none is found, the earlier reference stays.
    if (fragment) SetInnerFragment(fragment);
}

} // namespace Tinmoor2::MiniGames::MapPuzzle
