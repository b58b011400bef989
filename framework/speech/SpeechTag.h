#pragma once
#include <string>
#include <vector>

namespace Vel
{

/// A word by which designers sort lines.
struct SpeechTag
{
    int ID = 0;
    std::string label;

    explicit SpeechTag(std::string label) : label(std::move(label)) {}
    /// With an ID that none of the others has.
    explicit SpeechTag(const std::vector<int>& usedIDs);
};

} // namespace Vel
