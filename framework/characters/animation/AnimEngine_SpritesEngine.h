#pragma once
#include "characters/animation/AnimatorEngine.h"
#include <set>

namespace Vel
{

/// Animates a sprite by states that are named after what the character does and the way it faces: "walk_L". Its head
/// may have a layer of its own, and then turns and talks by itself.
class AnimEngine_SpritesEngine : public AnimatorEngine
{
    REFLECT(AnimEngine_SpritesEngine, AnimatorEngine)

public:
    void Declare(Char* newCharacter) override;

    void PlayIdle() override;
    void PlayWalk() override;
    void PlayRun() override;
    void PlayTalk() override;
    void TurnHead(engine::Vector2 angles) override;

    void SavePlayerData(PlayerData& playerData, const Player& player) const override;
    void LoadPlayerData(const PlayerData& playerData, Player& player) override;
    void SaveNPCData(NPCData& npcData, const NPC& npc) const override;
    void LoadNPCData(const NPCData& npcData, NPC& npc) override;

    float ActionCharAnimRun(ActionCharAnim& action) override;
    void ActionCharAnimSkip(ActionCharAnim& action) override;
    void ActionSpeechRun(ActionSpeech& action) override;
    std::string ActionAnimLabel(const ActionAnim& action) const override;
    float ActionAnimRun(ActionAnim& action) override;
    void ActionAnimSkip(ActionAnim& action) override;

private:
    std::string headDirection; ///< where the head looks, as "_L"; empty for where the body does
    std::set<std::pair<int, std::string>> missingStates; ///< by layer; each is reported once

    void PlayCharAnim(const std::string& clip, int layer);
    void PlayStandardAnim(const std::string& clip);
    void PlayHeadAnim(const std::string& clip, bool includeDirection);
    void PlaySeparateHead();
    void PlayLipSync(bool onlyHead);
    bool HasSeparateHead() const;

    void ResetToIdle();
    float StartCustom(ActionCharAnim& action);
    float GoOn(ActionCharAnim& action);
    void SetStandard(const ActionCharAnim& action);
    static bool MovesHead(const ActionCharAnim& action, const Char& character);
};

} // namespace Vel
