#pragma once
#include "engine/math/Vector3.h"
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace engine
{
class Transform;
}

namespace Vel
{

class Char;
class Hotspot;

enum class CharFaceType
{
    Body,
    Head
};
ENUM_NAMES(CharFaceType, Body, Head)

/// Turns a character, or its head, to an object.
class ActionCharFace : public Action
{
    REFLECT(ActionCharFace, Action, charToMove, charToMoveID, charToMoveParameterID, isPlayer, playerID,
            playerParameterID, faceObject, faceObjectID, faceObjectParameterID, facePlayer, facePlayerID, faceType,
            isInstant, copyRotation, lookUpDown, stopLooking, lookAtHead)
    NEEDS(charToMove)
    STEP(Character, "Face object",
         "Makes a Character turn, either instantly or over time. Can turn to face another object, or copy that "
         "object's facing direction.")

public:
    engine::Ref<Char> charToMove;
    int charToMoveID = 0;
    int charToMoveParameterID = -1;
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one
    int playerParameterID = -1;

    engine::Ref<engine::SceneObject> faceObject;
    int faceObjectID = 0;
    int faceObjectParameterID = -1; ///< for the object, or the ID of the player to face
    bool facePlayer = false;
    int facePlayerID = -1;

    CharFaceType faceType = CharFaceType::Body;
    bool isInstant = false;
    bool copyRotation = false; ///< faces where the object does
    bool lookUpDown = false;   ///< a player who sees with its own eyes also tilts its view

    // Of the head
    bool stopLooking = false; ///< turns it back
    bool lookAtHead = false;  ///< of a character

    using Pointer = std::shared_ptr<ActionCharFace>;
    static Pointer CreateNew_BodyFace(Char* characterToTurn, engine::SceneObject* objectToFace,
                                      bool useObjectRotation = false, bool isInstant = false,
                                      bool waitUntilFinish = false);
    static Pointer CreateNew_HeadTurn(Char* characterToTurn, engine::SceneObject* objectToFace,
                                      bool faceHeadIfCharacter = true, bool isInstant = false,
                                      bool waitUntilFinish = false);
    static Pointer CreateNew_HeadStop(Char* characterToTurn, bool isInstant = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;

private:
    engine::Ref<Char> runtimeCharToMove;
    engine::Ref<engine::SceneObject> runtimeFaceObject;

    static Pointer Create(Char* characterToTurn, CharFaceType faceType, bool isInstant);
    bool CanTurn() const;
    void Turn(bool isAtOnce);
    void TurnBody(bool isAtOnce);
    void TurnHead(bool isAtOnce);
    engine::Vector3 GetFacingPosition() const;
    engine::Vector3 GetFacingOfObject() const;
    bool TiltsView() const;
};

} // namespace Vel
