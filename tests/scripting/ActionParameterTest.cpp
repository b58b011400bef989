/*
 * Tests how a parameter keeps its value, turns it into text for a save and reads it back, and how
 * a step's fields then take their values from it. Parameters are made on their own, without an
 * action list, and handed straight to Action::AssignFile or a FieldBinder. Scene objects are
 * reached either by reference or through the number of their ConstantID. Where a lookup fails,
 * most checks expect the field to keep what it had, so the fields start with values that differ
 * from the parameter's.
 */
#include "engine/graphics/Texture.h"
#include "scripting/FieldBinder.h"
#include "scripting/Variables.h"
#include "scripting/GVar.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;

class ActionParameterTest : public ScriptTest
{
protected:
    // The default ID of 0 matches the parameter ID that the AssignFile and Variable calls below
    // ask for. Give another ID only where several parameters share a list.
    static std::shared_ptr<ActionParameter> Make(ParameterType type, int ID = 0)
    {
        const auto parameter = std::make_shared<ActionParameter>(ID);
        parameter->parameterType = type;
        return parameter;
    }

    static engine::SceneObject& AddNumbered(const std::string& name, int constantID)
    {
        engine::SceneObject& object = AddObject(name);
        auto& id = object.AddComponent<ConstantID>();
        id.constantID = constantID;
        id.SetEnabled(false); // so that it is found by its new number
        id.SetEnabled(true);
        return object;
    }
};

TEST_F(ActionParameterTest, ANewOneTakesAFreeID)
{
    // The IDs 0 to 2 are taken, so it gets 3. Its label counts from one and therefore says 4.
    const ActionParameter parameter(std::vector<int>{0, 1, 2});
    EXPECT_EQ(parameter.ToString(), "ID 3; Parameter 4; SceneObject Parameter");
}

TEST_F(ActionParameterTest, SavesAndLoadsItsValue)
{
    auto& asset = engine::resources.Create<ActionListAsset>("a:b");
    // The setter is a function because each case has to reach a different overload of SetValue.
    struct Case
    {
        ParameterType type;
        std::function<void(ActionParameter&)> set;
        std::string saved;
    };
    for (const Case& test :
         {
             // Colons and bars are replaced by words in texts and asset names alike, so "a:b"
             // becomes "a*COLON*b". The parts of a vector are joined by commas.
             Case{ParameterType::Integer, [](auto& p) { p.SetValue(-5); }, "-5"},
             Case{ParameterType::Float, [](auto& p) { p.SetValue(0.25f); }, "0.25"},
             Case{ParameterType::String, [](auto& p) { p.SetValue(std::string("a:b|c")); }, "a*COLON*b*PIPE*c"},
             Case{ParameterType::Vector3,
                  [](auto& p) {
                      p.SetValue(engine::Vector3{1, 2.5f, 3});
                  },
                  "1,2.5,3"},
             Case{ParameterType::EngineObject, [&](auto& p) { p.SetValue(&asset); }, "a*COLON*b"},
         })
    {
        const auto parameter = Make(test.type);
        test.set(*parameter);
        EXPECT_EQ(parameter->GetSaveData(), test.saved);

        // The saved text doesn't say what type it is, so the new parameter must be given the same
        // type before it loads.
        const auto loaded = Make(test.type);
        loaded->LoadData(test.saved);
        if (test.type != ParameterType::EngineObject) // found again only as a file of the game
            EXPECT_EQ(loaded->GetSaveData(), test.saved);
    }

    // A vector that lacks a part is dropped as a whole: the result is neither the old {1, 2, 3}
    // nor a mix with the new numbers.
    const auto damaged = Make(ParameterType::Vector3);
    damaged->SetValue(engine::Vector3{1, 2, 3});
    damaged->LoadData("1,2");
    EXPECT_EQ(damaged->vector3Value, engine::Vector3());
}

