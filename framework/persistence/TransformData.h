#pragma once
#include "engine/reflect/Reflect.h"
#include "persistence/Hand.h"

namespace Vel
{

/// Where a remembered object was, and whose hand or parent it belonged to.
struct TransformData
{
    REFLECT_VALUE(TransformData, objectID, savePrevented, loadOrder, LocX, LocY, LocZ, RotX, RotY, RotZ, ScaleX, ScaleY,
                  ScaleZ, bringBack, linkedTemplateID, parentID, parentIsNPC, parentIsPlayer, heldHand,
                  heldAttachmentPointID, parentPlayerID)

    int objectID = 0;           ///< constant ID of the recorder that wrote it
    bool savePrevented = false; ///< the record restores nothing
    int loadOrder = 0;          ///< ascending at restore
    float LocX = 0, LocY = 0, LocZ = 0;
    float RotX = 0, RotY = 0, RotZ = 0; ///< degrees
    float ScaleX = 0, ScaleY = 0, ScaleZ = 0;
    bool bringBack = false;   ///< re-create the object when it is missing
    int linkedTemplateID = 0; ///< constant ID of the template to re-create it from; 0 for its own
    int parentID = 0;         ///< constant ID of the parent object, or of the NPC that holds it; 0 for none
    bool parentIsNPC = false;
    bool parentIsPlayer = false;
    Hand heldHand = Hand::Left; ///< from older saves, only read
    int heldAttachmentPointID = 0;
    int parentPlayerID = -1; ///< the player that holds it; -1 for the active one
};

} // namespace Vel
