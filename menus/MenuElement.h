#pragma once
#include "engine/resources/Asset.h"

namespace Vel
{

/// A part of a menu: a label, a button, a list of items.
class MenuElement : public engine::Asset
{
    REFLECT(MenuElement, engine::Asset, isVisible)

public:
    virtual bool IsVisible() const { return isVisible; }

protected:
    bool isVisible = true;
};

} // namespace Vel
