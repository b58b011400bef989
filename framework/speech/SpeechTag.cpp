#include "speech/SpeechTag.h"
#include "scripting/Records.h"

namespace Vel
{

SpeechTag::SpeechTag(const std::vector<int>& usedIDs) : ID(FindFreeID(usedIDs)) {}

} // namespace Vel
