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

    auto& current = engine::resources.Create<ActionListAsset>("door (Instance)");
    const std::string id = AssetLoader::GetAssetInstanceID(&current);
    EXPECT_EQ(id, "Vel.ActionListAssetdoor");

    const auto find = [&](const std::string& wanted) { return AssetLoader::RetrieveAsset(&current, wanted)->tagID; };
    EXPECT_EQ(find(id), 2);
    EXPECT_EQ(find("door"), 2);
    EXPECT_EQ(find("Vel.ActionListAssetkey"), 3);
    EXPECT_EQ(find(""), current.tagID);
    EXPECT_EQ(find("window"), current.tagID);

    ActionListAsset* none = nullptr;
    EXPECT_EQ(AssetLoader::RetrieveAsset(none, id)->tagID, 2);
    EXPECT_EQ(AssetLoader::GetAssetInstanceID(nullptr), "");
}
