/*
 * Runs the life of a menu: it turns on and off, fades, and hands a hotspot, item or speech to its
 * elements. The state rests on isEnabled, isFading, fadeType and transitionProgress, which goes
 * from 0 for off to 1 for fully on. TurnOn and TurnOff set these and start a fade,
 * HandleTransition moves it along in real time, and FinishOff leaves the menu off.
 * UpdateTransition and SetAnimState turn the progress into offsets, transparency or animation.
 * EventManager and PlayerMenus hear of the changes, and action lists can run at both ends.
 */
#include "menus/Menu.h"
#include "camera/MainCamera.h"
#include "engine/animation/Animator.h"
#include "engine/app/TypeHelp.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Copy.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/MenuElement.h"
#include "menus/MenuManager.h"
#include "menus/MenuSystem.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuDialogList.h"
#include "menus/elements/MenuInteraction.h"
#include "menus/elements/MenuSavesList.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "speech/Speech.h"

REGISTER_TYPE(Vel::Menu)

namespace Vel
{

namespace
{

// The constants exist for their initialisers, which attach these notes to the types during static
// initialisation.
const bool isMenuExplained = engine::TypeHelp::AddNote(
    &Menu::StaticType, "'manualPosition' is in percent of the screen. For a menu that follows something, such as the "
                       "cursor, [50, 50] lies right there, and [50, 60] a tenth of the screen below.");
const bool isNarrationExplained = engine::TypeHelp::AddNote(
    &Menu::StaticType,
    "A menu above the speaking character has no place for what nobody says: let its 'speechMenuType' "
    "be 'CharactersOnly', and that of another one 'NarrationOnly'.");
const bool isOrderExplained = engine::TypeHelp::AddNote(
    &MenuManager::StaticType, "'menus' are drawn in their order, so a later one lies in front of those before it.");

} // namespace

std::string Menu::ToString() const
{
    const std::string text = "Menu ID " + std::to_string(id);
    return title.empty() ? text : text + "; " + title;
}

// --- What it is now ---

bool Menu::CanPause() const
{
    // TurnOff reads this too: a menu that cannot pause leaves its canvas to be switched off by
    // PlayerMenus.
    return IsManualControlled() || appearType == AppearType::MouseOver || appearType == AppearType::OnInteraction;
}

bool Menu::IsManualControlled() const
{
    return appearType == AppearType::Manual || appearType == AppearType::OnInputKey ||
           appearType == AppearType::OnContainer || appearType == AppearType::OnViewDocument;
}

bool Menu::HasTransition() const
{
    // fadeSpeed is how long a fade lasts, so zero means no transition at all.
    if (fadeSpeed <= 0) return false;
    return IsEngineUI() ? uiTransitionType != UITransition::None : transitionType != MenuTransition::None;
}

bool Menu::GetsDuplicated() const
{
    return oneMenuPerSpeech && menuSource != MenuSource::EngineUiInScene &&
           (appearType == AppearType::OnHotspot || appearType == AppearType::WhenSpeechPlays);
}

bool Menu::ShouldTurnOffWhenLoading() const
{
    return IsManualControlled() && Holds<MenuSavesList>();
}

// --- On and off ---

bool Menu::TurnOn(bool doFade)
{
    // A locked menu or one that is already on is refused. One that is fading in reports success
    // and goes on undisturbed; one that is fading out passes and is turned round below.
    if (isLocked || IsOn()) return false;
    if (IsFadingIn()) return true;

    PlayerMenus* menus = KickStarter::playerMenus();
    if (IsEngineUI() && !runtimeCanvas)
    {
        // While the canvas is awaited the menu stays off and the caller gets false.
        if (AwaitCanvas(doFade)) return false;
        LoadEngineUI(true);
    }
    menus->OnTurnOnMenu(*this);
    gameStateWhenTurnedOn = KickStarter::stateHandler()->gameState();
    menus->UpdateMenuPosition(*this, {}, true);
    if (!HasTransition())
    {
        doFade = false;
        needsOneFrameWakeUp = 2;
    }
    selected_element = nullptr;
    selected_slot = 0;
    FreezeAtCursor();

    MenuSystem::OnMenuEnable(this);
    for (const auto& element : elements)
        element->OnMenuTurnOn(this);

    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (IsBlocking() && appearType != AppearType::OnInteraction && interaction) interaction->DeselectHotspot(true);
    Recalculate();
    if (IsEngineUI())
    {
        for (const auto& element : elements)
        {
            if (!element->IsVisible()) element->HideAllUISlots();
        }
    }

    // A menu that was on its way out turns back from where it is.
    isEnabled = true;
    isFading = doFade;
    fadeType = FadeType::fadeIn;
    if (!doFade) transitionProgress = 1;
    // Dates the start back to match the progress: at 0.4 with a fadeSpeed of 2, the fade counts as
    // begun 0.8 ago, and HandleTransition continues from 0.8 / 2 = 0.4.
    fadeStartTime = engine::clock.GetRealTime() - transitionProgress * fadeSpeed;
    dragOffset = {};
    // isEnabled is already true, so an immediate TurnOff from inside the list is not refused and
    // is noticed right after.
    RunList(actionListOnTurnOn);
    if (!isEnabled) return true; // its own script has turned it off again

    EnableUI();
    UpdateTransition();
    SetAnimState();
    menus->UpdateMenuPosition(*this, {}, true);
    EventManager::Call_OnMenuTurnOn(this, !isFading);
    if (!isEnabled) return true; // whoever heard of it has turned it off

    const GameState gameState = KickStarter::stateHandler()->gameState();
    // Keeps an element that has been selected since the reset above.
    if (!selected_element && IsClickable() && CanCurrentlyKeyboardControl(gameState)) menus->FindFirstSelectedElement();
    UpdateInteractability();
    return true;
}

// TurnOn calls this once, so the menu does not follow the cursor from here. Menus drawn on a
// canvas and the others each have their own position field, and only AppearAtCursorAndFreeze acts
// on either.
void Menu::FreezeAtCursor()
{
    const PlayerInput* input = KickStarter::playerInput();
    const MainCamera* camera = KickStarter::mainCamera();
    if (!input || !camera) return;

    if (!IsEngineUI())
    {
        if (positionType == Vel_PositionType::AppearAtCursorAndFreeze)
            SetCentre(camera->ConvertToMenuSpace(input->GetInvertedMouse()) + GetManualOffset());
    }
    else if (uiPositionType == UIPositionType::AppearAtCursorAndFreeze)
    {
        EnableUI();
        const engine::Vector2 place = input->GetMousePosition() + engine::Vector2(0, 1);
        if (runtimeCanvas && uiTransitionType == UITransition::None)
            KickStarter::playerMenus()->RequestRepositionUpdate(this, place);
        else SetCentre(place);
    }
}

bool Menu::TurnOff(bool doFade)
{
    // Comes before the early return, so that it is reset even for a menu that is locked or not yet
    // on.
    awaitingAddressable = 0;
    KickStarter::playerMenus()->OnCloseMenu(*this);
    if (isLocked || !isEnabled) return false;

    doFade = doFade && HasTransition() && !KickStarter::sceneChanger()->IsLoading();
    if (IsFadingOut())
    {
        if (doFade) return true;

        // Cuts the running fade short. The event and the action list are skipped, since they had
        // their turn when the fade began.
        FinishOff(false);
        KickStarter::playerMenus()->OnTurnOffMenu(*this);
        return true;
    }
    EventManager::Call_OnMenuTurnOff(this, !doFade);

    CloseWhatItShows();
    if (doFade)
    {
        isFading = true;
        fadeType = FadeType::fadeOut;
        // Dates the start back by the missing part: at progress 0.75 with a fadeSpeed of 2, a time
        // of 0.5 counts as passed, so a menu caught while fading in leaves from where it is.
        fadeStartTime = engine::clock.GetRealTime() - (1 - transitionProgress) * fadeSpeed;
        SetAnimState();
    }
    else FinishOff(!CanPause());

    RunList(actionListOnTurnOff);
    KickStarter::playerMenus()->OnTurnOffMenu(*this);
    return true;
}

void Menu::Return(bool isOn)
{
    // RunList checks this flag, so neither switch runs an action list; events are still sent.
    isReturning = true;
    if (isOn) TurnOn(false);
    else TurnOff(false);
    isReturning = false;
}

// Unlike TurnOff, this ignores isLocked and does not fade.
void Menu::ForceOff(bool ignoreActionList)
{
    awaitingAddressable = 0;
    KickStarter::playerMenus()->OnCloseMenu(*this);
    if (!isEnabled && !isFading) return;

    // Read before FinishOff changes the state. A menu that is fading out had its list run when
    // TurnOff began the fade.
    const bool runsList = !ignoreActionList && !IsFadingOut();
    EventManager::Call_OnMenuTurnOff(this, true);
    CloseWhatItShows();
    FinishOff(false);
    if (runsList) RunList(actionListOnTurnOff);
    KickStarter::playerMenus()->OnTurnOffMenu(*this);
}

/// Otherwise it would come again.
void Menu::CloseWhatItShows() const
{
    if (appearType == AppearType::OnViewDocument) KickStarter::runtimeDocuments()->CloseDocument();
    const PlayerInput* input = KickStarter::playerInput();
    if (appearType == AppearType::OnContainer && input && input->activeContainer) input->activeContainer->Close();
}

// Brings the menu to fully off. The progress and flags are set first because UpdateTransition and
// SetAnimState read them, and the canvas goes last because SetAnimState ignores an inactive
// animator.
void Menu::FinishOff(bool keepsCanvasForFrame)
{
    transitionProgress = 0;
    isFading = false;
    isEnabled = false;
    UpdateTransition();
    SetAnimState();
    if (keepsCanvasForFrame) KickStarter::playerMenus()->DiableUIInNextFrame(this);
    else DisableUI();
    ClearSpeechText();
}

void Menu::EnableOnStart()
{
    if (appearType == AppearType::Manual && enabledOnStart && !isLocked) TurnOn(false);
}

void Menu::RunList(ActionListAsset* list) const
{
    if (list && !isReturning) AdvGame::RunActionListAsset(list);
}

// --- Coming and going ---

void Menu::HandleTransition()
{
    if (!isEnabled) return;
    if (!isFading)
    {
        if (needsOneFrameWakeUp > 0) --needsOneFrameWakeUp;
        return;
    }
    // In real time, so that it works while the game is paused.
    const double passed = engine::clock.GetRealTime() - fadeStartTime;
    // A fadeSpeed of zero counts as done, which avoids a division by zero. With a fadeSpeed of 2,
    // a passed time of 0.5 gives 0.25; a menu on its way out then stands at 1 - 0.25 = 0.75.
    const auto progress = static_cast<float>(fadeSpeed > 0 ? std::min(passed / fadeSpeed, 1.0) : 1.0);
    if (fadeType == FadeType::fadeIn)
    {
        transitionProgress = progress;
        isFading = progress < 1;
        UpdateTransition();
        return;
    }
    if (progress < 1)
    {
        transitionProgress = 1 - progress;
        UpdateTransition();
        return;
    }
    FinishOff(false);
    // PlayerMenus was told once when the fade began and is told again now that it is over.
    KickStarter::playerMenus()->OnTurnOffMenu(*this);
}

// Gives the part still missing: 1 when off and 0 when fully on, unless a custom curve says
// otherwise. At a progress of 0.5, Linear gives 0.5 and Smooth 0.25.
float Menu::GetFadeProgress() const
{
    switch (panMovement)
    {
    case PanMovement::Linear: return 1 - transitionProgress;
    case PanMovement::Smooth: return (1 - transitionProgress) * (1 - transitionProgress);
    case PanMovement::CustomCurve: break;
    }
    if (timeCurve.keys.empty()) return 1 - transitionProgress;

    const float start = timeCurve.keys.front().time;
    // Stretches the progress over the curve's own span: with keys from 0 to 2, a progress of 0.25
    // reads the curve at 0.5.
    return 1 - timeCurve.Evaluate(engine::Lerp(start, timeCurve.keys.back().time, transitionProgress));
}

float Menu::GetZoom() const
{
    return !IsEngineUI() && transitionType == MenuTransition::Zoom && zoomElements ? zoomAmount : 1;
}

void Menu::UpdateTransition()
{
    const float fadeProgress = GetFadeProgress();
    if (IsEngineUI())
    {
        if (uiTransitionType == UITransition::CanvasGroupFade && canvasGroup && fadeSpeed > 0)
            canvasGroup->alpha = 1 - fadeProgress;
        else if (uiTransitionType == UITransition::CustomAnimationBlend) SetAnimState();
        // The offsets and the zoom below are only for menus without a canvas of the engine.
        return;
    }
    switch (transitionType)
    {
    case MenuTransition::Pan:
    case MenuTransition::FadeAndPan:
    {
        const float distance = fadeProgress * panDistance;
        // panDirection serves as the index, so this order has to match its enum.
        constexpr engine::Vector2 directions[] = {{0, -1}, {0, 1}, {-1, 0}, {1, 0}};
        // With half of the fade missing and a panDistance of 0.4, the menu lies 0.2 of the picture
        // away.
        panOffset = directions[static_cast<int>(panDirection)] * distance * GetPictureArea().Size();
        break;
    }
    case MenuTransition::Zoom:
        zoomAmount = 1 - fadeProgress;
        // Shifts the shrunken menu so that the anchor stays put: 400 wide, anchored at a share of
        // 0.5 and zoomed to 0.25, it moves by 400 * 0.5 * 0.75 = 150.
        panOffset = rect.Size() * engine::ShareOf(zoomAnchor) * (1 - zoomAmount);
        break;
    case MenuTransition::Fade:
    case MenuTransition::None: break;
    }
}

void Menu::SetAnimState()
{
    if (!IsEngineUI() || fadeSpeed <= 0 || !canvasAnimator || !canvasAnimator->Owner().IsActive()) return;

    if (uiTransitionType == UITransition::CustomAnimationBlend) canvasAnimator->SetFloat("OnAmount", OnAmount());
    if (uiTransitionType != UITransition::CustomAnimationStates) return;

    // The animation starts at the matching point, so a menu at progress 0.75 enters "Off" at 0.25.
    if (IsFadingIn()) canvasAnimator->Play("On", 0, transitionProgress);
    else if (IsFadingOut()) canvasAnimator->Play("Off", 0, 1 - transitionProgress);
    else canvasAnimator->Play(isEnabled ? "OnInstant" : "OffInstant", 0, 0.0f);
}

// --- Life ---

void Menu::Copy(const Menu& other)
{
    engine::Copy copy;
    copy.Fields(&other, this, StaticType());
    copy.FollowReferences();
    name = other.name;

    // Null entries have to go before the loop, which calls each element without a check.
    if (std::erase(elements, nullptr) > 0) VelDebug::LogWarning("Null element found in menu " + title, this);
    for (const auto& element : elements)
        element->OnDuplicated();

    const bool follows = uiPositionType == UIPositionType::FollowCursor ||
                         uiPositionType == UIPositionType::AboveSpeakingCharacter ||
                         uiPositionType == UIPositionType::AbovePlayer;
    // Smoothing is only for a canvas made from a template that follows something and does not
    // block.
    canDoSmoothing = positionSmoothing && !IsBlocking() && menuSource == MenuSource::EngineUiTemplate && follows;
}

void Menu::DuplicateInGame(const Menu& other)
{
    isDuplicate = true;
    Copy(other);
}

void Menu::CreateDuplicate(const Menu& menuToCopy)
{
    Copy(menuToCopy);
    if (IsEngineUI()) LoadEngineUI(true);
    Recalculate();
    Initalise();
}

// Sets the off state directly, without the events and action lists of TurnOff.
void Menu::Initalise()
{
    for (const auto& element : elements)
        element->Initialise(this);
    isEnabled = false;
    isFading = false;
    transitionProgress = 0;
    SetAnimState();
    UpdateTransition();
    DisableUI();
}

void Menu::AfterSceneChange()
{
    // A canvas in the scene changes with it, so it is loaded anew, and the menu starts again from
    // off. Other canvases are kept and only have their parts looked up again.
    if (menuSource == MenuSource::EngineUiInScene)
    {
        LoadEngineUI(true);
        Initalise();
        EnableOnStart();
    }
    else if (runtimeCanvas) FindCanvasParts();
    if (IsOff()) DisableUI();
}

// --- Elements ---

MenuElement* Menu::GetElementWithName(const std::string& elementName) const
{
    const auto found = std::ranges::find(elements, elementName, &MenuElement::title);
    return found == elements.end() ? nullptr : found->get();
}

MenuElement* Menu::GetElementWithSceneObject(const engine::SceneObject* object) const
{
    const auto found =
        std::ranges::find_if(elements, [&](const auto& element) { return element->ReferencesObjectOrID(object, 0); });
    return found == elements.end() ? nullptr : found->get();
}

MenuElement* Menu::GetFirstVisibleElement() const
{
    const auto found = std::ranges::find_if(elements, [](const auto& element) { return element->IsVisible(); });
    return found == elements.end() ? nullptr : found->get();
}

// --- What it is for ---

void Menu::SetHotspot(Hotspot* hotspot, std::shared_ptr<InvInstance> invInstance)
{
    forHotspot = hotspot;
    forInvInstance = std::move(invInstance);
}

void Menu::SetSpeech(std::shared_ptr<Speech> newSpeech)
{
    speech = std::move(newSpeech);
    for (const auto& element : elements)
        element->SetSpeech(speech);
}

void Menu::ClearSpeechText()
{
    for (const auto& element : elements)
        element->ClearSpeech();
}

void Menu::MatchInteractions(Hotspot* hotspot, bool /*includeInventory*/)
{
    // Without a hotspot the label and the elements keep what they had; the layout is still redone.
    SetHotspot(hotspot, nullptr);
    if (hotspot) hotspotLabelData.SetData(hotspot, hotspot->GetFullLabel(Options::GetLanguage()));
    for (const auto& element : elements)
    {
        auto* interaction = engine::Cast<MenuInteraction>(element.get());
        if (interaction && hotspot) interaction->MatchInteractions(hotspot->useButtons);
    }
    Recalculate();
}

void Menu::MatchInteractions(InvInstance* invInstance, bool /*includeInventory*/)
{
    // shared_from_this needs an instance that a shared_ptr already owns.
    SetHotspot(nullptr, invInstance ? invInstance->shared_from_this() : nullptr);
    hotspotLabelData = KickStarter::playerMenus()->FindLabelOf(invInstance);
    for (const auto& element : elements)
    {
        auto* interaction = engine::Cast<MenuInteraction>(element.get());
        if (interaction && invInstance) interaction->MatchInteractions(*invInstance);
    }
    Recalculate();
}

// Leaves out the Recalculate that MatchInteractions ends with; so do the next two methods.
void Menu::MatchLookInteraction()
{
    for (const auto& element : elements)
    {
        if (auto* interaction = engine::Cast<MenuInteraction>(element.get()))
            interaction->MatchInteraction(KickStarter::cursorManager()->lookCursor_ID);
    }
}

void Menu::MatchUseInteraction(const Button* button)
{
    for (const auto& element : elements)
    {
        auto* interaction = engine::Cast<MenuInteraction>(element.get());
        if (interaction && button) interaction->MatchUseInteraction(*button);
    }
}

void Menu::HideInteractions()
{
    for (const auto& element : elements)
    {
        if (auto* interaction = engine::Cast<MenuInteraction>(element.get())) interaction->SetIsVisible(false);
    }
}

void Menu::RefreshDialogueOptions()
{
    // TurnOn recalculates anyway, so a menu that is off is skipped.
    if (IsEnabled() && Holds<MenuDialogList>()) Recalculate();
}

} // namespace Vel
