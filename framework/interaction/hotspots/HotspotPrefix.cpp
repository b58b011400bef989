#include "interaction/hotspots/HotspotPrefix.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Vel_TextType.h"

REGISTER_TYPE(Vel::HotspotPrefix)

namespace Vel
{

std::string HotspotPrefix::GetLabel(int languageNumber) const
{
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    return languages ? languages->GetTranslation(label, lineID, languageNumber, Vel_TextType::HotspotPrefix) : label;
}

} // namespace Vel
