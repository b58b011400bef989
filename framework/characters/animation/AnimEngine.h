#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Reflect.h"
#include "scripting/ActionParameter.h"
#include <string>

namespace engine
{
class Component;
}

namespace Vel
{

class ActionAnim;
class ActionCharAnim;
class ActionCharRender;
class ActionSpeech;
class Char;
class NPC;
class Player;
enum class AnimationEngine;
struct NPCData;
struct PlayerData;

/// Who turns a character's body.
enum class TurningStyle
{
    Linear, ///< the character, at an even speed
    Script, ///< the character, slowing down towards its end
    RootMotion
};

/// The way in which a character is animated. The character says what it does, and its engine shows it. This one shows
/// nothing; a game's own engines derive from it.
class AnimEngine : public engine::Object
{
    REFLECT(AnimEngine, engine::Object)

public:
    TurningStyle turningStyle = TurningStyle::Script;
    bool isSpriteBased = false;    ///< drawn by a flat sprite, which never turns with the character
    bool updateHeadAlways = false; ///< the head is animated also while it is still
    engine::Ref<Char> character;   ///< none for the engine of an object

    /// Of the class that belongs to the choice; none when there is no such class.
    static std::shared_ptr<AnimEngine> Create(AnimationEngine choice, const std::string& customClassName);

    /// Begins to animate this character.
    virtual void Declare(Char* newCharacter);
    virtual bool IKEnabled() const { return false; }
    /// What plays the character's animations; none when it lacks that.
    virtual const engine::Component* AnimatedBy() const;

    // What the character does, in every frame
    virtual void PlayIdle() {}
    virtual void PlayWalk() {}
    virtual void PlayRun() {}
    virtual void PlayTalk() {}
    virtual void PlayVertical() {}
    virtual void PlayJump() { PlayIdle(); }
    virtual void PlayTurnLeft() { PlayIdle(); }
    virtual void PlayTurnRight() { PlayIdle(); }
    /// Yaw and pitch, as `Char::AnimateHeadTurn` hands them over.
    virtual void TurnHead(engine::Vector2 /*angles*/) {}
    virtual void OnSetExpression() {}

    // The engine's part of the records of players and other characters
    virtual void SavePlayerData(PlayerData& /*playerData*/, const Player& /*player*/) const {}
    virtual void LoadPlayerData(const PlayerData& /*playerData*/, Player& /*player*/) {}
    virtual void SaveNPCData(NPCData& /*npcData*/, const NPC& /*npc*/) const {}
    virtual void LoadNPCData(const NPCData& /*npcData*/, NPC& /*npc*/) {}

    // The engine's part of the steps that animate. `Run` returns what the step's own `Run` does.
    virtual void ActionCharAnimAssignValues(ActionCharAnim& /*action*/, const ActionParameters& /*parameters*/) {}
    virtual float ActionCharAnimRun(ActionCharAnim& /*action*/) { return 0; }
    virtual void ActionCharAnimSkip(ActionCharAnim& action) { ActionCharAnimRun(action); }
    virtual void ActionSpeechRun(ActionSpeech& /*action*/) {}
    virtual void ActionSpeechSkip(ActionSpeech& action) { ActionSpeechRun(action); }
    virtual std::string ActionAnimLabel(const ActionAnim& /*action*/) const { return {}; }
    virtual void ActionAnimAssignValues(ActionAnim& /*action*/, const ActionParameters& /*parameters*/) {}
    virtual float ActionAnimRun(ActionAnim& /*action*/) { return 0; }
    virtual void ActionAnimSkip(ActionAnim& action) { ActionAnimRun(action); }
    virtual float ActionCharRenderRun(ActionCharRender& /*action*/) { return 0; }

protected:
    /// By blend shapes, on a character whose expressions have their own.
    void ShapeExpression() const;
};

} // namespace Vel
