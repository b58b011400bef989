/*
 * Checks that the text saved for an asset leads back to the same asset after loading. The ID is
 * made of the type and the name, with the folder added where other assets share that name.
 * RetrieveAsset reads it and falls back to the asset it was given when nothing fits. Files are
 * written before the start so that they can be found as assets.
 */
#include "scripting/AssetLoader.h"
#include "engine/audio/AudioClip.h"
#include "engine/graphics/Texture.h"
#include "scripting/ActionListAsset.h"
#include "tests/support/SceneTest.h"

using Vel::ActionListAsset;
using Vel::AssetLoader;

TEST_F(SceneTest, FindsAssetsByTheirSavedID)
{
    WriteFile("assets/door.json", R"({"type": "ActionListAsset", "tagID": 1})");
    WriteFile("SaveableData/ActionLists/door.json", R"({"type": "ActionListAsset", "tagID": 2})");
    WriteFile("assets/key.json", R"({"type": "ActionListAsset", "tagID": 3})");
    Start();

    // The ID leaves out the "(Instance)" ending, so a copy made at run time is saved under the
    // name of its file.
    auto& current = engine::resources.Create<ActionListAsset>("door (Instance)");
    const std::string id = AssetLoader::GetAssetInstanceID(&current);
    EXPECT_EQ(id, "Vel.ActionListAssetdoor");

    const auto find = [&](const std::string& wanted) { return AssetLoader::RetrieveAsset(&current, wanted)->tagID; };
    // Two files are called "door", and the one in SaveableData, with the tag 2, is preferred to
    // the one in assets.
    EXPECT_EQ(find(id), 2);
    EXPECT_EQ(find("door"), 2);
    EXPECT_EQ(find("Vel.ActionListAssetkey"), 3);
    // An empty or unknown ID gives back the current asset, so the lambda always has something to
    // read the tag from.
    EXPECT_EQ(find(""), current.tagID);
    EXPECT_EQ(find("window"), current.tagID);

    // The pointer is null but its type still says what kind of asset to look for.
    ActionListAsset* none = nullptr;
    EXPECT_EQ(AssetLoader::RetrieveAsset(none, id)->tagID, 2);
    EXPECT_EQ(AssetLoader::GetAssetInstanceID(nullptr), "");
}

TEST_F(SceneTest, KeepsAssetsOfOneNameApart)
{
    const char* picture =
        R"(<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"><rect width="1" height="1"/></svg>)";
    for (const char* name : {"assets/ann/face", "assets/bob/face", "old/assets/bob/face", "face", "assets/hat"})
        WriteFile(name + std::string(".svg"), picture);
    Start();

    using engine::Texture;
    auto& ann = *engine::resources.Load<Texture>("ann/face");
    std::vector<Texture*> faces = engine::resources.LoadAll<Texture>();
    std::erase_if(faces, [](const Texture* texture) { return texture->name != "face"; });
    // The hat is filtered out, which leaves one texture for each of the four files called "face".
    ASSERT_EQ(faces.size(), 4u);
    for (Texture* face : faces)
    {
        const std::string id = AssetLoader::GetAssetInstanceID(face);
        // The current asset is a different face in most rounds, so the ID has to hold enough of
        // the folder to find the right one.
        EXPECT_EQ(AssetLoader::RetrieveAsset(&ann, id), face) << id;
        EXPECT_EQ(AssetLoader::RetrieveAsset<Texture>(nullptr, id), face) << id;

        // As older saves have it
        const std::string oldID = Texture::StaticType().GetName() + "face";
        // Without a folder the ID fits all four faces, so the current one is kept.
        EXPECT_EQ(AssetLoader::RetrieveAsset(face, oldID), face);
        EXPECT_EQ(AssetLoader::RetrieveAsset(face, "face"), face);
    }

    // A name that is the only one is saved without its folder; a later version of the game may have moved the file.
    auto* hat = engine::resources.Load<Texture>("hat");
    const std::string typeName = Texture::StaticType().GetName();
    EXPECT_EQ(AssetLoader::GetAssetInstanceID(hat), typeName + "hat");
    // No file is in that folder, so the asset is found by its name alone.
    EXPECT_EQ(AssetLoader::RetrieveAsset(&ann, typeName + "/assets/clothes/hat"), hat);
}
