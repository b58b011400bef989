#pragma once
#include "engine/reflect/Reflect.h"
#include <string>

namespace Vel
{

/// A category of items, documents or objectives; it may be for all of them.
struct InvBin
{
    REFLECT_VALUE(InvBin, label, id, notForItems, forObjectives, forDocuments)

    std::string label;
    int id = 0;
    bool notForItems = false;
    bool forObjectives = false;
    bool forDocuments = false;

    InvBin() = default;
    explicit InvBin(int id);

    bool forItems() const { return !notForItems; }
    void SetForItems(bool value) { notForItems = !value; }
};

} // namespace Vel
