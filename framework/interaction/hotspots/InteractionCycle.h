#pragma once
#include <vector>

namespace Vel
{

/// The interactions that the player goes through one after the other: the verbs have the places from 0 on, and the
/// carried items that can be used those behind them.
struct InteractionCycle
{
    std::vector<bool> verbs; ///< whether each can be chosen
    int items = 0;

    /// The first verb; also 0 when there is none.
    int GetFirst() const;
    int GetLast() const;
    int GetNext(int place) const;
    int GetPrevious(int place) const;
    /// Which of the items has the place; below 0 for a verb.
    int GetItem(int place) const { return place - static_cast<int>(verbs.size()); }
};

} // namespace Vel
