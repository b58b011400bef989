#include "scripting/RuntimeVariables.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "persistence/MainData.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/AdvGame.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/Records.h"
#include "scripting/VariablesManager.h"
#include <set>

REGISTER_TYPE(Vel::RuntimeVariables)

namespace Vel
{

// --- Variables ---

void RuntimeVariables::TransferFromManager()
{
    const VariablesManager* manager = KickStarter::variablesManager();

    ClearCustomTokens();
    ClearSpeechLog();
    globalVars.clear();
    for (const auto& assetVar : manager->vars)
    {
        if (!assetVar) continue;

        const auto variable = std::make_shared<GVar>(*assetVar);
        variable->CreateRuntimeTranslations();
        globalVars.push_back(variable);
    }
}

void RuntimeVariables::OnInitPersistentEngine()
{
    AssignOptionsLinkedVariables();
    LinkAllValues();
}

void RuntimeVariables::AssignOptionsLinkedVariables()
{
    const Options* options = KickStarter::options();
    if (options->optionsData.linkedVariables.empty()) return;

    SaveSystem::AssignVariables(options->optionsData.linkedVariables, true);
}

void RuntimeVariables::LinkAllValues()
{
    for (const auto& variable : globalVars)
    {
        if (variable->link != VarLink::CustomScript) continue;

        if (variable->updateLinkOnStart) variable->Download(VariableLocation::Global);
        else variable->Upload(VariableLocation::Global);
    }
}

void RuntimeVariables::SaveMainData(MainData& mainData) const
{
    GlobalVariables::DownloadAll();
    mainData.runtimeVariablesData = SaveSystem::CreateVariablesData(globalVars, false, VariableLocation::Global);
    mainData.customTokenData = GetCustomTokensAsString();
}

void RuntimeVariables::LoadMainData(const MainData& mainData)
{
    std::set<int> saved;
    for (const std::string& record : engine::Split(mainData.runtimeVariablesData, "|"))
        saved.insert(engine::ParseInt(record.substr(0, record.find(':'))).value_or(-1));
    for (const auto& designed : KickStarter::variablesManager()->vars)
    {
        if (!designed || designed->link == VarLink::OptionsData || saved.contains(designed->id)) continue;
        if (GVar* variable = GlobalVariables::GetVariable(designed->id)) variable->TakeValue(*designed);
    }
    SaveSystem::AssignVariables(mainData.runtimeVariablesData, false);
    ClearCustomTokens();
    AssignCustomTokensFromString(mainData.customTokenData);
}

// --- Presets ---

void RuntimeVariables::AssignFromPreset(const VarPreset& preset, bool ignoreOptionLinked)
{
    for (const auto& variable : globalVars)
    {
        if (ignoreOptionLinked && variable->link == VarLink::OptionsData) continue;
        if (variable->AssignPreset(preset)) variable->Upload(VariableLocation::Global);
    }
}

void RuntimeVariables::AssignFromPreset(int presetID, bool ignoreOptionLinked)
{
    if (const VarPreset* preset = GetPreset(presetID)) AssignFromPreset(*preset, ignoreOptionLinked);
}

const VarPreset* RuntimeVariables::GetPreset(int presetID)
{
    const VariablesManager* manager = KickStarter::variablesManager();
    return FindRecord(manager->varPresets, &VarPreset::ID, presetID);
}

// --- Custom tokens ---

void RuntimeVariables::SetCustomToken(int ID, const std::string& replacementText)
{
    std::erase_if(customTokens, [=](const CustomToken& token) { return token.ID == ID; });
    customTokens.push_back({ID, replacementText});
}

std::string RuntimeVariables::ConvertCustomTokens(const std::string& text) const
{
    if (!engine::Contains(text, "[token:")) return text;

    std::string result = text;
    for (const CustomToken& token : customTokens)
    {
        result = engine::ReplaceAll(result, "[token:" + std::to_string(token.ID) + "]", token.replacementText);
    }
    return result;
}

std::string RuntimeVariables::GetCustomTokensAsString() const
{
    std::vector<std::string> records;
    for (const CustomToken& token : customTokens)
    {
        records.push_back(std::to_string(token.ID) + ":" + AdvGame::PrepareStringForSaving(token.replacementText));
    }
    return engine::Join(records, "|");
}

void RuntimeVariables::AssignCustomTokensFromString(const std::string& tokenData)
{
    if (tokenData.empty()) return;

    customTokens.clear();
    for (const std::string& record : engine::Split(tokenData, "|"))
    {
        const std::vector<std::string> fields = engine::Split(record, ":");
        if (fields.size() < 2) continue;

        customTokens.push_back({engine::ParseInt(fields[0]).value_or(0), AdvGame::PrepareStringForLoading(fields[1])});
    }
}

// --- Speech log ---

void RuntimeVariables::AddToSpeechLog(const SpeechLog& line)
{
    if (line.lineID >= 0) std::erase_if(speechLines, [&](const SpeechLog& old) { return old.lineID == line.lineID; });
    speechLines.push_back(line);
}

} // namespace Vel
