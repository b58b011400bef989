/*
 * Puts saves through random trouble, round after round: a process killed while it writes, bytes
 * changed in the file, and well-formed files with absurd values. The tests work on slot 1, which
 * ReadSlot and WriteSlot reach directly, past SaveSystem. What happens is drawn from one
 * generator, which Forger shares by reference. A game number set just before a load shows whether
 * the load has touched the game.
 */
#include "engine/formats/Base64.h"
#include "engine/reflect/Integer.h"
#include "engine/reflect/Register.h"
#include "kernel/SceneChanger.h"
#include "persistence/LevelStorage.h"
#include "persistence/SaveOperation.h"
#include "persistence/Serializer.h"
#include "tests/persistence/SavingFixture.h"
#include "tests/support/Rounds.h"
#include <csignal>
#include <random>
#include <sys/mman.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace Vel;

/// What can happen to saves, again and again.
class SaveDangersTest : public SavingFixture
{
protected:
    engine::LogCapture log;
    // The seed is fixed, so a run draws the same numbers as the one before it, and a failing round
    // can be met again.
    std::mt19937 random{20151225};

    // The limit must not be 0, as nothing can be divided by it.
    std::size_t Below(std::size_t limit) { return random() % limit; }

    std::string ReadSlot() const
    {
        std::ostringstream text;
        text << std::ifstream(SlotFile(1), std::ios::binary).rdbuf();
        return text.str();
    }
    void WriteSlot(const std::string& text) const { std::ofstream(SlotFile(1), std::ios::binary) << text; }
};

// --- A program that is killed ---

