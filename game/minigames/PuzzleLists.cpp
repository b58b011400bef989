/*
 * Checks the lists in a puzzle's data, through reflection, against rules that a controller
 * registers with NeedLists. The registered function makes a ListCheck for one puzzle, which
 * follows each written way from the controller to the DataValues at its end and applies the rule
 * to them. Rules run in the order given, and the first fault ends the run. Its text goes back to
 * the caller, where an empty one means that the data fits; with a fault, an active puzzle also has
 * its parts switched off.
 */
#include "game/minigames/PuzzleLists.h"
#include "engine/core/Text.h"
#include "engine/reflect/Integer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Needs.h"
#include "engine/scene/SceneObject.h"
#include <algorithm>
#include <set>
#include <stdexcept>

namespace Tinmoor2::MiniGames
{

namespace
{

/// Some field or entry in the data of a puzzle.
struct DataValue
{
    // Points into the live data of the puzzle and owns nothing, so it holds only while no list on
    // the way changes.
    void* value = nullptr;
    const engine::FieldType* type = nullptr;
    const engine::Object* owner = nullptr; ///< the component or asset in which messages place it
    std::string field;                     ///< the way there from the owner
    int outerIndex = -1;                   ///< in the first list on the way from the controller
    const void* innerList = nullptr;       ///< the last one

    std::string Name() const { return "'" + field + "' of '" + owner->GetName() + "'"; }
    int Count() const { return static_cast<int>(type->count(value)); }
    engine::Object* Target() const { return static_cast<const engine::RefBase*>(value)->GetObject(); }
    // "_rows[2]._cells" goes with "_rows[2]._marks" but not with "_rows[1]._marks". A value
    // reached through no list goes with everything.
    bool GoesWith(const DataValue& other) const
    {
        return outerIndex < 0 || other.outerIndex < 0 || outerIndex == other.outerIndex;
    }
};
using DataValues = std::vector<DataValue>;

// Opens one level of lists: an entry that is itself a list stays closed. Values of other kinds
// pass through unchanged, so a way can lead through single references and records as well, and an
// empty list gives nothing.
DataValues EntriesOf(const DataValues& values)
{
    DataValues entries;
    for (const DataValue& list : values)
    {
        if (list.type->kind != engine::Kind::List)
        {
            entries.push_back(list);
            continue;
        }
        for (int index = 0; index < list.Count(); ++index)
        {
            DataValue entry = list;
            entry.value = list.type->at(list.value, static_cast<std::size_t>(index));
            entry.type = list.type->element;
            entry.field += "[" + std::to_string(index) + "]";
            // The first list on the way sets outerIndex and later ones leave it, while innerList
            // is replaced at each level: for "_rows[2]._cells[5]" they are 2 and the list _cells
            // of that row.
            if (list.outerIndex < 0) entry.outerIndex = index;
            entry.innerList = list.value;
            entries.push_back(std::move(entry));
        }
    }
    return entries;
}

// A component stands for the object it sits on, so that a list of components and a list of objects
// compare alike.
const engine::SceneObject* ObjectOf(const DataValue& reference)
{
    if (const auto* component = engine::Cast<engine::Component>(reference.Target())) return &component->Owner();
    return engine::Cast<engine::SceneObject>(reference.Target());
}

/// With the point at its end.
std::string NamespaceOf(const engine::Component& component)
{
    const std::string& name = component.GetType().GetName();
    // "A.B.Piece" gives "A.B."; without a point, npos + 1 wraps round to 0 and the result is
    // empty.
    return name.substr(0, name.rfind('.') + 1);
}

/// Some of its parts would go on by themselves.
void SwitchOffParts(const engine::Component& puzzle)
{
    for (auto* part : puzzle.Owner().GetComponentsInChildren<engine::Component>(true))
    {
        if (part != &puzzle && NamespaceOf(*part) == NamespaceOf(puzzle)) part->SetEnabled(false);
    }
}

/// Looks at one puzzle, and keeps the first fault.
class ListCheck
{
public:
    explicit ListCheck(engine::Component& puzzle) : puzzle(&puzzle) {}

    std::string FindFault(const std::vector<ListNeed>& needs)
    {
        // Later rules may rely on those before.
        for (const ListNeed& need : needs)
        {
            if (fault.empty()) Check(need);
        }
        return fault;
    }

private:
    engine::Ref<engine::Component> puzzle;
    std::string fault;

    void Report(const std::string& text)
    {
        // Only the first text is kept, so a missing reference reported by Find is not replaced by
        // the wrong counts that may follow from it.
        if (fault.empty()) fault = text;
    }

