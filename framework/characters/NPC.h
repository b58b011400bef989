#pragma once
#include "characters/Char.h"
#include "engine/scene/Layers.h"

namespace Vel
{

class Player;
struct CharData;
struct NPCData;

/// A character who acts on its own: it can follow somebody, and makes way for the player.
class NPC : public Char
{
    REFLECT(NPC, Char, moveOutOfPlayersWay, minPlayerDistance)
    REFLECT_OPERATIONS(TurnOn, TurnOff)

public:
    bool moveOutOfPlayersWay = false;
    float minPlayerDistance = 1;

    void _Update() override;
    std::string ToString() const override;

    /// To click on, and not
    void TurnOn();
    void TurnOff();
    /// Makes way for a player who takes its place.
    void HideFromView(Player* player = nullptr);

    /// Refused with a warning when the frequency or a distance is 0. Without a target it may be whoever is the active
    /// player.
    void FollowAssign(Char* newFollowTarget, bool isPlayer, float frequency, float distance, float distanceMax,
                      bool faceWhenIdle = false, bool randomDirection = false, bool acrossScenes = false);
    void StopFollowing() override;
    Char* GetFollowTarget() const { return followTarget; }

    void SaveData(NPCData& data);
    void LoadData(const NPCData& data);

protected:
    engine::Ref<Char> followTarget;
    bool followTargetIsPlayer = false;
    float followFrequency = 0;   ///< seconds between two searches for the way
    float followDistance = 0;    ///< nearer, it stands
    float followDistanceMax = 0; ///< further away, it runs
    bool followFaceWhenIdle = false;
    bool followRandomDirection = false;
    bool followAcrossScenes = false;

    void OnCreated() override;
    /// Ends its way, and keeps the target.
    void FollowStop();

    // What every character saves
    void SaveShared(CharData& data);
    void LoadShared(const CharData& data);
    /// As it was when the game was saved.
    void GoOnWalking(const CharData& data);

private:
    int layerOn = 0;
    int layerOff = 0;
    bool isEvadingPlayer = false;
    float followUpdateTimer = 0;
    float followDistanceMed = 0; ///< further away, it goes on running

    float FollowCheckDistance();
    void FollowCheckDistanceMax();
    void FollowUpdate();
    void StayAwayFromPlayer();
    /// Empty without a navigation engine.
    std::vector<engine::Vector3> FindWay(const engine::Vector3& goal) const;
    /// Empty when it isn't far enough away.
    std::vector<engine::Vector3> TryNavPoint(const engine::Vector3& direction, float currentDistance) const;

    void WarnOfMissingNumber(const std::string& part) const;
    void SaveSprite(CharData& data);
    void SavePath(CharData& data) const;
    void SaveFollowing(CharData& data) const;
    void SaveHead(CharData& data) const;
    void LoadPortrait(const CharData& data);
    void LoadSprite(const CharData& data);
    void LoadFollowing(const CharData& data);
    void LoadPath(const CharData& data);
};

} // namespace Vel
