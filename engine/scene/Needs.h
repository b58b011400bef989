#pragma once
#include <functional>
#include <string>

namespace engine
{

class Component;
class Type;

/// Finds on its object what the component needs from there. Returns what is missing, as the end of a sentence that
/// begins with "since"; nothing when it can work. What it refers to must be able to work too.
std::string FillNeeds(Component& component);

/// For components of this class that need more than references: tells what is missing, in the same way. Added at
/// start-up to a class that has NEEDS; returns true.
bool AddNeed(const Type& (*type)(), std::function<std::string(Component& component)> findMissing);

} // namespace engine
