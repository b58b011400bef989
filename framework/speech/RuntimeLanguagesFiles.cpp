// Voices and lip-sync files
#include "engine/audio/AudioClip.h"
#include "engine/resources/AssetBundle.h"
#include "engine/resources/Resources.h"
#include "engine/resources/TextAsset.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "persistence/Options.h"
#include "speech/RuntimeLanguages.h"
#include "speech/SpeechManager.h"

namespace Vel
{

/// A voice that can't be played counts as none, so that the first language may stand in for it.
static engine::Asset* UnlessBroken(engine::Asset* file)
{
    // A file that isn't an AudioClip passes through unchanged, so lip-sync files of other types
    // are kept.
    const auto* voice = engine::Cast<engine::AudioClip>(file);
    return voice && !voice->CanBePlayed() ? nullptr : file;
}

// The unchecked cast relies on FindFile to return nothing but files of the type asked for.
engine::AudioClip* RuntimeLanguages::GetSpeechAudioClip(int lineID, Char* speaker)
{
    return static_cast<engine::AudioClip*>(FindFile(lineID, speaker, engine::AudioClip::StaticType(), false));
}

// The template overload casts this result to T without a check, so a file of another type must
// never get through.
engine::Asset* RuntimeLanguages::GetSpeechLipsyncFile(int lineID, Char* speaker, const engine::Type& type)
{
    return FindFile(lineID, speaker, type, true);
}

// Looks a file up in the way that referenceSpeechFiles selects. The language is that of the voice
// option, which the caller can't override. Expects a speech manager to exist.
engine::Asset* RuntimeLanguages::FindFile(int lineID, Char* speaker, const engine::Type& type, bool isLipsync)
{
    const SpeechManager* manager = KickStarter::speechManager();
    if (!manager->IsTextTypeTranslatable(Vel_TextType::Speech)) return nullptr;

    const int language = Options::GetVoiceLanguage();
    // Language 0 goes by an empty name, which is also what the fallback below passes to get the
    // path for the first language.
    const std::string languageName = language > 0 ? Options::GetVoiceLanguageName() : std::string();
    // Language 0 has nothing to fall back on, as it is itself the fallback.
    const bool hasFallback = language >= 1 && manager->fallbackAudio;

    switch (manager->referenceSpeechFiles)
    {
    case ReferenceSpeechFiles::ByDirectReference:
    {
        const auto find = [&](int wanted) -> engine::Asset*
        {
            if (isLipsync) return GetLineCustomLipsyncFile(lineID, wanted);
            return GetLineCustomAudioClip(lineID, wanted);
        };
        // With voice language 2 and no playable clip for it, find(2) yields nothing and find(0)
        // supplies the original. The original is returned without the check for broken voices.
        engine::Asset* file = UnlessBroken(find(language));
        if (!file && hasFallback) file = find(0);
        // A lip-sync file is stored on the line as a plain Asset, so its type has to be checked
        // here before callers cast it.
        return file && file->GetType().IsA(type) ? file : nullptr;
    }
    case ReferenceSpeechFiles::ByNamingConvention:
    {
        std::string path = manager->GetAutoAssetPathAndName(lineID, speaker, languageName, isLipsync);
        engine::Asset* file = path.empty() ? nullptr : UnlessBroken(engine::resources.Load(path, type));
        if (!file && hasFallback)
        {
            // The variable is reused on purpose: if this try fails too, the warning below names
            // the last path that was tried.
            path = manager->GetAutoAssetPathAndName(lineID, speaker, {}, isLipsync);
            file = path.empty() ? nullptr : engine::resources.Load(path, type);
        }
        // An empty path means that there was nothing to look for, so it gives no warning.
        if (file || path.empty()) return file;

        VelDebug::LogWarning(isLipsync ? "Lipsync file 'Resources/" + path + "' (" + std::string(type.GetShortName()) +
                                             ") not found."
                                       : "Audio file 'Resources/" + path + "' not found in Resources folder.");
        return nullptr;
    }
    case ReferenceSpeechFiles::ByAssetBundle:
        // The bundle holds the files of one language, so a miss here is final and fallbackAudio
        // plays no part.
        return FindInBundle(manager->GetAutoAssetPathAndName(lineID, speaker, languageName, isLipsync), type,
                            isLipsync);
    case ReferenceSpeechFiles::ByAddressable: return nullptr;
    }
    return nullptr;
}

// Finds a file by its bare name in the bundle of its kind. Three things give none: a bundle that
// is still loading, no bundle, and a name that the bundle lacks.
engine::Asset* RuntimeLanguages::FindInBundle(const std::string& path, const engine::Type& type, bool isLipsync) const
{
    const std::string kind = isLipsync ? "lipsync" : "audio";
    // Must come before the bundle is read, because the slots may still hold the bundles of the
    // previous language.
    if (isLoadingBundle)
    {
        VelDebug::LogWarning("Cannot load " + kind +
                             " file from AssetBundle as the AssetBundle is still being loaded.");
        return nullptr;
    }
    // Drops the folders: "Speech/Anna12" becomes "Anna12". Without a slash, rfind gives npos, and
    // npos + 1 wraps to 0, which keeps the whole path.
    const std::string name = path.substr(path.rfind('/') + 1);
    engine::AssetBundle* bundle = (isLipsync ? currentLipsyncAssetBundle : currentAudioAssetBundle).get();
    if (!bundle)
    {
        VelDebug::LogWarning("Cannot load " + kind + " file '" + name +
                             "' from AssetBundle as no AssetBundle is currently loaded.");
        return nullptr;
    }
    engine::Asset* file = name.empty() ? nullptr : bundle->Load(name, type);
    if (file || name.empty()) return file;

    VelDebug::LogWarning((isLipsync ? "Lipsync file '" + name + "' (" + std::string(type.GetShortName()) + ")"
                                    : "Audio file '" + name + "'") +
                         " not found in Asset Bundle '" + bundle->GetName() + "'.");
    return nullptr;
}

// --- By direct reference ---

namespace
{

// Translations start with language 1 at index 0: for language 2 the file is translated[1], and
// with only one entry there is none. When audio isn't translated, any language gets the original.
template <class File>
File* FileOfLanguage(const engine::Ref<File>& original, const std::vector<engine::Ref<File>>& translated, int language)
{
    const SpeechManager* manager = KickStarter::speechManager();
    if (language < 1 || !manager->translateAudio) return original;
    return language <= std::ssize(translated) ? translated[language - 1].Get() : nullptr;
}

} // namespace

engine::AudioClip* RuntimeLanguages::GetLineCustomAudioClip(int lineID, int language) const
{
    const SpeechLine* line = FindLine(lineID);
    return line ? FileOfLanguage(line->customAudioClip, line->customTranslationAudioClips, language) : nullptr;
}

engine::Asset* RuntimeLanguages::GetLineCustomLipsyncFile(int lineID, int language) const
{
    const SpeechLine* line = FindLine(lineID);
    return line ? FileOfLanguage(line->customLipsyncFile, line->customTranslationLipsyncFiles, language) : nullptr;
}

// --- Bundles ---

void RuntimeLanguages::SetCurrentAudioAssetBundle(std::shared_ptr<engine::AssetBundle> bundle)
{
    currentAudioAssetBundle = std::move(bundle);
}

void RuntimeLanguages::SetCurrentLipsyncAssetBundle(std::shared_ptr<engine::AssetBundle> bundle)
{
    currentLipsyncAssetBundle = std::move(bundle);
}

// Must run when the voice language changes. The lines hold the files of one voice language, so
// with direct references they are filled again here, while bundles are loaded by a routine over
// later frames.
void RuntimeLanguages::LoadAssetBundle(int language)
{
    const SpeechManager* manager = KickStarter::speechManager();

    // Otherwise the first use fills them.
    if (hasLines && manager->referenceSpeechFiles == ReferenceSpeechFiles::ByDirectReference) FillLines(language);
    if (manager->referenceSpeechFiles != ReferenceSpeechFiles::ByAssetBundle) return;

    // Two loads would write the same slots and the same flag, so the earlier one is stopped before
    // the next starts.
    bundleLoading.Stop();
    bundleLoading = StartRoutine(LoadBundles(language));
}

// Swaps in the bundles of a language, audio first, since the lip-sync step compares against the
// audio bundle now in place.
engine::Routine RuntimeLanguages::LoadBundles(int language)
{
    // Set before the wait, so that FindInBundle refuses requests during it.
    isLoadingBundle = true;
    co_await engine::NextFrame();

    const SpeechManager* manager = KickStarter::speechManager();
    // From here on the language is 0, which is also what the closing event reports, whatever was
    // asked for.
    if (!manager->translateAudio) language = 0;
    const Language wanted = language >= 0 && language < std::ssize(languages) ? languages[language] : Language();

    // Leaves the slot without a bundle when the new one can't be opened.
    const auto load = [](const std::string& name, std::shared_ptr<engine::AssetBundle>& bundle, std::string& bundleName)
    {
        // A bundle that is already in the slot is kept rather than opened a second time.
        if (name == bundleName) return;

        bundle = name.empty() ? nullptr : engine::AssetBundle::Open(name);
        // The name is kept only for a bundle that did open. After a failure it is empty, so asking
        // for the same name again makes a new attempt.
        bundleName = bundle ? name : std::string();
        if (!bundle && !name.empty())
            VelDebug::LogWarning("Failed to load AssetBundle '" + engine::AssetBundle::PathOf(name).string() + "'");
    };
    load(wanted.audioAssetBundle, currentAudioAssetBundle, currentAudioAssetBundleName);
    if (manager->UseFileBasedLipSyncing())
    {
        // Shares the bundle that was just opened instead of opening the same file twice. If the
        // audio bundle failed, its name is empty, so this doesn't match and the lip-sync slot
        // makes its own attempt.
        if (!wanted.lipsyncAssetBundle.empty() && wanted.lipsyncAssetBundle == currentAudioAssetBundleName)
        {
            currentLipsyncAssetBundle = currentAudioAssetBundle;
            currentLipsyncAssetBundleName = currentAudioAssetBundleName;
        }
        else load(wanted.lipsyncAssetBundle, currentLipsyncAssetBundle, currentLipsyncAssetBundleName);
    }
    // Cleared before the event, so that listeners can already fetch files from the new bundles.
    isLoadingBundle = false;
    EventManager::Call_OnLoadSpeechAssetBundle(language);
}

} // namespace Vel
