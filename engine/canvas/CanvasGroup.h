#pragma once
#include "engine/scene/Component.h"

namespace engine
{

/// Speaks for its object and all children on a canvas. Each of the three counts by itself: what can't be seen still
/// takes taps until that is switched off too.
class CanvasGroup : public Component
{
    REFLECT(CanvasGroup, Component, alpha, isInteractable, blocksRaycasts)

public:
    float alpha = 1;            ///< multiplied with that of the groups around it
    bool isInteractable = true; ///< whether its controls can be used
    bool blocksRaycasts = true; ///< whether the pointer finds anything of it, or what lies behind
};

} // namespace engine
