/*
 * Writes records as JSON whose first field names their type, and refuses to read a record that
 * begins otherwise. Write puts that field in, IsRecordOf looks for it, and Read takes it off again
 * before the parser sees the rest. Values of another kind than a single record go through without
 * it. Scene records are joined into one text with a divider, and are read back all together or not
 * at all.
 */
#include "persistence/FileFormatHandler_Json.h"
#include "engine/core/Text.h"
#include "engine/formats/RecordJson.h"
#include "kernel/VelDebug.h"
#include <algorithm>

namespace Vel
{

namespace
{

constexpr std::string_view roomDelimiter = "|ROOMDELIMITER|";

/// What these records have held ever since there were any: a text without it isn't whole.
constexpr std::pair<std::string_view, std::string_view> firstFields[] = {
    {"VideoPlayerData", "isPlaying"},
    {"VideoPlayerData", "clipAssetID"},
    {"ActionListParamData", "paramData"},
    {"AnimatorData", "layerWeightData"},
    {"ColliderData", "isOn"},
    {"ContainerData", "_linkedIDs"},
    {"ConversationData", "_optionStates"},
    {"FootstepSoundData", "walkSounds"},
    {"HotspotData", "buttonStates"},
    {"MaterialData", "_materialIDs"},
    {"MoveableData", "trackValue"},
    {"NameData", "newName"},
    {"NavMesh2DData", "_linkedIDs"},
    {"NPCData", "isHeadTurning"},
    {"ParticleSystemData", "isPaused"},
    {"ShapeableData", "_activeKeyIDs"},
    {"SoundData", "isPlaying"},
    {"TimelineData", "timelineAssetID"},
    {"TrackData", "enabledStates"},
    {"TransformData", "bringBack"},
    {"TriggerData", "isOn"},
    {"VariablesData", "variablesData"},
    {"VisibilityData", "useDefaultTintMap"},
};

// A type may have several entries, and all of them must be found: VideoPlayerData needs both
// isPlaying and clipAssetID. A type without an entry passes. This is a plain search in the text,
// not a check of its structure.
bool HoldsFirstFields(std::string_view text, const engine::Type& type)
{
    return std::ranges::all_of(firstFields, [&](const auto& entry)
                               { return entry.first != type.GetShortName() || text.find(entry.second) != text.npos; });
}

/// Different types may have the same fields, so the first one names the type.
std::string Beginning(const engine::Type& type)
{
    return R"({"type":")" + type.GetName() + "\",";
}

} // namespace

std::string FileFormatHandler_Json::Write(const void* value, const engine::FieldType& type) const
{
    const std::string json = engine::ToJson(value, type);
    // Beginning already brings the opening brace, so the one from ToJson is dropped. For a type
    // named N, {"isOn":true} becomes {"type":"N","isOn":true}.
    return type.kind == engine::Kind::Value ? Beginning(type.type()) + json.substr(1) : json;
}

bool FileFormatHandler_Json::Read(std::string_view text, void* value, const engine::FieldType& type) const
{
    if (type.kind != engine::Kind::Value)
    {
        if (engine::FromJson(text, value, type)) return true;
    }
    else if (IsRecordOf(text, type.type()) && HoldsFirstFields(text, type.type()))
    {
        // The opening brace goes away with the type field, so it is put back in front to make a
        // whole object again.
        text.remove_prefix(Beginning(type.type()).size());
        if (engine::FromJson("{" + std::string(text), value, type)) return true;
    }
    VelDebug::LogWarning("Could not read saved data, as its text is damaged or not whole.");
    return false;
}

bool FileFormatHandler_Json::IsRecordOf(std::string_view text, const engine::Type& type) const
{
    // Read relies on this being an exact match at the very start, as it then cuts off that many
    // characters.
    return text.starts_with(Beginning(type));
}

std::string FileFormatHandler_Json::SerializeAllRoomData(const std::vector<SingleLevelData>& rooms) const
{
    std::vector<std::string> texts;
    for (const SingleLevelData& room : rooms)
    {
        // The divider may also stand in something that the player typed.
        texts.push_back(engine::ReplaceAll(SerializeObject(room), roomDelimiter, "\\u007cROOMDELIMITER\\u007c"));
    }
    return engine::Join(texts, roomDelimiter);
}

std::optional<std::vector<SingleLevelData>> FileFormatHandler_Json::DeserializeAllRoomData(std::string_view text) const
{
    std::vector<SingleLevelData> rooms;
    if (text.empty()) return rooms;

    for (const std::string& roomText : engine::Split(text, roomDelimiter))
    {
        std::optional<SingleLevelData> room = DeserializeObject<SingleLevelData>(roomText);
        // One unreadable scene rejects the whole text, so no caller gets a list with a scene left
        // out. An empty text is no failure but an empty list.
        if (!room) return std::nullopt;
        rooms.push_back(std::move(*room));
    }
    return rooms;
}

} // namespace Vel
