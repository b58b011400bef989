// How the player skips a line
#include "characters/Char.h"
#include "engine/audio/AudioSource.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "speech/Speech.h"
#include "speech/SpeechManager.h"
#include <algorithm>

namespace Vel
{

bool Speech::SkipSpeechInput() const
{
    PlayerInput* input = KickStarter::playerInput();
    if (minSkipTime > 0 || preventSkipping || !input) return false;
    if (holdForever && log.textWithRichTextTags == displayText) return false;

    const MouseState mouse = input->GetMouseState(true);
    const bool isClicked = IsClick(mouse) || mouse == MouseState::RightClick;
    const bool isMeant = isClicked && !input->GetPress().IsOnControl();
    return (Settings().canSkipWithMouseClicks && isMeant) || input->InputGetButtonDown("SkipSpeech");
}

/// By the settings.
bool Speech::CanBeSkipped() const
{
    if (!isBackground) return Settings().allowSpeechSkipping;
    return Settings().allowGameplaySpeechSkipping && (Settings().allowSpeechSkipping || IsDisplayedForever());
}

/// Otherwise the line doesn't wait for that.
bool Speech::PlayerCanAnswer() const
{
    const StateHandler* state = KickStarter::stateHandler();
    return state->InputSystemIsEnabled() && !preventSkipping && (!isBackground || CanBeSkipped());
}

void Speech::UpdateInput()
{
    if (!isSkippable) return;

    const bool waitsForPlayer = pauseGap && !isBackground;
    const bool staysForPlayer = !isBackground && IsDisplayedForever();
    if (!waitsForPlayer && !staysForPlayer && !CanBeSkipped()) return;
    if (!SkipSpeechInput()) return;

    PlayerInput* input = KickStarter::playerInput();
    if (waitsForPlayer)
    {
        if (!pauseIsIndefinite && !Settings().allowSpeechSkipping) return;
        input->ResetMouseClick();
        return EndPause();
    }
    input->ResetMouseClick();

    const StateHandler* state = KickStarter::stateHandler();
    if (staysForPlayer && !state->IsInCutscene())
    {
        VelDebug::LogWarning("Cannot skip the line " + log.fullText +
                             " because it is not background speech but the gameState is not a Cutscene! Either mark it "
                             "as background speech, or initiate a scripted cutscene with "
                             "Vel.KickStarter.stateHandler.StartCutscene ();");
        return;
    }
    if (!state->IsInCutscene() && !(Settings().allowGameplaySpeechSkipping && state->IsInGameplay())) return;

    if (IsScrolling())
    {
        switch (Settings().ifSkipWhileScrolling)
        {
        case IfSkipWhileScrolling::DisplayFullText: return staysForPlayer ? CompleteText() : SkipScrolling();
        case IfSkipWhileScrolling::SkipToNextWaitToken: return SkipScrolling();
        case IfSkipWhileScrolling::DoNothing: return;
        case IfSkipWhileScrolling::EndLine: break;
        }
    }
    EndMessage(true);
    EventManager::Call_OnSkipSpeech(this, false);
}

/// Shows all of the text, and lets come at once what still waits in it.
void Speech::CompleteText()
{
    StopScrolling();

    const std::vector<SpeechGap> left(
        speechGaps.begin() + std::clamp<std::ptrdiff_t>(gapIndex, 0, std::ssize(speechGaps)), speechGaps.end());
    for (const SpeechGap& gap : left)
        gap.CallEvent(*this);
    const auto expression = std::find_if(
        left.rbegin(), left.rend(), [](const SpeechGap& gap) { return gap.waitTime < 0 && !gap.pauseIsIndefinite; });
    if (expression != left.rend() && speaker) speaker->SetExpression(expression->expressionID);

    if (continueIndex >= 0)
    {
        continueIndex = -1;
        AllowToContinue();
    }
    EventManager::Call_OnSkipSpeech(this, true);
}

/// On to the next place where the text stops, or else to its end.
void Speech::SkipScrolling()
{
    if (pauseGap) return EndPause();

    const bool stopsAtWaits = Settings().ifSkipWhileScrolling == IfSkipWhileScrolling::SkipToNextWaitToken;
    while (CurrentGap() && CurrentGap()->waitTime >= 0 && !stopsAtWaits)
    {
        const SpeechGap passed = *CurrentGap();
        ++gapIndex;
        passed.CallEvent(*this);
    }
    if (const SpeechGap* gap = CurrentGap())
    {
        displayText = GetTextPortion(gap->characterIndex);
        currentCharIndex = gap->characterIndex;
        return SetPauseGap();
    }
    ExtendTime();
    StopScrolling();
}

/// A text that is shown at once stays as long as the rest of it would have scrolled.
void Speech::ExtendTime()
{
    if (!CanScroll() || hasAudio || Settings().scrollingTextFactorsLength) return;

    const float rest = 1 - scrollAmount;
    endTime = std::max(endTime,
                       rest * Settings().screenTimeFactor * static_cast<float>(GetLengthWithoutRichText(log.fullText)));
}

} // namespace Vel
