#pragma once
#include "engine/reflect/Type.h"
#include <map>
#include <span>
#include <string>

/// Every field of every object in the open scenes, and the saved game, as text, so that two runs can be compared.
/// What scripts consist of and how far a piece of music is are left out.
class Snapshot
{
public:
    static constexpr int slot = 49; ///< in which it leaves the saved game

    /// Saves the game, for which it runs on for some frames. Differences are told best with `FileFormatHandler_Json`.
    static Snapshot Take();
    /// Without the objects and the options.
    static Snapshot TakeSavedGame();

    /// A line for each place at which the other one has something else; empty when they are the same.
    std::string Compare(const Snapshot& other) const;
    /// Only for what has changed since `before`.
    std::string CompareChanges(const Snapshot& before, const Snapshot& other) const;
    /// Where it is like one of several, that will do.
    std::string Compare(std::span<const Snapshot> expected, double tolerance) const;

    void LeaveOut(const std::string& place) { values.erase(place); }

private:
    std::map<std::string, std::string> values; ///< by place

    std::string ValueOf(const std::string& place) const;
    void AddScenes();
    void AddSavedGame();
    void Add(const std::string& place, const void* value, const engine::FieldType& type);
    void AddText(const std::string& place, const std::string& text);
    void AddFields(const std::string& place, const void* record, const engine::Type& type);
};
