/*
 * Round trips of saved games as text, and the refusal of texts that are damaged. The parameterized
 * tests run once for each of the three format handlers: the fixture puts its parameter in force in
 * SaveSystem, which is shared state, and takes it out again after the test. A saved game is two
 * parts joined by a double pipe, which is then compressed as a whole and read back in the opposite
 * order. The tests at the end need no parameter and look at compression, a missing JSON field and
 * the options text by themselves.
 */
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/formats/Base64.h"
#include "engine/formats/Gzip.h"
#include "persistence/CompressionHelper.h"
#include "persistence/FileFormatHandler_Binary.h"
#include "persistence/FileFormatHandler_Json.h"
#include "persistence/FileFormatHandler_Xml.h"
#include "persistence/OptionsData.h"
#include "persistence/RememberData.h"
#include "persistence/SaveData.h"
#include "persistence/SaveSystem.h"
#include "persistence/Serializer.h"
#include "tests/persistence/SavedRecords.h"
#include "tests/support/TemporaryFolder.h"
#include <fstream>
#include <random>

using namespace Vel;

namespace
{

/// Two recorders' records with the same fields.
struct DoorData : RememberData
{
    REFLECT_RECORD(DoorData, RememberData, isOn)

    bool isOn = false;
};

struct LampData : RememberData
{
    REFLECT_RECORD(LampData, RememberData, isOn)

    bool isOn = false;
};

// The same record in two builds of a game; the names are as long, so that one can stand for the other in a text.

struct RoomOfOld
{
    // Both of these fields are in RoomToday as well, in the same order, so a text of this record
    // differs from one of today's only by fields that are absent.
    REFLECT_VALUE(RoomOfOld, number, name)

    int number = 0;
    std::string name;
};

struct RoomToday
{
    // The new fields stand before, between and after the old ones, so a reader that went by
    // position alone would mix them up. Two of them start with values other than empty or false,
    // which shows whether an absent field keeps its initial value.
    REFLECT_VALUE(RoomToday, colors, number, isDark, name, exits)

    std::vector<std::string> colors = {"white"};
    int number = 0;
    bool isDark = true;
    std::string name;
    std::vector<ScriptData> exits;
};

// A double pipe inside a part would look like the border between the two parts, so "a||b" becomes
// "a*DOUBLEPIPE*b". Each part has to be escaped before they are joined, or the border itself would
// be replaced.
std::string Escape(const std::string& part)
{
    return engine::ReplaceAll(part, "||", "*DOUBLEPIPE*");
}

/// A saved game in the format in force.
std::string SlotText(const SaveData& saveData, const std::vector<SingleLevelData>& rooms)
{
    // The flag puts the name of the format in front of the main data, so the whole text starts
    // with it. The rooms go straight through the handler in force and follow the border.
    return Escape(Serializer::SerializeObject(saveData, true)) + "||" +
           Escape(SaveSystem::FileFormatHandler().SerializeAllRoomData(rooms));
}

class SaveTextTest : public testing::TestWithParam<std::shared_ptr<const iFileFormatHandler>>
{
protected:
    engine::LogCapture log;

    void SetUp() override { SaveSystem::SetFileFormatHandler(GetParam()); }
    void TearDown() override { SaveSystem::SetFileFormatHandler(nullptr); }
};

// The last argument names each run after its format. Test names have to be unique and made of
// letters, digits and underscores, so GetSaveMethod must keep to that for a new handler too.
INSTANTIATE_TEST_SUITE_P(Formats, SaveTextTest,
                         testing::Values(std::make_shared<FileFormatHandler_Binary>(),
                                         std::make_shared<FileFormatHandler_Json>(),
                                         std::make_shared<FileFormatHandler_Xml>()),
                         [](const auto& info) { return info.param->GetSaveMethod(); });

} // namespace

REGISTER_TYPE(DoorData)
REGISTER_TYPE(LampData)
REGISTER_TYPE(RoomOfOld)
REGISTER_TYPE(RoomToday)

