#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "kernel/ConstantIDManager.h"
#include "kernel/GameState.h"
#include "kernel/Registry.h"
#include <vector>

namespace Vel
{

class Ambience;
class ArrowPrompt;
class BackgroundCamera;
class BackgroundImage;
class Char;
class ConstantID;
class Container;
class DragBase;
class FollowSortingMap;
class Highlight;
class Hotspot;
class KickStarter;
class Music;
class NavMeshBase;
class Parallax2D;
class SettingsManager;
class SortingMap;
class Sound;
class SubScene;
class Vel_Trigger;
class _Camera;
struct MainData;

/// Drives the framework frame by frame: its services, and the scene objects that have registered here. It also knows
/// what state the game is in, and which parts of the framework are switched off. Kept across scene loads.
class StateHandler : public engine::Component
{
    REFLECT(StateHandler, engine::Component)

public:
    /// After everything else that moves in a frame, the camera and the announcements follow.
    static constexpr int callbackOrder = 1000;

    /// Starts the services that are kept across scene loads.
    void Initialise(bool rebuildMenus = true);
    /// What every game begins with, a new one and a loaded one: as designed, whatever has run before. The rest of a
    /// session is in the services' own records, which `Initialise` makes anew and a saved game replaces.
    void BeginSession();
    void RegisterInitialConstantIDs();
    void OnInitialiseScene();
    /// What a new game begins with. True when its first script runs; false also when all this was done before.
    bool PlayGlobalOnStart();
    /// Until its first scene has begun.
    bool IsNewGame() const { return !runAtLeastOnce; }
    /// The next scene start begins a new game.
    void CanGlobalOnStart() { runAtLeastOnce = false; }

    // --- The state of the game, worked out anew each time ---

    GameState gameState() const;
    /// The player can act, be it during a conversation.
    bool IsInGameplay() const;
    bool IsPaused() const;
    bool IsInCutscene() const;
    /// A conversation waits, and the settings allow nothing else beside it.
    bool IsOnlyTalking() const;

    bool EnforceCutsceneMode() const { return inScriptedCutscene; }
    void SetEnforceCutsceneMode(bool value) { inScriptedCutscene = value; }
    bool EnforcePauseMode() const { return inScriptedPause; }
    void SetEnforcePauseMode(bool value) { inScriptedPause = value; }

    // --- Switches ---

    /// All of the framework. `KickStarter::TurnOnVel` also tells others.
    void SetVelState(bool state) { isVelDisabled = !state; }
    bool IsVelEnabled() const { return !isVelDisabled; }
    /// False between two scenes, too.
    bool CanRun() const { return !isVelDisabled && activeKickStarter; }

    void SetCursorSystem(bool state) { switches.cursorIsOff = !state; }
    void SetInputSystem(bool state) { switches.inputIsOff = !state; }
    void SetInteractionSystem(bool state);
    void SetDraggableSystem(bool state);
    void SetMenuSystem(bool state) { switches.menuIsOff = !state; }
    void SetMovementSystem(bool state) { switches.movementIsOff = !state; }
    void SetCameraSystem(bool state) { switches.cameraIsOff = !state; }
    void SetTriggerSystem(bool state) { switches.triggerIsOff = !state; }
    void SetPlayerSystem(bool state) { switches.playerIsOff = !state; }

    bool CursorSystemIsEnabled() const { return !switches.cursorIsOff; }
    bool InputSystemIsEnabled() const { return !switches.inputIsOff; }
    bool CanReceiveInput() const { return !switches.inputIsOff; }
    bool InteractionSystemIsEnabled() const { return !switches.interactionIsOff; }
    bool CanInteract() const { return !switches.interactionIsOff; }
    bool DraggableSystemIsEnabled() const { return !switches.draggablesIsOff; }
    bool CanInteractWithDraggables() const { return !switches.draggablesIsOff; }
    bool MenuSystemIsEnabled() const { return !switches.menuIsOff; }
    bool MovementSystemIsEnabled() const { return !switches.movementIsOff; }
    bool MovementIsOff() const { return switches.movementIsOff; }
    bool CameraSystemIsEnabled() const { return !switches.cameraIsOff; }
    bool AreCamerasDisabled() const { return switches.cameraIsOff; }
    bool TriggerSystemIsEnabled() const { return !switches.triggerIsOff; }
    bool AreTriggersDisabled() const { return switches.triggerIsOff; }
    bool PlayerSystemIsEnabled() const { return !switches.playerIsOff; }

    /// Whether it goes on with what it does: it exists, is active, and no script has turned off what drives it. A pause
    /// of the game makes no difference.
    bool Drives(const engine::Component* component) const;

    // --- Registries: objects come when enabled, again when started, and go when disabled ---

    void Register(ArrowPrompt* object);
    void Register(DragBase* object);
    void Register(Parallax2D* object);
    void Register(Hotspot* object);
    void Register(Highlight* object);
    void Register(Vel_Trigger* object);
    void Register(_Camera* object);
    void Register(Sound* object);
    void Register(Char* object);
    void Register(FollowSortingMap* object);
    void Register(NavMeshBase* object);
    void Register(SortingMap* object);
    void Register(BackgroundCamera* object);
    void Register(BackgroundImage* object);
    void Register(Container* object);
    void Register(ConstantID* object);
    /// The scene's locator. Without one, no frame work is done.
    void Register(KickStarter* object) { activeKickStarter = object; }

