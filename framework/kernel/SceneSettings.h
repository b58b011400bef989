#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "kernel/CameraPerspective.h"
#include "kernel/MovingTurning.h"
#include "scripting/ActionListSource.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class AudioClip;
class AudioSource;
} // namespace engine

namespace Vel
{

class ActionListAsset;
class Cutscene;
class InvVar;
class ManagerPackage;
class NavigationMesh;
class PlayerStart;
class SortingMap;
class Sound;
class TintMap;

enum class Vel_NavigationMethod
{
    EngineNavigation,
    meshCollider,
    PolygonCollider,
    Custom,
    AStar2D
};
ENUM_NAMES(Vel_NavigationMethod, EngineNavigation, meshCollider, PolygonCollider, Custom, AStar2D)

/// One scene's settings, and how the scene begins. Lies on the scene's engine object.
class SceneSettings : public engine::Component
{
    REFLECT(SceneSettings, engine::Component, actionListSource, cutsceneOnStart, cutsceneOnLoad, cutsceneOnVarChange,
            actionListAssetOnStart, actionListAssetOnLoad, actionListAssetOnVarChange, defaultPlayerStart,
            navigationMethod, customNavigationClass, navMesh, sortingMap, defaultSound, tintMap, attributes,
            requiredManagerPackage, overrideVerticalReductionFactor, verticalReductionFactor,
            sharedLayerSeparationDistance, overrideCameraPerspective, cameraPerspective, movingTurning,
            defaultAudioSource)

public:
    ActionListSource actionListSource = ActionListSource::InScene;
    engine::Ref<Cutscene> cutsceneOnStart;
    engine::Ref<Cutscene> cutsceneOnLoad;      ///< after a saved game was loaded into the scene
    engine::Ref<Cutscene> cutsceneOnVarChange; ///< for designers; it does not run by itself
    engine::Ref<ActionListAsset> actionListAssetOnStart;
    engine::Ref<ActionListAsset> actionListAssetOnLoad;
    engine::Ref<ActionListAsset> actionListAssetOnVarChange; ///< for designers; it does not run by itself
    engine::Ref<PlayerStart> defaultPlayerStart;
    Vel_NavigationMethod navigationMethod = Vel_NavigationMethod::EngineNavigation;
    std::string customNavigationClass; ///< with the method Custom
    engine::Ref<NavigationMesh> navMesh;
    engine::Ref<SortingMap> sortingMap;
    engine::Ref<Sound> defaultSound; ///< plays the scene's one-off effects
    engine::Ref<TintMap> tintMap;
    std::vector<std::shared_ptr<InvVar>> attributes;
    engine::Ref<ManagerPackage> requiredManagerPackage; ///< managers in place of the project's
    bool overrideVerticalReductionFactor = false;
    float verticalReductionFactor = 0.7f;
    float sharedLayerSeparationDistance = 0.001f; ///< in depth, between characters on one sorting layer
    bool overrideCameraPerspective = false;       ///< with the two fields below, in place of the project's
    Vel::CameraPerspective cameraPerspective = Vel::CameraPerspective::TwoD;
    MovingTurning movingTurning = MovingTurning::Engine2D;
    engine::Ref<engine::AudioSource> defaultAudioSource; ///< that of the default sound, once it was used

    void OnInitGameEngine();
    /// Places the player and runs what the start of this scene, and of a new game, brings.
    engine::Routine OnStart();
    void PlayStartCutscene();
    /// The script with which the scene begins.
    void PlayStartList() { RunList(cutsceneOnStart, actionListAssetOnStart); }
    /// In place of `OnStart` after a saved game was loaded, or when the player was switched into this scene.
    void OnLoad();

    /// One that fits the scene from which the player comes, else the default.
    PlayerStart* GetPlayerStart(int playerID, bool canAcceptEmpty) const;
    InvVar* GetAttribute(int ID) const;
    float GetVerticalReductionFactor() const;
    void PlayDefaultSound(engine::AudioClip* audioClip, bool doLoop, bool avoidRestarting);
    void SetSortingMap(SortingMap* newSortingMap);
    void SetTintMap(TintMap* newTintMap);

    // What holds in the current scene, be it the scene's own choice or the project's.
    static bool IsEngine2D();
    static bool IsTopDown();
    static bool ActInScreenSpace();
    static Vel::CameraPerspective CameraPerspective();
    bool OverridesCameraPerspective() const;

private:
    void AssignPlayerStart();
    void RunList(Cutscene* cutscene, ActionListAsset* asset);
};

} // namespace Vel
