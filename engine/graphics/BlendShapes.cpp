/*
 * Converts weights from 0 to 100 into the fractions that a mesh or the alpha of sprites holds, and
 * back; a mesh, if set, goes first.
 */
#include "engine/graphics/BlendShapes.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::BlendShapes)

namespace engine
{

SpriteRenderer* BlendShapes::Find(int index) const
{
    return index >= 0 && index < static_cast<int>(shapes.size()) ? shapes[index].Get() : nullptr;
}

float BlendShapes::GetWeight(int index) const
{
    if (mesh) return mesh->GetShapeWeight(index) * 100;

    const SpriteRenderer* shape = Find(index);
    return shape ? shape->color.a * 100 : 0;
}

// A sprite given 150 gets an alpha of 1 and reads back as 100.
void BlendShapes::SetWeight(int index, float weight)
{
    if (mesh) mesh->SetShapeWeight(index, Clamp01(weight / 100));
    else if (SpriteRenderer* shape = Find(index)) shape->color.a = Clamp01(weight / 100);
}

} // namespace engine