    void Unregister(const ArrowPrompt* object) { arrowPrompts.Remove(object); }
    void Unregister(const DragBase* object) { dragBases.Remove(object); }
    void Unregister(const Parallax2D* object) { parallax2Ds.Remove(object); }
    void Unregister(Hotspot* object);
    void Unregister(const Highlight* object) { highlights.Remove(object); }
    void Unregister(const Vel_Trigger* object) { triggers.Remove(object); }
    void Unregister(const _Camera* object) { cameras.Remove(object); }
    void Unregister(const Sound* object) { sounds.Remove(object); }
    void Unregister(const Char* object) { characters.Remove(object); }
    void Unregister(const FollowSortingMap* object) { followSortingMaps.Remove(object); }
    void Unregister(const NavMeshBase* object) { navMeshBases.Remove(object); }
    void Unregister(const SortingMap* object) { sortingMaps.Remove(object); }
    void Unregister(const BackgroundCamera* object) { backgroundCameras.Remove(object); }
    void Unregister(const BackgroundImage* object) { backgroundImages.Remove(object); }
    void Unregister(const Container* object) { containers.Remove(object); }
    void Unregister(ConstantID* object);
    void Unregister(const KickStarter* object);

    const Registry<Char>& Characters() const { return characters; }
    const Registry<Sound>& Sounds() const { return sounds; }
    const Registry<Hotspot>& Hotspots() const { return hotspots; }
    const Registry<FollowSortingMap>& FollowSortingMaps() const { return followSortingMaps; }
    const Registry<SortingMap>& SortingMaps() const { return sortingMaps; }
    const Registry<BackgroundCamera>& BackgroundCameras() const { return backgroundCameras; }
    const Registry<BackgroundImage>& BackgroundImages() const { return backgroundImages; }
    const Registry<Container>& Containers() const { return containers; }
    const Registry<_Camera>& Cameras() const { return cameras; }
    std::vector<ConstantID*> ConstantIDs() const { return constantIDManager.ConstantIDs(); }
    const Vel::ConstantIDManager& ConstantIDManager() const { return constantIDManager; }

    /// Characters walk on the areas, not against them.
    void IgnoreNavMeshCollisions();
    /// After the player has changed a volume.
    void UpdateAllMaxVolumes();

    // --- Sound ---

    Music* GetMusicEngine();
    Ambience* GetAmbienceEngine();

    // --- Saving: all switches but those of draggables and of the whole framework ---

    void SaveMainData(MainData& mainData) const;
    void LoadMainData(const MainData& mainData);

    bool ApplicationIsInFocus() const { return applicationIsInFocus; }
    bool ApplicationIsPaused() const { return applicationIsPaused; }

protected:
    void OnEnabled() override;
    void OnFrame() override;
    void OnLateFrame() override;
    void OnPhysicsStep() override;
    void OnGui() override;
    void OnApplicationFocus(bool hasFocus) override { applicationIsInFocus = hasFocus; }
    void OnApplicationPause(bool isPaused) override { applicationIsPaused = isPaused; }

private:
    engine::Ref<Music> music;
    engine::Ref<Ambience> ambience;
    bool inScriptedCutscene = false;
    bool inScriptedPause = false;
    GameState previousUpdateState = GameState::Normal; ///< announced last

    /// What scripts have turned off.
    struct Switches
    {
        bool cursorIsOff = false;
        bool inputIsOff = false;
        bool interactionIsOff = false;
        bool draggablesIsOff = false;
        bool menuIsOff = false;
        bool movementIsOff = false;
        bool cameraIsOff = false;
        bool triggerIsOff = false;
        bool playerIsOff = false;
    };

    bool isVelDisabled = false;
    Switches switches;

    bool applicationIsInFocus = true;
    bool applicationIsPaused = false;
    bool runAtLeastOnce = false; ///< the game's own start has run

    engine::Ref<KickStarter> activeKickStarter;
    Registry<ArrowPrompt> arrowPrompts;
    Registry<DragBase> dragBases;
    Registry<Parallax2D> parallax2Ds;
    Registry<Hotspot> hotspots;
    Registry<Highlight> highlights;
    Registry<Vel_Trigger> triggers;
    Registry<_Camera> cameras;
    Registry<Sound> sounds;
    Registry<Char> characters;
    Registry<FollowSortingMap> followSortingMaps;
    Registry<NavMeshBase> navMeshBases;
    Registry<SortingMap> sortingMaps;
    Registry<BackgroundCamera> backgroundCameras;
    Registry<BackgroundImage> backgroundImages;
    Registry<Container> containers;
    Vel::ConstantIDManager constantIDManager;

    void AnnounceGameState();
    void OnEnterGameState(GameState newState);
    void OnAddSubScene(SubScene* subScene);
    engine::Routine PauseNextFrame();

    bool IsInLoadingScene() const;
    bool IsUpdated(const Char& character) const;
    void UpdateInput();
    void UpdateHotspots(const SettingsManager& settings);
    void UpdateInteraction(const SettingsManager& settings);
    void DrawInScene(const SettingsManager& settings);
    void DrawCursor();
    void DrawCamera(bool withFade);
};

} // namespace Vel
