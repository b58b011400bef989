#pragma once
#include "engine/reflect/EnumNames.h"
#include <string>

namespace Vel
{

/// How a step names a save slot.
enum class SelectSaveType
{
    Autosave,
    SetSlotIndex, ///< by its place in the list of saves, or on a menu that shows them
    SlotIndexFromVariable,
    SetSaveID
};
ENUM_NAMES(SelectSaveType, Autosave, SetSlotIndex, SlotIndexFromVariable, SetSaveID)

/// The place in the list of saves of what stands in the slot of a menu, which may be scrolled. Without names it is the
/// slot itself.
int GetListedSaveIndex(int slot, const std::string& menuName, const std::string& elementName);

/// Turns the variable that held a label in older data into a token for it.
void UpgradeLabel(std::string& label, int& variableID);

} // namespace Vel
