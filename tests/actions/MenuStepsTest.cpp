/*
 * Runs menu steps one at a time against an open menu that holds a button and a journal, then reads
 * the menu, its elements or a check step to see the result. The fixture's constructor designs both
 * elements and opens the menu before a test body starts. Do gives a step its parameters and runs
 * it with no list around it, and Holds asks a check for its plain answer. Fades need time to pass
 * through Run, whereas labels and pages are read right after a step.
 */
#include "actions/menu/ActionMenuCheck.h"
#include "actions/menu/ActionMenuJournal.h"
#include "actions/menu/ActionMenuSelect.h"
#include "actions/menu/ActionMenuSetInputBox.h"
#include "actions/menu/ActionMenuSlotCheck.h"
#include "actions/menu/ActionMenuState.h"
#include "events/EventManager.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeObjectives.h"
#include "menus/JournalPage.h"
#include "menus/elements/MenuButton.h"
#include "menus/elements/MenuGraphic.h"
#include "menus/elements/MenuJournal.h"
#include "persistence/MainData.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "tests/menus/elements/ElementFixture.h"

using namespace Vel;

class MenuStepsTest : public ElementFixture
{
protected:
    MenuStepsTest()
    {
        design.fadeSpeed = 0.5f;
        design.transitionType = MenuTransition::Fade;
        Design<MenuButton>("Button");
        Design<MenuJournal>("Notes");
        Open();
        Run(1);
    }

    // Returns what the step's Run returns: the seconds it wants to wait, or 0 when it is finished.
    // Values are assigned anew on each call, so a test that continues a waiting step calls Run
    // itself.
    static float Do(Action& step, const ActionParameters& parameters = {})
    {
        step.AssignParentList(nullptr);
        step.AssignValues(parameters);
        return step.Run();
    }
    static bool Holds(ActionCheck& check)
    {
        check.AssignValues({});
        return check.CheckCondition();
    }
};

TEST_F(MenuStepsTest, TurnsMenusOnAndOff)
{
    // The first run starts the fade and returns its 0.5 seconds with isRunning set. After 0.6
    // seconds the fade is over, so the second run returns 0 and clears isRunning, which ends the
    // wait.
    const auto turnOff = ActionMenuState::CreateNew_TurnOffMenu("Menu", false, true, true);
    EXPECT_FLOAT_EQ(Do(*turnOff), 0.5f);
    EXPECT_TRUE(turnOff->isRunning);
    Run(0.6);
    EXPECT_EQ(turnOff->Run(), 0);
    EXPECT_FALSE(turnOff->isRunning);
    EXPECT_FALSE(menu->IsEnabled());
    EXPECT_EQ(Do(*turnOff), 0) << "there is nothing to wait for";

    const auto turnOn = ActionMenuState::CreateNew_TurnOnMenu("Menu", false, true, true);
    turnOn->AssignValues({});
    turnOn->Skip();
    EXPECT_TRUE(menu->IsVisible());

    // With this appear type the menu follows the state of the game, so the turn-off step that
    // worked above leaves it on.
    menu->appearType = AppearType::DuringGameplay;
    Do(*turnOff);
    EXPECT_TRUE(menu->IsOn()) << "its own rule decides";
}

TEST_F(MenuStepsTest, ALockedMenuStaysOff)
{
    // The second argument locks the menu as it goes off. A plain turn-on step then has no effect,
    // until one whose second argument is true lifts the lock.
    Do(*ActionMenuState::CreateNew_TurnOffMenu("Menu", true, true));
    Run(1);
    EXPECT_TRUE(menu->IsOff());
    EXPECT_TRUE(Holds(*ActionMenuCheck::CreateNew_MenuIsLocked("Menu")));
    Do(*ActionMenuState::CreateNew_TurnOnMenu("Menu"));
    EXPECT_FALSE(Holds(*ActionMenuCheck::CreateNew_MenuIsOn("Menu")));

    Do(*ActionMenuState::CreateNew_TurnOnMenu("Menu", true));
    Do(*ActionMenuState::CreateNew_TurnOnMenu("Menu", false, false));
    EXPECT_TRUE(Holds(*ActionMenuCheck::CreateNew_MenuIsOn("Menu")));
}

TEST_F(MenuStepsTest, ShowsAndHidesElements)
{
    const auto check = ActionMenuCheck::CreateNew_ElementIsVisible("Menu", "Button");
    Do(*ActionMenuState::CreateNew_SetElementVisibility("Menu", "Button", false));
    EXPECT_FALSE(Holds(*check));
    Do(*ActionMenuState::CreateNew_SetElementVisibility("Menu", "Button", true));
    EXPECT_TRUE(Holds(*check));
    EXPECT_TRUE(Holds(*ActionMenuSlotCheck::CreateNew("Menu", "Button", 2, IntCondition::LessThan)));
    // A missing element fails the check as a whole. It is not taken for one with 0 slots, which
    // would pass as less than 2.
    EXPECT_FALSE(Holds(*ActionMenuSlotCheck::CreateNew("Menu", "Nothing", 2, IntCondition::LessThan)));
}

