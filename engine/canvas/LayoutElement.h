#pragma once
#include "engine/scene/Component.h"

namespace engine
{

/// How a layout group treats this object.
class LayoutElement : public Component
{
    REFLECT(LayoutElement, Component, ignoresLayout)

public:
    bool ignoresLayout = false; ///< it stays where it is, and takes no room
};

} // namespace engine
