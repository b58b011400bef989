#pragma once
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// One of the languages that the player can choose; the first is the one that the game was written in.
struct Language
{
    REFLECT_VALUE(Language, name, isRightToLeft, audioAssetBundle, lipsyncAssetBundle, fallbackLanguageIndex,
                  isDisabled)

    std::string name;
    bool isRightToLeft = false;
    std::string audioAssetBundle = {}; ///< with the voices; empty for none
    std::string lipsyncAssetBundle = {};
    int fallbackLanguageIndex = 0; ///< in place of a text that isn't translated, and of a disabled language
    bool isDisabled = false;
};

} // namespace Vel
