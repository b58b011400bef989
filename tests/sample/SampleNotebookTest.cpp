/*
 * Moves the story on through variable 1 and checks what the notebook has written by then: how many
 * pages, which one it opens at and whether something new is marked. The pages are followed through
 * a save, a restart and a new game, and their texts are held against the speech manager's lines. A
 * last test visits scenes in which the notebook's button must make way.
 */
#include "engine/core/Text.h"
#include "engine/resources/Resources.h"
#include "menus/JournalPage.h"
#include "menus/elements/MenuJournal.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/GlobalVariables.h"
#include "speech/SpeechManager.h"
#include "tests/sample/SampleGame.h"

using namespace Vel;

class SampleNotebookTest : public SampleGame
{
protected:
    static bool IsOpen() { return PlayerMenus::GetMenuWithName("Notebook")->IsOn(); }
    static bool HasNews() { return PlayerMenus::GetElementWithName("Notes", "New")->IsVisible(); }
    // The reference holds until the next Start, which builds new menus; so the tests ask again
    // after a restart.
    static MenuJournal& GetPages()
    {
        return *engine::Cast<MenuJournal>(PlayerMenus::GetElementWithName("Notebook", "Pages"));
    }

    // Both ends are included. Frames run after each stage so that the game can notice it; set in
    // one go, the stages between would be passed over.
    void TellTheStory(int from, int to)
    {
        for (int stage = from; stage <= to; ++stage)
        {
            GlobalVariables::SetIntegerValue(1, stage);
            Run(0.1);
        }
    }
};

TEST_F(SampleNotebookTest, RemembersTheStory)
{
    StartPlaying();
    EXPECT_TRUE(HasNews());
    Tap(1120, 62);
    ASSERT_TRUE(IsOpen());
    EXPECT_TRUE(GetText("Notebook").starts_with("Half past seven."));
    Press(engine::Control::N);
    EXPECT_FALSE(IsOpen());
    // Opening the notebook is enough to take the mark away.
    EXPECT_FALSE(HasNews());

    // It opens where something was written last, and its pages turn.
    TellTheStory(1, 3);
    EXPECT_TRUE(HasNews());
    Press(engine::Control::N);
    EXPECT_TRUE(GetText("Notebook").starts_with("A quarter to eight."));
    Tap(216, 534);
    EXPECT_TRUE(GetText("Notebook").starts_with("Twenty to eight."));
    Tap(552, 534);
    EXPECT_TRUE(GetText("Notebook").starts_with("A quarter to eight."));
    Tap(640, 668);
    EXPECT_FALSE(IsOpen());

    SaveSystem::SaveGame(1);
    // SaveGame returns before the file is written, and the restart would otherwise come too early.
    Run(0.5);
    Start();
    Run(0.5);
    // A fresh game has one page, so the three after the load come from the save.
    EXPECT_EQ(GetPages().GetTotalNumberOfPages(), 1);
    SaveSystem::LoadGame(1);
    Run(1);
    EXPECT_EQ(GetPages().GetTotalNumberOfPages(), 3);
    TellTheStory(4, 10);
    // Seven stages add six pages to the three, so one of them writes nothing.
    EXPECT_EQ(GetPages().GetTotalNumberOfPages(), 9);

    AdvGame::RunActionListAsset(engine::resources.Load<ActionListAsset>("scripts/new-game"));
    Run(1);
    EXPECT_EQ(GetPages().GetTotalNumberOfPages(), 1);
    EXPECT_EQ(log.Lines(), std::vector<std::string>());
}

TEST_F(SampleNotebookTest, SpeaksEveryLanguage)
{
    StartPlaying();
    TellTheStory(1, 10);
    const SpeechManager& manager = *KickStarter::speechManager();
    for (const auto& page : GetPages().pages)
    {
        const SpeechLine* line = manager.GetLine(page->lineID);
        // Stops the test here, as the checks below use the line.
        ASSERT_TRUE(line) << page->text;
        EXPECT_EQ(line->text, page->text);
        // The first language is the original text and has no translation of its own: three
        // languages need two.
        EXPECT_EQ(line->translationText.size() + 1, manager.Languages.size());
    }
}

/// Where a puzzle needs the room.
TEST_F(SampleNotebookTest, LeavesThePuzzlesAlone)
{
    StartPlaying();
    const Menu& button = *PlayerMenus::GetMenuWithName("Notes");
    // The first pair is spelled out to give the list its type; the others follow it in braces.
    for (const auto& [scene, isThere] : {std::pair("cabinet", false), {"water", false}, {"room", true}})
    {
        KickStarter::sceneChanger()->ChangeScene(scene, false);
        Run(8);
        EXPECT_EQ(button.IsOn(), isThere) << scene;
    }
}
