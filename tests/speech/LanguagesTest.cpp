/*
 * Checks how the runtime languages choose a text for a line, number the enabled languages, convert
 * older settings, remember spoken lines and import a table during play. The tests edit the
 * manager's data, hand its languages over with TransferFromManager and then question the runtime
 * object. Index 0 is the original text, and the translation for language n is entry n - 1 of a
 * line.
 */
#include "engine/graphics/TextLayout.h"
#include "engine/resources/TextAsset.h"
#include "persistence/MainData.h"
#include "persistence/Options.h"
#include "speech/RuntimeLanguages.h"
#include "speech/SpeechLine.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class LanguagesTest : public FrameworkTest
{
protected:
    // Initialised after the base class is constructed, so KickStarter has to be ready by then.
    SpeechManager& manager = *KickStarter::speechManager();
    RuntimeLanguages& languages = *KickStarter::runtimeLanguages();

    // Replaces the list and passes it on at once, since a change to the manager alone would leave
    // the runtime object with the old languages.
    void SetLanguages(const std::vector<Language>& newLanguages)
    {
        manager.Languages = newLanguages;
        languages.TransferFromManager();
    }

    // Writes the option directly, without the path through Options::SetLanguage that the layout
    // test takes.
    static void Choose(int language) { KickStarter::options()->optionsData.language = language; }
};

TEST_F(LanguagesTest, TranslatesByLineAndLanguage)
{
    SetLanguages(
        {{.name = "English"}, {.name = "French"}, {.name = "Breton", .fallbackLanguageIndex = 1}, {.name = "X"}});
    AddLine(1, "Sea", {"Mer", "Mor", ""});
    AddLine(2, "Lamp", {"Lampe", "", ""});
    // Has one translation for three languages. A missing entry gives an empty text and a warning,
    // whereas an empty entry, as in Lamp, falls back quietly.
    AddLine(3, "Wick", {"Mèche"});

    struct Case
    {
        const char* text;
        int id;
        int language;
        const char* expected;
        const char* warning;
    };
    // Lamp in language 2 is empty, so its fallback 1 supplies Lampe; language 3 names no fallback
    // and gives the original. The unknown ID 9 causes a warning for a translation but not for the
    // original, and the ID -1 causes none.
    const std::vector<Case> cases = {
        {"Sea", 1, 0, "Sea", ""},
        {"Sea", 1, 1, "Mer", ""},
        {"Lamp", 2, 2, "Lampe", ""}, // falls back on French
        {"Lamp", 2, 3, "Lamp", ""},  // on the original
        {"Wick", 3, 2, "", "does not exist"},
        {"Rope", 9, 0, "Rope", ""},
        {"Rope", 9, 1, "Rope", "Line ID (9) was not found"},
        {"Rope", -1, 1, "Rope", ""},
        {"", 1, 1, "", ""},
        {"Sea", 1, -1, "Sea", ""},
    };
    for (const Case& test : cases)
    {
        // Created anew for each case so that a warning from an earlier one doesn't count.
        const engine::LogCapture log;
        EXPECT_EQ(languages.GetTranslation(test.text, test.id, test.language), test.expected) << test.id;
        EXPECT_EQ(!log.Lines().empty(), *test.warning != 0) << test.text << test.language;
        EXPECT_TRUE(!*test.warning || log.Contains(test.warning));
    }

    Choose(1);
    EXPECT_EQ(languages.GetTranslation(1), "Mer");
    EXPECT_EQ(languages.GetCurrentLanguageText(3), "Mèche");
    // Each kind of text has one bit. Clearing the one for hotspots leaves these untranslated even
    // though the line has a translation.
    manager.translatableTextTypes = ~(1 << static_cast<int>(Vel_TextType::Hotspot));
    EXPECT_EQ(languages.GetTranslation("Sea", 1, 1, Vel_TextType::Hotspot), "Sea");
    EXPECT_EQ(languages.GetTranslation("Sea", 1, 1, Vel_TextType::Speech), "Mer");
}

TEST_F(LanguagesTest, CountsOnlyEnabledLanguagesForMenus)
{
    // Menus count 0 and 1 where the true indices are 0 and 2. Asking for the disabled B gives its
    // fallback 2, not the first enabled language, while 7 is out of range and gives 0.
    SetLanguages({{.name = "A"}, {.name = "B", .fallbackLanguageIndex = 2, .isDisabled = true}, {.name = "C"}});
    EXPECT_EQ(languages.GetNumEnabledLanguages(), 2);
    EXPECT_EQ(languages.EnabledLanguageToTrueIndex(0), 0);
    EXPECT_EQ(languages.EnabledLanguageToTrueIndex(1), 2);
    EXPECT_EQ(languages.TrueLanguageIndexToEnabledIndex(2), 1);
    EXPECT_EQ(languages.GetEnabledLanguageIndex(1), 2);
    EXPECT_EQ(languages.GetEnabledLanguageIndex(7), 0);

    SetLanguages({{.name = "A", .isDisabled = true}, {.name = "B"}});
    EXPECT_EQ(languages.GetEnabledLanguageIndex(0), 1);

    const engine::LogCapture log;
    // A list with nothing enabled is reported and its language is counted as enabled all the same.
    SetLanguages({{.name = "A", .isDisabled = true}});
    EXPECT_TRUE(log.Contains("At least one language must be enabled"));
    EXPECT_EQ(languages.GetNumEnabledLanguages(), 1);
}

