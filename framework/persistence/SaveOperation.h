#pragma once
#include "engine/core/Deferred.h"
#include "engine/scene/Component.h"
#include "persistence/SaveData.h"
#include "persistence/SaveFile.h"
#include "persistence/SingleLevelData.h"
#include <optional>
#include <string>

namespace Vel
{

class iFileFormatHandler;
class iSaveFileHandler;

/// Writes one save: it has every service fill its part of the record, makes the record a text, and hands that to the
/// handler of the slots. With threading, only the first of these holds the game up.
class SaveOperation : public engine::Component
{
    REFLECT(SaveOperation, engine::Component)

public:
    void BeginOperation(SaveData& saveData, const SaveFile& saveFile);
    /// Without waiting for a frame.
    void Finish();
    bool Matches(const SaveFile* saveFile) const;

    /// The text of a slot, out of that of the game and that of its scenes.
    static std::string MergeData(std::string_view mainData, std::string_view levelData);

protected:
    void OnFrame() override;
    void OnApplicationQuit() override;

private:
    /// All that is written, as it was when the player saved.
    struct Snapshot
    {
        SaveData saveData;
        std::vector<SingleLevelData> rooms;
        bool isCompressed = false;
        const iFileFormatHandler* format;

        std::string ToText() const;
    };

    struct Outcome
    {
        std::string allData;
        std::optional<bool> isWritten; ///< none when the main thread has yet to write it
    };

    std::optional<SaveFile> requestedSave;
    std::shared_ptr<iSaveFileHandler> handler;
    engine::Deferred<Outcome> thread;

    static void FillMainData(MainData& mainData);
    static Outcome Write(const Snapshot& snapshot, const SaveFile& saveFile, iSaveFileHandler* handler);
    void Complete(Outcome outcome);
};

} // namespace Vel
