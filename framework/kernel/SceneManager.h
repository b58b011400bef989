#pragma once
#include "engine/resources/Asset.h"

namespace Vel
{

/// The designers' data on how scenes are laid out; a running game needs none of it.
class SceneManager : public engine::Asset
{
    REFLECT(SceneManager, engine::Asset)
};

} // namespace Vel
