#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace engine
{

/// Data that lives apart from the scenes: settings, scripts, pictures, sounds. Found by name and type, or made at run
/// time with `resources.Create`. `Resources` owns it; others hold a `Ref`.
class Asset : public Object
{
    REFLECT(Asset, Object)

public:
    std::string name;

    const std::string& GetName() const override { return name; }

    /// When its fields have been read from data, or copied.
    virtual void OnLoaded() {}
    /// When somebody refers to it anew: it may be shown or heard soon.
    virtual void OnNeeded() {}

private:
    friend class Resources;

    bool isNeeded = false; ///< and knows it already
};

} // namespace engine
