#pragma once
#include "speech/Vel_TextType.h"
#include <functional>
#include <string>

namespace Vel
{

/// What a script writes into a menu.
struct ScriptedText
{
    std::string text;
    int lineID = -1;
    Vel_TextType type = Vel_TextType::MenuElement;

    /// For good: the text then stays as the player's language has it now, as no translation knows what the tokens stood
    /// for.
    void ReplaceTokens(const std::function<std::string(const std::string& text)>& convert);
};

} // namespace Vel
