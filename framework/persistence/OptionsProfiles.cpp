/*
 * Loads, stores and switches the options of profiles. The active record lives in the Options
 * component, while those of other profiles are read from the handler when they are needed.
 * LoadPrefs turns the handler's text into a record, puts it into the component, hands its
 * variables to the game, mends its languages and then announces the values; SavePrefs goes the
 * other way. Both ask the handler which ID is active, so that ID must be set before either is
 * called. When the settings don't use profiles, the active ID is 0.
 */
#include "engine/gui/Gui.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "persistence/OptionsFileHandler_Preferences.h"
#include "persistence/SaveSystem.h"
#include "persistence/Serializer.h"
#include "scripting/AdvGame.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/VariableLocation.h"
#include "sound/SoundType.h"
#include "speech/RuntimeLanguages.h"
#include "speech/SpeechManager.h"

namespace Vel
{
namespace
{

std::shared_ptr<iOptionsFileHandler> optionsFileHandler;

bool UsesProfiles()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return settings->useProfiles;
}

} // namespace

iOptionsFileHandler& Options::OptionsFileHandler()
{
    // Made at the first call and kept until the program ends. A handler that was set lives only as
    // long as someone owns it, so callers should ask again instead of keeping the reference.
    static OptionsFileHandler_Preferences preferences;
    return optionsFileHandler ? *optionsFileHandler : preferences;
}

void Options::SetOptionsFileHandler(std::shared_ptr<iOptionsFileHandler> handler)
{
    optionsFileHandler = std::move(handler);
    // Another handler can hold other options and another active profile, so the component is
    // filled anew.
    LoadPrefs();
}

// --- The active record ---

void Options::LoadPrefs()
{
    Options* options = KickStarter::options();
    const std::optional<OptionsData> loaded = LoadPrefsFromID(GetActiveProfileID(), true, true);
    if (!loaded) return VelDebug::LogWarning("No Options Data found!");

    options->optionsData = *loaded;
    // At once: whoever stores the options from now on stores the variables as they are in the game.
    KickStarter::runtimeVariables()->AssignOptionsLinkedVariables();
    options->MendLanguages();
    // Only after mending, so that listeners hear of the language that is really in use.
    options->Announce();
    // Saves belong to a profile, so their list is gathered again for the one just loaded.
    if (SaveSystem* saves = KickStarter::saveSystem()) saves->GatherSaveFiles();
}

void Options::MendLanguages()
{
    const RuntimeLanguages* runtime = KickStarter::runtimeLanguages();
    const SpeechManager* speech = KickStarter::speechManager();

    const std::vector<Language>& languages = runtime->Languages();
    const auto mend = [&](int& language, const std::string& name)
    {
        const int old = language;
        // With three languages, 0 to 2 are valid and 5 becomes 0. When the list is empty even 0
        // lands here, and is kept without a warning.
        if (language < 0 || language >= std::ssize(languages))
        {
            language = 0;
            if (!languages.empty())
                VelDebug::LogWarning(name + " set to an invalid index - reverting to original language.");
        }
        // Needs the range check above, which makes the index fit for a list that isn't empty.
        if (!languages.empty() && languages[language].isDisabled)
        {
            const int disabled = language;
            language = runtime->GetEnabledLanguageIndex(disabled);
            if (disabled > 0)
            {
                VelDebug::LogWarning(name + " #" + std::to_string(disabled) + " is disabled. Switching to #" +
                                     std::to_string(language));
            }
        }
        // Stored only after a change. With false, the linked variables stay as the text that was
        // loaded.
        if (language != old) SavePrefs(false);
    };
    mend(optionsData.language, "Language");
    // Left as it is when the game doesn't keep the two apart, since the voice language isn't used
    // then.
    if (speech->separateVoiceAndTextLanguages) mend(optionsData.voiceLanguage, "Voice language");
}

void Options::Announce() const
{
    KickStarter::runtimeLanguages()->CallOnSetLanguageEvent(optionsData.language);
    EventManager::Call_OnChangeSubtitles(optionsData.showSubtitles);
    EventManager::Call_OnChangeVolume(SoundType::Music, optionsData.musicVolume);
    EventManager::Call_OnChangeVolume(SoundType::SFX, optionsData.sfxVolume);
    EventManager::Call_OnChangeVolume(SoundType::Speech, optionsData.speechVolume);
}

void Options::SavePrefs(bool updateVariables)
{
    Options* options = KickStarter::options();

    if (updateVariables)
    {
        GlobalVariables::DownloadAll();
        // Without this step the record is stored with the variables' text that it had before.
        options->optionsData.linkedVariables =
            SaveSystem::CreateVariablesData(GlobalVariables::GetAllVars(), true, VariableLocation::Global);
    }
    SavePrefsToID(GetActiveProfileID(), options->optionsData, true);
}

// --- The record of any profile ---

void Options::SavePrefsToID(int ID, const OptionsData& data, bool showLog)
{
    const std::string text = Serializer::SerializeObject(data, true, &SaveSystem::OptionsFileFormatHandler());
    // An empty text would replace stored options and read back as if there were none, so it is
    // dropped.
    if (!text.empty()) OptionsFileHandler().SaveOptions(ID, text, showLog);
}

