// What speech sounds like, and how mouths move with it
#include "characters/Char.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Text.h"
#include "engine/resources/TextAsset.h"
#include "engine/scene/Scenes.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/VelDebug.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "sound/Sound.h"
#include "speech/Dialog.h"
#include "speech/RuntimeLanguages.h"
#include "speech/SpeechManager.h"
#include <algorithm>

namespace Vel
{

// Takes the source of narratorSound when there is one, builds a "Narrator" object otherwise, and
// keeps the result for later calls. The maximum volume is set again on every call, so a kept
// source doesn't stay at an old level.
engine::AudioSource* Dialog::GetNarratorAudioSource()
{
    if (!narratorAudioSource && narratorSound) narratorAudioSource = narratorSound->audioSource();
    if (!narratorAudioSource)
    {
        engine::SceneObject& narrator = engine::scenes.CreateObject("Narrator");
        EngineVersionHandler::PutInFolder(&narrator, "_Sounds");
        narrator.SetActive(false); // until it is known what it is for, and so how loud
        narratorAudioSource = &narrator.AddComponent<engine::AudioSource>();
        AdvGame::AssignMixerGroup(narratorAudioSource, SoundType::Speech);
        narratorSound = &narrator.AddComponent<Sound>();
        narratorSound->soundType = SoundType::Speech;
        narrator.SetActive(true);
    }
    if (narratorSound) narratorSound->SetMaxVolume();
    return narratorAudioSource;
}

void Dialog::PlayScrollAudio(Char* speaker)
{
    const SpeechManager& settings = *KickStarter::speechManager();
    engine::AudioClip* clip = speaker ? settings.textScrollCLip : settings.narrationTextScrollCLip;
    // The character's own clip goes before the general one. Narration has a general clip of its
    // own, and without any clip the text appears silently.
    if (speaker && speaker->textScrollClip) clip = speaker->textScrollClip;
    if (!clip) return;

    const bool usesSpeech = settings.speechScrollAudioSource == SpeechScrollAudioSource::Speech;
    // Stays null for narration, for a speaker without a source, and when the settings don't choose
    // speech sources; the scene's default sound is then tried below.
    engine::AudioSource* source = speaker && usesSpeech ? speaker->speechAudioSource.Get() : nullptr;
    if (!source)
    {
        if (usesSpeech) GetNarratorAudioSource();
        const SceneSettings* scene = KickStarter::sceneSettings();
        if (!defaultAudioSource && scene && scene->defaultSound)
            defaultAudioSource = scene->defaultSound->audioSource();
        source = defaultAudioSource;
    }
    if (source)
    {
        // Unless every letter is to be heard, a clip that is still playing isn't started again, so
        // one that outlasts the gap between two letters doesn't overlap itself.
        if (settings.playScrollAudioEveryCharacter || !source->IsPlaying()) source->PlayOneShot(clip);
    }
    else if (speaker && usesSpeech)
    {
        VelDebug::LogWarning("Cannot play text scroll audio clip as the speaking character, " + speaker->GetName(0) +
                                 " has no Speech AudioSource defined",
                             speaker);
    }
    else
    {
        VelDebug::LogWarning(
            "Cannot play text scroll audio clip as no 'Default sound' has been defined in the Scene Manager");
    }
}

// --- Lip sync ---

namespace
{

/// The sounds of each shape of the mouth, in lower case.
class Phonemes
{
public:
    // The position of a group is the number of its shape: if the second group is "B/M/P", then
    // "b", "m" and "p" all belong to shape 1.
    explicit Phonemes(const std::vector<std::string>& groups)
    {
        for (const std::string& group : groups)
            shapes.push_back(engine::Split(engine::ToLower(group), "/"));
    }