TEST_F(SaveDangersTest, AProgramKilledWhileItSavesLeavesAWholeSave)
{
    // Shared memory, since after the fork an ordinary variable would be a separate copy in each
    // process, and the parent would never see how far the child had counted.
    auto* finished =
        static_cast<int*>(mmap(nullptr, sizeof(int), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
    // The first round needs a save to load.
    SaveSystem::SaveGame(1);
    for (int round = 0; round < Rounds(10); ++round)
    {
        Load(1);
        *finished = GameNumber();
        const pid_t child = fork();
        if (child == 0)
        {
            while (true)
            {
                // The count goes up only after SaveGame has returned. A kill between the two
                // leaves a file that is one ahead: with 7 counted, the slot may hold 8.
                SetGameNumber(*finished + 1);
                SaveSystem::SaveGame(1);
                ++*finished;
            }
        }
        std::this_thread::sleep_for(std::chrono::microseconds(Below(20'000)));
        kill(child, SIGKILL);
        // Once the child has been waited for, it can no longer write to the slot that is read
        // next.
        waitpid(child, nullptr, 0);

        // No save holds -1, so a load that fails shows up as a wrong number.
        SetGameNumber(-1);
        Load(1);
        // The last save may be there although nobody was told any more.
        ASSERT_TRUE(GameNumber() == *finished || GameNumber() == *finished + 1) << round;
    }
    munmap(finished, sizeof(int));
}

// --- Files that somebody has changed ---

TEST_F(SaveDangersTest, ADamagedSaveIsLoadedWholeOrNotAtAll)
{
    SetGameNumber(5);
    for (const bool isCompressed : {false, true})
    {
        settings->saveCompression = isCompressed;
        SaveSystem::SaveGame(1);
        const std::string whole = ReadSlot();
        for (int round = 0; round < Rounds(150); ++round)
        {
            std::string text = whole;
            for (std::size_t changes = 1 + Below(3); changes > 0; --changes)
            {
                const std::size_t position = Below(text.size());
                switch (Below(5))
                {
                case 0: text[position] = static_cast<char>(random()); break;
                // Signs that Base64 text and the dividers of the format are made of get further
                // into the reader than arbitrary bytes would.
                case 1: text[position] = "ABCabc019+/=|*"[Below(14)]; break;
                case 2: text.erase(position, 1 + Below(20)); break;
                case 3: text.insert(position, text.substr(Below(text.size()), Below(200))); break;
                case 4: text.resize(position); break;
                }
                // Cutting at position 0 or erasing a short text may leave nothing, and the next
                // change needs at least one character to pick from.
                if (text.empty()) text = "?";
            }
            WriteSlot(text);
            SetGameNumber(6);
            events.clear();
            SaveSystem::LoadGame(1);
            Run(0.05);
            // A refused save must leave the 6 alone. Once "load 1" has been announced, the number
            // isn't looked at, as the damage may have hit the number itself.
            if (events == std::vector<std::string>{"not loaded 1"}) ASSERT_EQ(GameNumber(), 6) << round;
            else ASSERT_EQ(events.front(), "load 1") << round;
        }
    }
}

namespace
{

/// Gives some fields of a saved record other values, as somebody might who knows the format.
class Forger
{
public:
    explicit Forger(std::mt19937& random) : random(random) {}

    // Walks down through records and lists by their reflected types and changes only the plain
    // values at the ends, each with a chance of 1 in 15. Of 30 such values about two change, so
    // most of the record stays believable. Kinds without a case are left as they are.
    void Change(void* value, const engine::FieldType& type)
    {
        switch (type.kind)
        {
        case engine::Kind::Value:
            for (const engine::Field& field : type.type().GetFields())
                Change(field.In(value), *field.type);
            return;
        case engine::Kind::List:
            // Resizing comes before the walk, which asks for the count afresh and so visits the
            // elements that are there now, 0 to 3 of them.
            if (type.resize && IsChosen()) type.resize(value, random() % 4);
            for (std::size_t index = 0; index < type.count(value); ++index)
                Change(type.at(value, index), *type.element);
            return;
        default: break;
        }
        if (!IsChosen()) return;

        switch (type.kind)
        {
        case engine::Kind::Bool: *static_cast<bool*>(value) = random() % 2; break;
        case engine::Kind::Integer: engine::StoreInteger(value, type, AnyInteger()); break;
        case engine::Kind::Float: *static_cast<float*>(value) = AnyFloat(); break;
        case engine::Kind::Text: ChangeText(*static_cast<std::string*>(value)); break;
        default: break;
        }
    }

private:
    std::mt19937& random;

    bool IsChosen() { return random() % 15 == 0; }

    int AnyInteger()
    {
        // INT_MIN has no positive counterpart in an int, INT_MIN + 1 has one; code that negates or
        // subtracts meets both.
        constexpr int values[] = {-1, 0, 1, 2, 3, 7, 50, 1000, INT_MAX, INT_MIN, INT_MIN + 1};
        return values[random() % std::size(values)];
    }
    float AnyFloat()
    {
        constexpr float infinity = std::numeric_limits<float>::infinity();
        constexpr float values[] = {0, -1, 1, 1e-30f, 1e30f, -1e30f, infinity, -infinity, NAN};
        return values[random() % std::size(values)];
    }
    void ChangeText(std::string& text)
    {
        constexpr const char* parts[] = {"|",   ":",    ",",    ";", "||",     "7",    "-1", "99999999999",
                                         "nan", "1e38", "True", "x", "*PIPE*", "\xFF", ""};
        // An empty text has only position 0. Erasing from the position onwards never makes the
        // text shorter than that, so the insertion that follows stays in range.
        const std::size_t position = text.empty() ? 0 : random() % text.size();
        if (random() % 2) text.erase(position, random() % 5);
        text.insert(position, parts[random() % std::size(parts)]);
    }
};

} // namespace

TEST_F(SaveDangersTest, AForgedSaveDoesNoHarm)
{
    settings->movementMethod = MovementMethod::PointAndClick;
    AddPlayer();
    AddItem(1);
    Carry(1);
    SaveSystem::SaveGame(1);
    const std::string whole = ReadSlot();
    const SaveData saveData = *SaveSystem::ExtractMainData(whole);
    const std::vector<SingleLevelData> rooms = *SaveSystem::ExtractSceneData(whole);
    for (int round = 0; round < Rounds(100); ++round)
    {
        // Each round forges a copy of the sound save, so changes don't pile up from one round to
        // the next.
        SaveData forged = saveData;
        std::vector<SingleLevelData> forgedRooms = rooms;
        Forger forger(random);
        forger.Change(&forged, engine::FieldTypeOf<SaveData>());
        forger.Change(&forgedRooms, engine::FieldTypeOf<std::vector<SingleLevelData>>());
        WriteSlot(SaveOperation::MergeData(Serializer::SerializeObject(forged, true),
                                           SaveSystem::FileFormatHandler().SerializeAllRoomData(forgedRooms)));
        // Nothing is expected of the outcome, loaded or not; the program just has to live through
        // it and the frames after it.
        SaveSystem::LoadGame(1);
        Run(0.1);
        log.Clear();
    }

    // A sound save mends everything.
    WriteSlot(whole);
    SaveSystem::LoadGame(1);
    Run(0.1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Empty");
    EXPECT_EQ(SceneNumber().number, 1);
}
