#pragma once
#include "engine/core/Deferred.h"
#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <system_error>
#include <variant>

namespace engine
{

/// Numbers and texts by key that outlive the program, in one file of the player's data folder.
/// A change is on the disk when its call returns true. When it returns false, a warning has told why, the new value
/// holds for this run, and the next change or `Save` tries again.
class Preferences
{
public:
    explicit Preferences(const std::filesystem::path& dataFolder);
    ~Preferences() { Save(); }

    bool Has(std::string_view key) const { return values.contains(key); }

    /// The fallback stands for a missing key, and for a value of the other kind.
    int GetInt(std::string_view key, int fallback = 0) const;
    std::string GetText(std::string_view key, std::string_view fallback = "") const;

    bool SetInt(std::string_view key, int value) { return Set(key, value); }
    bool SetText(std::string_view key, std::string_view value) { return Set(key, std::string(value)); }
    /// For what changes often: it is on the disk a moment later, so that no frame waits for that.
    bool SetTextSoon(std::string_view key, std::string_view value);
    /// Once a frame.
    void WriteBesideTheGame();

    bool Delete(std::string_view key);
    bool DeleteAll();

    /// Writes what could not be written before.
    bool Save();

private:
    using Value = std::variant<int, std::string>;

    std::filesystem::path file;
    std::map<std::string, Value, std::less<>> values;
    bool isChanged = false;
    bool isDue = false; ///< to be written beside the game
    Deferred<std::error_code> writing;
    bool mayWrite = true; ///< false protects a damaged file that could not be moved away

    void Load();
    bool Parse(std::string_view text);
    void SetDamagedFileAside(std::string_view reason);
    void Change(std::string_view key, Value value);
    bool Set(std::string_view key, Value value);
    std::string ToText() const;
    void EndWriting(const std::error_code& error);
};

} // namespace engine