TEST_P(SaveTextTest, KeepsEveryFieldOfASavedGame)
{
    const auto saveData = RecordFiller::Filled<SaveData>();
    const auto rooms = RecordFiller::Filled<std::vector<SingleLevelData>>();

    const std::string slotText = SlotText(saveData, rooms);
    EXPECT_TRUE(slotText.starts_with(GetParam()->GetSaveMethod()));
    const auto text = SaveSystem::DecompressString(SaveSystem::CompressString(slotText));
    // This has to be an ASSERT: it leaves the test when decompression gave nothing, before the
    // result is dereferenced below.
    ASSERT_EQ(text, slotText);

    const auto readData = SaveSystem::ExtractMainData(*text);
    const auto readRooms = SaveSystem::ExtractSceneData(*text);
    ASSERT_TRUE(readData && readRooms);
    ExpectSame(saveData, *readData);
    ExpectSame(rooms, *readRooms);

    // A game with no values set and no rooms must come back as the defaults and an empty list, not
    // as a failure.
    const auto newGame = SaveSystem::ExtractMainData(SlotText({}, {}));
    ASSERT_TRUE(newGame);
    ExpectSame(SaveData(), *newGame);
    EXPECT_EQ(SaveSystem::ExtractSceneData(SlotText({}, {}))->size(), 0);
}

TEST_P(SaveTextTest, GivesARecorderOnlyItsOwnRecord)
{
    DoorData door;
    door.objectID = 7;
    door.isOn = true;
    const std::string text = Serializer::SaveScriptData(door);

    // The door and the lamp have the same fields, so only the type named in the text can tell them
    // apart.
    EXPECT_FALSE(Serializer::LoadScriptData<LampData>(text));
    EXPECT_FALSE(Serializer::LoadScriptData<SaveData>(text));
    EXPECT_FALSE(Serializer::LoadScriptData<DoorData>(""));
    // Asking with another type or with an empty text is an ordinary miss, so it gives no record
    // and also writes nothing to the log.
    EXPECT_EQ(log.Lines().size(), 0);

    const auto read = Serializer::LoadScriptData<DoorData>(text);
    ASSERT_TRUE(read);
    EXPECT_EQ(read->objectID, 7);
    EXPECT_TRUE(read->isOn);
}

TEST_P(SaveTextTest, ReadsWhatWasSavedBeforeTheRecordGainedFields)
{
    const bool isBinary = GetParam()->GetSaveMethod() == "Binary";
    // In the binary format the type's name is hidden by Base64, so the text is decoded, changed
    // and encoded again. The other formats hold the name in plain sight.
    const auto renamed = [=](const std::string& text, std::string_view from, std::string_view to)
    {
        return isBinary ? engine::ToBase64(engine::ReplaceAll(*engine::FromBase64(text), from, to))
                        : engine::ReplaceAll(text, from, to);
    };
    const std::vector<RoomOfOld> saved = {{7, "Hall"}, {8, "Attic"}};
    const auto read = GetParam()->DeserializeObject<std::vector<RoomToday>>(
        renamed(GetParam()->SerializeObject(saved), "RoomOfOld", "RoomToday"));
    ASSERT_TRUE(read);
    ASSERT_EQ(read->size(), 2);
    // The second room is looked at, since it is read correctly only if the reader also got past
    // the first one, with its absent fields.
    EXPECT_EQ(read->back().number, 8);
    EXPECT_EQ(read->back().name, "Attic");
    EXPECT_EQ(read->back().colors, std::vector<std::string>{"white"});
    EXPECT_TRUE(read->back().isDark);
    EXPECT_EQ(log.Lines().size(), 0);

    // A field that nobody knows shows that the text is damaged.
    EXPECT_FALSE(GetParam()->DeserializeObject<std::vector<RoomOfOld>>(
        renamed(GetParam()->SerializeObject(std::vector<RoomToday>(1)), "RoomToday", "RoomOfOld")));
}

TEST_P(SaveTextTest, RefusesEveryTextThatIsCutShort)
{
    SaveData saveData;
    saveData.playerData.resize(1);
    const std::string text = Serializer::SerializeObject(saveData, true);
    // Short lengths are tried one by one and longer ones in growing steps: below 50 the step is 1,
    // at 1000 it is 21. That keeps the number of attempts small for a long text.
    for (std::size_t length = 1; length < text.size(); length += 1 + length / 50)
    {
        // Without clearing, a message from an earlier length would hide that this one was refused
        // silently.
        log.Clear();
        EXPECT_FALSE(Serializer::DeserializeObject<SaveData>(text.substr(0, length))) << length;
        EXPECT_FALSE(log.Lines().empty()) << length;
    }
    // Surplus after a complete record is refused as well. Four letters are a whole group in
    // Base64.
    EXPECT_FALSE(Serializer::DeserializeObject<SaveData>(text + "AAAA"));
}

