/*
 * Keeps the face of a character in step with what it says. StartLipSync takes a list of timed
 * mouth shapes, and Update drops those whose time is over, so that the front one is current for
 * the texture, the frame getters and the portrait. Whether it talks depends on `line`, which the
 * start and stop of a speech set, while isLipSyncing is a separate flag. The speech manager's
 * lipSyncOutput decides whether a texture or blend shapes show the mouth. The expression chooses
 * the portrait, or else the character's own is used.
 */
#include "characters/CharSpeech.h"
#include "characters/Char.h"
#include "characters/Expression.h"
#include "characters/LipSyncTexture.h"
#include "characters/animation/AnimEngine.h"
#include "effects/Shapeable.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIconBase.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/AdvGame.h"
#include "scripting/AnimLayer.h"
#include "scripting/MoveMethod.h"
#include "scripting/Records.h"
#include "speech/Speech.h"
#include "speech/SpeechManager.h"
#include <utility>

namespace Vel
{

void CharSpeech::FindParts()
{
    // Either part may be missing, so the methods below test for it before use.
    shapeable = character.Owner().GetComponentInChildren<Shapeable>(true);
    lipSyncTexture = character.Owner().GetComponentInChildren<LipSyncTexture>(true);
}

// --- Its line ---

bool CharSpeech::IsTalking() const
{
    return line && line->IsAnimating();
}

void CharSpeech::OnStart(Speech* speech)
{
    if (speech && speech->speaker == &character) line = speech;
}

void CharSpeech::OnStop(Speech* speech)
{
    if (speech && (speech == line || speech->speaker == &character)) line = nullptr;
}

// --- Its mouth ---

void CharSpeech::StartLipSync(std::vector<LipSyncShape> newShapes)
{
    shapes = std::move(newShapes);
    isLipSyncing = true;
}

void CharSpeech::Update()
{
    // The last shape stays until Stop. With shapes at 0, 0.2 and 0.5, the first is dropped at 0.2
    // and the second at 0.5. One call drops at most one, so after a long frame the list catches up
    // over the next calls.
    if (shapes.size() < 2 || engine::clock.GetTime() < shapes[1].timeIndex) return;

    shapes.erase(shapes.begin());
    const LipSyncShape& shape = shapes.front();
    const LipSyncOutput output = KickStarter::speechManager()->lipSyncOutput;
    if (output == LipSyncOutput::SceneObjectTexture && lipSyncTexture) lipSyncTexture->SetFrame(shape.frame);
    if (output != LipSyncOutput::PortraitAndSceneObject || !shapeable) return;

    // A face begins to take the next shape early.
    const LipSyncShape* next = shapes.size() > 1 ? &shapes[1] : nullptr;
    // With this shape at 0.2, the next at 0.5 and a factor of 0.5, the change takes 0.15. After
    // the last shape the face goes to key 0 in 0.2.
    const float time = next ? (next->timeIndex - shape.timeIndex) * character.lipSyncBlendShapeSpeedFactor : 0.2f;
    shapeable->SetActiveKey(character.lipSyncGroupID, next ? next->frame : 0, 100, time, MoveMethod::Smooth);
}

void CharSpeech::Stop()
{
    // The mouth is closed first, as CloseMouth stops the animation layer only while isLipSyncing
    // is still set.
    CloseMouth();
    shapes.clear();
    isLipSyncing = false;
}

void CharSpeech::CloseMouth()
{
    engine::ClipPlayer* player = isLipSyncing ? character.GetAnimation() : nullptr;
    if (player) player->StopLayer(AdvGame::GetAnimLayerInt(AnimLayer::Mouth));

    const SpeechManager* manager = KickStarter::speechManager();
    if (shapeable && manager->lipSyncOutput == LipSyncOutput::PortraitAndSceneObject)
        shapeable->DisableAllKeys(character.lipSyncGroupID, 0.1f, MoveMethod::Curved);
    else if (lipSyncTexture && manager->lipSyncOutput == LipSyncOutput::SceneObjectTexture) lipSyncTexture->SetFrame(0);
}

int CharSpeech::GetFrame() const
{
    return IsTalking() && !shapes.empty() ? shapes.front().frame : 0;
}

float CharSpeech::GetFrameNormalised() const
{
    const SpeechManager* manager = KickStarter::speechManager();
    // Without phonemes the division below would be by zero. Frame 3 of 8 phonemes gives 0.375.
    if (shapes.empty() || manager->phonemes.empty()) return 0;
    return static_cast<float>(shapes.front().frame) / static_cast<float>(manager->phonemes.size());
}

bool CharSpeech::MovesSceneObject() const
{
    const SpeechManager* manager = KickStarter::speechManager();
    return isLipSyncing && manager->lipSyncOutput == LipSyncOutput::PortraitAndSceneObject;
}

// --- Its expression ---

void CharSpeech::SetExpression(int ID)
{
    // The old expression is taken out first, so an unknown ID leaves the character with none, and
    // neither the animation nor the event hears of it.
    const engine::Ref<Expression> previous = std::exchange(expression, nullptr);
    if (ID != noExpression)
    {
        expression = FindRecord(character.expressions, &Expression::ID, ID);
        if (!expression)
        {
            VelDebug::LogWarning("Cannot find expression with ID = " + std::to_string(ID) + " on character " +
                                     character.GetName(),
                                 &character);
            return;
        }
    }
    if (AnimEngine* animation = character.GetAnimEngine()) animation->OnSetExpression();

    // The animation is told each time, the event only of a real change.
    if (expression != previous) EventManager::Call_OnCharacterSetExpression(&character, expression);
}

void CharSpeech::SetExpression(const std::string& name)
{
    // An unknown name leaves the present expression in place, unlike an unknown ID.
    if (const Expression* named = FindRecord(character.expressions, &Expression::label, name))
        return SetExpression(named->ID);
    VelDebug::LogWarning("Cannot find expression with name = " + name + " on character " + character.GetName(),
                         &character);
}

void CharSpeech::ClearExpression()
{
    if (expression) SetExpression(noExpression);

    if (character.portraitIcon) character.portraitIcon->Reset(true);
    // Not only the current one: another expression's portrait may have been shown and left in
    // mid-animation.
    for (const auto& other : character.expressions)
    {
        if (other && other->portraitIcon) other->portraitIcon->Reset(true);
    }
}

int CharSpeech::GetExpressionID(const std::string& label) const
{
    if (label == "None" || label == "none") return noExpression;

    const Expression* named = FindRecord(character.expressions, &Expression::label, label);
    // -1 means that the label is unknown, which differs from noExpression, the answer for "None".
    return named ? named->ID : -1;
}

// --- Its portrait ---

CursorIconBase* CharSpeech::GetPortrait() const
{
    // An expression whose portrait has no texture falls back to the character's own portrait.
    const bool hasOwnPortrait =
        character.useExpressions && expression && expression->portraitIcon && expression->portraitIcon->texture;
    return (hasOwnPortrait ? expression->portraitIcon : character.portraitIcon).get();
}

engine::Sprite* CharSpeech::GetPortraitSprite() const
{
    CursorIconBase* portrait = GetPortrait();
    if (!CursorIconBase::IsValid(portrait)) return nullptr;
    if (!portrait->isAnimated) return portrait->GetSprite();
    // With lip sync the current mouth shape picks the frame. Without it the portrait only learns
    // whether the character talks.
    return isLipSyncing ? portrait->GetAnimatedSprite(GetFrame()) : portrait->GetAnimatedSprite(IsTalking());
}

} // namespace Vel
