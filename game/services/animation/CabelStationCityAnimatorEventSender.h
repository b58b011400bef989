#pragma once
#include "game/services/animation/IAnimatorEventSender.h"

/// For the animations of the city's cable station.
class CabelStationCityAnimatorEventSender : public IAnimatorEventSender
{
    REFLECT(CabelStationCityAnimatorEventSender, IAnimatorEventSender)

protected:
    std::span<const NamedEvent> GetEvents() const override;
};
