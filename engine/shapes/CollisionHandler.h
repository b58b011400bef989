#pragma once

namespace engine
{

class Collider;

/// For components that want to know when two solid things bump into each other, one of them moved by a `Body`. They
/// derive from it after `Component`.
class CollisionHandler
{
public:
    virtual void OnCollisionEntered(Collider& /*other*/) {}
    virtual void OnCollisionLeft(Collider& /*other*/) {}

protected:
    ~CollisionHandler() = default;
};

} // namespace engine
