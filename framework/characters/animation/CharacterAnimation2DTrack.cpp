/*
 * Picks walk, run, talk or idle animations for a sprite character from how far it moved between
 * two timeline frames. The shot hands its settings to a behaviour by Init; ProcessFrame then finds
 * the character, checks that its engine suits, and gives the movement to Animate. The last
 * position links one frame to the next.
 */
#include "characters/animation/CharacterAnimation2DTrack.h"
#include "characters/Char.h"
#include "characters/animation/AnimEngine.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "kernel/VelDebug.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::CharacterAnimation2DTrack)
REGISTER_TYPE(Vel::CharacterAnimation2DShot)
REGISTER_TYPE(Vel::CharacterAnimation2DBehaviour)

namespace Vel
{

std::shared_ptr<engine::TimelineBehaviour>
CharacterAnimation2DShot::CreateBehaviour(engine::TimelineDirector& /*director*/)
{
    auto behaviour = std::make_shared<CharacterAnimation2DBehaviour>();
    behaviour->Init(moveSpeed, turnInstantly, forceDirection, charDirection, this);
    return behaviour;
}

void CharacterAnimation2DBehaviour::Init(PathSpeed newMoveSpeed, bool turnsInstantly, bool forcesDirection,
                                         CharDirection direction, CharacterAnimation2DShot* shot)
{
    moveSpeed = newMoveSpeed;
    turnInstantly = turnsInstantly;
    forceDirection = forcesDirection;
    charDirection = direction;
    activeShot = shot;
}

void CharacterAnimation2DBehaviour::ProcessFrame(const engine::TimelineFrame& frame)
{
    // CanAnimate reads the character that FindCharacter sets, and Animate relies on the engine
    // that CanAnimate has found, so this order must stay.
    if (!FindCharacter(frame) || !CanAnimate()) return;

    if (forceDirection) character->SetLookDirection(AdvGame::GetCharLookVector(charDirection), turnInstantly);
    if (frame.frameTime <= 0) return; // a paused game is no reason to stand still

    const engine::Vector3 position = character->GetTransform().GetPosition();
    // The first frame only records where the character is, since there is nothing to measure from
    // yet.
    if (!(lastFramePosition == engine::Vector3())) Animate(position - lastFramePosition);
    lastFramePosition = position;
}

bool CharacterAnimation2DBehaviour::CanAnimate() const
{
    const AnimEngine* animation = character->GetAnimEngine();
    const std::string name = character->ToString();
    std::string fault;
    if (!animation) fault = "The 2D character animation track requires that " + name + "'s has an animation engine.";
    else if (!animation->isSpriteBased)
        fault = "The 2D character animation track requires that " + name + "'s animation is sprite-based.";
    else if (character->turn2DCharactersIn3DSpace)
        fault = "For the 2D character animation track to work, " + name +
                "'s 'Turn root object in 3D?' must be unchecked. In data this is 'turn2DCharactersIn3DSpace'.";

    if (!fault.empty()) VelDebug::LogWarning(fault, character);
    return fault.empty();
}

void CharacterAnimation2DBehaviour::Animate(const engine::Vector3& movement)
{
    AnimEngine& animation = *character->GetAnimEngine();
    const bool isMoving = !engine::Approximately(movement.LengthSquared(), 0);
    // The hold lasts only while the character moves. Standing still releases it, and the talk or
    // idle animation is then chosen here.
    SetOverrideState(isMoving);
    if (!isMoving)
    {
        const bool showsTalk = character->talkingAnimation == TalkingAnimation::Standard ||
                               character->animationEngine == AnimationEngine::Custom;
        character->isTalking() && showsTalk ? animation.PlayTalk() : animation.PlayIdle();
        return;
    }
    moveSpeed == PathSpeed::Run ? animation.PlayRun() : animation.PlayWalk();
    // Movement along y becomes a look along z: a movement of (3, 4, 0) gives the direction (3, 0,
    // 4).
    if (!forceDirection) character->SetLookDirection({movement.x, 0, movement.y}, turnInstantly);
}

} // namespace Vel
