#pragma once
#include "engine/reflect/EnumNames.h"
#include <string>

namespace Vel
{

class Objective;
class ObjectiveState;

/// Which text of an objective shows.
enum class SelectedObjectiveLabelType
{
    Title,
    Description,
    StateLabel,
    StateDescription,
    StateType
};
ENUM_NAMES(SelectedObjectiveLabelType, Title, Description, StateLabel, StateDescription, StateType)

/// One text of an objective, as the player reads it. Without a state, texts that belong to one are empty.
struct ObjectiveText
{
    std::string text;
    int lineID = -1; ///< of its translations

    static ObjectiveText Find(const Objective& objective, const ObjectiveState* state, SelectedObjectiveLabelType type,
                              int language);
};

} // namespace Vel
