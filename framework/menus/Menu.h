#pragma once
#include "camera/FadeType.h"
#include "engine/core/Ref.h"
#include "engine/graphics/TextStyle.h"
#include "engine/math/Curve.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector3.h"
#include "engine/resources/Asset.h"
#include "engine/scene/Routine.h"
#include "menus/AppearType.h"
#include "menus/HotspotLabelData.h"
#include "menus/MenuChoices.h"
#include "menus/MenuOrientation.h"
#include "speech/SpeechChoices.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Animator;
class Canvas;
class CanvasGroup;
class RectTransform;
class SceneObject;
class Texture;
} // namespace engine

namespace Vel
{

class ActionListAsset;
class Button;
class Hotspot;
class InvInstance;
class MenuElement;
class Speech;
enum class GameState;

/// One of the game's menus: a list of elements, and the rules by which it shows, lies and moves. The framework draws
/// it, or it lies on a canvas.
///
/// Designers' menus are never changed. The game plays with copies, which `PlayerMenus` makes and drives.
class Menu : public engine::Asset
{
    REFLECT(Menu, engine::Asset, menuSource, canvas, canvasAssetKey, canvasID, rectTransformID, uiTransitionType,
            uiPositionType, isLocked, id, title, manualSize, positionType, manualPosition, positionSmoothing, alignment,
            toggleKey, ignoreMouseClicks, pauseWhenEnabled, showWhenPaused, canClickInCutscene, enabledOnStart,
            actionListOnTurnOn, actionListOnTurnOff, updateWhenFadeOut, hideDuringSaveScreenshots,
            useRichTextComponents, fitWithinScreen, backgroundTexture, appearType, speechMenuType, speechMenuLimit,
            limitToCharacters, forceSubtitles, moveWithCharacter, autoSelectFirstVisibleElement, firstSelectedElement,
            elements, spacing, sizeType, autoSizeEveryFrame, orientation, transitionType, panDirection, panMovement,
            timeCurve, panDistance, fadeSpeed, zoomAnchor, zoomElements, oneMenuPerSpeech, speechProximityLimit,
            speechProximityDistance, usesPauseTexture)

public:
    int id = 0;
    std::string title;
    std::vector<std::shared_ptr<MenuElement>> elements; ///< in order; some may be none

    // When it shows
    AppearType appearType = AppearType::Manual;
    bool isLocked = false; ///< then it never turns on
    bool enabledOnStart = false;
    std::string toggleKey; ///< the named input that turns it on and off
    bool pauseWhenEnabled = false;
    bool usesPauseTexture = true; ///< while it pauses the game; a title shows it as it is
    bool showWhenPaused = false;
    bool hideDuringSaveScreenshots = true;
    bool ignoreMouseClicks = false;
    bool canClickInCutscene = false;
    engine::Ref<ActionListAsset> actionListOnTurnOn;
    engine::Ref<ActionListAsset> actionListOnTurnOff;

    // Where it lies and how it comes
    MenuSource menuSource = MenuSource::Velmora;
    float fadeSpeed = 0; ///< seconds that it takes to come or go
    bool updateWhenFadeOut = true;
    bool fitWithinScreen = true;
    engine::Vector2 manualPosition; ///< of the middle in percent of the screen; (50, 50) lies on what it follows

    // On a canvas
    engine::Ref<engine::Canvas> canvas; ///< the template
    std::string canvasAssetKey;         ///< its name, where the project loads canvases by name
    int canvasID = 0;                   ///< constant ID of the canvas in the scene
    int rectTransformID = 0;            ///< constant ID of the child that bounds the menu
    UITransition uiTransitionType = UITransition::None;
    UIPositionType uiPositionType = UIPositionType::Manual;
    bool positionSmoothing = false;
    bool useRichTextComponents = false;
    bool autoSelectFirstVisibleElement = false; ///< for keys and controllers
    std::string firstSelectedElement;           ///< the title of the one to select otherwise

    // Where the framework draws it
    engine::Ref<engine::Texture> backgroundTexture;
    Vel_PositionType positionType = Vel_PositionType::Centred;
    engine::TextAnchor alignment = engine::TextAnchor::Center;
    Vel_SizeType sizeType = Vel_SizeType::Automatic;
    bool autoSizeEveryFrame = false;
    engine::Vector2 manualSize; ///< in percent of the screen, or in pixels
    MenuOrientation orientation = MenuOrientation::Vertical;
    float spacing = 0.5f; ///< around the elements, in percent of the picture's width
    MenuTransition transitionType = MenuTransition::None;
    PanDirection panDirection = PanDirection::Up;
    float panDistance = 0.5f; ///< in parts of the picture
    PanMovement panMovement = PanMovement::Linear;
    engine::Curve timeCurve = engine::Curve::Linear();
    engine::TextAnchor zoomAnchor = engine::TextAnchor::Center;
    bool zoomElements = false; ///< texts grow with it

