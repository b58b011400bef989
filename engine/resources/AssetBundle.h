#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Type.h"
#include "engine/resources/Asset.h"
#include <filesystem>
#include <map>
#include <memory>
#include <string>

namespace engine
{

/// A folder in the game's folder "bundles", whose pictures, sounds and texts are in memory only while somebody needs
/// the bundle. `Resources` doesn't know them.
class AssetBundle
{
public:
    /// None when there is no such bundle.
    static std::shared_ptr<AssetBundle> Open(const std::string& name);
    static std::filesystem::path PathOf(const std::string& name);

    /// Its assets go with it.
    ~AssetBundle();
    AssetBundle(const AssetBundle&) = delete;
    AssetBundle& operator=(const AssetBundle&) = delete;

    const std::string& GetName() const { return name; }

    /// By the name of its file, without the extension; none when there is no such asset of this type.
    template <class T>
    T* Load(const std::string& assetName)
    {
        return static_cast<T*>(Load(assetName, T::StaticType()));
    }
    Asset* Load(const std::string& assetName, const Type& type);

private:
    std::string name;
    std::multimap<std::string, std::filesystem::path> files;
    std::map<std::pair<std::filesystem::path, const Type*>, Ref<Asset>> loaded; ///< by what was asked for

    AssetBundle() = default;
};

} // namespace engine
