#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{

class SpriteRenderer;

/// Shapes that a figure can take in any mixture, such as the looks of a face: sprites that lie over it, each of which
/// shows as much as its weight, from 0 to 100.
class BlendShapes : public Component
{
    REFLECT(BlendShapes, Component, shapes)

public:
    std::vector<Ref<SpriteRenderer>> shapes;

    // 0 for an index that there isn't.
    float GetWeight(int index) const;
    void SetWeight(int index, float weight);

private:
    SpriteRenderer* Find(int index) const;
};

} // namespace engine
