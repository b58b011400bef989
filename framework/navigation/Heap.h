/*
 * A binary heap over borrowed pointers: the children of place i are at 2i + 1 and 2i + 2, and no
 * item comes before its parent. Costs that order an item must not change while it is inside,
 * unless its place is restored.
 */
#pragma once
#include <utility>
#include <vector>

namespace Vel::AStar2D
{

/// Hands out the first one by `operator<`. An item knows its own place in `heapIndex`.
template <class T>
class Heap
{
public:
    bool IsEmpty() const { return items.empty(); }

    void Add(T* item)
    {
        items.push_back(item);
        SortUp(static_cast<int>(items.size()) - 1);
    }

    T* RemoveFirst()
    {
        // Must not be called when empty. The last item takes the top and sinks to its place.
        T* first = items.front();
        items.front() = items.back();
        items.pop_back();
        if (!items.empty()) SortDown();
        return first;
    }

private:
    std::vector<T*> items;

    void Put(int index, T* item)
    {
        items[index] = item;
        item->heapIndex = index;
    }

    void SortUp(int index)
    {
        T* item = items[index];
        // Parents slide down into the gap, and the item is written once, at the end.
        for (int parent = (index - 1) / 2; index > 0 && *item < *items[parent]; parent = (index - 1) / 2)
        {
            Put(index, items[parent]);
            index = parent;
        }
        Put(index, item);
    }

    void SortDown()
    {
        T* item = items.front();
        const int count = static_cast<int>(items.size());
        int index = 0;
        for (int child = 1; child < count; child = 2 * index + 1)
        {
            // The better child moves up, as it becomes the parent of the other.
            if (child + 1 < count && *items[child + 1] < *items[child]) child++;
            if (!(*items[child] < *item)) break;
            Put(index, items[child]);
            index = child;
        }
        Put(index, item);
    }
};

} // namespace Vel::AStar2D
