#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Type.h"
#include "engine/resources/Asset.h"
#include "engine/scene/SceneObject.h"
#include <deque>
#include <filesystem>
#include <memory>
#include <unordered_map>

namespace engine
{

/// Everything in the game's folder that can be found by name and type.
/// A name is the file's name without its extension; folders before it ("Textures/door") narrow the search down, and a
/// "/" before all of them ("/assets/Textures/door") leaves no other file.
class Resources
{
public:
    /// Makes an asset out of a file that is no JSON; none, after an error in the log, when it can't be read.
    using Importer = std::unique_ptr<Asset> (*)(const std::filesystem::path& file);

    /// Which kinds of files become which class. Called at start-up, by each subsystem that brings a kind of asset.
    static void AddImporter(const Type& (*type)(), std::initializer_list<std::string_view> extensions, Importer import);
    /// None when no such asset can be made out of the file.
    static std::unique_ptr<Asset> Import(const std::filesystem::path& file, const Type& type);

    /// What lies there is left to `AssetBundle`.
    static constexpr std::string_view bundleFolder = "bundles";

    /// Looks through the folder. False when it can't be read.
    bool Open(const std::filesystem::path& gameFolder);
    const std::filesystem::path& GetFolder() const { return folder; }
    void Clear();

    /// Loaded once and then kept; none when there is no such asset.
    template <class T>
    T* Load(std::string_view name)
    {
        return static_cast<T*>(Load(name, T::StaticType()));
    }
    Asset* Load(std::string_view name, const Type& type);

    /// The name by which only this asset is found: with all its folders where other files have the same one.
    std::string GetUniqueName(const Asset& asset) const;

    /// For the log, after that has found none; empty when it has told already that the file can't be read.
    std::string WhyMissing(std::string_view name, const Type& type);

    /// Every asset of the type in the folder ("" for everywhere), by name.
    template <class T>
    std::vector<T*> LoadAll(std::string_view subfolder = {})
    {
        std::vector<T*> found;
        for (Asset* asset : LoadAll(subfolder, T::StaticType()))
            found.push_back(static_cast<T*>(asset));
        return found;
    }
    std::vector<Asset*> LoadAll(std::string_view subfolder, const Type& type);

    /// All of this type that are in memory, loaded or made at run time.
    template <class T>
    std::vector<T*> GetLoaded() const
    {
        std::vector<T*> found;
        for (const auto& asset : assets)
        {
            if (T* match = Cast<T>(asset.get())) found.push_back(match);
        }
        return found;
    }

    /// A template: an object that is in no scene and only serves to be copied by `scenes.Instantiate`.
    SceneObject* LoadTemplate(std::string_view name);
    std::vector<SceneObject*> LoadTemplates(std::string_view subfolder = {});
    /// Whether it is just being read: it can't be a part of itself.
    bool IsReadingTemplate(std::string_view name);

    /// The file of this name in one of the game's folders, with its extension ("scenes/hall.json"); empty when there is
    /// none.
    std::filesystem::path FindFile(std::string_view relativeName) const;

    /// A new asset that lasts until it is destroyed.
    template <class T>
    T& Create(std::string name = {})
    {
        return static_cast<T&>(
            *Adopt(std::unique_ptr<Asset>(static_cast<Asset*>(T::StaticType().Create())), std::move(name)));
    }
    /// By class name; none when there is no such class of asset.
    template <class T>
    T* CreateByName(std::string_view typeName)
    {
        const Type* type = Type::Find(typeName);
        if (!type || !type->IsA(T::StaticType()) || !type->CanCreate()) return nullptr;
        return static_cast<T*>(Adopt(std::unique_ptr<Asset>(static_cast<Asset*>(type->Create())), {}));
    }
    /// A copy of an asset's designer data.
    template <class T>
    T& Copy(const T& original)
    {
        return static_cast<T&>(*CopyAsset(original));
    }
    Asset* Adopt(std::unique_ptr<Asset> asset, std::string name);

    /// Tells the asset, and all that it is made of, that somebody refers to it: once until `ForgetNeeds`.
    static void Need(Asset& asset);
    void ForgetNeeds();

private:
    friend class Lifecycle;

    struct File
    {
        std::string name; ///< within the game's folder, with "/" and without the extension
        std::filesystem::path path;
        std::string extension;      ///< in lower case, without the dot
        const Type* type = nullptr; ///< of a JSON asset, once it was looked at
        std::vector<Ref<Asset>> loaded;
        Ref<SceneObject> loadedTemplate;
        bool isBroken = false;
        bool isBeingRead = false; ///< as a template
    };

    std::filesystem::path folder;
    std::deque<File> files;                                     ///< by path
    std::unordered_map<std::string, std::vector<File*>> byName; ///< without the folders
    std::vector<std::unique_ptr<Asset>> assets;
    std::vector<std::unique_ptr<SceneObject>> templates;

    std::vector<File*> Find(std::string_view name);
    Asset* Load(File& file, const Type& type);
    Asset* LoadData(File& file, const Type& type);
    SceneObject* LoadTemplate(File& file);
    Asset* CopyAsset(const Asset& original);
    std::unique_ptr<Asset> Release(Asset& asset);
};

extern Resources resources;

} // namespace engine
