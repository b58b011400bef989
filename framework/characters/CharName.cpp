// Its name, its voice and where its subtitles are
#include "characters/Char.h"
#include "engine/audio/AudioSource.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/bodies/CharacterController.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "sound/Sound.h"
#include "speech/RuntimeLanguages.h"

namespace Vel
{

// --- Its name ---

std::string Char::GetName(int languageNumber) const
{
    // Without a label of its own it goes by the name that GetName() gives, untranslated.
    if (speechLabel.empty()) return GetName();

    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    return languages->GetTranslation(speechLabel, DisplayLineID(), languageNumber, GetTranslationType(0));
}

// A blank name is refused and the old one stays.
void Char::SetName(const std::string& newName, int newLineID)
{
    if (newName.empty())
    {
        VelDebug::Log("Character " + GetName(0) + " cannot have a blank name.", this);
        return;
    }
    // Before speechLabel changes, since GetName(0) must still give the old name here.
    displayLineID = designedName.FindLineID(GetName(0), DisplayLineID(), newName, newLineID);
    speechLabel = newName;
}

// --- Where its subtitles are ---

engine::Vector3 Char::GetSpeechWorldPosition() const
{
    // A placement set for the subtitles wins over anything measured.
    if (speechMenuPlacement) return speechMenuPlacement->GetPosition();

    engine::Vector3 place = GetTransform().GetPosition();
    // The top of the body. Seen from above, forward takes the place of up.
    if (const float height = GetBodyHeight(); height > 0)
        return place + (SceneSettings::IsTopDown() ? engine::Vector3::Forward : upDirection) * height;

    // With no known height, the upper edge of the sprite serves, its own before that of
    // spriteChild; without either, the position itself.
    const auto* renderer = _spriteRenderer ? _spriteRenderer.Get()
                           : spriteChild   ? spriteChild->GetComponent<engine::SpriteRenderer>()
                                           : nullptr;
    if (renderer) place.y = renderer->GetBounds().Max().y;
    return place;
}

// Turns the viewport's height around, so that y counts from the top: 0.9 becomes 0.1. Without
// keepWithinScreen the result may lie outside 0 to 1, and without a camera it is {0, 0}.
engine::Vector2 Char::GetSpeechScreenPosition(bool keepWithinScreen) const
{
    const engine::Camera* camera = KickStarter::CameraMain();
    if (!camera) return {};

    const engine::Vector3 place = camera->WorldToViewport(GetSpeechWorldPosition());
    if (!keepWithinScreen) return {place.x, 1 - place.y};
    return {engine::Clamp01(place.x), engine::Clamp01(1 - place.y)};
}

// Scaled by the local y scale only: a height of 2 at scale 1.5 gives 3. Zero means that neither a
// controller nor a capsule tells the height, and callers have to expect it.
float Char::GetBodyHeight() const
{
    const float scale = GetTransform().GetLocalScale().y;
    if (_characterController) return _characterController->height * scale;

    const auto* capsule = engine::Cast<engine::CapsuleCollider>(_collider.Get());
    return capsule ? capsule->height * scale : 0;
}

// --- Its voice ---

void Char::StopSpeaking()
{
    face.Stop();
    if (speechAudioSource) speechAudioSource->Stop();
}

void Char::SetSpeechVolume(float volume)
{
    // Where there is a speechSound, it takes the volume and the audio source is not touched here.
    if (speechSound) return speechSound->SetVolume(volume);

    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isMixed = settings->volumeControl == VolumeControl::AudioMixerGroups;
    // With mixer groups in charge of volume, the source keeps the one it has.
    if (speechAudioSource && !isMixed) speechAudioSource->volume = volume;
}

} // namespace Vel
