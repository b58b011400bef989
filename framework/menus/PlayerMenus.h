#pragma once
#include "engine/core/Ref.h"
#include "engine/gui/GuiStyle.h"
#include "engine/math/Rect.h"
#include "engine/scene/Component.h"
#include "interaction/input/Press.h"
#include "menus/HotspotLabelData.h"
#include "menus/MenuCrossFade.h"
#include "menus/PauseBackdrop.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Canvas;
class EventSystem;
class SceneObject;
} // namespace engine

namespace Vel
{

class Action;
class InvItem;
class MenuCrafting;
class MenuInput;
class MenuInventoryBox;
class MenuManager;
class PlayerInput;
class Speech;
class SubScene;
enum class GameState;
enum class SpeechMenuLimit;
struct MainData;

/// Shows and hides the game's menus, each by its own rule, and brings them what the player does. It plays with copies
/// of the designer's menus, and makes more of them for spoken lines and hotspots where a menu asks for it.
class PlayerMenus : public engine::Component
{
    REFLECT(PlayerMenus, engine::Component)

public:
    // What the pointer was over when the menus last looked
    bool isMouseOverMenu = false;
    bool isMouseOverInteractionMenu = false;
    bool isMouseOverInventory = false;
    bool isOverRightClickElement = false; ///< a part of a menu that has its own use for the second button

    bool canKeyboardControl = false;  ///< some menu follows keys and controllers
    bool interactionMenuIsOn = false; ///< one that offers what can be done with a hotspot or an item
    engine::Ref<engine::EventSystem> eventSystem;

    // --- Life ---

    void OnInitPersistentEngine() { RebuildMenus(); }
    /// Copies the project's menus for this game, or those of another manager.
    void RebuildMenus(MenuManager* menuManager = nullptr);
    void ShowEnabledOnStartMenus();
    /// Without force, only when a canvas needs one.
    void CreateEventSystem(bool force);
    void OnInitialiseScene();
    /// Takes the menus out of the scene, so that they outlast it.
    void ClearParents();
    /// After the screen, the language or the profile has changed.
    void RecalculateAll();
    virtual void PreScreenshotBackup();
    virtual void PostScreenshotBackup();

    void SaveMainData(MainData& mainData) const;
    void LoadMainData(const MainData& mainData);

    // --- Called by the frame driver ---

    void UpdateLoadingMenus();
    void CheckForInput();
    void UpdateAllMenus();
    /// While the menus are switched off, the pointer is over none of them.
    void ForgetPointer();
    void DrawLoadingMenus();
    void DrawMenus();

    // --- Finding menus. None, after a warning, when there is no such menu or element. ---

    static std::vector<Menu*> GetMenus(bool includeDuplicatesAndCustom = false);
    static Menu* GetMenuWithName(const std::string& menuName);
    static MenuElement* GetElementWithName(const std::string& menuName, const std::string& menuElementName);
    Menu* GetMenuWithCanvas(const engine::Canvas* canvas) const;
    Menu* GetMenuWithElement(const MenuElement* element) const;
    bool AreAnyMenusUI() const;

    // --- Menus that scripts make ---

    void RegisterCustomMenu(Menu* menu, bool deleteWhenTurnOff = false);
    void UnregisterCustomMenu(Menu* menu, bool showError = true);
    std::vector<Menu*> GetRegisteredCustomMenus() const;
    void DestroyCustomMenus();

    // --- After changes ---

    /// To what the player or a container holds.
    static void ResetInventoryBoxes();
    /// Every element that shows a product works out what the ingredients make.
    static void CreateRecipe();
    /// Of the conversation that is shown.
    void RefreshDialogueOptions();

    // --- Under the pointer ---

    bool IsMouseOverMenu() const { return isMouseOverMenu; }
    bool IsMouseOverInventory() const { return isMouseOverInventory; }
    bool IsMouseOverInteractionMenu() const { return isMouseOverInteractionMenu; }
    bool CanCurrentlyRightClick() const { return isOverRightClickElement; }
    Menu* MouseOverMenu() const { return hover.menu; }
    MenuElement* MouseOverMenuElement() const { return hover.element; }
    int MouseOverElementSlot() const { return hover.slot; }
    /// Of the engine's own UI.
    bool IsPointerOverEngineUI() const;
    /// For a press that begins there now.
    Press::Target FindPressTarget() const;
    /// A finger has come on a drawn control that acts when it lifts.
    bool IsPressWaiting() const;
    /// The verb that the element under the pointer stands for; -1 for none.
    virtual int GetElementOverCursorID() const { return elementOverCursorID; }
    /// What the pointer is over, as the player reads it.
    std::string GetHotspotLabel() const { return hotspotLabelData.HotspotLabel(); }

    // --- Clicks ---