// Both files give an asset called "door", one an action list and the other a texture, so the name
// alone cannot tell which was saved.
TEST_F(ActionParameterTest, AnAssetReadsBackAmongOthersOfItsName)
{
    WriteFile("assets/door.json", R"({"type": "ActionListAsset"})");
    WriteFile("assets/door.svg",
              R"(<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"><rect width="1" height="1"/></svg>)");
    StartAgain();
    for (engine::Asset* door : std::vector<engine::Asset*>{engine::resources.Load<ActionListAsset>("door"),
                                                           engine::resources.Load<engine::Texture>("door")})
    {
        const auto parameter = Make(ParameterType::EngineObject);
        parameter->SetValue(door);
        // This one starts without an object, so only the saved text can lead it to the right door.
        const auto loaded = Make(ParameterType::EngineObject);
        loaded->LoadData(parameter->GetSaveData());
        EXPECT_EQ(loaded->objectValue, door);
        // The bare name fits both doors. The parameter already holds one of them and must end up
        // with that one.
        parameter->LoadData("door");
        EXPECT_EQ(parameter->objectValue, door);
    }
}

TEST_F(ActionParameterTest, ALoadedObjectCountsBeforeTheDesignedOne)
{
    engine::SceneObject& designed = AddNumbered("Designed", 5);
    engine::SceneObject& chosen = AddNumbered("Chosen", 6);
    const auto parameter = Make(ParameterType::SceneObject);
    // No object is set yet, so the number does the work: 5 finds the designed object and is also
    // what gets saved.
    parameter->intValue = 5;
    EXPECT_EQ(Action::AssignFile<engine::SceneObject>({parameter}, 0, 0, nullptr), &designed);
    EXPECT_EQ(parameter->GetSaveData(), "5");

    // The saved number now comes from the chosen object's ConstantID, which is 6, and no longer
    // from the designed 5.
    parameter->SetValue(&chosen);
    const std::string data = parameter->GetSaveData();
    EXPECT_EQ(data, "6");
    parameter->intValue = 5; // as in a program that has just started
    parameter->LoadData(data);
    EXPECT_EQ(Action::AssignFile<engine::SceneObject>({parameter}, 0, 0, nullptr), &chosen);

    // Without a ConstantID there is no number to write, so the data stays empty and the log names
    // the object.
    parameter->SetValue(&AddObject("Nameless"));
    engine::LogCapture log;
    EXPECT_EQ(parameter->GetSaveData(), "");
    EXPECT_TRUE(log.Contains("Could not save parameter data for 'Nameless' as it has no Constant ID number."));
}

// A field changes only if the list has a parameter with the given ID and a fitting type. Otherwise
// it keeps its value, which is why each field starts with something its parameter does not hold.
TEST_F(ActionParameterTest, FieldsTakeOnlyValuesThatFitThem)
{
    const auto number = Make(ParameterType::Integer, 1);
    const auto flag = Make(ParameterType::Boolean, 2);
    const auto time = Make(ParameterType::Float, 3);
    number->intValue = 7;
    flag->intValue = 2; // only 1 is true
    time->floatValue = 1.5f;

    const ActionParameters parameters = {number, flag, time};
    const FieldBinder bind(parameters);
    int amount = 1;
    bool isOn = true;
    float seconds = 0;
    bind(amount, 3); // of another type
    EXPECT_EQ(amount, 1);
    // No parameter has the ID -1, so this leaves the field alone.
    bind(amount, -1);
    EXPECT_EQ(amount, 1);
    bind(amount, 1);
    bind(isOn, 2);
    bind(seconds, 3);
    EXPECT_EQ(amount, 7);
    EXPECT_FALSE(isOn);
    EXPECT_EQ(seconds, 1.5f);

    // An output hands over the parameter itself and not its value. ID 3 is a Float, so asking for
    // an Integer there gives nothing, while ID 1 fits.
    engine::Ref<ActionParameter> output;
    bind.Output(output, 3, ParameterType::Integer);
    EXPECT_FALSE(output);
    bind.Output(output, 1, ParameterType::Integer);
    EXPECT_EQ(output, number.get());
}