    void Check(const ListNeed& need)
    {
        const DataValues lists = Find(need.lists);
        switch (need.rule)
        {
        case ListRule::Filled: CheckCounts(lists, "1", 0, false); break;
        case ListRule::OneForEach: CheckCounts(lists, need.other, 0, false); break;
        case ListRule::OneMoreThan: CheckCounts(lists, need.other, 1, false); break;
        case ListRule::AsManyAs: CheckCounts(lists, need.other, 0, true); break;
        case ListRule::IndexesOf: CheckIndexes(lists, need.other, 0); break;
        case ListRule::IndexesOrNoneOf: CheckIndexes(lists, need.other, -1); break;
        case ListRule::DifferentIndexesOf:
            CheckIndexes(lists, need.other, 0);
            CheckDifferent(lists);
            break;
        case ListRule::NamesEvery: CheckNames(lists, FindPieces(need.other)); break;
        case ListRule::EachHolds: CheckContents(lists, FindPieces(need.other), need.other); break;
        case ListRule::OneForEachPiece: CountPieces(lists, FindPieces(need.other), need.other, true); break;
        case ListRule::EnoughForPieces: CountPieces(lists, FindPieces(need.other), need.other, false); break;
        }
    }

    // --- The way to the data ---

    DataValues Find(std::string_view ways)
    {
        DataValues found;
        for (const std::string& way : engine::Split(ways, " + "))
        {
            DataValues values(1);
            // The way starts at a reference to the puzzle, so that FindFields treats the
            // controller like other referenced objects and sets it as the owner, which Name needs.
            values[0].value = &puzzle;
            values[0].type = &engine::FieldTypeOf<engine::Ref<engine::Component>>();
            for (const std::string& name : engine::Split(way, "."))
                values = FindFields(values, name);
            found.insert(found.end(), values.begin(), values.end());
        }
        return found;
    }

    // Goes one name further from each value, after opening lists, so the result has one value for
    // each entry that is not missing.
    DataValues FindFields(const DataValues& values, const std::string& name)
    {
        DataValues found;
        for (DataValue& record : EntriesOf(values))
        {
            void* start = record.value;
            const engine::Type* type = &record.type->type();
            if (record.type->kind == engine::Kind::Reference)
            {
                engine::Object* target = record.Target();
                if (!target)
                {
                    Report(record.Name() + " is missing");
                    continue;
                }
                start = target;
                type = &target->GetType();
                // Beyond a reference the target becomes the owner and the field starts anew:
                // "_stash" followed by "_places" is reported as '_places' of the target. Inside a
                // record the names add up, as in "_rows[2]._cells".
                record.owner = target;
                record.field.clear();
            }
            const engine::Field& field = FindField(*type, name);
            record.value = field.In(start);
            record.type = field.type;
            record.field += (record.field.empty() ? "" : ".") + name;
            found.push_back(std::move(record));
        }
        return found;
    }

    /// Some needs are no fields for designers.
    static const engine::Field& FindField(const engine::Type& type, const std::string& name)
    {
        if (const engine::Field* field = type.FindField(name)) return *field;

        const auto need = std::ranges::find(type.GetNeeds(), name, &engine::Field::name);
        // The name comes from a rule in the source and not from puzzle data, so a wrong one throws
        // instead of being reported.
        if (need == type.GetNeeds().end()) throw std::logic_error(type.GetName() + " has no field " + name);
        return *need;
    }

    // The class is looked for in the controller's own namespace, and classes derived from it count
    // as well.
    std::vector<const engine::Component*> FindPieces(std::string_view className) const
    {
        const std::string name = NamespaceOf(*puzzle) + std::string(className);
        const engine::Type* type = engine::Type::Find(name);
        if (!type) throw std::logic_error("There is no class " + name);

        std::vector<const engine::Component*> pieces;
        for (const auto* component : puzzle->Owner().GetComponentsInChildren<engine::Component>(true))
        {
            if (component->GetType().IsA(*type)) pieces.push_back(component);
        }
        return pieces;
    }

    // --- The rules ---

    void CheckCounts(const DataValues& lists, std::string_view other, int more, bool isExact)
    {
        const auto check = [&](const DataValue& list, int count, const std::string& reason)
        {
            if (list.Count() < count || (isExact && list.Count() > count))
                Report(list.Name() + " has " + std::to_string(list.Count()) + " entries, and needs " +
                       std::to_string(count) + reason);
        };
        const std::optional<int> number = engine::ParseInt(other);
        const DataValues others = number ? DataValues() : Find(other);
        // Joined lists are added up, separate ones are met one by one: for 3 and 5 entries the
        // need is 8 with " + " and 5 without.
        const bool isForAll = other.find(" + ") != std::string_view::npos;
        for (const DataValue& list : lists)
        {
            if (number) check(list, *number, "");
            int total = more;
            for (const DataValue& each : others)
            {
                if (!list.GoesWith(each)) continue;
                total = (isForAll ? total : more) + each.Count();
                check(list, total, " for " + each.Name());
            }
        }
    }

