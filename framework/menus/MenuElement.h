#pragma once
#include "engine/resources/Asset.h"
#include <string>

namespace Vel
{

/// A part of a menu: a label, a button, a list of items.
class MenuElement : public engine::Asset
{
    REFLECT(MenuElement, engine::Asset, title, isVisible, isClickable)

public:
    std::string title;
    bool isClickable = false;
    int offset = 0; ///< the first of its items that shows

    virtual bool IsVisible() const { return isVisible; }
    /// Makes a slot ready to be shown.
    virtual void PreDisplay(int /*slot*/, int /*language*/, bool /*isActive*/) {}
    virtual std::string GetLabel(int /*slot*/, int /*languageNumber*/) const { return title; }

protected:
    bool isVisible = true;
};

} // namespace Vel
