/*
 * Drives the save list and the profile list through an opened menu and checks labels, stored
 * saves, the active profile and the slot handed to an action list. The fixture builds one list
 * with an integer parameter and a step that copies it into slots. Each test designs its element
 * first, then calls Open and works on the element that Get returns.
 */
#include "menus/elements/MenuProfilesList.h"
#include "menus/elements/MenuSavesList.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAsset.h"
#include "tests/menus/elements/ElementFixture.h"
#include "tests/support/TestStep.h"

using namespace Vel;

class SaveElementsTest : public ElementFixture
{
protected:
    /// Notes which slot it was run for.
    ActionListAsset& list = engine::resources.Create<ActionListAsset>();

    SaveElementsTest()
    {
        settings->maxSaves = 10;
        settings->saveTimeDisplay = SaveTimeDisplay::None;
        settings->orderSavesByUpdateTime = false;
        settings->useProfiles = true;
        slots.clear();

        const auto parameter = std::make_shared<ActionParameter>();
        parameter->ID = 0;
        parameter->parameterType = ParameterType::Integer;
        list.useParameters = true;
        list.parameters = {parameter};
        const auto note = std::make_shared<TestStep>("note");
        // The parameter is read when the step runs, so slots gets the value that the element has
        // just passed in.
        note->onRun = [this] { slots.push_back(list.GetParameter(0)->intValue); };
        list.actions = {note};
    }

    // The log is static and would carry over into the next test.
    ~SaveElementsTest() override { TestStep::log.clear(); }

    std::vector<int> slots;

    static std::string Read(const MenuElement& element)
    {
        std::string text;
        for (int slot = 0; slot < element.numSlots; ++slot)
            text += "[" + element.GetLabel(slot, 0) + "]";
        return text;
    }

    MenuSavesList& DesignSaves(Vel_SaveListType type)
    {
        auto& design = Design<MenuSavesList>("Saves");
        design.saveListType = type;
        design.actionListOnSave = &list;
        design.parameterID = 0;
        return design;
    }
};

TEST_F(SaveElementsTest, SavesIntoANewSlotAndOverOldOnes)
{
    for (int id : {0, 1, 2})
        SaveSystem::SaveGame(id);
    DesignSaves(Vel_SaveListType::Save).maxSlots = 3;
    Open();
    auto& saves = Get<MenuSavesList>("Saves");
    EXPECT_EQ(Read(saves), "[Autosave][Save 1][Save 2]");
    EXPECT_TRUE(saves.CanBeShifted(Vel_ShiftInventory::ShiftNext));
    // Three saves and the entry for a new one make four rows for three slots, so one step brings
    // the last row into view.
    saves.Shift(Vel_ShiftInventory::ShiftNext, 1);
    EXPECT_EQ(Read(saves), "[Save 1][Save 2][New save]");

    // Saves 0 to 2 are taken, so the new one gets 3. A save closes the menu, hence the TurnOn
    // before the next click.
    Click(saves, 2);
    EXPECT_TRUE(SaveSystem::DoesSaveExist(3));
    EXPECT_FALSE(menu->IsOn());
    menu->TurnOn();
    EXPECT_EQ(slots.size(), 1);

    Click(saves, 0);
    EXPECT_EQ(KickStarter::saveSystem()->GetNumSaves(), 4);
    EXPECT_EQ(slots.size(), 2);

    settings->maxSaves = 4;
    menu->TurnOn();
    // Four rows in three slots leave an offset of 1 at most, so 9 stops there.
    saves.Shift(Vel_ShiftInventory::ShiftNext, 9);
    EXPECT_EQ(Read(saves), "[Save 1][Save 2][Save 3]") << "there is no room for a new one";
}

TEST_F(SaveElementsTest, AClickOnAnEmptySlotIsForgotten)
{
    SaveSystem::SaveGame(2);
    auto& design = DesignSaves(Vel_SaveListType::Load);
    design.allowEmptySlots = true;
    design.maxSlots = 4;
    design.emptySlotText = "Empty";
    Open();
    auto& saves = Get<MenuSavesList>("Saves");
    // With empty slots allowed, the slot index is the save ID.
    EXPECT_EQ(Read(saves), "[Empty][Empty][Save 2][Empty]");

    Click(saves, 3);
    EXPECT_TRUE(menu->IsOn());
    SaveSystem::LoadGame(2); // from anywhere
    Run(0.1);
    EXPECT_TRUE(slots.empty()) << "it was not this list that loaded";

    menu->TurnOn();
    Click(saves, 2);
    Run(0.1);
    EXPECT_EQ(slots, std::vector{2});
    EXPECT_FALSE(menu->IsOn());
}

TEST_F(SaveElementsTest, SwitchesToAnotherPlayer)
{
    Options& options = *KickStarter::options();
    options.CreateProfile("Ben");
    options.CreateProfile("Cleo");
    Options::SwitchProfileID(1);
    auto& design = Design<MenuProfilesList>("Players");
    design.showActive = false;
    design.actionListOnClick = &list;
    design.parameterID = 0;
    Open();
    auto& players = Get<MenuProfilesList>("Players");
    EXPECT_EQ(players.numSlots, 2);
    EXPECT_EQ(players.GetLabel(1, 0), "Cleo");
    Click(players, 1);
    EXPECT_EQ(Options::GetActiveProfileID(), 2);
    // The list holds the first profile and Cleo, as the active Ben is left out. The parameter gets
    // the slot, 1, and not the profile ID, 2.
    EXPECT_EQ(slots, std::vector{1});
    EXPECT_EQ(players.GetLabel(1, 0), "Ben");
}
