/*
 * Takes the text for myCustomLineID from RuntimeLanguages at each language change it hears of;
 * until the first one, myCustomText stays as it was.
 */
#include "speech/CustomTranslatableExample.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::CustomTranslatableExample)

namespace Vel
{

void CustomTranslatableExample::OnEnabled()
{
    Listen(EventManager::OnChangeLanguage, &CustomTranslatableExample::OnChangeLanguage);
}

void CustomTranslatableExample::OnChangeLanguage(int /*language*/)
{
    myCustomText = KickStarter::runtimeLanguages()->GetTranslation(myCustomLineID);
}

} // namespace Vel
