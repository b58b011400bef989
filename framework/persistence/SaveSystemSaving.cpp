/*
 * Turns a request to save into a written slot. The entry points settle on a slot ID and end in
 * SaveSaveGame, which checks for room and starts PrepareSaveRoutine. That routine waits until no
 * scene, script or other save is in the way, takes the picture, gathers the state of the running
 * game into saveData and hands it to a SaveOperation. OnCompleteSaveOperation then brings the
 * picture, the list and the options up to date. isSaving spans both halves, so that saves follow
 * one another, and newScreenshot carries the picture between them.
 */
#include "camera/MainCamera.h"
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "persistence/FileAccessState.h"
#include "persistence/LevelStorage.h"
#include "persistence/Options.h"
#include "persistence/SaveOperation.h"
#include "persistence/SaveSystem.h"
#include "persistence/iSaveFileHandler.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"

namespace Vel
{

// --- Which slot ---

void SaveSystem::SaveGame(int elementSlot, int saveID, bool useSaveID, bool overwriteLabel, const std::string& newLabel)
{
    SaveSystem* saves = KickStarter::saveSystem();
    if (!saves) return;

    // Without useSaveID, elementSlot is a position in the sorted list. A position outside it
    // becomes -1, and -1 asks for a new slot, also when the caller passes it as saveID.
    if (!useSaveID)
    {
        const bool isListed = elementSlot >= 0 && elementSlot < std::ssize(saves->foundSaveFiles);
        saveID = isListed ? saves->foundSaveFiles[elementSlot].saveID : -1;
    }
    if (saveID == -1) saves->SaveNewSaveGame(overwriteLabel, newLabel);
    else saves->SaveSaveGame(saveID, overwriteLabel, newLabel);
}

void SaveSystem::SaveNewGame(bool overwriteLabel, const std::string& newLabel)
{
    if (SaveSystem* saves = KickStarter::saveSystem()) saves->SaveNewSaveGame(overwriteLabel, newLabel);
}

void SaveSystem::SaveNewSaveGame(bool overwriteLabel, const std::string& newLabel)
{
    // GetNewSaveID gives -1 when no slot is free. That is out of range, so SaveSaveGame treats it
    // as a slot without room.
    SaveSaveGame(GetNewSaveID(), overwriteLabel, newLabel);
}

void SaveSystem::SaveAutoSave()
{
    constexpr int autosaveSlot = 0;
    // The empty label is replaced in PrepareSaveRoutine by the handler's default for this slot.
    if (SaveSystem* saves = KickStarter::saveSystem()) saves->SaveSaveGame(autosaveSlot, true, "");
}

// --- Saving ---

void SaveSystem::FailSaving(int saveID)
{
    EventManager::Call_OnSave(FileAccessState::Fail, saveID, nullptr);
}

static bool AreServicesThere()
{
    return KickStarter::runtimeVariables() && KickStarter::stateHandler() && KickStarter::runtimeInventory() &&
           KickStarter::runtimeLanguages() && KickStarter::playerMenus() && KickStarter::sceneChanger();
}

void SaveSystem::SaveSaveGame(int saveID, bool overwriteLabel, const std::string& newLabel)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    // A new slot needs an ID from 0 to slotCount - 1 and fewer saves than maxSaves, but a listed
    // one can be overwritten when the list is full. With maxSaves 5 and five saves counted, slot 3
    // passes if it is listed, and an unlisted slot 9 is refused.
    const bool isSlot = saveID >= 0 && saveID < slotCount;
    const bool hasRoom = isSlot && GetNumSaves() < settings.maxSaves;
    if (!hasRoom && !GetSaveFile(saveID))
    {
        VelDebug::LogWarning("Cannot save - maximum number of save files has already been reached.");
        return FailSaving(saveID);
    }
    // Told at the time of asking, not of writing. The routine may wait for many frames after this,
    // and Fail can still follow.
    EventManager::Call_OnSave(FileAccessState::Before, saveID, nullptr);

