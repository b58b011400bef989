/*
 * Checks that CSV text is cut into a grid and written back unharmed. The grid is indexed by column
 * first and row second, and it carries one spare column and one spare cell at the end of each
 * column, so expected columns end in "".
 */
#include "scripting/CSVReader.h"
#include "engine/core/Log.h"
#include <gtest/gtest.h>

using Vel::CSVReader;

TEST(CSVReader, SplitsCells)
{
    using Row = CSVReader::Row;
    const std::pair<std::string, Row> cases[] = {
        {R"(a,"b,c","d""e")", {"a", "b,c", "d\"e"}},
        {"a,,", {"a", "", ""}},
        {R"(",a)", {"", "a"}}, // a stray quote spoils no more than its cell
        {R"("a,")", {"a,"}},
    };
    for (const auto& [line, cells] : cases)
    {
        const auto grid = CSVReader::SplitCsvGrid(line);
        ASSERT_EQ(grid.size(), cells.size() + 1) << line;
        for (std::size_t x = 0; x < cells.size(); ++x)
            EXPECT_EQ(grid[x], Row({cells[x], ""})) << line;
    }
    EXPECT_TRUE(CSVReader::SplitCsvGrid("\r\n\n").empty());
}

TEST(CSVReader, FitsRowsToTheHeader)
{
    engine::LogCapture log;
    // The blank line makes no row. The short row is logged but keeps its place with an empty Note,
    // while the long one loses "more" without a log line.
    const auto grid = CSVReader::SplitCsvGrid("ID,Text,Note\r\n\r\n1,Hello\r2,Bye,x,more\n");

    ASSERT_EQ(grid.size(), 4u);
    EXPECT_EQ(grid[0], CSVReader::Row({"ID", "1", "2", ""}));
    EXPECT_EQ(grid[2], CSVReader::Row({"Note", "", "x", ""}));
    ASSERT_EQ(log.Lines().size(), 1u);
    EXPECT_TRUE(log.Contains("Error importing file row: 1, line ID: 1 - its column count (2) differs from the header + "
                             "(3). Skipping."));
}

TEST(CSVReader, ReadsWhatItWrites)
{
    // The input is a list of rows, but grid[2] below is a column: the third cell of both rows.
    const std::string text = CSVReader::CreateCSVGrid({{"a", "b,c", "d\"e"}, {"1", "", "\""}});
    EXPECT_EQ(text, "a,\"b,c\",\"d\"\"e\"\n1,,\"\"\"\"\n");

    const auto grid = CSVReader::SplitCsvGrid(text);
    EXPECT_EQ(grid[2], CSVReader::Row({"d\"e", "\"", ""}));
}
