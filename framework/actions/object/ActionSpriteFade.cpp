/*
 * Starts a fade on a SpriteFader and, if asked to, waits for it. AssignValues resolves the fader,
 * Run starts the fade, and Skip requests it with a duration of 0.
 */
#include "actions/object/ActionSpriteFade.h"
#include "effects/SpriteFader.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionSpriteFade)

namespace Vel
{

std::shared_ptr<ActionSpriteFade> ActionSpriteFade::CreateNew(SpriteFader* spriteFader, FadeType fadeType,
                                                              float fadeSpeed, bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionSpriteFade>();
    step->spriteFader = spriteFader;
    step->fadeType = fadeType;
    step->fadeSpeed = fadeSpeed;
    step->willWait = waitUntilFinish;
    return step;
}

void ActionSpriteFade::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeSpriteFader, spriteFader, constantID, parameterID);
}

float ActionSpriteFade::Run()
{
    // Flipping the flag separates the starting call from the one after the wait. With fadeSpeed 2
    // and willWait set, the first returns 2, and the next clears the flag and returns 0 without
    // fading again.
    isRunning = !isRunning;
    if (!isRunning || !runtimeSpriteFader) return 0;

    runtimeSpriteFader->Fade(fadeType, fadeSpeed);
    return willWait ? fadeSpeed : 0;
}

void ActionSpriteFade::Skip()
{
    if (runtimeSpriteFader) runtimeSpriteFader->Fade(fadeType, 0);
}

} // namespace Vel
