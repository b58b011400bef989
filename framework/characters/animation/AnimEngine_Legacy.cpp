/*
 * Animates characters and objects by playing clips on their ClipPlayer. The standard clips can be
 * asked for in every frame, since one that is already running is left alone. Steps that wait run
 * in two phases: the first call starts the change, sets isRunning and returns a pause, and later
 * calls check whether it is over and then return 0. Skipping brings about the outcome of a step at
 * once. A custom clip on the base layer also puts the character into the Custom state, which has
 * to be undone together with its base clips.
 */
#include "characters/animation/AnimEngine_Legacy.h"
#include "actions/character/ActionCharAnim.h"
#include "actions/character/ActionCharRender.h"
#include "actions/dialogue/ActionSpeech.h"
#include "actions/object/ActionAnim.h"
#include "characters/Player.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "persistence/NPCData.h"
#include "persistence/PlayerData.h"
#include "scripting/AdvGame.h"
#include "scripting/AssetLoader.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::AnimEngine_Legacy)

namespace Vel
{

namespace
{

engine::ClipWrap WrapOf(AnimPlayMode mode)
{
    switch (mode)
    {
    case AnimPlayMode::PlayOnce: return engine::ClipWrap::Once;
    case AnimPlayMode::PlayOnceAndClamp: return engine::ClipWrap::ClampForever;
    case AnimPlayMode::Loop: return engine::ClipWrap::Loop;
    }
    // Reached only by a value that is none of the enumerators.
    return engine::ClipWrap::Once;
}

bool IsPlaying(engine::ClipPlayer& player, const engine::AnimationClip& clip)
{
    const engine::PlayedClip* played = player.Find(clip.name);
    // A clip counts as over once its normalized time reaches 1, even if it is still enabled. A
    // step that waits for a clip which holds its end can therefore finish.
    return played && played->isEnabled && played->GetNormalizedTime() < 1;
}

} // namespace

// --- What the character does ---

engine::ClipPlayer* AnimEngine_Legacy::GetPlayer() const
{
    return character ? character->GetAnimation() : nullptr;
}

const engine::Component* AnimEngine_Legacy::AnimatedBy() const
{
    return GetPlayer();
}

void AnimEngine_Legacy::PlayStandardAnim(engine::AnimationClip* clip, bool doLoop, bool reverse)
{
    engine::ClipPlayer* player = GetPlayer();
    if (!player || !clip) return;

    const engine::PlayedClip* played = player->Find(clip->name);
    // A clip that is still enabled isn't started again; otherwise the calls of successive frames
    // would keep it at its begin.
    if (played && played->isEnabled) return;

    AdvGame::PlayAnimClip(player, AdvGame::GetAnimLayerInt(AnimLayer::Base), clip, engine::ClipBlend::Blend,
                          doLoop ? engine::ClipWrap::Loop : engine::ClipWrap::Once, character->animCrossfadeSpeed,
                          nullptr, reverse);
}

void AnimEngine_Legacy::PlayIdle()
{
    if (character) PlayStandardAnim(character->idleAnim, true);
}

void AnimEngine_Legacy::PlayWalk()
{
    if (character) PlayStandardAnim(character->walkAnim, true, character->IsReversing());
}

void AnimEngine_Legacy::PlayRun()
{
    if (character) PlayStandardAnim(character->runAnim, true, character->IsReversing());
}

void AnimEngine_Legacy::PlayTalk()
{
    if (character) PlayStandardAnim(character->talkAnim, true);
}

void AnimEngine_Legacy::PlayJump()
{
    // The cast is valid only behind the IsPlayer check. Characters who aren't players have no jump
    // clip here and stay with idle.
    const auto* player = character && character->IsPlayer() ? static_cast<Player*>(character.Get()) : nullptr;
    if (player && player->jumpAnim) PlayStandardAnim(player->jumpAnim, false);
    else PlayIdle();
}

void AnimEngine_Legacy::PlayTurnLeft()
{
    if (character && character->turnLeftAnim) PlayStandardAnim(character->turnLeftAnim, false);
    else PlayIdle();
}

void AnimEngine_Legacy::PlayTurnRight()
{
    if (character && character->turnRightAnim) PlayStandardAnim(character->turnRightAnim, false);
    else PlayIdle();
}

// --- The head: clips that are added by how far it is turned ---

void AnimEngine_Legacy::TurnHead(engine::Vector2 angles)
{
    // LookAside uses the ClipPlayer without a check of its own, so it must not be reached without
    // one.
    if (!GetPlayer()) return;

    const int layer = AdvGame::GetAnimLayerInt(AnimLayer::Neck);
    LookAside(angles.x, character->headLookLeftAnim, character->headLookRightAnim, layer);
    // Pitch gets the layer after that of yaw, so that the head can be turned sideways and up at
    // the same time.
    LookAside(angles.y, character->headLookDownAnim, character->headLookUpAnim, layer + 1);
}

void AnimEngine_Legacy::LookAside(float weight, engine::AnimationClip* negative, engine::AnimationClip* positive,
                                  int layer)
{
    // The clips work as a pair: if one is missing, the other isn't used either.
    if (!negative || !positive) return;

    engine::ClipPlayer& player = *GetPlayer();
    // The side that the weight doesn't point to is switched off, and at 0 both are. A weight of
    // -0.3 disables the positive clip and shows the negative one at 0.3.
    if (engine::PlayedClip* played = weight <= 0 ? player.Find(positive->name) : nullptr) played->isEnabled = false;
    if (engine::PlayedClip* played = weight >= 0 ? player.Find(negative->name) : nullptr) played->isEnabled = false;
    if (weight == 0) return;

    engine::AnimationClip* clip = weight < 0 ? negative : positive;
    const engine::PlayedClip* played = player.Find(clip->name);
    if (!played || !played->isEnabled)
    {
        // The clip is put at its end and held there; how far the head turns comes from the weight
        // alone. Starting it only while it isn't enabled means that later frames just change the
        // weight.
        AdvGame::PlayAnimClipFrame(&player, layer, clip, engine::ClipBlend::Additive, engine::ClipWrap::ClampForever,
                                   GetMixingBone(AnimLayer::Neck), 1);
    }
    // Looked up anew, as the result above may be null from before the clip was added. This relies
    // on PlayAnimClipFrame leaving the clip on the player.
    player.Find(clip->name)->weight = std::abs(weight);
}

// --- The character step ---

void AnimEngine_Legacy::ActionCharAnimAssignValues(ActionCharAnim& action, const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // A reset to idle uses no clip, so there is nothing to bind for it.
    if (action.method != AnimMethodChar::ResetToIdle) bind(action.clip, action.clipParameterID);
}

// Picks the bone from which a layer's clip takes effect. Base has none, and the other layers give
// null too when the character's bone isn't set. Neck, head, face and mouth share the neck bone and
// differ only in their layer. The character is used unchecked, so callers must have made sure of
// it.
engine::SceneObject* AnimEngine_Legacy::GetMixingBone(AnimLayer layer) const
{
    const engine::Transform* bone = nullptr;
    switch (layer)
    {
    case AnimLayer::Base: break;
    case AnimLayer::UpperBody: bone = character->upperBodyBone; break;
    case AnimLayer::LeftArm: bone = character->leftArmBone; break;
    case AnimLayer::RightArm: bone = character->rightArmBone; break;
    case AnimLayer::Neck:
    case AnimLayer::Head:
    case AnimLayer::Face:
    case AnimLayer::Mouth: bone = character->neckBone; break;
    }
    return bone ? &bone->Owner() : nullptr;
}

float AnimEngine_Legacy::ActionCharAnimRun(ActionCharAnim& action)
{
    if (!character) return 0;
    // A running step was started by an earlier call, so this one only checks whether it is over.
    if (action.isRunning) return EndCustom(action);

    // Without a clip there is nothing to wait for, whatever the step asks.
    const bool willWait = action.willWait && action.clip;
    switch (action.method)
    {
    case AnimMethodChar::PlayCustom:
        // Only a clip on the base layer takes over the whole character. One on an arm, for
        // example, leaves the state as it is.
        if (action.layer == AnimLayer::Base && action.clip) character->charState = CharState::Custom;
        PlayCustom(action, false);
        action.isRunning = willWait;
        return willWait ? Action::defaultPauseTime : 0;
    case AnimMethodChar::StopCustom:
        StopCustom(action, action.fadeTime);
        action.isRunning = willWait;
        // The wait is exactly the fade. The next call then ends the step, because EndCustom holds
        // on only for PlayCustom.
        return willWait ? action.fadeTime : 0;
    case AnimMethodChar::ResetToIdle: ResetToIdle(); return 0;
    case AnimMethodChar::SetStandard: SetStandard(action); return 0;
    }
    return 0;
}

void AnimEngine_Legacy::PlayCustom(const ActionCharAnim& action, bool onlyEnd)
{
    const bool isBase = action.layer == AnimLayer::Base;
    // On the base layer the step's blend mode is ignored and its separate play mode for that layer
    // counts.
    const engine::ClipBlend blend = isBase ? engine::ClipBlend::Blend : action.blendMode;
    const engine::ClipWrap wrap = WrapOf(isBase ? action.playModeBase : action.playMode);
    const int layer = AdvGame::GetAnimLayerInt(action.layer);
    engine::SceneObject* bone = GetMixingBone(action.layer);

    AdvGame::CleanUnusedClips(GetPlayer());
    // The end pose needs no fade: this is the way taken when a step is skipped.
    if (onlyEnd) AdvGame::PlayAnimClipFrame(GetPlayer(), layer, action.clip, blend, wrap, bone, 1);
    else AdvGame::PlayAnimClip(GetPlayer(), layer, action.clip, blend, wrap, action.fadeTime, bone);
}

float AnimEngine_Legacy::EndCustom(ActionCharAnim& action)
{
    engine::ClipPlayer* player = GetPlayer();
    // Still playing, so the step asks for another pause and isRunning stays set.
    if (player && action.clip && action.method == AnimMethodChar::PlayCustom && IsPlaying(*player, *action.clip))
        return Action::defaultPauseTime;

    action.isRunning = false;
    const bool isBase = action.layer == AnimLayer::Base;
    // Only a clip that plays once is taken away at the end. A clamped one keeps its last pose and
    // a loop goes on after the step is over.
    if ((isBase ? action.playModeBase : action.playMode) == AnimPlayMode::PlayOnce)
    {
        if (player && action.clip) player->FadeOut(action.clip->name, action.fadeTime);
        // The character was put into the Custom state when the clip began. State and base clips
        // have to go back together, or he would stay in Custom with his clip fading out.
        if (isBase && action.method == AnimMethodChar::PlayCustom)
        {
            character->charState = CharState::Idle;
            character->ResetBaseClips();
        }
    }
    AdvGame::CleanUnusedClips(player);
    return 0;
}

void AnimEngine_Legacy::StopCustom(const ActionCharAnim& action, float fadeTime)
{
    // Idle and walk are what the character falls back on, so a request to stop one of these clips
    // is ignored.
    const bool isStandard = action.clip == character->idleAnim || action.clip == character->walkAnim;
    if (GetPlayer() && action.clip && !isStandard) GetPlayer()->FadeOut(action.clip->name, fadeTime);
}

void AnimEngine_Legacy::ResetToIdle()
{
    character->ResetBaseClips();
    character->charState = CharState::Idle;
    AdvGame::CleanUnusedClips(GetPlayer());
}

void AnimEngine_Legacy::SetStandard(const ActionCharAnim& action)
{
    // Without a clip the standard one stays, and the step changes only the pace.
    if (action.clip)
    {
        switch (action.standard)
        {
        case AnimStandard::Idle: character->idleAnim = action.clip; break;
        case AnimStandard::Walk: character->walkAnim = action.clip; break;
        case AnimStandard::Run: character->runAnim = action.clip; break;
        case AnimStandard::Talk: character->talkAnim = action.clip; break;
        }
    }
    action.ChangePace(*character);
}

void AnimEngine_Legacy::ActionCharAnimSkip(ActionCharAnim& action)
{
    if (!character) return;

    // The step may be skipped while it is waiting. If the flag remained, its next run would go
    // straight to EndCustom instead of starting.
    action.isRunning = false;
    switch (action.method)
    {
    case AnimMethodChar::StopCustom: return StopCustom(action, 0);
    case AnimMethodChar::ResetToIdle: return ResetToIdle();
    case AnimMethodChar::SetStandard: return SetStandard(action);
    case AnimMethodChar::PlayCustom: break;
    }
    if (!action.clip) return;

    const bool isBase = action.layer == AnimLayer::Base;
    // A clip that plays once would be over by now, so it isn't shown at all. On the base layer
    // PlayOnce therefore leaves the character idle with his base clips reset, while Loop leaves
    // him in Custom with the clip set to its end.
    const bool isOver = (isBase ? action.playModeBase : action.playMode) == AnimPlayMode::PlayOnce;
    if (isBase) character->charState = isOver ? CharState::Idle : CharState::Custom;
    if (isBase && isOver) character->ResetBaseClips();
    if (!isOver) PlayCustom(action, true);
    AdvGame::CleanUnusedClips(GetPlayer());
}

// --- The speech step ---

void AnimEngine_Legacy::PlayFace(const ActionSpeech& action, bool onlyEnd)
{
    // A ClipPlayer is only ever found through a character, so the first test also covers the use
    // of the character after it.
    if (!GetPlayer() || character->talkingAnimation != TalkingAnimation::CustomFace) return;
    if (!action.headClip && !action.mouthClip) return;

    AdvGame::CleanUnusedClips(GetPlayer());
    const auto play = [&](engine::AnimationClip* clip, AnimLayer part)
    {
        const int layer = AdvGame::GetAnimLayerInt(part);
        // Head and mouth are added to what the body does, each on its own layer, so talking
        // doesn't interrupt the body's clip. They begin without a fade.
        constexpr engine::ClipBlend blend = engine::ClipBlend::Additive;
        constexpr engine::ClipWrap wrap = engine::ClipWrap::Once;
        engine::SceneObject* bone = GetMixingBone(part);
        if (onlyEnd) AdvGame::PlayAnimClipFrame(GetPlayer(), layer, clip, blend, wrap, bone, 1);
        else AdvGame::PlayAnimClip(GetPlayer(), layer, clip, blend, wrap, 0, bone);
    };
    play(action.headClip, AnimLayer::Head);
    play(action.mouthClip, AnimLayer::Mouth);
}

// --- The object step ---

void AnimEngine_Legacy::ActionAnimAssignValues(ActionAnim& action, const ActionParameters& parameters)
{
    // A blend shape works on another object than a clip does, so its binding replaces the one
    // below entirely.
    if (action.method == AnimMethod::BlendShape) return action.AssignShapeObject(parameters);

    const FieldBinder bind(parameters);
    bind(action.runtimeAnim, action._anim, action.constantID, action.parameterID);
    bind(action.clip, action.clipParameterID);
}

std::string AnimEngine_Legacy::ActionAnimLabel(const ActionAnim& action) const
{
    if (!action.runtimeAnim) return {};

    const std::string& name = action.runtimeAnim->GetName();
    if (action.method == AnimMethod::BlendShape) return name + " - Shapekey";
    if (!action.clip) return name;
    // An object called Door with a clip called Open reads "Door - Play Open", or "Door - Stop
    // Open" when the clip is stopped.
    return name + (action.method == AnimMethod::PlayCustom ? " - Play " : " - Stop ") + action.clip->name;
}

float AnimEngine_Legacy::ActionAnimRun(ActionAnim& action)
{
    if (action.method == AnimMethod::BlendShape) return action.RunBlendShape();

    engine::ClipPlayer* player = action.runtimeAnim;
    // This is tested before isRunning, so a step whose object or clip is lost while it waits ends
    // as well.
    if (!player || !action.clip)
    {
        action.isRunning = false;
        return 0;
    }
    if (action.isRunning)
    {
        // Only a playing clip prolongs the wait. StopCustom makes the condition false by itself
        // and ends with this second call.
        action.isRunning = action.method == AnimMethod::PlayCustom && IsPlaying(*player, *action.clip);
        return action.isRunning ? Action::defaultPauseTime : 0;
    }
    AdvGame::CleanUnusedClips(player);
    // Objects use layer 0 throughout and no mixing bone, since they have no body parts to tell
    // apart.
    if (action.method == AnimMethod::StopCustom) player->FadeOut(action.clip->name, action.fadeTime);
    else AdvGame::PlayAnimClip(player, 0, action.clip, action.blendMode, WrapOf(action.playMode), action.fadeTime);
    action.isRunning = action.willWait;
    return action.willWait ? Action::defaultPauseTime : 0;
}

void AnimEngine_Legacy::ActionAnimSkip(ActionAnim& action)
{
    if (action.method == AnimMethod::BlendShape) return action.ChangeShape(0);

    engine::ClipPlayer* player = action.runtimeAnim;
    if (!player || !action.clip) return;

    if (action.method == AnimMethod::StopCustom) player->FadeOut(action.clip->name, 0);
    // The clip is set to its end in every play mode, PlayOnce included, unlike a skipped character
    // step.
    if (action.method == AnimMethod::PlayCustom)
        AdvGame::PlayAnimClipFrame(player, 0, action.clip, action.blendMode, WrapOf(action.playMode), nullptr, 1);
}

float AnimEngine_Legacy::ActionCharRenderRun(ActionCharRender& action)
{
    if (character) action.ChangeScale(*character);
    return 0;
}

// --- Saves ---

void AnimEngine_Legacy::SavePlayerData(PlayerData& playerData, const Player& player) const
{
    // These are the four clips that SetStandard can exchange during the game. They are stored by
    // asset ID, as a pointer would mean nothing in a later session.
    playerData.playerIdleAnim = AssetLoader::GetAssetInstanceID(player.idleAnim);
    playerData.playerWalkAnim = AssetLoader::GetAssetInstanceID(player.walkAnim);
    playerData.playerTalkAnim = AssetLoader::GetAssetInstanceID(player.talkAnim);
    playerData.playerRunAnim = AssetLoader::GetAssetInstanceID(player.runAnim);
}

void AnimEngine_Legacy::LoadPlayerData(const PlayerData& playerData, Player& player)
{
    // The clip in use is handed over along with the saved ID, and the result takes its place. A
    // field added here needs its counterpart in SavePlayerData.
    player.idleAnim = AssetLoader::RetrieveAsset(player.idleAnim.Get(), playerData.playerIdleAnim);
    player.walkAnim = AssetLoader::RetrieveAsset(player.walkAnim.Get(), playerData.playerWalkAnim);
    player.talkAnim = AssetLoader::RetrieveAsset(player.talkAnim.Get(), playerData.playerTalkAnim);
    player.runAnim = AssetLoader::RetrieveAsset(player.runAnim.Get(), playerData.playerRunAnim);
}

void AnimEngine_Legacy::SaveNPCData(NPCData& npcData, const NPC& npc) const
{
    // The same four clips as for a player, kept in the record of the other character; LoadNPCData
    // has to read back the same fields.
    npcData.idleAnim = AssetLoader::GetAssetInstanceID(npc.idleAnim);
    npcData.walkAnim = AssetLoader::GetAssetInstanceID(npc.walkAnim);
    npcData.talkAnim = AssetLoader::GetAssetInstanceID(npc.talkAnim);
    npcData.runAnim = AssetLoader::GetAssetInstanceID(npc.runAnim);
}

void AnimEngine_Legacy::LoadNPCData(const NPCData& npcData, NPC& npc)
{
    npc.idleAnim = AssetLoader::RetrieveAsset(npc.idleAnim.Get(), npcData.idleAnim);
    npc.walkAnim = AssetLoader::RetrieveAsset(npc.walkAnim.Get(), npcData.walkAnim);
    npc.talkAnim = AssetLoader::RetrieveAsset(npc.talkAnim.Get(), npcData.talkAnim);
    npc.runAnim = AssetLoader::RetrieveAsset(npc.runAnim.Get(), npcData.runAnim);
}

} // namespace Vel
