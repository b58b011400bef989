#pragma once
#include "engine/reflect/Reflect.h"

namespace Vel
{

/// What a load restores.
struct SelectiveLoad
{
    REFLECT_VALUE(SelectiveLoad, loadVariables, loadMenus, loadInventory, loadPlayer, loadScene, loadSubScenes,
                  loadSceneObjects)

    bool loadVariables = true; ///< global variables and custom tokens
    bool loadMenus = true;
    bool loadInventory = true; ///< documents and objectives too
    bool loadPlayer = true;
    bool loadScene = true; ///< changes to the saved scene
    bool loadSubScenes = true;
    bool loadSceneObjects = true; ///< the stored scenes and the camera
};

} // namespace Vel
