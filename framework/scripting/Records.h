#pragma once
#include <algorithm>
#include <memory>
#include <vector>

/// Lists of designers' records, which they know by ID. Some may be none, since they could not be read.
namespace Vel
{

/// The first whose field has this value; none when there is no such record.
///     FindRecord(timers, &Timer::id, 3)
template <class Record, class Field, class Value>
Record* FindRecord(const std::vector<std::shared_ptr<Record>>& records, Field Record::*field, const Value& value)
{
    for (const auto& record : records)
    {
        if (record && (*record).*field == value) return record.get();
    }
    return nullptr;
}

template <class Record, class Field, class Value>
const Record* FindRecord(const std::vector<Record>& records, Field Record::*field, const Value& value)
{
    const auto found = std::ranges::find(records, value, field);
    return found == records.end() ? nullptr : &*found;
}

template <class Record>
Record* RecordAt(const std::vector<std::shared_ptr<Record>>& records, int index)
{
    return index >= 0 && index < std::ssize(records) ? records[index].get() : nullptr;
}

/// The lowest that a new record can have, from the given one on.
inline int FindFreeID(const std::vector<int>& usedIDs, int first = 0)
{
    while (std::ranges::find(usedIDs, first) != usedIDs.end())
        ++first;
    return first;
}

} // namespace Vel
