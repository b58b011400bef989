#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Vel
{
class Paths;
}

/// Lets the path on its object be walked there and back.
class PathController : public engine::Component
{
    REFLECT(PathController, engine::Component)
    REFLECT_OPERATIONS(ChangePathDirection)

public:
    void ChangePathDirection();

protected:
    void OnStarted() override;

private:
    engine::Ref<Vel::Paths> paths;
    bool direction = false; ///< the next one is forward
};
