/*
 * Writes a value as a binary object stream and reads it back. `Walk` decides the order of the
 * records, hands out ids and queues the lists; `Writer` appends what it is given, while `Reader`
 * compares the fixed bytes with the stream and takes the rest into the value. Records and texts
 * stand where they occur, but a list leaves only a reference there and follows later under the id
 * reserved for it. `Reader` throws `Damaged` at the first difference, which `FromObjectStream`
 * turns into false.
 */
#include "engine/formats/ObjectStream.h"
#include "engine/formats/RecordValues.h"
#include <bit>
#include <cstring>
#include <deque>
#include <unordered_map>

static_assert(std::endian::native == std::endian::little, "Numbers go into the stream as they lie in memory");

namespace engine
{

namespace
{

// These numbers, like those of `MemberKind`, stand in the stream itself: changing one makes
// existing streams unreadable.
enum RecordKind : std::uint8_t
{
    StreamHeader = 0,
    KnownClass = 1,
    NewClass = 5,
    TextObject = 6,
    RecordArray = 7,
    ObjectReference = 9,
    StreamEnd = 11,
    Library = 12,
    NumberArray = 15,
    TextArray = 17
};

enum MemberKind : std::uint8_t
{
    Primitive = 0,
    String = 1,
    Class = 4,
    StringArray = 6,
    PrimitiveArray = 7
};

constexpr std::int32_t rootId = 1;
// Fixed, because the library is announced before any object. `TakeId` leaves this number out.
constexpr std::int32_t libraryId = 2;

std::string Byte(std::uint8_t value)
{
    return std::string(1, static_cast<char>(value));
}

std::string Int(std::int32_t value)
{
    return std::string(reinterpret_cast<const char*>(&value), sizeof value);
}

/// Seven bits a byte, the lowest first; the eighth tells that more follow.
std::string TextLength(std::size_t length)
{
    // 300 is 2 * 128 + 44, so it becomes 172 (44 with the eighth bit) and then 2.
    std::string bytes;
    for (; length > 127; length >>= 7)
        bytes += Byte(128 | (length & 127));
    return bytes + Byte(static_cast<std::uint8_t>(length));
}

std::string Name(std::string_view name)
{
    return TextLength(name.size()).append(name);
}

/// What every stream begins with.
const std::string& Beginning()
{
    // The library comes right after the header, since every class description ends with its id.
    static const std::string bytes = Byte(StreamHeader) + Int(rootId) + Int(-1) + Int(1) + Int(0) + //
                                     Byte(Library) + Int(libraryId) + Name("Velmora");
    return bytes;
}

std::string NumberCode(const FieldType& type)
{
    if (type.kind == Kind::Bool) return Byte(1);
    if (type.kind == Kind::Float) return Byte(11);
    if (type.kind == Kind::Double) return Byte(6);
    // The rest is told apart by size and sign alone: two signed bytes give 7, two unsigned ones
    // 14.
    switch (type.size)
    {
    case 1: return Byte(type.isSigned ? 10 : 2);
    case 2: return Byte(type.isSigned ? 7 : 14);
    case 4: return Byte(type.isSigned ? 8 : 15);
    default: return Byte(type.isSigned ? 9 : 16);
    }
}

struct Member
{
    // `kind` always takes one byte in the stream, while `details` may be empty, as for a text.
    MemberKind kind;
    std::string details;
};

Member Describe(const FieldType& type)
{
    if (IsNumber(type)) return {Primitive, NumberCode(type)};
    if (type.kind == Kind::Text) return {String, {}};
    if (type.kind == Kind::Value) return {Class, Name(type.type().GetName()) + Int(libraryId)};
    if (type.kind != Kind::List) RefuseKind();

    const FieldType& element = *type.element;
    if (IsNumber(element)) return {PrimitiveArray, NumberCode(element)};
    if (element.kind == Kind::Text) return {StringArray, {}};
    // A list of records is described like a class of its own, named after the element with "[]"
    // behind it.
    if (element.kind == Kind::Value) return {Class, Name(element.type().GetName() + "[]") + Int(libraryId)};
    // A list directly within a list ends here; within a record it is fine.
    RefuseKind();
}

using Fields = std::vector<const Field*>;

// All kinds come first and then all details: a signed four-byte number and a text give the bytes
// 0, 1 and 8.
std::string Describe(const Fields& fields)
{
    std::string kinds, details;
    for (const Field* field : fields)
    {
        const Member member = Describe(*field->type);
        kinds += Byte(member.kind);
        details += member.details;
    }
    return kinds + details;
}

/// Goes through a value in the order of the stream. Writing and reading share it, so that they can't differ.
class Walk
{
public:
    void Graph(void* value, const FieldType& type)
    {
        Frame(Beginning());
        // The root takes the first id in both cases, which is the `rootId` that the header names.
        if (type.kind == Kind::Value) Record(value, type.type());
        else lists.push_back({TakeId(), value, &type});

        // A list stands behind the records that refer to it, and may itself lead to more.
        for (; !lists.empty(); lists.pop_front())
            List(lists.front());
        Frame(Byte(StreamEnd));
    }

protected:
    ~Walk() = default;

