#pragma once
#include "game/services/animation/IAnimatorEventSender.h"

/// For the animations of the street food stall.
class StreetFoodAnimatorEventSender : public IAnimatorEventSender
{
    REFLECT(StreetFoodAnimatorEventSender, IAnimatorEventSender)

protected:
    std::span<const NamedEvent> GetEvents() const override;
};
