#pragma once
#include <map>
#include <span>
#include <string>

namespace engine
{
class SceneObject;
} // namespace engine

/// What there is to see and to hear in the sample game, but for its menus and short sounds.
class Picture
{
public:
    static Picture Look();

    /// A line for each thing that isn't as in one of those, which follow each other, or on its way between them.
    std::string Compare(std::span<const Picture> expected, double tolerance) const;

private:
    std::map<std::string, std::string> texts;
    std::map<std::string, double> numbers;

    void Describe(const engine::SceneObject& object);
};
