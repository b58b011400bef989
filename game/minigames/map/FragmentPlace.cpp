#include "game/minigames/map/FragmentPlace.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/map/MapFragment.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::FragmentPlace)

namespace Tinmoor2::MiniGames::MapPuzzle
{

void FragmentPlace::SetInnerFragment(MapFragment* fragment)
{
    _innerFragment = fragment;
    fragment->Owner().SetParent(&Owner());
}

void FragmentPlace::Initialize(const MapFragmentModel& model)
{
    TakeFirstChild();
    if (_innerFragment) _innerFragment->Initialize(model);
}

void FragmentPlace::InitializeFromLoad(const MapFragmentModel& model, const MapFragmentSaveModel& saved)
{
    TakeFirstChild();
    if (_innerFragment) _innerFragment->InitializeFromLoad(model, saved);
}

void FragmentPlace::TakeFirstChild()
{
    const auto children = Owner().GetChildren();
    MapFragment* fragment = children.empty() ? nullptr : children.front()->GetComponent<MapFragment>();
    if (fragment) SetInnerFragment(fragment);
}

} // namespace Tinmoor2::MiniGames::MapPuzzle
