#pragma once
#include "templates/MousePositionReader.h"

namespace Vel::Templates::MobileJoystick
{

/// One finger is the cursor, for as long as it stays down.
class SyncTouchAndCursorPosition : public MousePositionReader
{
    REFLECT(SyncTouchAndCursorPosition, MousePositionReader)

public:
    void UpdateCursor();

protected:
    void OnStarted() override { InstallReader(); }
    void OnFrame() override { UpdateCursor(); }
    engine::Vector2 ReadMousePosition(bool isLocked) override;

private:
    int cursorFingerID = -1; ///< -1 for none
    engine::Vector2 touchCursorPosition;
};

} // namespace Vel::Templates::MobileJoystick
