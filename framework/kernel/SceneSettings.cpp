/*
 * Starts a scene and answers questions about its setup. At the start the player is placed, then
 * the saves are awaited, and only then do the start lists run. Sounds without a source of their
 * own play through the scene's default sound, and maps that are exchanged are passed on to their
 * followers. The static queries on perspective take the scene's override if there is one, else the
 * game's settings.
 */
#include "kernel/SceneSettings.h"
#include "characters/FollowSortingMap.h"
#include "characters/FollowTintMap.h"
#include "characters/SortingMap.h"
#include "characters/TintMap.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "inventory/InvVar.h"
#include "kernel/KickStarter.h"
#include "kernel/ManagerPackage.h"
#include "kernel/NavigationManager.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationMesh.h"
#include "navigation/PlayerStart.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Cutscene.h"
#include "sound/Sound.h"
#include <algorithm>
#include <optional>

REGISTER_TYPE(Vel::SceneSettings)

namespace Vel
{

// --- The start of the scene ---

void SceneSettings::OnInitGameEngine()
{
    if (NavigationManager* navigation = KickStarter::navigationManager()) navigation->OnAwake(navMesh);
}

engine::Routine SceneSettings::OnStart()
{
    // The player is placed before the wait, while the lists come after it, so that they find the
    // loaded state.
    AssignPlayerStart();
    co_await KickStarter::saveSystem()->AwaitSavesAtStart();
    PlayStartCutscene();
}

void SceneSettings::AssignPlayerStart()
{
    const SaveSystem* saves = KickStarter::saveSystem();
    PlayerStart* start = GetPlayerStart(saves->CurrentPlayerID(), false);
    if (start) return start->PlacePlayerAt();

    // A scene without a player needs no start, so the warning is left out there.
    if (KickStarter::player())
    {
        VelDebug::LogWarning("No default PlayerStart was found.  The Player and camera may not be set up correctly "
                             "until one is defined in the Scene Manager.");
    }
}

void SceneSettings::PlayStartCutscene()
{
    // The global lists come first, then the listeners, then the scene's own list.
    KickStarter::stateHandler()->PlayGlobalOnStart();
    EventManager::Call_OnStartScene();
    PlayStartList();
}

void SceneSettings::OnLoad()
{
    RunList(cutsceneOnLoad, actionListAssetOnLoad);
}

void SceneSettings::RunList(Cutscene* cutscene, ActionListAsset* asset)
{
    // Only the chosen source counts: with `AssetFile` and no asset nothing runs, even if a
    // cutscene is set.
    if (actionListSource == ActionListSource::AssetFile)
    {
        if (asset) asset->Interact();
    }
    else if (cutscene)
    {
        cutscene->Interact();
    }
}

PlayerStart* SceneSettings::GetPlayerStart(int playerID, bool canAcceptEmpty) const
{
    for (PlayerStart* start : engine::scenes.FindAll<PlayerStart>())
    {
        // The default start is left out of the search, so that it can't win over a start that
        // matches the previous scene. It is the answer when no other matches, and may be null.
        if (start != defaultPlayerStart && start->MatchesPreviousScene(playerID, canAcceptEmpty)) return start;
    }
    return defaultPlayerStart;
}

// --- What others ask ---

InvVar* SceneSettings::GetAttribute(int ID) const
{
    if (ID < 0) return nullptr;

    for (const auto& attribute : attributes)
    {
        // Empty entries are passed over; with equal IDs the first one wins.
        if (attribute && attribute->id == ID) return attribute.get();
    }
    return nullptr;
}

float SceneSettings::GetVerticalReductionFactor() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return overrideVerticalReductionFactor ? verticalReductionFactor : settings->verticalReductionFactor;
}

void SceneSettings::SetSortingMap(SortingMap* newSortingMap)
{
    // Set before the followers are told, so that those that look up the scene's map find the new
    // one.
    sortingMap = newSortingMap;
    const StateHandler* state = KickStarter::stateHandler();

    for (FollowSortingMap* follower : state->FollowSortingMaps())
        follower->UpdateSortingMap();
}

