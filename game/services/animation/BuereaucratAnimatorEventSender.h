#pragma once
#include "game/services/animation/IAnimatorEventSender.h"

/// For the animations of the bureaucrat's office.
class BuereaucratAnimatorEventSender : public IAnimatorEventSender
{
    REFLECT(BuereaucratAnimatorEventSender, IAnimatorEventSender)

protected:
    std::span<const NamedEvent> GetEvents() const override;
};