    // The highest valid number is the count less one, so 4 entries take 0 to 3. An index is held
    // only against the lists that go with it: entry 2 of a plain list is compared with
    // "_rows[2]._cells", not with the other rows.
    void CheckIndexes(const DataValues& values, std::string_view other, int lowest)
    {
        const DataValues lists = Find(other);
        for (const DataValue& index : EntriesOf(values))
        {
            const std::int64_t number = engine::LoadInteger(index.value, *index.type);
            for (const DataValue& list : lists)
            {
                if (index.GoesWith(list) && (number < lowest || number >= list.Count()))
                    Report(index.Name() + " is " + std::to_string(number) + ", and " + list.Name() + " has " +
                           std::to_string(list.Count()) + " entries");
            }
        }
    }

    void CheckDifferent(const DataValues& values)
    {
        // The list is part of the key, so the same number may stand in two inner lists but not
        // twice in one.
        std::set<std::pair<const void*, std::int64_t>> known;
        for (const DataValue& index : EntriesOf(values))
        {
            const std::int64_t number = engine::LoadInteger(index.value, *index.type);
            if (!known.insert({index.innerList, number}).second)
                Report(index.Name() + " is " + std::to_string(number) + ", as another one before it");
        }
    }

    void CheckNames(const DataValues& lists, const std::vector<const engine::Component*>& pieces)
    {
        // The first set gathers the objects over all lists, while the second looks for repeats
        // within one list.
        std::set<const engine::SceneObject*> named;
        std::set<std::pair<const void*, const engine::SceneObject*>> known;
        // A way such as "_rows._button" ends at single references, which keep _rows as their
        // innerList, so repeats across the rows are found too.
        for (const DataValue& entry : EntriesOf(lists))
        {
            named.insert(ObjectOf(entry));
            if (!known.insert({entry.innerList, ObjectOf(entry)}).second)
                Report(entry.Name() + " is '" + entry.Target()->GetName() + "', as another one before it");
        }
        std::set<std::string> fields;
        for (const DataValue& list : lists)
            fields.insert("'" + list.field + "'");
        for (const engine::Component* piece : pieces)
        {
            const engine::SceneObject* object = &piece->Owner();
            // Climbs from the piece to the nearest named parent, so an entry for the place in
            // which it lies covers it, however deep.
            while (object && !named.contains(object))
                object = object->GetParent();
            if (!object)
                Report("'" + piece->GetName() + "' is missing in " +
                       engine::Join(std::vector<std::string>(fields.begin(), fields.end()), " and "));
        }
    }

    void CheckContents(const DataValues& lists, const std::vector<const engine::Component*>& pieces,
                       std::string_view className)
    {
        for (const DataValue& entry : EntriesOf(lists))
        {
            const engine::SceneObject* place = ObjectOf(entry);
            // Only a direct child counts: a piece deeper inside the place does not fill it.
            if (std::ranges::none_of(pieces, [=](const auto* piece) { return piece->Owner().GetParent() == place; }))
                Report("no " + std::string(className) + " lies in '" + place->name + "', which is " + entry.Name());
        }
    }

    void CountPieces(const DataValues& lists, const std::vector<const engine::Component*>& pieces,
                     std::string_view className, bool isExact)
    {
        // The entries of all lists are added up: 5 entries for 4 pieces pass EnoughForPieces and
        // fail OneForEachPiece.
        const std::size_t count = EntriesOf(lists).size();
        if (count == pieces.size() || (!isExact && count > pieces.size())) return;

        const std::string name = lists.empty() ? "a list" : lists.front().Name();
        Report(name + " and its like have " + std::to_string(count) + " entries, and there are " +
               std::to_string(pieces.size()) + " pieces with a " + std::string(className));
    }
};

} // namespace

bool NeedLists(const engine::Type& (*controller)(), std::vector<ListNeed> needs)
{
    // The needs move into the function, but their string_views only point at text, which has to
    // outlive the registration, as string literals do.
    return engine::AddNeed(controller,
                           [needs = std::move(needs)](engine::Component& puzzle)
                           {
                               std::string fault = ListCheck(puzzle).FindFault(needs);
                               // Until it is shown, a script may complete it.
                               if (!fault.empty() && puzzle.Owner().IsActive()) SwitchOffParts(puzzle);
                               return fault;
                           });
}

} // namespace Tinmoor2::MiniGames
