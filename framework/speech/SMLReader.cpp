/*
 * Converts between tables of text and spreadsheet XML. Reading gathers the rows of the worksheets
 * into one list and then turns it on its side, so that the result is indexed by column first.
 * Writing takes rows as they are, cuts long sheets into several worksheets that repeat the header,
 * and numbers the worksheets in one run. The header row sets the width in both directions.
 */
#include "speech/SMLReader.h"
#include "engine/core/Text.h"
#include "kernel/VelDebug.h"
#include <algorithm>
#include <pugixml.hpp>
#include <utility>

namespace Vel
{

// --- Reading ---

std::optional<std::vector<std::vector<std::string>>> SMLReader::SplitXMLGrid(const std::string& xmlText)
{
    // The parser treats a prefix as part of the element name, so "ss:Table" wouldn't match
    // "Table". Only elements lose the prefix; attributes keep it.
    const std::string plain = engine::ReplaceAll(engine::ReplaceAll(xmlText, "<ss:", "<"), "</ss:", "</");
    pugi::xml_document document;
    // The whitespace option keeps a cell that consists of blanks alone, which the default parsing
    // would drop.
    const pugi::xml_parse_result result =
        document.load_string(plain.c_str(), pugi::parse_default | pugi::parse_ws_pcdata_single);
    if (!result)
    {
        VelDebug::LogWarning(std::string("Error importing XML file, exception: ") + result.description());
        return std::nullopt;
    }

    Sheet rows;
    for (const pugi::xml_node sheet : document.child("Workbook").children("Worksheet"))
    {
        // True from the second filled worksheet on, whose first row repeats the header that was
        // already read.
        bool isRepeatedHeader = !rows.empty();
        for (const pugi::xml_node row : sheet.child("Table").children("Row"))
        {
            // The exchange clears the flag as it reads it, so one row at most is skipped in each
            // worksheet.
            if (std::exchange(isRepeatedHeader, false)) continue;

            Row& cells = rows.emplace_back();
            for (const pugi::xml_node cell : row.children("Cell"))
                cells.emplace_back(cell.child("Data").text().get());
        }
    }
    if (rows.empty()) return std::vector<std::vector<std::string>>();

    // Every column is as long as the list of rows. Cells missing from a short row stay empty, and
    // cells beyond the header's width are dropped.
    std::vector<std::vector<std::string>> grid(rows.front().size(), std::vector<std::string>(rows.size()));
    for (std::size_t row = 0; row < rows.size(); ++row)
    {
        for (std::size_t column = 0; column < std::min(grid.size(), rows[row].size()); ++column)
            grid[column][row] = rows[row][column];
    }
    return grid;
}

// --- Writing ---

namespace
{

std::string EscapeXml(const std::string& text)
{
    // The ampersand has to go first; otherwise "<" would become "&lt;" and then "&amp;lt;".
    return engine::ReplaceAll(engine::ReplaceAll(engine::ReplaceAll(text, "&", "&amp;"), "<", "&lt;"), ">", "&gt;");
}

void WriteSheet(const SMLReader::Sheet& rows, int number, std::string& xml)
{
    const std::size_t columns = rows.empty() ? 0 : rows.front().size();
    xml += "<Worksheet ss:Name=\"Sheet" + std::to_string(number) + "\">\n<ss:Names/>\n";
    xml += "<ss:Table ss:DefaultRowHeight=\"12.75\" ss:DefaultColumnWidth=\"66\" ss:ExpandedRowCount=\"" +
           std::to_string(rows.size()) + "\" ss:ExpandedColumnCount=\"" + std::to_string(columns) + "\">\n";
    for (std::size_t row = 0; row < rows.size(); ++row)
    {
        // Row numbers in the format start at 1.
        xml += "<Row ss:Index=\"" + std::to_string(row + 1) + "\">\n";
        for (std::size_t column = 0; column < columns; ++column)
        {
            // A short row is filled up with empty cells, to match the column count declared above.
            const std::string cell = column < rows[row].size() ? rows[row][column] : std::string();
            xml += "<Cell>\n<Data ss:Type=\"String\">" + EscapeXml(cell) + "</Data>\n</Cell>\n";
        }
        xml += "</Row>\n";
    }
    xml += "</ss:Table>\n</Worksheet>\n";
}

} // namespace

std::string SMLReader::CreateXMLGrid(const Sheet& rows, int maxRows)
{
    return CreateXMLGrid(std::vector<Sheet>{rows}, maxRows);
}

std::string SMLReader::CreateXMLGrid(const std::vector<Sheet>& sheets, int maxRows)
{
    std::string xml = "<?xml version=\"1.0\" encoding=\"utf-8\"?><?mso-application progid=\"Excel.Sheet\"?>\n"
                      "<Workbook xmlns=\"urn:schemas-microsoft-com:office:spreadsheet\""
                      " xmlns:o=\"urn:schemas-microsoft-com:office:office\""
                      " xmlns:x=\"urn:schemas-microsoft-com:office:excel\""
                      " xmlns:x2=\"http://schemas.microsoft.com/office/excel/2003/xml\""
                      " xmlns:ss=\"urn:schemas-microsoft-com:office:spreadsheet\""
                      " xmlns:html=\"http://www.w3.org/TR/REC-html40\""
                      " xmlns:dt=\"uuid:C2F41010-65B3-11d1-A29F-00AA00C14882\">\n";
    int number = 0;
    for (const Sheet& sheet : sheets)
    {
        Sheet rest = sheet;
        // With a limit of 3, a header and four rows make two sheets: the header with rows 1 and 2,
        // then the header with rows 3 and 4. A limit of 1 leaves room for the header alone and the
        // loop would never end, so it counts as no limit.
        while (maxRows > 1 && std::ssize(rest) > maxRows)
        {
            WriteSheet(Sheet(rest.begin(), rest.begin() + maxRows), ++number, xml);
            // Starts at the second row, which keeps the header for the next sheet.
            rest.erase(rest.begin() + 1, rest.begin() + maxRows);
        }
        WriteSheet(rest, ++number, xml);
    }
    return xml + "</Workbook>\n";
}

} // namespace Vel
