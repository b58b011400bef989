#pragma once
#include "engine/resources/Asset.h"
#include "menus/AppearType.h"

namespace Vel
{

/// One of the game's menus.
class Menu : public engine::Asset
{
    REFLECT(Menu, engine::Asset, toggleKey, appearType)

public:
    std::string toggleKey; ///< the named input that turns it on and off
    AppearType appearType = AppearType::Manual;
};

} // namespace Vel
