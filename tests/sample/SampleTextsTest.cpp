/*
 * Reads the sample's JSON files without starting the game. SetUp gathers the speech lines by their
 * ID and checks that none lacks a translation; Check then walks through each other file and
 * compares the texts it finds with the line they point to. Paths are relative, so the tests must
 * run from the folder that holds "sample".
 */
#include <filesystem>
#include <fstream>
#include <gtest/gtest.h>
#include <map>
#include <nlohmann/json.hpp>

/// Whatever the player reads in the sample's scenes has a translation, and the line that knows it is the right one.
class SampleTextsTest : public testing::Test
{
protected:
    std::map<int, std::string> lines;

    static nlohmann::json Read(const std::filesystem::path& file)
    {
        std::ifstream stream(file);
        // Faulty JSON throws and so fails the test; comments in the files are allowed.
        return nlohmann::json::parse(stream, nullptr, true, true);
    }

    void SetUp() override
    {
        const nlohmann::json speech = Read("sample/assets/managers/speech.json");
        for (const nlohmann::json& line : speech["lines"])
        {
            const int id = line["lineID"];
            EXPECT_TRUE(lines.emplace(id, line["text"]).second) << "two lines have the ID " << id;
            // Language 0 is the original, so language 1 has its translation at index 0. A list
            // that is too short throws at that index.
            for (std::size_t language = 1; language < speech["Languages"].size(); ++language)
                EXPECT_NE(line["translationText"].at(language - 1), "") << "of line " << id;
        }
    }

    void Check(const nlohmann::json& value)
    {
        for (const char* field : {"messageText", "hotspotName", "speechLabel", "label"})
        {
            const bool isText = value.is_object() && value.contains(field) && value[field].is_string();
            const std::string text = isText ? value[field] : "";
            // A text that is one bracket from end to end, such as "[name]", is not for
            // translation; "[name] waits" is.
            const bool isToken = text.starts_with('[') && text.find(']') == text.size() - 1;
            const bool isForDesigners = field == std::string("label") && !value.contains("lineID");
            if (text.empty() || isToken || isForDesigners) continue;

            // Reached only with an object, since other values give an empty text above. Without a
            // lineID the -1 is looked up and reported.
            const auto line = lines.find(value.value("lineID", -1));
            if (line == lines.end()) ADD_FAILURE() << "'" << text << "' has no line";
            else EXPECT_EQ(line->second, text) << "by line " << line->first;
        }
        if (!value.is_structured()) return;
        // Goes through the elements of an array or the values of an object, however deep they lie.
        for (const nlohmann::json& part : value)
            Check(part);
    }
};

TEST_F(SampleTextsTest, EveryTextIsTranslated)
{
    for (const auto& entry : std::filesystem::recursive_directory_iterator("sample"))
    {
        if (entry.path().extension() != ".json" || entry.path().filename() == "speech.json") continue;

        SCOPED_TRACE(entry.path().string());
        Check(Read(entry.path()));
    }
}
