#include "characters/Char.h"
#include "characters/Expression.h"
#include "engine/audio/AudioSource.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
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

// --- Where its subtitles are ---

engine::Vector3 Char::GetSpeechWorldPosition() const
{
    if (speechMenuPlacement) return speechMenuPlacement->GetPosition();

    engine::Vector3 place = GetTransform().GetPosition();
    const auto* renderer = _spriteRenderer ? _spriteRenderer.Get()
                           : spriteChild   ? spriteChild->GetComponent<engine::SpriteRenderer>()
                                           : nullptr;
    if (renderer) place.y = renderer->GetBounds().Max().y;
    return place;
}

engine::Vector2 Char::GetSpeechScreenPosition(bool keepWithinScreen) const
{
    const engine::Camera* camera = KickStarter::CameraMain();
    if (!camera) return {};

    const engine::Vector3 place = camera->WorldToViewport(GetSpeechWorldPosition());
    if (!keepWithinScreen) return {place.x, 1 - place.y};
    return {engine::Clamp01(place.x), engine::Clamp01(1 - place.y)};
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

int Char::GetLipSyncFrame() const
{
    return isTalking() && !lipSyncShapes.empty() ? lipSyncShapes.front().frame : 0;
}

float Char::GetLipSyncNormalised() const
{
    return 0;
}

bool Char::LipSyncSceneObject() const
{
    return false;
}

int Char::GetExpressionID() const
{
    return currentExpression ? currentExpression->ID : 0;
}

} // namespace Vel