    /// Bytes that the types alone decide.
    virtual void Frame(std::string_view bytes) = 0;
    virtual void Number(void* value, const FieldType& type) = 0;
    virtual void Text(std::string& text) = 0;
    /// The fields of the class that the stream holds, with their names.
    virtual Fields FieldNames(const Type& type) = 0;
    virtual std::size_t Count(void* list, const FieldType& type) = 0;

private:
    struct PendingList
    {
        std::int32_t id;
        void* value;
        const FieldType* type;
    };

    struct ClassInStream
    {
        std::int32_t firstRecord = 0; ///< it describes the class
        Fields fields;
    };

    // `List` holds a reference to the front while it may append more. A deque keeps such
    // references valid on `push_back`; a vector would not.
    std::deque<PendingList> lists;
    std::unordered_map<const Type*, ClassInStream> classes;
    std::int32_t nextId = rootId;

    std::int32_t TakeId()
    {
        const std::int32_t id = nextId++;
        // The ids run 1, 3, 4 and so on.
        if (nextId == libraryId) ++nextId;
        return id;
    }

    void Value(void* value, const FieldType& type)
    {
        if (IsNumber(type)) return Number(value, type);
        if (type.kind == Kind::Value) return Record(value, type.type());

        const std::int32_t id = TakeId();
        if (type.kind == Kind::Text)
        {
            Frame(Byte(TextObject) + Int(id));
            return Text(*static_cast<std::string*>(value));
        }
        Frame(Byte(ObjectReference) + Int(id));
        // The address must stay valid until the queue gets there. It does, because an enclosing
        // list gets its full size before any of its elements is visited.
        lists.push_back({id, value, &type});
    }

    void Record(void* value, const Type& type)
    {
        const std::int32_t id = TakeId();
        const auto [found, isNew] = classes.try_emplace(&type);
        // Nested records may add classes while this reference is in use. An `unordered_map` keeps
        // references to its elements even when it rehashes.
        ClassInStream& known = found->second;
        if (isNew)
        {
            Frame(Byte(NewClass) + Int(id) + Name(type.GetName()));
            // The names must come before the kinds: only after `FieldNames` is it known which
            // fields the stream holds, and the next line describes just those.
            known = {id, FieldNames(type)};
            Frame(Describe(known.fields) + Int(libraryId));
        }
        else Frame(Byte(KnownClass) + Int(id) + Int(known.firstRecord));

        // Later records of the class use the same fields, so one that the stream lacks is skipped
        // in each of them.
        for (const Field* field : known.fields)
            Value(field->In(value), *field->type);
    }

    void List(const PendingList& list)
    {
        const FieldType& element = *list.type->element;
        const Member member = Describe(*list.type);
        std::size_t count = 0;
        if (member.kind == Class)
        {
            constexpr std::uint8_t singleArray = 0;
            constexpr std::int32_t dimensions = 1;
            Frame(Byte(RecordArray) + Int(list.id) + Byte(singleArray) + Int(dimensions));
            // In an array of records the count stands before the element's class, so the frame is
            // split around it. The other arrays have it before the number code.
            count = Count(list.value, *list.type);
            Frame(Byte(Class) + Describe(element).details);
        }
        else
        {
            Frame(Byte(member.kind == StringArray ? TextArray : NumberArray) + Int(list.id));
            count = Count(list.value, *list.type);
            Frame(member.details);
        }
        // Records and texts in a list take ids of their own as they come; numbers have none.
        for (std::size_t index = 0; index < count; ++index)
            Value(list.type->at(list.value, index), element);
    }
};

class Writer final : public Walk
{
public:
    std::string stream;

private:
    void Frame(std::string_view bytes) override { stream += bytes; }
    void Number(void* value, const FieldType& type) override { stream.append(static_cast<char*>(value), type.size); }
    void Text(std::string& text) override { stream += Name(text); }

    Fields FieldNames(const Type& type) override
    {
        Fields fields;
        stream += Int(static_cast<std::int32_t>(type.GetFields().size()));
        for (const Field& field : type.GetFields())
        {
            stream += Name(field.name);
            // Points into the type's own list of fields, which must outlive the walk.
            fields.push_back(&field);
        }
        return fields;
    }

