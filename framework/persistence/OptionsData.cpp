/*
 * Builds the options of a profile by a chain of constructors that ends at the one setting ID and
 * label, and turns the list of previous save IDs into text and back.
 */
#include "persistence/OptionsData.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::OptionsData)

namespace Vel
{

// IDs begin with 0 but names with 1, so ID 2 is called "Profile 3".
OptionsData::OptionsData(int ID) : label("Profile " + engine::ToText(ID + 1)), ID(ID) {}

OptionsData::OptionsData(int language, int voiceLanguage, bool showSubtitles, float sfxVolume, float musicVolume,
                         float speechVolume, int ID)
    : OptionsData(ID)
{
    this->language = language;
    this->voiceLanguage = voiceLanguage;
    this->showSubtitles = showSubtitles;
    this->sfxVolume = sfxVolume;
    this->musicVolume = musicVolume;
    this->speechVolume = speechVolume;
}

OptionsData::OptionsData(const OptionsData& other, int ID)
    : OptionsData(other.language, other.voiceLanguage, other.showSubtitles, other.sfxVolume, other.musicVolume,
                  other.speechVolume, ID)
{
    // The names and IDs of saves keep their defaults, and the label comes from the new ID.
    linkedVariables = other.linkedVariables;
}

std::vector<int> OptionsData::GetPreviousSaveIDs() const
{
    std::vector<int> saveIDs;
    for (const std::string& text : engine::Split(previousSaveIDs, ";"))
    {
        // A piece that is no number is skipped without losing the rest: "4;x;7" gives 4 and 7.
        if (const auto saveID = engine::ParseInt(text)) saveIDs.push_back(*saveID);
    }
    return saveIDs;
}

void OptionsData::SetPreviousSaveIDs(const std::vector<int>& saveIDs)
{
    std::vector<std::string> texts;
    for (int saveID : saveIDs)
        texts.push_back(engine::ToText(saveID));
    previousSaveIDs = engine::Join(texts, ";");
}

} // namespace Vel
