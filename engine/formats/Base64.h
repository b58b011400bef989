#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace engine
{

std::string ToBase64(std::string_view bytes);
/// None when it is not exactly what `ToBase64` would write.
std::optional<std::string> FromBase64(std::string_view text);

} // namespace engine
