#pragma once
#include "engine/core/Object.h"
#include <cstddef>
#include <functional>
#include <type_traits>

namespace engine
{

/// What all references share; the field tables read and write them through it.
class RefBase
{
public:
    RefBase() = default;
    explicit RefBase(Object* target)
        : object(target), slot(target ? target->slot : 0), generation(target ? target->generation : 0)
    {
    }

    Object* GetObject() const { return object && Lifetimes::Generation(slot) == generation ? object : nullptr; }

private:
    Object* object = nullptr;
    std::uint32_t slot = 0;
    std::uint32_t generation = 0;
};

/// A reference that owns nothing and reads as none once its object has been destroyed.
/// T may be a forward declaration; its `Object` is always its first base.
template <class T>
class Ref : public RefBase
{
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* target) : RefBase(const_cast<std::remove_const_t<T>*>(target)) {}
    template <class Derived>
    requires(!std::is_same_v<Derived, T> && std::is_convertible_v<Derived*, T*>) Ref(const Ref<Derived>& other)
        : Ref(other.Get())
    {
    }

    T* Get() const { return reinterpret_cast<T*>(GetObject()); }
    T* operator->() const { return Get(); }
    T& operator*() const { return *Get(); }
    operator T*() const { return Get(); }
};

} // namespace engine

template <class T>
struct std::hash<engine::Ref<T>>
{
    std::size_t operator()(const engine::Ref<T>& reference) const { return std::hash<T*>()(reference.Get()); }
};
