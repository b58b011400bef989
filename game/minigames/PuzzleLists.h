#pragma once
#include <algorithm>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine
{
class Component;
class Object;
class Type;
} // namespace engine

namespace Tinmoor2::MiniGames
{

enum class ListRule
{
    Filled,             ///< has an entry
    OneForEach,         ///< of the other list, or of several joined ones together; more are left out
    OneMoreThan,        ///< the other list, or still more
    AsManyAs,           ///< the other list, or as this number says
    IndexesOf,          ///< its numbers are those of entries of the other list
    IndexesOrNoneOf,    ///< or -1
    DifferentIndexesOf, ///< each comes once
    DifferentPlacesOf,  ///< the same, counted from 1
    NamesEvery,         ///< names each piece of this class, or the place in which it lies, once
    EachHolds,          ///< a piece of this class lies in each of its places
    OneForEachPiece     ///< of this class, all the lists together
};

/// The fields on the way from the controller to its lists: "_flagStash._flagPlaces". A way through a list means all
/// that its entries have; where two such ways are compared, what belongs to entries with the same index goes together.
struct ListNeed
{
    std::string_view lists; ///< a " + " joins several
    ListRule rule;
    std::string_view other = {};
};

/// What the lists in a puzzle's data must be like, or it can't be played. Each controller says so once, in its source
/// file. One whose data breaks a rule is reported and stays disabled with all its parts, so nobody checks for it again.
/// Returns true.
bool NeedLists(const engine::Type& (*controller)(), std::vector<ListNeed> needs,
               std::function<std::string(const engine::Component& puzzle)> findFlaw = {});

/// Data that fit may still make a puzzle that nobody can solve. The controller's `findFlaw` says so, as the end of a
/// sentence that begins with "since", with object and field; only what is certain, and found at once. It is reported
/// once, and the puzzle is played all the same.
template <class Puzzle>
bool NeedLists(const engine::Type& (*controller)(), std::vector<ListNeed> needs,
               std::string (Puzzle::*findFlaw)() const)
{
    return NeedLists(controller, std::move(needs),
                     [findFlaw](const engine::Component& puzzle)
                     { return (static_cast<const Puzzle&>(puzzle).*findFlaw)(); });
}

/// As messages name it.
std::string NameField(const engine::Object& owner, const std::string& field);
std::string NameEntry(const engine::Object& owner, const std::string& list, std::size_t index);

/// The first that is wanted more often than it is offered.
template <class Value>
std::optional<Value> FindMissing(std::vector<Value> wanted, std::vector<Value> offered)
{
    std::ranges::sort(wanted);
    for (const Value& value : wanted)
    {
        const auto found = std::ranges::find(offered, value);
        if (found == offered.end()) return value;
        offered.erase(found);
    }
    return {};
}

} // namespace Tinmoor2::MiniGames
