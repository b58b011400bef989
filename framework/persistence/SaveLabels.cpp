/*
 * Looks up a slot label, or the line ID of its translations, by one index; both choices must keep
 * the same order.
 */
#include "persistence/SaveLabels.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SaveLabels)

namespace Vel
{

std::string SaveLabels::GetTranslatableString(int index) const
{
    return index == 1 ? defaultImportLabel : index == 2 ? defaultAutosaveLabel : defaultSaveLabel;
}

int SaveLabels::GetTranslationID(int index) const
{
    return index == 1 ? importLabelID : index == 2 ? autosaveLabelID : saveLabelID;
}

} // namespace Vel