TEST_F(LanguagesTest, TakesOverOlderData)
{
    manager.Languages.clear();
    manager.languages = {"Original", "Arabic"};
    // One flag more than there are names; the surplus must not create a third language. Ignoring
    // the original text becomes a disabled first language, and the old list is emptied once it is
    // converted.
    manager.languageIsRightToLeft = {false, true, true};
    manager.ignoreOriginalText = true;
    languages.TransferFromManager();

    ASSERT_EQ(languages.Languages().size(), 2);
    EXPECT_TRUE(languages.Languages()[0].isDisabled);
    EXPECT_TRUE(languages.LanguageReadsRightToLeft("Arabic"));
    EXPECT_TRUE(manager.languages.empty());
}

TEST_F(LanguagesTest, TextsAreLaidOutForThePlayersLanguage)
{
    SetLanguages({{.name = "English"}, {.name = "Hebrew", .isRightToLeft = true}});
    for (const int language : {1, 0, 1})
    {
        Options::SetLanguage(language);
        EXPECT_EQ(engine::TextLayout::languageReadsFromRight, language == 1);
    }
}

TEST_F(LanguagesTest, RemembersWhatIsSaidOnlyOnce)
{
    AddLine(12, "Once").onlyPlaySpeechOnce = true;
    AddLine(15, "Always");

    EXPECT_TRUE(languages.MarkLineAsSpoken(12));
    EXPECT_FALSE(languages.MarkLineAsSpoken(12));
    EXPECT_TRUE(languages.MarkLineAsSpoken(15));
    EXPECT_TRUE(languages.MarkLineAsSpoken(15));
    // Without an ID there is nothing to remember, so the line may be spoken.
    EXPECT_TRUE(languages.MarkLineAsSpoken(-1));

    MainData data;
    languages.SaveMainData(data);
    EXPECT_EQ(data.spokenLinesData, "12");
    // Loading replaces what was remembered, so 12 disappears. The empty part, the word and the
    // negative number are dropped, which leaves 3:7.
    data.spokenLinesData = "3::no:-4:7";
    languages.LoadMainData(data);
    languages.SaveMainData(data);
    EXPECT_EQ(data.spokenLinesData, "3:7");
}

TEST_F(LanguagesTest, ImportsATableWhileTheGameRuns)
{
    SetLanguages({{.name = "English"}, {.name = "French"}});
    AddLine(1, "Sea", {"Mer"});
    AddLine(2, "Lamp"); // lacks its French
    auto& table = engine::resources.Create<engine::TextAsset>("table");
    // Rows count from 0 with the header, so the unreadable ID x is in row 2. The break token
    // becomes a line break, the empty Welsh cell of Lamp leads back to the original, and row 7 has
    // no line to go to.
    table.text = "1,Text,Welsh\n1,Sea,Môr[break]mawr\nx,?,?\n2,Lamp,\n7,Unknown,?";

    const engine::LogCapture log;
    // Column 0 holds the IDs and column 9 doesn't exist in a table of three, so both are turned
    // down with a message.
    languages.ImportRuntimeTranslation(&table, "Welsh", 0);
    EXPECT_TRUE(log.Contains("newTextColumn must be greater than zero"));
    languages.ImportRuntimeTranslation(&table, "Welsh", 9);
    EXPECT_TRUE(log.Contains("not have enough columns"));

    languages.ImportRuntimeTranslation(&table, "Welsh", 2, true);
    EXPECT_TRUE(log.Contains("(ID:x) on row #2"));
    EXPECT_EQ(languages.GetTranslation("Sea", 1, 2), "Môr\nmawr");
    EXPECT_EQ(languages.GetTranslation("Lamp", 2, 2), "Lamp");
    EXPECT_EQ(languages.GetTranslation("Lamp", 2, 1), "Lamp");
    EXPECT_EQ(languages.GetTranslation("Sea", 1, 1), "Mer");

    // Another voice leaves the texts alone.
    languages.LoadAssetBundle(1);
    EXPECT_EQ(languages.GetTranslation("Sea", 1, 2), "Môr\nmawr");
}
