/*
 * Declares the animation engine for characters whose motions are separate clips played by a
 * ClipPlayer, where the Animator engines work with states. Steps mostly come as a Run call that
 * may ask to be continued through the time it returns, and a Skip call that must bring about the
 * end result at once. The two speech calls share one path and differ in a single flag.
 */
#pragma once
#include "characters/animation/AnimEngine.h"

namespace engine
{
// Both types appear below only as pointers, so these declarations suffice. Code that uses their
// members needs the full headers.
class ClipPlayer;
class SceneObject;
} // namespace engine

namespace Vel
{

// Declared without a base, the enum has int as its underlying type, and its full definition must
// agree with that.
enum class AnimLayer;

/// Animates a model by clips, one for each thing that the character does.
class AnimEngine_Legacy : public AnimEngine
{
    REFLECT(AnimEngine_Legacy, AnimEngine)

public:
    const engine::Component* AnimatedBy() const override;
    void PlayIdle() override;
    void PlayWalk() override;
    void PlayRun() override;
    void PlayTalk() override;
    void PlayJump() override;
    void PlayTurnLeft() override;
    void PlayTurnRight() override;
    void TurnHead(engine::Vector2 angles) override;
    // No clip is chosen here: the change goes straight to the inherited ShapeExpression.
    void OnSetExpression() override { ShapeExpression(); }

    void SavePlayerData(PlayerData& playerData, const Player& player) const override;
    void LoadPlayerData(const PlayerData& playerData, Player& player) override;
    void SaveNPCData(NPCData& npcData, const NPC& npc) const override;
    void LoadNPCData(const NPCData& npcData, NPC& npc) override;

    void ActionCharAnimAssignValues(ActionCharAnim& action, const ActionParameters& parameters) override;
    float ActionCharAnimRun(ActionCharAnim& action) override;
    void ActionCharAnimSkip(ActionCharAnim& action) override;
    // The flag is onlyEnd: false plays the face as the speech starts, true asks only for its final
    // look.
    void ActionSpeechRun(ActionSpeech& action) override { PlayFace(action, false); }
    void ActionSpeechSkip(ActionSpeech& action) override { PlayFace(action, true); }
    std::string ActionAnimLabel(const ActionAnim& action) const override;
    void ActionAnimAssignValues(ActionAnim& action, const ActionParameters& parameters) override;
    float ActionAnimRun(ActionAnim& action) override;
    void ActionAnimSkip(ActionAnim& action) override;
    float ActionCharRenderRun(ActionCharRender& action) override;

private:
    /// None without a character that has one.
    engine::ClipPlayer* GetPlayer() const;
    void PlayStandardAnim(engine::AnimationClip* clip, bool doLoop, bool reverse = false);
    void LookAside(float weight, engine::AnimationClip* negative, engine::AnimationClip* positive, int layer);

    engine::SceneObject* GetMixingBone(AnimLayer layer) const;
    void PlayCustom(const ActionCharAnim& action, bool onlyEnd);
    float EndCustom(ActionCharAnim& action);
    void StopCustom(const ActionCharAnim& action, float fadeTime);
    void ResetToIdle();
    void SetStandard(const ActionCharAnim& action);
    void PlayFace(const ActionSpeech& action, bool onlyEnd);
};

} // namespace Vel
