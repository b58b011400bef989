/*
 * Finds the files of a game by name and turns them into assets and templates when they are first
 * asked for. `Open` lists the files and must come before any lookup; loading then goes from a name
 * to the matching files and on to a registered importer or, for JSON, to the reflected fields.
 * What was loaded is remembered with its file and shared by later requests, while a file that
 * failed is marked as broken and not tried again. `Resources` keeps ownership throughout, so the
 * pointers it hands out last until `Clear` or the end of the asset.
 */
#include "engine/resources/Resources.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/reflect/Copy.h"
#include "engine/reflect/DataReader.h"
#include "engine/reflect/References.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include <algorithm>
#include <nlohmann/json.hpp>

// Data names this class "engine.Asset".
REGISTER_TYPE(engine::Asset)

namespace engine
{

Resources resources;

namespace
{

// The type is kept as a function, so adding a rule doesn't build the `Type` yet.
struct ImportRule
{
    const Type& (*type)();
    std::vector<std::string> extensions;
    Resources::Importer import;
};

std::vector<ImportRule>& ImportRules()
{
    // Local to the function, so importers can be added while other static objects are still being
    // initialised.
    static std::vector<ImportRule> rules;
    return rules;
}

const ImportRule* FindImportRule(std::string_view extension, const Type& type)
{
    for (const ImportRule& rule : ImportRules())
    {
        // A rule fits if it makes the wanted type or one derived from it, and the rule added first
        // wins. Extensions are compared exactly: they must be registered in lower case and without
        // the dot.
        if (rule.type().IsA(type) && std::ranges::count(rule.extensions, extension)) return &rule;
    }
    return nullptr;
}

std::string InFolder(const std::filesystem::path& file)
{
    return file.lexically_relative(resources.GetFolder()).generic_string();
}

bool IsWholeName(std::string_view whole, std::string_view name)
{
    // A leading slash ties a name to the game's folder: "/ui/click" means "ui/click" only, and not
    // "sounds/ui/click", since no whole name contains the two slashes that `EndsWithName` would
    // then look for.
    return whole == (name.starts_with('/') ? name.substr(1) : name);
}

/// Whether the name is the whole one, or its last part after a folder.
bool EndsWithName(std::string_view whole, std::string_view name)
{
    return IsWholeName(whole, name) || whole.ends_with("/" + std::string(name));
}

bool IsInFolder(std::string_view name, std::string_view subfolder)
{
    // The slashes on both sides make only whole folders match, at any depth: "ui" is found in
    // "sounds/ui/click", but not in "gui/click".
    const std::string wanted = "/" + std::string(subfolder) + "/";
    return subfolder.empty() || Contains("/" + std::string(name), wanted);
}

} // namespace

void Resources::AddImporter(const Type& (*type)(), std::initializer_list<std::string_view> extensions, Importer import)
{
    ImportRules().push_back({type, {extensions.begin(), extensions.end()}, import});
}

// Leaves no trace in `Resources`: the result belongs to the caller until it is passed to `Adopt`.
std::unique_ptr<Asset> Resources::Import(const std::filesystem::path& file, const Type& type)
{
    const std::string extension = ToLower(file.extension().string());
    const ImportRule* rule = extension.empty() ? nullptr : FindImportRule(extension.substr(1), type);
    return rule ? rule->import(file) : nullptr;
}

bool Resources::Open(const std::filesystem::path& gameFolder)
{
    Clear();
    folder = gameFolder;

    std::error_code error;
    std::vector<std::filesystem::path> paths;
    for (std::filesystem::recursive_directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error))
    {
        // Only the folder directly inside the game's folder is left out; its files are reached
        // through `AssetBundle`.
        if (entry.depth() == 0 && entry->path().filename() == bundleFolder) entry.disable_recursion_pending();
        // A link might lead out of the game's folder.
        if (!entry->is_symlink() && entry->is_regular_file()) paths.push_back(entry->path());
    }
    if (error)
    {
        LogError("The game's folder '" + folder.string() + "' can't be read: " + error.message());
        return false;
    }
    // Directories are listed in no fixed order. Sorting makes the first of several matches the
    // same on each computer.
    std::ranges::sort(paths);
    for (const std::filesystem::path& path : paths)
    {
        const std::string extension = path.extension().string();
        std::string name = path.lexically_relative(folder).generic_string();
        // For "sounds/Click.WAV" the name becomes "sounds/Click" and the extension "wav", and the
        // file is listed under "Click". Names keep their case.
        name.resize(name.size() - extension.size());

        File& file = files.emplace_back();
        file.path = path;
        file.extension = ToLower(extension.empty() ? extension : extension.substr(1));
        file.name = std::move(name);
        // Points into `files`, whose elements must therefore keep their addresses while more are
        // added.
        byName[path.stem().string()].push_back(&file);
    }
    return true;
}

