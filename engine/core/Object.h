#pragma once
#include <cstdint>
#include <string>

namespace engine
{

class Type;

/// One counter for each place that an object can take; it moves on when the object is gone.
class Lifetimes
{
public:
    static std::uint32_t Take();
    static void End(std::uint32_t slot);
    static void Free(std::uint32_t slot);
    static std::uint32_t Generation(std::uint32_t slot) { return generations[slot]; }

private:
    // A plain array that is never given back, so that objects may outlive every static.
    inline static std::uint32_t* generations = nullptr;
    inline static std::uint32_t capacity = 0;
};

/// The base of everything that data can create by its class name and that a `Ref` can point to:
/// scene objects, components, assets and shared records.
class Object
{
public:
    Object() : slot(Lifetimes::Take()), generation(Lifetimes::Generation(slot)) {}
    Object(const Object&) = delete;
    Object& operator=(const Object&) = delete;
    virtual ~Object() { Lifetimes::Free(slot); }

    virtual const Type& GetType() const = 0;
    virtual const std::string& GetName() const;

    /// Not 0, unlike that of any other live object, and not repeated in later runs.
    int GetInstanceId() const;

    /// False once the object has been destroyed; its memory may then last until the end of the frame.
    bool Exists() const { return Lifetimes::Generation(slot) == generation; }

private:
    friend class Lifecycle;
    friend class RefBase;

    std::uint32_t slot;
    std::uint32_t generation;
    mutable int instanceId = 0;

    /// From here on every reference to this object reads as none.
    void EndExistence() { Lifetimes::End(slot); }
};

} // namespace engine
