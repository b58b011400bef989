#pragma once
#include "camera/_Camera.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// A game camera whose view the cursor moves a little.
class CursorInfluenceCamera : public _Camera
{
    REFLECT(CursorInfluenceCamera, _Camera, followCursor, cursorInfluence, constrainCursorInfluenceX,
            limitCursorInfluenceX, constrainCursorInfluenceY, limitCursorInfluenceY, followCursorSpeed,
            cursorInfluenceDuringCutscenes, cutsceneBehaviour, conversationBehaviour)

public:
    enum class CutsceneBehaviour
    {
        Freeze,
        Allow,
        Reset
    };

    bool followCursor = false;
    engine::Vector2 cursorInfluence = {0.3f, 0.1f}; ///< with the cursor at the right or upper edge of the screen
    // Of the cursor's place, from -1 to 1
    bool constrainCursorInfluenceX = false;
    engine::Vector2 limitCursorInfluenceX;
    bool constrainCursorInfluenceY = false;
    engine::Vector2 limitCursorInfluenceY;
    float followCursorSpeed = 3; ///< the part of the way that is gone in a second; 1 or more follows at once
    bool cursorInfluenceDuringCutscenes = false; ///< of older data; see `cutsceneBehaviour`
    CutsceneBehaviour cutsceneBehaviour = CutsceneBehaviour::Freeze;
    CutsceneBehaviour conversationBehaviour = CutsceneBehaviour::Freeze; ///< while options are shown

    bool FreezeCursorInfluence() const { return forceFreeze; }
    void SetFreezeCursorInfluence(bool value) { forceFreeze = value; }

    engine::Vector2 CreateRotationOffset() override;

private:
    bool forceFreeze = false;
    engine::Vector2 actualCursorOffset;

    engine::Vector2 FindCursorOffset() const;
};
ENUM_NAMES(CursorInfluenceCamera::CutsceneBehaviour, Freeze, Allow, Reset)

} // namespace Vel
