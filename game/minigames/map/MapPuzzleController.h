/*
 * Declares the component that ties the map puzzle together: handlers for the start, for clicks on
 * fragments and arrows, for turns and for absent fragments, and the steps they can share, such as
 * exchanging two fragments by index. The test operations use the same private methods as the game,
 * so a change to ResetPuzzle or AddNewFragment changes them too.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <memory>
#include <vector>

namespace engine
{
class Tween;
}

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::MapPuzzle
{

// Names are enough here, since the members and parameters only refer to these types. A source file
// that looks inside them has to include their headers.
class Arrows;
class FragmentPlace;
class MapConfig;
class MapFragment;
class MapFragmentsRepository;
struct ArrowsClickedEvent;
struct MapFragmentClickedEvent;
struct MapFragmentTurnsEvent;

/// A torn map: whole when each fragment lies in its place, the right way up.
class MapPuzzleController : public engine::Component
{
    REFLECT(MapPuzzleController, engine::Component, _fragmentPlaces, _arrows, _mapFragments, _mapFragmentsRepository,
            _mapConfig, isTesting)
    REFLECT_OPERATIONS(TestSaveFragments, TestLoadFragments, TestResetPuzzle, AddFragment2, AddFragment3, AddFragment4)
    NEEDS(_fragmentPlaces, _arrows, _mapFragments, _mapFragmentsRepository, _mapConfig, _sound)

public:
    bool isTesting = false; ///< all fragments are there from the start

    // For designers who try the puzzle out
    void TestSaveFragments();
    // Goes straight to ResetPuzzle, with no steps of its own.
    void TestLoadFragments() { ResetPuzzle(); }
    void TestResetPuzzle();
    // The number in the name is one more than the index passed on: 2 gives 1, 3 gives 2 and 4
    // gives 3. Index 0 has no operation here.
    void AddFragment2() { AddNewFragment(1); }
    void AddFragment3() { AddNewFragment(2); }
    void AddFragment4() { AddNewFragment(3); }

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<FragmentPlace>> _fragmentPlaces;
    std::vector<engine::Ref<Arrows>> _arrows;
    std::vector<engine::Ref<MapFragment>> _mapFragments; ///< for designers to find them
    engine::Ref<MapFragmentsRepository> _mapFragmentsRepository;
    engine::Ref<MapConfig> _mapConfig;
    engine::Ref<Vel::Sound> _sound;
    // A shared_ptr can hold a type that is only declared, so the tween header is not needed here.
    std::shared_ptr<engine::Tween> swap;
    bool isLocked = false; ///< while something moves

    void StartGame(engine::Object* sender, const MapPuzzleStartEvent& eventData);
    void OnFinishLoading(int saveId);
    void ResetPuzzle();
    bool RestoreFragments();
    void OnFragmentTurns(engine::Object* sender, const MapFragmentTurnsEvent& eventData);
    void OnFragmentClicked(engine::Object* sender, const MapFragmentClickedEvent& eventData);
    void OnArrowsClicked(engine::Object* sender, const ArrowsClickedEvent& eventData);
    void OnAbsentFragmentApplied(engine::Object* sender, const AddAbsentFragmentEvent& eventData);
    void AddNewFragment(int absentFragmentIndex);
    engine::Routine CheckOnceTheScriptWaits();
    void AddFragment(int absentFragmentIndex);
    void SwapFragments(int indexFrom, int indexTo, float swapDuration, engine::Reaction onComplete);
    void SetElementsInteractable(bool isInteractable);
    void CheckForWin();
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::MapPuzzle