TEST_P(SaveTextTest, SurvivesDamagedTexts)
{
    SaveData saveData;
    saveData.playerData.resize(2);
    saveData.playerData[0].attachmentPointDatas.resize(3);
    saveData.mainData.persistentScriptData.push_back({5, "data"});
    const std::string whole = Serializer::SerializeObject(saveData);
    const bool isBinary = GetParam()->GetSaveMethod() == "Binary";
    // Damage is done to the decoded bytes, because most changes to the Base64 text itself would
    // test little beyond the decoder. The text is saved without the format's name in front, so it
    // can be decoded as it is.
    const std::string original = isBinary ? *engine::FromBase64(whole) : whole;

    // The fixed seed lets a failing round be repeated. What a damaged text yields isn't checked,
    // since some changes leave it readable; the calls just have to return.
    std::mt19937 random(20150101);
    const auto below = [&random](std::size_t limit) { return random() % limit; };
    for (int round = 0; round < 1500; ++round)
    {
        std::string text = original;
        for (std::size_t changes = 1 + below(3); changes > 0; --changes)
        {
            const std::size_t position = below(text.size());
            switch (below(4))
            {
            case 0: text[position] = static_cast<char>(below(256)); break;
            // The shift binds tighter than the exclusive or, so exactly one bit flips: with a
            // shift of 3, 'A' (0x41) becomes 'I' (0x49).
            case 1: text[position] = static_cast<char>(text[position] ^ 1 << below(8)); break;
            case 2: text.erase(position, 1 + below(20)); break;
            case 3: text.insert(position, text.substr(below(text.size()), below(200))); break;
            }
            // The next change takes a remainder by the text's size, which must not be zero.
            if (text.empty()) text = "?";
        }
        if (isBinary) text = engine::ToBase64(text);
        Serializer::DeserializeObject<SaveData>(text);
    }
}