void Resources::Clear()
{
    // Goes first, as it points into `files`.
    byName.clear();
    files.clear();
    templates.clear();
    assets.clear();
    folder.clear();
}

// Unlike `Load`, this wants the exact path from the game's folder with its extension, as in
// "sounds/click.wav". The path is empty when there is none.
std::filesystem::path Resources::FindFile(std::string_view relativeName) const
{
    const auto named = byName.find(std::filesystem::path(relativeName).stem().string());
    if (named == byName.end()) return {};

    const auto file = std::ranges::find(named->second, relativeName, [](const File* f) { return InFolder(f->path); });
    return file == named->second.end() ? std::filesystem::path() : (*file)->path;
}

std::vector<Resources::File*> Resources::Find(std::string_view name)
{
    // Only the last part is a key in `byName`; any folders before it then narrow the matches,
    // which stay sorted by path.
    const auto found = byName.find(std::string(name.substr(name.rfind('/') + 1)));
    if (found == byName.end()) return {};

    std::vector<File*> matches = found->second;
    std::erase_if(matches, [=](const File* file) { return !EndsWithName(file->name, name); });
    return matches;
}

// --- Assets ---

Asset* Resources::Load(std::string_view name, const Type& type)
{
    const std::vector<File*> matches = Find(name);
    for (File* file : matches)
    {
        // Tells a first load from a repeated one, so that an unclear name is reported once and not
        // at each request.
        const std::size_t known = file->loaded.size();
        Asset* asset = Load(*file, type);
        if (!asset) continue;

        // Only a file that could be imported as the same type makes the name unclear: a picture
        // and a sound may both be named "click". A whole name, such as "ui/click" for the file of
        // that name, is never reported.
        const auto isRival = [&](const File* other) { return other != file && FindImportRule(other->extension, type); };
        const auto rival = std::ranges::find_if(matches, isRival);
        const bool isUnclear =
            rival != matches.end() && FindImportRule(file->extension, type) && !IsWholeName(file->name, name);
        if (isUnclear && file->loaded.size() > known)
            LogWarning("'" + std::string(name) + "' may be '" + InFolder(file->path) + "' or '" +
                       InFolder((*rival)->path) + "', and the first is taken: name its folder, too");
        return asset;
    }
    return nullptr;
}

std::string Resources::GetUniqueName(const Asset& asset) const
{
    const auto named = byName.find(asset.name);
    // The plain name is enough if no file or a single one has it. Otherwise the whole name is
    // given with its leading slash, as "/ui/click", which `Find` matches to that folder only.
    if (named == byName.end() || named->second.size() == 1) return asset.name;

    const auto isAsset = [&](const Ref<Asset>& loaded) { return loaded == &asset; };
    for (const File* file : named->second)
    {
        if (std::ranges::any_of(file->loaded, isAsset)) return "/" + file->name;
    }
    return asset.name;
}

