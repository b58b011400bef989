#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

class CursorIcon;

/// The cursor: its place, its picture and the selected verb.
class PlayerCursor : public engine::Component
{
    REFLECT(PlayerCursor, engine::Component)

public:
    /// What the next click does: a place in the list of verbs, or one of these.
    static constexpr int noVerb = -1;
    static constexpr int selectedItem = -2;

    int GetSelectedCursor() const { return selectedCursor; }
    /// The verb's ID; -1 for none.
    int GetSelectedCursorID() const;
    void SetCursorFromID(int iconID);
    void SetCursor(const CursorIcon* icon);
    void ResetSelectedCursor() { selectedCursor = noVerb; }
    virtual bool IsInWalkMode() const { return selectedCursor == noVerb; }
    /// The second button has switched from using to examining.
    bool ContextCycleExamine() const { return false; }

    void OnInitialiseScene() {}
    // Called by the frame driver
    void UpdateCursor() {}
    void DrawCursor() {}

private:
    int selectedCursor = noVerb;
};

} // namespace Vel
