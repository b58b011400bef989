#pragma once
#include "engine/reflect/Reflect.h"
#include "interaction/cursor/CursorIconBase.h"
#include <memory>
#include <string>

namespace Vel
{

/// A mood that a character can show, with a portrait of its own.
class Expression : public engine::Object
{
    REFLECT(Expression, engine::Object, ID, label, portraitIcon)

public:
    int ID = 0;
    std::string label = "New expression";
    std::shared_ptr<CursorIconBase> portraitIcon = std::make_shared<CursorIconBase>();
};

} // namespace Vel
