/*
 * Replaces one of the settings of a scene while the game runs: its NavMesh or the holes in it, the
 * PlayerStart, a map or a cutscene. AssignParentList first finds the scene settings to write to,
 * AssignValues then resolves the references that the chosen setting needs, and Run writes the
 * result. A reference that resolves to nothing leaves the setting as it was. New objects without a
 * ConstantID are still put in place, but with a warning about saved games.
 */
#include "actions/scene/ActionNavMesh.h"
#include "characters/Char.h"
#include "characters/SortingMap.h"
#include "characters/TintMap.h"
#include "engine/reflect/Register.h"
#include "engine/shapes/PolygonCollider.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "navigation/NavigationMesh.h"
#include "navigation/PlayerStart.h"
#include "scripting/Cutscene.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionNavMesh)

namespace Vel
{

// --- Making steps ---

std::shared_ptr<ActionNavMesh> ActionNavMesh::CreateFor(SceneSetting sceneSetting)
{
    // All the makers start here. What they don't set keeps its default, so a DefaultNavMesh step
    // swaps the whole mesh unless told to change holes.
    const auto step = Action::CreateNew<ActionNavMesh>();
    step->sceneSetting = sceneSetting;
    return step;
}

std::shared_ptr<ActionNavMesh> ActionNavMesh::CreateNew_ChangeDefaultNavMesh(NavigationMesh* newNavMesh)
{
    const auto step = CreateFor(SceneSetting::DefaultNavMesh);
    step->newNavMesh = newNavMesh;
    return step;
}

std::shared_ptr<ActionNavMesh> ActionNavMesh::CreateNew_AddNavMeshHole(engine::PolygonCollider* hole)
{
    const auto step = CreateFor(SceneSetting::DefaultNavMesh);
    // The default method would swap the mesh and ignore the hole. The hole action needs no line
    // here, as it is Add by default.
    step->changeNavMeshMethod = ChangeNavMeshMethod::ChangeNumberOfHoles;
    step->hole = hole;
    return step;
}

std::shared_ptr<ActionNavMesh> ActionNavMesh::CreateNew_RemoveNavMeshHole(engine::PolygonCollider* hole)
{
    // Takes the setting, the method and the hole from the maker above, so only the action differs.
    const auto step = CreateNew_AddNavMeshHole(hole);
    step->holeAction = InvAction::Remove;
    return step;
}

std::shared_ptr<ActionNavMesh> ActionNavMesh::CreateNew_ChangeDefaultPlayerStart(PlayerStart* newPlayerStart)
{
    const auto step = CreateFor(SceneSetting::DefaultPlayerStart);
    step->playerStart = newPlayerStart;
    return step;
}

std::shared_ptr<ActionNavMesh> ActionNavMesh::CreateNew_ChangeSortingMap(SortingMap* newSortingMap)
{
    const auto step = CreateFor(SceneSetting::SortingMap);
    step->sortingMap = newSortingMap;
    return step;
}

std::shared_ptr<ActionNavMesh> ActionNavMesh::CreateNew_ChangeTintMap(TintMap* newTintMap)
{
    const auto step = CreateFor(SceneSetting::TintMap);
    step->tintMap = newTintMap;
    return step;
}

std::shared_ptr<ActionNavMesh> ActionNavMesh::CreateNew_ChangeCutsceneOnLoad(Cutscene* newCutscene)
{
    const auto step = CreateFor(SceneSetting::OnLoadCutscene);
    step->cutscene = newCutscene;
    return step;
}

std::shared_ptr<ActionNavMesh> ActionNavMesh::CreateNew_ChangeCutsceneOnStart(Cutscene* newCutscene)
{
    const auto step = CreateFor(SceneSetting::OnStartCutscene);
    step->cutscene = newCutscene;
    return step;
}

// --- Running ---

void ActionNavMesh::AssignParentList(ActionList* list)
{
    // The list may belong to a scene other than the main one, so the scene of its owner is asked
    // first. The settings from KickStarter serve only when that gives nothing and none were set
    // before.
    if (list) sceneSettings = EngineVersionHandler::GetSceneSettingsOfSceneObject(&list->Owner());
    if (!sceneSettings) sceneSettings = KickStarter::sceneSettings();
    Action::AssignParentList(list);
}

// Tells whether Run edits holes or swaps the mesh. With a navigation method other than the two
// named here, a step set to change holes is handled as a swap, which does nothing without a new
// NavMesh. It reads sceneSettings unchecked, so the caller must have made sure of them.
bool ActionNavMesh::ChangesHoles() const
{
    const Vel_NavigationMethod method = sceneSettings->navigationMethod;
    return changeNavMeshMethod == ChangeNavMeshMethod::ChangeNumberOfHoles &&
           (method == Vel_NavigationMethod::PolygonCollider || method == Vel_NavigationMethod::AStar2D);
}

void ActionNavMesh::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    switch (sceneSetting)
    {
    case SceneSetting::DefaultNavMesh:
        // The hole and the new NavMesh share one constantID and one parameterID, since Run uses
        // just one of the two. The hole to be replaced has its own pair.
        bind(runtimeHole, hole, constantID, parameterID);
        bind(runtimeReplaceHole, replaceHole, replaceConstantID, replaceParameterID);
        bind(runtimeNewNavMesh, newNavMesh, constantID, parameterID);
        break;
    case SceneSetting::DefaultPlayerStart: bind(runtimePlayerStart, playerStart, constantID, parameterID); break;
    case SceneSetting::SortingMap: bind(runtimeSortingMap, sortingMap, constantID, parameterID); break;
    case SceneSetting::TintMap: bind(runtimeTintMap, tintMap, constantID, parameterID); break;
    // Cutscenes have no runtime copy. ChangeCutscene reads the field itself.
    case SceneSetting::OnStartCutscene:
    case SceneSetting::OnLoadCutscene: break;
    }
}

