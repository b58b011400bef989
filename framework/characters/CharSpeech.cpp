#include "characters/Char.h"
#include "characters/Expression.h"
#include "characters/LipSyncTexture.h"
#include "characters/animation/AnimEngine.h"
#include "effects/Shapeable.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/AnimLayer.h"
#include "scripting/MoveMethod.h"
#include "scripting/Records.h"
#include "sound/Sound.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Speech.h"
#include "speech/SpeechManager.h"
#include <utility>

namespace Vel
{

// --- Its name ---

std::string Char::GetName(int languageNumber) const
{
    if (speechLabel.empty()) return GetName();

    // Who has never been active has no ID to display yet.
    const int id = displayLineID >= 0 ? displayLineID : lineID;
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    return languages->GetTranslation(speechLabel, id, languageNumber, GetTranslationType(0));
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
    if (const float height = GetBodyHeight(); height > 0)
        return place + (SceneSettings::IsTopDown() ? engine::Vector3::Forward : upDirection) * height;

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
    return activeSpeech && activeSpeech->IsAnimating();
}

void Char::OnStartSpeech(Speech* speech)
{
    if (speech && speech->speaker == this) activeSpeech = speech;
}

void Char::OnStopSpeech(Speech* speech)
{
    if (speech && (speech == activeSpeech || speech->speaker == this)) activeSpeech = nullptr;
}

void Char::StopSpeaking()
{
    CloseMouth();
    lipSyncShapes.clear();
    isLipSyncing = false;
    if (speechAudioSource) speechAudioSource->Stop();
}

void Char::SetSpeechVolume(float volume)
{
    if (speechSound) return speechSound->SetVolume(volume);

    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isMixed = settings->volumeControl == VolumeControl::AudioMixerGroups;
    if (speechAudioSource && !isMixed) speechAudioSource->volume = volume;
}

// --- Its mouth ---

void Char::StartLipSync(std::vector<LipSyncShape> shapes)
{
    lipSyncShapes = std::move(shapes);
    isLipSyncing = true;
}

void Char::ProcessLipSync()
{
    if (lipSyncShapes.size() < 2 || engine::clock.GetTime() < lipSyncShapes[1].timeIndex) return;

    lipSyncShapes.erase(lipSyncShapes.begin());
    const LipSyncShape& shape = lipSyncShapes.front();
    const LipSyncOutput output = KickStarter::speechManager()->lipSyncOutput;
    if (output == LipSyncOutput::SceneObjectTexture && lipSyncTexture) lipSyncTexture->SetFrame(shape.frame);
    if (output != LipSyncOutput::PortraitAndSceneObject || !shapeable) return;

    // A face begins to take the next shape early.
    const LipSyncShape* next = lipSyncShapes.size() > 1 ? &lipSyncShapes[1] : nullptr;
    const float time = next ? (next->timeIndex - shape.timeIndex) * lipSyncBlendShapeSpeedFactor : 0.2f;
    shapeable->SetActiveKey(lipSyncGroupID, next ? next->frame : 0, 100, time, MoveMethod::Smooth);
}

void Char::CloseMouth()
{
    engine::ClipPlayer* player = isLipSyncing ? GetAnimation() : nullptr;
    if (player) player->StopLayer(AdvGame::GetAnimLayerInt(AnimLayer::Mouth));

    const SpeechManager* manager = KickStarter::speechManager();
    if (shapeable && manager->lipSyncOutput == LipSyncOutput::PortraitAndSceneObject)
        shapeable->DisableAllKeys(lipSyncGroupID, 0.1f, MoveMethod::Curved);
    else if (lipSyncTexture && manager->lipSyncOutput == LipSyncOutput::SceneObjectTexture) lipSyncTexture->SetFrame(0);
}

int Char::GetLipSyncFrame() const
{
    return isTalking() && !lipSyncShapes.empty() ? lipSyncShapes.front().frame : 0;
}

float Char::GetLipSyncNormalised() const
{
    const SpeechManager* manager = KickStarter::speechManager();
    if (lipSyncShapes.empty() || manager->phonemes.empty()) return 0;
    return static_cast<float>(lipSyncShapes.front().frame) / static_cast<float>(manager->phonemes.size());
}

bool Char::LipSyncSceneObject() const
{
    const SpeechManager* manager = KickStarter::speechManager();
    return isLipSyncing && manager->lipSyncOutput == LipSyncOutput::PortraitAndSceneObject;
}

// --- Its portrait and its expressions ---

CursorIconBase* Char::GetPortrait() const
{
    const bool hasOwnPortrait = useExpressions && currentExpression && currentExpression->portraitIcon &&
                                currentExpression->portraitIcon->texture;
    return (hasOwnPortrait ? currentExpression->portraitIcon : portraitIcon).get();
}

engine::Sprite* Char::GetPortraitSprite()
{
    CursorIconBase* portrait = GetPortrait();
    if (!CursorIconBase::IsValid(portrait)) return nullptr;
    if (!portrait->isAnimated) return portrait->GetSprite();
    return isLipSyncing ? portrait->GetAnimatedSprite(GetLipSyncFrame()) : portrait->GetAnimatedSprite(isTalking());
}

void Char::SetExpression(int ID)
{
    const engine::Ref<Expression> previous = std::exchange(currentExpression, nullptr);
    if (ID != noExpression)
    {
        currentExpression = FindRecord(expressions, &Expression::ID, ID);
        if (!currentExpression)
        {
            VelDebug::LogWarning(
                "Cannot find expression with ID = " + std::to_string(ID) + " on character " + GetName(), this);
            return;
        }
    }
    if (AnimEngine* animation = GetAnimEngine()) animation->OnSetExpression();

    if (currentExpression != previous) EventManager::Call_OnCharacterSetExpression(this, currentExpression);
}

void Char::SetExpression(const std::string& name)
{
    if (const Expression* expression = FindRecord(expressions, &Expression::label, name))
        return SetExpression(expression->ID);
    VelDebug::LogWarning("Cannot find expression with name = " + name + " on character " + GetName(), this);
}

void Char::ClearExpression()
{
    if (currentExpression) SetExpression(noExpression);

    if (portraitIcon) portraitIcon->Reset(true);
    for (const auto& expression : expressions)
    {
        if (expression && expression->portraitIcon) expression->portraitIcon->Reset(true);
    }
}

int Char::GetExpressionID() const
{
    return currentExpression ? currentExpression->ID : 0;
}

int Char::GetExpressionID(const std::string& label) const
{
    if (label == "None" || label == "none") return noExpression;

    const Expression* expression = FindRecord(expressions, &Expression::label, label);
    return expression ? expression->ID : -1;
}

} // namespace Vel