TEST_F(MenuStepsTest, WritesAndTurnsPages)
{
    auto& journal = Get<MenuJournal>("Notes");
    journal.RemoveAllPages();
    Do(*ActionMenuJournal::CreateNew("Menu", "Notes", 10));
    EXPECT_EQ(journal.showPage, 0);

    const auto add = ActionMenuState::CreateNew_AddJournalPage("Menu", "Notes", "The key is [var:9]", 7);
    AddVariable(9, VariableType::Integer).SetIntegerValue(5);
    Do(*add);
    Do(*add);
    EXPECT_EQ(journal.pages.size(), 1);
    // The repeat with line ID 7 was dropped. With its token replaced first, the text becomes "The
    // key is 5", which counts as a page of its own.
    add->preprocessTextTokens = true;
    Do(*add);
    ASSERT_EQ(journal.pages.size(), 2);
    EXPECT_EQ(journal.pages[1]->text, "The key is 5");

    const auto note = ActionMenuState::CreateNew_AddJournalPage("Menu", "Notes", "A light at sea");
    Do(*note);
    Do(*note);
    EXPECT_EQ(journal.pages.size(), 3) << "also without a line ID, it is there already";
    // RemovePage counts from 0, so this takes out the third page, the note. showPage counts from
    // 1: with two pages left, a request for page 10 ends at 2.
    journal.RemovePage(2);

    Do(*ActionMenuJournal::CreateNew("Menu", "Notes", 10));
    EXPECT_EQ(journal.showPage, 2);
    using enum ActionMenuState::RemoveJournalPageMethod;
    Do(*ActionMenuState::CreateNew_RemoveJournalPage("Menu", "Notes", RemoveSinglePage, 0));
    EXPECT_EQ(journal.showPage, 1);
    Do(*ActionMenuState::CreateNew_RemoveJournalPage("Menu", "Notes", RemoveAllPages));
    EXPECT_TRUE(journal.pages.empty());
}

TEST_F(MenuStepsTest, WritesOnAButton)
{
    auto& button = Get<MenuButton>("Button");
    const auto read = [&] { return button.label + "/" + std::to_string(button.lineID); };
    Do(*ActionMenuSetInputBox::CreateNew_SetDirectly("Menu", "Button", "Open"));
    EXPECT_EQ(read(), "Open/-1");

    GVar& variable = AddVariable(1, VariableType::String);
    variable.SetStringValue("Shut", 4);
    const auto fromVariable = ActionMenuSetInputBox::CreateNew_SetFromVariable("Menu", "Button", 1);
    Do(*fromVariable);
    EXPECT_EQ(read(), "Shut/4");
    // The label is copied either way, but the line ID 4 goes along only while the variable can be
    // translated.
    variable.canTranslate = false;
    Do(*fromVariable);
    EXPECT_EQ(read(), "Shut/-1");

    const auto objective = std::make_shared<Objective>();
    objective->ID = 3;
    objective->title = "Find the key";
    objective->states[0]->label = "Searching";
    objective->states[0]->labelLineID = 8;
    KickStarter::inventoryManager()->objectives = {objective};
    KickStarter::runtimeObjectives()->SetObjectiveState(3, objective->states[0]->ID);
    const auto parameter = std::make_shared<ActionParameter>();
    parameter->ID = 0;
    parameter->parameterType = ParameterType::Objective;
    parameter->intValue = 3;
    const auto fromObjective = ActionMenuSetInputBox::CreateNew_SetDirectly("Menu", "Button", "");
    fromObjective->newLabelParameterID = 0;
    Do(*fromObjective, {parameter});
    EXPECT_EQ(read(), "Find the key/-1");
    fromObjective->selectedObjectiveLabelType = SelectedObjectiveLabelType::StateLabel;
    Do(*fromObjective, {parameter});
    EXPECT_EQ(read(), "Searching/8");
}

