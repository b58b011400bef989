#pragma once
#include "game/services/EventContainer.h"
#include <string>

/// The event that a step means, for steps to derive from: by its names, or by its positions in the catalogue.
class EventReference
{
public:
    int fieldIndex = -1;   ///< the position of the list
    int eventIndex = -1;   ///< the position of the event in its list
    std::string fieldName; ///< the list, such as "WaterPuzzleEvents"; wins over its position
    std::string eventName; ///< counts only where the list's name has changed the list's position

protected:
    /// None when the step's data name no event.
    const EventContainer::Prototype* FindEvent();

private:
    const EventContainer::List* events = nullptr;
};
