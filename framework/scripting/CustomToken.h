#pragma once
#include <string>

namespace Vel
{

/// A text that stands in for "[token:ID]" wherever texts are shown.
struct CustomToken
{
    int ID = 0;
    std::string replacementText;
};

} // namespace Vel
