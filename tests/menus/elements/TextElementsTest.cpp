/*
 * Checks the elements that show or take text: labels, buttons, input boxes and journals, drawn by
 * the menu itself or tied to canvas controls. A test designs its elements, ties controls to their
 * linkedUiID, and then calls Open, after which Get gives the element to work on. Most changes
 * reach a canvas control in the next frame, so RunFrame stands between a change and the check of
 * its text. Variables, dialog, documents and options are reached through the managers that the
 * elements read from.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RichLabel.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Document.h"
#include "inventory/DocumentInstance.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "menus/JournalPage.h"
#include "menus/elements/MenuButton.h"
#include "menus/elements/MenuInput.h"
#include "menus/elements/MenuJournal.h"
#include "menus/elements/MenuLabel.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"
#include "tests/menus/elements/ElementFixture.h"
#include "tests/support/TestStep.h"

using namespace Vel;

class TextElementsTest : public ElementFixture
{
protected:
    // Replaces the pages that the journal has, giving each text a page object of its own.
    void AddPages(MenuJournal& journal, std::initializer_list<const char*> texts)
    {
        journal.pages.clear();
        for (const char* text : texts)
        {
            journal.pages.push_back(std::make_shared<JournalPage>());
            journal.pages.back()->text = text;
        }
    }
};

TEST_F(TextElementsTest, ALabelFollowsTheGame)
{
    AddVariable(3, VariableType::Integer).SetIntegerValue(7);
    auto& design = Design<MenuLabel>("Count");
    design.labelType = Vel_LabelType::GlobalVariable;
    design.variableID = 3;
    auto& text = Tie(design.linkedUiID, engine::Controls::AddLabel(CanvasObject(), {}, {100, 20}, ""));
    Open();
    EXPECT_EQ(text.text, "7");

    GlobalVariables::SetIntegerValue(3, 8);
    RunFrame();
    EXPECT_EQ(text.text, "8");

    auto& label = Get<MenuLabel>("Count");
    // The token is replaced by the value of variable 3, so the text also follows later changes.
    label.OverrideLabel("[var:3] keys", -1);
    RunFrame();
    EXPECT_EQ(text.text, "8 keys");
    AddLine(6, "[var:3] keys", {"[var:3] llaves"}, Vel_TextType::MenuElement);
    KickStarter::options()->optionsData.language = 1;
    label.OverrideLabel("[var:3] keys", 6);
    RunFrame();
    EXPECT_EQ(text.text, "8 llaves");
    // An empty override gives the label back to its variable.
    label.OverrideLabel("", -1);
    RunFrame();
    EXPECT_EQ(text.text, "8");

    label.SetIsVisible(false);
    RunFrame();
    EXPECT_FALSE(text.Owner().IsActive());
}

TEST_F(TextElementsTest, ALabelKeepsTheLastLineOnlyWhereTheDesignerWantsIt)
{
    // Returns a reference to the control's own string, so line and speaker show the current text
    // at each check without being fetched again.
    const auto add = [&](Vel_LabelType type) -> const std::string&
    {
        auto& design = Design<MenuLabel>("Label");
        design.labelType = type;
        return Tie(design.linkedUiID, engine::Controls::AddLabel(CanvasObject(), {}, {100, 20}, "")).text;
    };
    const std::string& line = add(Vel_LabelType::DialogueLine);
    const std::string& speaker = add(Vel_LabelType::DialogueSpeaker);
    // Without scrolling the whole line is there at once, and the test needn't wait for it.
    KickStarter::speechManager()->scrollNarration = false;
    Open();
    KickStarter::dialog()->StartDialog(nullptr, "Once upon a time");
    RunFrame();
    RunFrame();
    EXPECT_EQ(line, "Once upon a time");
    EXPECT_EQ(speaker, "") << "a narrator has no name";

    // Has to be set before the dialog is killed, or the label would lose its line in the next
    // frame. The setting is looked at again later on, so switching it off clears a line that ended
    // earlier.
    KickStarter::speechManager()->keepTextInBuffer = true;
    KickStarter::dialog()->KillDialog(true, true);
    RunFrame();
    EXPECT_EQ(line, "Once upon a time");
    KickStarter::speechManager()->keepTextInBuffer = false;
    RunFrame();
    EXPECT_EQ(line, "");
}

TEST_F(TextElementsTest, ALineComesLetterByLetter)
{
    const auto designLine = [&]() -> MenuLabel&
    {
        auto& line = Design<MenuLabel>("Line");
        line.labelType = Vel_LabelType::DialogueLine;
        return line;
    };
    const auto& plain = Tie(designLine().linkedUiID, engine::Controls::AddLabel(CanvasObject(), {}, {100, 20}, ""));

    // Whole from the start, so that its words keep their places while they appear
    MenuLabel& still = designLine();
    still.hideScrollingCharacters = true;
    engine::SceneObject& stillObject = engine::Controls::AddPanel(CanvasObject(), {}, {100, 20}).Owner();
    // This label can limit how many characters are visible, which the plain one above does by
    // cutting its text.
    const auto& rich = Tie(still.linkedUiID, stillObject.AddComponent<engine::RichLabel>());

    KickStarter::speechManager()->scrollNarration = true;
    KickStarter::speechManager()->textScrollSpeed = 20;
    Open();
    const std::string whole = "The lamp is <b>dark</b>.";
    const auto speech = KickStarter::dialog()->StartDialog(nullptr, whole);
    Run(0.8);
    // Both labels are seven characters in, counting the space: one holds just "The lam", the other
    // the whole text with visibleCharacters at 7.
    EXPECT_EQ(plain.text, "The lam");
    EXPECT_EQ(rich.text, whole);
    EXPECT_EQ(rich.visibleCharacters, 7);

    while (speech->IsScrolling())
        RunFrame();
    // The speech may have ended after the labels were updated, so they get one more frame to show
    // the end of it.
    RunFrame();
    EXPECT_EQ(plain.text, whole);
    EXPECT_EQ(rich.text, whole);
    EXPECT_EQ(rich.visibleCharacters, engine::Label::allCharacters);
}

TEST_F(TextElementsTest, AButtonIsOnlyThereWhileItHasAnEffect)
{
    AddPages(Design<MenuJournal>("Notes"), {"One", "Two"});
    auto& next = Design<MenuButton>("Next");
    next.buttonClickType = Vel_ButtonClickType::OffsetJournal;
    next.inventoryBoxTitle = "Notes";
    next.shiftInventory = Vel_ShiftInventory::ShiftNext;
    next.onlyShowWhenEffective = true;
    auto& control = Tie(next.linkedUiID, engine::Controls::AddButton(CanvasObject(), {}, {100, 20}, ""));
    // The journal was designed first, so it is the front element. Designing the button before it
    // would tie this label to the wrong one.
    auto& text =
        Tie(design.elements.front()->linkedUiID, engine::Controls::AddLabel(CanvasObject(), {}, {100, 20}, ""));
    Open();
    EXPECT_EQ(text.text, "One");

    // A script can switch it off.
    Get<MenuButton>("Next").isClickable = false;
    // The control still takes the click, but the element ignores it and the journal stays on its
    // page.
    control.Click();
    RunFrame();
    EXPECT_EQ(text.text, "One");
    Get<MenuButton>("Next").isClickable = true;

    control.Click();
    RunFrame();
    EXPECT_EQ(text.text, "Two");
    EXPECT_FALSE(control.Owner().IsActive()) << "that was the last page";

    // The page is turned behind the button's back. It has to notice by itself that there is a next
    // page again.
    Get<MenuJournal>("Notes").Shift(Vel_ShiftInventory::ShiftPrevious, false, 1);
    RunFrame();
    EXPECT_TRUE(control.Owner().IsActive());
}

TEST_F(TextElementsTest, OnlyPlainClicksPressAButton)
{
    auto& close = Design<MenuButton>("Close");
    close.buttonClickType = Vel_ButtonClickType::TurnOffMenu;
    auto& jump = Design<MenuButton>("Jump");
    jump.buttonClickType = Vel_ButtonClickType::SimulateInput;
    jump.inputAxis = "Jump";
    Open();

    EXPECT_TRUE(Click(Get<MenuButton>("Jump")));
    // Looked at before another frame runs, as a button counts as pressed down for a single frame.
    EXPECT_TRUE(KickStarter::playerInput()->InputGetButtonDown("Jump"));
    // A right click is refused, which Click reports as false. The left click comes last because it
    // closes the menu.
    EXPECT_FALSE(Click(Get<MenuButton>("Close"), 0, MouseState::RightClick));
    EXPECT_TRUE(menu->IsOn());
    EXPECT_TRUE(Click(Get<MenuButton>("Close")));
    EXPECT_FALSE(menu->IsOn());
}

TEST_F(TextElementsTest, TypesIntoABox)
{
    Design<MenuInput>("Name");
    Open();
    auto& input = Get<MenuInput>("Name");

    struct Case
    {
        Vel_InputType type;
        std::vector<std::string> keys; ///< "^" before one with shift, "'" before a typed character
        std::string expected;
    };
    // The less obvious ones: a Backspace in an empty box does nothing, a second period is dropped
    // from a number, and the seventh letter exceeds the limit of 6. Backspace takes away a whole
    // character, also where UTF-8 needs two bytes for it, and in Hebrew it takes the one typed
    // last.
    const Case cases[] = {
        {Vel_InputType::AlphaNumeric, {"^A", "N", "N", "A", "Alpha7"}, "Anna7"},
        {Vel_InputType::AlphaNumeric, {"A", "Space", "B"}, "ab"},
        {Vel_InputType::AlphaNumeric, {"A", "B", "Backspace", "Backspace", "Backspace", "C"}, "c"},
        {Vel_InputType::NumbericOnly, {"Alpha1", "A", "Period", "Alpha5", "Period"}, "1.5"},
        {Vel_InputType::AllowSpecialCharacters, {"'é", "'!", "A", "'ß", "Backspace"}, "é!"},
        {Vel_InputType::AlphaNumeric, {"A", "B", "C", "D", "E", "F", "G"}, "abcdef"},
        {Vel_InputType::AllowSpecialCharacters, {"'א", "'ב", "'ג", "Backspace"}, "אב"},
    };
    input.allowDecimals = true;
    input.characterLimit = 6;
    for (const Case& test : cases)
    {
        input.inputType = test.type;
        input.SetLabel("");
        for (const std::string& key : test.keys)
        {
            // The marks are one byte each, so cutting off the first byte leaves a character of
            // several bytes whole. An empty key isn't allowed here, as front needs something to
            // read.
            const bool isCharacter = key.front() == '\'', hasShift = key.front() == '^';
            // A typed character comes with the key "None", a plain key with no character. hasShift
            // counts as 0 or 1 in substr, so it also skips the "^".
            if (isCharacter) input.CheckForInput("None", key.substr(1), false, "Menu");
            else input.CheckForInput(key.substr(hasShift), "", hasShift, "Menu");
        }
        EXPECT_EQ(input.GetContents(), test.expected);
    }
}

TEST_F(TextElementsTest, AFieldOnACanvasDoesTheTyping)
{
    auto& design = Design<MenuInput>("Name");
    auto& field = Tie(design.linkedUiID, engine::Controls::AddInputField(CanvasObject(), {}, {100, 20}, ""));
    Open();
    auto& input = Get<MenuInput>("Name");
    input.SetLabel("Anna");
    EXPECT_EQ(field.GetText(), "Anna");
    field.SetText("Ben");
    // Neither direction waits for a frame: the label is written to the field at once, and the
    // contents are read back from it.
    EXPECT_EQ(input.GetContents(), "Ben");
}

TEST_F(TextElementsTest, PagesComeAndGoWhileOneIsRead)
{
    auto& design = Design<MenuJournal>("Notes");
    AddPages(design, {"One", "Two", "Three"});
    auto& right = Design<MenuJournal>("Right");
    right.journalType = JournalType::DisplayExistingJournal;
    right.otherJournalTitle = "Notes";
    // Shows the page after the one that Notes is on, so the two look like an open book.
    right.pageOffset = 1;
    Open();

    auto& journal = Get<MenuJournal>("Notes");
    // Gives both sides as "left/right". The right one is empty when there is no page after the
    // left one.
    const auto read = [&] { return journal.GetLabel(0, 0) + "/" + Get<MenuJournal>("Right").GetLabel(0, 0); };
    const auto makePage = [](int lineID, const std::string& text)
    {
        const auto page = std::make_shared<JournalPage>();
        page->lineID = lineID;
        page->text = text;
        return page;
    };
    journal.Shift(Vel_ShiftInventory::ShiftNext, false, 1);
    EXPECT_EQ(read(), "Two/Three");
    // Inserted in front of the page being read, so the journal has to move on by one to stay at
    // "Two".
    journal.AddPage(makePage(5, "Zero"), true, 0);
    EXPECT_EQ(read(), "Two/Three");
    // A different object, but with the line ID and text of a page that is already there, so it
    // isn't added.
    journal.AddPage(makePage(5, "Zero"));
    EXPECT_EQ(journal.GetTotalNumberOfPages(), 4) << "it has that page";
    // Page indices start at 0, so this removes "Zero" again. There is no page 17, and asking for
    // it changes nothing.
    journal.RemovePage(0);
    journal.RemovePage(17);
    EXPECT_EQ(read(), "Two/Three");
    // -1 stands for the last page, "Three", which leaves nothing for the right side.
    journal.RemovePage(-1);
    EXPECT_EQ(read(), "Two/");
    journal.AddPage(makePage(6, "Four"));
    // The pages are One, Two and Four, and "Two" is being read. Without it the journal goes back
    // to "One".
    journal.RemovePage(1);
    EXPECT_EQ(read(), "One/Four") << "the one that was read is gone";

    journal.Shift(Vel_ShiftInventory::ShiftNext, false, 5);
    // showPage counts from 1, unlike the page indices. Of two pages the last is 2, and without
    // looping a shift by 5 stops there; with looping the next step leads to 1.
    EXPECT_EQ(journal.showPage, 2);
    journal.Shift(Vel_ShiftInventory::ShiftNext, true, 1);
    EXPECT_EQ(journal.showPage, 1);
    journal.Shift(Vel_ShiftInventory::ShiftPrevious, true, 1);
    EXPECT_EQ(journal.showPage, 2);
    journal.RemoveAllPages();
    journal.Shift(Vel_ShiftInventory::ShiftNext, true, 1);
    // 0 means that there is no page. Looping mustn't trip over the empty journal, and the next
    // page added is shown at once.
    EXPECT_EQ(journal.showPage, 0);
    journal.AddPage(makePage(-1, "New"));
    EXPECT_EQ(read(), "New/");
}

TEST_F(TextElementsTest, AJournalLeavesTheDocumentThatItShowsAsItIs)
{
    const auto document = std::make_shared<Document>(4);
    document->rememberLastOpenPage = true;
    for (const char* text : {"Dear", "Yours"})
    {
        document->pages.push_back(std::make_shared<JournalPage>());
        document->pages.back()->text = text;
    }
    KickStarter::inventoryManager()->documents = {document};
    Design<MenuJournal>("Letter").journalType = JournalType::DisplayActiveDocument;
    KickStarter::runtimeDocuments()->AddToCollection(4);
    // The journal shows whichever document is open, so one is opened before the menu is turned on.
    KickStarter::runtimeDocuments()->OpenDocument(4);
    Open();

    auto& journal = Get<MenuJournal>("Letter");
    EXPECT_EQ(journal.GetLabel(0, 0), "Dear");
    journal.RemovePage(0);
    journal.RemoveAllPages();
    journal.AddPage(std::make_shared<JournalPage>());
    // The pages belong to the document, which other menus may show too. None of the three calls
    // above may change it, while turning the pages still works.
    EXPECT_EQ(document->pages.size(), 2);
    journal.Shift(Vel_ShiftInventory::ShiftNext, false, 1);
    EXPECT_EQ(journal.GetLabel(0, 0), "Yours");

    menu->TurnOff();
    menu->TurnOn();
    // The page outlasts the closing of the menu because of rememberLastOpenPage.
    EXPECT_EQ(journal.GetLabel(0, 0), "Yours") << "where the player left it";
}

TEST_F(TextElementsTest, ANewLabelShowsAtOnce)
{
    auto& design = Design<MenuButton>("Door");
    design.label = "Open";
    const auto& button = Tie(design.linkedUiID, engine::Controls::AddButton(CanvasObject(), {}, {100, 20}, ""));
    Open();
    // A reference to the string in the label below the button, so the second check reads the new
    // text without another search.
    const auto& text = button.Owner().GetComponentInChildren<engine::Label>()->text;
    EXPECT_EQ(text, "Open");
    Get<MenuButton>("Door").label = "Shut";
    RunFrame();
    EXPECT_EQ(text, "Shut");
}
