/*
 * Fills tokens into the translated text and drops the line ID once something was replaced.
 */
#include "actions/menu/ScriptedText.h"
#include "persistence/Options.h"
#include "speech/RuntimeLanguages.h"

namespace Vel
{

void ScriptedText::ReplaceTokens(const std::function<std::string(const std::string& text)>& convert)
{
    const std::string translation = RuntimeLanguages::Translate(text, lineID, Options::GetLanguage(), type);
    std::string replaced = convert(translation);
    // The original is tried too, since it may hold tokens that its translation lacks.
    if (replaced == translation && convert(text) == text) return;

    text = std::move(replaced);
    lineID = -1;
}

} // namespace Vel
