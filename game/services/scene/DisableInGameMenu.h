#pragma once
#include "engine/scene/Component.h"

namespace Vel
{
class InvItem;
}

/// Changes the menus over while the player holds an item.
class DisableInGameMenu : public engine::Component
{
    REFLECT(DisableInGameMenu, engine::Component)
    REFLECT_OPERATIONS(AddInvSelItteraction)

public:
    /// From now on, for as long as the component exists.
    void AddInvSelItteraction();

    void OnSelect(Vel::InvItem* item);
    void OnDeselect(Vel::InvItem* item);
};
