#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// An item as designed. What the player carries are stacks of it.
class InvItem : public engine::Object
{
    REFLECT(InvItem, engine::Object, label, id)

public:
    std::string label;
    int id = 0;

    /// 0 for the language that it was written in.
    std::string GetLabel(int /*languageNumber*/) const { return label; }
};

} // namespace Vel
