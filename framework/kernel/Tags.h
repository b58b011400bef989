#pragma once
#include <string_view>

namespace Vel
{

/// The tags that the framework itself uses.
class Tags
{
public:
    static constexpr std::string_view mainCamera = "MainCamera";
    static constexpr std::string_view untagged = "Untagged";
};

} // namespace Vel
