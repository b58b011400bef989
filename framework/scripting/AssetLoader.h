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

/// Assets as saves know them: by the name of their class followed by their own.
class AssetLoader
{
public:
    /// Empty for none.
    static std::string GetAssetInstanceID(const engine::Asset* asset);

    /// The asset with this ID, or with this name alone; the current one when the ID is empty or leads nowhere.
    /// What lies in the folder "SaveableData" goes first.
    template <class T>
    static T* RetrieveAsset(T* currentAsset, const std::string& newAssetID)
    {
        auto* found = static_cast<T*>(FindAsset(newAssetID, T::StaticType()));
        return found ? found : currentAsset;
    }

    /// The templates that saves may refer to: those in "SaveableData/Templates", or all when there are none.
    static std::vector<engine::SceneObject*> GetSaveableTemplates();

    /// Lets pictures go that nobody has used for a whole scene, unless the settings keep them.
    static void UnloadAssets();

private:
    static engine::Asset* FindAsset(const std::string& id, const engine::Type& type);
};

} // namespace Vel