    if (settings.saveWithThreading && !AreServicesThere())
    {
        engine::LogWarning("Cannot save using threading - not all Persistent components found.");
        return FailSaving(saveID);
    }
    StartRoutine(PrepareSaveRoutine(saveID, overwriteLabel, newLabel));
}

bool SaveSystem::IsBetweenScenes() const
{
    return IsLoadUnderWay() || KickStarter::sceneChanger()->IsLoading() || !HasSceneBegun() ||
           engine::scenes.IsAdding();
}

/// On the way to another scene, only of those that go on there.
bool SaveSystem::IsScriptUnderWay()
{
    if (KickStarter::sceneChanger()->IsLoading()) return KickStarter::actionListAssetManager()->IsGameplayBlocked();

    const ActionListManager* lists = KickStarter::actionListManager();
    return lists && lists->IsGameplayBlocked();
}

// newLabel is taken by value, because the routine outlives the call that started it and a
// reference could dangle after the first co_await.
engine::Routine SaveSystem::PrepareSaveRoutine(int saveID, bool overwriteLabel, std::string newLabel)
{
    const engine::Application& application = *engine::Application::GetCurrent();
    const std::shared_ptr<const void> staysOpen = application.StayOpen();
    const SaveScreenshots whenToTake = KickStarter::settingsManager()->saveScreenshots;
    // Slot 0 is the one that SaveAutoSave writes to, so ExceptWhenAutosaving leaves out the
    // picture for that slot only.
    const bool takesScreenshot =
        whenToTake == SaveScreenshots::Always || (whenToTake == SaveScreenshots::ExceptWhenAutosaving && saveID != 0);
    // A script that begins meanwhile would be lost half done. The one that asked for this save may still run.
    const bool wasBlocked = IsScriptUnderWay();
    // If gameplay was blocked when the save was asked for, this stays false for the whole routine.
    // Otherwise a script that waits for its own save would hold it up forever.
    const auto isScriptNew = [this, wasBlocked] { return !wasBlocked && IsScriptUnderWay(); };
    // ClearAllData raises session. A different value later on means that saveData belongs to
    // another game than the one to be saved.
    const int askedIn = session;
    // The player may go to another profile meanwhile, whose slots are others.
    const int profileID = Options::GetActiveProfileID();
    // Looked up anew at each call, since the slot may be renamed or overwritten during the wait.
    const auto listedLabel = [this, saveID] { return GetSaveFile(saveID) ? GetSaveFile(saveID)->label : ""; };
    const std::string labelWhenAsked = listedLabel();
    // A copy of holdsStart raises its use count, and AwaitSavesAtStart holds the scene back while
    // that is above one. Setting this to null, or the end of the routine, lets the scene go on.
    std::shared_ptr<bool> heldStart;
    do
    {
        // Saves that overtake each other could leave the older one.
        while (session == askedIn && (IsBetweenScenes() || isSaving || isScriptNew()))
        {
            // On the way to another scene there is nothing to save but a picture that fades to black, or a game that is
            // half restored. The next scene begins once the game is saved there, unless a script goes on in it.
            if (isScriptNew()) heldStart = nullptr;
            else if (IsBetweenScenes()) heldStart = holdsStart;
            // When the application is ending, the loaded scene is activated from here, because the
            // save can't go on until the change of scene is over.
            if (application.IsEnding()) KickStarter::sceneChanger()->ActivateLoadedScene();
            if (IsBetweenScenes()) VelDebug::LogWarning("Delaying request to save due to the game currently loading.");
            co_await engine::EndOfFrame();
        }
        if (session != askedIn)
        {
            VelDebug::LogWarning("Cannot save - another game has begun meanwhile.");
            co_return FailSaving(saveID);
        }
        // Claimed before the wait for the picture, so that another routine in the loop above stays
        // there.
        isSaving = true;
        if (takesScreenshot) co_await TakeSaveScreenshot();
        // The picture takes at least a frame, in which a change of scene, a script or another game
        // may have begun. Then the claim is given up and the waiting starts again, and a change of
        // session ends the routine there.
        isSaving = session == askedIn && !IsBetweenScenes() && !isScriptNew();
    } while (!isSaving);

    const bool isProfileActive = profileID == Options::GetActiveProfileID();
    // The profile may have been deleted during the wait. No operation has taken over yet, so the
    // claim and the picture must be given up here.
    if (!isProfileActive && !Options::DoesProfileIDExist(profileID))
    {
        isSaving = false;
        engine::Destroy(std::exchange(newScreenshot, nullptr));
        co_return FailSaving(saveID);
    }

    const std::shared_ptr<iSaveFileHandler> handler = SaveFileHandler();
    // A slot that keeps its label takes it from the list, but the list is that of the active
    // profile. After a change of profile the label read at the start is used instead.
    if (!overwriteLabel) newLabel = isProfileActive ? listedLabel() : labelWhenAsked;
    else if (newLabel.empty()) newLabel = handler->GetDefaultSaveLabel(saveID);
    saveData.mainData.slotLabel = newLabel;
    SaveFile saveFile(saveID, profileID, newLabel, "", nullptr, "", 0);

    // All at one moment, so that nothing is in two places, or in none.
    LevelStorage& storage = *KickStarter::levelStorage();
    // There is no co_await from here to BeginOperation. One put in between would let the game run
    // on between two records.
    storage.StoreAllOpenLevelData();
    SaveCurrentPlayerData();
    SaveNonPlayerData(false);
    if (const PlayerInput* input = KickStarter::playerInput()) input->SaveMainData(saveData.mainData);
    if (const PlayerInteraction* interaction = KickStarter::playerInteraction())
        interaction->SaveMainData(saveData.mainData);
    if (const MainCamera* camera = KickStarter::mainCamera()) camera->SaveMainData(saveData.mainData);
    // True while AwaitSavesAtStart holds the scene back. RestoreGame then plays the start cutscene
    // instead of calling OnLoad.
    saveData.mainData.isAtSceneStart = *holdsStart;
    saveData.mainData.activeAssetLists = KickStarter::actionListAssetManager()->GetSaveData();
    storage.SavePersistentData(saveData.mainData);
    // isSaving stays set until OnCompleteSaveOperation, so the next save can't fill saveData
    // before this one is done.
    Owner().AddComponent<SaveOperation>().BeginOperation(saveData, saveFile);
}

