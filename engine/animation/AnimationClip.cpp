#include "engine/animation/AnimationClip.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::AnimationTrack)
REGISTER_TYPE(engine::AnimationClip)
