/*
 * Writes a table as XML and reads it back, checking markup, entities, blanks and empty cells, then
 * reads an empty and a broken document.
 */
#include "speech/SMLReader.h"
#include "engine/core/Log.h"
#include <gtest/gtest.h>

using Vel::SMLReader;

TEST(SMLReaderTest, TablesComeBackAsTheyWere)
{
    const SMLReader::Sheet rows = {
        {"ID", "Text"}, {"1", "Salt & <b>pepper</b>"}, {"2", "&lt;"}, {"3", " a "}, {"4", ""}};
    // However many rows are written at a time, the result has to be one grid. The grid is indexed
    // by column first, the source by row first.
    for (const int maxRows : {0, 2, 3, 9})
    {
        const auto grid = SMLReader::SplitXMLGrid(SMLReader::CreateXMLGrid(rows, maxRows));
        ASSERT_TRUE(grid);
        ASSERT_EQ(grid->size(), 2);
        for (std::size_t row = 0; row < rows.size(); ++row)
        {
            ASSERT_EQ((*grid)[1].size(), rows.size()) << maxRows;
            EXPECT_EQ((*grid)[0][row], rows[row][0]);
            EXPECT_EQ((*grid)[1][row], rows[row][1]);
        }
    }

    const engine::LogCapture log;
    EXPECT_TRUE(SMLReader::SplitXMLGrid("<Workbook/>")->empty());
    EXPECT_FALSE(SMLReader::SplitXMLGrid("<Workbook>"));
    EXPECT_TRUE(log.Contains("Error importing XML file, exception: "));
}