// Meant to be asked after a failed load, since only loading marks a file as broken. The answer is
// then empty, so callers must expect an empty text.
std::string Resources::WhyMissing(std::string_view name, const Type& type)
{
    const std::string wanted = "'" + std::string(type.GetShortName()) + "'";
    const std::vector<File*> matches = Find(name);
    if (std::ranges::any_of(matches, &File::isBroken)) return {};
    if (!matches.empty()) return "'" + InFolder(matches.front()->path) + "' is no " + wanted;

    const std::string reason = "there is no " + wanted + " named '" + std::string(name) + "'";
    for (const File& file : files)
    {
        // Catches two common slips: a different case, and a name written with its extension.
        const bool isMeant = EndsWithName(ToLower(file.name), ToLower(name)) || EndsWithName(InFolder(file.path), name);
        if (isMeant) return reason + ", but '" + file.name + "'";
    }
    return reason;
}

std::vector<Asset*> Resources::LoadAll(std::string_view subfolder, const Type& type)
{
    std::vector<Asset*> found;
    for (File& file : files)
    {
        if (!IsInFolder(file.name, subfolder)) continue;
        if (Asset* asset = Load(file, type)) found.push_back(asset);
    }
    return found;
}

Asset* Resources::Load(File& file, const Type& type)
{
    // One file may hold several assets, imported as different types. An empty `Ref` is passed
    // over, and the file is then loaded anew.
    for (const Ref<Asset>& asset : file.loaded)
    {
        if (!asset || !asset->GetType().IsA(type)) continue;

        Need(*asset);
        return asset;
    }
    // Tested after the search, so assets that were already loaded from a file are still found if
    // another import of it fails.
    if (file.isBroken) return nullptr;
    if (file.extension == "json") return LoadData(file, type);

    const ImportRule* rule = FindImportRule(file.extension, type);
    if (!rule) return nullptr;

    std::unique_ptr<Asset> asset = rule->import(file.path);
    if (!asset)
    {
        file.isBroken = true;
        return nullptr;
    }
    // The importer hands over an asset without owner; from here on it is owned by `assets`, and
    // the file only refers to it.
    Asset* loaded = Adopt(std::move(asset), file.path.stem().string());
    file.loaded.emplace_back(loaded);
    return loaded;
}

Asset* Resources::LoadData(File& file, const Type& type)
{
    // Scenes, templates and the project's settings are JSON too, but are read elsewhere and must
    // not be marked as broken here for lacking a type.
    const bool isAsset =
        !file.name.starts_with("scenes/") && !file.name.starts_with("templates/") && file.name != "project";
    // The type is remembered from an earlier reading, so a search for another type, as in
    // `LoadAll`, needn't parse the file again.
    const bool isOfAnotherType = file.type && !file.type->IsA(type);
    if (!isAsset || isOfAnotherType) return nullptr;

    const std::optional<Json> data = DataReader::Parse(file.path);
    DataReader reader(file.name + ".json");
    const auto named = data && data->is_object() ? data->find("type") : Json::const_iterator();
    file.isBroken = !data;
    if (!data) return nullptr;

    const bool isNamed = data->is_object() && named != data->end() && named->is_string();
    file.type = isNamed ? Type::Find(named->get_ref<const std::string&>()) : nullptr;
    if (!file.type || !file.type->IsA(Asset::StaticType()) || !file.type->CanCreate())
    {
        reader.Report(isNamed ? "there is no asset of the type " + named->dump() : "an asset needs its 'type'");
        file.isBroken = true;
        return nullptr;
    }
    // The file is fine, only not what was asked for, so it isn't marked as broken.
    if (!file.type->IsA(type)) return nullptr;

    Asset* asset = Adopt(std::unique_ptr<Asset>(static_cast<Asset*>(file.type->Create())), file.path.stem().string());
    // Known before its fields are read, as others may refer back to it.
    file.loaded.emplace_back(asset);
    // The order counts: references are resolved once the fields are read, and `OnLoaded` comes
    // last, when the asset is complete.
    reader.ReadFields(*data, asset, *file.type);
    reader.ResolveReferences();
    reader.RunChecks(*asset);
    asset->OnLoaded();
    return asset;
}

