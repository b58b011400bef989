// Languages that come while the game runs
#include "engine/core/Text.h"
#include "engine/graphics/TextLayout.h"
#include "engine/resources/TextAsset.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "persistence/Options.h"
#include "scripting/CSVReader.h"
#include "speech/RuntimeLanguages.h"
#include "speech/SpeechManager.h"

namespace Vel
{

void RuntimeLanguages::ImportRuntimeTranslation(const engine::TextAsset* textAsset, const std::string& languageName,
                                                int newTextColumn, bool ignoreEmptyCells, bool isRTL)
{
    if (!textAsset || textAsset->text.empty()) return;
    // Column 0 holds the line IDs, so the first usable text column is 1. ProcessTranslationFile
    // relies on this check when it indexes the grid.
    if (newTextColumn <= 0)
    {
        VelDebug::LogWarning("Error importing language from " + textAsset->name +
                             " - newTextColumn must be greater than zero, as the first column is reserved for ID "
                             "numbers.");
        return;
    }

    const int existing = LanguageNameToIndex(languageName);
    // The reading direction of a known language is overwritten too, so leaving out isRTL turns it
    // back to left to right.
    if (existing >= 0) languages[existing].isRightToLeft = isRTL;
    const int index = existing >= 0 ? existing : CreateLanguage(languageName, isRTL);

    // The text layout keeps its own copy of the direction, which has to follow when the language
    // in use is the one imported.
    if (index == Options::GetLanguage()) engine::TextLayout::languageReadsFromRight = isRTL;

    ProcessTranslationFile(index, textAsset->text, newTextColumn, ignoreEmptyCells);
    VelDebug::Log((existing >= 0 ? "Updated language " : "Created new language ") + languageName);
}

// Gives the new language the original text on the lines already there, so that lines the table
// doesn't mention read as untranslated instead of blank.
int RuntimeLanguages::CreateLanguage(const std::string& name, bool isRTL)
{
    const int index = static_cast<int>(languages.size());
    languages.push_back({.name = name, .isRightToLeft = isRTL});
    for (auto& [lineID, line] : SpeechLines())
        UpdateRuntimeTranslation(lineID, index, line.text);
    return index;
}

// The grid is indexed by column, then by row: grid[0] holds the IDs and grid[column] the texts.
void RuntimeLanguages::ProcessTranslationFile(int languageIndex, const std::string& csvText, int column,
                                              bool ignoreEmptyCells)
{
    const std::vector<std::vector<std::string>> grid = CSVReader::SplitCsvGrid(csvText);
    if (std::ssize(grid) <= column)
    {
        VelDebug::LogWarning(
            "Cannot import translation file, as it does not have enough columns - searching for column index " +
            std::to_string(column));
        return;
    }
    // Row 0 is the header.
    for (std::size_t row = 1; row < grid[0].size(); ++row)
    {
        const std::string& cell = grid[0][row];
        if (cell.empty()) continue;

        const auto lineID = engine::ParseInt(cell);
        if (!lineID)
        {
            VelDebug::LogWarning("Error importing translation (ID:" + cell + ") on row #" + std::to_string(row) + ".");
            // One unreadable ID costs its own row only; the import goes on with the next.
            continue;
        }
        const std::string text = AddLineBreaks(grid[column][row]);
        // Unless empty cells are ignored, an empty cell overwrites an earlier translation with
        // blank text.
        if (!text.empty() || !ignoreEmptyCells) UpdateRuntimeTranslation(*lineID, languageIndex, text);
    }
}

void RuntimeLanguages::UpdateRuntimeTranslation(int lineID, int languageIndex, const std::string& translation)
{
    if (languageIndex <= 0)
    {
        VelDebug::LogWarning("The language index must be greater than zero.");
        return;
    }
    SpeechLine* line = FindLine(lineID);
    // An import can't add lines: IDs that the game doesn't know are passed over silently.
    if (!line) return;

    // Older languages that the line lacks read as untranslated.
    if (std::ssize(line->translationText) < languageIndex) line->translationText.resize(languageIndex, line->text);
    // Language 3 on a line with one translation: the list grows to three entries, the two new ones
    // hold the original text, and the entry at index 2 is then replaced.
    line->translationText[languageIndex - 1] = translation;
}

std::string RuntimeLanguages::AddLineBreaks(const std::string& text)
{
    // Turns "Hello[break]there" into two lines, so a table can hold a line break within a single
    // cell.
    return engine::ReplaceAll(text, "[break]", "\n");
}

} // namespace Vel
