#pragma once
#include "engine/reflect/Reflect.h"

namespace Vel
{

/// What the player was about to do when the game was saved.
struct HotspotUseData
{
    REFLECT_VALUE(HotspotUseData, hotspotID, interactionType, index, cursorID, itemID, doRun)

    int hotspotID = 0;       ///< constant ID; 0 for none
    int interactionType = 0; ///< a `HotspotInteractionType`
    int index = 0;           ///< among the verbs, or the items
    int cursorID = 0;        ///< the chosen verb
    int itemID = -1;         ///< the item to use there; -1 for none
    bool doRun = false;
};

} // namespace Vel
