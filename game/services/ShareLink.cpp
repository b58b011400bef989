/*
 * Passes an address to the engine's OpenAddress just as it was given.
 */
#include "game/services/ShareLink.h"
#include "engine/app/OpenAddress.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(ShareLink)

void ShareLink::GoToLink(const std::string& link)
{
    engine::OpenAddress(link);
}
