#pragma once
#include <string>

namespace Vel
{

/// What every part of the framework needs for texts and scripts.
class AdvGame
{
public:
    // Save strings join records with "|" and fields with ":", which must not occur inside a value.
    static std::string PrepareStringForSaving(const std::string& text);
    static std::string PrepareStringForLoading(const std::string& text);
};

} // namespace Vel
