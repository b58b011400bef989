/*
 * Runs the script linked to an arrow, a cutscene if the source is the scene and a script asset
 * otherwise, and draws its texture; a missing link or texture is skipped.
 */
#include "interaction/input/Arrow.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Cutscene.h"

REGISTER_TYPE(Vel::Arrow)

namespace Vel
{

void Arrow::Run(ActionListSource actionListSource) const
{
    if (actionListSource == ActionListSource::InScene)
    {
        if (linkedCutscene) linkedCutscene->Interact();
    }
    else if (linkedActionList) linkedActionList->Interact();
}

void Arrow::Draw() const
{
    if (texture) engine::gui.DrawTexture(rect, texture);
}

} // namespace Vel
