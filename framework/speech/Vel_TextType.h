/*
 * Numbers the kinds of translatable text and registers their names for reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What kind of text a translation is for.
enum class Vel_TextType
{
    Speech = 0,
    Hotspot = 1,
    DialogueOption = 2,
    InventoryItem = 3,
    CursorIcon = 4,
    MenuElement = 5,
    HotspotPrefix = 6,
    JournalEntry = 7,
    InventoryProperty = 8,
    Variable = 9,
    Character = 10,
    Document = 11,
    // The values are explicit because 12 is skipped: Objective is at index 12 in the name list
    // below, but its value is 13.
    Objective = 13,
    Container = 14
};
ENUM_NAMES(Vel_TextType, Speech, Hotspot, DialogueOption, InventoryItem, CursorIcon, MenuElement, HotspotPrefix,
           JournalEntry, InventoryProperty, Variable, Character, Document, Objective, Container)

} // namespace Vel
