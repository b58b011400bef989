// How a line shows, frame by frame
#include "characters/Char.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"
#include "speech/SpeechManager.h"

namespace Vel
{

// Gives null at -1 and past the last gap. The pointer leads into `speechGaps`, so it must not
// outlive a change to that list.
const SpeechGap* Speech::CurrentGap() const
{
    return gapIndex >= 0 && gapIndex < std::ssize(speechGaps) ? &speechGaps[gapIndex] : nullptr;
}

// The timers run first, then a pause either holds back the rest or ends, and only then does the
// text move on. `endTime` shrinks only without a pause, and once the voice is silent or, for a
// line without one, the text no longer scrolls.
void Speech::UpdateDisplay()
{
    const auto countDown = [](float& seconds)
    {
        if (seconds > 0) seconds -= engine::clock.GetFrameTime();
    };
    countDown(minSkipTime);
    countDown(minDisplayTime);
    countDown(pauseEndTime);

    if (pauseGap)
    {
        // A timed pause of 0 seconds, as tokens have, ends on the next frame.
        if (pauseIsIndefinite ? PlayerCanAnswer() : pauseEndTime > 0) return;
        EndPause();
    }
    else if (hasAudio ? !IsPlayingAudio() : !IsScrolling())
    {
        if (hasAudio && !audioSource && endTime > 0)
        {
            VelDebug::LogWarning("No AudioSource found to play speech for " + ToString() +
                                 " - has their Speech AudioSource been assigned?");
        }
        countDown(endTime);
    }
    if (hasAudio && !IsPlayingAudio() && engine::clock.timeScale > 0) StopTalking();

    if (CanScroll())
    {
        // The frame that completes the text also gives false, so the end is checked from the next
        // frame on.
        if (!Scroll()) return;
    }
    else
    {
        ShowToGap();
        if (continueIndex >= 0 && continueTime > 0)
        {
            countDown(continueTime);
            if (continueTime <= 0) AllowToContinue();
        }
    }
    EndWhenTimeIsUp();
}

/// Of a text that doesn't scroll.
void Speech::ShowToGap()
{
    if (!CurrentGap())
    {
        displayText = log.fullText;
        return;
    }

    // A copy: listeners may give the line another text.
    const SpeechGap gap = *CurrentGap();
    const std::u32string_view text = characters;
    displayText = ToText(text.substr(0, gap.characterIndex));
    currentCharIndex = gap.characterIndex;

    // Waits and tokens stop here until `EndPause` moves `gapIndex` on. An expression has a wait of
    // -1 and moves on at once, one gap a frame.
    if (gap.pauseIsIndefinite || gap.waitTime >= 0)
    {
        pauseGap = true;
        pauseIsIndefinite = gap.pauseIsIndefinite;
        pauseEndTime = gap.pauseIsIndefinite ? 0 : gap.waitTime;
        gap.CallEvent(*this);
        return;
    }
    ++gapIndex;
    if (speaker) speaker->SetExpression(gap.expressionID);
}

/// True once all of the text shows.
bool Speech::Scroll()
{
    if (scrollAmount >= 1)
    {
        displayText = GetTextPortion(static_cast<int>(characters.size()));
        return true;
    }
    const float length = static_cast<float>(characters.size());
    // Half of `textScrollSpeed` is the number of characters a second, whatever the length: at
    // speed 40, a frame of 0.05 seconds adds 40 * 0.05 * 0.5 = 1 character, which is 0.02 of a
    // text of 50. An empty text counts as complete, which avoids dividing by 0.
    scrollAmount =
        length == 0 ? 1 : scrollAmount + Settings().textScrollSpeed * engine::clock.GetFrameTime() * 0.5f / length;
    if (scrollAmount >= 1) StopScrolling();

    // A place within the text may come back from its part of the length a little too low.
    constexpr float rounding = 0.001f;
    const int index = static_cast<int>(scrollAmount * length + rounding);
    // `currentCharIndex` starts at 0 too, so without the first test the text for index 0 would not
    // be set.
    if (index == 0 || index != currentCharIndex)
    {
        currentCharIndex = index;
        const std::string portion = GetTextPortion(index);
        const bool hasGrown = portion.size() > displayText.size();
        displayText = portion;
        Dialog* dialog = KickStarter::dialog();
        if (hasGrown && !hasAudio && dialog) dialog->PlayScrollAudio(speaker);
    }

    // A long frame can run past the gap, so the text is cut back to it.
    if (const SpeechGap* gap = CurrentGap(); gap && HasPassedIndex(gap->characterIndex))
    {
        displayText = GetTextPortion(gap->characterIndex);
        SetPauseGap();
    }
    else if (continueIndex >= 0 && HasPassedIndex(continueIndex))
    {
        continueIndex = -1;
        AllowToContinue();
    }
    return false;
}

void Speech::StopScrolling()
{
    displayText = log.textWithRichTextTags;
    scrollAmount = 1;
    currentCharIndex = static_cast<int>(characters.size());
    if (holdForever) AllowToContinue();
    Announce(&EventManager::Call_OnEndSpeechScroll);
    Announce(&EventManager::Call_OnCompleteSpeechScroll);
}

// Needs a current gap. The -1 of an expression becomes 0, so it pauses until the next frame, as a
// token does. Only real waits announce that scrolling has ended.
void Speech::SetPauseGap()
{
    const SpeechGap gap = *CurrentGap();
    SetCharIndex(gap.characterIndex);
    pauseGap = true;
    pauseIsIndefinite = gap.pauseIsIndefinite;
    pauseEndTime = std::max(gap.waitTime, 0.0f);

    if (gap.waitTime >= 0) gap.CallEvent(*this);
    else if (!gap.pauseIsIndefinite && speaker) speaker->SetExpression(gap.expressionID);

    if (gap.pauseIsIndefinite || gap.waitTime > 0) Announce(&EventManager::Call_OnEndSpeechScroll);
}

void Speech::EndPause()
{
    pauseEndTime = 0;
    pauseGap = false;
    pauseIsIndefinite = false;
    // Without this step the same gap would start its pause again.
    ++gapIndex;
    if (CanScroll()) Announce(&EventManager::Call_OnStartSpeechScroll);
}

void Speech::EndWhenTimeIsUp()
{
    if (endTime > 0 || minDisplayTime > 0) return;

    // Nobody waits for narration in the background, so it may stay until a script stops it.
    const bool mayStay = isBackground ? !Settings().displayForever : PlayerCanAnswer();
    // A background line stays only with `displayForever` off, so the branch below concerns
    // blocking lines.
    if (!IsDisplayedForever() || !mayStay || holdForever) EndMessage(false);
    else if (Settings().displayForever && !Settings().playAnimationForever && !IsPlayingAudio()) StopTalking();
}

} // namespace Vel
