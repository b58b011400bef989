/*
 * Checks the strings in which SaveSystem keeps variables, by writing them, reading them into other
 * variables and writing or inspecting those. An entry is the variable's ID, a colon and its value,
 * and a pipe divides the entries. Local data name a scene object by its constant ID, global data
 * by its name. The tests also cover entries that fit nothing, assets that share a name, translated
 * texts, and a look into a save file that must leave the running game as it is.
 */
#include "engine/graphics/Texture.h"
#include "persistence/ConstantID.h"
#include "persistence/SaveFile.h"
#include "persistence/SaveSystem.h"
#include "persistence/Serializer.h"
#include "tests/scripting/VariablesTest.h"

using namespace Vel;

class SavedVariablesTest : public VariablesTest
{
};

TEST_F(SavedVariablesTest, EveryKindOfValueReadsBack)
{
    engine::SceneObject& door = AddObject("Door: left");
    door.AddComponent<ConstantID>().constantID = 42;
    engine::SceneObject& noNumber = AddObject("Lamp");

    GVars variables;
    // Nine variables for eight types: the last has type 0 again and is left untouched, which gives
    // the "8:0" at the end.
    for (int id = 0; id < 9; ++id)
        variables.push_back(Variable(id, static_cast<VariableType>(id % 8)));
    variables[0]->val = 1;
    variables[1]->val = -7;
    // Holds both dividers, so they have to come out as *PIPE* and *COLON*. The line ID follows as
    // a third part.
    variables[2]->textVal = "a|b:c";
    variables[2]->textValLineID = 12;
    // Has to be written as 0.00001, without an exponent.
    variables[3]->floatVal = 0.00001f;
    variables[4]->popUps = {"x", "y"};
    variables[4]->val = 1;
    variables[5]->vector3Val = {1, -2.5f, 0};
    variables[6]->SetSceneObjectValue(&door);
    variables[6]->label = "door";
    variables[7]->SetEngineObjectValue(nullptr);

    const std::string data = SaveSystem::CreateVariablesData(variables, false, VariableLocation::Local);
    EXPECT_EQ(data, "0:1|1:-7|2:a*PIPE*b*COLON*c:12|3:0.00001|4:1|5:1,-2.5,0|6:42|7:|8:0");

    GVars others;
    for (int id = 0; id < 9; ++id)
        others.push_back(Variable(id, static_cast<VariableType>(id % 8)));
    // The data hold only the chosen index of a pop-up, so the receiving variable needs its labels
    // beforehand.
    others[4]->popUps = {"x", "y"};
    SaveSystem::UnloadVariablesData(data, true, others, false);
    EXPECT_EQ(SaveSystem::CreateVariablesData(others, false, VariableLocation::Local), data);

    // What can't be found leaves the old value.
    engine::LogCapture log;
    // No object has the number 43, "nonsense" has no colon, no variable has the ID 99, and the
    // vector lacks its third component.
    SaveSystem::UnloadVariablesData("6:43|nonsense|99:1|5:1,2", true, others, false);
    EXPECT_EQ(others[6]->SceneObjectValue(), &door);
    // An incomplete vector doesn't keep the old {1, -2.5, 0} but becomes the default one.
    EXPECT_EQ(others[5]->Vector3Value(), engine::Vector3());
    EXPECT_TRUE(log.Contains("43"));

    // Without a ConstantID there is nothing to write for the lamp. The entry stays, with an empty
    // value, and the log tells why.
    others[6]->SetSceneObjectValue(&noNumber);
    EXPECT_EQ(SaveSystem::CreateVariablesData({others[6]}, false, VariableLocation::Component), "6:");
    EXPECT_TRUE(log.Contains("has no Constant ID value"));
}

TEST_F(SavedVariablesTest, GlobalObjectsAreFoundByName)
{
    // The object's name differs from that of its file, and it is the object's name that the data
    // use. Its colon must be escaped like one in a text.
    WriteFile("templates/SaveableData/Templates/lamp.json", R"({"name": "Lamp: old"})");
    WriteFile("assets/Coin.json", R"({"type": "SpeechManager"})");
    engine::resources.Open(folder.path / "game");
    KickStarter::SetVariablesManager(&engine::resources.Create<VariablesManager>());
    const GVars& variables =
        UseGlobals({Variable(0, VariableType::SceneObject), Variable(1, VariableType::EngineObject)});

    SaveSystem::AssignVariables("0:Lamp*COLON* old|1:Coin", false);
    EXPECT_EQ(variables[0]->GetValue(), "Lamp: old");
    EXPECT_EQ(variables[1]->GetValue(), "Coin");
    EXPECT_EQ(SaveSystem::CreateVariablesData(variables, false, VariableLocation::Global), "0:Lamp*COLON* old|1:Coin");
}

