#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

// The LZF compression: fast, but less dense than gzip, and without a checksum.

std::string CompressLzf(std::string_view bytes);
/// None when the data is damaged in a way that shows.
std::optional<std::string> DecompressLzf(std::string_view compressed);

} // namespace engine