    // The lines that it shows while they are said
    bool oneMenuPerSpeech = false; ///< one copy for each line, or for each hotspot's label
    SpeechMenuLimit speechMenuLimit = SpeechMenuLimit::All;
    SpeechMenuType speechMenuType = SpeechMenuType::All;
    std::string limitToCharacters; ///< their names, separated by ";"
    SpeechProximityLimit speechProximityLimit = SpeechProximityLimit::NoLimit;
    float speechProximityDistance = 10;
    bool forceSubtitles = false; ///< also where the player wants none
    bool moveWithCharacter = true;

    // --- Run time ---

    engine::Vector2 positionOffset;
    engine::Vector2 dragOffset;
    bool deleteUIWhenTurnOff = false; ///< a script's own menu, which ends with that
    HotspotLabelData hotspotLabelData;

    // What an interaction menu is open for, or a copy shows
    engine::Ref<Hotspot> forHotspot;
    std::shared_ptr<InvInstance> forInvInstance;
    std::shared_ptr<Speech> speech;

    // The selection by keys where the framework draws it
    engine::Ref<MenuElement> selected_element;
    int selected_slot = 0;

    std::string ToString() const;

    // --- What it is now ---

    bool IsEngineUI() const { return menuSource != MenuSource::Velmora; }
    bool IsOn() const { return !isLocked && isEnabled && !isFading; }
    bool IsOff() const { return isLocked || !isEnabled; }
    /// Also while it comes or goes.
    bool IsEnabled() const { return isLocked ? IsFadingOut() : isEnabled; }
    /// All of it.
    bool IsVisible() const { return isEnabled && transitionProgress >= 1; }
    bool IsFading() const { return isFading; }
    bool IsFadingIn() const { return isFading && fadeType == FadeType::fadeIn; }
    bool IsFadingOut() const { return isFading && fadeType == FadeType::fadeOut; }
    /// Whether menus of its type may pause the game.
    bool CanPause() const;
    bool IsBlocking() const { return pauseWhenEnabled && CanPause(); }
    /// Whether players and scripts turn it on and off. Then saves remember it.
    bool IsManualControlled() const;
    bool HasTransition() const;
    /// Shown by copies, one for each line or hotspot.
    bool GetsDuplicated() const;
    bool IsDuplicate() const { return isDuplicate; }
    bool ShouldTurnOffWhenLoading() const;
    GameState GetGameStateWhenTurnedOn() const { return gameStateWhenTurnedOn; }
    /// It has just come, and the key that has brought it might click something.
    bool NeedsOneFrameWakeUp() const { return needsOneFrameWakeUp > 0; }

    bool IsClickable() const;
    bool CanClickInCutscenes() const { return canClickInCutscene && ShowClickInCutscenesOption(); }
    bool ShowClickInCutscenesOption() const;
    bool CanCurrentlyKeyboardControl(GameState gameState) const;

    // --- On and off. Each returns false when there was nothing to do. ---

    bool TurnOn(bool doFade = true);
    bool TurnOff(bool doFade = true);
    /// As a saved game has it: at once, and without the designer's lists.
    void Return(bool isOn);
    /// At once, from any state.
    void ForceOff(bool ignoreActionList = false);
    void EnableOnStart();
    /// Once a frame.
    void HandleTransition();
    /// From 0 when it is on to 1 when it is off.
    float GetFadeProgress() const;
    float OnAmount() const { return 1 - GetFadeProgress(); }
    /// Of the elements.
    float GetZoom() const;

    // --- Life ---

    /// Takes over what the designer has set.
    void Copy(const Menu& other);
    void DuplicateInGame(const Menu& other);
    /// A copy that is ready to be turned on.
    void CreateDuplicate(const Menu& menuToCopy);
    void Initalise();
    void AfterSceneChange();
    /// Takes the canvas out of the scene, so that it outlasts it.
    void ClearParent();
    void PreScreenshotBackup();
    void PostScreenshotBackup();

    // --- Elements ---

    int NumElements() const { return static_cast<int>(elements.size()); }
    MenuElement* GetElementWithName(const std::string& elementName) const;
    /// The one that is tied to this object on the canvas.
    MenuElement* GetElementWithSceneObject(const engine::SceneObject* object) const;
    MenuElement* GetFirstVisibleElement() const;
    const std::vector<engine::Ref<MenuElement>>& VisibleElements() const { return visibleElements; }
    template <class Element>
    bool Holds() const;

    // --- Size and place. Points are in pixels from the upper left unless said otherwise. ---

    /// Works out its elements and lays them out anew, after any change.
    void Recalculate();
    /// Does so when an element now shows something else.
    void FollowSources();
    /// For an element with a text of another length, once all have theirs.
    void RequestLayout() { needsLayout = true; }
    void LayOutIfRequested();
    /// Whether a click on the slot would mean what the player sees there.
    bool IsAsShown(const MenuElement& element, int slot);
    void ResetVisibleElements();
    /// The part of the screen that menus are laid out in.
    static engine::Rect GetPictureArea();
    engine::Rect GetRect() const { return rect; }
    engine::Rect GetRectAbsolute(const engine::Rect& relativeRect) const;
    engine::Vector2 GetSlotCentre(const MenuElement& element, int slot) const;
    bool IsPointInside(engine::Vector2 point) const;
    bool IsPointerOverSlot(const MenuElement& element, int slot, engine::Vector2 point) const;

