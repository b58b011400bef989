/*
 * Saves a renderer's materials as a list of asset IDs in the order of its parts and fetches them
 * again by ID on load.
 */
#include "persistence/remember/RememberMaterial.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/reflect/Register.h"
#include "scripting/AssetLoader.h"

REGISTER_TYPE(Vel::MaterialData)
REGISTER_TYPE(Vel::RememberMaterial)

namespace Vel
{

bool RememberMaterial::Fill(MaterialData& data)
{
    const engine::Renderer* renderer = Find(rendererToSave);
    if (!renderer) return false;

    std::vector<std::string> assetIDs;
    for (const engine::Material* material : renderer->materials)
        assetIDs.push_back(AssetLoader::GetAssetInstanceID(material));
    data._materialIDs = ArrayToString(assetIDs);
    return true;
}

void RememberMaterial::Apply(const MaterialData& data)
{
    engine::Renderer* renderer = Find(rendererToSave);
    if (!renderer) return;

    const std::vector<std::string> assetIDs = StringToStringArray(data._materialIDs);
    // IDs and parts are matched by position as far as both lists reach. With three IDs and two
    // parts the third ID is ignored; parts beyond the record keep their material.
    for (std::size_t part = 0; part < std::min(assetIDs.size(), renderer->materials.size()); ++part)
    {
        // A reference, so that the assignment below changes the renderer's own entry.
        engine::Ref<engine::Material>& material = renderer->materials[part];
        material = AssetLoader::RetrieveAsset<engine::Material>(material, assetIDs[part]);
    }
}

} // namespace Vel