void SaveSystem::OnCompleteSaveOperation(const SaveFile& saveFile, bool wasSuccessful, SaveOperation& operation)
{
    engine::Destroy(&operation);
    isSaving = false;
    KeepScreenshot(saveFile, wasSuccessful);
    if (!wasSuccessful) return;

    // The player may have gone to another profile meanwhile, whose slots are others.
    std::optional<SaveFile> written = SaveFileHandler()->GetSaveFile(saveFile.saveID, saveFile.profileID);
    if (!written) return FailSaving(saveFile.saveID);

    // The handler's entry gets the checksum of the data just written. The options record it, and
    // CompareSlotsWithOptions tells by it whether a slot has changed since.
    written->checksum = saveFile.checksum;
    if (saveFile.profileID == Options::GetActiveProfileID())
    {
        // Comes before UpdateSaveList, whose call of UpdateSaveLabels stores the options, and with
        // them the new last save.
        RememberLastSave(saveFile.saveID);
        UpdateSaveList(*written, saveFile.label);
        // Listeners get the entry as it now stands in the list, with its label. It was added just
        // above, so it is found.
        written = *GetSaveFile(saveFile.saveID);
    }
    EventManager::Call_OnSave(FileAccessState::After, saveFile.saveID, &*written);
}

/// Only now: a game that couldn't be saved leaves the slot the picture that it has.
void SaveSystem::KeepScreenshot(SaveFile saveFile, bool wasSuccessful)
{
    // Taken out of newScreenshot whatever the outcome, so the next save starts without a picture.
    // The texture is destroyed below, after the handler has had it.
    const engine::Ref<engine::Texture> screenshot = std::exchange(newScreenshot, nullptr);
    if (!screenshot) return;

    saveFile.screenShot = screenshot;
    if (wasSuccessful) SaveFileHandler()->SaveScreenshot(saveFile);
    engine::Destroy(screenshot);
}

