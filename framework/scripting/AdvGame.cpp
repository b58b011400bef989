/*
 * Offers text helpers for saved data and names: escaping, vectors as text, joining and numbering.
 */
#include "scripting/AdvGame.h"
#include "engine/core/Text.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/Resource.h"
#include <utility>

namespace Vel
{

std::string AdvGame::PrepareStringForSaving(const std::string& text)
{
    // Both signs have a meaning in saved text; ActiveList, for one, splits its fields at ":".
    // "a|b:c" becomes "a*PIPE*b*COLON*c".
    return engine::ReplaceAll(engine::ReplaceAll(text, "|", "*PIPE*"), ":", "*COLON*");
}

std::string AdvGame::PrepareStringForLoading(const std::string& text)
{
    return engine::ReplaceAll(engine::ReplaceAll(text, "*PIPE*", "|"), "*COLON*", ":");
}

std::string AdvGame::VectorToText(const engine::Vector3& vector)
{
    return engine::ToText(vector.x) + "," + engine::ToText(vector.y) + "," + engine::ToText(vector.z);
}

engine::Vector3 AdvGame::ParseVector(const std::string& text)
{
    const std::vector<std::string> parts = engine::Split(text, ",");
    // Anything but three parts gives the zero vector, while a single part that can't be read
    // counts as 0 and the others are kept.
    if (parts.size() != 3) return {};

    const auto number = [&](int index) { return engine::ParseFloat(parts[index]).value_or(0); };
    return {number(0), number(1), number(2)};
}

std::string AdvGame::CombineLanguageString(const std::string& string1, const std::string& string2,
                                           int /*languageIndex*/, bool separateWithSpace)
{
    if (string1.empty()) return string2;
    if (string2.empty()) return string1;
    // The space comes only between two texts that both have content, so no stray one is left at
    // either end.
    return string1 + (separateWithSpace ? " " : "") + string2;
}

std::string AdvGame::UniqueName(const std::string& name)
{
    constexpr int lastNumber = 19;

    std::string candidate = name;
    // If "Door" and "Door2" are taken, the result is "Door3". The search is bounded: after
    // "Door18" it returns "Door19" without looking that one up.
    for (int number = 2; number <= lastNumber && engine::scenes.FindObject(candidate); ++number)
    {
        candidate = name + std::to_string(number);
    }
    return candidate;
}

References* AdvGame::GetReferences()
{
    return Resource::References();
}

} // namespace Vel
