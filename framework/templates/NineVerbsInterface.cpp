/*
 * Drives a menu of verbs with a line that shows the sentence for what the player is doing. Events
 * from hotspots, items and scripts set that sentence through `SetOverrideText`, and later ones
 * start `clearTime` or clear it directly. `OnFrame` runs the countdown and writes the text and its
 * colour to the line. `script` remembers what the sentence is waiting for, so that the end of
 * another script doesn't remove it. Clicks and labels of inventory boxes are handled here too, so
 * that items follow the chosen verb.
 */
#include "templates/NineVerbsInterface.h"
#include "characters/Player.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/MouseState.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuInteraction.h"
#include "menus/elements/MenuInventoryBox.h"
#include "menus/elements/MenuLabel.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/Interaction.h"

REGISTER_TYPE(Vel::Templates::NineVerbs::NineVerbsInterface)

namespace Vel::Templates::NineVerbs
{

namespace
{

/// What the interaction runs.
struct Script
{
    engine::Object* list = nullptr; ///< in the scene, or an asset; none when there is nothing to run
    // With no list this default remains, but `hasSteps` is false then, so an empty `Script`
    // neither holds the game nor runs in the background.
    ActionListType type = ActionListType::PauseGameplay;
    bool hasSteps = false;

    // A template, because lists in the scene and assets are separate types that both have
    // `actionListType` and `actions`.
    template <class List>
    explicit Script(List* newList)
    {
        if (!newList) return;

        list = newList;
        type = newList->actionListType;
        hasSteps = !newList->actions.empty();
    }
    bool HoldsGame() const { return hasSteps && type == ActionListType::PauseGameplay; }
    bool IsInBackground() const { return list && type == ActionListType::RunInBackground; }
};

// The button here is the hotspot's interaction, not the `engine::Button` that is seen on the
// canvas.
Script FindScript(const Hotspot& hotspot, const Button& button)
{
    switch (hotspot.interactionSource)
    {
    case InteractionSource::InScene: return Script(button.interaction.Get());
    case InteractionSource::AssetFile: return Script(button.assetFile.Get());
    case InteractionSource::CustomScript: break;
    }
    // The cast gives the template a type to deduce, which a plain `nullptr` can't. A custom script
    // also ends here, so callers have to check for that source themselves.
    return Script(static_cast<ActionListAsset*>(nullptr));
}

engine::Button* GetUIButton(const MenuInteraction& verb)
{
    return engine::Cast<engine::Button>(verb.GetUIElement(0));
}

} // namespace

void NineVerbsInterface::OnEnabled()
{
    using Self = NineVerbsInterface;
    Listen(EventManager::OnHotspotInteract, &Self::OnHotspotInteract);
    Listen(EventManager::OnHotspotReach, &Self::OnHotspotReach);
    Listen(EventManager::OnHotspotStopMovingTo, &Self::OnHotspotStopMovingTo);
    Listen(EventManager::OnEndActionList, &Self::OnEndActionList);
    Listen(EventManager::OnEnterGameState, &Self::OnEnterGameState);
    Listen(EventManager::OnInventoryInteract_Alt, &Self::OnInventoryInteract);
    Listen(EventManager::OnCharacterSetPath, &Self::OnCharacterSetPath);
    Listen(EventManager::OnRequestMenuElementHotspotLabel, &Self::OnRequestMenuElementHotspotLabel);
    Listen(EventManager::OnMenuElementClick, &Self::OnMenuElementClick);
    Listen(EventManager::OnAfterChangeScene, &Self::OnAfterChangeScene);

    // When gameplay is already running, no change of state may follow that would clear an old
    // sentence.
    const StateHandler* state = KickStarter::stateHandler();
    if (state && state->IsInGameplay()) ClearOverrideText();
}

void NineVerbsInterface::OnStarted()
{
    menu = KickStarter::playerMenus()->GetMenuWithCanvas(GetComponent<engine::Canvas>());
    if (!menu) return;

    // Verbs that were assigned beforehand are kept. The colours aren't read from the buttons in
    // that case, as `InitVerbButtons` does both.
    if (verbElements.empty()) InitVerbButtons();
    verbLine = engine::Cast<MenuLabel>(menu->GetElementWithName(verbLineElementName));
}

void NineVerbsInterface::InitVerbButtons()
{
    verbElements.clear();
    if (!menu) return;

    for (const auto& element : menu->elements)
    {
        if (auto* verb = engine::Cast<MenuInteraction>(element.get())) verbElements.emplace_back(verb);
    }
    const auto first = std::ranges::find_if(verbElements, [](const auto& verb) { return GetUIButton(*verb); });
    if (first == verbElements.end()) return;

    // The first verb with a button gives the colours for all of them. They have to be read before
    // `OnFrame` writes to the buttons, or a highlighted verb could pass its colour on as the
    // normal one.
    normalColorBlock = highlightedColorBlock = GetUIButton(**first)->colors;
    highlightedColorBlock.normal = normalColorBlock.highlighted;
}

void NineVerbsInterface::OnFrame()
{
    if (!menu) return;

    const bool canAct = KickStarter::stateHandler()->IsInGameplay();
    if (canAct)
        menu->SetHotspot(KickStarter::playerInteraction()->GetActiveHotspot(),
                         KickStarter::runtimeInventory()->hoverInstance);
    else menu->SetHotspot(nullptr, nullptr);

    for (const auto& verb : verbElements)
    {
        engine::Button* button = verb ? GetUIButton(*verb) : nullptr;
        // The verb that is the default at the moment looks highlighted without the cursor over it,
        // because its normal colour is replaced by the highlighted one.
        if (button) button->colors = verb->IsDefaultIcon() ? highlightedColorBlock : normalColorBlock;
    }

    // A `clearTime` of 0 means that no countdown runs. It stands still outside gameplay, and
    // otherwise 0.05 seconds with frames of 0.02 are used up in the third frame.
    if (clearTime > 0 && canAct && (clearTime -= engine::clock.GetFrameTime()) <= 0) ClearOverrideText();
    if (verbLineFlashTime > 0) verbLineFlashTime -= engine::clock.GetFrameTime();
    if (!verbLine) return;

    // The line is highlighted for as long as a sentence stands, or briefly after the player was
    // sent somewhere.
    const bool isHighlighted = !overrideText.empty() || verbLineFlashTime > 0;
    verbLine->OverrideLabel(overrideText, -1);
    verbLine->SetUITextColor(isHighlighted ? verbLineHighlightedColor : verbLineNormalColor);
}

// --- The sentence ---

void NineVerbsInterface::SetOverrideText(const std::string& text)
{
    overrideText = text;
    // A new sentence drops the script and the countdown of the one before. Callers therefore set
    // `script` and `clearTime` after this call, never ahead of it.
    script = nullptr;
    clearTime = 0;
}

void NineVerbsInterface::OnHotspotInteract(Hotspot* hotspot, Button* button)
{
    if (!hotspot || !button) return;

    const Script run = FindScript(*hotspot, *button);
    const bool isScripted = hotspot->interactionSource == InteractionSource::CustomScript;
    const bool goesThere = button->playerAction != PlayerAction::DoNothing && KickStarter::player();
    // A background script leaves the present sentence alone. So does an interaction with no list,
    // no custom script and no action of the player, since nothing would happen.
    if (run.IsInBackground() || !(run.list || isScripted || button->playerAction != PlayerAction::DoNothing)) return;

    // By now the item may have been put away.
    const InvInstance* item = KickStarter::runtimeInventory()->lastSelectedInstance.get();
    SetOverrideText(button->GetFullLabel(hotspot, item, Options::GetLanguage()));
    script = run.list;
    // Without steps and without a walk, no later event would end the sentence, so its countdown
    // starts now. Otherwise it waits for the player to arrive or for the script to end.
    if (!run.hasSteps && !goesThere) clearTime = reachClearDelay;
}

void NineVerbsInterface::OnHotspotReach(Hotspot* hotspot, Button* button)
{
    // A script that pauses gameplay keeps the sentence beyond the arrival. It goes when the script
    // ends or the game returns to its normal state.
    if (hotspot && button && !FindScript(*hotspot, *button).HoldsGame()) clearTime = reachClearDelay;
}

/// A script that takes no time doesn't change the game's state.
void NineVerbsInterface::OnEndActionList(ActionList* list, ActionListAsset* asset, bool /*isSkipping*/)
{
    const engine::Object* done = script;
    // The first check matters because `list` or `asset` may be null. Without it a null `script`
    // would equal them, and the end of an unrelated list would start the countdown.
    if (done && (done == list || done == asset)) clearTime = reachClearDelay;
}

void NineVerbsInterface::OnEnterGameState(GameState gameState)
{
    if (gameState == GameState::Normal) ClearOverrideText();
}

void NineVerbsInterface::OnInventoryInteract(InvInstance* invInstance, int iconID)
{
    if (!InvInstance::IsValid(invInstance)) return;

    const CursorManager& cursorManager = *KickStarter::cursorManager();
    const auto& interactions = invInstance->enabledInteractions;
    const auto interaction = std::ranges::find(interactions, iconID, &InvInteraction::IconID);
    // An item without an enabled interaction for this verb falls back on the general answer to the
    // verb, if there is one.
    ActionListAsset* list = interaction != interactions.end() ? (*interaction)->actionList.Get()
                                                              : cursorManager.GetUnhandledInteraction(iconID);
    const Script run(list);
    // Unlike with hotspots, a sentence that still stands is cleared here when nothing runs or the
    // script stays in the background.
    if (!run.list || run.IsInBackground()) return ClearOverrideText();

    const int language = Options::GetLanguage();
    const std::string verb = cursorManager.GetLabelFromID(iconID, language);
    SetOverrideText(invInstance->GetLabelBehind(verb, language));
    script = run.list;
    if (!run.hasSteps) clearTime = reachClearDelay;
}

void NineVerbsInterface::OnCharacterSetPath(Char* character, Paths* /*path*/)
{
    // Only a walk without a hotspot as its goal makes the line flash. On the way to a hotspot the
    // sentence itself highlights it.
    const bool isSentToGround = KickStarter::stateHandler()->IsInGameplay() && character &&
                                character == KickStarter::player() &&
                                !KickStarter::playerInteraction()->GetHotspotMovingTo();
    if (isSentToGround) verbLineFlashTime = verbLineFlashDuration;
}

// --- Items ---

std::string NineVerbsInterface::OnRequestMenuElementHotspotLabel(Menu* /*ofMenu*/, MenuElement* element, int slot,
                                                                 int language)
{
    const auto* box = engine::Cast<MenuInventoryBox>(element);
    const auto hovered = box ? box->GetInstance(slot) : nullptr;
    // An empty text means that this component has no label to offer, as for other elements and
    // empty slots.
    if (!InvInstance::IsValid(hovered.get())) return {};

    const CursorManager& cursorManager = *KickStarter::cursorManager();
    const auto combine = [=](const std::string& first, const std::string& second)
    { return AdvGame::CombineLanguageString(first, second, language); };
    const std::string label = hovered->GetLabel(language);
    const std::string itemLabel = hovered->invItem->canBeLowerCase ? engine::ToLower(label) : label;

    const auto selected = KickStarter::runtimeInventory()->selectedInstance;
    if (!InvInstance::IsValid(selected.get()))
    {
        // The framework names the verb that was chosen.
        if (KickStarter::playerCursor()->GetSelectedCursor() >= 0) return {};
        return combine(cursorManager.GetLabelFromID(useCursorID, language), itemLabel);
    }
    // With another item selected, the selected one supplies the beginning of the sentence and the
    // hovered one its end.
    if (hovered != selected) return hovered->GetLabelBehind(selected->GetHotspotPrefixLabel(language, true), language);

    // The cursor is over the selected item itself, so the sentence is left open for a second
    // object. If the labels are "Give" and "to", a lamp becomes "Give", then the lamp, then "to".
    const bool isGiven = selected->SelectItemMode() == SelectItemMode::Give;
    const auto& tail = isGiven ? cursorManager.hotspotPrefix4 : cursorManager.hotspotPrefix2;
    const std::string verb = cursorManager.GetLabelFromID(isGiven ? giveCursorID : useCursorID, language);
    return combine(combine(verb, itemLabel), tail ? tail->GetLabel(language) : std::string());
}

void NineVerbsInterface::OnMenuElementClick(Menu* /*ofMenu*/, MenuElement* element, int slot, int buttonPressed)
{
    const auto* box = engine::Cast<MenuInventoryBox>(element);
    const auto clicked = box ? box->GetInstance(slot) : nullptr;
    if (!InvInstance::IsValid(clicked.get())) return;

    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const auto selected = inventory.selectedInstance;
    const bool isAnySelected = InvInstance::IsValid(selected.get());
    if (buttonPressed == static_cast<int>(MouseState::RightClick))
    {
        // A right click starts from the clicked item, whereas a single click on another item
        // starts from the selected one. Without a selection a right click does nothing to the
        // items.
        if (isAnySelected) clicked->Combine(selected.get(), false);
    }
    else if (buttonPressed == static_cast<int>(MouseState::SingleClick))
    {
        const int verb = KickStarter::playerCursor()->GetSelectedCursorID();
        // With no verb chosen the ID is negative and the item is simply used. Once an item is
        // selected the verb no longer counts: a click on the same item puts it away, and one on
        // another combines the two.
        if (!isAnySelected) clicked->Use(verb >= 0 ? verb : useCursorID);
        else if (clicked == selected) inventory.SetNull();
        else selected->Combine(clicked.get(), false);
    }
    // Reached after any click on a valid item, even when neither branch acted. Clicks on empty
    // slots and other elements have returned before and keep their click.
    if (PlayerInput* input = KickStarter::playerInput()) input->ResetClick();
}

} // namespace Vel::Templates::NineVerbs
