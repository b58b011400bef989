#pragma once
#include "engine/reflect/Reflect.h"
#include <string>
#include <vector>

namespace Vel
{

/// The options of one profile.
struct OptionsData
{
    REFLECT_VALUE(OptionsData, language, voiceLanguage, showSubtitles, sfxVolume, musicVolume, speechVolume,
                  linkedVariables, saveFileNames, lastSaveID, previousSaveIDs, label, ID)

    int language = 0;      ///< 0 is the language that the texts were written in
    int voiceLanguage = 0; ///< only used when voice and text languages are kept apart
    bool showSubtitles = false;
    float sfxVolume = 0.9f;
    float musicVolume = 0.6f;
    float speechVolume = 1;
    std::string linkedVariables; ///< the global variables that belong to the options
    std::string saveFileNames;   ///< labels of the save files
    int lastSaveID = -1;
    std::string previousSaveIDs;
    std::string label; ///< the profile's name
    int ID = 0;        ///< the profile

    explicit OptionsData(int ID = 0);
    OptionsData(int language, int voiceLanguage, bool showSubtitles, float sfxVolume, float musicVolume,
                float speechVolume, int ID);
    /// The options for a new profile, which has no saves of its own yet.
    OptionsData(const OptionsData& other, int ID);

    std::vector<int> GetPreviousSaveIDs() const;
    void SetPreviousSaveIDs(const std::vector<int>& saveIDs);
};

} // namespace Vel
