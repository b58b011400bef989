/*
 * Chooses the folder for a player's data and prepares it for writing. `FindDataFolder` only works
 * out a path; `OpenDataFolder` touches the disk and reports whether saving can work.
 */
#include "DataFolder.h"
#include "Files.h"
#include <cerrno>
#include <cstdlib>
#include <unistd.h>

namespace engine
{

namespace
{

std::filesystem::path Environment(const char* name)
{
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::optional<std::filesystem::path> UsualFolder(std::string_view gameName)
{
    const auto data = Environment("XDG_DATA_HOME");
    // A relative or unset variable is passed over, and the next place is tried.
    if (data.is_absolute()) return PathInside(data, gameName);

    const auto home = Environment("HOME");
    if (home.is_absolute()) return PathInside(home / ".local/share", gameName);

    return std::nullopt;
}

} // namespace

std::filesystem::path FindDataFolder(std::string_view gameName, const std::filesystem::path& chosen)
{
    std::error_code error;
    if (!chosen.empty()) return std::filesystem::absolute(chosen, error);
    // `/dev/null` is no folder, so creating this path fails and `OpenDataFolder` returns the
    // error.
    return UsualFolder(gameName).value_or("/dev/null/no-data-folder");
}

std::error_code OpenDataFolder(const std::filesystem::path& folder)
{
    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) return error;
    // Creating a folder that exists succeeds even if it is read-only.
    if (access(folder.c_str(), W_OK | X_OK) != 0) return {errno, std::generic_category()};

    RemoveUnfinishedFiles(folder);
    return {};
}

} // namespace engine
