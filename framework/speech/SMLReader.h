#pragma once
#include <optional>
#include <string>
#include <vector>

namespace Vel
{

/// Tables as spreadsheets in XML, to exchange texts with translators.
class SMLReader
{
public:
    using Row = std::vector<std::string>;
    using Sheet = std::vector<Row>;

    /// Cells by column, then by row. Worksheets follow each other, with the header of the first one only. None for a
    /// text that can't be read.
    static std::optional<std::vector<std::vector<std::string>>> SplitXMLGrid(const std::string& xmlText);

    /// The first row is the header, which says how many columns there are. A sheet with more rows than the most goes on
    /// in others, each with the header; 0 for no such limit.
    static std::string CreateXMLGrid(const Sheet& rows, int maxRows = 0);
    static std::string CreateXMLGrid(const std::vector<Sheet>& sheets, int maxRows = 0);
};

} // namespace Vel
