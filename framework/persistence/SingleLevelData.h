#pragma once
#include "engine/reflect/Reflect.h"
#include "persistence/SceneItemSpawnData.h"
#include "persistence/ScriptData.h"
#include "persistence/TransformData.h"
#include <string>
#include <vector>

namespace Vel
{

/// The stored state of one scene that was visited in the current game.
struct SingleLevelData
{
    REFLECT_VALUE(SingleLevelData, allScriptData, allTransformData, allSceneItemSpawnData, sceneNumber, sceneName,
                  navMesh, playerStart, sortingMap, tintMap, onLoadCutscene, onStartCutscene, activeLists,
                  localVariablesData, listsKnownObjects, knownObjects)

    std::vector<ScriptData> allScriptData;                 ///< one for each recorder
    std::vector<TransformData> allTransformData;           ///< one for each transform recorder
    std::vector<SceneItemSpawnData> allSceneItemSpawnData; ///< one for each scene item
    int sceneNumber = 0;                                   ///< build index
    std::string sceneName;

    // Constant IDs of what the scene's settings referred to; 0 when not recorded
    int navMesh = 0;
    int playerStart = 0;
    int sortingMap = 0;
    int tintMap = 0;
    int onLoadCutscene = 0;
    int onStartCutscene = 0;

    std::string activeLists; ///< the running action lists
    std::string localVariablesData;

    bool listsKnownObjects = false; ///< older saves don't
    std::string knownObjects;       ///< constant IDs of all that could be gone: what is new to the save is none of them

    /// By name or by number, as the settings say.
    bool DataMatchesScene(const SingleLevelData& other) const;
    void RemoveDataForID(int constantID);
};

} // namespace Vel
