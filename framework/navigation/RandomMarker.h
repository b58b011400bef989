#pragma once
#include "navigation/Marker.h"

namespace Vel
{

/// Another place each time, anywhere in its collider.
class RandomMarker : public Marker
{
    REFLECT(RandomMarker, Marker)

public:
    engine::Vector3 Position() const override;
};

} // namespace Vel
