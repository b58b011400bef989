/*
 * Lists a renderer for drawing when it is enabled and finds the material of each part, with the
 * plain one standing in for a missing part or an empty reference.
 */
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderers.h"
#include "engine/reflect/Copy.h"
#include "engine/reflect/Register.h"
#include <algorithm>

REGISTER_TYPE(engine::Renderer)

namespace engine
{

Renderer::Renderer() : materials{&Material::GetPlain()} {}

Renderer::~Renderer() = default;

void Renderer::OnEnabled()
{
    FindSortingLayer();
    renderers.Add(*this);
}

const Material& Renderer::GetMaterial(std::size_t part) const
{
    const Material* material = part < materials.size() ? materials[part].Get() : nullptr;
    return material ? *material : Material::GetPlain();
}

Material* Renderer::GetOwnMaterial(std::size_t part)
{
    if (part >= materials.size()) return nullptr;

    const Material& used = GetMaterial(part);
    const auto own = std::ranges::find(ownMaterials, &used, &std::shared_ptr<Material>::get);
    if (own != ownMaterials.end()) return own->get();

    // A growing vector moves the shared pointers but not the materials they own, so pointers
    // handed out earlier stay valid.
    const std::shared_ptr<Material>& copy = ownMaterials.emplace_back(CopyOf(used));
    copy->name = used.name + " (Instance)";
    materials[part] = copy.get();
    return copy.get();
}

} // namespace engine
