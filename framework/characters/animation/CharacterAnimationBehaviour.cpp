/*
 * Finds the character that a timeline clip animates, and marks it as held by that clip's shot or
 * frees it again.
 */
#include "characters/animation/CharacterAnimationBehaviour.h"
#include "characters/Char.h"
#include "characters/animation/CharacterAnimationShot.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(Vel::CharacterAnimationShot)
REGISTER_TYPE(Vel::CharacterAnimationBehaviour)

namespace Vel
{

bool CharacterAnimationBehaviour::FindCharacter(const engine::TimelineFrame& frame)
{
    character = frame.binding ? frame.binding->GetComponent<Char>() : nullptr;
    return character.GetObject();
}

void CharacterAnimationBehaviour::SetOverrideState(bool enable)
{
    if (!character) return;

    // The shot is compared before the release so that a clip that ends can't drop a hold that
    // another clip has taken since.
    if (enable) character->SetActiveCharacterAnimationShot(activeShot);
    else if (character->ActiveCharacterAnimationShot() == activeShot)
        character->SetActiveCharacterAnimationShot(nullptr);
}

void CharacterAnimationBehaviour::OnPause()
{
    SetOverrideState(false);
    // Without this, the next frame played would take the whole jump since the pause as movement.
    lastFramePosition = {};
}

} // namespace Vel
