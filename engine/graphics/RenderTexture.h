#pragma once
#include "engine/graphics/Texture.h"

namespace engine
{

/// A texture that cameras draw into. It keeps what they have drawn.
class RenderTexture : public Texture
{
    REFLECT(RenderTexture, Texture, width, height)

public:
    int width = 256; ///< in pixels
    int height = 256;

    RenderTexture() { SetSize(width, height); }
    /// Clear again.
    void SetSize(int newWidth, int newHeight);
    /// What has been drawn; `GetPixels` knows nothing of it.
    Picture Read() const;

    void OnLoaded() override { SetSize(width, height); }
};

} // namespace engine
