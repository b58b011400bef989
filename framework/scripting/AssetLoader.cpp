/*
 * Turns assets into the text that saves keep, and such text back into assets. An ID is the type's
 * name followed directly by the asset's unique name, with no separator, so reading has to test
 * type names as prefixes. If no type leads to an asset, the whole text is tried as a plain name.
 * Both directions strip the copy mark, so that a run-time copy and its source share one ID.
 */
#include "scripting/AssetLoader.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimatorController.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Resources.h"
#include "engine/timeline/Timeline.h"
#include "engine/video/VideoClip.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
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
    // The first entry that the type matches decides, and derived types match too, so a type must
    // stand before its own base if both are ever listed.
    static const std::pair<const engine::Type*, const char*> folders[] = {
        {&engine::Texture::StaticType(), "Textures/"},
        {&engine::AudioClip::StaticType(), "Audio/"},
        {&engine::AnimationClip::StaticType(), "Animations/"},
        {&engine::Material::StaticType(), "Materials/"},
        {&ActionListAsset::StaticType(), "ActionLists/"},
        {&engine::Timeline::StaticType(), "Timelines/"},
        {&engine::VideoClip::StaticType(), "VideoClips/"},
        {&engine::AnimatorController::StaticType(), "Animators/"},
    };
    for (const auto& [kind, folder] : folders)
    {
        if (type.IsA(*kind)) return std::string("SaveableData/") + folder;
    }
    // With no folder, FindAsset searches by the bare name from the start.
    return {};
}

} // namespace

std::string AssetLoader::GetAssetInstanceID(const engine::Asset* asset)
{
    if (!asset) return {};
    return WithoutCopyMark(asset->GetType().GetName() + engine::resources.GetUniqueName(*asset));
}

std::string AssetLoader::GetSavedName(const engine::Asset* asset)
{
    if (!asset) return {};
    // The short form is used only while the unique name adds nothing to the asset's own name.
    return engine::resources.GetUniqueName(*asset) == asset->name ? asset->name : GetAssetInstanceID(asset);
}

std::vector<engine::SceneObject*> AssetLoader::GetSaveableTemplates()
{
    std::vector<engine::SceneObject*> templates = engine::resources.LoadTemplates("SaveableData/Templates");
    return templates.empty() ? engine::resources.LoadTemplates() : templates;
}

void AssetLoader::UnloadAssets()
{
    if (KickStarter::settingsManager()->autoCallUnloadUnusedAssets) engine::Texture::LetGoUnused();
}

engine::Asset* AssetLoader::FindAsset(engine::Asset* currentAsset, const std::string& id, const engine::Type& type)
{
    const std::string wanted = WithoutCopyMark(id);
    if (wanted.empty()) return nullptr;

    // The folder follows the type that was asked for, while the load itself uses the candidate's
    // type.
    const auto load = [&](std::string name, const engine::Type& exactType)
    {
        if (name.starts_with('/'))
        {
            if (engine::Asset* asset = engine::resources.Load(name, exactType)) return asset;
            // "/Old/Door" becomes "Door", which then goes through the same steps as a plain name.
            name.erase(0, name.rfind('/') + 1); // a new version of the game may keep it elsewhere
        }
        if (currentAsset && currentAsset->name == name && currentAsset->GetType().IsA(exactType)) return currentAsset;

        engine::Asset* asset = engine::resources.Load(GetFolder(type) + name, exactType);
        return asset ? asset : engine::resources.Load(name, exactType);
    };
    for (const engine::Type* candidate : engine::Type::AllOf(type))
    {
        const std::string& typeName = candidate->GetName();
        // One type's name may begin another's: "TextureAtlasDoor" fits both Texture and
        // TextureAtlas. A candidate that loads nothing therefore doesn't end the search.
        if (!wanted.starts_with(typeName)) continue;
        if (engine::Asset* asset = load(wanted.substr(typeName.size()), *candidate)) return asset;
    }
    return load(wanted, type);
}

} // namespace Vel
