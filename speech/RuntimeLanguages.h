#pragma once
#include "engine/scene/Component.h"
#include <string>
#include <vector>

namespace Vel
{

/// The languages of the running game.
class RuntimeLanguages : public engine::Component
{
    REFLECT(RuntimeLanguages, engine::Component)

public:
    void OnInitPersistentEngine() {}

    /// One text for each language after the first; empty for -1 and for an unknown line.
    std::vector<std::string> GetTranslations(int lineID) const;
    /// Empty when there is none.
    std::string GetCurrentLanguageText(int lineID) const;
    bool LanguageReadsRightToLeft(int index) const;
};

} // namespace Vel
