#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Type.h"
#include <filesystem>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace engine
{

class SceneObject;
class Transform;
using Json = nlohmann::json;

/// Fills objects from the JSON that designers write. What is wrong is reported with file, place and field, and left
/// at its default; the rest is read.
class DataReader
{
public:
    /// The file only serves the messages.
    explicit DataReader(std::string file) : file(std::move(file)) {}

    /// Says what is wrong with the values that a designer gave a component or an asset; empty when all is well. Added
    /// at start-up. The other components of an object, and what an asset refers to, exist by then.
    using Check = std::string (*)(const Object& object);
    static void AddCheck(const Type& (*type)(), Check check);
    /// That scene objects can have, beside "Untagged" and "MainCamera".
    static void SetTags(std::vector<std::string> names);

    /// None, after an error in the log, when the file can't be read or is no JSON.
    static std::optional<Json> Parse(const std::filesystem::path& path);

    /// Every field of the data but "type" must be one of the class.
    void ReadFields(const Json& data, void* target, const Type& type);
    /// The content of a scene file.
    std::vector<std::unique_ptr<SceneObject>> ReadSceneObjects(const Json& data);
    std::unique_ptr<SceneObject> ReadSceneObject(const Json& data);
    /// References may lead forward, so they are followed last.
    void ResolveReferences();

    void Report(const std::string& message);
    void RunChecks(const Object& object);

private:
    struct Pending
    {
        RefBase* reference;
        const Type* type;
        std::string id;
        std::string place;
    };
    struct PendingRecord
    {
        void* value;
        const FieldType* type;
        std::string id;
        std::string place;
    };

    /// Adds a step to the place that messages name, for as long as it lives.
    class Place
    {
    public:
        Place(DataReader& reader, std::string_view step);
        ~Place() { reader.place.resize(length); }

    private:
        DataReader& reader;
        std::size_t length;
    };

    std::string file;
    std::string place;
    std::unordered_map<std::string, SceneObject*> objects; ///< scene objects by ID
    std::unordered_set<std::string> repeatedNames;         ///< of objects without an ID
    int objectCount = 0;
    std::unordered_map<std::string, std::shared_ptr<Object>> records; ///< shared records by "$id"
    std::vector<Pending> references;
    std::vector<PendingRecord> sharedRecords;

    void ReadValue(const Json& data, void* value, const FieldType& type);
    void ReadNumber(const Json& data, void* value, const FieldType& type);
    void ReadEnum(const Json& data, void* value, const FieldType& type);
    void ReadRecord(const Json& data, void* value, const Type& type);
    void ReadList(const Json& data, void* value, const FieldType& type);
    void ReadOwned(const Json& data, void* value, const FieldType& type);
    void ReadReference(const Json& data, void* value, const FieldType& type);
    std::unique_ptr<SceneObject> CopyTemplate(const Json& name);
    void ReadTag(const Json& data, SceneObject& object);
    void ReadLayer(const Json& data, SceneObject& object);
    void ReadPlacement(const std::string& key, const Json& data, Transform& transform);
    void ReadComponents(const Json& data, SceneObject& object);
    void ReadChildren(const Json& data, SceneObject& object);
    Object* Resolve(const std::string& id, const Type& type);
    std::string WhyUnresolved(const std::string& id, const Type& type) const;
    void ReportType(const Json& data, std::string_view expected);
};

} // namespace engine
