/*
 * Checks how variables store, announce, convert, translate and print their values. The fixture's
 * change counter returns what was announced since the last Take, so a bare Take() just discards
 * earlier announcements. Several cases write fields such as floatVal or textVal directly, to set
 * up a value without going through a setter.
 */
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"
#include "tests/scripting/VariablesTest.h"

using namespace Vel;

class GVarTest : public VariablesTest
{
};

TEST_F(GVarTest, AnnouncesOnlyRealChanges)
{
    const auto number = Variable(0, VariableType::Integer);
    // A new variable already holds 0, so this is no change.
    number->SetIntegerValue(0);
    EXPECT_EQ(changes.Take(), 0);
    number->SetIntegerValue(4);
    EXPECT_EQ(changes.Take(), 1);

    const auto popUp = Variable(0, VariableType::PopUp);
    popUp->popUps = {"a", "b", "c"};
    // Three labels allow the indices 0 to 2, so 7 is stored as 2. The 8 that follows ends at 2 as
    // well and is therefore not announced.
    popUp->SetIntegerValue(7);
    EXPECT_EQ(popUp->IntegerValue(), 2);
    EXPECT_EQ(changes.Take(), 1);
    popUp->SetIntegerValue(8);
    EXPECT_EQ(changes.Take(), 0);

    const auto fraction = Variable(0, VariableType::Float);
    fraction->SetFloatValue(1'000'000);
    EXPECT_EQ(changes.Take(), 1);
    // At this size half a unit is too little to be announced, yet it is stored. Listeners can thus
    // hold a value slightly older than the variable's.
    fraction->SetFloatValue(1'000'000.5f);
    EXPECT_EQ(changes.Take(), 0);
    EXPECT_EQ(fraction->FloatValue(), 1'000'000.5f);

    engine::SceneObject& door = AddObject("Door");
    const auto object = Variable(0, VariableType::SceneObject);
    object->SetSceneObjectValue(&door);
    EXPECT_EQ(object->textVal, "Door");
    engine::DestroyNow(&door);
    // A destroyed object reads as none, so setting null afterwards changes nothing.
    EXPECT_EQ(object->GetValue(), "");
    changes.Take();
    object->SetSceneObjectValue(nullptr);
    EXPECT_EQ(changes.Take(), 0);
}

TEST_F(GVarTest, CopiesBetweenTypes)
{
    const auto fraction = Variable(0, VariableType::Float);
    const auto number = Variable(1, VariableType::Integer);
    const auto text = Variable(2, VariableType::String);

    // Fractions are cut towards zero, so -2.9 gives -2 and not -3. Values too large for an int
    // stop at its limit and NaN becomes 0, since a plain cast of either would be undefined
    // behaviour.
    for (const auto& [value, whole] :
         {std::pair{2.9f, 2}, {-2.9f, -2}, {1e20f, std::numeric_limits<int>::max()}, {std::nanf(""), 0}})
    {
        fraction->floatVal = value;
        number->CopyFromVariable(*fraction, VariableLocation::Local);
        EXPECT_EQ(number->IntegerValue(), whole);
    }
    text->textVal = "no number";
    // Text that holds no number gives 0, and leading blanks are skipped.
    fraction->CopyFromVariable(*text, VariableLocation::Local);
    EXPECT_EQ(fraction->FloatValue(), 0);
    text->textVal = " 3.75";
    fraction->CopyFromVariable(*text, VariableLocation::Local);
    EXPECT_EQ(fraction->FloatValue(), 3.75f);

    changes.Take();
    // Copying replaces " 3.75" with "3.75" but announces nothing, unlike a setter.
    text->CopyFromVariable(*fraction, VariableLocation::Local);
    EXPECT_EQ(text->TextValue(), "3.75");
    EXPECT_EQ(changes.Take(), 0);
}

TEST_F(GVarTest, ShowsItsTextsInThePlayersLanguage)
{
    AddLine(5, "Hello", {"Hallo"}, Vel_TextType::Variable);
    AddLine(6, "red]blue", {"rot]blau"}, Vel_TextType::Variable);
    const auto text = Variable(0, VariableType::String);
    text->SetStringValue("Hello", 5);
    EXPECT_EQ(text->GetValue(), "Hello");
    EXPECT_EQ(text->GetValue(1), "Hallo");
    EXPECT_EQ(text->GetValue(2), "Hello");
    text->canTranslate = false;
    EXPECT_EQ(text->GetValue(1), "Hello");

    // The labels of a pop-up share one line, parted by ], so index 1 of "rot]blau" is "blau".
    const auto labels = std::make_shared<PopUpLabelData>(std::vector{1, 2}, std::vector<std::string>{"red", "blue"}, 6);
    KickStarter::variablesManager()->popUpLabelData = {nullptr, labels};
    const auto popUp = Variable(1, VariableType::PopUp);
    popUp->popUpID = 3;
    popUp->SetIntegerValue(1);
    EXPECT_EQ(popUp->PopUpValue(), "blue");
    KickStarter::options()->optionsData.language = 1;
    EXPECT_EQ(popUp->PopUpValue(), "blau");
    // An index past the last label gives an empty text, and an unknown popUpID, as below, gives no
    // labels at all.
    EXPECT_EQ(popUp->GetPopUpForIndex(2, 1), "");

    popUp->popUpID = 9;
    EXPECT_EQ(popUp->GetNumPopUpValues(), 0);
}