// Readable options are simply returned. Damaged ones are replaced by defaults in the store,
// whatever doSave says. When there are none, doSave decides whether the defaults also become the
// component's record and are stored.
std::optional<OptionsData> Options::LoadPrefsFromID(int profileID, bool showLog, bool doSave)
{
    const std::string text =
        DoesProfileIDExist(profileID) ? OptionsFileHandler().LoadOptions(profileID, showLog) : std::string();
    if (!text.empty())
    {
        if (std::optional<OptionsData> data = Serializer::DeserializeOptionsData(text)) return data;

        VelDebug::LogWarning("Error retrieving OptionsData for profile #" + std::to_string(profileID) +
                             " - rebuilding..\nException: the stored options are damaged");
        const OptionsData data = GenerateDefaultOptionsData(profileID);
        // Goes straight to the given ID and leaves the component alone, as the damaged options may
        // belong to a profile that isn't active.
        SavePrefsToID(profileID, data, false);
        return data;
    }

    const OptionsData data = GenerateDefaultOptionsData(profileID);
    Options* options = KickStarter::options();
    // Storing would bring the profile into being, which a mere look at it must not do.
    if (!doSave) return data;

    // Has to come before SavePrefs, which stores the component's record and not this local one.
    options->optionsData = data;
    SavePrefs(true);
    // Not the local data, because SavePrefs has just added the linked variables to the component's
    // record.
    return options->optionsData;
}

OptionsData Options::GenerateDefaultOptionsData(int profileID)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return OptionsData(settings->defaultLanguage, settings->defaultVoiceLanguage, settings->defaultShowSubtitles,
                       settings->defaultSfxVolume, settings->defaultMusicVolume, settings->defaultSpeechVolume,
                       profileID);
}

std::shared_ptr<GVar> Options::GetProfileVariable(int profileID, int variableID)
{
    // Reads the text itself instead of calling LoadPrefsFromID, so a profile with missing or
    // damaged options gives null and nothing is rebuilt.
    const std::string text =
        DoesProfileIDExist(profileID) ? OptionsFileHandler().LoadOptions(profileID, false) : std::string();
    const std::optional<OptionsData> data = text.empty() ? std::nullopt : Serializer::DeserializeOptionsData(text);
    if (!data) return nullptr;

    const GVars variables =
        SaveSystem::UnloadVariablesData(data->linkedVariables, false, GlobalVariables::GetAllVars(), true);
    const auto found =
        std::ranges::find_if(variables, [=](const auto& variable) { return variable->id == variableID; });
    return found == variables.end() ? nullptr : *found;
}

// --- Which profiles there are ---

int Options::GetActiveProfileID()
{
    return UsesProfiles() ? OptionsFileHandler().GetActiveProfile() : 0;
}

void Options::SetActiveProfileID(int ID)
{
    OptionsFileHandler().SetActiveProfile(ID);
}

bool Options::DoesProfileIDExist(int ID)
{
    // Without profiles, any ID stands for record 0, so all of them exist as soon as that one does.
    return OptionsFileHandler().DoesProfileExist(UsesProfiles() ? ID : 0);
}

int Options::ProfileIndexToID(int index, bool includeActive) const
{
    // Any negative index gives ID 0 and not -1, so callers that want to refuse it must test it
    // themselves.
    if (index < 0) return 0;

    const int activeID = GetActiveProfileID();
    for (int ID = 0; ID < maxProfiles; ++ID)
    {
        const bool counts = (includeActive || ID != activeID) && DoesProfileIDExist(ID);
        // The index falls only at IDs that count. If 0, 2 and 5 exist and 2 is active, index 1
        // gives 2 with the active one included and 5 without it.
        if (counts && index-- == 0) return ID;
    }
    return -1;
}

bool Options::DoesProfileExist(int index, bool includeActive) const
{
    return index >= 0 && ProfileIndexToID(index, includeActive) >= 0;
}

bool Options::DoesProfileExist(const std::string& label) const
{
    // An ID that doesn't exist has an empty name, so an empty label would match the first gap.
    if (label.empty() || !UsesProfiles()) return false;

    for (int ID = 0; ID < maxProfiles; ++ID)
    {
        if (GetProfileIDName(ID) == label) return true;
    }
    return false;
}

int Options::GetNumProfiles() const
{
    if (!UsesProfiles()) return 1;

    int count = 0;
    for (int ID = 0; ID < maxProfiles; ++ID)
        count += DoesProfileIDExist(ID);
    // Never 0, even before anything has been stored.
    return std::max(count, 1);
}

int Options::FindFirstEmptyProfileID() const
{
    int ID = 0;
    while (ID < maxProfiles && DoesProfileIDExist(ID))
        ++ID;
    // 0 can mean that ID 0 is free or that there is no room. CreateProfile tells them apart by
    // asking whether the ID exists.
    return ID < maxProfiles ? ID : 0;
}

