#pragma once
#include "engine/graphics/SortedComponent.h"
#include "engine/math/Bounds.h"
#include "engine/math/Color.h"
#include <memory>
#include <vector>

namespace engine
{

class CameraView;
class Material;

/// Shows its object to the cameras.
class Renderer : public SortedComponent
{
    REFLECT(Renderer, SortedComponent, materials)

public:
    /// One for each of its parts; most have only one. Several renderers may share a material.
    std::vector<Ref<Material>> materials;

    Renderer();
    ~Renderer() override;

    /// The material of a part, for this renderer alone: a shared one is replaced by a copy. It lasts as long as the
    /// renderer. None when there is no such part.
    Material* GetOwnMaterial(std::size_t part = 0);

    /// In the world; its object's place without a size when there is nothing to show.
    virtual Bounds GetBounds() const = 0;
    virtual void Draw(const CameraView& view) const = 0;
    /// A camera that sees something solid draws with depth.
    virtual bool IsSolid() const { return false; }

protected:
    void OnEnabled() override;
    const Material& GetMaterial(std::size_t part = 0) const;

private:
    std::vector<std::shared_ptr<Material>> ownMaterials;
};

} // namespace engine
