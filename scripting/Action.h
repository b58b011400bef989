/*
 * Gives script steps a common base: category and title are reflected data, read through virtual
 * getters so that a subclass can answer otherwise.
 */
#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "scripting/ActionCategory.h"
#include <string>

namespace Vel
{

/// One step of a script.
class Action : public engine::Object
{
    REFLECT(Action, engine::Object, category, title)

public:
    ActionCategory category = ActionCategory::Custom;
    std::string title = "Untitled";

    virtual ActionCategory Category() const { return category; }
    virtual std::string Title() const { return title; }
};

} // namespace Vel
