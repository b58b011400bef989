#pragma once
#include "engine/graphics/SolidScene.h"
#include <unordered_map>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine
{

/// Draws solid scenes by the graphics card, between the drawing of SDL's renderer. It must not outlive the renderer.
class SolidCard : private SolidTarget
{
public:
    /// None when the renderer gives no access to its card.
    static std::unique_ptr<SolidCard> Open(SDL_Renderer* renderer, int samples);

    void Draw(const SolidScene& scene, SDL_Texture* picture);

private:
    /// What the card keeps of something for as long as that lives.
    struct KeptMesh
    {
        std::weak_ptr<const SolidMesh> mesh;
        unsigned buffer;
    };
    struct KeptTexture
    {
        std::weak_ptr<const PaintedTexture> texture;
        int changes;
    };

    SDL_Renderer* renderer;
    int samples;                 ///< for each pixel
    bool hasSmallCopies = false; ///< of any texture, for what is far away
    bool hasFineDepth = false;
    unsigned program = 0;
    int projectionPlace = 0, colorPlace = 0, leastAlphaPlace = 0, skippedAlphaPlace = 0, detailPlace = 0;
    unsigned frame = 0, depth = 0;
    unsigned smoothFrame = 0, smoothColor = 0; ///< with all samples; none when there is one for each pixel
    int depthWidth = 0, depthHeight = 0;
    std::unordered_map<const SolidMesh*, KeptMesh> meshes;
    std::unordered_map<const PaintedTexture*, KeptTexture> textures;

    SolidCard(SDL_Renderer* renderer, int samples) : renderer(renderer), samples(samples) {}
    bool MakeProgram();
    void MakeRoom(unsigned room, unsigned format, int width, int height);
    bool SetTarget(SDL_Texture* picture, int width, int height);
    void Draw(const SolidBatch& batch) override;
    void UseVertices(const SolidBatch& batch);
    void UseTexture(const std::shared_ptr<const PaintedTexture>& texture);
    void ForgetUnused();
};

} // namespace engine
