#pragma once
#include "game/services/GenericSingleton.h"

namespace Vel
{
class InvItem;
}

/// On a touch screen the cursor only shows while the player holds an item.
class CursorVisibleSwitcher : public ::Base::GenericSingleton<CursorVisibleSwitcher>
{
    REFLECT(CursorVisibleSwitcher, engine::Component)

public:
    void ShowCursor(Vel::InvItem* item = nullptr);
    void HideCursor(Vel::InvItem* item = nullptr);

protected:
    void OnEnabled() override;

private:
    engine::Routine ShowCursorRoutine();
};
