/*
 * Runs configured events when the player's options change: the language, the subtitles or one of
 * the volumes. Language and subtitles pass the new value straight from the handler to Run. Volume
 * differs, because a single event reports each kind of sound and the handler has to pick out the
 * kind that was chosen.
 */
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventManager.h"
#include "sound/SoundType.h"

namespace Vel
{

class EventOptionsLanguage : public EventBase
{
    REFLECT(EventOptionsLanguage, EventBase)

    std::vector<Variant> Variants() const override { return {{"Options/Change language", "OnChangeLanguage"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::Integer, "Language"}};
    }

    std::string ConditionHelp() const override { return "Whenever the language is set."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnChangeLanguage); }
    // The language arrives as a number and is handed on unchanged, in line with the Integer
    // parameter declared above.
    void React(int language) { Run({language}); }
};

class EventOptionsSubtitles : public EventBase
{
    REFLECT(EventOptionsSubtitles, EventBase)

    std::vector<Variant> Variants() const override { return {{"Options/Change subtitles", "OnChangeSubtitles"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::Boolean, "Subtitles on"}};
    }

    std::string ConditionHelp() const override { return "Whenever Subtitles are toggled."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnChangeSubtitles); }
    void React(bool showSubtitles) { Run({showSubtitles}); }
};

// The order matters: Choice casts the value to an index into Variants. The names matter too, since
// React compares them with those of SoundType.
enum class VolumeType
{
    Music,
    SFX,
    Speech
};
ENUM_NAMES(VolumeType, Music, SFX, Speech)

class EventOptionsVolume : public EventBase
{
    REFLECT(EventOptionsVolume, EventBase, volumeType)

    VolumeType volumeType = VolumeType::Music;

    std::vector<Variant> Variants() const override
    {
        return {{"Options/Change volume/Music", "OnChangeVolume"},
                {"Options/Change volume/SFX", "OnChangeVolume"},
                {"Options/Change volume/Speech", "OnChangeVolume"}};
    }
    int Choice() const override { return static_cast<int>(volumeType); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::Float, "Volume"}};
    }

    std::string ConditionHelp() const override { return "Whenever the " + Word(volumeType) + " volume is changed."; }

    // The three variants share one event, so anyChoice stands in for a position and the sorting is
    // left to React.
    void Listen(bool on) override { Hear<&Self::React, anyChoice>(on, EventManager::OnChangeVolume); }

    void React(SoundType soundType, float volume)
    {
        // The two enums are separate types whose numbers need not agree, so they are compared by
        // name. With SFX chosen, a sound type named "SFX" runs the event and one named "Music"
        // does not. Renaming an entry in just one of the enums would silently stop its event.
        if (engine::NameOf(soundType) == engine::NameOf(volumeType)) Run({volume});
    }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventOptionsLanguage)
REGISTER_TYPE(Vel::EventOptionsSubtitles)
REGISTER_TYPE(Vel::EventOptionsVolume)
