/*
 * Translates between a verb's ID and its place in the cursor manager's list, which is what
 * selectedCursor holds. With verbs 5 and 9, choosing ID 9 stores 1.
 */
#include "interaction/PlayerCursor.h"
#include "engine/reflect/Register.h"
#include "interaction/CursorIcon.h"
#include "interaction/CursorManager.h"
#include "kernel/KickStarter.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::PlayerCursor)

namespace Vel
{

int PlayerCursor::GetSelectedCursorID() const
{
    const CursorManager* manager = KickStarter::cursorManager();
    const CursorIcon* icon = manager ? RecordAt(manager->cursorIcons, selectedCursor) : nullptr;
    return icon ? icon->id : -1;
}

void PlayerCursor::SetCursorFromID(int iconID)
{
    const CursorManager* manager = KickStarter::cursorManager();
    // An unknown ID or a missing manager leaves the selection as it was. The loop doesn't stop at
    // a match, so the last of several equal IDs wins.
    for (int index = 0; manager && index < std::ssize(manager->cursorIcons); ++index)
    {
        if (manager->cursorIcons[index] && manager->cursorIcons[index]->id == iconID) selectedCursor = index;
    }
}

void PlayerCursor::SetCursor(const CursorIcon* icon)
{
    if (icon) SetCursorFromID(icon->id);
}

} // namespace Vel