Asset* Resources::Adopt(std::unique_ptr<Asset> asset, std::string name)
{
    // An empty name leaves the one that the asset already has.
    if (!name.empty()) asset->name = std::move(name);
    return assets.emplace_back(std::move(asset)).get();
}

Asset* Resources::CopyAsset(const Asset& original)
{
    // The type must be able to create an object, as the result is used at once. The copy belongs
    // to no file, so loading by name still gives the original.
    Asset* result = Adopt(std::unique_ptr<Asset>(static_cast<Asset*>(original.GetType().Create())), original.name);
    engine::Copy copy;
    copy.Map(original, *result);
    copy.Fields(&original, result, original.GetType());
    copy.FollowReferences();
    result->OnLoaded();
    return result;
}

void Resources::Need(Asset& asset)
{
    // The mark is set before the references are followed, so two assets that refer to each other
    // don't call this without end.
    if (std::exchange(asset.isNeeded, true)) return;

    asset.OnNeeded();
    ForEachReference(asset,
                     [](Object& target)
                     {
                         if (auto* part = Cast<Asset>(&target)) Need(*part);
                     });
}

// After this, the next `Need` calls `OnNeeded` again, also for assets that stayed in memory.
void Resources::ForgetNeeds()
{
    for (const std::unique_ptr<Asset>& asset : assets)
        asset->isNeeded = false;
}

// Hands ownership to the caller; none if the asset isn't owned here, for instance because it was
// released before.
std::unique_ptr<Asset> Resources::Release(Asset& asset)
{
    const auto place = std::ranges::find(assets, &asset, &std::unique_ptr<Asset>::get);
    if (place == assets.end()) return nullptr;

    std::unique_ptr<Asset> released = std::move(*place);
    assets.erase(place);
    return released;
}

// --- Templates ---

SceneObject* Resources::LoadTemplate(std::string_view name)
{
    // Goes on to the next match if one is broken or no template.
    for (File* file : Find(name))
    {
        if (SceneObject* object = LoadTemplate(*file)) return object;
    }
    return nullptr;
}

std::vector<SceneObject*> Resources::LoadTemplates(std::string_view subfolder)
{
    std::vector<SceneObject*> found;
    for (File& file : files)
    {
        if (!IsInFolder(file.name, subfolder)) continue;
        if (SceneObject* object = LoadTemplate(file)) found.push_back(object);
    }
    return found;
}

bool Resources::IsReadingTemplate(std::string_view name)
{
    // True only during the call of `ReadSceneObject`, which lets a caller tell a template that
    // contains itself from one that is really broken.
    return std::ranges::any_of(Find(name), &File::isBeingRead);
}

SceneObject* Resources::LoadTemplate(File& file)
{
    if (file.loadedTemplate) return file.loadedTemplate;
    if (file.isBroken || file.extension != "json" || !file.name.starts_with("templates/")) return nullptr;

    // A template that is made of itself finds itself broken.
    file.isBroken = true;
    // From here on, each early return leaves the file marked as broken, so a failed template isn't
    // read again.
    const std::optional<Json> data = DataReader::Parse(file.path);
    if (!data) return nullptr;

    DataReader reader(file.name + ".json");
    file.isBeingRead = true;
    std::unique_ptr<SceneObject> object = reader.ReadSceneObject(*data);
    file.isBeingRead = false;
    if (!object) return nullptr;

    if (object->name.empty()) object->name = file.path.stem().string();
    // Set before the references are resolved, so one that leads back to this template finds it
    // instead of reading the file again. The pointer stays valid when the owner moves into
    // `templates`.
    file.loadedTemplate = object.get();
    file.isBroken = false;
    templates.push_back(std::move(object));
    reader.ResolveReferences();
    reader.RunChecks(*file.loadedTemplate);
    return file.loadedTemplate;
}

} // namespace engine
