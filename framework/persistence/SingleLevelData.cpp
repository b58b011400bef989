/*
 * Tells whether two records belong to the same scene, and strips one object's records out of a
 * scene's stored state.
 */
#include "persistence/SingleLevelData.h"
#include "engine/reflect/Register.h"
#include "kernel/SceneInfo.h"

REGISTER_TYPE(Vel::SingleLevelData)

namespace Vel
{

bool SingleLevelData::DataMatchesScene(const SingleLevelData& other) const
{
    return SceneInfo::ScenesGoByName() ? sceneName == other.sceneName : sceneNumber == other.sceneNumber;
}

void SingleLevelData::RemoveDataForID(int constantID)
{
    // One object may have several script records, so all with this ID go; allSceneItemSpawnData is
    // left as it is.
    std::erase_if(allScriptData, [=](const ScriptData& record) { return record.objectID == constantID; });
    std::erase_if(allTransformData, [=](const TransformData& record) { return record.objectID == constantID; });
}

} // namespace Vel
