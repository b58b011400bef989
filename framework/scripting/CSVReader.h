#pragma once
#include <string>
#include <vector>

namespace Vel
{

/// Tables as comma-separated text. A cell with a comma or a quote stands in quotes, and each quote in it is written
/// twice. A row ends with its line, also within quotes.
class CSVReader
{
public:
    using Row = std::vector<std::string>;

    /// Cells by column, then by row. The first row is the header, which says how many columns there are; one more
    /// column and row stay empty. Nothing for a text without rows.
    static std::vector<std::vector<std::string>> SplitCsvGrid(const std::string& csvText);
    static std::string CreateCSVGrid(const std::vector<Row>& rows);
};

} // namespace Vel