TEST_F(SavedVariablesTest, AnAssetReadsBackAmongOthersOfItsName)
{
    WriteFile("assets/Coin.json", R"({"type": "SpeechManager"})");
    WriteFile("assets/Coin.svg",
              R"(<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"><rect width="1" height="1"/></svg>)");
    engine::resources.Open(folder.path / "game");
    KickStarter::SetVariablesManager(&engine::resources.Create<VariablesManager>());
    // Each of the two assets called Coin has its turn, so a lookup that settles for the same one
    // both times fails. The element type is spelled out because a bare braced list couldn't deduce
    // one from two different asset types.
    for (engine::Asset* coin : std::vector<engine::Asset*>{engine::resources.Load<SpeechManager>("Coin"),
                                                           engine::resources.Load<engine::Texture>("Coin")})
    {
        // As a designer has it in a scene, whose data name only the asset itself
        const auto designed = Variable(1, VariableType::EngineObject);
        designed->objectVal = coin;
        const std::string data = SaveSystem::CreateVariablesData({designed}, false, VariableLocation::Local);

        const auto loaded = Variable(1, VariableType::EngineObject);
        SaveSystem::UnloadVariablesData(data, true, {loaded}, false);
        EXPECT_EQ(loaded->objectVal, coin);
        // The name fits both assets. The variable still holds the right one from the step before,
        // and that one has to stay.
        SaveSystem::UnloadVariablesData("1:Coin", true, {loaded}, false);
        EXPECT_EQ(loaded->objectVal, coin) << "older saves have only the name";
        // An empty value clears the object, whereas an unknown number, as in the first test,
        // leaves the old one.
        SaveSystem::UnloadVariablesData("1:", true, {loaded}, false);
        EXPECT_FALSE(loaded->objectVal);
    }
}

TEST_F(SavedVariablesTest, ANewTextStaysWithoutTheOldTranslation)
{
    AddLine(5, "Stranger", {"Forastero"}, Vel_TextType::Variable);
    // Makes a fresh variable at each call, since one is changed and saved while another, still as
    // designed, receives the data.
    const auto designed = [&]
    {
        const auto variable = Variable(0, VariableType::String);
        variable->textVal = "Stranger";
        variable->textValLineID = 5;
        return variable;
    };
    const auto typed = designed();
    typed->SetTextValue("Bob");
    const auto loaded = designed();
    SaveSystem::UnloadVariablesData(SaveSystem::CreateVariablesData({typed}, false, VariableLocation::Local), true,
                                    {loaded}, false);
    EXPECT_EQ(loaded->GetValue(1), "Bob");
    loaded->SetTextValue("Stranger");
    EXPECT_EQ(loaded->GetValue(1), "Forastero");

    // Saved before the text had a line
    SaveSystem::UnloadVariablesData("0:Stranger:-1", true, {loaded}, false);
    // The text is the designed one again, so its translation applies even though the data gave -1
    // as the line.
    EXPECT_EQ(loaded->GetValue(1), "Forastero");
}

TEST_F(SavedVariablesTest, ASaveCanBeLookedIntoWithoutLoadingIt)
{
    UseGlobals({Variable(3, VariableType::Integer)});
    GlobalVariables::SetIntegerValue(3, 1);

    SaveData saved;
    // The file says 8 and the running game 1, so the checks below can tell which of them was read
    // or changed.
    saved.mainData.runtimeVariablesData = "3:8";
    const SaveFile file(2, 0, "", folder.path / "save", nullptr, "", 0);
    // The temporary stream closes at the end of the statement, so the file is complete before it
    // is read.
    std::ofstream(file.fileName) << Serializer::SerializeObject(saved) << "||";

    int value = 0;
    // A null list becomes -1. As value is 8 by the time of the damaged file, this also shows that
    // the callback was called for it.
    const auto read = [&](const GVars* variables) { value = variables ? variables->front()->val : -1; };
    SaveSystem::ExtractSaveFileVariables(file, read);
    EXPECT_EQ(value, 8);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(3), 1);

    engine::LogCapture log;
    std::ofstream(file.fileName) << "damaged";
    SaveSystem::ExtractSaveFileVariables(file, read);
    EXPECT_EQ(value, -1);
    EXPECT_TRUE(log.Contains("Cannot extract variable data from save file ID = 2"));
}
