#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"

namespace engine
{
class Renderer;
class Texture;
} // namespace engine

namespace Vel
{

/// Colours what moves in a scene by where it is. Its texture lies over the area that its object's renderer covers.
class TintMap : public engine::Component
{
    REFLECT(TintMap, engine::Component, tintMapTexture, colorModifier, disableRenderer)

public:
    engine::Ref<engine::Texture> tintMapTexture;        ///< that of the renderer's material when none is set
    engine::Color colorModifier = engine::Color::White; ///< the texture is multiplied with it
    bool disableRenderer = true;                        ///< the map itself isn't seen

    void AssignTexture(engine::Texture* texture);
    /// For a sprite of this alpha; at an intensity of 0 it isn't tinted.
    engine::Color GetColorData(engine::Vector2 position, float intensity, float alpha) const;

protected:
    void OnCreated() override;

private:
    engine::Ref<engine::Texture> actualTexture;
    engine::Ref<engine::Renderer> renderer;
};

} // namespace Vel
