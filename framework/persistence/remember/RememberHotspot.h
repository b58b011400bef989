#pragma once
#include "persistence/Remember.h"

namespace Vel
{

/// Records whether a hotspot and its interactions are on.
class RememberHotspot : public Remember
{
    REFLECT(RememberHotspot, Remember)
};

} // namespace Vel
