/*
 * Hands out the slots whose generation counters tell whether an object still exists, and supplies
 * the default name and the instance id. A slot returns to the free list with its counter raised,
 * so old references don't match its next user.
 */
#include "engine/core/Object.h"
#include <cstdlib>
#include <new>
#include <random>
#include <vector>

namespace engine
{

namespace
{
std::vector<std::uint32_t>& FreeSlots()
{
    // Allocated and not deleted, so that objects destroyed during program exit can still give back
    // their slots.
    static auto& slots = *new std::vector<std::uint32_t>;
    return slots;
}
} // namespace

std::uint32_t Lifetimes::Take()
{
    auto& freeSlots = FreeSlots();
    if (freeSlots.empty())
    {
        const std::uint32_t grown = capacity == 0 ? 1024 : capacity * 2;
        auto* memory = static_cast<std::uint32_t*>(std::realloc(generations, grown * sizeof(std::uint32_t)));
        if (!memory) throw std::bad_alloc();

        generations = memory;
        freeSlots.reserve(grown);
        // Pushed from high to low, so the lowest new slot is taken first.
        for (std::uint32_t slot = grown; slot-- > capacity;)
        {
            generations[slot] = 0;
            freeSlots.push_back(slot);
        }
        capacity = grown;
    }
    const std::uint32_t slot = freeSlots.back();
    freeSlots.pop_back();
    return slot;
}

void Lifetimes::End(std::uint32_t slot)
{
    ++generations[slot];
}

void Lifetimes::Free(std::uint32_t slot)
{
    ++generations[slot];
    FreeSlots().push_back(slot);
}

const std::string& Object::GetName() const
{
    static const std::string none;
    return none;
}

int Object::GetInstanceId() const
{
    // Numbers enter save files, so a run starts at a random place; they then count on and so stay unique.
    static std::uint32_t next = std::random_device{}();
    // Repeats once if the counter has wrapped to 0, which means "not yet numbered".
    while (instanceId == 0)
    {
        instanceId = static_cast<int>(next++);
    }
    return instanceId;
}

} // namespace engine
