// Skipping cutscenes
#include "camera/MainCamera.h"
#include "characters/NPC.h"
#include "engine/audio/AudioSource.h"
#include "events/EventManager.h"
#include "interaction/dragging/Moveable.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActiveList.h"
#include "scripting/RuntimeActionList.h"
#include "scripting/ScriptRunner.h"
#include "sound/Sound.h"
#include <algorithm>

namespace Vel
{

// The list that can be skipped need not be the one that blocks the player. One in the background
// counts as soon as anything holds up gameplay, but not while the player can act.
bool ActionListManager::IsInSkippableCutscene() const
{
    return IsGameplayBlocked() &&
           std::ranges::any_of(AllLists(), [](const auto& record)
                               { return record->IsRunning() && record->actionList->IsSkippable(); });
}

// --- The skip queue ---

bool ActionListManager::HasSkipQueue() const
{
    return std::ranges::any_of(AllLists(),
                               [](const auto& record) { return record->IsRunning() && record->inSkipQueue; });
}

// A list that can't be skipped never joins. One that can joins when the caller already asked for
// it, or when no running list is in the queue, so that it opens a new one.
bool ActionListManager::CanAddToSkipQueue(const ActionList* list, bool originalValue) const
{
    return list->IsSkippable() && (originalValue || !HasSkipQueue());
}

void ActionListManager::ResetSkipVars(bool ignoreBlockCheck)
{
    if (!ignoreBlockCheck && IsGameplayBlocked()) return;

    for (const auto& record : AllLists())
        record->inSkipQueue = false;
}

// --- Skipping ---

void ActionListManager::EndCutscene()
{
    // Without this check a call during free play would cut off sounds and movements that belong to
    // no cutscene.
    if (!IsInSkippableCutscene()) return;

    const SettingsManager* settings = KickStarter::settingsManager();
    // The 400 frames are only an upper bound: Uncover sets them back to 0 as soon as nothing is
    // left to skip.
    if (settings->blackOutWhenSkipping && KickStarter::mainCamera())
        KickStarter::mainCamera()->ForceOverlayForFrames(400);

    EventManager::Call_OnSkipCutscene();
    StopSounds();
    FinishMoves();
    // AllLists returns a vector of its own, so the loop stays valid when a list that is skipped
    // ends or starts others.
    for (const auto& record : AllLists())
    {
        if (record->IsRunning() && record->actionList->IsSkippable()) record->actionList->SkipRest();
    }
    RunSkip();
    // When RunSkip has left a routine behind, that routine uncovers the screen at its end.
    // Otherwise all was done at once, and it happens here.
    if (!skip.IsRunning()) Uncover();
}

void ActionListManager::RunSkip()
{
    // A step that runs during a skip may lead back here. The pass that is under way goes on alone.
    if (scriptRunner.IsSkipping()) return;

    scriptRunner.RunSkipped();
    // What is left after the first pass goes to one routine, and a second is not started while
    // that one runs.
    if ((AreAnyListsSkipping() || scriptRunner.HasSkipped()) && !skip.IsRunning())
        skip = StartRoutine(SkipOverFrames());
}

/// Some steps must run as ever, and a list may wait for one that can't be skipped, or for the player.
engine::Routine ActionListManager::SkipOverFrames()
{
    while (AreAnyListsSkipping() || scriptRunner.HasSkipped())
    {
        co_await engine::NextFrame();
        // The player may get control back before all is done. From then on the rest is handed to
        // PlaySkipped instead of being run as skipped.
        if (IsGameplayBlocked()) scriptRunner.RunSkipped();
        else scriptRunner.PlaySkipped();
    }
    Uncover();
}

bool ActionListManager::AreAnyListsSkipping() const
{
    return std::ranges::any_of(AllLists(), [](const auto& record)
                               { return record->IsRunning() && record->actionList->IsSkipping(); });
}

void ActionListManager::Uncover()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->blackOutWhenSkipping && KickStarter::mainCamera())
        KickStarter::mainCamera()->ForceOverlayForFrames(0);
}

void ActionListManager::StopSounds()
{
    for (Sound* sound : EngineVersionHandler::FindObjectsOfType<Sound>())
    {
        const engine::AudioSource* source = sound->audioSource();
        // Loops and music go on, since they may belong to the scene rather than to a single step.
        if (source && !source->loop && sound->soundType != SoundType::Music) sound->Stop();
    }
}

/// What steps have set going without waiting for it, since later steps may go on from there. Who follows somebody, or
/// goes along a path of the scene, walks on.
void ActionListManager::FinishMoves()
{
    for (NPC* character : EngineVersionHandler::FindObjectsOfType<NPC>())
    {
        if (!character->GetFollowTarget()) character->FinishWay();
    }
    for (Moveable* moveable : EngineVersionHandler::FindObjectsOfType<Moveable>())
        moveable->EndMovement();
}

} // namespace Vel
