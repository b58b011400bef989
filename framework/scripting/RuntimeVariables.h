#pragma once
#include "engine/scene/Component.h"
#include "scripting/CustomToken.h"
#include "speech/SpeechLog.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class GVar;
struct MainData;
struct VarPreset;

/// The variables of the running game, and what else its texts refer to. Kept across scene loads.
class RuntimeVariables : public engine::Component
{
    REFLECT(RuntimeVariables, engine::Component, textEventTokenKeys)

public:
    std::vector<std::shared_ptr<GVar>> globalVars; ///< none of them is none

    /// Takes over the variables of the project, as they are designed.
    void TransferFromManager();
    void OnInitPersistentEngine();
    /// From the options of the player's profile.
    void AssignOptionsLinkedVariables();
    /// Brings variables and their links to the same value.
    void LinkAllValues();
    void SaveMainData(MainData& mainData) const;
    /// What the save doesn't know is as designed.
    void LoadMainData(const MainData& mainData);

    void AssignFromPreset(const VarPreset& preset, bool ignoreOptionLinked = false);
    void AssignFromPreset(int presetID, bool ignoreOptionLinked = false);
    /// Those of the project.
    static const VarPreset* GetPreset(int presetID);

    // --- Custom tokens: "[token:3]" in a text stands for the text of token 3 ---

    void SetCustomToken(int ID, const std::string& replacementText);
    void ClearCustomTokens() { customTokens.clear(); }
    std::string ConvertCustomTokens(const std::string& text) const;
    std::string GetCustomTokensAsString() const;
    /// An empty text keeps those that there are.
    void AssignCustomTokensFromString(const std::string& tokenData);

    /// Keys of text tokens whose text the listeners of OnRequestTextTokenReplacement supply.
    const std::vector<std::string>& TextEventTokenKeys() const { return textEventTokenKeys; }
    void SetTextEventTokenKeys(std::vector<std::string> keys) { textEventTokenKeys = std::move(keys); }

    // --- What has been said ---

    /// A line with an ID takes the place of its earlier entry, and goes to the end.
    void AddToSpeechLog(const SpeechLog& line);
    const std::vector<SpeechLog>& GetSpeechLog() const { return speechLines; }
    void ClearSpeechLog() { speechLines.clear(); }

private:
    std::vector<CustomToken> customTokens;
    std::vector<SpeechLog> speechLines;
    std::vector<std::string> textEventTokenKeys;
};

} // namespace Vel
