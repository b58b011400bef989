#pragma once
#include "engine/resources/Asset.h"
#include "speech/Language.h"
#include "speech/SpeechLine.h"
#include <vector>

namespace Vel
{

/// The game's texts with their translations, and how speech is shown.
class SpeechManager : public engine::Asset
{
    REFLECT(SpeechManager, engine::Asset, allowSpeechSkipping, displayForever, displayNarrationForever, languages,
            lines)

public:
    bool allowSpeechSkipping = false;
    bool displayForever = false; ///< speech stays until the player skips it
    bool displayNarrationForever = false;
    std::vector<Language> languages;
    std::vector<SpeechLine> lines;

    /// None when there is no such line.
    const SpeechLine* GetLine(int lineID) const;
};

} // namespace Vel
