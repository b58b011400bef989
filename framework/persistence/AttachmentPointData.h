#pragma once
#include "engine/reflect/Reflect.h"

namespace Vel
{

/// A scene item in a character's hand.
struct AttachmentPointData
{
    REFLECT_VALUE(AttachmentPointData, attachmentPointID, heldSceneItemConstantID)

    int attachmentPointID = 0;       ///< which hold point of the character
    int heldSceneItemConstantID = 0; ///< constant ID of the scene item held there
};

} // namespace Vel
