#pragma once
#include "persistence/Remember.h"

namespace Vel
{

/// Records the state of an animator.
class RememberAnimator : public Remember
{
    REFLECT(RememberAnimator, Remember)
};

} // namespace Vel
