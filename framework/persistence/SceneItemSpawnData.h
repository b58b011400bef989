#pragma once
#include "engine/reflect/Reflect.h"

namespace Vel
{

/// An inventory item that lay in a scene when the scene was stored.
struct SceneItemSpawnData
{
    REFLECT_VALUE(SceneItemSpawnData, itemID, objectID)

    int itemID = -1;  ///< inventory item that the object stands for; -1 for none
    int objectID = 0; ///< constant ID that the object had; 0 for none
};

} // namespace Vel