std::string Options::GetActiveLabel()
{
    const Options* options = KickStarter::options();
    return AdvGame::ConvertTokens(options->optionsData.label);
}

std::string Options::GetProfileName(int index, bool includeActive) const
{
    return index == -1 || !UsesProfiles() ? GetActiveLabel() : GetProfileIDName(ProfileIndexToID(index, includeActive));
}

std::string Options::GetProfileIDName(int ID)
{
    if (!UsesProfiles()) return GetActiveLabel();
    if (!DoesProfileIDExist(ID)) return {};

    // Without saving, as asking for a name must not replace the active record in the component.
    const std::optional<OptionsData> data = LoadPrefsFromID(ID, false, false);
    return data ? AdvGame::ConvertTokens(data->label) : std::string();
}

// --- Going from one to another ---

bool Options::SwitchProfile(int index, bool includeActive)
{
    if (!UsesProfiles()) return false;
    if (DoesProfileExist(index, includeActive)) return SwitchProfileID(ProfileIndexToID(index, includeActive));

    VelDebug::Log("Profile switch failed - " + std::to_string(index) + " doesn't exist");
    return false;
}

bool Options::SwitchProfileID(int ID)
{
    // LoadPrefs would build options for a missing profile, so the switch is refused before the
    // active ID changes.
    if (!DoesProfileIDExist(ID))
    {
        VelDebug::LogWarning("Cannot switch to profile ID " + std::to_string(ID) + ", as it has not been created.");
        return false;
    }
    MakeActive(ID);
    return true;
}

void Options::MakeActive(int ID)
{
    SetActiveProfileID(ID);
    LoadPrefs();
    // After LoadPrefs, so that the voice language asked for is the new profile's.
    KickStarter::runtimeLanguages()->LoadAssetBundle(GetVoiceLanguage());
    VelDebug::Log("Switched to profile " + std::to_string(ID) + ": '" + KickStarter::options()->optionsData.label +
                  "'");
    KickStarter::playerMenus()->RecalculateAll();
    // Comes last, so listeners find the new options loaded and the menus already recalculated.
    EventManager::Call_OnSwitchProfile(ID);
}

int Options::CreateProfile(const std::string& label)
{
    const int newID = FindFirstEmptyProfileID();
    // Also ends here without profiles once record 0 exists, because then no ID is free.
    if (DoesProfileIDExist(newID))
    {
        VelDebug::LogWarning("Cannot create another profile, as there is no room for one.");
        return -1;
    }
    // The component changes over to the new profile here; the old one remains as it was last
    // stored.
    optionsData = OptionsData(optionsData, newID);
    // Without a label the one made from the ID stays, such as "Profile 3" for ID 2.
    if (!label.empty()) optionsData.label = label;
    // Before SavePrefs, which would otherwise write the new record over the old profile's.
    SetActiveProfileID(newID);
    SavePrefs(true);
    if (SaveSystem* saves = KickStarter::saveSystem()) saves->GatherSaveFiles();
    KickStarter::playerMenus()->RecalculateAll();
    return newID;
}

void Options::RenameProfile(const std::string& newLabel, int index, bool includeActive)
{
    // Only -2 means the active one here. Other negative indices, even the -1 that GetProfileName
    // takes for it, give ID 0.
    const int ID = index == -2 ? GetActiveProfileID() : ProfileIndexToID(index, includeActive);
    if (ID != -1) RenameProfileID(newLabel, ID);
}

void Options::RenameProfileID(const std::string& newLabel, int ID)
{
    if (!UsesProfiles() || newLabel.empty()) return;

    Options* options = KickStarter::options();
    if (ID == GetActiveProfileID())
    {
        // Changed in the component, as a label changed only in the store would be undone by the
        // next SavePrefs.
        options->optionsData.label = newLabel;
        SavePrefs(true);
    }
    else if (DoesProfileIDExist(ID))
    {
        // A profile that isn't active is loaded, changed and stored again without touching the
        // component.
        std::optional<OptionsData> data = LoadPrefsFromID(ID, false, false);
        if (!data) return;
        data->label = newLabel;
        SavePrefsToID(ID, *data, true);
    }
    else
    {
        VelDebug::LogWarning("Cannot rename profile " + std::to_string(ID) + " as it does not exist!");
        return;
    }
    KickStarter::playerMenus()->RecalculateAll();
}

void Options::DeleteProfilePrefs(int ID)
{
    const bool wasActive = ID == GetActiveProfileID();
    OptionsFileHandler().DeleteOptions(ID);
    if (!wasActive) return;

    // The lowest ID left takes over: of 0, 2 and 5, deleting an active 0 makes 2 active.
    int nextID = 0;
    while (nextID < maxProfiles && !DoesProfileIDExist(nextID))
        ++nextID;
    // When none is left, ID 0 is made active and LoadPrefs builds it anew from the defaults.
    MakeActive(nextID < maxProfiles ? nextID : 0);
}

void Options::DrawStatus()
{
    if (UsesProfiles()) engine::gui.Label("Current profile ID: " + std::to_string(GetActiveProfileID()));
}

} // namespace Vel
