/*
 * Copies the latest speech into the object's text renderer in every late frame.
 */
#include "game/Caption.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"

REGISTER_TYPE(Caption)

void Caption::OnCreated()
{
    renderer = GetComponent<engine::TextRenderer>();
}

void Caption::OnLateFrame()
{
    if (!renderer) return;

    const Vel::Dialog* dialog = Vel::KickStarter::dialog();
    const auto speech = dialog ? dialog->GetLatestSpeech() : nullptr;
    // Speech that is over may still be the latest, so isAlive decides whether the text is emptied.
    renderer->text = speech && speech->isAlive ? speech->displayText : std::string();
}
