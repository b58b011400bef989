/*
 * Says a text through the scene's caption and waits while that is talking. AssignValues must come
 * before Run, as it fills in the tokens.
 */
#include "game/ActionSay.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "game/Caption.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/LocalVariables.h"

REGISTER_TYPE(ActionSay)

void ActionSay::AssignValues(const Vel::ActionParameters& parameters)
{
    runtimeText = Vel::AdvGame::ConvertTokens(text, Vel::Options::GetLanguage(), localVariables, parameters);
}

float ActionSay::Run()
{
    // Speaks on the first call only; later calls just ask whether the caption still talks.
    if (!isRunning)
    {
        caption = engine::scenes.FindFirst<Caption>();
        if (caption) caption->Say(runtimeText);
    }
    // Without a caption this is false, and Run returns 0 at once.
    isRunning = caption && caption->IsTalking();
    return isRunning ? defaultPauseTime : 0;
}

void ActionSay::Reset(Vel::ActionList* list)
{
    if (isRunning && caption) caption->Clear();
    Action::Reset(list);
}
