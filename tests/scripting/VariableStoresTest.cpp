/*
 * Checks how values pass between the variables of a game and the places that hold or feed them:
 * the project, the options, outside code, saves and presets. The tests of variables set up the
 * globals, store or load something, and compare the values on both sides. Outside plays the part
 * of code that shares a variable, and must exist before the load or start whose events it is to
 * hear. Custom tokens and the speech log, which the same runtime store holds, come last.
 */
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/Variables.h"
#include "tests/scripting/VariablesTest.h"

using namespace Vel;

namespace
{

/// A number outside of the variables, with which those of one ID share their value.
struct Outside : engine::Object
{
    int id;
    int value;

    Outside(int id, int value) : id(id), value(value)
    {
        EventManager::OnDownloadVariable.Add(this, &Outside::OnDownload);
        EventManager::OnUploadVariable.Add(this, &Outside::OnUpload);
    }
    const engine::Type& GetType() const override { return GVar::StaticType(); }
    // Brings the outside value into the variable, while OnUpload takes the variable's value out.
    // Both compare the ID first, since the events aren't bound to one variable.
    void OnDownload(GVar* variable, Variables* /*variables*/)
    {
        if (variable->id == id) variable->SetIntegerValue(value);
    }
    void OnUpload(GVar* variable, Variables* /*variables*/)
    {
        if (variable->id == id) value = variable->IntegerValue();
    }
};

} // namespace

class VariableStoresTest : public VariablesTest
{
protected:
    /// The first belongs to the options, the second is linked to code.
    static void UseLinkedGlobals()
    {
        const auto inOptions = Variable(1, VariableType::Integer);
        inOptions->link = VarLink::OptionsData;
        const auto linked = Variable(2, VariableType::Integer);
        linked->link = VarLink::CustomScript;
        UseGlobals({inOptions, linked, Variable(3, VariableType::Integer)});
    }
};

TEST_F(VariableStoresTest, AGameRunsWithCopies)
{
    const auto designed = Variable(3, VariableType::Integer, "coins");
    designed->val = 5;
    // The game gets a copy of the second entry, so a change made while it runs leaves the
    // project's 5 alone. The empty entry has to be passed over.
    UseGlobals({nullptr, designed});

    GlobalVariables::SetIntegerValue(3, 9);
    EXPECT_EQ(GlobalVariables::GetVariable("coins")->val, 9);
    EXPECT_EQ(designed->val, 5);
    EXPECT_TRUE(GlobalVariables::GetVariable(3)->IsGlobalVariable());

    engine::LogCapture log;
    EXPECT_EQ(GlobalVariables::GetIntegerValue(8), 0);
    EXPECT_TRUE(log.Contains("Variable with ID=8 not found!"));
}

TEST_F(VariableStoresTest, LoadingReachesTheLinksBeforeTheOptionsReadThem)
{
    UseLinkedGlobals();
    Outside outside(2, 7);
    // Entries are ID:value, parted by a bar. The 20 must be uploaded before anything is
    // downloaded, or the 7 from outside would overwrite it.
    SaveSystem::AssignVariables("1:50|2:20|3:30", false);

    EXPECT_EQ(outside.value, 20);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(2), 20);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(3), 30);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 0); // a save has no say in the options
}

TEST_F(VariableStoresTest, OptionsKeepTheirVariables)
{
    UseLinkedGlobals();
    GlobalVariables::SetIntegerValue(1, 4);
    EXPECT_EQ(KickStarter::options()->optionsData.linkedVariables, "1:4");

    // They come back in a new game, and leave all others alone.
    KickStarter::variablesManager()->vars[1]->updateLinkOnStart = true;
    // The flag was set on the project's variable with ID 2, so it takes a new transfer to reach
    // the copies that the game uses. Variable 1 starts afresh with it, and its 4 has to come back
    // from the options.
    KickStarter::runtimeVariables()->TransferFromManager();
    Outside outside(2, 7);
    KickStarter::runtimeVariables()->OnInitPersistentEngine();
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 4);
    EXPECT_EQ(outside.value, 7);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(2, false), 7);
}

TEST_F(VariableStoresTest, PresetsSetManyVariables)
{
    UseLinkedGlobals();
    VarPreset preset(GlobalVariables::GetAllVars(), {0});
    EXPECT_EQ(preset.ID, 1);
    for (PresetValue& value : preset.presetValues)
        value.val = 10;
    // Makes a second entry for the last variable, ID 3. A vector may be given one of its own
    // elements, even when it has to grow for it.
    preset.presetValues.push_back(preset.presetValues.back());
    preset.presetValues.back().val = 11;
    KickStarter::variablesManager()->varPresets = {preset};

    // With true, the variable that belongs to the options is left out and stays at 0. The call
    // without it sets that one too.
    KickStarter::runtimeVariables()->AssignFromPreset(1, true);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 0);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(3), 11); // the later of two
    KickStarter::runtimeVariables()->AssignFromPreset(1);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(1), 10);

    LocalVariables& local = *KickStarter::localVariables();
    // The order differs from the preset's, so the match has to go by ID and not by position.
    local.localVars = {Variable(3, VariableType::Integer), Variable(1, VariableType::Integer)};
    local.localVars[1]->ignorePresets = true;
    local.AssignFromPreset(preset);
    EXPECT_EQ(LocalVariables::GetIntegerValue(3), 11);
    EXPECT_EQ(LocalVariables::GetIntegerValue(1), 0);
}

TEST_F(VariableStoresTest, CustomTokensSurviveASave)
{
    RuntimeVariables& store = *KickStarter::runtimeVariables();
    store.SetCustomToken(3, "old");
    store.SetCustomToken(4, "a:b|c");
    store.SetCustomToken(3, "new");
    EXPECT_EQ(store.ConvertCustomTokens("[token:3], [token:4], [token:5]"), "new, a:b|c, [token:5]");

    const std::string data = store.GetCustomTokensAsString();
    // Setting token 3 again has moved it behind 4. The colon and the bar within a text are
    // replaced, because the string uses them to part its entries.
    EXPECT_EQ(data, "4:a*COLON*b*PIPE*c|3:new");
    store.ClearCustomTokens();
    store.AssignCustomTokensFromString(data);
    store.AssignCustomTokensFromString("");
    EXPECT_EQ(store.GetCustomTokensAsString(), data);
}

TEST_F(VariableStoresTest, TheSpeechLogHoldsEachLineOnce)
{
    RuntimeVariables& store = *KickStarter::runtimeVariables();
    for (const auto& [text, lineID] : {std::pair{"a", 12}, {"b", -1}, {"c", 12}, {"d", -1}})
        store.AddToSpeechLog({text, "", lineID, ""});

    std::string texts;
    for (const SpeechLog& line : store.GetSpeechLog())
        texts += line.fullText;
    // Both a and c have line ID 12, so c drives out a, but stands where it was added itself. Lines
    // with -1 aren't compared, so b and d both stay.
    EXPECT_EQ(texts, "bcd");
}
