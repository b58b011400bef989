#include "characters/Char.h"
#include "characters/Expression.h"
#include "engine/audio/AudioSource.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "persistence/Options.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Speech.h"

namespace Vel
{

// --- Its name ---

std::string Char::GetName(int languageNumber) const
{
    if (speechLabel.empty()) return GetName();

    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    return languages ? languages->GetTranslation(speechLabel, displayLineID, languageNumber, GetTranslationType(0))
                     : speechLabel;
}

void Char::SetName(const std::string& newName, int newLineID)
{
    if (newName.empty())
    {
        VelDebug::Log("Character " + GetName(0) + " cannot have a blank name.", this);
        return;
    }
    speechLabel = newName;
    displayLineID = newLineID >= 0 ? newLineID : lineID;
}

// --- Its line ---

bool Char::isTalking() const
{
    return activeSpeech;
}

void Char::OnStartSpeech(Speech* speech)
{
    if (speech && speech->speaker == this) activeSpeech = speech;
}

void Char::OnStopSpeech(Speech* speech)
{
    if (speech && (speech == activeSpeech || speech->speaker == this)) activeSpeech = nullptr;
}

} // namespace Vel
