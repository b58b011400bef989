/*
 * Escapes the separators of save strings in values and turns them back on loading.
 */
#include "scripting/AdvGame.h"
#include "engine/core/Text.h"

namespace Vel
{

std::string AdvGame::PrepareStringForSaving(const std::string& text)
{
    // "a|b:c" becomes "a*PIPE*b*COLON*c", so splitting a record at its separators can't cut the
    // value in two.
    return engine::ReplaceAll(engine::ReplaceAll(text, "|", "*PIPE*"), ":", "*COLON*");
}

std::string AdvGame::PrepareStringForLoading(const std::string& text)
{
    return engine::ReplaceAll(engine::ReplaceAll(text, "*PIPE*", "|"), "*COLON*", ":");
}

std::string AdvGame::ConvertTokens(const std::string& text)
{
    return text;
}

std::string AdvGame::ConvertTokens(const std::string& text, int /*languageNumber*/, LocalVariables* /*localVariables*/,
                                   const ActionParameters& /*parameters*/)
{
    return text;
}

} // namespace Vel
