#pragma once
#include <filesystem>
#include <string_view>
#include <system_error>

namespace engine
{

/// Where a player's saves and preferences belong: `chosen`, or when that is empty the platform's usual place for the
/// game's name. Where there is none, it is a path at which nothing can be kept.
std::filesystem::path FindDataFolder(std::string_view gameName, const std::filesystem::path& chosen);

/// Creates the folder when it is missing, and clears it of what a killed program left half written.
/// An error when nothing can be saved there.
std::error_code OpenDataFolder(const std::filesystem::path& folder);

} // namespace engine
