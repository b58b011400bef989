#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Type.h"
#include <deque>
#include <filesystem>
#include <functional>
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
    explicit DataReader(std::string file) : file(std::move(file)) { ++readersAtWork; }
    ~DataReader() { --readersAtWork; }
    DataReader(const DataReader&) = delete;
    DataReader& operator=(const DataReader&) = delete;

    /// Takes one fault each time.
    using ReportFault = std::function<void(const std::string& fault)>;
    /// For values that fit by themselves, and yet can't be meant: the check looks at each component, asset, record or
    /// scene of this class when its file and all that this belongs to is read. Added at start-up; returns true.
    ///     const bool isLampChecked = DataReader::AddCheck(CheckLamp);
    template <class T>
    static bool AddCheck(void (*check)(const T& object, const ReportFault& report))
    {
        return AddCheck(&T::StaticType, [check](const Object& object, const ReportFault& report)
                        { check(static_cast<const T&>(object), report); });
    }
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
    /// Of the whole, after all that was read for it. References must have been followed.
    /// What its file was read for comes first: the checks then wait for that.
    void RunChecks(Object& whole);

private:
    using Check = std::function<void(const Object& object, const ReportFault& report)>;
    struct CheckedType
    {
        const Type& (*type)();
        Check check;
    };
    /// What is still to be checked.
    struct Unchecked
    {
        RefBase object;
        std::string file;
        std::string place;
    };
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
    std::unordered_set<std::string> givenIds;
    std::unordered_map<std::string, std::vector<SceneObject*>> namesakes; ///< of objects found by their name
    int objectCount = 0;
    std::unordered_map<std::string, std::shared_ptr<Object>> records; ///< shared records by "$id"
    std::vector<Pending> references;
    std::vector<PendingRecord> sharedRecords;
    std::vector<Unchecked> parts;          ///< of what is read here
    std::vector<std::string> faultyPlaces; ///< what lies there isn't checked, as it isn't all that was meant

    static int readersAtWork;
    static std::deque<Unchecked> unchecked; ///< in the order in which their files were read

    static std::vector<CheckedType>& CheckedTypes();
    static bool AddCheck(const Type& (*type)(), Check check);
    void CheckLater(Object& object);
    static void CheckNow(const Unchecked& part);
    void ReadValue(const Json& data, void* value, const FieldType& type);
    void ReadNumber(const Json& data, void* value, const FieldType& type);
    void ReadEnum(const Json& data, void* value, const FieldType& type);
    void ReadRecord(const Json& data, void* value, const Type& type);
    void ReadNumbers(const Json& data, void* value, const Type& type);
    void ReadList(const Json& data, void* value, const FieldType& type);
    void ReadOwned(const Json& data, void* value, const FieldType& type);
    void ReadReference(const Json& data, void* value, const FieldType& type);
    std::unique_ptr<SceneObject> CopyTemplate(const Json& name);
    void ReadTag(const Json& data, SceneObject& object);
    void ReadLayer(const Json& data, SceneObject& object);
    void ReadPlacement(const std::string& key, const Json& data, Transform& transform);
    void ReadComponents(const Json& data, SceneObject& object);
    void ReadChildren(const Json& data, SceneObject& object);
    struct Target
    {
        std::string object;
        const Type* type; ///< none when there is no such kind of what is wanted
    };
    Target ParseReference(const std::string& id, const Type& type) const;
    Object* Resolve(const std::string& id, const Type& type);
    bool CouldMeanAnother(const std::string& id, const Type& type) const;
    std::string WhyUnresolved(const std::string& id, const Type& type) const;
    void ReportType(const Json& data, std::string_view expected);
};

} // namespace engine
