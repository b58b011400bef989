/*
 * Converts between comma-separated text and tables of strings. Reading splits the text into lines,
 * each line into cells, and then turns the rows into a grid addressed by column first. Writing
 * takes plain rows and quotes only the cells that need it, in the form that ReadCell undoes.
 */
#include "scripting/CSVReader.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include <algorithm>

namespace Vel
{

namespace
{

std::string ReadCell(std::string_view text)
{
    if (!text.starts_with('"') || !text.ends_with('"')) return std::string(text);
    // A lone quote is both start and end; without this check the length below, size - 2, would
    // wrap around.
    if (text.size() == 1) return {};

    return engine::ReplaceAll(text.substr(1, text.size() - 2), "\"\"", "\"");
}

CSVReader::Row ReadRow(std::string_view line)
{
    CSVReader::Row cells;
    std::size_t start = 0;
    // A comma separates where an even number of quotes follows it, so that a stray quote does little harm.
    auto quotesLeft = std::ranges::count(line, '"');
    // In a,"b,c" two quotes follow the first comma, so it separates; one follows the second, so
    // that comma stays in its cell.
    for (std::size_t i = 0; i < line.size(); ++i)
    {
        if (line[i] == '"') --quotesLeft;
        if (line[i] != ',' || quotesLeft % 2 != 0) continue;

        cells.push_back(ReadCell(line.substr(start, i - start)));
        start = i + 1;
    }
    cells.push_back(ReadCell(line.substr(start)));
    return cells;
}

} // namespace

std::vector<std::vector<std::string>> CSVReader::SplitCsvGrid(const std::string& csvText)
{
    std::vector<Row> rows;
    // A Windows line end becomes two breaks, and the empty line between them is dropped below.
    for (const std::string& line : engine::Split(engine::ReplaceAll(csvText, "\r", "\n"), "\n"))
    {
        if (!line.empty()) rows.push_back(ReadRow(line));
    }
    if (rows.empty()) return {};

    const std::size_t columnCount = rows.front().size();
    std::vector grid(columnCount + 1, std::vector<std::string>(rows.size() + 1));
    for (std::size_t y = 0; y < rows.size(); ++y)
    {
        // Cells beyond the header's width are left out without a warning.
        for (std::size_t x = 0; x < columnCount; ++x)
        {
            if (x < rows[y].size()) grid[x][y] = rows[y][x];
            else
                engine::LogWarning("Error importing file row: " + std::to_string(y) + ", line ID: " + rows[y].front() +
                                   " - its column count (" + std::to_string(rows[y].size()) +
                                   ") differs from the header + (" + std::to_string(columnCount) + "). Skipping.");
        }
    }
    return grid;
}

std::string CSVReader::CreateCSVGrid(const std::vector<Row>& rows)
{
    std::string text;
    for (const Row& row : rows)
    {
        Row cells = row;
        for (std::string& cell : cells)
        {
            // The cell say "hi" is written as "say ""hi""".
            if (cell.find_first_of(",\"") != cell.npos) cell = "\"" + engine::ReplaceAll(cell, "\"", "\"\"") + "\"";
        }
        text += engine::Join(cells, ",") + "\n";
    }
    return text;
}

} // namespace Vel
