#pragma once
#include <string>

namespace engine
{

class Component;

/// Finds on its object what the component needs from there. Returns what is missing, as the end of a sentence that
/// begins with "since"; nothing when it can work. What it refers to must be able to work too.
std::string FillNeeds(Component& component);

} // namespace engine
