#pragma once
#include "characters/Expression.h"
#include "characters/NPC.h"
#include "engine/audio/AudioSource.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/StateHandler.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"
#include "tests/support/FrameworkTest.h"

/// Somebody who speaks, while a script holds the game up. Lines show at once, for a tenth of a second for each
/// character.
class SpeechTest : public FrameworkTest
{
protected:
    Vel::SpeechManager& manager = *Vel::KickStarter::speechManager();
    Vel::Dialog& dialog = *Vel::KickStarter::dialog();
    Vel::NPC& anna = Add<Vel::NPC>("Anna");

    SpeechTest()
    {
        manager.scrollSubtitles = false;
        manager.minimumDisplayTime = 0;
        Vel::KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    }

    std::shared_ptr<Vel::Speech> Say(const std::string& text) { return dialog.StartDialog(&anna, text); }

    static void PressSkip() { Vel::KickStarter::playerInput()->SimulateInputButton("SkipSpeech"); }
};
