#pragma once
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"

/// Lets the player take up a game controller at any moment, and go back to the mouse or a finger. With a controller, a
/// stick moves the cursor, and menus that hold the game up are gone through one by one.
class DeviceFollower : public engine::Component
{
    REFLECT(DeviceFollower, engine::Component)

public:
    /// Before all that reads the devices.
    static constexpr int callbackOrder = -700;

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Vector2 lastPointerPosition;

    static bool IsControllerUsed();
    bool IsPointerUsed();
    static void UseController(bool isUsed);
};
