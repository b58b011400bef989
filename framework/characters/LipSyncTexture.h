#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>
#include <vector>

namespace engine
{
class Renderer;
class Texture;
} // namespace engine

namespace Vel
{

/// Shows the mouth of who speaks as a texture of the figure's material: one for each phoneme.
class LipSyncTexture : public engine::Component
{
    REFLECT(LipSyncTexture, engine::Component, skinnedMeshRenderer, materialIndex, propertyName, textures,
            affectInLateUpdate)

public:
    engine::Ref<engine::Renderer> skinnedMeshRenderer;
    int materialIndex = 0;
    std::string propertyName = "_MainTex"; ///< the material's name for its texture
    std::vector<engine::Ref<engine::Texture>> textures;
    bool affectInLateUpdate = false; ///< late in each frame, over what an animation shows

    void SetFrame(int textureIndex, bool fromLateUpdate = false);
    /// As many textures as there are phonemes.
    void LimitTextureArray();

protected:
    void OnCreated() override { LimitTextureArray(); }
    void OnLateFrame() override;

private:
    int thisFrameIndex = -1; ///< asked for last
};

} // namespace Vel
