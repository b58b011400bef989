#pragma once
#include <optional>
#include <string>
#include <utility>

namespace Vel
{

/// Remembers a text that the game may replace, and the line that translates it. A new text has no translations unless
/// it brings a line of its own; once it is the designed one again, it has those again.
class DesignedText
{
public:
    /// The line ID of the new text. The same text keeps the one that it has.
    int FindLineID(const std::string& text, int lineID, const std::string& newText, int newLineID)
    {
        if (!designed) designed = {text, lineID};
        if (newLineID >= 0) return newLineID;
        if (newText == text) return lineID;
        return newText == designed->first ? designed->second : -1;
    }

private:
    std::optional<std::pair<std::string, int>> designed; ///< none as long as nothing has replaced it
};

} // namespace Vel
