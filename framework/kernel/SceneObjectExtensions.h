#pragma once

namespace engine
{
class SceneObject;
}

namespace Vel
{

class SceneObjectExtensions
{
public:
    /// Whether the object is kept across scene loads.
    static bool IsPersistent(const engine::SceneObject* object);
};

} // namespace Vel
