#pragma once
#include "engine/scene/Component.h"
#include <memory>

namespace Vel
{

class InvInstance;

/// An item that lies in the scene.
class SceneItem : public engine::Component
{
    REFLECT(SceneItem, engine::Component)

public:
    std::shared_ptr<InvInstance> linkedInvInstance; ///< the stack that it stands for
};

} // namespace Vel
