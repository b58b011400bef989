#pragma once
#include "engine/scene/Scenes.h"
#include <string>

namespace Base
{

/// The base of a component that exists once. Whoever needs it calls `Instance`, which finds it in the open scenes or
/// makes it. Another copy removes itself, with all of its object.
///     class PlatformManager : public Base::GenericSingleton<PlatformManager>
///     {
///         REFLECT(PlatformManager, engine::Component)
template <class T>
class GenericSingleton : public engine::Component
{
public:
    static T& Instance()
    {
        if (!_instance) _instance = engine::scenes.FindFirst<T>();
        if (!_instance)
        {
            const std::string name(T::StaticType().GetShortName());
            _instance = &engine::scenes.CreateObject(name).template AddComponent<T>();
        }
        return *_instance;
    }

protected:
    void OnCreated() override
    {
        if (!_instance) _instance = static_cast<T*>(this);
        else if (_instance.Get() != this) engine::Destroy(&Owner());
    }

private:
    inline static engine::Ref<T> _instance;
};

} // namespace Base
