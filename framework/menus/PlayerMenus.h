#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class Hotspot;
class InvInstance;
class Menu;
class MenuElement;
class Speech;
enum class SpeechMenuLimit;

/// Shows and hides the game's menus.
class PlayerMenus : public engine::Component
{
    REFLECT(PlayerMenus, engine::Component)

public:
    // What the pointer was over when the menus last looked
    bool isMouseOverMenu = false;
    bool isMouseOverInteractionMenu = false;
    bool isMouseOverInventory = false;
    bool isOverRightClickElement = false; ///< a part of a menu that has its own use for the second button

    bool interactionMenuIsOn = false; ///< one that offers what can be done with a hotspot or an item

    void CreateEventSystem(bool /*force*/) {}
    /// Copies the project's menus for this game.
    void OnInitPersistentEngine();
    void OnInitialiseScene() {}
    /// After the screen, the language or the profile has changed.
    void RecalculateAll();
    void ShowEnabledOnStartMenus() {}

    // Called by the frame driver
    void UpdateLoadingMenus() {}
    void CheckForInput() {}
    void UpdateAllMenus() {}
    void DrawLoadingMenus() {}
    void DrawMenus() {}

    /// After a change to what the player or a container holds.
    static void ResetInventoryBoxes();
    /// Every element that shows a product works out what the ingredients make.
    static void CreateRecipe();
    /// Takes the menus out of the scene, so that they outlast it.
    void ClearParents() {}
    static std::vector<Menu*> GetMenus(bool /*includeDuplicatesAndCustom*/ = false) { return {}; }
    /// None when there is no such menu, or no such element on it.
    static Menu* GetMenuWithName(const std::string& menuName);
    static MenuElement* GetElementWithName(const std::string& menuName, const std::string& elementName);
    static void SimulateClick(const std::string& /*menuName*/, MenuElement* /*element*/, int /*slot*/) {}

    void EnableInteractionMenus(Hotspot* hotspotFor);
    void EnableInteractionMenus(InvInstance* invInstanceFor);
    void SetInteractionMenus(bool turnOn, Hotspot* hotspotFor = nullptr, InvInstance* invInstanceFor = nullptr);
    void CloseInteractionMenus() { SetInteractionMenus(false); }
    bool IsPausingInteractionMenuOn() const { return false; }
    // Subtitles
    void AssignSpeechToMenu(const std::shared_ptr<Speech>& /*speech*/) {}
    void RemoveSpeechFromMenu(const Speech* /*speech*/) {}
    void ForceOffSubtitles(SpeechMenuLimit /*limit*/) {}
    /// Of the conversation that is shown.
    void RefreshDialogueOptions() {}
    /// Those that name a hotspot.
    void DisableHotspotMenus() {}
    /// Of the engine's own UI.
    bool IsPointerOverEngineUI() const { return false; }

    /// The verb that the element under the pointer stands for; -1 for none.
    virtual int GetElementOverCursorID() const { return -1; }
    /// What the pointer is over, as the player reads it.
    std::string GetHotspotLabel() const;

    /// By a script.
    bool PreventSaving() const { return false; }
    bool ArePauseMenusOn(const Menu* /*excludingMenu*/ = nullptr) const { return false; }
};

} // namespace Vel
