/*
 * Restores recorders from saved records: each record is matched to recorders by number, the pairs
 * are sorted, and each restore is awaited before the next one starts.
 */
#include "persistence/Remember.h"
#include "engine/reflect/Register.h"
#include <algorithm>
#include <unordered_map>

REGISTER_TYPE(Vel::Remember)

namespace Vel
{

engine::Routine Remember::LoadDataCo(std::string text)
{
    LoadData(text);
    co_return;
}

engine::Routine Remember::RestoreAll(std::vector<Remember*> remembers, std::vector<ScriptData> records)
{
    std::unordered_map<int, std::vector<Remember*>> byNumber;
    for (Remember* remember : remembers)
        byNumber[remember->constantID].push_back(remember);

    // A restore may take several frames, so each reference is tested again just before use. The
    // record pointers hold because `records` is taken by value and lives as long as the coroutine.
    std::vector<std::pair<engine::Ref<Remember>, const ScriptData*>> pairs;
    for (const ScriptData& record : records)
    {
        const auto found = byNumber.find(record.objectID);
        if (record.data.empty() || found == byNumber.end()) continue;
        for (Remember* remember : found->second)
            pairs.emplace_back(remember, &record);
    }
    std::ranges::stable_sort(
        pairs, {}, [](const auto& pair) { return std::pair(pair.first->LoadOrder(), pair.first->CountParents()); });

    for (const auto& [remember, record] : pairs)
    {
        if (!remember) continue;
        remember->wasRestored = true;
        co_await remember->LoadDataCo(record->data);
    }
}

} // namespace Vel
