#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/resources/Asset.h"

namespace engine
{

class Texture;

/// What a surface is made of. Those who know one of its properties only by name ask for it by that.
class Material : public Asset
{
    REFLECT(Material, Asset, color, colorName, texture, textureName)

public:
    Color color = Color::White; ///< everything shown is multiplied with it; above 1 it brightens
    std::string colorName = "_Color";
    Ref<Texture> texture; ///< shown in the place of what the renderer has itself
    std::string textureName = "_MainTex";

    /// What renderers are made of unless somebody says otherwise.
    static Material& GetPlain();

    /// None when it has no colour, or no texture, of this name.
    Color* FindColor(std::string_view property) { return property == colorName ? &color : nullptr; }
    Ref<Texture>* FindTexture(std::string_view property) { return property == textureName ? &texture : nullptr; }
};

} // namespace engine
