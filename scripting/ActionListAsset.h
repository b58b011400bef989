#pragma once
#include "engine/resources/Asset.h"

namespace Vel
{

/// A script that several scenes, menus and items share.
class ActionListAsset : public engine::Asset
{
    REFLECT(ActionListAsset, engine::Asset)

public:
    void Interact() {}
};

} // namespace Vel
