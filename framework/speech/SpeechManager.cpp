#include "speech/SpeechManager.h"
#include "engine/reflect/Register.h"
#include <algorithm>

REGISTER_TYPE(Vel::SpeechManager)

namespace Vel
{

const SpeechLine* SpeechManager::GetLine(int lineID) const
{
    const auto found = std::ranges::find(lines, lineID, &SpeechLine::lineID);
    return found == lines.end() ? nullptr : &*found;
}

} // namespace Vel
