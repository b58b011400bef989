/*
 * Opens a folder as a bundle by listing its files, and imports one only when it is asked for.
 * `Resources` owns the imported assets, while the bundle holds a `Ref` to them and destroys them
 * when it goes itself.
 */
#include "engine/resources/AssetBundle.h"
#include "engine/files/Files.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Lifecycle.h"

namespace engine
{

std::filesystem::path AssetBundle::PathOf(const std::string& name)
{
    return resources.GetFolder() / Resources::bundleFolder / name;
}

std::shared_ptr<AssetBundle> AssetBundle::Open(const std::string& name)
{
    const auto folder = PathInside(resources.GetFolder() / Resources::bundleFolder, name);
    std::error_code error;
    if (!folder || !std::filesystem::is_directory(*folder, error)) return nullptr;

    // The constructor is private, which rules out `std::make_shared`.
    const std::shared_ptr<AssetBundle> bundle(new AssetBundle);
    bundle->name = name;
    for (std::filesystem::recursive_directory_iterator entry(*folder, error), end; !error && entry != end;
         entry.increment(error))
    {
        // A link might lead out of the game's folder.
        if (entry->is_symlink() || !entry->is_regular_file()) continue;
        bundle->files.emplace(entry->path().stem().string(), entry->path());
    }
    return error ? nullptr : bundle;
}

AssetBundle::~AssetBundle()
{
    for (const auto& [request, asset] : loaded)
        DestroyNow(asset);
}

Asset* AssetBundle::Load(const std::string& assetName, const Type& type)
{
    // Several files may share a name, such as click.png and click.wav; the first that can be
    // imported as this type is taken.
    for (auto [file, end] = files.equal_range(assetName); file != end; ++file)
    {
        // Leaves an empty entry if the import fails, so the next request tries again. The
        // requested type is part of the key: asking for a base type and for a derived one imports
        // the file twice.
        Ref<Asset>& asset = loaded[{file->second, &type}];
        if (asset) return asset;

        std::unique_ptr<Asset> imported = Resources::Import(file->second, type);
        if (!imported) continue;

        asset = resources.Adopt(std::move(imported), assetName);
        return asset;
    }
    return nullptr;
}

} // namespace engine
