/*
 * Turns the lists in GameEvents.inc into one struct for each event, inside the namespace of its
 * list. The type alone tells these events apart, as the bus keeps separate subscribers for each
 * type.
 */
#pragma once
#include "engine/reflect/ForEach.h"
#include "game/services/Tinmoor2Event.h"

// Each event that scripts can post or wait for is a class of its own, without fields.

#define GAME_EVENT(Name)                                                                                               \
    struct Name : Tinmoor2Event                                                                                        \
    {                                                                                                                  \
    };
// The included table takes its meaning from whichever EVENT_LIST is defined at that point: here it
// declares types, in EventContainer.cpp it builds the catalogue. Undefining the macro afterwards
// leaves the name free for that.
#define EVENT_LIST(list, space, ...)                                                                                   \
    namespace space                                                                                                    \
    {                                                                                                                  \
    REFLECT_FOR_EACH(GAME_EVENT, __VA_ARGS__)                                                                          \
    }
#include "game/services/GameEvents.inc"
#undef EVENT_LIST
#undef GAME_EVENT
