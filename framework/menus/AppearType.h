/*
 * Names the conditions under which a menu comes up and lists them for reflection.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// When a menu shows.
enum class AppearType
{
    Manual,
    MouseOver,
    DuringConversation,
    OnInputKey,
    OnInteraction,
    OnHotspot,
    WhenSpeechPlays,
    DuringGameplay,
    OnContainer,
    WhileLoading,
    DuringCutscene,
    WhileInventorySelected,
    ExceptWhenPaused,
    DuringGameplayAndConversations,
    OnViewDocument
};
// Repeats the values in the order of the enum; a new value has to be added in both places.
ENUM_NAMES(AppearType, Manual, MouseOver, DuringConversation, OnInputKey, OnInteraction, OnHotspot, WhenSpeechPlays,
           DuringGameplay, OnContainer, WhileLoading, DuringCutscene, WhileInventorySelected, ExceptWhenPaused,
           DuringGameplayAndConversations, OnViewDocument)

} // namespace Vel