    std::size_t Count(void* list, const FieldType& type) override
    {
        const std::size_t count = type.count(list);
        stream += Int(static_cast<std::int32_t>(count));
        return count;
    }
};

// Thrown by `Reader` only, to leave the nested calls of `Walk` at once.
struct Damaged
{
};

class Reader final : public Walk
{
public:
    explicit Reader(std::string_view stream) : rest(stream) {}

    bool IsAtEnd() const { return rest.empty(); }

private:
    std::string_view rest;

    std::string_view Take(std::size_t size)
    {
        if (size > rest.size()) throw Damaged();
        const std::string_view taken = rest.substr(0, size);
        rest.remove_prefix(size);
        return taken;
    }

    void Frame(std::string_view bytes) override
    {
        // Ids, kinds and class names are not interpreted, only compared with what this walk would
        // write. A stream that numbers its objects differently is refused, even if it is well
        // formed.
        if (Take(bytes.size()) != bytes) throw Damaged();
    }

    void Number(void* value, const FieldType& type) override
    {
        const std::string_view bytes = Take(type.size);
        // Any other byte copied into a bool would not be a valid value.
        if (type.kind == Kind::Bool && static_cast<unsigned char>(bytes[0]) > 1) throw Damaged();
        std::memcpy(value, bytes.data(), type.size);
    }

    void Text(std::string& text) override
    {
        std::size_t length = 0;
        for (int shift = 0;; shift += 7)
        {
            const auto byte = static_cast<unsigned char>(Take(1)[0]);
            length |= static_cast<std::size_t>(byte & 127) << shift;
            if (byte < 128) break;
            // Five bytes are the most: the fifth has the shift 28 and must be the last.
            if (shift == 28) throw Damaged();
        }
        text = Take(length);
    }

    std::int32_t TakeInt()
    {
        std::int32_t value;
        // Copied, since a number in the stream need not be aligned.
        std::memcpy(&value, Take(sizeof value).data(), sizeof value);
        return value;
    }

    /// A field that the class has gained since the stream was written is passed over, and keeps its default.
    Fields FieldNames(const Type& type) override
    {
        const std::int32_t count = TakeInt();
        Fields fields;
        for (const Field& field : type.GetFields())
        {
            const std::string name = Name(field.name);
            // The name is compared together with its length, so "speed" doesn't match
            // "speedLimit". With the fields a, b and c and a stream that holds a and c, b is
            // passed over. Once `count` names are found the search stops, so later bytes can't be
            // taken for a name.
            if (std::ssize(fields) == count || !rest.starts_with(name)) continue;

            rest.remove_prefix(name.size());
            fields.push_back(&field);
        }
        // Reached with too few fields if the stream has one that the type lacks or has in another
        // order, or if the count is negative.
        if (std::ssize(fields) != count) throw Damaged();
        return fields;
    }

    std::size_t Count(void* list, const FieldType& type) override
    {
        const std::int32_t count = TakeInt();
        // With 100 bytes left, a list of four-byte numbers can have 25 elements at most.
        if (count < 0 || static_cast<std::size_t>(count) > rest.size() / SmallestSize(*type.element)) throw Damaged();

        if (type.resize) type.resize(list, count);
        // A list without `resize` has its own count, which the stream must match.
        if (type.count(list) != static_cast<std::size_t>(count)) throw Damaged();
        return count;
    }

    /// What a value takes at least in the stream. It keeps a wrong count from taking more memory than the stream does.
    static std::size_t SmallestSize(const FieldType& type)
    {
        if (IsNumber(type)) return type.size;
        // A kind, an id and one byte of length: 1 + 4 + 1.
        if (type.kind == Kind::Text) return 6;
        // A reference takes 1 + 4 bytes; a record of a known class without fields takes a kind and
        // two ids, 1 + 4 + 4.
        return type.kind == Kind::List ? 5 : 9;
    }
};

} // namespace

// `type` must be a record or a list, since `Graph` treats everything but a record as a list.
std::string ToObjectStream(const void* value, const FieldType& type)
{
    Writer writer;
    // `Walk` takes a mutable pointer because `Reader` fills the value; the methods of `Writer`
    // only read it.
    writer.Graph(const_cast<void*>(value), type);
    return std::move(writer.stream);
}

bool FromObjectStream(std::string_view stream, void* value, const FieldType& type)
{
    try
    {
        Reader reader(stream);
        reader.Graph(value, type);
        // Bytes behind the end record make the stream invalid as well.
        return reader.IsAtEnd();
    }
    catch (Damaged)
    {
        return false;
    }
}

bool HoldsRecord(std::string_view stream, const Type& type)
{
    // Holds only for a record as the root, since a list begins with another kind. The name goes in
    // with its length, so a longer name with the same start doesn't match.
    return stream.starts_with(Beginning() + Byte(NewClass) + Int(rootId) + Name(type.GetName()));
}

} // namespace engine
