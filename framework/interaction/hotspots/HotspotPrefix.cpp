/*
 * Turns a prefix into the requested language, using its text and line ID to look up the
 * HotspotPrefix translation.
 */
#include "interaction/hotspots/HotspotPrefix.h"
#include "engine/reflect/Register.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Vel_TextType.h"

REGISTER_TYPE(Vel::HotspotPrefix)

namespace Vel
{

std::string HotspotPrefix::GetLabel(int languageNumber) const
{
    return RuntimeLanguages::Translate(label, lineID, languageNumber, Vel_TextType::HotspotPrefix);
}

} // namespace Vel
