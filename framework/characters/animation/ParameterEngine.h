#pragma once
#include "characters/animation/AnimatorEngine.h"

namespace Vel
{

enum class StateMachineParameterType;

/// What the engines have in common that tell an animator by parameters what the character does, and leave it to choose
/// the states.
class ParameterEngine : public AnimatorEngine
{
    REFLECT(ParameterEngine, AnimatorEngine)

public:
    void SavePlayerData(PlayerData& playerData, const Player& player) const override;
    void LoadPlayerData(const PlayerData& playerData, Player& player) override;
    void SaveNPCData(NPCData& npcData, const NPC& npc) const override;
    void LoadNPCData(const NPCData& npcData, NPC& npc) override;

    void ActionCharAnimAssignValues(ActionCharAnim& action, const ActionParameters& parameters) override;
    float ActionCharAnimRun(ActionCharAnim& action) override { return Process(action, false); }
    void ActionCharAnimSkip(ActionCharAnim& action) override;
    std::string ActionAnimLabel(const ActionAnim& action) const override;
    void ActionAnimAssignValues(ActionAnim& action, const ActionParameters& parameters) override;
    float ActionAnimRun(ActionAnim& action) override { return Process(action, false); }
    void ActionAnimSkip(ActionAnim& action) override;

protected:
    /// Whether it talks, and how it looks then.
    void AnimTalk(engine::Animator& animator) const;
    virtual void SetStandard(const ActionCharAnim& action) = 0;
    /// The parameter of a character whose name the step changes.
    std::string& ParameterOf(const ActionCharAnim& action) const;

private:
    float Process(ActionCharAnim& action, bool isSkipping);
    float Process(ActionAnim& action, bool isSkipping);
};

} // namespace Vel
