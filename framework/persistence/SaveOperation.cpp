/*
 * Carries a save from the running game to its slot. BeginOperation gathers the state on the main
 * thread, Write turns it into text and hands that to the file handler, and Complete reports the
 * result. With threading on, Write runs as a deferred task whose outcome OnFrame or Finish
 * collects; otherwise it all happens within BeginOperation. A handler that doesn't support threads
 * is held back from a threaded Write, and Complete then calls it. `requestedSave` and `handler`
 * must stay set until Complete has run.
 */
#include "persistence/SaveOperation.h"
#include "characters/Player.h"
#include "engine/core/Background.h"
#include "engine/core/Text.h"
#include "engine/formats/Gzip.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/input/ActiveInput.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "persistence/FileAccessState.h"
#include "persistence/LevelStorage.h"
#include "persistence/SaveSystem.h"
#include "persistence/Serializer.h"
#include "persistence/iSaveFileHandler.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/Timer.h"
#include "scripting/VariablesManager.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::SaveOperation)

namespace Vel
{

// Compares just the two numbers, so a different label or time still matches. False for null, or
// when no save was requested.
bool SaveOperation::Matches(const SaveFile* saveFile) const
{
    return saveFile && requestedSave && requestedSave->saveID == saveFile->saveID &&
           requestedSave->profileID == saveFile->profileID;
}

void SaveOperation::BeginOperation(SaveData& saveData, const SaveFile& saveFile)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    requestedSave = saveFile;
    requestedSave->screenShot = nullptr; // nothing of the game goes to another thread

    // Listeners get their own copy, which keeps the picture; what they write to it doesn't reach
    // the request.
    SaveFile announced = saveFile;
    if (settings.saveWithThreading) EventManager::Call_OnPrepareSaveThread(&announced);
    // Comes after the event, so main data that a listener changes is still caught.
    FillMainData(saveData.mainData);

    handler = SaveSystem::SaveFileHandler();
    const bool isWrittenThere = !settings.saveWithThreading || handler->SupportsSaveThreading();
    // The work doesn't capture `this`: it gets a snapshot, a copy of the request and the handler.
    // A null handler makes Write produce the text only.
    auto work = [snapshot = Snapshot{saveData, KickStarter::levelStorage()->allLevelData, settings.saveCompression,
                                     &SaveSystem::FileFormatHandler()},
                 file = *requestedSave, handler = isWrittenThere ? handler : nullptr]
    { return Write(snapshot, file, handler.get()); };

    if (settings.saveWithThreading) thread = engine::Deferred<Outcome>(std::move(work));
    else Complete(work());
}

void SaveOperation::FillMainData(MainData& mainData)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const Player* player = KickStarter::player();
    KickStarter::stateHandler()->SaveMainData(mainData);
    mainData.movementMethod = static_cast<int>(settings.movementMethod);
    mainData.activeInputsData = ActiveInput::CreateSaveData(settings.activeInputs);
    mainData.timersData = Timer::CreateSaveData(KickStarter::variablesManager()->timers);
    mainData.currentPlayerID = player ? player->ID() : settings.GetEmptyPlayerID();
    KickStarter::runtimeInventory()->SaveMainData(mainData);
    KickStarter::runtimeVariables()->SaveMainData(mainData);
    KickStarter::playerMenus()->SaveMainData(mainData);
    KickStarter::runtimeLanguages()->SaveMainData(mainData);
    KickStarter::sceneChanger()->SaveMainData(mainData);
    mainData.sceneNames = engine::scenes.GetBuildScenes();
}

// --- Perhaps on another thread ---

std::string SaveOperation::MergeData(std::string_view mainData, std::string_view levelData)
{
    // The separator must not occur inside a part. Example: `a||b` and `c` become
    // `a*DOUBLEPIPE*b||c`, so a reader has to split first and restore the pipes afterwards.
    const auto escape = [](std::string_view part) { return engine::ReplaceAll(part, "||", "*DOUBLEPIPE*"); };
    return escape(mainData) + "||" + escape(levelData);
}

std::string SaveOperation::Snapshot::ToText() const
{
    // Compression covers the joined text, so a reader has to expand it before splitting off the
    // main data, which comes first.
    const std::string text =
        MergeData(Serializer::SerializeObject(saveData, true, format), format->SerializeAllRoomData(rooms));
    return isCompressed ? SaveSystem::CompressString(text) : text;
}

SaveOperation::Outcome SaveOperation::Write(const Snapshot& snapshot, const SaveFile& saveFile,
                                            iSaveFileHandler* handler)
{
    // The callback below writes to this local, so a handler has to answer before its Save returns.
    Outcome outcome;
    // An exception becomes a failed outcome, so Complete still runs and the game hears of it.
    try
    {
        outcome.allData = snapshot.ToText();
        // Empty text counts as a failure, and is never handed to the handler to replace a stored
        // slot.
        if (outcome.allData.empty()) outcome.isWritten = false;
        else if (handler)
            handler->Save(saveFile, outcome.allData, [&](bool wasSuccessful) { outcome.isWritten = wasSuccessful; });
    }
    catch (const std::exception& fault)
    {
        VelDebug::LogWarning("Could not save the game. Exception: " + std::string(fault.what()));
        outcome.isWritten = false;
    }
    return outcome;
}

// --- On the main thread again ---

void SaveOperation::OnFrame()
{
    const bool isDone = engine::background.isAwaited || thread.IsReady();
    if (thread.HasResult() && isDone) Complete(thread.Take());
}

void SaveOperation::OnApplicationQuit()
{
    Finish();
}

// Unlike OnFrame, this doesn't ask whether the thread is ready, so a save under way at quitting is
// completed and not dropped.
void SaveOperation::Finish()
{
    if (thread.HasResult()) Complete(thread.Take());
}

void SaveOperation::Complete(Outcome outcome)
{
    // Tests whether there is an answer, not whether it is true: a failed write holds false and
    // isn't tried again, while no value means that Write had no handler.
    if (!outcome.isWritten)
        handler->Save(*requestedSave, outcome.allData, [&](bool wasSuccessful) { outcome.isWritten = wasSuccessful; });

    // Taken from the text as stored, after any compression.
    requestedSave->checksum = engine::Checksum(outcome.allData);
    const bool wasSuccessful = outcome.isWritten.value_or(false);
    // This event is for failure only, and carries no SaveFile; SaveSystem is told of both results.
    if (!wasSuccessful) EventManager::Call_OnSave(FileAccessState::Fail, requestedSave->saveID, nullptr);
    KickStarter::saveSystem()->OnCompleteSaveOperation(*requestedSave, wasSuccessful, *this);
}

} // namespace Vel
