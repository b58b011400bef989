/*
 * Holds the one handler through which saves are kept, shared by the whole program, and asks the
 * application for its data folder.
 */
#include "persistence/SaveSystem.h"
#include "engine/app/Application.h"
#include "engine/reflect/Register.h"
#include "persistence/SaveFileHandler_SystemFile.h"

REGISTER_TYPE(Vel::SaveSystem)

namespace Vel
{

static std::shared_ptr<iSaveFileHandler> saveFileHandler;

std::shared_ptr<iSaveFileHandler> SaveSystem::SaveFileHandler()
{
    // Until a handler is set, each call makes a new default one.
    return saveFileHandler ? saveFileHandler : std::make_shared<SaveFileHandler_SystemFile>();
}

void SaveSystem::SetSaveFileHandler(std::shared_ptr<iSaveFileHandler> handler)
{
    saveFileHandler = std::move(handler);
}

std::filesystem::path SaveSystem::PersistentDataPath()
{
    return engine::Application::GetCurrent()->GetDataFolder();
}

} // namespace Vel
