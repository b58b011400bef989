#pragma once
#include "game/services/animation/IAnimatorEventSender.h"

/// For the animations of the ice cream stall.
class IceCreamAnimatorEventSender : public IAnimatorEventSender
{
    REFLECT(IceCreamAnimatorEventSender, IAnimatorEventSender)

protected:
    std::span<const NamedEvent> GetEvents() const override;
};
