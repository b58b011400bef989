#pragma once
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// What remains of a line once it has been said.
class SpeechLog
{
    REFLECT_VALUE(SpeechLog, fullText, speakerName, lineID, textWithRichTextTags)

    std::string fullText;
    std::string speakerName;
    int lineID = -1; ///< -1 when the line has none
    std::string textWithRichTextTags;
};

} // namespace Vel
