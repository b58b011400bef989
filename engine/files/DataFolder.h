#pragma once
#include <filesystem>
#include <optional>
#include <string_view>
#include <system_error>

namespace engine
{

/// The folder that keeps a player's saves and preferences, created when missing. None sets `error`.
/// It is `chosen`, or when that is empty the platform's usual place for the game's name.
std::optional<std::filesystem::path> OpenDataFolder(std::string_view gameName, const std::filesystem::path& chosen,
                                                    std::error_code& error);

} // namespace engine
