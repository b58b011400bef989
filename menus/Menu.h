#pragma once
#include "engine/core/Ref.h"
#include "engine/resources/Asset.h"
#include "menus/AppearType.h"
#include <vector>

namespace Vel
{

class MenuElement;

/// One of the game's menus.
class Menu : public engine::Asset
{
    REFLECT(Menu, engine::Asset, toggleKey, appearType, elements)

public:
    std::string toggleKey; ///< the named input that turns it on and off
    AppearType appearType = AppearType::Manual;
    std::vector<engine::Ref<MenuElement>> elements;
};

} // namespace Vel
