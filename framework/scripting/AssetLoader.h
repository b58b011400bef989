#pragma once
#include "engine/reflect/Type.h"
#include <string>
#include <vector>

namespace engine
{
class Asset;
class SceneObject;
} // namespace engine

namespace Vel
{

/// Assets as saves know them: by the name of their class followed by their own, which has its folders with it where
/// several files share it.
class AssetLoader
{
public:
    /// Empty for none.
    static std::string GetAssetInstanceID(const engine::Asset* asset);
    /// The name alone, for what is saved so; the whole ID where several files share it.
    static std::string GetSavedName(const engine::Asset* asset);

    /// The asset with this ID, or with this name alone; the current one when the ID is empty or leads nowhere.
    template <class T>
    static T* RetrieveAsset(T* currentAsset, const std::string& newAssetID)
    {
        T* found = FindAsset(currentAsset, newAssetID);
        return found ? found : currentAsset;
    }
    /// The same, but none when the ID is empty or leads nowhere. A name that several have means the current one if that
    /// is among them, and then what lies in the folder "SaveableData".
    template <class T>
    static T* FindAsset(T* currentAsset, const std::string& id)
    {
        return static_cast<T*>(FindAsset(currentAsset, id, T::StaticType()));
    }

    /// The templates that saves may refer to: those in "SaveableData/Templates", or all when there are none.
    static std::vector<engine::SceneObject*> GetSaveableTemplates();

    /// Lets pictures go that nobody has used for a whole scene, unless the settings keep them.
    static void UnloadAssets();

private:
    static engine::Asset* FindAsset(engine::Asset* currentAsset, const std::string& id, const engine::Type& type);
};

} // namespace Vel
