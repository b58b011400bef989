/*
 * Turns a value into compact JSON and back, guided by its reflected type. `Write` and `Read`
 * choose by kind and hand records and lists to functions that call them again for each field or
 * element. Writing appends straight to one string, while reading parses the whole text first and
 * then fills the value. The first mismatch returns false through all levels and leaves the value
 * partly filled.
 */
#include "engine/formats/RecordJson.h"
#include "engine/formats/RecordValues.h"
#include "engine/reflect/JsonNumber.h"
#include <nlohmann/json.hpp>

namespace engine
{

namespace
{

using Json = nlohmann::json;

std::string Quote(const std::string& text)
{
    // The library does the escaping. Invalid UTF-8 is replaced, where the default would throw.
    return Json(text).dump(-1, ' ', false, Json::error_handler_t::replace);
}

void Write(std::string& json, const void* value, const FieldType& type);

void WriteRecord(std::string& json, const void* value, const Type& type)
{
    json += '{';
    for (const Field& field : type.GetFields())
    {
        // Only before the first field does the text end in '{', since a written value ends in
        // something else, such as a quote or a closing bracket.
        if (json.back() != '{') json += ',';
        // The name is not escaped, so it must not contain quotes or backslashes.
        json.append("\"").append(field.name).append("\":");
        Write(json, field.In(value), *field.type);
    }
    json += '}';
}

void WriteList(std::string& json, const void* value, const FieldType& type)
{
    json += '[';
    for (std::size_t index = 0; index < type.count(value); ++index)
    {
        if (index > 0) json += ',';
        Write(json, type.at(const_cast<void*>(value), index), *type.element);
    }
    json += ']';
}

void Write(std::string& json, const void* value, const FieldType& type)
{
    if (IsNumber(type)) json += NumberToText(value, type);
    else if (type.kind == Kind::Text) json += Quote(*static_cast<const std::string*>(value));
    else if (type.kind == Kind::Value) WriteRecord(json, value, type.type());
    else if (type.kind == Kind::List) WriteList(json, value, type);
    else RefuseKind();
}

bool Read(const Json& json, void* value, const FieldType& type);

bool ReadRecord(const Json& json, void* value, const Type& type)
{
    if (!json.is_object()) return false;

    std::size_t count = 0;
    for (const Field& field : type.GetFields())
    {
        const auto found = json.find(field.name);
        // A missing field keeps the value it had.
        if (found == json.end()) continue;
        if (!Read(*found, field.In(value), *field.type)) return false;
        ++count;
    }
    // Refuses unknown keys: for the fields a and b, the text {"a":1,"x":2} gives a count of 1 but
    // a size of 2.
    return count == json.size();
}

bool ReadList(const Json& json, void* value, const FieldType& type)
{
    if (!json.is_array()) return false;

    // The list grows with what could be read, so that a short text never takes much memory.
    for (std::size_t index = 0; index < json.size(); ++index)
    {
        if (type.resize) type.resize(value, index + 1);
        // A list without `resize` refuses a longer array here and a shorter one at the end.
        if (index >= type.count(value) || !Read(json[index], type.at(value, index), *type.element)) return false;
    }
    // The loop never ran for an empty array, so elements the list had before are removed here.
    if (type.resize && json.empty()) type.resize(value, 0);
    return type.count(value) == json.size();
}

bool Read(const Json& json, void* value, const FieldType& type)
{
    switch (type.kind)
    {
    case Kind::Bool:
        if (!json.is_boolean()) return false;
        *static_cast<bool*>(value) = json.get<bool>();
        return true;
    case Kind::Integer:
    case Kind::Enum:
    case Kind::Float:
    case Kind::Double: return StoreJsonNumber(value, type, json);
    case Kind::Text:
        if (!json.is_string()) return false;
        *static_cast<std::string*>(value) = json.get<std::string>();
        return true;
    case Kind::Value: return ReadRecord(json, value, type.type());
    case Kind::List: return ReadList(json, value, type);
    default: RefuseKind();
    }
}

} // namespace

std::string ToJson(const void* value, const FieldType& type)
{
    std::string json;
    Write(json, value, type);
    return json;
}

bool FromJson(std::string_view text, void* value, const FieldType& type)
{
    // With exceptions turned off, a text that is no JSON gives a discarded value.
    const Json json = Json::parse(text, nullptr, false);
    return !json.is_discarded() && Read(json, value, type);
}

} // namespace engine
