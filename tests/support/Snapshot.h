#pragma once
#include "engine/reflect/Type.h"
#include <map>
#include <string>

/// Every field of every object in the open scenes, and the saved game, as text, so that two runs can be compared.
/// What scripts consist of and how far a piece of music is are left out.
class Snapshot
{
public:
    /// Saves the game, for which it runs on for some frames. Differences are told best with `FileFormatHandler_Json`.
    static Snapshot Take();

    /// A line for each place at which the other one has something else; empty when they are the same.
    std::string Compare(const Snapshot& other) const;

private:
    std::map<std::string, std::string> values; ///< by place

    void AddScenes();
    void AddSavedGame();
    void Add(const std::string& place, const void* value, const engine::FieldType& type);
    void AddText(const std::string& place, const std::string& text);
    void AddFields(const std::string& place, const void* record, const engine::Type& type);
};
