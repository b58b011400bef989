/*
 * Sorts script steps into groups and gives the enumerators their names as text for the reflection
 * code.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// How the catalogue of script steps is grouped.
enum class ActionCategory
{
    ActionList,
    Camera,
    Character,
    Container,
    Dialogue,
    Document,
    Engine,
    Hotspot,
    Input,
    Inventory,
    Menu,
    Moveable,
    Object,
    Objective,
    Physics,
    Player,
    Save,
    Scene,
    Sound,
    ThirdParty,
    Variable,
    Custom
};
// Repeats the enumerators in the same order, so a new category has to go into both lists.
ENUM_NAMES(ActionCategory, ActionList, Camera, Character, Container, Dialogue, Document, Engine, Hotspot, Input,
           Inventory, Menu, Moveable, Object, Objective, Physics, Player, Save, Scene, Sound, ThirdParty, Variable,
           Custom)

} // namespace Vel
