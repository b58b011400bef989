/*
 * Turns a global variable into the pace of speech. OnEnabled applies its present value once, and
 * Apply follows each later change.
 */
#include "game/services/TextSpeed.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(TextSpeed)

void TextSpeed::OnEnabled()
{
    Listen(Vel::EventManager::OnVariableChange, &TextSpeed::Apply);

    Vel::GVar* speed = Vel::GlobalVariables::GetVariable(variable);
    if (speed) Apply(speed);
    else engine::LogWarning("There is no global variable '" + variable + "'.");
}

void TextSpeed::Apply(Vel::GVar* speed)
{
    constexpr float slowest = 0.1f;
    // Changes of other variables are passed over.
    if (speed->label != variable) return;

    // Keeps the division below away from zero: a value of 0 counts as 0.1, which makes 0.055
    // seconds per letter 0.55.
    const float factor = std::max(speed->FloatValue(), slowest);
    Vel::SpeechManager& manager = *Vel::KickStarter::speechManager();
    manager.screenTimeFactor = secondsPerLetter / factor;
    manager.textScrollSpeed = lettersPerSecond * factor * 2; // it counts half letters
}
