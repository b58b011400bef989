#pragma once
#include "engine/core/Object.h"
#include "engine/math/Color.h"
#include "engine/reflect/Reflect.h"
#include "scripting/ActionCategory.h"
#include <string>

namespace Vel
{

class Action;

/// One class of steps in the catalogue.
class ActionType : public engine::Object
{
    REFLECT(ActionType, engine::Object, fileName, category, title, description, isEnabled, color)

public:
    std::string fileName; ///< the class's name
    ActionCategory category = ActionCategory::Custom;
    std::string title;
    std::string description;
    bool isEnabled = true; ///< offered to designers
    engine::Color color = engine::Color::White;

    ActionType() = default;
    ActionType(std::string fileName, const Action& action);
    ActionType(const ActionType& other);

    bool IsMatch(const ActionType* other) const;
    /// Custom steps sort last.
    std::string GetFullTitle(bool forSorting = false) const;
};

} // namespace Vel
