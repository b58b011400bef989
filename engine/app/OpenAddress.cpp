/*
 * Hands the address to SDL, which asks the system to open it. Without a current application, or in
 * a headless one, it logs the address and reports success.
 */
#include "engine/app/OpenAddress.h"
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include <SDL.h>

namespace engine
{

bool OpenAddress(const std::string& address)
{
    const Application* application = Application::GetCurrent();
    if (!application || application->GetOptions().headless)
    {
        LogInfo("Opens the address " + address);
        return true;
    }
    if (SDL_OpenURL(address.c_str()) == 0) return true;

    LogError("The address " + address + " can't be opened: " + SDL_GetError());
    return false;
}

} // namespace engine
