/*
 * Holds the project-wide choices as public fields with defaults, plus queries that combine them.
 * Where input method, interaction method and inventory options affect each other, the query gives
 * the answer in force and the field just the designer's wish. A scene can replace some values
 * through SceneSettings, namely the perspective, the turning and the vertical reduction.
 * ChangeMovement overwrites movementMethod and keeps the designed one aside until
 * ReturnToDesignedMovement, while AspectRatioEnforcement and SavePrefix may write to their fields
 * on being asked.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/resources/Asset.h"
#include "kernel/CameraPerspective.h"
#include "kernel/ChooseSceneBy.h"
#include "kernel/InputMethod.h"
#include "kernel/MovementMethod.h"
#include "kernel/MovingTurning.h"
#include "kernel/SettingsChoices.h"
#include "persistence/SaveLabels.h"
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
class MixerGroup;
class Scene;
class Texture;
class Transform;
} // namespace engine

namespace Vel
{

class ActionListAsset;
class ActiveInput;
class Ambience;
class CursorIconBase;
class EventBase;
class InvVar;
class Music;
class MusicStorage;
class Player;
class PlayerTemplate;
class Surface;

/// How the whole game behaves, as its designers chose. Where several settings make one rule, ask the query below
/// rather than combine the fields.
class SettingsManager : public engine::Asset
{
    // The names are those of the fields below, odd spellings such as allowDefaultinteractions and
    // musicAttentuationParameter included, so a rename has to touch both places. The session's
    // designedMovement is left out.
    REFLECT(SettingsManager, engine::Asset, saveFileName, saveTimeDisplay, customSaveFormat, takeSaveScreenshots,
            screenshotRenderTexture, saveScreenshots, screenshotResolutionFactor, useProfiles, maxSaves,
            orderSavesByUpdateTime, reloadSceneWhenLoading, saveWithThreading, saveCompression,
            saveAssetReferencesWithAddressables, saveLabels, referenceScenesInSave, useInvariantCulture,
            sceneAttributes, actionListOnStart, blackOutWhenSkipping, events, savePlayerReferencesWithAddressables,
            playerSwitching, legacyPlayer, playerTemplate, players, movementMethod, inputMethod,
            simulatedCursorMoveSpeed, interactionMethod, selectInteractions, autoHideInteractionIcons,
            cancelInteractions, seeInteractions, closeInteractionMenuIfTapHotspot, stopPlayerOnClickHotspot,
            cycleInventoryCursors, scaleCursorSpeedWithScreen, autoCycleWhenInteract,
            showHoverInteractionInHotspotLabel, allowDefaultinteractions, alwaysCloseInteractionMenus,
            whenReselectHotspot, lockCursorOnStart, hideLockedCursor, disableFreeAimWhenDragging,
            disableFreeAimWhenDraggingPickUp, runConversationsWithKeys, clickUpInteractions, clickUpHotspots,
            defaultMouseClicks, allowGameplayDuringConversations, walkToHotspotMarkers, dragThreshold,
            maxInventorySlots, shareInventory, inventoryDragDrop, allowInventoryInteractionsDuringConversations,
            inventoryDropLook, inventoryDropLookNoDrag, inventoryInteractions, inventoryDisableLeft,
            allowDefaultInventoryInteractions, inventoryDisableUnhandled, inventoryDisableDefined,
            inventoryInteractionsHaltPlayer, activeWhenHover, inventoryActiveEffect, inventoryPulseSpeed,
            activeWhenUnhandled, canReorderItems, selectInventoryDisplay, rightClickInventory,
            reverseInventoryCombinations, canMoveWhenActive, selectInvWithUnhandled, selectInvWithIconID,
            giveInvWithUnhandled, giveInvWithIconID, autoDisableUnhandledHotspots, clickTemplate,
            showClickTemplateWithStraightToCursorHeld, clickMarkerPosition, walkableClickRange, navMeshSearchDirection,
            ignoreOffScreenNavMesh, doubleClickMovement, magnitudeAffectsDirect, directTurnMode,
            stopTurningWhenReleaseInput, disableMovementWhenInterationMenusAreOpen, directMovementType,
            limitDirectMovement, cameraLockSnapAngleThreshold, directMovementPerspective, destinationAccuracy,
            experimentalAccuracy, engineUIClicksAlwaysBlocks, pathfindUpdateFrequency, verticalReductionFactor,
            rotationsAffectedByVerticalReduction, alwaysPathfindInSpriteDirection, singleTapStraight,
            singleTapStraightPathfind, clickHoldSeparationStraight, useFPCamDuringConversations,
            onlyInteractWhenCursorUnlocked, freeAimSmoothSpeed, firstPersonMovementSmoothing, assumeInputsDefined,
            activeInputs, surfaces, freeAimTouchSpeed, dragWalkThreshold, dragRunThreshold, drawDragLine, dragLineWidth,
            dragLineColor, offsetTouchCursor, touchScreenHotspotInput, firstPersonTouchScreen, directTouchScreen,
            touchUpWhenPaused, touchUpInteractScene, forceAspectRatio, aspectRatioEnforcement, wantedAspectRatio,
            maxAspectRatio, renderBorderCamera, landscapeModeOnly, cameraPerspective, cacheCameraMain,
            linearColorTextures, cameraPerspective_int, relyOnSafeArea, movingTurning, hotspotDetection,
            closeInteractionMenusIfPlayerLeavesVicinity, placeDistantHotspotsOnSeparateLayer,
            cursorMustBeOverNearestHotspot, hotspotsInVicinity, highlightAllHotspotsInVicinity, hotspotIconDisplay,
            hotspotIcon, hotspotIconTexture, hotspotIconGraphic, highlightMaterialPropertyOverride, hotspotIconSize,
            playerFacesHotspots, onlyFaceHotspotOnSelect, scaleHighlightWithMouseProximity, highlightProximityFactor,
            occludeIcons, hideIconUnderInteractionMenu, hotspotDrawing, hideUnhandledHotspots,
            selectLowestOverlappingHotspot, navMeshRaycastLength, hotspotRaycastLength, moveableRaycastLength,
            hotspotLayer, distantHotspotLayer, navMeshLayer, backgroundImageLayer, deactivatedLayer, useLoadingScreen,
            manualSceneActivation, loadingSceneIs, loadScenesFromAddressable, loadingSceneName, loadingScene,
            useAsyncLoading, loadingDelay, blackOutWhenInitialising, spawnPersistentEngineTemplate,
            autoCallUnloadUnusedAssets, playMusicWhilePaused, playAmbienceWhilePaused, musicStorages, ambienceStorages,
            loadAmbienceFadeTime, crossfadeAmbienceWhenLoading, restartAmbienceTrackWhenLoading, loadMusicFadeTime,
            crossfadeMusicWhenLoading, restartMusicTrackWhenLoading, autoEndOtherMusicWhenPlayed, musicTemplateOverride,
            ambienceTemplateOverride, volumeControl, musicMixerGroup, sfxMixerGroup, speechMixerGroup,
            musicAttentuationParameter, sfxAttentuationParameter, speechAttentuationParameter, defaultLanguage,
            defaultVoiceLanguage, defaultShowSubtitles, defaultSfxVolume, defaultMusicVolume, defaultSpeechVolume,
            showDebugLogs, printActionCommentsInConsole, actionCommentLogging, showActiveActionLists)

public:
    // Saving
    std::string saveFileName; ///< what the names of save files begin with; see `SavePrefix`
    SaveTimeDisplay saveTimeDisplay = SaveTimeDisplay::DateOnly;
    std::string customSaveFormat = "MMMM dd, yyyy"; ///< of the date and time, with CustomFormat
    bool takeSaveScreenshots = false;
    engine::Ref<engine::Texture> screenshotRenderTexture;
    SaveScreenshots saveScreenshots = SaveScreenshots::Never;
    float screenshotResolutionFactor = 1;
    bool useProfiles = false;
    int maxSaves = 5;
    bool orderSavesByUpdateTime = false;
    bool reloadSceneWhenLoading = false;
    bool saveWithThreading = false;
    bool saveCompression = false;
    bool saveAssetReferencesWithAddressables = false;
    SaveLabels saveLabels;
    // Not linked to loadingSceneIs, which makes the same kind of choice for the loading scene.
    ChooseSceneBy referenceScenesInSave = ChooseSceneBy::Number;
    bool useInvariantCulture = true; ///< numbers and dates ignore the country of the device

    // Start-up, skipping and project events
    std::vector<std::shared_ptr<InvVar>> sceneAttributes;
    engine::Ref<ActionListAsset> actionListOnStart; ///< runs once per game, when its first scene starts
    bool blackOutWhenSkipping = false;
    std::vector<std::shared_ptr<EventBase>> events;

    // Players
    bool savePlayerReferencesWithAddressables = false;
    PlayerSwitching playerSwitching = PlayerSwitching::DoNotAllow;
    engine::Ref<Player> legacyPlayer;                    ///< of older data; see `PlayerTemplate`
    std::shared_ptr<Vel::PlayerTemplate> playerTemplate; ///< the only player, unless they can be switched
    std::vector<std::shared_ptr<Vel::PlayerTemplate>> players;

    // Interface and interaction
    MovementMethod movementMethod = MovementMethod::PointAndClick;
    // The queries here only tell TouchScreen from the rest. On a touch screen they may answer
    // otherwise than the fields say, while the fields keep the designer's choice.
    InputMethod inputMethod = InputMethod::MouseAndKeyboard;
    float simulatedCursorMoveSpeed = 4;
    Vel_InteractionMethod interactionMethod = Vel_InteractionMethod::ContextSensitive;
    // Counts only with ChooseHotspotThenInteraction, and on a touch screen just for
    // IsSetToGoThroughCursors(). Ask SelectInteractionMethod() for the mode in force.
    SelectInteractions selectInteractions = SelectInteractions::ClickingMenu;
    bool autoHideInteractionIcons = true;
    // Direct touch can close the menu by a click beside it whichever value is chosen; see
    // CanClickOffInteractionMenu().
    CancelInteractions cancelInteractions = CancelInteractions::CursorLeavesMenuOrHotspot;
    // The enum is qualified because the query SeeInteractions() bears its name and hides it inside
    // the class; the same goes for the other enums written with Vel:: here.
    Vel::SeeInteractions seeInteractions = Vel::SeeInteractions::ClickOnHotspot;
    bool closeInteractionMenuIfTapHotspot = true;
    bool stopPlayerOnClickHotspot = false;
    // Puts inventory items among the cursors that the player goes through. With
    // ChooseInteractionThenHotspot it rules out dragging items; with the cycling cursor of
    // ChooseHotspotThenInteraction it rules out selecting them at all.
    bool cycleInventoryCursors = true;
    bool scaleCursorSpeedWithScreen = true;
    bool autoCycleWhenInteract = false;
    // Without effect unless the verb is chosen first; see the query of the same name.
    bool showHoverInteractionInHotspotLabel = false;
    bool allowDefaultinteractions = false;
    bool alwaysCloseInteractionMenus = true;
    WhenReselectHotspot whenReselectHotspot = WhenReselectHotspot::RestoreHotspotIcon;
    bool lockCursorOnStart = false;
    bool hideLockedCursor = false;
    bool disableFreeAimWhenDragging = false;
    bool disableFreeAimWhenDraggingPickUp = false;
    bool runConversationsWithKeys = false;
    // ReleaseClickInteractions() decides whether this counts. Off a touch screen it also wants
    // ChooseHotspotThenInteraction with ClickingMenu.
    bool clickUpInteractions = false;
    bool clickUpHotspots = false;
    bool defaultMouseClicks = true;
    bool allowGameplayDuringConversations = false;
    bool walkToHotspotMarkers = true;
    float dragThreshold = 0;

    // Inventory
    int maxInventorySlots = 0;
    // Without player switching this has no effect on PlayersHaveOwnItems(), which is false then
    // anyway.
    bool shareInventory = false;
    // The wish alone. InventoryDragDrop() refuses it where items can't be selected, and in several
    // of the cycling modes.
    bool inventoryDragDrop = false;
    bool allowInventoryInteractionsDuringConversations = false;
    bool inventoryDropLook = false;
    bool inventoryDropLookNoDrag = false;
    // With ContextSensitive the query of this name answers Single, though the field may say
    // Multiple.
    Vel::InventoryInteractions inventoryInteractions = Vel::InventoryInteractions::Single;
    bool inventoryDisableLeft = true;
    bool allowDefaultInventoryInteractions = false;
    bool inventoryDisableUnhandled = true;
    bool inventoryDisableDefined = true;
    bool inventoryInteractionsHaltPlayer = false;
    bool activeWhenHover = false;
    InventoryActiveEffect inventoryActiveEffect = InventoryActiveEffect::Simple;
    float inventoryPulseSpeed = 1;
    bool activeWhenUnhandled = true;
    bool canReorderItems = false;
    SelectInventoryDisplay selectInventoryDisplay = SelectInventoryDisplay::NoChange;
    // Passed over while inventoryDragDrop is on or items can't be selected, and in some cases with
    // Multiple; ask RightClickInventory().
    Vel::RightClickInventory rightClickInventory = Vel::RightClickInventory::DeselectsItem;
    bool reverseInventoryCombinations = false;
    bool canMoveWhenActive = true;
    bool selectInvWithUnhandled = false;
    int selectInvWithIconID = 0;
    bool giveInvWithUnhandled = false;
    int giveInvWithIconID = 0;
    // Counts only where items can be selected; see the query.
    bool autoDisableUnhandledHotspots = false;

    // Movement and pathfinding
    engine::Ref<engine::Transform> clickTemplate;
    bool showClickTemplateWithStraightToCursorHeld = false;
    ClickMarkerPosition clickMarkerPosition = ClickMarkerPosition::ColliderContactPoint;
    float walkableClickRange = 1;
    NavMeshSearchDirection navMeshSearchDirection = NavMeshSearchDirection::RadiallyOutwardsFromCursor;
    bool ignoreOffScreenNavMesh = true;
    DoubleClickMovement doubleClickMovement = DoubleClickMovement::MakesPlayerRun;
    bool magnitudeAffectsDirect = false;
    DirectTurnMode directTurnMode = DirectTurnMode::TurningCircle;
    bool stopTurningWhenReleaseInput = false;
    bool disableMovementWhenInterationMenusAreOpen = false;
    DirectMovementType directMovementType = DirectMovementType::RelativeToCamera;
    LimitDirectMovement limitDirectMovement = LimitDirectMovement::NoLimit;
    float cameraLockSnapAngleThreshold = 5;
    bool directMovementPerspective = false;
    // GetDestinationThreshold takes this off a full unit: 1 leaves no margin beyond the caller's
    // offset, 0 leaves one whole unit.
    float destinationAccuracy = 0.8f; ///< 0 to 1
    bool experimentalAccuracy = false;
    bool engineUIClicksAlwaysBlocks = false;
    float pathfindUpdateFrequency = 0; ///< seconds between two searches on the way; 0 searches only once
    // A scene with overrideVerticalReductionFactor goes by its own factor, which starts at 0.7 as
    // well.
    float verticalReductionFactor = 0.7f;
    bool rotationsAffectedByVerticalReduction = true;
    bool alwaysPathfindInSpriteDirection = false;
    bool singleTapStraight = false;
    bool singleTapStraightPathfind = false;
    float clickHoldSeparationStraight = 0.3f; ///< seconds
    bool useFPCamDuringConversations = true;
    bool onlyInteractWhenCursorUnlocked = false;
    float freeAimSmoothSpeed = 50;
    bool firstPersonMovementSmoothing = true;

    // Inputs and footsteps
    bool assumeInputsDefined = false;
    // Found by ID rather than by position, so the order can change but an ID in use should stay.
    std::vector<std::shared_ptr<ActiveInput>> activeInputs;
    std::vector<std::shared_ptr<Surface>> surfaces;

    // Touch screen and dragging
    float freeAimTouchSpeed = 0.01f;
    float dragWalkThreshold = 5;
    float dragRunThreshold = 20;
    bool drawDragLine = false;
    float dragLineWidth = 3;
    engine::Color dragLineColor = engine::Color::White;
    // When on, the finger moves a cursor that lies apart from it, except in first person, where
    // touch stays direct. CanUseCursor() and CanDragCursor() then both hold on a touch screen.
    bool offsetTouchCursor = false;
    TouchScreenHotspotInput touchScreenHotspotInput = TouchScreenHotspotInput::TouchTwice;
    // Counts only with FirstPerson on a touch screen, through the three IsFirstPersonDrag queries.
    FirstPersonTouchScreen firstPersonTouchScreen = FirstPersonTouchScreen::OneTouchToMoveAndTurn;
    DirectTouchScreen directTouchScreen = DirectTouchScreen::DragBased;
    bool touchUpWhenPaused = false;
    bool touchUpInteractScene = false;

    // Screen and camera
    bool forceAspectRatio = false; ///< of older data; see `AspectRatio`
    // Read it through AspectRatioEnforcement(), since data that still has forceAspectRatio set is
    // carried over to Fixed only there.
    Vel::AspectRatioEnforcement aspectRatioEnforcement = Vel::AspectRatioEnforcement::NoneEnforced;
    float wantedAspectRatio = 1.5f;
    // Has no part in AspectRatio(), which gives wantedAspectRatio as its one ratio.
    float maxAspectRatio = 2.39f;
    bool renderBorderCamera = true;
    bool landscapeModeOnly = true;
    // A scene's own perspective starts as TwoD where this one starts as ThreeD, so a scene that
    // sets overrideCameraPerspective and nothing else asks for TwoD.
    CameraPerspective cameraPerspective = CameraPerspective::ThreeD;
    bool cacheCameraMain = false;
    bool linearColorTextures = false;
    int cameraPerspective_int = 0;
    bool relyOnSafeArea = true;
    // One scene switch, overrideCameraPerspective, replaces this and cameraPerspective together.
    MovingTurning movingTurning = MovingTurning::Engine2D;

    // Hotspots
    HotspotDetection hotspotDetection = HotspotDetection::MouseOver;
    bool closeInteractionMenusIfPlayerLeavesVicinity = false;
    bool placeDistantHotspotsOnSeparateLayer = true;
    bool cursorMustBeOverNearestHotspot = false;
    HotspotsInVicinity hotspotsInVicinity = HotspotsInVicinity::NearestOnly;
    bool highlightAllHotspotsInVicinity = true;
    HotspotIconDisplay hotspotIconDisplay = HotspotIconDisplay::Never;
    HotspotIcon hotspotIcon = HotspotIcon::Texture;
    engine::Ref<engine::Texture> hotspotIconTexture;
    // Set by the constructor, hence not null in fresh settings.
    std::shared_ptr<CursorIconBase> hotspotIconGraphic;
    std::string highlightMaterialPropertyOverride;
    float hotspotIconSize = 0.04f;
    bool playerFacesHotspots = false;
    bool onlyFaceHotspotOnSelect = false;
    bool scaleHighlightWithMouseProximity = false;
    float highlightProximityFactor = 4;
    bool occludeIcons = false;
    bool hideIconUnderInteractionMenu = false;
    ScreenWorld hotspotDrawing = ScreenWorld::ScreenSpace;
    bool hideUnhandledHotspots = false;
    bool selectLowestOverlappingHotspot = false;
    float navMeshRaycastLength = 100;
    float hotspotRaycastLength = 100;
    float moveableRaycastLength = 30;

    // Layers, by name
    std::string hotspotLayer = "Default";
    std::string distantHotspotLayer = "DistantHotspot";
    std::string navMeshLayer = "NavMesh";
    std::string backgroundImageLayer = "BackgroundImage";
    std::string deactivatedLayer = "Ignore Raycast";

    // Scene loading
    bool useLoadingScreen = false;
    bool manualSceneActivation = false;
    // Tells IsLoadingScene which of loadingScene and loadingSceneName to compare; the other is
    // ignored. Neither counts while useLoadingScreen is off.
    ChooseSceneBy loadingSceneIs = ChooseSceneBy::Number;
    bool loadScenesFromAddressable = false;
    std::string loadingSceneName;
    // A build index, compared with GetBuildIndex(); the default 0 is an index like another, not a
    // sign for none.
    int loadingScene = 0;
    bool useAsyncLoading = false;
    float loadingDelay = 0;
    bool blackOutWhenInitialising = true;
    bool spawnPersistentEngineTemplate = true;
    bool autoCallUnloadUnusedAssets = true;

    // Audio
    bool playMusicWhilePaused = false;
    bool playAmbienceWhilePaused = false;
    std::vector<std::shared_ptr<MusicStorage>> musicStorages;
    // Shares its record type with the music list, so a change to MusicStorage touches both.
    std::vector<std::shared_ptr<MusicStorage>> ambienceStorages;
    float loadAmbienceFadeTime = 0;
    bool crossfadeAmbienceWhenLoading = false;
    bool restartAmbienceTrackWhenLoading = false;
    float loadMusicFadeTime = 0;
    bool crossfadeMusicWhenLoading = false;
    bool restartMusicTrackWhenLoading = false;
    bool autoEndOtherMusicWhenPlayed = true;
    engine::Ref<Music> musicTemplateOverride;
    engine::Ref<Ambience> ambienceTemplateOverride;
    VolumeControl volumeControl = VolumeControl::AudioSources;
    engine::Ref<engine::MixerGroup> musicMixerGroup;
    engine::Ref<engine::MixerGroup> sfxMixerGroup;
    engine::Ref<engine::MixerGroup> speechMixerGroup;
    // The mixers' parameters for the volumes
    std::string musicAttentuationParameter = "musicVolume";
    std::string sfxAttentuationParameter = "sfxVolume";
    std::string speechAttentuationParameter = "speechVolume";

    // Language and option defaults
    int defaultLanguage = 0;
    int defaultVoiceLanguage = 0;
    bool defaultShowSubtitles = false;
    float defaultSfxVolume = 0.9f;
    float defaultMusicVolume = 0.6f;
    float defaultSpeechVolume = 1;

    // Debugging
    ShowDebugLogs showDebugLogs = ShowDebugLogs::Always;
    bool printActionCommentsInConsole = false;
    ActionCommentLogging actionCommentLogging = ActionCommentLogging::Never;
    DebugWindowDisplays showActiveActionLists = DebugWindowDisplays::Never;

    // Lies in the .cpp file, as making the CursorIconBase needs its full type.
    SettingsManager();

    // --- Interaction ---

    bool IsTouchScreen() const { return inputMethod == InputMethod::TouchScreen; }
    /// Each player carries items of their own.
    bool PlayersHaveOwnItems() const { return playerSwitching == PlayerSwitching::Allow && !shareInventory; }
    // With CustomScript this, ChoosesVerbFirst() and ChoosesHotspotFirst() are all false, so rules
    // that hang on one of them fall away.
    bool IsContextSensitive() const { return interactionMethod == Vel_InteractionMethod::ContextSensitive; }
    /// A verb, and then what to use it on.
    bool ChoosesVerbFirst() const { return interactionMethod == Vel_InteractionMethod::ChooseInteractionThenHotspot; }
    /// A hotspot, and then what to do with it.
    bool ChoosesHotspotFirst() const
    {
        return interactionMethod == Vel_InteractionMethod::ChooseHotspotThenInteraction;
    }
    /// The cursor goes through what the selected hotspot offers.
    bool GoesThroughCursors() const
    {
        // Goes by the mode in force, so it is false on a touch screen.
        return SelectInteractionMethod() == SelectInteractions::CyclingCursorAndClickingHotspot;
    }
    /// The designer has chosen that, also where a touch screen can't do it.
    bool IsSetToGoThroughCursors() const
    {
        // Reads the field rather than SelectInteractionMethod(), which would answer ClickingMenu
        // on a touch screen and so hide the choice.
        return ChoosesHotspotFirst() && selectInteractions == SelectInteractions::CyclingCursorAndClickingHotspot;
    }
    Vel::SeeInteractions SeeInteractions() const;
    // False exactly when touch is direct, because then there is no cursor apart from the finger.
    bool CanUseCursor() const;
    /// Whether an item can be picked from the inventory to use it; otherwise items are part of the interactions that
    /// the player goes through.
    bool CanSelectItems(bool showError) const;
    // DoesNothing is both a choice and the answer when dragging, cycling or a custom script rules
    // the click out, so a caller can't tell these apart.
    Vel::RightClickInventory RightClickInventory() const;
    // ClickingMenu stands in wherever the field doesn't apply: under another interaction method,
    // or on a touch screen.
    SelectInteractions SelectInteractionMethod() const;
    Vel::InventoryInteractions InventoryInteractions() const;
    // Where this is true, items can be selected too, since that is tested first.
    bool InventoryDragDrop() const;
    // Sets the wish only; InventoryDragDrop() can still answer false afterwards.
    void SetInventoryDragDrop(bool value) { inventoryDragDrop = value; }
    bool AutoDisableUnhandledHotspots() const;
    // False under the default settings, as these are ContextSensitive.
    bool CanGiveItems() const;
    bool CanClickOffInteractionMenu() const;
    // Agrees with SeeInteractions() answering CursorOverHotspot; direct touch makes both say no.
    bool MouseOverForInteractionMenu() const;
    // On a touch screen the opposite of direct touch, and false with any other input.
    bool CanDragCursor() const;
    bool ShowHoverInteractionInHotspotLabel() const;
    bool ReleaseClickInteractions() const;

    // --- Movement ---

    /// For this session.
    void ChangeMovement(MovementMethod method);
    // Without a preceding ChangeMovement this does nothing, so a caller need not check first.
    void ReturnToDesignedMovement();
    // First person can always reverse; Direct only with TankControls.
    bool PlayerCanReverse() const;
    // This and the next two exclude each other, since each asks for a different
    // firstPersonTouchScreen. All three are false off a touch screen.
    bool IsFirstPersonDragRotation() const;
    bool IsFirstPersonDragMovement() const;
    bool IsFirstPersonDragComplex() const;
    // Answers for the settings in force, not for an object at hand. Drag and StraightToCursor
    // always allow it, Direct and FirstPerson only on a touch screen, PointAndClick and None
    // never.
    static bool CanDragPlayer();
    // Can be true under any movement method, as the camera in use decides too; don't take it for a
    // test of movementMethod.
    bool IsInFirstPerson() const;
    // In the unit of the offset, and never less than it while destinationAccuracy keeps within 0
    // to 1.
    float GetDestinationThreshold(float offset) const;

    // --- Screen, scenes and saves ---

    bool IsInLoadingScene() const;
    // Unlike IsInLoadingScene, which asks about the active scene and is false without one, this
    // takes the scene from the caller.
    bool IsLoadingScene(const engine::Scene& scene) const;
    /// -1 when none is enforced.
    float AspectRatio();
    // Not const, as a call may carry forceAspectRatio over. AspectRatio() goes through here and so
    // can do it too.
    Vel::AspectRatioEnforcement AspectRatioEnforcement();
    // Returns the field itself, so the reference follows later changes of saveFileName; copy it to
    // keep the name.
    const std::string& SavePrefix();

    // --- Players ---

    /// The only player's record, made from older data where that is all there is.
    Vel::PlayerTemplate* PlayerTemplate();
    Player* player();
    Vel::PlayerTemplate* GetPlayerTemplate(int ID);
    int GetDefaultPlayerID() const;
    int GetEmptyPlayerID() const;
    std::vector<int> GetPlayerIDArray() const;
    /// Without player switching the one active player, who may be none.
    std::vector<Player*> GetAllPlayerInstances() const;
    void SetDefaultPlayer(Player* defaultPlayer);
    float jumpSpeed() const;
    void SetJumpSpeed(float value);

    // --- Records by ID ---

    ActiveInput* GetActiveInput(int ID) const;
    // The list owns the record, so the pointer is not to be deleted and may dangle once the record
    // is removed.
    Surface* GetSurface(int ID) const;
    Surface* GetSurface(const std::string& label) const;
    // Reserves nothing, so add the event with its new ID before asking for the next.
    int GetNextAvailableEventID() const;

    /// The named inputs that these settings ask for, each after a line break.
    std::string GetInputList() const;

private:
    // Filled by the first ChangeMovement and emptied on return, so a value here means that
    // movementMethod has been replaced for now.
    std::optional<MovementMethod> designedMovement; ///< when the session has another one

    /// A finger acts where it lies, rather than move a cursor that lies elsewhere.
    bool IsTouchDirect() const;
};

} // namespace Vel
