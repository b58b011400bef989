/*
 * Declares the step that changes a scene setting, with the choices that steer it and the
 * references it may put in place. The setting picks which reference counts, and for the NavMesh
 * the method and the hole action narrow it further. Each reference except the cutscene has a
 * runtime twin, which is filled from its field, its ID or its parameter before the step runs.
 */
#pragma once
#include "actions/InvAction.h"
#include "scripting/Action.h"

namespace engine
{
class PolygonCollider;
}

namespace Vel
{

class Cutscene;
class NavigationMesh;
class PlayerStart;
class SceneSettings;
class SortingMap;
class TintMap;

/// Which of a scene's settings is changed.
enum class SceneSetting
{
    // The only setting for which the method and the hole action matter.
    DefaultNavMesh,
    DefaultPlayerStart,
    SortingMap,
    OnStartCutscene,
    OnLoadCutscene,
    TintMap
};
ENUM_NAMES(SceneSetting, DefaultNavMesh, DefaultPlayerStart, SortingMap, OnStartCutscene, OnLoadCutscene, TintMap)

enum class ChangeNavMeshMethod
{
    ChangeNavMesh,
    ChangeNumberOfHoles
};
ENUM_NAMES(ChangeNavMeshMethod, ChangeNavMesh, ChangeNumberOfHoles)

/// Changes where characters can walk, and with what else a scene begins.
class ActionNavMesh : public Action
{
    REFLECT(ActionNavMesh, Action, sceneSetting, changeNavMeshMethod, holeAction, newNavMesh, hole, replaceHole,
            playerStart, sortingMap, tintMap, cutscene, parameterID, constantID, replaceParameterID, replaceConstantID,
            sceneSettings)
    STEP(Scene, "Change setting",
         "Changes any of the following scene parameters: NavMesh, Default PlayerStart, Sorting Map, Tint Map, Cutscene "
         "On Load, and Cutscene On Start. When the NavMesh is a Polygon Collider, this Action can also be used to add "
         "or remove holes from it.")

public:
    SceneSetting sceneSetting = SceneSetting::DefaultNavMesh;
    ChangeNavMeshMethod changeNavMeshMethod = ChangeNavMeshMethod::ChangeNavMesh;
    // Read only when holes are changed. Replace needs both hole and replaceHole, while the other
    // actions need just the first.
    InvAction holeAction = InvAction::Add;

    // The one that the setting asks for counts.
    engine::Ref<NavigationMesh> newNavMesh;
    // The hole that is added, or with Remove the one that is taken out.
    engine::Ref<engine::PolygonCollider> hole;
    engine::Ref<engine::PolygonCollider> replaceHole; ///< gives way to the other
    engine::Ref<PlayerStart> playerStart;
    engine::Ref<SortingMap> sortingMap;
    engine::Ref<TintMap> tintMap;
    // Serves both cutscene settings, and is used as it stands, with no parameter or ID to replace
    // it.
    engine::Ref<Cutscene> cutscene;
    // This parameter and the constantID belong to whichever reference the setting uses, so one
    // pair does for the NavMesh, the hole, the PlayerStart and both maps.
    int parameterID = -1;
    int constantID = 0;
    // Belongs to replaceHole alone, because a Replace has to find two holes at once.
    int replaceParameterID = -1;
    int replaceConstantID = 0;
    engine::Ref<SceneSettings> sceneSettings; ///< those of the list's scene

    static std::shared_ptr<ActionNavMesh> CreateNew_ChangeDefaultNavMesh(NavigationMesh* newNavMesh);
    static std::shared_ptr<ActionNavMesh> CreateNew_AddNavMeshHole(engine::PolygonCollider* hole);
    static std::shared_ptr<ActionNavMesh> CreateNew_RemoveNavMeshHole(engine::PolygonCollider* hole);
    static std::shared_ptr<ActionNavMesh> CreateNew_ChangeDefaultPlayerStart(PlayerStart* newPlayerStart);
    static std::shared_ptr<ActionNavMesh> CreateNew_ChangeSortingMap(SortingMap* newSortingMap);
    static std::shared_ptr<ActionNavMesh> CreateNew_ChangeTintMap(TintMap* newTintMap);
    static std::shared_ptr<ActionNavMesh> CreateNew_ChangeCutsceneOnLoad(Cutscene* newCutscene);
    static std::shared_ptr<ActionNavMesh> CreateNew_ChangeCutsceneOnStart(Cutscene* newCutscene);

    // Fills sceneSettings, so it has to come before Run, which does nothing without them.
    void AssignParentList(ActionList* list) override;
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // AssignValues fills these and Run reads them, so that the fields above keep what was set up
    // in the step. Only those of the chosen setting are filled; the others must not be relied on.
    engine::Ref<NavigationMesh> runtimeNewNavMesh;
    engine::Ref<engine::PolygonCollider> runtimeHole;
    engine::Ref<engine::PolygonCollider> runtimeReplaceHole;
    engine::Ref<PlayerStart> runtimePlayerStart;
    engine::Ref<SortingMap> runtimeSortingMap;
    engine::Ref<TintMap> runtimeTintMap;

    static std::shared_ptr<ActionNavMesh> CreateFor(SceneSetting sceneSetting);
    // Call it only when sceneSettings is set.
    bool ChangesHoles() const;
    void ChangeHoles() const;
    void ChangeNavMesh() const;
    void ChangeCutscene(engine::Ref<Cutscene>& setting, const std::string& label) const;
    /// Saves know the new one by its number.
    static void WarnWithoutNumber(const engine::Component& component, const std::string& label);
};

} // namespace Vel
