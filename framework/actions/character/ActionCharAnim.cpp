#include "actions/character/ActionCharAnim.h"
#include "characters/Player.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/AnimationClip.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharAnim)

namespace Vel
{

void ActionCharAnim::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(newSound, newSoundParameterID);
    bind(newSpeed, newSpeedParameterID);
    bind(parameterName, parameterNameID);
    bind(clip2D, clip2DParameterID);
    if (isPlayer) runtimeAnimChar = AssignPlayer(playerID, parameters, parameterID);
    else bind(runtimeAnimChar, animChar, constantID, parameterID);

    AnimEngine* engine = runtimeAnimChar ? runtimeAnimChar->GetAnimEngine() : nullptr;
    if (engine) engine->ActionCharAnimAssignValues(*this, parameters);
}

float ActionCharAnim::Run()
{
    if (!runtimeAnimChar)
    {
        LogWarning("No character found!");
        return 0;
    }
    if (AnimEngine* engine = runtimeAnimChar->GetAnimEngine()) return engine->ActionCharAnimRun(*this);

    LogWarning("Could not create animation engine for " + runtimeAnimChar->GetName(), runtimeAnimChar);
    return 0;
}

void ActionCharAnim::Skip()
{
    AnimEngine* engine = runtimeAnimChar ? runtimeAnimChar->GetAnimEngine() : nullptr;
    if (engine) engine->ActionCharAnimSkip(*this);
}

void ActionCharAnim::ChangePace(Char& character) const
{
    if (standard != AnimStandard::Walk && standard != AnimStandard::Run) return;

    const bool isRun = standard == AnimStandard::Run;
    if (changeSpeed) (isRun ? character.runSpeedScale : character.walkSpeedScale) = newSpeed;
    if (changeSound) (isRun ? character.runSound : character.walkSound) = newSound;
}

} // namespace Vel