    static bool IsInGameplay(GameState gameState);
    /// As if the player had done it.
    static void SimulateClick(const std::string& menuName, const std::string& menuElementName, int slot = 0);
    static void SimulateClick(const std::string& menuName, MenuElement* element, int slot = 0);
    /// The text box that the keys type into.
    virtual void SelectInputBox(MenuInput* input);
    virtual void DeselectInputBox();
    void DeselectInputBox(const MenuElement* element);

    // --- The selection by keys and controllers, on canvases ---

    /// Of the menus that are on, except for one.
    void FindFirstSelectedElement(const Menu* menuToIgnore = nullptr, bool ignoreIfAlreadySelectingMenu = false);
    /// In the next frame.
    void SelectUIElement(engine::SceneObject* object);
    /// Returns whether the selection was on this menu.
    bool DeselectEventSystemMenu(const Menu* menu);
    bool IsEventSystemSelectingObject(const engine::SceneObject* object) const;
    bool IsEventSystemSelectingObject() const;

    // --- Interaction menus ---

    void EnableInteractionMenus(Hotspot* hotspotFor);
    void EnableInteractionMenus(InvInstance* invInstanceFor);
    void EnableInteractionMenus(InvItem* itemFor);
    void SetInteractionMenus(bool turnOn, Hotspot* hotspotFor = nullptr, InvInstance* invInstanceFor = nullptr);
    void CloseInteractionMenus() { SetInteractionMenus(false); }
    bool AreInteractionMenusOn() const;
    bool IsInteractionMenuOn() const { return interactionMenuIsOn; }
    bool IsPausingInteractionMenuOn() const { return interactionMenuIsOn && interactionMenuPauses; }
    bool IsCyclingInteractionMenu() const;
    /// That of the slot in which the player sees the item; of several, the one under the pointer.
    HotspotLabelData FindLabelOf(InvInstance* invInstance) const;
    /// Those that name a hotspot.
    void DisableHotspotMenus();

    // --- Subtitles ---

    void AssignSpeechToMenu(const std::shared_ptr<Speech>& speech);
    void RemoveSpeechFromMenu(const Speech* speech);
    std::vector<Menu*> GetMenusAssignedToSpeech(const Speech* speech) const;
    void ForceOffSubtitles(SpeechMenuLimit limit);
    void ForceOffSubtitles(Menu* menu, SpeechMenuLimit limit);

    // --- Pausing, and one menu after another ---

    /// Whether a menu holds the game up, also while it still goes.
    bool ArePauseMenusOn(const Menu* excludingMenu = nullptr) const;
    float PauseTextureAlpha() const { return pauseAlpha; }
    bool IsInCutscene() const { return isInCutscene; }
    /// The menu comes once all others have gone.
    void CrossFade(Menu* menuTo);
    // Called by menus: when one comes, when it is no longer wanted, and when it goes or has gone
    void OnTurnOnMenu(const Menu& menu) { crossFade.OnTurnOn(menu); }
    void OnCloseMenu(const Menu& menu) { crossFade.OnTurnOff(menu); }
    void OnTurnOffMenu(const Menu& menu);
    void ForceOffAllMenus(bool onlyPausing = false);
    /// Not at once, so that it is still seen in this frame.
    void DiableUIInNextFrame(Menu* menu);

    /// By a script.
    bool PreventSaving() const { return preventSaving; }
    void SetPreventSaving(bool value) { preventSaving = value; }
    bool IsSavingLocked(const Action* actionToIgnore = nullptr, bool showDebug = false) const;

    // --- Placing ---

    void UpdateMenuPosition(Menu& menu, engine::Vector2 invertedMouse, bool force = false);
    /// Hides the menu for the frame in which it moves.
    void RequestRepositionUpdate(Menu* menu, engine::Vector2 screenPosition);
    void MoveMenuToHotspot(Menu* menu, const Hotspot* hotspot);

protected:
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    using MenuList = std::vector<engine::Ref<Menu>>;

    /// The slot of a menu under the pointer, or a menu alone.
    struct Hover
    {
        engine::Ref<Menu> menu;
        engine::Ref<MenuElement> element;
        int slot = 0;

        bool operator==(const Hover&) const = default;
    };

    /// What this frame has shown so far. Others go by the frame before until it is complete.
    struct Findings
    {
        bool isOverMenu = false;
        bool isOverInteractionMenu = false;
        bool isOverInventory = false;
        bool canKeyboardControl = false;
    };

    MenuList menus;           ///< the copies of the designer's
    MenuList dupSpeechMenus;  ///< of one line each
    MenuList dupHotspotMenus; ///< of one hotspot's label each
    MenuList customMenus;

    // Under the pointer
    Hover hover;
    Hover lastHover;
    Findings found;
    int elementOverCursorID = -1;
    HotspotLabelData hotspotLabelData;
    std::shared_ptr<InvInstance> oldHoverInstance; ///< the item when the frame began
    engine::Ref<MenuInput> selectedInputBox;
    std::string selectedInputBoxMenuName;
    bool isTypingOnScreen = false; ///< with the keyboard that a phone shows