// Keeps the IDs in the order of saving and without duplicates, the latest in lastSaveID. With 2 as
// the last and 1, 3 before it, a save to 3 leaves 3 as the last and 1, 2 before it. A negative
// lastSaveID means there is none and isn't passed on.
void SaveSystem::RememberLastSave(int saveID)
{
    OptionsData& options = KickStarter::options()->optionsData;
    std::vector<int> previous = options.GetPreviousSaveIDs();
    if (options.lastSaveID >= 0) previous.push_back(options.lastSaveID);
    options.lastSaveID = saveID;
    std::erase(previous, saveID);
    options.SetPreviousSaveIDs(previous);
}

// --- The picture ---

engine::Routine SaveSystem::TakeSaveScreenshot()
{
    isTakingSaveScreenshot = true;
    KickStarter::playerMenus()->PreScreenshotBackup();
    // Lets a frame go by after PreScreenshotBackup, so that the picture shows the menus as that
    // call has left them.
    co_await engine::EndOfFrame();
    // Left over from a round that PrepareSaveRoutine had to repeat.
    if (newScreenshot) engine::Destroy(newScreenshot);
    newScreenshot = GetScreenshotTexture();
    KickStarter::playerMenus()->PostScreenshotBackup();
    isTakingSaveScreenshot = false;
}

/// Of the game's part of the screen, as a picture that every device can keep.
static int GetScreenshotSide(float side, int screenSide)
{
    const float factor = KickStarter::settingsManager()->screenshotResolutionFactor;
    // Rounded down to a multiple of 4. A side of 1366 with a factor of 0.5 gives 683, and less the
    // remainder of 3 that is 680. The result stays between 4 and screenSide, which must itself be
    // at least 4 for std::clamp.
    const int wanted = std::min(static_cast<int>(side * factor), screenSide);
    return std::clamp(wanted - wanted % 4, 4, screenSide);
}

int SaveSystem::ScreenshotWidth()
{
    const MainCamera* camera = KickStarter::mainCamera();
    const int screen = engine::Screen::GetWidth();
    const auto side = camera ? camera->GetPlayableScreenArea(false, false).width : static_cast<float>(screen);
    return GetScreenshotSide(side, screen);
}

int SaveSystem::ScreenshotHeight()
{
    const MainCamera* camera = KickStarter::mainCamera();
    const int screen = engine::Screen::GetHeight();
    const auto side = camera ? camera->GetPlayableScreenArea(false, false).height : static_cast<float>(screen);
    return GetScreenshotSide(side, screen);
}

engine::Texture* SaveSystem::GetScreenshotTexture()
{
    const MainCamera* camera = KickStarter::mainCamera();
    // The save goes on without a picture, as KeepScreenshot leaves at once when there is none.
    if (!camera)
    {
        VelDebug::LogWarning("Cannot take screenshot - no main Camera found!");
        return nullptr;
    }
    const SettingsManager& settings = *KickStarter::settingsManager();
    const auto* target = engine::Cast<engine::RenderTexture>(settings.screenshotRenderTexture.Get());
    const int width = ScreenshotWidth(), height = ScreenshotHeight();
    engine::Picture picture =
        target ? engine::Resize(target->Read(), width, height)
               : engine::Screen::CaptureSmall(camera->GetPlayableScreenArea(false, false), width, height);
    if (settings.linearColorTextures) engine::ToLinear(picture);
    // Whoever calls this must destroy the texture. TakeSaveScreenshot keeps it in newScreenshot
    // for that.
    engine::Texture& texture = engine::resources.Create<engine::Texture>();
    texture.SetPicture(std::move(picture));
    return &texture;
}

} // namespace Vel
