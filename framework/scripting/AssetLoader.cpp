#include "scripting/AssetLoader.h"
#include "engine/animation/AnimationClip.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Resources.h"
#include "scripting/ActionListAsset.h"

namespace Vel
{

namespace
{

/// A copy made at run time is saved as what it was copied from.
std::string WithoutCopyMark(const std::string& text)
{
    return engine::ReplaceAll(text, " (Instance)", "");
}

/// Where the assets of a type lie that saves may refer to.
std::string GetFolder(const engine::Type& type)
{
    if (type.IsA(engine::Texture::StaticType())) return "SaveableData/Textures/";
    if (type.IsA(engine::AudioClip::StaticType())) return "SaveableData/Audio/";
    if (type.IsA(engine::AnimationClip::StaticType())) return "SaveableData/Animations/";
    if (type.IsA(ActionListAsset::StaticType())) return "SaveableData/ActionLists/";
    return {};
}

} // namespace

std::string AssetLoader::GetAssetInstanceID(const engine::Asset* asset)
{
    return asset ? WithoutCopyMark(asset->GetType().GetName() + asset->name) : std::string();
}

std::vector<engine::SceneObject*> AssetLoader::GetSaveableTemplates()
{
    std::vector<engine::SceneObject*> templates = engine::resources.LoadTemplates("SaveableData/Templates");
    return templates.empty() ? engine::resources.LoadTemplates() : templates;
}

engine::Asset* AssetLoader::FindAsset(const std::string& id, const engine::Type& type)
{
    const std::string wanted = WithoutCopyMark(id);
    if (wanted.empty()) return nullptr;

    const auto load = [&](const std::string& name, const engine::Type& exactType)
    {
        engine::Asset* asset = engine::resources.Load(GetFolder(type) + name, exactType);
        return asset ? asset : engine::resources.Load(name, exactType);
    };
    for (const engine::Type* candidate : engine::Type::AllOf(type))
    {
        const std::string& typeName = candidate->GetName();
        if (!wanted.starts_with(typeName)) continue;
        if (engine::Asset* asset = load(wanted.substr(typeName.size()), *candidate)) return asset;
    }
    return load(wanted, type);
}

} // namespace Vel
