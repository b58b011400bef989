/*
 * Reads JSON into scene objects, components and records along their field tables, and logs what
 * doesn't fit while it goes on with the rest. Each Place lengthens `place` on the way down, so
 * that a report can say where it belongs. References and shared records may lead forward, so they
 * are only noted with the address of their field; ResolveReferences fills them in once everything
 * is read, and until then nothing may move. RunChecks belongs after that, since it passes over
 * parts with reported faults, and unresolved references are among these. Its queue is shared by
 * all readers, as one file may load another.
 */
#include "engine/reflect/DataReader.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/files/Files.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Integer.h"
#include "engine/reflect/JsonNumber.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Layers.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include <nlohmann/json.hpp>

namespace engine
{

namespace
{

/// Deeper data can only be meant to exhaust the stack.
constexpr int deepestNesting = 100;

// Counts each object or list as one level, even an empty one. With 100 levels, 100 lists inside
// each other pass, and the 101st is met with `levels` at 0. It goes no deeper than that, so the
// test itself can't exhaust the stack.
bool IsDeeperThan(int levels, const Json& data)
{
    if (!data.is_structured()) return false;
    return levels == 0 ||
           std::any_of(data.begin(), data.end(), [=](const Json& part) { return IsDeeperThan(levels - 1, part); });
}

/// A scene or a template with more can only be a mistake, such as templates that multiply each other.
constexpr int mostObjects = 50'000;

std::vector<std::string>& Tags()
{
    static std::vector<std::string> tags;
    return tags;
}

/// Tells of names that an object has twice. The library keeps the last one without a word.
class RepeatedKeys : public nlohmann::json_sax<Json>
{
public:
    // The name is only referred to, so it has to outlive this object.
    explicit RepeatedKeys(const std::string& file) : file(file) {}

    bool start_object(std::size_t) override
    {
        keys.emplace_back();
        return true;
    }
    bool end_object() override
    {
        keys.pop_back();
        return true;
    }
    bool key(std::string& name) override
    {
        // Only the innermost open object is asked, so {"a": {"a": 1}} repeats nothing.
        if (!keys.back().insert(name).second)
            LogError(file + ": an object has " + Json(name).dump() + " twice, and the last one holds");
        return true;
    }