TEST_F(GVarTest, ANewTextHasNoTranslationButItsOwn)
{
    AddLine(5, "Stranger", {"Forastero", ""}, Vel_TextType::Variable);
    AddLine(6, "Friend", {"Amigo", ""}, Vel_TextType::Variable);
    const auto name = Variable(0, VariableType::String);
    name->textVal = "Stranger";
    name->textValLineID = 5;
    EXPECT_EQ(name->GetValue(1), "Forastero");
    EXPECT_EQ(name->GetValue(2), "Stranger") << "a blank translation is none";

    for (int times = 0; times < 2; ++times)
    {
        name->SetStringValue("Bob", -1);
        EXPECT_EQ(name->GetValue(1), "Bob");
    }
    name->SetStringValue("Friend", 6);
    EXPECT_EQ(name->GetValue(1), "Amigo");
    name->SetTextValue("Friend");
    EXPECT_EQ(name->GetValue(1), "Amigo");

    // It becomes the designed one again.
    PresetValue preset;
    preset.textVal = "Stranger";
    name->AssignPreset(preset);
    EXPECT_EQ(name->GetValue(1), "Forastero");

    const auto friendly = Variable(1, VariableType::String);
    friendly->SetStringValue("Friend", 6);
    // A copy between texts brings the line along, whereas a copy from a number leaves the name
    // without one, so every language shows the "0".
    name->CopyFromVariable(*friendly, VariableLocation::Local);
    EXPECT_EQ(name->GetValue(1), "Amigo");
    const auto number = Variable(2, VariableType::Integer);
    name->CopyFromVariable(*number, VariableLocation::Local);
    EXPECT_EQ(name->GetValue(1), "0");
}

TEST_F(GVarTest, ShowsNumbersWithoutWhatSumsLeaveBehind)
{
    const auto fraction = Variable(3, VariableType::Float);
    // No fixed number of digits explains these: 0.8000001 shrinks to 0.8, but 1234.5677 keeps its
    // eight. That last value is what a float makes of 1234.5678. Small and large values are
    // written without an exponent.
    for (const auto& [value, shown] : std::initializer_list<std::pair<float, const char*>>{{0.70000005f, "0.7"},
                                                                                           {0.8000001f, "0.8"},
                                                                                           {0.1234567f, "0.1234567"},
                                                                                           {-10.000002f, "-10"},
                                                                                           {65432.17f, "65432.17"},
                                                                                           {65432.21f, "65432.21"},
                                                                                           {999999.5f, "999999.5"},
                                                                                           {0.00001f, "0.00001"},
                                                                                           {1234.5678f, "1234.5677"},
                                                                                           {16777216, "16777216"},
                                                                                           {0, "0"}})
    {
        fraction->floatVal = value;
        EXPECT_EQ(fraction->GetValue(), shown);
    }

    fraction->floatVal = 0.70000005f;
    const GVars& globals = UseGlobals({fraction});
    EXPECT_EQ(AdvGame::ConvertTokens("[var:3]"), "0.7");
    // Only text meant for display is shortened. Formulas and saves keep the digits that give back
    // the exact float, so that neither changes the value.
    EXPECT_EQ(AdvGame::ConvertFormulaTokens("[var:3] * 2", 0, nullptr, {}), "0.70000005 * 2");
    EXPECT_EQ(SaveSystem::CreateVariablesData(globals, false, VariableLocation::Global), "3:0.70000005");
}

TEST_F(GVarTest, NewIDsAreFreeInAnyOrder)
{
    // The first gap is taken, whatever the order of the list. The optional second argument is the
    // lowest ID allowed: without it the last case would give 0.
    EXPECT_EQ(FindFreeID({0, 1, 3}), 2);
    EXPECT_EQ(FindFreeID({1, 0}), 2);
    EXPECT_EQ(FindFreeID({2, 1}, 1), 3);
}
