/*
 * Describes a step class by copying category, title and description from an instance of it, so the
 * entry doesn't need the instance afterwards.
 */
#include "scripting/ActionType.h"
#include "engine/reflect/Register.h"
#include "scripting/Action.h"

REGISTER_TYPE(Vel::ActionType)

namespace Vel
{

ActionType::ActionType(std::string fileName, const Action& action)
    : fileName(std::move(fileName)),
      category(action.Category()),
      title(action.Title()),
      description(action.Description())
{
}

ActionType::ActionType(const ActionType& other)
    : engine::Object(),
      fileName(other.fileName),
      category(other.category),
      title(other.title),
      description(other.description),
      isEnabled(other.isEnabled),
      color(other.color)
{
}

// The class name, the enabled flag and the colour are not compared, so entries that differ only in
// these still match.
bool ActionType::IsMatch(const ActionType* other) const
{
    return other && description == other->description && title == other->title && category == other->category;
}

std::string ActionType::GetFullTitle(bool forSorting) const
{
    // The prefix takes the place of the category name and puts a custom step "Fade" at "ZZFade",
    // behind titles that begin with an ordinary category name.
    if (forSorting && category == ActionCategory::Custom) return "ZZ" + title;
    return std::string(engine::NameOf(category)) + ": " + title;
}

} // namespace Vel
