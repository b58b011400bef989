#pragma once
#include "engine/core/Object.h"
#include <functional>

namespace engine
{

/// Calls back for each object that this one's fields refer to, also in the records that it owns. None is left out.
void ForEachReference(const Object& object, const std::function<void(Object& target)>& visit);

} // namespace engine
