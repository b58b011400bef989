/*
 * Animates a sprite by composing state names from a clip name and a direction suffix and playing
 * them on the character's Animator. The body's standard states go to layer 0, and a separate head
 * is refreshed right after them on its own layer, using the direction that TurnHead stored last. A
 * custom step spans several calls: the first starts the state and marks the action as running,
 * later ones poll it until it is over and 0 is returned. Declare has to come first, since the
 * other methods work on the character it stores.
 */
#include "characters/animation/AnimEngine_SpritesEngine.h"
#include "actions/character/ActionCharAnim.h"
#include "actions/dialogue/ActionSpeech.h"
#include "actions/object/ActionAnim.h"
#include "persistence/NPCData.h"
#include "characters/Player.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Register.h"
#include "kernel/VelDebug.h"
#include "persistence/PlayerData.h"
#include <algorithm>

REGISTER_TYPE(Vel::AnimEngine_SpritesEngine)

namespace Vel
{

void AnimEngine_SpritesEngine::Declare(Char* newCharacter)
{
    // A null character is accepted, as nothing is read from it here. PlayIdle and its siblings
    // test for it when they are called.
    character = newCharacter;
    turningStyle = TurningStyle::Linear;
    isSpriteBased = true;
    updateHeadAlways = true;
}

// --- Playing states ---

void AnimEngine_SpritesEngine::PlayCharAnim(const std::string& clip, int layer)
{
    engine::Animator* animator = GetAnimator();
    if (!animator || clip.empty()) return;

    const int state = engine::Animator::HashName(clip);
    if (!animator->HasState(state, layer))
    {
        // The insertion fails for a pair that is already known, so a state requested on every
        // update is logged once. The layer is part of the key, so the same name missing on two
        // layers gives two warnings.
        if (!missingStates.emplace(layer, clip).second) return;
        VelDebug::LogWarning("Cannot play animation " + clip + " (layer " + std::to_string(layer) + ") on character " +
                                 character->GetName() + "'s Animator, " + animator->GetName(),
                             animator);
        return;
    }
    // Without crossfading, Play is called even when the state is already showing. The test below
    // guards only the fade.
    if (!character->crossfadeAnims) return animator->Play(state, layer);

    // The next state has to count too. During a fade to this state the current one is still the
    // old one, and checking that alone would restart the fade on each call.
    const bool isShown =
        animator->GetNextState(layer).nameHash == state || animator->GetCurrentState(layer).nameHash == state;
    if (!isShown) animator->CrossFade(state, character->animCrossfadeSpeed, layer);
}

void AnimEngine_SpritesEngine::PlayStandardAnim(const std::string& clip)
{
    if (!character || clip.empty()) return;

    // With directions, "walk" for a character facing left becomes "walk_L". Without them the
    // Animator is asked for plain "walk".
    const bool hasDirections = character->spriteDirectionData().HasDirections();
    PlayCharAnim(hasDirections ? clip + character->GetSpriteDirection() : clip, 0);
}

void AnimEngine_SpritesEngine::PlayHeadAnim(const std::string& clip, bool includeDirection)
{
    if (!character || clip.empty()) return;

    // Until TurnHead has stored a direction, the head looks where the body does.
    const std::string direction = headDirection.empty() ? character->GetSpriteDirection() : headDirection;
    PlayCharAnim(includeDirection ? clip + direction : clip, character->headLayer);
}

/// The talking state is a strip of mouths.
void AnimEngine_SpritesEngine::PlayLipSync(bool onlyHead)
{
    // Neither pointer is tested here, so callers must make sure of both the character and its
    // Animator, as PlayTalk and PlaySeparateHead do.
    engine::Animator* animator = GetAnimator();
    const int layer = onlyHead ? character->headLayer : 0;
    std::string clip = character->talkAnimSprite;
    if (character->spriteDirectionData().HasDirections())
        clip += layer >= 1 ? headDirection : character->GetSpriteDirection();

    // The third argument places the state at a normalised position, which selects the mouth: 0.5
    // lands halfway along the strip. The call has to be repeated for the mouth to follow the
    // speech.
    if (animator->HasState(clip, layer)) animator->Play(clip, layer, character->GetLipSyncNormalised());
    else if (missingStates.emplace(layer, clip).second)
    {
        VelDebug::LogWarning("Cannot play clip " + clip + " (layer " + std::to_string(layer) + ") on " +
                                 character->GetName(),
                             character);
    }
}

// --- What the character does ---

void AnimEngine_SpritesEngine::PlayIdle()
{
    if (!character) return;
    PlayStandardAnim(character->idleAnimSprite);
    // Comes after the body and does nothing for a character without a separate head.
    PlaySeparateHead();
}

void AnimEngine_SpritesEngine::PlayWalk()
{
    if (!character) return;
    PlayStandardAnim(character->walkAnimSprite);
    PlaySeparateHead();
}

void AnimEngine_SpritesEngine::PlayRun()
{
    if (!character) return;
    // A character without a running clip walks instead. PlayWalk also takes care of the head,
    // hence the early return.
    if (character->runAnimSprite.empty()) return PlayWalk();

    PlayStandardAnim(character->runAnimSprite);
    PlaySeparateHead();
}

void AnimEngine_SpritesEngine::PlayTalk()
{
    if (!character) return;
    // With a separate head the body stays idle during speech, and PlaySeparateHead, reached
    // through PlayIdle, gives the head its talking state. A character without a talking clip idles
    // as well.
    if (character->talkAnimSprite.empty() || HasSeparateHead()) return PlayIdle();

    if (character->LipSyncSceneObject() && GetAnimator()) PlayLipSync(false);
    else PlayStandardAnim(character->talkAnimSprite);
}

// --- The head ---

bool AnimEngine_SpritesEngine::HasSeparateHead() const
{
    // Reads the character without a test, so callers check it first.
    return character->talkingAnimation == TalkingAnimation::Standard && character->separateTalkingLayer;
}

void AnimEngine_SpritesEngine::PlaySeparateHead()
{
    if (!HasSeparateHead()) return;
    // Lip syncing sets the mouth position itself, so it must return before the ordinary talking
    // state is played on the same layer.
    if (character->isTalking() && character->LipSyncSceneObject() && GetAnimator()) return PlayLipSync(true);

    PlayHeadAnim(character->isTalking() ? character->talkAnimSprite : character->idleAnimSprite,
                 character->spriteDirectionData().HasDirections());
}

void AnimEngine_SpritesEngine::TurnHead(engine::Vector2 angles)
{
    // Turning only stores a direction. It becomes visible when PlaySeparateHead next plays a state
    // for the head.
    if (!character) return;
    // A locked character keeps its head in line with its body, whatever the angles say.
    if (character->lockDirection)
    {
        headDirection = character->GetSpriteDirection();
        return;
    }
    if (!HasSeparateHead()) return;

    // The horizontal angle is in radians and relative to the body. With 0.5 and a sprite angle of
    // 90 the head looks at about 28.6 + 90 = 118.6 degrees.
    const float angle = angles.x * engine::radiansToDegrees + character->GetSpriteAngle();
    headDirection = "_" + character->spriteDirectionData().GetDirectionalSuffix(angle);
    // Mirrored sprites have states for one side only, so the suffix must name that side: "_L"
    // becomes "_R" here. The setting holds one value, so the second replacement can't undo the
    // first.
    if (character->frameFlipping == Vel_2DFrameFlipping::LeftMirrorsRight)
        std::ranges::replace(headDirection, 'L', 'R');
    if (character->frameFlipping == Vel_2DFrameFlipping::RightMirrorsLeft)
        std::ranges::replace(headDirection, 'R', 'L');
}

// --- The character step ---

void AnimEngine_SpritesEngine::ResetToIdle()
{
    character->ResetBaseClips();
    character->charState = CharState::Idle;
}

float AnimEngine_SpritesEngine::ActionCharAnimRun(ActionCharAnim& action)
{
    // The returned time is how long to wait before calling again, and 0 ends the step. The
    // isRunning flag tells a first call from a continued one.
    if (!character) return 0;
    if (action.isRunning) return GoOn(action);

    engine::Animator* animator = GetAnimator();
    switch (action.method)
    {
    case AnimMethodChar::PlayCustom: return StartCustom(action);
    case AnimMethodChar::SetStandard: SetStandard(action); return 0;
    // This engine has nothing to do for the method, so the step ends at once.
    case AnimMethodChar::StopCustom: return 0;
    case AnimMethodChar::ResetToIdle: break;
    }
    // With no wanted wait, or no Animator to watch, the reset happens now. Otherwise the current
    // state is remembered and GoOn resets the character once that state is over.
    if (!action.idleAfterCustom || !animator)
    {
        ResetToIdle();
        return 0;
    }
    // GoOn checks this layer, so it must be the one whose state is remembered on the next line.
    action.layerInt = 0;
    action.startingIdleHash = animator->GetCurrentState().nameHash;
    action.isRunning = true;
    return Action::defaultPauseTime;
}

float AnimEngine_SpritesEngine::StartCustom(ActionCharAnim& action)
{
    engine::Animator* animator = GetAnimator();
    // Every early return from here leaves charState as it was, so a step that can't play its clip
    // doesn't put the character into the custom state.
    if (!animator || action.clip2D.empty()) return 0;

    // The composed name is kept apart from clip2D so that suffixes don't pile up when the step
    // runs again: "wave" gives "wave_L" now and "wave_R" after a turn.
    action.runtimeClip2D = action.clip2D + (action.includeDirection ? character->GetSpriteDirection() : "");
    if (!PlayState(*animator, action.runtimeClip2D, action.layerInt, action.fadeTime, *character)) return 0;

    character->charState = CharState::Custom;
    if (HasSeparateHead() && action.hideHead) PlayHeadAnim("HideHead", false);
    // Despite its name, the field holds the state that GoOn waits for, here the custom one.
    action.startingIdleHash = engine::Animator::HashName(action.runtimeClip2D);
    // Stays false for a step that doesn't wait, so its next run starts the clip anew instead of
    // going to GoOn.
    action.isRunning = action.willWait;
    if (!action.willWait) return 0;

    if (MovesHead(action, *character)) PlaySeparateHead();
    return Action::defaultPauseTime;
}

float AnimEngine_SpritesEngine::GoOn(ActionCharAnim& action)
{
    engine::Animator* animator = GetAnimator();
    // A lost Animator counts as finished, which keeps the step from waiting forever.
    if (animator && !IsOver(*animator, action.startingIdleHash, action.layerInt))
    {
        if (action.willWait && MovesHead(action, *character)) PlaySeparateHead();
        return Action::defaultPauseTime;
    }
    action.isRunning = false;
    // Without idleAfter the character keeps its custom state after the clip. A missing Animator
    // forces it back to idle, as there is nothing left to hold.
    if (action.method == AnimMethodChar::ResetToIdle) ResetToIdle();
    else if (action.idleAfter || !animator) character->charState = CharState::Idle;
    return 0;
}

/// While the body is animated
bool AnimEngine_SpritesEngine::MovesHead(const ActionCharAnim& action, const Char& character)
{
    // A head on layer 0 would replace the body's custom clip, and moving a hidden head would
    // replace its "HideHead" state.
    return action.layerInt == 0 && character.headLayer != 0 && !action.hideHead;
}

void AnimEngine_SpritesEngine::SetStandard(const ActionCharAnim& action)
{
    // An empty clip keeps the present one, so a step can change the pace alone.
    if (!action.clip2D.empty())
    {
        // Names are stored without a direction, because PlayStandardAnim adds it at play time.
        switch (action.standard)
        {
        case AnimStandard::Idle: character->idleAnimSprite = action.clip2D; break;
        case AnimStandard::Walk: character->walkAnimSprite = action.clip2D; break;
        case AnimStandard::Run: character->runAnimSprite = action.clip2D; break;
        case AnimStandard::Talk: character->talkAnimSprite = action.clip2D; break;
        }
    }
    action.ChangePace(*character);
}

void AnimEngine_SpritesEngine::ActionCharAnimSkip(ActionCharAnim& action)
{
    if (!character) return;

    // Clears a wait that was under way, so that a later run starts from the beginning.
    action.isRunning = false;
    if (action.method == AnimMethodChar::SetStandard) SetStandard(action);
    if (action.method == AnimMethodChar::ResetToIdle) ResetToIdle();
    if (action.method != AnimMethodChar::PlayCustom) return;

    // Such a clip would already have given way to idling, so no state is played for it. In the
    // other cases it is played from skippedTime, without a fade.
    if (action.willWait && action.idleAfter)
    {
        character->charState = CharState::Idle;
        return;
    }
    engine::Animator* animator = GetAnimator();
    if (!animator) return;

    action.runtimeClip2D = action.clip2D + (action.includeDirection ? character->GetSpriteDirection() : "");
    character->charState = CharState::Custom;
    animator->Play(action.runtimeClip2D, action.layerInt, skippedTime);
}

// --- The speech step ---

void AnimEngine_SpritesEngine::ActionSpeechRun(ActionSpeech& action)
{
    engine::Animator* animator = GetAnimator();
    // Faces are set by the speech only in this mode. In others the mouth moves through PlayTalk or
    // the separate head.
    if (!animator || character->talkingAnimation != TalkingAnimation::CustomFace) return;

    // Head and mouth are independent, so either may be left out. The fade time of 0 changes them
    // at once.
    if (action.play2DHeadAnim && !action.headClip2D.empty())
        PlayState(*animator, action.headClip2D, action.headLayer, 0, *character);
    if (action.play2DMouthAnim && !action.mouthClip2D.empty())
        PlayState(*animator, action.mouthClip2D, action.mouthLayer, 0, *character);
}

// --- The object step ---

std::string AnimEngine_SpritesEngine::ActionAnimLabel(const ActionAnim& action) const
{
    if (!action.runtimeAnimator) return {};

    // An Animator named "Door" with the clip "Open" is labelled "Door - Open". Without a clip, or
    // with another method, the label is "Door".
    const bool namesClip = action.method == AnimMethod::PlayCustom && !action.clip2D.empty();
    return action.runtimeAnimator->GetName() + (namesClip ? " - " + action.clip2D : "");
}

float AnimEngine_SpritesEngine::ActionAnimRun(ActionAnim& action)
{
    if (action.method == AnimMethod::BlendShape && action.runtimeAnimator)
        VelDebug::LogWarning("BlendShapes not available for 2D animation.");
    // Other methods finish immediately, including a blend shape after its warning.
    if (action.method != AnimMethod::PlayCustom) return 0;
    return RunState(action, action.runtimeAnimator, action.clip2D, action.layerInt, action.fadeTime,
                    action.runtimeAnimator);
}

void AnimEngine_SpritesEngine::ActionAnimSkip(ActionAnim& action)
{
    if (action.method == AnimMethod::PlayCustom && action.runtimeAnimator)
        action.runtimeAnimator->Play(action.clip2D, action.layerInt, skippedTime);
}

// --- Saves ---

void AnimEngine_SpritesEngine::SavePlayerData(PlayerData& playerData, const Player& player) const
{
    // These names can change during play through SetStandard, so they belong to the saved state.
    // Loading must restore the same four.
    playerData.playerIdleAnim = player.idleAnimSprite;
    playerData.playerWalkAnim = player.walkAnimSprite;
    playerData.playerTalkAnim = player.talkAnimSprite;
    playerData.playerRunAnim = player.runAnimSprite;
}

void AnimEngine_SpritesEngine::LoadPlayerData(const PlayerData& playerData, Player& player)
{
    // An empty running clip is restored as empty, which keeps PlayRun falling back to walking.
    player.idleAnimSprite = playerData.playerIdleAnim;
    player.walkAnimSprite = playerData.playerWalkAnim;
    player.talkAnimSprite = playerData.playerTalkAnim;
    player.runAnimSprite = playerData.playerRunAnim;
}

void AnimEngine_SpritesEngine::SaveNPCData(NPCData& npcData, const NPC& npc) const
{
    npcData.idleAnim = npc.idleAnimSprite;
    npcData.walkAnim = npc.walkAnimSprite;
    npcData.talkAnim = npc.talkAnimSprite;
    npcData.runAnim = npc.runAnimSprite;
}

void AnimEngine_SpritesEngine::LoadNPCData(const NPCData& npcData, NPC& npc)
{
    // Mirrors SaveNPCData field by field, so a clip added to one must be added to the other.
    npc.idleAnimSprite = npcData.idleAnim;
    npc.walkAnimSprite = npcData.walkAnim;
    npc.talkAnimSprite = npcData.talkAnim;
    npc.runAnimSprite = npcData.runAnim;
}

} // namespace Vel