    // Values don't matter here, and true tells the parser to go on.
    bool null() override { return true; }
    bool boolean(bool) override { return true; }
    bool number_integer(Json::number_integer_t) override { return true; }
    bool number_unsigned(Json::number_unsigned_t) override { return true; }
    bool number_float(Json::number_float_t, const std::string&) override { return true; }
    bool string(std::string&) override { return true; }
    bool binary(Json::binary_t&) override { return true; }
    bool start_array(std::size_t) override { return true; }
    bool end_array() override { return true; }
    bool parse_error(std::size_t, const std::string&, const nlohmann::detail::exception&) override { return false; }

private:
    const std::string& file;
    std::vector<std::unordered_set<std::string>> keys; ///< of the objects that are open
};

// Counts the object itself and all below it: one with two children, of which one has a child,
// gives 4.
int CountObjects(const SceneObject& object)
{
    int count = 1;
    for (const auto& child : object.GetChildren())
        count += CountObjects(*child);
    return count;
}

/// How designers write a record: "[x, y, z]" for one of a few numbers.
std::string FormOf(const Type& type)
{
    std::string numbers;
    for (const Field& field : type.GetFields())
    {
        const Kind kind = field.type->kind;
        if (kind != Kind::Integer && kind != Kind::Float && kind != Kind::Double) return "an object with fields";
        numbers += (numbers.empty() ? "[" : ", ") + std::string(field.name);
    }
    return numbers + "]";
}

// Quotes short data as it is written, up to 40 characters, and otherwise names its kind, such as
// "array". Broken UTF-8 is replaced, as dump would throw on it by default.
std::string Describe(const Json& data)
{
    constexpr std::size_t longestQuote = 40;
    std::string text = data.dump(-1, ' ', false, Json::error_handler_t::replace);
    return text.size() <= longestQuote ? text : std::string(data.type_name());
}

/// A short name needs to be unique only among the types that would do.
const Type* FindKind(std::string_view name, const Type& base)
{
    // What Type::Find knows goes first, if it is a kind of `base`. Otherwise exactly one kind has
    // to have the short name; with two of them the result is null rather than either one.
    const Type* type = Type::Find(name);
    if (type && type->IsA(base)) return type;

    const std::vector<const Type*> kinds = Type::AllOf(base);
    const auto isNamed = [name](const Type* kind) { return kind->GetShortName() == name; };
    return std::ranges::count_if(kinds, isNamed) == 1 ? *std::ranges::find_if(kinds, isNamed) : nullptr;
}

/// The object itself, or its first component of that type.
Object* FindIn(SceneObject& object, const Type& type)
{
    if (type.IsA(SceneObject::StaticType())) return &object;

    for (const auto& component : object.GetComponents())
    {
        if (component->GetType().IsA(type)) return component.get();
    }
    return nullptr;
}

// Only logs. Unlike Report, it leaves `faultyPlaces` alone, so the checks of that part still run.
void LogFault(const std::string& file, const std::string& place, const std::string& fault)
{
    LogError(file + (place.empty() ? "" : ": " + place) + ": " + fault);
}

// The cast isn't checked, so T has to be exactly the type of the field: a text needs a std::string
// and not a pointer to characters.
template <class T>
void Store(void* value, T number)
{
    *static_cast<T*>(value) = number;
}

} // namespace

// Both are shared by all readers, so that the outermost one can work off what the readers of other
// files have queued.
int DataReader::readersAtWork = 0;
std::deque<DataReader::Unchecked> DataReader::unchecked;

// Puts a dot between steps, but not before an index or at the start, which gives places like:
// objects[0]."door".components[2].Hotspot.points[3]. The old length is kept, as the step has to
// come off again.
DataReader::Place::Place(DataReader& reader, std::string_view step) : reader(reader), length(reader.place.size())
{
    if (length > 0 && !step.starts_with('[')) reader.place += '.';
    reader.place += step;
}

// Gives nothing when the file can't be read, isn't valid or is nested too deeply, and has logged
// the reason by then. Names in the log are relative to the resource folder.
std::optional<Json> DataReader::Parse(const std::filesystem::path& path)
{
    const std::string name = path.lexically_proximate(resources.GetFolder()).generic_string();
    std::error_code error;
    const std::optional<std::string> text = ReadFile(path, error);
    if (!text)
    {
        LogError("'" + name + "' can't be read: " + error.message());
        return std::nullopt;
    }
    try
    {
        // Not by the parser's own callback, whose time grows with the square of a list's length.
        Json data = Json::parse(*text, nullptr, true, true);
        // A second pass over the same text, which the first has found valid. Both have to skip
        // comments, or this one would stop at the first of them.
        RepeatedKeys repeatedKeys(name);
        Json::sax_parse(*text, &repeatedKeys, Json::input_format_t::json, true, true);
        if (!IsDeeperThan(deepestNesting, data)) return data;

        LogError("'" + name + "' is nested too deeply");
        return std::nullopt;
    }
    catch (const std::exception& problem)
    {
        // Without the library's own name for the problem
        const std::string_view reason = problem.what();
        LogError("'" + name + "' is no valid JSON: " + std::string(reason.substr(reason.find("] ") + 2)));
        return std::nullopt;
    }
}

void DataReader::SetTags(std::vector<std::string> names)
{
    Tags() = std::move(names);
}

// Remembers the place besides logging it, so that RunChecks leaves out the parts around it.
void DataReader::Report(const std::string& message)
{
    faultyPlaces.push_back(place);
    LogFault(file, place, message);
}

void DataReader::ReportType(const Json& data, std::string_view expected)
{
    Report("expected " + std::string(expected) + ", found " + Describe(data));
}

// --- Checks ---

std::vector<DataReader::CheckedType>& DataReader::CheckedTypes()
{
    // Made on first use, so AddCheck can be called while globals are still being set up, in
    // whatever order that happens.
    static std::vector<CheckedType> types;
    return types;
}

// Takes a function for the type, which is asked only when something is to be checked and not at
// the time of this call. The result is there so that a global can be initialised with it.
bool DataReader::AddCheck(const Type& (*type)(), Check check)
{
    CheckedTypes().push_back({type, std::move(check)});
    return true;
}

// Keeps the object only if some check concerns its type. File and place are copied along, since
// both the reader and its `place` have moved on when the check runs.
void DataReader::CheckLater(Object& object)
{
    const auto concerns = [&](const CheckedType& checked) { return object.GetType().IsA(checked.type()); };
    if (std::ranges::any_of(CheckedTypes(), concerns)) parts.push_back({RefBase(&object), file, place});
}

// Runs each check whose type the object has or derives from, so several may speak about one
// object. An object that is gone by then is passed over.
void DataReader::CheckNow(const Unchecked& part)
{
    const Object* object = part.object.GetObject();
    for (const CheckedType& checked : CheckedTypes())
    {
        if (!object || !object->GetType().IsA(checked.type())) continue;
        checked.check(*object, [&](const std::string& fault) { LogFault(part.file, part.place, fault); });
    }
}

void DataReader::RunChecks(Object& whole)
{
    for (Unchecked& part : parts)
    {
        // A part is left out when a fault lies inside it, which its place at the start of the
        // faulty one shows: a fault at components[0].Hotspot.radius keeps the part at
        // components[0].Hotspot from being checked, as the check would judge values that were
        // never read.
        const auto isInside = [&](const std::string& fault) { return fault.starts_with(part.place); };
        if (std::ranges::none_of(faultyPlaces, isInside)) unchecked.push_back(std::move(part));
    }
    parts.clear();
    // The whole is queued even when some of its parts had faults. A reader at work inside another
    // only adds to the queue and leaves the loop to the outer one. Each entry is removed after its
    // check; until then it stays where it is, as a deque doesn't move its elements when others
    // join at the end.
    unchecked.push_back({RefBase(&whole), file, {}});

    // A check may be the first to need another file, whose parts then join.
    for (; readersAtWork == 1 && !unchecked.empty(); unchecked.pop_front())
        CheckNow(unchecked.front());
}

// --- Values ---

void DataReader::ReadFields(const Json& data, void* target, const Type& type)
{
    // Fields that the data doesn't name keep their values. Defaults rest on this, and so do the
    // components of a template, of which an entry changes only what it mentions.
    if (!data.is_object()) return ReportType(data, "an object with fields");

    for (const auto& [name, value] : data.items())
    {
        const Place here(*this, name);
        // A field of that name goes first, even if it is called 'type'. Otherwise 'type' and '$id'
        // are passed over in silence, as ReadOwned and ReadComponents look at them on their own.
        if (const Field* field = type.FindField(name)) ReadValue(value, field->In(target), *field->type);
        else if (name != "type" && name != "$id")
            Report("'" + std::string(type.GetShortName()) + "' has no such field");
    }
}

void DataReader::ReadValue(const Json& data, void* value, const FieldType& type)
{
    switch (type.kind)
    {
    case Kind::Bool:
        // Nothing is converted: 1 isn't true, and 5 isn't a text. The old value then stays.
        if (!data.is_boolean()) return ReportType(data, "true or false");
        return Store(value, data.get<bool>());
    case Kind::Integer:
    case Kind::Float:
    case Kind::Double: return ReadNumber(data, value, type);
    case Kind::Text:
        if (!data.is_string()) return ReportType(data, "a text");
        return Store(value, data.get<std::string>());
    case Kind::Enum: return ReadEnum(data, value, type);
    case Kind::Value: return ReadRecord(data, value, type.type());
    case Kind::List: return ReadList(data, value, type);
    case Kind::Owned: return ReadOwned(data, value, type);
    case Kind::Reference: return ReadReference(data, value, type);
    }
}

void DataReader::ReadNumber(const Json& data, void* value, const FieldType& type)
{
    if (StoreJsonNumber(value, type, data)) return;

    // The size is in bytes, so a field of 4 asks for 32 bits. For the other kinds, data that is a
    // number and still didn't fit can only have been too large.
    if (type.kind == Kind::Integer) ReportType(data, "a whole number of " + std::to_string(type.size * 8) + " bits");
    else ReportType(data, data.is_number() ? "a smaller number" : "a number");
}

// Takes the exact name and no number. The names are gathered for the report while it searches, so
// the list is complete when none has matched.
void DataReader::ReadEnum(const Json& data, void* value, const FieldType& type)
{
    std::string expected;
    for (const auto& [number, name] : type.enumNames)
    {
        if (data.is_string() && data.get_ref<const std::string&>() == name)
        {
            StoreInteger(value, type, number);
            return;
        }
        expected += (expected.empty() ? "" : ", ") + std::string(name);
    }
    ReportType(data, "one of " + expected);
}

void DataReader::ReadRecord(const Json& data, void* value, const Type& type)
{
    if (data.is_array()) ReadNumbers(data, value, type);
    else if (data.is_object()) ReadFields(data, value, type);
    else return ReportType(data, FormOf(type));

    // The null pointer only picks the overload that gives the type of a colour. Parts above 1, as
    // in [255, 128, 0], are reported but stay as they were read.
    const auto* color = &type == &ReflectedType(static_cast<Color*>(nullptr)) ? static_cast<Color*>(value) : nullptr;
    if (color && std::max({color->r, color->g, color->b, color->a}) > 1)
        Report("the parts of a colour go from 0 to 1, not to 255");
}

void DataReader::ReadNumbers(const Json& data, void* value, const Type& type)
{
    // Vectors and their like may be written as the list of their numbers; a colour without its alpha.
    const auto fields = type.GetFields();
    if (data.size() > fields.size()) return ReportType(data, "at most " + std::to_string(fields.size()) + " values");
    // A single number is more likely a slip than a vector, but fewer than all will do otherwise:
    // [1, 2] sets x and y of a Vector3 and leaves z alone. An empty list changes nothing.
    if (data.size() == 1 && fields.size() > 1) return ReportType(data, FormOf(type));
    for (std::size_t index = 0; index < data.size(); ++index)
    {
        const Place here(*this, fields[index].name);
        ReadValue(data[index], fields[index].In(value), *fields[index].type);
    }
}

void DataReader::ReadList(const Json& data, void* value, const FieldType& type)
{
    if (!data.is_array()) return ReportType(data, "a list");

    // Has to come before the elements are read, since references and shared records inside them
    // are noted by address. A list of fixed length has no `resize`: with room for 3, data with 5
    // values is refused as a whole, and data with 2 leaves the third as it was.
    if (type.resize) type.resize(value, data.size());
    if (data.size() > type.count(value))
        return ReportType(data, "at most " + std::to_string(type.count(value)) + " values");
    for (std::size_t index = 0; index < data.size(); ++index)
    {
        const Place here(*this, "[" + std::to_string(index) + "]");
        ReadValue(data[index], type.at(value, index), *type.element);
    }
}

/// Those of a class with many are left to the help.
static std::string ListKinds(const Type& declared)
{
    constexpr std::size_t mostNames = 30;
    std::vector<std::string> names;
    for (const Type* kind : Type::AllOf(declared))
    {
        if (kind->CanCreate()) names.emplace_back(kind->GetShortName());
    }
    if (names.size() <= mostNames) return ": " + Join(names, ", ");
    return ", which --help " + std::string(declared.GetShortName()) + " lists";
}

// A field that the declared type doesn't have hints that one of its other kinds was meant.
static bool HasForeignField(const Json& data, const Type& type)
{
    for (const auto& [name, value] : data.items())
    {
        if (name != "$id" && !type.FindField(name)) return true;
    }
    return false;
}

// Null empties the field, a text is the $id of a record written elsewhere, and an object makes a
// new record. The text has to wait for ResolveReferences, as that record may come later in the
// file.
void DataReader::ReadOwned(const Json& data, void* value, const FieldType& type)
{
    if (data.is_null()) return type.setOwned(value, nullptr);
    if (data.is_string())
    {
        sharedRecords.push_back({value, &type, data.get<std::string>(), place});
        return;
    }
    if (!data.is_object()) return ReportType(data, "a record");

    const Type& declared = type.type();
    const bool isOwnField = declared.FindField("type"); // which then can't name a class
    const auto named = isOwnField ? data.end() : data.find("type");
    const Type* actual = named == data.end()  ? &declared
                         : named->is_string() ? FindKind(named->get_ref<const std::string&>(), declared)
                                              : nullptr;
    // Without a 'type' the declared one is made. Only when a field is foreign to it and there are
    // other kinds does the missing type count as the fault; with a single kind, ReadFields reports
    // the field instead.
    const bool lacksType = named == data.end() && HasForeignField(data, declared) && Type::AllOf(declared).size() > 1;
    if (!actual || !actual->IsA(declared) || !actual->CanCreate() || lacksType)
    {
        return Report((named == data.end() ? "the type is missing" : "there is no such type as " + Describe(*named)) +
                      " among the kinds of '" + std::string(declared.GetShortName()) + "'" +
                      (named == data.end() ? "" : ListKinds(declared)));
    }
    // A new record takes the place of the old one, so fields that aren't named get their defaults
    // and not what the record of a template had.
    const std::shared_ptr<Object> record(actual->Create());
    type.setOwned(value, record);
    if (const auto id = data.find("$id"); id != data.end() && id->is_string())
    {
        // The first record keeps the $id. The second is still read into its own field, but texts
        // with that $id lead to the first.
        if (!records.emplace(id->get<std::string>(), record).second)
            Report("another record has the same $id " + Describe(*id));
    }
    ReadFields(data, record.get(), *actual);
    CheckLater(*record);
}

// Null is stored at once. A name is noted with the address of the reference, which therefore has
// to stay in place until ResolveReferences.
void DataReader::ReadReference(const Json& data, void* value, const FieldType& type)
{
    auto* reference = static_cast<RefBase*>(value);
    if (data.is_null()) *reference = {};
    else if (data.is_string()) references.push_back({reference, &type.type(), data.get<std::string>(), place});
    else ReportType(data, "a name or null");
}

// --- Scene objects ---

std::vector<std::unique_ptr<SceneObject>> DataReader::ReadSceneObjects(const Json& data)
{
    std::vector<std::unique_ptr<SceneObject>> result;
    const auto list = data.is_object() ? data.find("objects") : data.end();
    if (list == data.end() || !list->is_array())
    {
        Report("a scene needs a list named 'objects'");
        return result;
    }
    for (std::size_t index = 0; index < list->size(); ++index)
    {
        const Place here(*this, "objects[" + std::to_string(index) + "]");
        // What isn't a scene object has been reported and is left out, so the objects after it
        // still get read.
        if (auto object = ReadSceneObject((*list)[index])) result.push_back(std::move(object));
    }
    return result;
}

// Gives null only when the data is no object. The template comes first, so that everything after
// it changes the copy, and the name comes before the other fields, so that their faults can tell
// it.
std::unique_ptr<SceneObject> DataReader::ReadSceneObject(const Json& data)
{
    if (!data.is_object())
    {
        ReportType(data, "a scene object");
        return nullptr;
    }
    std::unique_ptr<SceneObject> object;
    if (const auto original = data.find("template"); original != data.end()) object = CopyTemplate(*original);
    // A template that failed is replaced by an empty object, so that faults in the rest are found
    // in the same run.
    if (!object) object = std::make_unique<SceneObject>();
    // Counts all that came with the template; children from the data are added by their own calls.
    objectCount += CountObjects(*object);

    std::string id;
    const auto readText = [&](const Json& text, std::string& target)
    {
        if (text.is_string()) target = text.get<std::string>();
        else ReportType(text, "a text");
    };
    if (const auto name = data.find("name"); name != data.end()) readText(*name, object->name);
    const Place here(*this, "\"" + object->name + "\"");

    for (const auto& [key, value] : data.items())
    {
        const Place field(*this, key);
        // These have their turn before or after the loop, and are named here so that they don't
        // count as unknown.
        if (key == "name" || key == "template" || key == "components" || key == "children") continue;
        else if (key == "id") readText(value, id);
        else if (key == "tag") ReadTag(value, *object);
        else if (key == "layer") ReadLayer(value, *object);
        else if (key == "active") ReadValue(value, &object->isActiveSelf, FieldTypeOf<bool>());
        else if (key == "position" || key == "rotation" || key == "scale") ReadPlacement(key, value, object->transform);
        else Report("a scene object has no such field");
    }
    // With an id the object is entered under that alone, and its name doesn't lead to it. Objects
    // that came inside a template aren't entered.
    const std::string& key = id.empty() ? object->name : id;
    // The first object under a key keeps it. Later ones of the same name are gathered in
    // `namesakes`, so that ResolveReferences can tell when a name is ambiguous. If the name equals
    // an id given before, the id is plainly meant and nothing is noted.
    if (!objects.emplace(key, object.get()).second)
    {
        if (!id.empty()) Report("another object has the same id '" + id + "'");
        else if (!givenIds.contains(key)) namesakes[key].push_back(object.get());
    }
    if (!id.empty()) givenIds.insert(id);

    if (const auto list = data.find("components"); list != data.end()) ReadComponents(*list, *object);
    if (const auto list = data.find("children"); list != data.end()) ReadChildren(*list, *object);
    return object;
}

std::unique_ptr<SceneObject> DataReader::CopyTemplate(const Json& name)
{
    const SceneObject* original = name.is_string() ? resources.LoadTemplate(name.get<std::string>()) : nullptr;
    if (!original)
    {
        // Loading also fails for a template that is still being read, which happens when it leads
        // back to itself, so this tells the two cases apart.
        const bool containsItself = name.is_string() && resources.IsReadingTemplate(name.get<std::string>());
        Report((containsItself ? "the template can't contain itself: " : "there is no template ") + Describe(name));
        return nullptr;
    }
    // Compared before anything is copied, so templates that multiply each other don't fill the
    // memory first: after 40,000 objects, one with 20,000 is refused.
    if (objectCount + CountObjects(*original) <= mostObjects) return Scenes::Copy(*original);

    Report("with the template " + Describe(name) + " there would be more than " + std::to_string(mostObjects) +
           " objects");
    return nullptr;
}

void DataReader::ReadTag(const Json& data, SceneObject& object)
{
    if (!data.is_string()) return ReportType(data, "a text");

    object.tag = data.get<std::string>();
    // These two tags needn't be in the project's list. An unknown tag is reported, but the object
    // has it all the same.
    const bool isKnown =
        object.tag == "Untagged" || object.tag == "MainCamera" || std::ranges::count(Tags(), object.tag);
    if (!isKnown) Report("the project's 'tags' don't name " + Describe(data));
}

void DataReader::ReadLayer(const Json& data, SceneObject& object)
{
    // Data that isn't a text gets the same -1 as an unknown name, and the object keeps its layer.
    const int layer = data.is_string() ? layers.Find(data.get_ref<const std::string&>()) : -1;
    if (layer < 0) return ReportType(data, "the name of one of the project's layers");
    object.layer = layer;
}

void DataReader::ReadPlacement(const std::string& key, const Json& data, Transform& transform)
{
    // Starts from the present value, so that parts which aren't given stay: [1, 2] as the position
    // in a copy that stands at (5, 5, 5) gives (1, 2, 5).
    Vector3 value = key == "position"   ? transform.GetLocalPosition()
                    : key == "rotation" ? transform.GetLocalEuler()
                                        : transform.GetLocalScale();
    if (data.is_number() && key != "position")
    {
        float number = key == "rotation" ? value.z : value.x;
        ReadNumber(data, &number, FieldTypeOf<float>());
        // A single number turns around z or scales all axes alike: 90 becomes (0, 0, 90) and 2
        // becomes (2, 2, 2). A position has no such short form and is refused by ReadRecord.
        value = key == "rotation" ? Vector3(0, 0, number) : Vector3(number, number, number);
    }
    else ReadRecord(data, &value, ReflectedType(&value));

    if (key == "position") transform.SetLocalPosition(value);
    if (key == "rotation") transform.SetLocalEuler(value);
    if (key == "scale") transform.SetLocalScale(value);
}

void DataReader::ReadComponents(const Json& data, SceneObject& object)
{
    if (!data.is_array()) return ReportType(data, "a list of components");

    // Those of a template are changed by the first entry of their type; a second entry adds another component.
    std::vector<Component*> unchanged;
    // Gathered before the loop, so that a component which an entry adds isn't taken for one of the
    // template's.
    for (const auto& component : object.GetComponents())
        unchanged.push_back(component.get());

    for (std::size_t index = 0; index < data.size(); ++index)
    {
        const Place here(*this, "components[" + std::to_string(index) + "]");
        const auto named = data[index].is_object() ? data[index].find("type") : data[index].end();
        const bool isNamed = data[index].is_object() && named != data[index].end() && named->is_string();
        // Only kinds of Component are searched, so a short name that another class shares is still
        // unique here.
        const Type* type = isNamed ? FindKind(named->get_ref<const std::string&>(), Component::StaticType()) : nullptr;
        if (!type || !type->IsA(Component::StaticType()) || !type->CanCreate())
        {
            Report(isNamed ? "there is no component of the type " + Describe(*named) : "a component needs its 'type'");
            continue;
        }
        if (type == &Transform::StaticType())
        {
            Report("an object's transform is its 'position', 'rotation' and 'scale'");
            continue;
        }
        // The type has to be the very same; a derived one isn't changed by an entry for its base.
        // A component that has had its entry is null in the list and can't match again. If a
        // template brings one Hotspot, the first entry changes it and the second adds another.
        const auto known = std::ranges::find(
            unchanged, type, [](Component* component) { return component ? &component->GetType() : nullptr; });
        Component* component = known == unchanged.end() ? &object.AddComponent(*type) : std::exchange(*known, nullptr);
        const Place field(*this, type->GetShortName());
        ReadFields(data[index], component, *type);
        CheckLater(*component);
    }
}

void DataReader::ReadChildren(const Json& data, SceneObject& object)
{
    if (!data.is_array()) return ReportType(data, "a list of scene objects");

    for (std::size_t index = 0; index < data.size(); ++index)
    {
        const Place here(*this, "children[" + std::to_string(index) + "]");
        // Children join those that the template brought. Moving the pointer leaves the child where
        // it is, so what `objects` and the noted references hold stays valid.
        if (auto child = ReadSceneObject(data[index])) object.AddChild(std::move(child));
    }
}

// --- References ---

void DataReader::ResolveReferences()
{
    for (const Pending& pending : references)
    {
        // Report speaks of `place`, so it is set back to where the reference was read.
        place = pending.place;
        Object* target = Resolve(pending.id, *pending.type);
        if (!target)
        {
            // An empty reason means that there is nothing to add to the log here.
            if (const std::string reason = WhyUnresolved(pending.id, *pending.type); !reason.empty()) Report(reason);
            continue;
        }
        *pending.reference = RefBase(target);
        // The reference does have a target, so this goes through LogFault, and the part around it
        // still gets its checks.
        if (CouldMeanAnother(pending.id, *pending.type))
            LogFault(file, place,
                     "several objects are named '" + ParseReference(pending.id, *pending.type).object +
                         "', and this means the first: give the one that is meant an 'id'");
    }
    for (const PendingRecord& pending : sharedRecords)
    {
        place = pending.place;
        // The record has to fit the field as well; one of another kind is reported as if there
        // were none. Every field that names the same $id then shares one record.
        const auto found = records.find(pending.id);
        if (found != records.end() && found->second->GetType().IsA(pending.type->type()))
            pending.type->setOwned(pending.value, found->second);
        else Report("there is no record with the $id '" + pending.id + "'");
    }
    references.clear();
    sharedRecords.clear();
    place.clear();
}

std::string DataReader::WhyUnresolved(const std::string& id, const Type& type) const
{
    if (type.IsA(Asset::StaticType())) return resources.WhyMissing(id, type);

    const std::string wanted = "'" + std::string(type.GetShortName()) + "'";
    if (!type.IsA(Component::StaticType()) || !objects.contains(id))
        return "there is no " + wanted + " named '" + id + "'";
    // With one object "door" and no such component, the log says that it has none. With several,
    // the component may be on a later one, so the advice is to give an id. "door:Hotspot" has
    // ended above, as `objects` has no such key.
    if (!namesakes.contains(id)) return "'" + id + "' has no " + wanted;

    return "several objects are named '" + id + "', and the first has no " + wanted +
           ": give the one that is meant an 'id'";
}

/// "door:Hotspot" names one of several components that would do.
DataReader::Target DataReader::ParseReference(const std::string& id, const Type& type) const
{
    // The whole text goes first, so an object may have a colon in its name. Otherwise the last
    // colon splits: "a:b:Hotspot" is the object "a:b" and the kind Hotspot. The type is null when
    // no single kind has that name, so it has to be tested before use.
    const std::size_t colon = objects.contains(id) ? std::string::npos : id.rfind(':');
    if (colon == std::string::npos) return {id, &type};
    return {id.substr(0, colon), FindKind(std::string_view(id).substr(colon + 1), type)};
}

bool DataReader::CouldMeanAnother(const std::string& id, const Type& type) const
{
    if (!type.IsA(SceneObject::StaticType()) && !type.IsA(Component::StaticType())) return false;

    // Has to come after Resolve has found a target, which also proves that the type below isn't
    // null.
    const Target target = ParseReference(id, type);
    const auto others = namesakes.find(target.object);
    // Only namesakes that could serve count: if two objects are named "door" and just the first
    // has a Hotspot, a reference to a Hotspot is clear.
    return others != namesakes.end() &&
           std::ranges::any_of(others->second, [&](SceneObject* other) { return FindIn(*other, *target.type); });
}

// Gives null when nothing fits and leaves the report to ResolveReferences. Assets come from the
// resources and records are found by their $id; all else is an object or one of its components.
Object* DataReader::Resolve(const std::string& id, const Type& type)
{
    if (type.IsA(Asset::StaticType())) return resources.Load(id, type);

    if (!type.IsA(SceneObject::StaticType()) && !type.IsA(Component::StaticType()))
    {
        const auto record = records.find(id);
        return record != records.end() && record->second->GetType().IsA(type) ? record->second.get() : nullptr;
    }
    const Target target = ParseReference(id, type);
    if (!target.type || !target.type->IsA(type)) return nullptr;

    const auto found = objects.find(target.object);
    // An object of this data hides a template of the same name. A name that only a template has
    // leads to the template itself, not to a copy.
    SceneObject* object = found != objects.end() ? found->second : resources.LoadTemplate(target.object);
    return object ? FindIn(*object, *target.type) : nullptr;
}

} // namespace engine
