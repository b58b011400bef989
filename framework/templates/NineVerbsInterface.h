#pragma once
#include "engine/canvas/Selectable.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/scene/Component.h"
#include <string>
#include <vector>

namespace Vel
{
class ActionList;
class ActionListAsset;
class Button;
class Char;
class Hotspot;
class InvInstance;
class Menu;
class MenuElement;
class MenuInteraction;
class MenuLabel;
class Paths;
enum class GameState;
enum class LoadingGame;
} // namespace Vel

namespace Vel::Templates::NineVerbs
{

/// Lets the player build sentences from a grid of verbs, items and what lies in the scene. Lies on the canvas of the
/// menu that holds the verbs, each a `MenuInteraction`, and the line with the sentence.
class NineVerbsInterface : public engine::Component
{
    REFLECT(NineVerbsInterface, engine::Component, useCursorID, giveCursorID, reachClearDelay, verbLineFlashDuration,
            verbLineElementName, verbLineNormalColor, verbLineHighlightedColor)

public:
    // Verbs
    int useCursorID = 0;
    int giveCursorID = 4;

    float reachClearDelay = 0.5f;       ///< seconds that the sentence stays once it has been carried out
    float verbLineFlashDuration = 0.2f; ///< seconds, when the player is sent to walk
    std::string verbLineElementName = "Verb line";
    engine::Color verbLineNormalColor = {0.9f, 0.9f, 0.9f};
    engine::Color verbLineHighlightedColor = engine::Color::White;

    /// Shows this sentence, whatever the player points at.
    void SetOverrideText(const std::string& text);
    void ClearOverrideText() { SetOverrideText({}); }
    /// Again, after the menu's elements have changed.
    void InitVerbButtons();

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Ref<Menu> menu;
    float verbLineFlashTime = 0; ///< seconds left
    std::string overrideText;
    engine::Ref<engine::Object> script; ///< that carries the sentence out: a list, or its asset
    float clearTime = 0;                ///< seconds that the sentence still stays, once it is carried out; 0 for ever
    engine::Ref<MenuLabel> verbLine;
    std::vector<engine::Ref<MenuInteraction>> verbElements;
    engine::SelectableColors normalColorBlock;
    engine::SelectableColors highlightedColorBlock; ///< of the verb that a click would use

    void OnHotspotInteract(Hotspot* hotspot, Button* button);
    void OnHotspotReach(Hotspot* hotspot, Button* button);
    void OnHotspotStopMovingTo(Hotspot* /*hotspot*/) { ClearOverrideText(); }
    void OnEndActionList(ActionList* list, ActionListAsset* asset, bool isSkipping);
    void OnEnterGameState(GameState gameState);
    void OnInventoryInteract(InvInstance* invInstance, int iconID);
    void OnCharacterSetPath(Char* character, Paths* path);
    std::string OnRequestMenuElementHotspotLabel(Menu* ofMenu, MenuElement* element, int slot, int language);
    void OnMenuElementClick(Menu* ofMenu, MenuElement* element, int slot, int buttonPressed);
    void OnAfterChangeScene(LoadingGame /*loadingGame*/) { ClearOverrideText(); }
};

} // namespace Vel::Templates::NineVerbs
