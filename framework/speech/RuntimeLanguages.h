#pragma once
#include "engine/scene/Component.h"
#include <string>
#include <vector>

namespace Vel
{

enum class Vel_TextType;

/// The languages of the running game.
class RuntimeLanguages : public engine::Component
{
    REFLECT(RuntimeLanguages, engine::Component)

public:
    void OnInitPersistentEngine() {}

    /// The text itself when there is no translation, or when texts of that type are not translated.
    std::string GetTranslation(const std::string& originalText, int lineID, int language, Vel_TextType textType) const;
    /// The same, also while there is no game.
    static std::string Translate(const std::string& originalText, int lineID, int language, Vel_TextType textType);
    /// One text for each language after the first; empty for -1 and for an unknown line.
    std::vector<std::string> GetTranslations(int lineID) const;
    /// Empty when there is none.
    std::string GetCurrentLanguageText(int lineID) const;
    bool LanguageReadsRightToLeft(int index) const;
};

} // namespace Vel