void SceneSettings::SetTintMap(TintMap* newTintMap)
{
    tintMap = newTintMap;
    for (FollowTintMap* follower : engine::scenes.FindAll<FollowTintMap>())
        follower->ResetTintMap();
}

void SceneSettings::PlayDefaultSound(engine::AudioClip* audioClip, bool doLoop, bool avoidRestarting)
{
    if (!audioClip) return;
    if (!defaultSound)
    {
        VelDebug::Log("Cannot play audio '" + audioClip->name +
                      "' since no Default Sound is defined in the scene - please assign one in the Scene Manager.");
        return;
    }

    const StateHandler* state = KickStarter::stateHandler();
    if (state->IsPaused() && !defaultSound->playWhilePaused)
    {
        VelDebug::LogWarning("Cannot play audio '" + audioClip->name + "' on Sound '" + defaultSound->GetName() +
                             "' while the game is paused - check 'Play while game paused?' on the Sound component's "
                             "Inspector.");
    }

    // A script may have given the scene another sound since.
    if (!defaultAudioSource || &defaultAudioSource->Owner() != &defaultSound->Owner())
        defaultAudioSource = defaultSound->GetComponent<engine::AudioSource>();
    if (!defaultAudioSource) return;

    // A one-shot leaves the clip of the source as it is, so it can sound over what is playing.
    if (!doLoop && !avoidRestarting)
    {
        defaultSound->SetMaxVolume();
        return defaultAudioSource->PlayOneShot(audioClip);
    }
    // Without a loop this point is reached only when restarts are to be avoided: the same clip
    // goes on if it still plays, while another clip replaces it.
    if (!doLoop && defaultAudioSource->GetClip() == audioClip && defaultSound->IsPlaying()) return;

    defaultAudioSource->SetClip(audioClip);
    defaultSound->Play(doLoop);
}

// --- How the scene is seen ---

namespace
{

// Both values come from the same place, so that a scene's perspective is never paired with the
// movement of the settings.
struct View
{
    CameraPerspective perspective;
    MovingTurning movingTurning;
};

/// None without settings.
std::optional<View> GetView()
{
    const SceneSettings* scene = KickStarter::sceneSettings();
    if (scene && scene->overrideCameraPerspective) return View{scene->cameraPerspective, scene->movingTurning};

    const SettingsManager* settings = KickStarter::settingsManager();
    return View{settings->cameraPerspective, settings->movingTurning};
}

bool IsFlatAnd(std::initializer_list<MovingTurning> choices)
{
    const std::optional<View> view = GetView();
    // The movement counts only in 2D: `Engine2D` left set in a 3D game gives false.
    return view && view->perspective == CameraPerspective::TwoD && std::ranges::count(choices, view->movingTurning);
}

} // namespace

bool SceneSettings::IsEngine2D()
{
    return IsFlatAnd({MovingTurning::Engine2D});
}

bool SceneSettings::IsTopDown()
{
    return IsFlatAnd({MovingTurning::TopDown});
}

bool SceneSettings::ActInScreenSpace()
{
    // `Engine2D` is included, so whenever `IsEngine2D` is true this is true as well.
    return IsFlatAnd({MovingTurning::ScreenSpace, MovingTurning::Engine2D});
}

Vel::CameraPerspective SceneSettings::CameraPerspective()
{
    const std::optional<View> view = GetView();
    return view ? view->perspective : Vel::CameraPerspective::ThreeD;
}

bool SceneSettings::OverridesCameraPerspective() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!overrideCameraPerspective) return false;
    if (cameraPerspective != settings->cameraPerspective) return true;

    // With equal perspectives a different movement is an override only in 2D. If both are 3D, the
    // result is false whatever `movingTurning` holds.
    return cameraPerspective == Vel::CameraPerspective::TwoD && movingTurning != settings->movingTurning;
}

} // namespace Vel
