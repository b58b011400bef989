// Text tokens
#include "engine/core/Text.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/LocalVariables.h"
#include "scripting/Records.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/Variables.h"
#include "speech/RuntimeLanguages.h"
#include <optional>
#include <set>

namespace Vel
{
namespace
{

using Replacement = std::optional<std::string>;

/// A text whose tokens are being replaced. What takes their place may hold more of them.
class Expansion
{
public:
    // Only a reference to the original is kept, so the caller's string has to outlive this object;
    // the working text is a copy.
    Expansion(const std::string& text, int languageNumber, bool isFormula = false)
        : original(text), text(text), languageNumber(languageNumber), isFormula(isFormula)
    {
    }

    /// Repeats the pass until nothing is left that it can replace.
    template <class Pass>
    void Repeat(const Pass& runPass)
    {
        // More than any text has tokens. Texts that contain themselves, which players can type, would never end.
        constexpr int mostPasses = 1000;

        // Once isTooLong is set it stays set, so a later Repeat on the same object runs no pass at
        // all and the remaining tokens stay in the text.
        for (int pass = 0; pass < mostPasses && !isTooLong; ++pass)
        {
            hasChanged = false;
            runPass();
            // Replace is what sets hasChanged, so a pass without a replacement ends the work
            // normally, without a warning.
            if (!hasChanged) return;
        }
        WarnOnce();
    }

    /// The value of the first token from there on that begins like this: the "3" of "[var:3]".
    std::optional<std::string> FindValue(std::string_view opening, std::size_t start = 0) const
    {
        start = text.find(opening, start);
        if (start == text.npos) return std::nullopt;

        const std::size_t valueStart = start + opening.size();
        const std::size_t end = text.find(']', valueStart);
        // A token that isn't closed, or has nothing before its bracket, such as "[var:]", has no
        // value and stays as it is.
        if (end == text.npos || end == valueStart) return std::nullopt;
        return text.substr(valueStart, end - valueStart);
    }

    // Replaces each copy of the token at once. The token must not be empty, or the counting loop
    // would never move on.
    void Replace(const std::string& token, const std::string& replacement)
    {
        constexpr std::size_t mostGrowth = 100'000;

        std::size_t length = text.size();
        // The new length is estimated before the text is built, so that an enormous one is never
        // made. The tokens' own lengths aren't taken off, which makes the estimate a little high.
        for (std::size_t at = text.find(token); at != text.npos; at = text.find(token, at + token.size()))
        {
            length += replacement.size();
        }
        // Set even if the replacement is refused below: otherwise Repeat would take the pass for a
        // finished one and return without the warning.
        hasChanged = true;
        // The growth is measured against the original, so it adds up over the passes. Two copies
        // of a token that stands for 60,000 characters already exceed the limit.
        if (length > original.size() + mostGrowth) isTooLong = true;
        else text = engine::ReplaceAll(text, token, replacement);
    }

    /// The first token of a kind, and its copies, by what its ID stands for.
    template <class Find>
    void ReplaceID(std::string_view opening, const Find& findReplacement)
    {
        const std::optional<std::string> value = FindValue(opening);
        // A value that isn't a whole number has no ID, and neither that nor an ID without a
        // replacement changes the text.
        const std::optional<int> id = value ? engine::ParseInt(*value) : std::nullopt;
        const Replacement replacement = id ? findReplacement(*id) : std::nullopt;
        if (replacement) Replace(std::string(opening) + *value + "]", *replacement);
    }

    void ReplaceParameters(const ActionParameters& parameters)
    {
        if (parameters.empty()) return;

        const auto replace = [&](std::string_view opening, const auto& read)
        {
            ReplaceID(opening,
                      [&](int id) -> Replacement
                      {
                          const ActionParameter* parameter = FindRecord(parameters, &ActionParameter::ID, id);
                          return parameter ? Replacement(read(*parameter)) : std::nullopt;
                      });
        };
        replace("[param:", [](const ActionParameter& parameter) { return parameter.GetValueAsString(); });
        replace("[paramval:",
                [&](const ActionParameter& parameter)
                {
                    const GVar* variable = parameter.GetVariable();
                    // For a parameter that refers to a variable this gives the variable's value,
                    // through GetValue, so that formulas get their exact floats. Otherwise it
                    // equals "[param:".
                    return variable ? GetValue(*variable) : parameter.GetValueAsString();
                });
        replace("[paramlabel:", [](const ActionParameter& parameter) { return parameter.GetLabel(); });
    }

    void ReplaceLine()
    {
        const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
        if (!languages) return;

        ReplaceID("[line:",
                  [&](int id) -> Replacement
                  {
                      std::string line = languages->GetCurrentLanguageText(id);
                      const bool isBlank = line.empty() && !languages->GetTranslations(id).empty();
                      // Reached when the current language has no text for a line that does have
                      // translations. If this is empty too, the token stays visible instead of
                      // vanishing.
                      if (isBlank) line = languages->GetTranslation(id);
                      return line.empty() ? std::nullopt : Replacement(line);
                  });
    }

    void ReplaceVariables(const LocalVariables* localVariables)
    {
        const auto findGlobal = [&](int id) { return Show(GlobalVariables::GetVariable(id, true)); };
        ReplaceID("[var:", findGlobal);
        // The search minds upper and lower case, so this spelling needs a call of its own.
        ReplaceID("[Var:", findGlobal);
        ReplaceID("[localvar:", [&](int id) { return Show(LocalVariables::GetVariable(id, localVariables)); });
        ReplaceComponentVariable();
    }

