#pragma once
#include "menus/MenuElement.h"
#include "scripting/LerpUtils.h"

namespace Vel
{

class Conversation;
class Timer;

enum class Vel_TimerType
{
    Conversation, ///< what is left to choose an option
    QuickTimeEventProgress,
    QuickTimeEventRemaining,
    LoadingProgress,
    Timer
};
ENUM_NAMES(Vel_TimerType, Conversation, QuickTimeEventProgress, QuickTimeEventRemaining, LoadingProgress, Timer)

/// Shows as a bar how far something is.
class MenuTimer : public MenuElement
{
    REFLECT(MenuTimer, MenuElement, timerType, timerID, doInvert, smoothingFactor, autoSetVisibility, timerTexture,
            uiSelectableHideStyle)

public:
    Vel_TimerType timerType = Vel_TimerType::Conversation;
    int timerID = 0;
    bool doInvert = false;
    float smoothingFactor = 0;      ///< from 0 to 1, which is the smoothest
    bool autoSetVisibility = false; ///< only shows for conversations that have a time limit
    engine::Ref<engine::Texture> timerTexture;
    UISelectableHideStyle uiSelectableHideStyle = UISelectableHideStyle::DisableObject;

    MenuTimer();

    /// From 0 to 1, as it is and not as it shows.
    float GetProgress();

    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void OnMenuTurnOn(Menu* menu) override;
    void RecalculateSize(MenuSource source) override;
    ElementSource FindSource() const override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;

private:
    static constexpr float notShownYet = -1;

    static Conversation* FindConversation();

    float progress = notShownYet; ///< smooth, and not inverted
    LerpUtils::FloatLerp progressSmoothing;
    engine::Ref<Timer> timer;
    engine::Rect timerRect; ///< of the bar
};

} // namespace Vel
