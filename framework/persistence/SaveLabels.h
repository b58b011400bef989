#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "speech/ITranslatable.h"

namespace Vel
{

/// What save slots are called.
class SaveLabels : public engine::Object, public ITranslatable
{
    REFLECT(SaveLabels, engine::Object, defaultSaveLabel, saveLabelID, defaultImportLabel, importLabelID,
            defaultAutosaveLabel, autosaveLabelID)

public:
    // Each with the line ID of its translations; -1 for none
    std::string defaultSaveLabel = "Save";
    int saveLabelID = -1;
    std::string defaultImportLabel = "Import";
    int importLabelID = -1;
    std::string defaultAutosaveLabel = "Autosave";
    int autosaveLabelID = -1;

    /// Of the import label for 1, of the autosave label for 2, else of the save label.
    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;
};

} // namespace Vel
