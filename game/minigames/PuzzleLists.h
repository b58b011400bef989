#pragma once
#include <string_view>
#include <vector>

namespace engine
{
class Type;
}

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
    NamesEvery,         ///< names each piece of this class, or the place in which it lies, once
    EachHolds,          ///< a piece of this class lies in each of its places
    OneForEachPiece,    ///< of this class, all the lists together
    EnoughForPieces     ///< of this class; more are left out
};

/// The fields on the way from the controller to its lists: "_flagStash._flagPlaces". A way through a list means all
/// that its entries have; where two such ways are compared, what belongs to entries with the same index goes together.
struct ListNeed
{
    std::string_view lists; ///< a " + " joins several
    ListRule rule;
    std::string_view other = {};
};

/// What the lists in a puzzle's data must be like, or it would crash. Each controller says so once, in its source
/// file. One whose data breaks a rule is reported and stays disabled with all its parts, so nobody checks for it again.
/// Returns true.
bool NeedLists(const engine::Type& (*controller)(), std::vector<ListNeed> needs);

} // namespace Tinmoor2::MiniGames