    bool interactionMenuPauses = false;
    engine::RoutineRun interactionMenuSwap;
    float pauseAlpha = 0;
    bool isInCutscene = false;
    bool preventSaving = false;
    PauseBackdrop backdrop;
    MenuCrossFade crossFade;
    engine::Ref<Menu> repositionMenu;

    // --- Menus ---

    /// In the order in which they are drawn.
    MenuList AllMenus() const;
    /// The operation may also make menus and end them.
    template <class Operation>
    void ForAllMenus(Operation operation) const
    {
        for (const engine::Ref<Menu>& menu : AllMenus())
        {
            if (menu) operation(*menu);
        }
    }
    static Menu& AddMenu(MenuList& list);
    /// Once it is known what the copy is for.
    static void ShowCopy(Menu& copy);
    static void DestroyMenu(Menu* menu);
    void OnAddSubScene(SubScene* subScene);
    void OnChangeLanguage(int language);

    // --- The frame ---

    void UpdateMenu(Menu& menu, int language);
    void UpdateCopies(MenuList& copies, int language);
    void UpdateHotspotLabel(Menu& menu);
    /// Shows or hides it by its rule. False when its elements rest in this frame.
    bool UpdateAppearance(Menu& menu);
    void ShowDuring(Menu& menu, bool isDue);
    void UpdateMouseOverMenu(Menu& menu);
    void UpdateOnInputKey(Menu& menu);
    void UpdateOnHotspot(Menu& menu);
    void UpdateSubtitles(Menu& menu);
    bool UpdateInteractionMenu(Menu& menu);
    bool ShouldInteractionMenuClose(const Menu& menu, bool isPointInside) const;
    bool ShouldCloseInteractionMenu() const;
    void MarkOver(const Menu& menu);
    bool IsPointerInside(const Menu& menu) const;
    void UpdatePauseAlpha();
    void PublishFindings();

    // --- Elements ---

    void UpdateElements(Menu& menu, int language);
    void UpdateSlot(Menu& menu, MenuElement& element, int slot, int language, GameState gameState);
    void HoverItem(Menu& menu, MenuElement& element, int slot);
    void HoverInventoryBox(Menu& menu, MenuInventoryBox& inventoryBox, int slot);
    void OverrideHotspotLabel(Menu& menu, MenuElement& element, int slot, int language);

    void TakeTextFromScreenKeyboard();
    void PassKeysToInputBox();
    void DrawMenu(Menu& menu);
    bool IsHighlighted(const Menu& menu, const MenuElement& element, int slot, GameState gameState) const;
    bool IsUnderPointer(const Menu& menu, const MenuElement& element, int slot, GameState gameState) const;
    static bool IsActiveInteraction(const Menu& menu, const MenuElement& element, int slot);

    // --- Clicks ---

    bool CheckClicks(Menu& menu);
    static MouseState GetClick(const PlayerInput& input);
    void CheckClickOn(Menu& menu, MenuElement& element, int slot);
    void CheckClick(Menu* menu, MenuElement* element, int slot, MouseState mouseState);
    static void Click(Menu& menu, MenuElement& element, int slot, MouseState mouseState);
    bool SlotIsInteractive(const Menu& menu, const MenuElement& element, int slot, GameState gameState) const;
    static bool CanElementBeDroppedOnto(const MenuElement& element);
    void OnMouseOverMenu(Menu* menu, MenuElement* element, int slot);
    void CheckForDirectNav();
    void KeepSelection(const Menu& menu);
    /// Where nothing is selected yet. Whoever has a mouse may take to the keys in a menu that holds the game up.
    void SelectByFirstKey();
    engine::Routine SelectInNextFrame(engine::Ref<engine::SceneObject> object);

    // --- Pausing and copies ---

    void OnEnterGameState(GameState gameState);
    void OnExitGameState(GameState gameState);
    void UpdateUIInteractability();
    engine::Routine SwapInteractionMenu(engine::Ref<Menu> menu, engine::Ref<Hotspot> hotspot,
                                        std::shared_ptr<InvInstance> invInstance);
    static bool ShowsSubtitles(const Menu& menu);
    engine::Routine DisableUILater(engine::Ref<Menu> menu);
    engine::Routine Reposition(engine::Ref<Menu> menu, engine::Vector2 screenPosition);

    // --- Saving ---

    bool IsToBeOn(const Menu& menu) const;
    std::string CreateMenuLockData() const;
    std::string CreateMenuVisibilityData() const;
    std::string CreateMenuElementVisibilityData() const;
    std::string CreateMenuJournalData() const;
    void AssignMenuLocks(const std::string& data);
    void AssignMenuVisibility(const std::string& data);
    void AssignMenuElementVisibility(const std::string& data);
    void AssignMenuJournals(const std::string& data);
};

} // namespace Vel
