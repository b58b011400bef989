#pragma once
#include "engine/scene/Component.h"

namespace Vel
{
class InvCollection;
class InvInstance;
} // namespace Vel

/// With drag and drop, an item is in hand only while it is dragged. This keeps one that was only tapped, until the
/// player has used it or put it away.
class TapAndDragItems : public engine::Component
{
    REFLECT(TapAndDragItems, engine::Component)

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    void OnCombine(Vel::InvInstance* dropped, Vel::InvInstance* on);
    void OnDeselect(Vel::InvCollection* collection, Vel::InvInstance* item);
};
