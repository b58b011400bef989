/*
 * Plays a sound each time the animation state is entered.
 */
#include "game/services/animation/yardkeeper_swipe_idle1_soundcontroller.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(yardkeeper_swipe_idle1_soundcontroller)

void yardkeeper_swipe_idle1_soundcontroller::OnStateEntered(engine::Animator& animator,
                                                            const engine::AnimatorStateInfo&, int)
{
    // The source may sit on an object above the animator's owner. If none is found, a warning is
    // logged and the animation goes on in silence.
    if (auto* source = animator.Owner().GetComponentInParents<engine::AudioSource>()) source->Play();
    else engine::LogWarning("The figure '" + animator.GetName() + "' has nothing to sound from.");
}
