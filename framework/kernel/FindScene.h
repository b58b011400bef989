#pragma once
#include <string>

namespace Vel
{

/// Whether there is a scene of this name: the project lists it, or the settings let scenes be found by their files.
bool FindScene(const std::string& name);

} // namespace Vel