TEST_F(MenuStepsTest, TextsKeepWhatTheirTokensStoodFor)
{
    AddLine(3, "[param:0] wins [var:9] coins", {"[param:0] gana [var:9] monedas"}, Vel_TextType::MenuElement);
    AddLine(4, "[param:0] has [var:9] coins", {"[param:0] tiene [var:9] monedas"}, Vel_TextType::JournalEntry);
    AddLine(5, "Open", {"Abierto"}, Vel_TextType::MenuElement);
    GVar& coins = AddVariable(9, VariableType::Integer);
    const auto who = std::make_shared<ActionParameter>(0);
    who->parameterType = ParameterType::String;
    who->stringValue = "Ann";
    KickStarter::options()->optionsData.language = 1;

    auto& button = Get<MenuButton>("Button");
    const auto read = [&](int language)
    {
        button.PreDisplay(0, language, false);
        return AdvGame::ConvertTokens(button.GetLabel(0, language), language);
    };
    const auto write = ActionMenuSetInputBox::CreateNew_SetDirectly("Menu", "Button", "[param:0] wins [var:9] coins");
    write->newLabelLineID = 3;
    coins.SetIntegerValue(5);
    Do(*write, {who});
    EXPECT_EQ(read(1), "Ann gana 5 monedas");
    // The step is not run again. The variable's token is still open in the label and follows the
    // change to 6, while [param:0] keeps the value it had during the run.
    coins.SetIntegerValue(6);
    EXPECT_EQ(read(1), "Ann gana 6 monedas");
    // Now the tokens are replaced as the step runs, in the player's language at that moment, which
    // is 1. The result is fixed text: it ignores the later 7 coins and stays Spanish even when
    // read for language 0.
    write->preProcessTokens = true;
    Do(*write, {who});
    coins.SetIntegerValue(7);
    EXPECT_EQ(read(0), "Ann gana 6 monedas");

    // What has no tokens follows the player's language, and what comes from a parameter has no line of the step's.
    write->newLabel = "Open";
    write->newLabelLineID = 5;
    Do(*write, {who});
    EXPECT_EQ(read(0) + read(1), "OpenAbierto");
    write->newLabelParameterID = 0;
    Do(*write, {who});
    EXPECT_EQ(read(1), "Ann");

    auto& journal = Get<MenuJournal>("Notes");
    journal.RemoveAllPages();
    const auto add = ActionMenuState::CreateNew_AddJournalPage("Menu", "Notes", "[param:0] has [var:9] coins", 4);
    Do(*add, {who});
    Do(*add, {who});
    ASSERT_EQ(journal.pages.size(), 1u) << "it is there already";
    who->stringValue = "Bob";
    add->preprocessTextTokens = true;
    Do(*add, {who});

    MainData saved;
    KickStarter::playerMenus()->SaveMainData(saved);
    // Changed after saving, to tell open tokens from fixed text: page 1 reads 8 because its
    // variable token was saved as a token, page 2 keeps 7. "Ann" has to come from the save, as the
    // parameter says "Bob" by now.
    coins.SetIntegerValue(8);
    journal.RemoveAllPages();
    KickStarter::playerMenus()->LoadMainData(saved);
    ASSERT_EQ(journal.pages.size(), 2u);
    const auto readPage = [&](int page)
    {
        journal.showPage = page;
        return AdvGame::ConvertTokens(journal.GetLabel(0, 1), 1);
    };
    EXPECT_EQ(readPage(1), "Ann tiene 8 monedas");
    EXPECT_EQ(readPage(2), "Bob tiene 7 monedas");
}

TEST_F(MenuStepsTest, ShowsAllThatIsInAVariable)
{
    AddLine(3, "[param:0] wins [var:9] coins", {"[param:0] gana [var:9] monedas"}, Vel_TextType::Variable);
    AddLine(5, "Key", {"Llave"}, Vel_TextType::Variable);
    GVar& text = AddVariable(1, VariableType::String);
    KickStarter::options()->optionsData.language = 1;
    const auto show = ActionMenuSetInputBox::CreateNew_SetFromVariable("Menu", "Button", 1);
    const auto read = [&](const std::string& value, int lineID)
    {
        text.SetStringValue(value, lineID);
        Do(*show);
        auto& button = Get<MenuButton>("Button");
        button.PreDisplay(0, 1, false);
        return button.GetLabel(0, 1);
    };
    EXPECT_EQ(read("Ann wins 0 coins", 3), "Ann wins 0 coins");
    EXPECT_EQ(read("Key", 5), "Llave");
}

TEST_F(MenuStepsTest, ClicksForThePlayer)
{
    Get<MenuButton>("Button").buttonClickType = Vel_ButtonClickType::TurnOffMenu;
    const auto select = ActionMenuSelect::CreateNew("Menu", "Button");
    Do(*select);
    EXPECT_EQ(menu->selected_element, &Get<MenuButton>("Button"));
    // Until now the step has just selected the button. With simulateClick it also sets off the
    // button's click type, which turns the menu off.
    select->simulateClick = true;
    Do(*select);
    EXPECT_FALSE(menu->IsOn());
}
