#pragma once
#include <filesystem>
#include <optional>
#include <string>
#include <string_view>
#include <system_error>

namespace engine
{

/// The whole content of a file, text or bytes. None sets `error`.
std::optional<std::string> ReadFile(const std::filesystem::path& file, std::error_code& error);

/// Replaces the content of a file, all or nothing: after a failure or a crash it still holds what it held before.
/// Its folder must exist. What can be made again needn't last through a power cut, which takes much less time; then it
/// may be found damaged.
[[nodiscard]] std::error_code WriteFile(const std::filesystem::path& file, std::string_view content,
                                        bool mustLast = true);

/// Removes what `WriteFile` had begun when its program was killed; what another program is just writing stays.
void RemoveUnfinishedFiles(const std::filesystem::path& folder);

/// The path of `name` below `folder`, or none when the name would lead out of it.
/// Names that come from data become paths only through here.
std::optional<std::filesystem::path> PathInside(const std::filesystem::path& folder, std::string_view name);

} // namespace engine