    /// Drawn by the framework: in parts of the safe area, or of the picture with `useAspectRatio`. On a canvas: in
    /// pixels from the lower left.
    void SetCentre(engine::Vector2 position, bool useAspectRatio = false);
    void SetCentre3D(const engine::Vector3& position);
    void Align(engine::TextAnchor anchor);
    /// How far the designer wants it from what it follows, in parts of the screen.
    engine::Vector2 GetManualOffset() const { return (manualPosition - engine::Vector2(50, 50)) / 100; }
    void SetDragOffset(engine::Vector2 position, const engine::Rect& dragRect);
    engine::Vector2 GetDragStart() const { return dragOffset; }
    bool HasMoved() const { return hasMoved; }

    // --- The canvas ---

    engine::Canvas* TemplateCanvas() const { return canvas; }
    engine::Canvas* RuntimeCanvas() const { return runtimeCanvas; }
    engine::CanvasGroup* RuntimeCanvasGroup() const { return canvasGroup; }
    engine::RectTransform* GetRectTransform() const { return rectTransform; }
    void LoadEngineUI(bool addEventListeners);
    void EnableUI();
    void DisableUI();
    void UpdateInteractability();

    // --- What it is for ---

    void SetHotspot(Hotspot* hotspot, std::shared_ptr<InvInstance> invInstance);
    void SetSpeech(std::shared_ptr<Speech> newSpeech);
    /// Shows the verbs, and perhaps the items, that the hotspot has an interaction for.
    void MatchInteractions(Hotspot* hotspot, bool includeInventory);
    void MatchInteractions(InvInstance* invInstance, bool includeInventory);
    void MatchLookInteraction();
    void MatchUseInteraction(const Button* button);
    void HideInteractions();
    void RefreshDialogueOptions();

    // --- Keys and controllers ---

    /// Selects the next slot in that direction. Returns whether there was a direction.
    bool GetNextSlot(engine::Vector2 inputDirection, bool scrollingLocked);
    void AutoSelect();
    void Select(const std::string& elementName, int slot = 0);
    void Select(MenuElement* element, int slot = 0);
    /// On the canvas. The designer may want none until the player pushes somewhere.
    engine::SceneObject* GetObjectToSelect() const;
    engine::SceneObject* GetFirstObject() const;
    /// In place of one that is hidden now.
    engine::SceneObject* GetObjectToSelectNear(const engine::SceneObject& hidden) const;

    // --- The GUI pass, around the elements ---

    void StartDisplay();
    void EndDisplay();

private:
    bool isEnabled = false;
    bool isFading = false;
    FadeType fadeType = FadeType::fadeIn;
    float transitionProgress = 0; ///< from 0 when it is off to 1 when it is on
    double fadeStartTime = 0;     ///< in real time
    int needsOneFrameWakeUp = 0;
    GameState gameStateWhenTurnedOn = {};
    bool isReturning = false;
    bool isDuplicate = false;
    bool isDisabledForScreenshot = false;
    int awaitingAddressable = 0; ///< while the canvas is loaded by its name: 1 comes then, 2 with a fade

    std::vector<engine::Ref<MenuElement>> visibleElements;
    engine::Rect rect;
    engine::Vector2 panOffset;
    float zoomAmount = 1;
    bool canDoSmoothing = false;
    bool hasMoved = false;
    bool needsLayout = false;

    engine::Ref<engine::Canvas> runtimeCanvas;
    engine::Ref<engine::Canvas> heardCanvas; ///< whose controls already tell the elements of clicks
    engine::Ref<engine::RectTransform> rectTransform;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    engine::Ref<engine::Animator> canvasAnimator;

    void RunList(ActionListAsset* list) const;
    void FreezeAtCursor();
    void ClearSpeechText();
    void CloseWhatItShows() const;
    void FinishOff(bool keepsCanvasForFrame);
    void UpdateTransition();
    void SetAnimState();

    void PositionElements();
    void FitElements();
    void FitMenuInsideScreen();
    void SetCanvasCentre(engine::Vector2 position, bool useAspectRatio);
    engine::Vector2 KeepCanvasOnScreen(engine::Vector2 position) const;
    void MoveCanvas(const engine::Vector3& position);

    engine::Canvas* FindCanvas() const;
    bool AwaitCanvas(bool doFade);
    engine::Routine ComeWhenLoaded(std::uint64_t lastRead);
    void FindCanvasParts();

    void SelectNearestSlot();
};

template <class Element>
bool Menu::Holds() const
{
    for (const auto& element : elements)
    {
        if (engine::Cast<Element>(element.get())) return true;
    }
    return false;
}

} // namespace Vel
