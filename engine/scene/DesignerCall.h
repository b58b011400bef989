#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace engine
{

class SceneObject;

/// What designers let happen at a certain point of a component's work: an operation, by its name, of an object in the
/// scene.
struct DesignerCall
{
    REFLECT_VALUE(DesignerCall, object, operation, number, text)

    Ref<SceneObject> object;
    std::string operation;
    // What it is given, when it takes anything
    double number = 0;
    std::string text;

    void Run() const;
};

} // namespace engine
