#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{

class MeshRenderer;
class SpriteRenderer;

/// Shapes that a figure can take in any mixture, such as the looks of a face, each with a weight from 0 to 100: those
/// of its mesh, or sprites that lie over it and show as much as they weigh.
class BlendShapes : public Component
{
    REFLECT(BlendShapes, Component, mesh, shapes)

public:
    Ref<MeshRenderer> mesh; ///< in place of the sprites
    std::vector<Ref<SpriteRenderer>> shapes;

    // 0 for an index that there isn't.
    float GetWeight(int index) const;
    void SetWeight(int index, float weight);

private:
    SpriteRenderer* Find(int index) const;
};

} // namespace engine
