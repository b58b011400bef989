#pragma once

namespace engine
{

/// A component that depends on what its object is a child of.
struct ParentListener
{
    /// At once, also while the component is inactive. The object does not have its old place in the world yet, if it
    /// keeps that.
    virtual void OnParentChanged() = 0;
};

} // namespace engine