TEST_P(SaveTextTest, NeverTrustsALength)
{
    // Each claims far more than it holds.
    const std::string deep(200'000, '[');
    // Tens of thousands of levels are opened and none is closed. A reader that calls itself for
    // each level without a limit would run out of stack here.
    std::string tags;
    for (int depth = 0; depth < 50'000; ++depth)
        tags += "<a>";
    for (const std::string& text : {deep, "<?xml version=\"1.0\"?>" + tags, std::string(100'000, 'A')})
    {
        EXPECT_FALSE(Serializer::DeserializeObject<SaveData>(text));
    }

    std::string stream = *engine::FromBase64(FileFormatHandler_Binary().SerializeObject(std::vector<PlayerData>(1)));
    // The number of elements starts six bytes before the type's name, lowest byte first. If the
    // layout of the stream changes, this distance has to change with it.
    const std::size_t countAt = stream.find("Vel.PlayerData") - 6;
    // These claim 2147483647 elements, then -1, then 2 where there is one. The last replaces just
    // the lowest byte of the count. None contains a zero byte, so strlen gives the full length.
    for (const char* count : {"\xFF\xFF\xFF\x7F", "\xFF\xFF\xFF\xFF", "\x02"})
    {
        std::string changed = stream;
        changed.replace(countAt, strlen(count), count);
        EXPECT_FALSE(FileFormatHandler_Binary().DeserializeObject<std::vector<PlayerData>>(engine::ToBase64(changed)));
    }
}

TEST(SaveCompressionTest, RefusesWhatIsDamagedOrClaimsAnotherSize)
{
    const engine::LogCapture log;
    std::string text;
    for (int number = 0; text.size() < 100'000; ++number)
        text += engine::ToText(number);
    text.resize(100'000);
    const std::string compressed = SaveSystem::CompressString(text);
    // 100000 is 0x000186A0, so the bytes are A0 86 01 00. The first three give "oIYB", and the
    // zero byte after them begins with "A".
    EXPECT_TRUE(compressed.starts_with("oIYBA")); // the length, lowest byte first
    EXPECT_EQ(SaveSystem::DecompressString(compressed), text);
    EXPECT_EQ(SaveSystem::DecompressString(SaveSystem::CompressString("")), "");

    const std::string bytes = *engine::FromBase64(compressed);
    // Four bytes of length come first, so the compressed stream alone can be put behind another
    // length.
    const std::string stream = bytes.substr(4);
    std::string flipped = bytes;
    flipped[bytes.size() / 2] ^= 1;
    // The false lengths are 67108863, 1, -1 and 2130706432. They are built with an explicit size
    // of 4, because a plain literal would end at its first zero byte.
    const std::vector<std::pair<const char*, std::string>> damaged = {
        {"empty", ""},
        {"cut short", bytes.substr(0, bytes.size() - 1)},
        {"continued", bytes + "x"},
        {"changed", flipped},
        {"shorter than it says", std::string("\xFF\xFF\xFF\x03", 4) + stream},
        {"longer than it says", std::string("\x01\x00\x00\x00", 4) + stream},
        {"negative length", std::string("\xFF\xFF\xFF\xFF", 4) + stream},
        {"over the limit", std::string("\x00\x00\x00\x7F", 4) + stream},
    };
    for (const auto& [name, data] : damaged)
    {
        EXPECT_FALSE(SaveSystem::DecompressString(engine::ToBase64(data))) << name;
    }
    EXPECT_FALSE(SaveSystem::DecompressString("no Base64"));
    // Each refusal writes one line, eight from the table and one for the text that isn't Base64.
    // As the log is never cleared, this also shows that the successful calls above wrote nothing.
    EXPECT_EQ(log.Lines().size(), damaged.size() + 1);

    // A text of 65 MiB is too long to be compressed and gives an empty result.
    EXPECT_EQ(SaveSystem::CompressString(std::string(65 * 1024 * 1024, 'x')), "");
}

TEST(SaveCompressionTest, HelperKeepsTextsAndFiles)
{
    std::mt19937 random(1);
    std::string noise;
    for (int count = 0; count < 30'000; ++count)
        noise += static_cast<char>(random());
    // Random bytes hardly shrink, while the doubled noise repeats at a distance of 30000, which is
    // still within the 32768 bytes that gzip can look back.
    for (const std::string& bytes : {std::string(), std::string("ab"), std::string(5000, 'a'), noise, noise + noise})
    {
        const std::string compressed = CompressionHelper::CompressBytes(bytes);
        EXPECT_EQ(CompressionHelper::DecompressBytes(compressed), bytes);
        EXPECT_EQ(CompressionHelper::DecompressString(CompressionHelper::CompressString(bytes)), bytes);
        // The check for emptiness guards the remainder by the size. Each round keeps at least one
        // byte, then overwrites one; as above, the call merely has to return.
        for (int round = 0; round < 200 && !compressed.empty(); ++round)
        {
            std::string damaged = compressed.substr(0, 1 + random() % compressed.size());
            damaged[random() % damaged.size()] = static_cast<char>(random());
            CompressionHelper::DecompressBytes(damaged);
        }
    }
    EXPECT_LT(CompressionHelper::CompressBytes(std::string(5000, 'a')).size(), 100);

    const TemporaryFolder folder;
    const auto file = folder.path / "text";
    // The stream is a temporary, so the file is written and closed at the end of this statement,
    // before it is compressed.
    std::ofstream(file) << "one two one two one two";
    EXPECT_TRUE(CompressionHelper::CompressFile(file));
    EXPECT_TRUE(CompressionHelper::DecompressFile(file));
    std::string content;
    std::getline(std::ifstream(file), content);
    EXPECT_EQ(content, "one two one two one two");
    EXPECT_FALSE(CompressionHelper::DecompressFile(folder.path / "missing"));
}

TEST(JsonTextTest, RefusesARecordWithoutItsFirstField)
{
    const engine::LogCapture log;
    const FileFormatHandler_Json json;
    const std::string text = json.SerializeObject(TransformData());
    // The comma is cut out together with the field, so the text stays well-formed JSON and only
    // the field is missing.
    EXPECT_TRUE(json.DeserializeObject<TransformData>(engine::ReplaceAll(text, "\"parentIsNPC\":false,", "")));
    EXPECT_FALSE(json.DeserializeObject<TransformData>(engine::ReplaceAll(text, "\"bringBack\":false,", "")));
}

TEST(OptionsTextTest, StartsAnewAfterTheFormatHasChanged)
{
    OptionsData options(3);
    options.label = "Anna";
    const FileFormatHandler_Json json;
    const std::string oldText = Serializer::SerializeObject(options, true, &json);
    // The text names a format other than the one in force, so fresh options come back, with the
    // label "Profile 1" instead of "Anna".
    EXPECT_EQ(Serializer::DeserializeOptionsData(oldText)->label, "Profile 1");

    // The same options written in the format in force keep their label and ID, so the fresh start
    // above is due to the format alone.
    const auto read = Serializer::DeserializeOptionsData(Serializer::SerializeObject(options, true));
    EXPECT_EQ(read->label, "Anna");
    EXPECT_EQ(read->ID, 3);
}
