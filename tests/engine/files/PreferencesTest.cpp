/*
 * Checks that preferences survive a restart, damaged files, a full disk and writing in the
 * background. A restart is played by making another Preferences on the same folder, which sees
 * just what reached the disk. The log is captured for every test, so that reported problems can be
 * checked, or their absence.
 */
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"
#include "tests/support/FullDisk.h"
#include "tests/support/TemporaryFolder.h"

using namespace engine;

struct PreferencesTest : testing::Test
{
    TemporaryFolder folder;
    LogCapture log;

    std::string Content(const char* name)
    {
        std::error_code error;
        // The replacement text differs from an empty file, which one of the tests below expects to
        // find.
        return ReadFile(folder.path / name, error).value_or("no file");
    }
};

TEST_F(PreferencesTest, EveryChangeIsThereAtTheNextStart)
{
    Preferences first(folder.path);
    EXPECT_TRUE(first.SetInt("volume", -7));
    EXPECT_TRUE(first.SetText("name", "Zoë \"|\"\n"));
    EXPECT_TRUE(first.SetText("gone", "x"));
    EXPECT_TRUE(first.Delete("gone"));
    EXPECT_TRUE(first.Delete("never there"));

    // The first object is still alive here, so the values must have been written by the setters
    // and not by its destructor.
    Preferences second(folder.path);
    EXPECT_EQ(second.GetInt("volume"), -7);
    EXPECT_EQ(second.GetText("name"), "Zoë \"|\"\n");
    EXPECT_FALSE(second.Has("gone"));
    EXPECT_EQ(second.GetInt("gone", 5), 5);
    // A value of another type counts as missing and gives the fallback.
    EXPECT_EQ(second.GetText("volume", "not a text"), "not a text");

    EXPECT_TRUE(second.DeleteAll());
    EXPECT_FALSE(Preferences(folder.path).Has("volume"));
    EXPECT_TRUE(log.Lines().empty());
}

TEST_F(PreferencesTest, DamagedFilesAreSetAsideAndKept)
{
    int number = 0;
    for (const std::string damaged : {"{\"volume\": 1", "[]", "{\"volume\": 99999999999}", "{\"volume\": {}}", ""})
    {
        ASSERT_FALSE(WriteFile(folder.path / "preferences.json", damaged));
        // Without this, the message of the round before would satisfy the check below.
        log.Clear();

        Preferences preferences(folder.path);
        EXPECT_TRUE(log.Contains("it is damaged")) << damaged;
        EXPECT_FALSE(preferences.Has("volume"));
        EXPECT_TRUE(preferences.SetInt("volume", 2));

        // Every damaged file gets the next free number, from 1 to 5 here, and none replaces an
        // earlier one.
        const std::string aside = "preferences.damaged-" + std::to_string(++number) + ".json";
        EXPECT_EQ(Content(aside.c_str()), damaged);
    }
}

TEST_F(PreferencesTest, AFullDiskIsReportedAndLosesNothing)
{
    Preferences preferences(folder.path);
    ASSERT_TRUE(preferences.SetInt("volume", 1));
    const std::string before = Content("preferences.json");
    {
        FullDisk full;
        EXPECT_FALSE(preferences.SetText("name", "a long name that does not fit"));
        // The same text again must fail again. If the value in memory were taken as already saved,
        // this call would wrongly report success.
        EXPECT_FALSE(preferences.SetText("name", "a long name that does not fit"));
        EXPECT_TRUE(log.Contains("Cannot save the preferences"));
    }
    EXPECT_EQ(Content("preferences.json"), before);

    // The text that did not fit was kept in memory, so saving without setting it again brings it
    // to the disk.
    EXPECT_TRUE(preferences.Save());
    EXPECT_TRUE(Preferences(folder.path).Has("name"));
}

TEST_F(PreferencesTest, WhatChangesOftenIsWrittenBesideTheGame)
{
    background.isAwaited = false;
    {
        Preferences preferences(folder.path);
        for (const char* volume : {"1", "2", "3"})
        {
            EXPECT_TRUE(preferences.SetTextSoon("volume", volume));
            preferences.WriteBesideTheGame();
        }
        EXPECT_EQ(preferences.GetText("volume"), "3");
        // A write may still be running when the call returns, so the file is read again until the
        // last value has arrived. GetText above answers from memory and need not wait.
        while (Preferences(folder.path).GetText("volume") != "3")
            preferences.WriteBesideTheGame();

        // Nothing that was still to be written is lost: not on a full disk, nor at the program's end.
        {
            const FullDisk full;
            preferences.SetTextSoon("name", "a long name that does not fit");
            preferences.WriteBesideTheGame();
            while (!log.Contains("Cannot save the preferences"))
                preferences.WriteBesideTheGame();
        }
        // Left unwritten on purpose, together with the name that failed: the end of this scope
        // must write both. The disk has room again by then, as FullDisk is already gone.
        preferences.SetTextSoon("volume", "4");
    }
    const Preferences next(folder.path);
    EXPECT_TRUE(next.Has("name"));
    EXPECT_EQ(next.GetText("volume"), "4");
}

TEST_F(PreferencesTest, BytesThatAreNoTextDoNotStopTheSaving)
{
    Preferences preferences(folder.path);
    EXPECT_TRUE(preferences.SetText("broken", "a\xff"));
    // The byte 0xFF cannot occur in UTF-8 and comes back as the replacement character.
    EXPECT_EQ(Preferences(folder.path).GetText("broken"), "a\uFFFD");
}
