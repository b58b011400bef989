/*
 * Checks reading and writing of files, the path check for names that come from data, and the
 * choice and opening of the data folder. The tests work on real files in a temporary folder, and
 * writing fails while a FullDisk is in scope. WriteFile and OpenDataFolder return something that
 * is true on failure, so EXPECT_FALSE stands for success.
 */
#include "engine/files/DataFolder.h"
#include "engine/files/Files.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TemporaryFolder.h"

using namespace engine;
namespace fs = std::filesystem;

static int CountFiles(const fs::path& folder)
{
    return std::distance(fs::directory_iterator(folder), {});
}

TEST(FilesTest, AWrittenFileReadsBackWithEveryByte)
{
    TemporaryFolder folder;
    std::string bytes(200'000, 'x');
    // The cast wraps around after 256 values, so zero bytes and line ends are among the content.
    // Reading that stops at a zero or translates line ends would show.
    for (size_t i = 0; i < bytes.size(); i++)
        bytes[i] = static_cast<char>(i);

    std::error_code error;
    // The short, long and empty contents replace one another in the same file, so a remainder of
    // the longer one would be noticed.
    for (const std::string& content : {std::string("old"), bytes, std::string()})
    {
        ASSERT_FALSE(WriteFile(folder.path / "a.save", content));
        EXPECT_EQ(ReadFile(folder.path / "a.save", error), content);
    }
    // Counts the folder's entries to show that writing leaves no helper file behind, which the
    // content alone would not reveal.
    EXPECT_EQ(CountFiles(folder.path), 1);
}

TEST(FilesTest, WhatCannotBeReadGivesAnError)
{
    TemporaryFolder folder;
    std::error_code error;
    EXPECT_FALSE(ReadFile(folder.path / "none", error));
    EXPECT_EQ(error, std::errc::no_such_file_or_directory);
    EXPECT_FALSE(ReadFile(folder.path, error));
    EXPECT_EQ(error, std::errc::is_a_directory);
}

TEST(FilesTest, AFullDiskLeavesTheOldContent)
{
    TemporaryFolder folder;
    const auto file = folder.path / "a.save";
    ASSERT_FALSE(WriteFile(file, "precious"));
    {
        FullDisk full;
        EXPECT_TRUE(WriteFile(file, std::string(1000, 'x')));
    }
    std::error_code error;
    EXPECT_EQ(ReadFile(file, error), "precious");
    EXPECT_EQ(CountFiles(folder.path), 1);
}

TEST(FilesTest, NamesFromDataStayInTheirFolder)
{
    EXPECT_EQ(PathInside("/game", "scenes/cellar.json"), "/game/scenes/cellar.json");
    EXPECT_EQ(PathInside("/game", "scenes/../a..b"), "/game/a..b");

    using namespace std::string_view_literals;
    // The sv suffix keeps the zero byte in the last name; a plain literal would end at "a". The
    // name "a/.." is refused because it leads to the folder itself, not to something inside it.
    for (const auto name : {""sv, "."sv, ".."sv, "a/.."sv, "../other"sv, "a/../../other"sv, "/etc/passwd"sv, "a\0b"sv})
        EXPECT_FALSE(PathInside("/game", name)) << name;
}

/// Gives an environment variable another value until the test ends.
class Environment
{
public:
    Environment(const char* name, const fs::path& value) : name(name)
    {
        // Copied into a string, because setenv may invalidate the pointer that getenv returned.
        if (const char* old = std::getenv(name)) previous = old;
        setenv(name, value.c_str(), true);
    }
    ~Environment()
    {
        if (previous) setenv(name, previous->c_str(), true);
        else unsetenv(name);
    }

private:
    const char* name;
    // Empty if the variable did not exist, so that the destructor removes it again instead of
    // leaving it set to an empty text.
    std::optional<std::string> previous;
};

TEST(DataFolderTest, IsTheChosenFolderOrTheUsualPlace)
{
    TemporaryFolder folder;
    Environment data("XDG_DATA_HOME", folder.path / "data");
    Environment home("HOME", folder.path);

    EXPECT_EQ(FindDataFolder("Game", folder.path / "mine"), folder.path / "mine");
    EXPECT_EQ(FindDataFolder("Game", ""), folder.path / "data/Game");
    EXPECT_TRUE(OpenDataFolder(FindDataFolder("../Game", "")));

    unsetenv("XDG_DATA_HOME");
    EXPECT_EQ(FindDataFolder("Game", ""), folder.path / ".local/share/Game");
    // Opening creates the missing folders, parents included.
    EXPECT_FALSE(OpenDataFolder(folder.path / ".local/share/Game"));
    EXPECT_TRUE(fs::is_directory(folder.path / ".local/share/Game"));

    ASSERT_FALSE(WriteFile(folder.path / "file", ""));
    EXPECT_TRUE(OpenDataFolder(folder.path / "file"));
}

TEST(DataFolderTest, LosesOnlyWhatAKilledProgramLeft)
{
    TemporaryFolder folder;
    // Near misses of the name deleted below: another word, six digits or four letters as the
    // ending, or no ".json" before it. Widening the rule for leftovers would lose one of these.
    const std::vector<std::string> kept = {"preferences.json", "preferences.json.backup", "preferences.json.241231",
                                           "preferences.json.Copy", "photo.x7Bc2D"};
    for (const std::string& name : kept)
        ASSERT_FALSE(WriteFile(folder.path / name, ""));
    ASSERT_FALSE(WriteFile(folder.path / "preferences.json.x7Bc2D", ""));

    EXPECT_FALSE(OpenDataFolder(folder.path));
    EXPECT_FALSE(fs::exists(folder.path / "preferences.json.x7Bc2D"));
    for (const std::string& name : kept)
        EXPECT_TRUE(fs::exists(folder.path / name)) << name;
}
