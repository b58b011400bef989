/*
 * Keeps numbers and texts in a map that is filled from a JSON file on construction and written
 * back whole after changes. `Save` writes at once, while `SetTextSoon` may only mark a change as
 * due, which `WriteBesideTheGame` then hands over as a finished text to a deferred task. Both
 * clear `isChanged` before they write, and `EndWriting` sets it again when the write failed, so
 * that a later call tries once more.
 */
#include "Preferences.h"
#include "Files.h"
#include "engine/core/Log.h"
#include <nlohmann/json.hpp>

namespace engine
{

using nlohmann::json;

Preferences::Preferences(const std::filesystem::path& dataFolder) : file(dataFolder / "preferences.json")
{
    Load();
}

int Preferences::GetInt(std::string_view key, int fallback) const
{
    const auto found = values.find(key);
    const int* number = found != values.end() ? std::get_if<int>(&found->second) : nullptr;
    return number ? *number : fallback;
}

std::string Preferences::GetText(std::string_view key, std::string_view fallback) const
{
    const auto found = values.find(key);
    const std::string* text = found != values.end() ? std::get_if<std::string>(&found->second) : nullptr;
    return text ? *text : std::string(fallback);
}

void Preferences::Change(std::string_view key, Value value)
{
    const auto found = values.find(key);
    // An equal value causes no write. The number 1 and the text "1" are different kinds of the
    // variant and so count as a change.
    if (found != values.end() && found->second == value) return;

    if (found == values.end()) values.emplace(key, std::move(value));
    else found->second = std::move(value);
    isChanged = true;
}

bool Preferences::Set(std::string_view key, Value value)
{
    Change(key, std::move(value));
    return Save();
}

bool Preferences::SetTextSoon(std::string_view key, std::string_view value)
{
    Change(key, std::string(value));
    if (background.isAwaited) return Save();

    isDue = true;
    return true;
}

bool Preferences::Delete(std::string_view key)
{
    if (const auto found = values.find(key); found != values.end())
    {
        values.erase(found);
        isChanged = true;
    }
    return Save();
}

bool Preferences::DeleteAll()
{
    if (!values.empty()) isChanged = true;
    values.clear();
    return Save();
}

bool Preferences::Save()
{
    // The deferred write is settled first: if it failed, `EndWriting` sets `isChanged` again,
    // which the next line must see.
    if (writing.HasResult()) EndWriting(writing.Take());
    if (!isChanged) return true;
    if (!mayWrite) return false;

    isChanged = false;
    EndWriting(WriteFile(file, ToText()));
    return !isChanged;
}

void Preferences::WriteBesideTheGame()
{
    if (writing.IsReady()) EndWriting(writing.Take());
    // `isDue` stays set while a write is still under way, so a change made meanwhile goes out in a
    // later frame.
    if (!isDue || writing.HasResult()) return;

    isDue = false;
    if (!isChanged || !mayWrite) return;

    isChanged = false;
    // The task gets its own copies of the path and the text, so the map may change while it
    // writes.
    writing = Deferred<std::error_code>([file = file, text = ToText()] { return WriteFile(file, text); });
}

void Preferences::EndWriting(const std::error_code& error)
{
    if (!error) return;

    LogWarning("Cannot save the preferences to " + file.string() + ": " + error.message());
    isChanged = true;
}

std::string Preferences::ToText() const
{
    json content = json::object();
    for (const auto& [key, value] : values)
        std::visit([&](const auto& plain) { content[key] = plain; }, value);

    // JSON holds only valid UTF-8: other bytes are replaced rather than failing the whole file.
    return content.dump(2, ' ', false, json::error_handler_t::replace) + "\n";
}

void Preferences::Load()
{
    std::error_code error;
    const auto text = ReadFile(file, error);
    // No file yet is no damage: the map stays empty and writing stays allowed.
    if (error == std::errc::no_such_file_or_directory || error == std::errc::not_a_directory) return;

    if (!text) SetDamagedFileAside(error.message());
    else if (!Parse(*text)) SetDamagedFileAside("it is damaged");
}

bool Preferences::Parse(std::string_view text)
{
    const json content = json::parse(text, nullptr, false);
    if (!content.is_object()) return false;

    decltype(values) read;
    for (const auto& [key, value] : content.items())
    {
        // A whole number must survive the way through int: 3000000000 comes back as -1294967296,
        // which differs, so the whole file is refused.
        if (value.is_string()) read.emplace(key, value.get<std::string>());
        else if (value.is_number_integer() && value == value.get<int>()) read.emplace(key, value.get<int>());
        else return false;
    }
    // Replaced only once every entry was read, so a refused file leaves nothing half loaded.
    values = std::move(read);
    return true;
}

void Preferences::SetDamagedFileAside(std::string_view reason)
{
    const std::string message = "Cannot read the preferences in " + file.string() + ": " + std::string(reason) + ". ";

    auto aside = file;
    // The search starts with the file's own name, which is normally taken, and goes on to
    // damaged-1, damaged-2 and so on. `symlink_status` also finds a link that leads nowhere.
    for (int number = 1; std::filesystem::exists(std::filesystem::symlink_status(aside)); number++)
        aside.replace_filename("preferences.damaged-" + std::to_string(number) + ".json");

    std::error_code error;
    std::filesystem::rename(file, aside, error);
    mayWrite = !error;
    if (mayWrite) LogWarning(message + "The file is kept as " + aside.filename().string());
    else LogWarning(message + "It cannot be moved away either, so no preferences will be saved: " + error.message());
}

} // namespace engine
