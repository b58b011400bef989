/*
 * Fills empty reference fields of a component from the other components on its object and returns
 * a text for the first thing that is missing, or an empty one. FillNeeds takes the class's needs
 * field by field, and Check asks the same of the component that a field refers to, with one
 * visited list for the whole recursion. Conditions added through AddNeed are asked last, when the
 * references are already filled.
 */
#include "engine/scene/Needs.h"
#include "engine/core/Ref.h"
#include "engine/scene/SceneObject.h"
#include <algorithm>

namespace engine
{

namespace
{

struct FurtherNeed
{
    const Type& (*type)();
    std::function<std::string(Component& component)> findMissing;
};

// Built on first use, as AddNeed may run from another file's static initialiser, before a plain
// global here would exist.
std::vector<FurtherNeed>& FurtherNeeds()
{
    static std::vector<FurtherNeed> needs;
    return needs;
}

using Visited = std::vector<const Component*>;

std::string FillNeeds(Component& component, Visited& visited);

Component* FindSibling(const Component& component, const Type& type)
{
    for (const auto& sibling : component.Owner().GetComponents())
    {
        if (sibling.get() != &component && sibling->GetType().IsA(type)) return sibling.get();
    }
    return nullptr;
}

std::string Check(const RefBase& reference, const Field& field, Visited& visited)
{
    Object* target = reference.GetObject();
    if (!target) return "its '" + std::string(field.name) + "' is missing";

    auto* component = Cast<Component>(target);
    if (!component || FillNeeds(*component, visited).empty()) return {};
    return "the " + std::string(component->GetType().GetShortName()) + " of '" + component->GetName() + "' can't work";
}

std::string FillNeed(Component& component, const Field& field, Visited& visited)
{
    void* value = field.In(&component);
    if (field.type->kind == Kind::List)
    {
        // Lists are checked but not filled, and an empty one counts as met.
        for (std::size_t index = 0; index < field.type->count(value); ++index)
        {
            const auto& reference = *static_cast<const RefBase*>(field.type->at(value, index));
            if (std::string missing = Check(reference, field, visited); !missing.empty()) return missing;
        }
        return {};
    }

    auto& reference = *static_cast<RefBase*>(value);
    const Type& type = component.GetType();
    // Only a field that FindField does not know is filled from the siblings; one that it knows
    // stays empty and is reported by Check.
    if (!reference.GetObject() && !type.FindField(field.name))
    {
        reference = RefBase(FindSibling(component, field.type->type()));
        if (!reference.GetObject()) return "the object has no " + std::string(field.type->type().GetShortName());
    }
    return Check(reference, field, visited);
}

/// Those that need each other are asked once.
std::string FillNeeds(Component& component, Visited& visited)
{
    if (component.GetType().GetNeeds().empty() || std::ranges::count(visited, &component)) return {};

    // Entered before its fields are walked: when A needs B and B needs A, the look back at A
    // returns empty instead of recursing without end.
    visited.push_back(&component);
    for (const Field& field : component.GetType().GetNeeds())
    {
        if (std::string missing = FillNeed(component, field, visited); !missing.empty()) return missing;
    }
    for (const FurtherNeed& need : FurtherNeeds())
    {
        if (!component.GetType().IsA(need.type())) continue;
        if (std::string missing = need.findMissing(component); !missing.empty()) return missing;
    }
    return {};
}

} // namespace

std::string FillNeeds(Component& component)
{
    Visited visited;
    return FillNeeds(component, visited);
}

bool AddNeed(const Type& (*type)(), std::function<std::string(Component& component)> findMissing)
{
    FurtherNeeds().push_back({type, std::move(findMissing)});
    return true;
}

} // namespace engine
