#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"

namespace Vel
{

/// Runs an action list when an event fires, as a designer has bound them.
class EventBase : public engine::Object
{
    REFLECT(EventBase, engine::Object, id)

public:
    int id = 0; ///< unlike that of any other in its list

    int ID() const { return id; }

    virtual void Register() = 0;
    virtual void Unregister() = 0;
};

} // namespace Vel
