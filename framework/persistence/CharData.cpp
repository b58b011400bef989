/*
 * Copies the state that characters have in common between CharData and the records for NPCs and
 * players. One table, sharedFields, pairs the members of the three records, and ForEachSharedField
 * runs a visitor over it. Both constructors and both CopyTo methods are such visitors, differing
 * only in the record and the direction. Reading an NPCData and then calling CopyTo on a PlayerData
 * thus carries the shared values from one kind to the other.
 */
#include "persistence/CharData.h"
#include "persistence/NPCData.h"
#include "persistence/PlayerData.h"
#include <tuple>

namespace Vel
{
namespace
{

/// Where something lies in each record.
template <class T>
struct SharedField
{
    // Pointers to members, not to values: they name a place in the class and need an object, as in
    // data.*ofNPC, to reach anything.
    T CharData::*own;
    T NPCData::*ofNPC;
    T PlayerData::*ofPlayer;

    // T is deduced from all three arguments and has to come out the same, so pairing an int with a
    // float doesn't compile. Two members of the same type that are mixed up do compile, so the
    // names in each entry need care.
    constexpr SharedField(T CharData::*own, T NPCData::*ofNPC, T PlayerData::*ofPlayer)
        : own(own), ofNPC(ofNPC), ofPlayer(ofPlayer)
    {
    }
};

// An entry added here is picked up by all four copies at once, while a member left out is copied
// by none of them. The members are spelled out because the names in PlayerData follow no single
// rule: walkSpeed is playerWalkSpeed there, but spriteDirectionData keeps its name.
constexpr std::tuple sharedFields{
    SharedField(&CharData::inCustomCharState, &NPCData::inCustomCharState, &PlayerData::inCustomCharState),
    SharedField(&CharData::walkSpeed, &NPCData::walkSpeed, &PlayerData::playerWalkSpeed),
    SharedField(&CharData::runSpeed, &NPCData::runSpeed, &PlayerData::playerRunSpeed),
    SharedField(&CharData::walkSound, &NPCData::walkSound, &PlayerData::playerWalkSound),
    SharedField(&CharData::runSound, &NPCData::runSound, &PlayerData::playerRunSound),
    SharedField(&CharData::portraitGraphic, &NPCData::portraitGraphic, &PlayerData::playerPortraitGraphic),
    SharedField(&CharData::speechLabel, &NPCData::speechLabel, &PlayerData::playerSpeechLabel),
    SharedField(&CharData::displayLineID, &NPCData::displayLineID, &PlayerData::playerDisplayLineID),

    SharedField(&CharData::lockDirection, &NPCData::lockDirection, &PlayerData::playerLockDirection),
    SharedField(&CharData::spriteDirection, &NPCData::spriteDirection, &PlayerData::playerSpriteDirection),
    SharedField(&CharData::spriteDirectionData, &NPCData::spriteDirectionData, &PlayerData::spriteDirectionData),
    SharedField(&CharData::lockScale, &NPCData::lockScale, &PlayerData::playerLockScale),
    SharedField(&CharData::spriteScale, &NPCData::spriteScale, &PlayerData::playerSpriteScale),
    SharedField(&CharData::lockSorting, &NPCData::lockSorting, &PlayerData::playerLockSorting),
    SharedField(&CharData::sortingOrder, &NPCData::sortingOrder, &PlayerData::playerSortingOrder),
    SharedField(&CharData::sortingLayer, &NPCData::sortingLayer, &PlayerData::playerSortingLayer),
    SharedField(&CharData::lockedSortingData, &NPCData::lockedSortingData, &PlayerData::playerLockedSortingData),
    SharedField(&CharData::followSortingMap, &NPCData::followSortingMap, &PlayerData::followSortingMap),
    SharedField(&CharData::customSortingMapID, &NPCData::customSortingMapID, &PlayerData::customSortingMapID),

    SharedField(&CharData::pathID, &NPCData::pathID, &PlayerData::playerActivePath),
    SharedField(&CharData::targetNode, &NPCData::targetNode, &PlayerData::playerTargetNode),
    SharedField(&CharData::prevNode, &NPCData::prevNode, &PlayerData::playerPrevNode),
    SharedField(&CharData::pathData, &NPCData::pathData, &PlayerData::playerPathData),
    SharedField(&CharData::pathAffectY, &NPCData::pathAffectY, &PlayerData::playerPathAffectY),
    SharedField(&CharData::isRunning, &NPCData::isRunning, &PlayerData::playerIsRunning),
    SharedField(&CharData::moveSpeed, &NPCData::moveSpeed, &PlayerData::playerMoveSpeed),
    SharedField(&CharData::pathPause, &NPCData::pathPause, &PlayerData::playerPathPause),
    SharedField(&CharData::lastPathID, &NPCData::lastPathID, &PlayerData::lastPlayerActivePath),
    SharedField(&CharData::lastTargetNode, &NPCData::lastTargetNode, &PlayerData::lastPlayerTargetNode),
    SharedField(&CharData::lastPrevNode, &NPCData::lastPrevNode, &PlayerData::lastPlayerPrevNode),

    SharedField(&CharData::followTargetID, &NPCData::followTargetID, &PlayerData::followTargetID),
    SharedField(&CharData::followTargetIsPlayer, &NPCData::followTargetIsPlayer, &PlayerData::followTargetIsPlayer),
    SharedField(&CharData::followFrequency, &NPCData::followFrequency, &PlayerData::followFrequency),
    SharedField(&CharData::followDistance, &NPCData::followDistance, &PlayerData::followDistance),
    SharedField(&CharData::followDistanceMax, &NPCData::followDistanceMax, &PlayerData::followDistanceMax),
    SharedField(&CharData::followTimer, &NPCData::followTimer, &PlayerData::followTimer),
    SharedField(&CharData::followFaceWhenIdle, &NPCData::followFaceWhenIdle, &PlayerData::followFaceWhenIdle),
    SharedField(&CharData::followRandomDirection, &NPCData::followRandomDirection, &PlayerData::followRandomDirection),

    SharedField(&CharData::isHeadTurning, &NPCData::isHeadTurning, &PlayerData::isHeadTurning),
    SharedField(&CharData::headTargetID, &NPCData::headTargetID, &PlayerData::headTargetID),
    SharedField(&CharData::headTargetX, &NPCData::headTargetX, &PlayerData::headTargetX),
    SharedField(&CharData::headTargetY, &NPCData::headTargetY, &PlayerData::headTargetY),
    SharedField(&CharData::headTargetZ, &NPCData::headTargetZ, &PlayerData::headTargetZ),
    SharedField(&CharData::leftHandIKState, &NPCData::leftHandIKState, &PlayerData::leftHandIKState),
    SharedField(&CharData::rightHandIKState, &NPCData::rightHandIKState, &PlayerData::rightHandIKState)};

// The visitor has to be generic, because T differs between entries and each call gets its own
// SharedField type.
template <class Visitor>
void ForEachSharedField(Visitor visit)
{
    // std::apply unpacks the tuple, and the fold over the comma calls the visitor once per entry,
    // from first to last.
    std::apply([&](const auto&... field) { (visit(field), ...); }, sharedFields);
}

} // namespace

// Members that the table doesn't list keep the values they are initialised with.
CharData::CharData(const NPCData& data)
{
    // The dot binds tighter than ->* and .*, so field.own is read first and then applied to this
    // object, without parentheses.
    ForEachSharedField([&](const auto& field) { this->*field.own = data.*field.ofNPC; });
}

CharData::CharData(const PlayerData& data)
{
    // For the walkSpeed entry this reads data.playerWalkSpeed and writes walkSpeed.
    ForEachSharedField([&](const auto& field) { this->*field.own = data.*field.ofPlayer; });
}

// Overwrites just the members in the table. Whatever else the record holds stays as it was, so it
// can be filled in before or after this call.
void CharData::CopyTo(NPCData& data) const
{
    ForEachSharedField([&](const auto& field) { data.*field.ofNPC = this->*field.own; });
}

void CharData::CopyTo(PlayerData& data) const
{
    // The reverse of the constructor from PlayerData: reading a record and copying back into it
    // leaves its shared members with the same values.
    ForEachSharedField([&](const auto& field) { data.*field.ofPlayer = this->*field.own; });
}

} // namespace Vel