    /// "[compvar:120:3]" is variable 3 of the object with the ConstantID 120.
    void ReplaceComponentVariable()
    {
        const std::string opening = "[compvar:";
        const std::optional<std::string> value = FindValue(opening);
        const std::size_t colon = value ? value->find(':') : std::string::npos;
        // The position is npos both when there is no token and when its value has no colon, so one
        // check covers both.
        if (colon == std::string::npos) return;

        const std::optional<int> constantID = engine::ParseInt(value->substr(0, colon));
        const std::optional<int> id = engine::ParseInt(value->substr(colon + 1));
        Variables* variables = constantID && id ? ConstantID::GetComponent<Variables>(*constantID) : nullptr;
        const Replacement replacement = variables ? Show(variables->GetVariable(*id)) : std::nullopt;
        if (replacement) Replace(opening + *value + "]", *replacement);
    }

    /// Those whose text the game's own code supplies.
    void ReplaceEventTokens(const std::vector<std::string>& keys)
    {
        for (const std::string& key : keys)
        {
            // An empty key would make "[:" the opening of a token.
            if (!key.empty()) ReplaceEventToken(key);
        }
    }

    /// The first one that doesn't stay as it is.
    void ReplaceEventToken(const std::string& key)
    {
        const std::string opening = "[" + key + ":";
        std::size_t start = 0;
        while (const std::optional<std::string> value = FindValue(opening, start))
        {
            const std::string token = opening + *value + "]";
            const std::string answer = EventManager::Call_OnRequestTextTokenReplacement(key, *value);
            // An answer equal to the token means that nobody replaced it. It must not reach
            // Replace, which would report a change and keep Repeat going to its limit. After a
            // real replacement the method ends, and the next pass looks for more.
            if (answer != token) return Replace(token, answer);
            // Steps over the token that stays, so that in "[score:1] [score:2]" the second is
            // asked about even if the first is left alone.
            start = text.find(token, start) + token.size();
        }
    }

    const std::string& GetText() const { return text; }

private:
    const std::string& original;
    std::string text;
    int languageNumber;
    bool isFormula;
    bool hasChanged = false;
    bool isTooLong = false;

    std::string GetValue(const GVar& variable) const
    {
        // Only floats in formulas are written out from the number itself; other values go through
        // the variable's own conversion for the language.
        const bool isExact = isFormula && variable.type == VariableType::Float;
        return isExact ? engine::ToText(variable.floatVal) : variable.GetValue(languageNumber);
    }

    // A variable that isn't found gives no replacement, which leaves its token in the text.
    Replacement Show(const GVar* variable) const { return variable ? Replacement(GetValue(*variable)) : std::nullopt; }

    /// The text may be shown anew in every frame.
    void WarnOnce() const
    {
        // Shared by all expansions and keyed by the original text, so a second Repeat that gives
        // up on the same text adds no second warning.
        static std::set<std::string> reported;
        if (reported.insert(original).second)
            VelDebug::LogWarning("The tokens of the text '" + original + "' stand for texts that contain them again.");
    }
};

std::string ReplaceAllTokens(Expansion expansion, const LocalVariables* localVariables,
                             const ActionParameters& parameters)
{
    // Every token starts with this bracket, so plain texts skip all the work, including the custom
    // tokens at the end.
    if (!engine::Contains(expansion.GetText(), "[")) return expansion.GetText();

    const RuntimeVariables* runtimeVariables = KickStarter::runtimeVariables();
    // Event tokens have a round of their own before the others: an answer may hold "[var:3]",
    // which the next round replaces, but an event token that a variable brings in isn't looked at
    // again.
    expansion.Repeat([&] { expansion.ReplaceEventTokens(runtimeVariables->TextEventTokenKeys()); });
    expansion.Repeat(
        [&]
        {
            // Within a pass the order lets one kind feed the next: a line may bring in
            // "[var:[param:0]]", the parameter turns it into "[var:3]", and the variable's value
            // follows, all in one pass.
            expansion.ReplaceLine();
            expansion.ReplaceParameters(parameters);
            expansion.ReplaceVariables(localVariables);
        });
    // Custom tokens are converted once, on the finished text, so tokens in their results are not
    // expanded here.
    return runtimeVariables ? runtimeVariables->ConvertCustomTokens(expansion.GetText()) : expansion.GetText();
}

} // namespace

std::string AdvGame::ConvertTokens(const std::string& text)
{
    return ConvertTokens(text, Options::GetLanguage());
}

std::string AdvGame::ConvertTokens(const std::string& text, int languageNumber, const LocalVariables* localVariables,
                                   const ActionParameters& parameters)
{
    // The expansion refers to the caller's text, which outlives this call; the result is a
    // separate string.
    return ReplaceAllTokens(Expansion(text, languageNumber), localVariables, parameters);
}

std::string AdvGame::ConvertFormulaTokens(const std::string& formula, int languageNumber,
                                          const LocalVariables* localVariables, const ActionParameters& parameters)
{
    return ReplaceAllTokens(Expansion(formula, languageNumber, true), localVariables, parameters);
}

std::string AdvGame::ConvertParameterTokens(const std::string& text, const ActionParameters& parameters,
                                            int languageNumber)
{
    if (!engine::Contains(text, "[")) return text;

    Expansion expansion(text, languageNumber);
    // Other tokens, such as "[var:3]", are left in the text, even those that a parameter's value
    // brings in.
    expansion.Repeat([&] { expansion.ReplaceParameters(parameters); });
    return expansion.GetText();
}

} // namespace Vel
