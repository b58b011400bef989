/*
 * Shows how far a conversation's time limit, a quick time event, a scene load or a timer has come.
 * PreDisplay takes the value from GetProgress, smooths it into progress and passes it to the
 * canvas control, or else sizes timerRect, which Display then draws; so PreDisplay has to run
 * first.
 */
#include "menus/elements/MenuTimer.h"
#include "engine/canvas/Slider.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/input/PlayerQTE.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "scripting/Timer.h"
#include "scripting/VariablesManager.h"
#include "speech/Conversation.h"

REGISTER_TYPE(Vel::MenuTimer)

namespace Vel
{

MenuTimer::MenuTimer()
{
    slotSize = {20, 5};
}

void MenuTimer::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuElement::LoadEngineUI(menu, canvas, addEventListeners);
    auto* slider = LinkUIElement<engine::Slider>(canvas);
    if (!slider) return;

    // The control gets the same range as progress. Whole numbers would leave it only empty or
    // full.
    slider->SetIsWhole(false);
    slider->SetLimits(0, 1);
    slider->SetValueSilently(1);
    slider->isInteractable = false;
}

void MenuTimer::OnMenuTurnOn(Menu* menu)
{
    MenuElement::OnMenuTurnOn(menu);
    // The next showing then starts afresh instead of gliding on from where the bar stood when the
    // menu was last open.
    progress = notShownYet;
    progressSmoothing.Reset();
}

Conversation* MenuTimer::FindConversation()
{
    const PlayerInput* input = KickStarter::playerInput();
    return input ? input->activeConversation.Get() : nullptr;
}

void MenuTimer::RecalculateSize(MenuSource source)
{
    const Conversation* conversation = FindConversation();
    // Set before the base class works out the size, so that it goes by the new visibility.
    if (timerType == Vel_TimerType::Conversation && conversation && autoSetVisibility)
        SetIsVisible(conversation->isTimed);
    MenuElement::RecalculateSize(source);
}

ElementSource MenuTimer::FindSource() const
{
    ElementSource source = MenuElement::FindSource();
    // Visibility hangs on the conversation here, so that is part of the source too.
    if (timerType == Vel_TimerType::Conversation && autoSetVisibility) source.Add(FindConversation());
    return source;
}

float MenuTimer::GetProgress()
{
    const PlayerQTE* qte = KickStarter::playerQTE();
    const bool isQTEActive = qte && qte->QTEIsActive();
    switch (timerType)
    {
    case Vel_TimerType::Conversation:
    {
        const Conversation* conversation = FindConversation();
        return conversation && conversation->isTimed ? conversation->GetTimeRemaining() : 0;
    }
    case Vel_TimerType::QuickTimeEventProgress: return isQTEActive ? qte->GetProgress() : 0;
    case Vel_TimerType::QuickTimeEventRemaining: return isQTEActive ? qte->GetRemainingTimeFactor() : 0;
    case Vel_TimerType::LoadingProgress: return KickStarter::sceneChanger()->GetLoadingProgress();
    case Vel_TimerType::Timer:
        // Looked up when first needed and then kept. While none is found, each call looks again
        // and warns.
        if (!timer) timer = KickStarter::variablesManager()->GetTimer(timerID);
        if (timer) return timer->Progress();

        VelDebug::LogWarning("Timer element " + title + " cannot find Timer with ID " + std::to_string(timerID));
        return 0;
    }
    return 0;
}

void MenuTimer::PreDisplay(int /*slot*/, int /*language*/, bool /*isActive*/)
{
    const float target = GetProgress();
    // A loading bar starts empty; others start at their value. Later, smoothing lowers the last
    // argument from 10 towards 0.5: a factor of 0.5 gives 5.25.
    if (progress == notShownYet) progress = timerType == Vel_TimerType::LoadingProgress ? 0 : target;
    else if (smoothingFactor <= 0) progress = target;
    else progress = progressSmoothing.Update(progress, target, 10 - 9.5f * smoothingFactor);

    // Only the shown value is inverted, 0.3 to 0.7. progress must stay as it is, since the next
    // smoothing compares it with the target.
    const float shown = doInvert ? 1 - progress : progress;
    if (auto* slider = engine::Cast<engine::Slider>(GetUIElement(0)))
    {
        slider->SetValueSilently(shown);
        return UpdateUISelectable(slider, uiSelectableHideStyle);
    }
    // Starts from the full size each time, or the bar would shrink with every showing. At 0.25, a
    // width of 40 becomes 10.
    timerRect = relativeRect;
    timerRect.width *= shown;
}

void MenuTimer::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    // Drawn first, so that what the base class draws lies on top.
    if (timerTexture) engine::gui.DrawTexture(ZoomRect(timerRect, zoom), timerTexture);
    MenuElement::Display(style, slot, zoom, isActive);
}

} // namespace Vel