float ActionNavMesh::Run()
{
    // Must come before the switch, as the code below uses the settings without a further check.
    if (!sceneSettings) return 0;

    switch (sceneSetting)
    {
    case SceneSetting::DefaultNavMesh:
        ChangesHoles() ? ChangeHoles() : ChangeNavMesh();
        // Paths under way were worked out on the old walkable area, so they are calculated anew.
        // This happens even if no mesh or hole was changed.
        for (Char* character : KickStarter::stateHandler()->Characters())
            character->RecalculateActivePathfind();
        break;
    case SceneSetting::DefaultPlayerStart:
        if (!runtimePlayerStart) break;
        sceneSettings->defaultPlayerStart = runtimePlayerStart;
        WarnWithoutNumber(*runtimePlayerStart, "new default PlayerStart");
        break;
    case SceneSetting::SortingMap:
        if (!runtimeSortingMap) break;
        sceneSettings->SetSortingMap(runtimeSortingMap);
        WarnWithoutNumber(*runtimeSortingMap, "new SortingMap");
        break;
    case SceneSetting::TintMap:
        if (!runtimeTintMap) break;
        sceneSettings->SetTintMap(runtimeTintMap);
        WarnWithoutNumber(*runtimeTintMap, "new TintMap");
        break;
    case SceneSetting::OnStartCutscene: ChangeCutscene(sceneSettings->cutsceneOnStart, "Cutscene On Start"); break;
    case SceneSetting::OnLoadCutscene: ChangeCutscene(sceneSettings->cutsceneOnLoad, "Cutscene On Load"); break;
    }
    return 0;
}

// Edits the mesh that the scene uses now, so a mesh swapped in by an earlier step is the one that
// gets the hole.
void ActionNavMesh::ChangeHoles() const
{
    NavigationMesh* navMesh = sceneSettings->navMesh;
    if (!runtimeHole || !navMesh) return;

    // Add uses only this line and Remove only its other branch. Replace uses this line and the one
    // after, so the new hole is in before the old one goes.
    if (holeAction != InvAction::Remove) navMesh->AddHole(runtimeHole);
    else navMesh->RemoveHole(runtimeHole);
    if (holeAction == InvAction::Replace) navMesh->RemoveHole(runtimeReplaceHole);
}

void ActionNavMesh::ChangeNavMesh() const
{
    if (!runtimeNewNavMesh) return;

    // The old mesh goes off before the new one comes on. If both are the same mesh, the last call
    // is still TurnOn; the other order would leave it off.
    if (sceneSettings->navMesh) sceneSettings->navMesh->TurnOff();
    runtimeNewNavMesh->TurnOn();
    sceneSettings->navMesh = runtimeNewNavMesh;
    WarnWithoutNumber(*runtimeNewNavMesh, "new NavMesh");
}

// The setting is a reference to a field of the scene settings, so the assignment changes the scene
// although this method is const. One body thereby serves both cutscenes.
void ActionNavMesh::ChangeCutscene(engine::Ref<Cutscene>& setting, const std::string& label) const
{
    if (!cutscene) return;

    setting = cutscene;
    // The ConstantID only matters where cutscenes aren't taken from asset files. With asset files
    // the field is written all the same, and the other warning is logged instead.
    if (sceneSettings->actionListSource != ActionListSource::AssetFile) return WarnWithoutNumber(*cutscene, label);
    LogWarning("Warning: As the Scene Manager relies on asset files for its cutscenes, changes made with the 'Scene: "
               "Change setting' Action will not be felt.");
}

// Only warns. The callers have already made the change, and it stays.
void ActionNavMesh::WarnWithoutNumber(const engine::Component& component, const std::string& label)
{
    if (component.GetComponent<ConstantID>()) return;
    LogWarning("Warning: Changing to " + label + " with no ConstantID - change will not be recognised by saved games.");
}

} // namespace Vel
