#pragma once
#include "engine/resources/Asset.h"

namespace Vel
{

/// The game's texts with their translations, and how speech is shown.
class SpeechManager : public engine::Asset
{
    REFLECT(SpeechManager, engine::Asset, allowSpeechSkipping, displayForever, displayNarrationForever)

public:
    bool allowSpeechSkipping = false;
    bool displayForever = false; ///< speech stays until the player skips it
    bool displayNarrationForever = false;
};

} // namespace Vel
