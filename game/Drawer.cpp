/*
 * Opens a scene on a click, and shows the open sprite once the global variable of the same name is
 * true. The picture is brought up to date both at a scene's start and after loading.
 */
#include "game/Drawer.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(Drawer)

void Drawer::OnEnabled()
{
    Listen(button->clicked, &Drawer::OnClicked);
    Listen(Vel::EventManager::OnStartScene, &Drawer::Show);
    Listen(Vel::EventManager::OnFinishLoading, &Drawer::OnFinishLoading);
}

void Drawer::OnFinishLoading(int)
{
    Show();
}

void Drawer::Show()
{
    const Vel::GVar* isSolved = Vel::GlobalVariables::GetVariable(scene);
    // Without such a variable the sprite stays as it is.
    if (isSolved && isSolved->BooleanValue()) image->sprite = openSprite;
}

void Drawer::OnClicked()
{
    Vel::KickStarter::sceneChanger()->ChangeScene(scene, true);
}
