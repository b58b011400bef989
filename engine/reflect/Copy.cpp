/*
 * Copies data field by field into targets that exist already. Value goes back to Fields for nested
 * values and to Record for owned ones. References are first copied as they are, so
 * FollowReferences has to come last.
 */
#include "engine/reflect/Copy.h"
#include <cstring>

namespace engine
{

void Copy::Fields(const void* from, void* to, const Type& type)
{
    for (const Field& field : type.GetFields())
        Value(field.In(from), field.In(to), *field.type);
}

void Copy::Value(const void* from, void* to, const FieldType& type)
{
    switch (type.kind)
    {
    case Kind::Bool:
    case Kind::Integer:
    case Kind::Float:
    case Kind::Double:
    case Kind::Enum: std::memcpy(to, from, type.size); break;
    case Kind::Text: *static_cast<std::string*>(to) = *static_cast<const std::string*>(from); break;
    case Kind::Value: Fields(from, to, type.type()); break;
    case Kind::List:
    {
        const std::size_t count = type.count(from);
        // A list that can't be resized has to have room for as many elements already.
        if (type.resize) type.resize(to, count);
        for (std::size_t index = 0; index < count; ++index)
        {
            Value(type.at(const_cast<void*>(from), index), type.at(to, index), *type.element);
        }
        break;
    }
    case Kind::Owned: type.setOwned(to, Record(type.getOwned(from))); break;
    case Kind::Reference:
        *static_cast<RefBase*>(to) = *static_cast<const RefBase*>(from);
        // Kept by address, so the copy's lists mustn't be resized before FollowReferences.
        references.push_back(static_cast<RefBase*>(to));
        break;
    }
}

std::shared_ptr<Object> Copy::Record(const std::shared_ptr<Object>& original)
{
    if (!original) return nullptr;
    if (const auto known = records.find(original.get()); known != records.end()) return known->second;

    std::shared_ptr<Object> copy(original->GetType().Create());
    // Known before its fields are copied, as these may lead back to it.
    records[original.get()] = copy;
    // Lets plain references to the record lead to its copy too; `records` only serves owners.
    Map(*original, *copy);
    Fields(original.get(), copy.get(), original->GetType());
    return copy;
}

void Copy::FollowReferences(const std::function<void(Object& target)>& visit)
{
    for (RefBase* reference : references)
    {
        Object* target = reference->GetObject();
        const auto copy = copies.find(target);
        // A target without a copy stays as it is and is told to `visit`; an empty reference is
        // passed over.
        if (copy != copies.end()) *reference = RefBase(copy->second);
        else if (target && visit) visit(*target);
    }
    references.clear();
}

} // namespace engine
