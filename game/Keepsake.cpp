/*
 * Hides its image once a variable holds the value that stands for taken. A click sets that value,
 * and a scene's start or a finished loading checks it again.
 */
#include "game/Keepsake.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "scripting/GVar.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Keepsake)

void Keepsake::OnEnabled()
{
    Listen(button->clicked, &Keepsake::OnClicked);
    Listen(Vel::EventManager::OnStartScene, &Keepsake::HideWhenTaken);
    Listen(Vel::EventManager::OnFinishLoading, &Keepsake::OnFinishLoading);
}

Vel::GVar& Keepsake::GetVariable() const
{
    // The variable must exist, since the result is used without a test for null.
    return *variables->GetVariable(variableID);
}

void Keepsake::HideWhenTaken()
{
    const bool isThere = GetVariable().val != value;
    image->SetEnabled(isThere);
}

void Keepsake::OnFinishLoading(int)
{
    HideWhenTaken();
}

void Keepsake::OnClicked()
{
    GetVariable().val = value;
    HideWhenTaken();
}