TEST_F(ActionParameterTest, FindsComponentsByParameterNumberOrReference)
{
    AddNumbered("Numbered", 5).AddComponent<Cutscene>();
    // Looked up before "Own" adds a second Cutscene, so the search cannot return that one.
    auto* numbered = engine::scenes.FindFirst<Cutscene>();
    engine::Ref<Cutscene> own = &Add<Cutscene>("Own");
    const auto parameter = Make(ParameterType::SceneObject);

    // With no parameters the constant ID decides: 5 finds the numbered object's component, while
    // 99 finds nothing and the field's own reference stays.
    EXPECT_EQ(Action::AssignFile({}, 0, 5, own), numbered);
    EXPECT_EQ(Action::AssignFile({}, 0, 99, own), own);
    parameter->SetValue(&numbered->Owner());
    EXPECT_EQ(Action::AssignFile({parameter}, 0, 0, own), numbered);

    // The object is there but has no Cutscene. The field keeps its own and the log says which
    // component is missing where.
    parameter->SetValue(&AddObject("Bare"));
    engine::LogCapture log;
    EXPECT_EQ(Action::AssignFile({parameter}, 0, 0, own), own);
    EXPECT_TRUE(log.Contains("No Vel.Cutscene component attached to Bare!"));

    // A number that nothing has leaves a transform as it is, but not an object.
    parameter->intValue = 99;
    engine::Ref<engine::Transform> transform = &own->GetTransform();
    EXPECT_EQ(Action::AssignFile({parameter}, 0, 0, transform), transform);
    engine::Ref<engine::SceneObject> object = &own->Owner();
    // For an object field the parameter's own reference is the answer, even though its number
    // finds nothing.
    EXPECT_EQ(Action::AssignFile({parameter}, 0, 0, object), parameter->sceneObject);

    // A script puts an object there without a number.
    parameter->SetValue(&AddObject("Found"));
    EXPECT_EQ(Action::AssignFile({parameter}, 0, 0, transform), &parameter->sceneObject->transform);
}

TEST_F(ActionParameterTest, FindsTheVariableThatAStepMeans)
{
    const auto addVariable = [](int id)
    {
        const auto variable = std::make_shared<GVar>();
        variable->id = id;
        return variable;
    };
    auto& local = *KickStarter::localVariables();
    local.localVars = {addVariable(1), addVariable(2)};
    engine::Ref<Variables> holder = &Add<Variables>();
    holder->vars = {addVariable(1)};

    const auto parameter = Make(ParameterType::LocalVariable);
    // The parameter means variable 2 while the id passed below is 1, so the result shows which of
    // them counted.
    parameter->intValue = 2;
    const ActionParameters parameters = {parameter};
    const FieldBinder bind(parameters);
    engine::Ref<GVar> found;
    engine::Ref<Variables> foundIn;
    int id = 1;

    bind.Variable(found, foundIn, VariableLocation::Local, id, 0, holder, 0, &local);
    EXPECT_EQ(found, local.localVars[1].get());
    // Without local variables to search, the reference must be emptied and not keep the variable
    // found by the call before.
    bind.Variable(found, foundIn, VariableLocation::Local, id, 0, holder, 0, nullptr); // in an asset
    EXPECT_FALSE(found);

    // The next call depends on 1, the only ID in the holder, so it is set afresh after the calls
    // that were given this variable.
    id = 1;
    // With -1 for the parameter, the given holder and id are used directly.
    bind.Variable(found, foundIn, VariableLocation::Component, id, -1, holder, 0, &local);
    EXPECT_EQ(found, holder->vars[0].get());
    EXPECT_EQ(foundIn, holder);
    parameter->parameterType = ParameterType::SceneObject;
    parameter->sceneObject = &holder->Owner();
    // No holder is passed here, so the Variables component can only come from the object in the
    // parameter.
    bind.Variable(found, foundIn, VariableLocation::Component, id, 0, nullptr, 0, &local);
    EXPECT_EQ(found, holder->vars[0].get());
}
