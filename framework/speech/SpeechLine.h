#pragma once
#include "engine/reflect/Reflect.h"
#include "speech/Vel_TextType.h"
#include <string>
#include <vector>

namespace Vel
{

/// A text that the player sees, with its translations.
struct SpeechLine
{
    REFLECT_VALUE(SpeechLine, lineID, text, textType, translationText)

    int lineID = 0; ///< unique among all lines
    std::string text;
    Vel_TextType textType = Vel_TextType::Speech;
    std::vector<std::string> translationText; ///< one for each language after the first
};

} // namespace Vel