    // The shape must lie between 0 and Count() - 1, as it isn't checked, and the phoneme must be
    // in lower case already, like the stored ones.
    bool Has(int shape, const std::string& phoneme) const { return std::ranges::count(shapes[shape], phoneme) > 0; }
    int Count() const { return static_cast<int>(shapes.size()); }
    /// The mouth at rest when there is no such sound.
    int Find(std::string_view phoneme) const
    {
        const std::string lower = engine::ToLower(engine::Trim(phoneme));
        for (int shape = 0; shape < Count(); ++shape)
        {
            // A sound that stands in several groups gets the lowest shape.
            if (Has(shape, lower)) return shape;
        }
        return 0;
    }

private:
    std::vector<std::vector<std::string>> shapes;
};

using Shapes = std::vector<LipSyncShape>;

/// "12:AY1" after the line "[Speech]"; the last character of the sound is its stress.
void ReadPamelaFile(const std::vector<std::string>& lines, const Phonemes& phonemes, float speed, Shapes& shapes)
{
    // Applies until the header names another rate; an unreadable one leaves it in place.
    float rate = 24;
    bool isInSpeech = false;
    for (const std::string& line : lines)
    {
        const std::vector<std::string> fields = engine::Split(line, ":");
        if (!isInSpeech)
        {
            // The text searched for contains the colon, so a second field surely exists:
            // "framespersecond:30" gives "30".
            if (engine::Contains(line, "framespersecond:")) rate = engine::ParseFloat(fields[1]).value_or(rate);
            // Header lines end in the continue below, and so does the "[Speech]" line itself;
            // sounds are read from the line after it.
            isInSpeech = engine::Contains(line, "[Speech]");
            continue;
        }
        const auto time = engine::ParseFloat(fields[0]);
        if (fields.size() < 2 || !time) continue;

        const std::string& sound = fields[1];
        // "12:AY1" gives "AY1", cut to "AY" and found as "ay" at time 12. The test for an empty
        // sound keeps size() - 1 from wrapping round.
        shapes.emplace_back(phonemes.Find(sound.substr(0, sound.empty() ? 0 : sound.size() - 1)), *time, speed, rate);
    }
}

/// "phn 120 180 0 ay"
void ReadSapiFile(const std::vector<std::string>& lines, const Phonemes& phonemes, float speed, Shapes& shapes)
{
    for (const std::string& line : lines)
    {
        if (!line.starts_with("phn ")) continue;

        const std::vector<std::string> fields = engine::Split(line, " ");
        // The number of fields is checked first, so that both fields[1] and fields[4] exist. In
        // the example above, 120 is the time and "ay" the sound; the second number isn't used.
        const auto time = fields.size() < 5 ? std::nullopt : engine::ParseFloat(fields[1]);
        if (time) shapes.emplace_back(phonemes.Find(fields[4]), *time, speed, 60);
    }
}

/// "12 MBP"
void ReadPapagayoFile(const std::vector<std::string>& lines, const Phonemes& phonemes, float speed, Shapes& shapes)
{
    for (const std::string& line : lines)
    {
        const std::vector<std::string> fields = engine::Split(line, " ");
        // Exactly two fields are wanted, so a heading of a single word is passed over.
        const auto frame = fields.size() == 2 ? engine::ParseFloat(fields[0]) : std::nullopt;
        if (frame) shapes.emplace_back(phonemes.Find(fields[1]), *frame, speed, 24);
    }
}

// Removes everything from an opening sign through the next closing one: "Hi [wait]you" becomes "Hi
// you" with square brackets.
std::string WithoutSpans(std::string text, char open, char close)
{
    std::size_t start = 0;
    while ((start = text.find(open)) != text.npos)
    {
        const std::size_t end = text.find(close, start);
        // An opening sign that is never closed stays in the text. Without this exit the loop would
        // find it again for ever.
        if (end == text.npos) break;
        text.erase(start, end + 1 - start);
    }
    return text;
}

/// Looks for the sounds in the letters, the longest first.
void ReadText(const std::string& message, const engine::AudioClip* clip, const Phonemes& phonemes, float speed,
              Shapes& shapes)
{
    constexpr int longestPhoneme = 5;
    constexpr float rate = 15;

    const std::string text = WithoutSpans(WithoutSpans(message, '<', '>'), '[', ']');
    std::vector<std::string> letters;
    // Cut into whole code points and not bytes, so that a letter of several bytes counts as one
    // place and isn't torn apart. NextCodePoint moves the position on.
    for (std::size_t position = 0; position < text.size();)
    {
        const std::size_t start = position;
        engine::NextCodePoint(text, position);
        letters.push_back(engine::ToLower(std::string_view(text).substr(start, position - start)));
    }
    const int length = static_cast<int>(letters.size());
    // Stretches the letters over the voice. With speed 1, 30 letters last 30 / 1 / 15 = 2 seconds;
    // a clip of 3 seconds gives a scale of 1.5, so the letter at place 10 gets time 15. Empty text
    // never uses the scale, since the loop below doesn't run.
    const float scale = clip ? clip->GetLength() / (static_cast<float>(length) / speed / rate) : 1;

    for (int place = 0; place < length; ++place)
    {
        // Worked out anew each time because place moves. It keeps the window inside the text: with
        // 7 letters, at place 5, it is min(5, 2) = 2.
        const auto longest = [&] { return std::min(longestPhoneme, length - place); };
        for (int count = longest(); count > 0; --count)
        {
            std::string sound;
            for (int index = place; index < place + count; ++index)
                sound += letters[index];
            for (int shape = 0; shape < phonemes.Count(); ++shape)
            {
                if (!phonemes.Has(shape, sound)) continue;
                // Added before place moves on, so the shape begins with the first letter of its
                // sound.
                shapes.emplace_back(shape, scale * static_cast<float>(place), speed, rate);
                place += count;
                count = longest();
            }
        }
        // The mouth comes to rest where the search stopped, and the outer loop then steps over
        // that letter. If a match has used up the text, place equals length and this rest closes
        // the line.
        shapes.emplace_back(0, scale * static_cast<float>(place), speed, rate);
    }
}

} // namespace

// Picks the reader for the mode, gives it the lines of a file or the words themselves, and sorts
// what it adds by time. The readers only append, so the result always holds at least the closed
// mouth at time 0.
std::vector<LipSyncShape> Dialog::GenerateLipSyncShapes(LipSyncMode mode, int lineID, Char* speaker,
                                                        const std::string& /*language*/, const std::string& message,
                                                        engine::TextAsset* lipsyncOverride,
                                                        engine::AudioClip* audioClip)
{
    const SpeechManager& settings = *KickStarter::speechManager();
    const float speed = settings.lipSyncSpeed;
    const Phonemes phonemes(settings.phonemes);
    Shapes shapes = {LipSyncShape(0, 0, speed, 15)};

    std::vector<std::string> lines;
    // A file belongs to a gathered line with a speaker, so narration and text without an ID get
    // none. The lines then stay empty and the file readers add nothing.
    if (lineID >= 0 && speaker && settings.searchAudioFiles && settings.UseFileBasedLipSyncing())
    {
        const engine::TextAsset* file = lipsyncOverride;
        if (!file) file = KickStarter::runtimeLanguages()->GetSpeechLipsyncFile<engine::TextAsset>(lineID, speaker);
        // "\r\n" has to go first: replacing the single "\r" before it would turn each such line
        // end into two.
        if (file)
            lines = engine::Split(engine::ReplaceAll(engine::ReplaceAll(file->text, "\r\n", "\n"), "\r", "\n"), "\n");
    }

    if (mode == LipSyncMode::ReadPamelaFile) ReadPamelaFile(lines, phonemes, speed, shapes);
    if (mode == LipSyncMode::ReadSapiFile) ReadSapiFile(lines, phonemes, speed, shapes);
    if (mode == LipSyncMode::ReadPapagayoFile) ReadPapagayoFile(lines, phonemes, speed, shapes);
    if (mode == LipSyncMode::FromSpeechText)
    {
        // The voice speaks the first language.
        const SpeechLine* line = settings.GetLine(lineID);
        // If the audio isn't translated and another language is chosen, the player reads the
        // translation but hears the original, so the mouth follows line->text. Otherwise, or
        // without a known line, it follows the message.
        const bool isDubbed = settings.translateAudio || Options::GetLanguage() == 0;
        ReadText(lineID >= 0 && line && !isDubbed ? line->text : message, audioClip, phonemes, speed, shapes);
    }
    // Stable, so shapes with the same time keep the order in which they were added, and the
    // opening rest stays ahead of others at time 0.
    std::ranges::stable_sort(shapes, {}, &LipSyncShape::timeIndex);
    return shapes;
}

} // namespace Vel
