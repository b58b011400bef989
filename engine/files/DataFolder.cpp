#include "DataFolder.h"
#include "Files.h"
#include <cstdlib>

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
    if (data.is_absolute()) return PathInside(data, gameName);

    const auto home = Environment("HOME");
    if (home.is_absolute()) return PathInside(home / ".local/share", gameName);

    return std::nullopt;
}

} // namespace

std::optional<std::filesystem::path> OpenDataFolder(std::string_view gameName, const std::filesystem::path& chosen,
                                                    std::error_code& error)
{
    error.clear();
    const auto folder = chosen.empty() ? UsualFolder(gameName) : std::filesystem::absolute(chosen, error);
    if (!folder) error = std::make_error_code(std::errc::no_such_file_or_directory);
    if (!error) std::filesystem::create_directories(*folder, error);
    if (error) return std::nullopt;

    return folder;
}

} // namespace engine
