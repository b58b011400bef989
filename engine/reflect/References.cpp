/*
 * Follows an object's field table down through nested values, lists and owned records, and hands
 * over what each reference leads to. The targets aren't walked themselves, and one that several
 * fields refer to is reported several times.
 */
#include "engine/reflect/References.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Type.h"
#include <set>

namespace engine
{

namespace
{

struct ReferenceWalk
{
    const std::function<void(Object&)>& visit;
    std::set<const Object*> records; ///< which may lead back to themselves

    void Fields(const void* object, const Type& type)
    {
        for (const Field& field : type.GetFields())
            Value(field.In(object), *field.type);
    }

    void Value(const void* value, const FieldType& type)
    {
        switch (type.kind)
        {
        case Kind::Value: return Fields(value, type.type());
        case Kind::List:
            // A list whose elements can't refer to anything counts as empty, which saves stepping
            // through thousands of plain numbers. The cast only satisfies the accessor; the walk
            // writes nothing.
            for (std::size_t index = 0, count = MayRefer(*type.element) ? type.count(value) : 0; index < count; ++index)
                Value(type.at(const_cast<void*>(value), index), *type.element);
            return;
        case Kind::Owned:
            // Inserting fails for a record already entered, so if A owns B and B owns A, the walk
            // enters each once and ends.
            if (const std::shared_ptr<Object> record = type.getOwned(value); record && records.insert(&*record).second)
                Fields(&*record, record->GetType());
            return;
        case Kind::Reference:
            // References that lead to no object are skipped.
            if (Object* target = static_cast<const RefBase*>(value)->GetObject()) visit(*target);
            return;
        default: return;
        }
    }

    // Looks at the kind alone: a list of values is walked even if they hold only numbers.
    static bool MayRefer(const FieldType& type)
    {
        return type.kind == Kind::Value || type.kind == Kind::List || type.kind == Kind::Owned ||
               type.kind == Kind::Reference;
    }
};

} // namespace

void ForEachReference(const Object& object, const std::function<void(Object& target)>& visit)
{
    ReferenceWalk{visit, {}}.Fields(&object, object.GetType());
}

} // namespace engine
