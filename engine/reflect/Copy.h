#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Type.h"
#include <memory>
#include <unordered_map>

namespace engine
{

/// A deep copy of designer data, driven by the field tables: values, lists and shared records are duplicated, and a
/// record that is reached twice is copied once. References to objects and assets stay, unless they lead into the part
/// that is copied. Fields that no table lists are left alone.
class Copy
{
public:
    /// References to the original will lead to its copy.
    void Map(const Object& original, Object& copy) { copies[&original] = &copy; }
    void Fields(const void* from, void* to, const Type& type);
    /// Once everything has been copied, since references may lead forward. `visit` hears of all that isn't copied.
    void FollowReferences(const std::function<void(Object& target)>& visit = nullptr);

private:
    std::unordered_map<const Object*, Object*> copies;
    std::unordered_map<const Object*, std::shared_ptr<Object>> records;
    std::vector<RefBase*> references;

    void Value(const void* from, void* to, const FieldType& type);
    std::shared_ptr<Object> Record(const std::shared_ptr<Object>& original);
};

/// A copy of one record with all that it owns.
template <class T>
std::shared_ptr<T> CopyOf(const T& original)
{
    std::shared_ptr<T> result(static_cast<T*>(original.GetType().Create()));
    Copy copy;
    copy.Map(original, *result);
    copy.Fields(&original, result.get(), original.GetType());
    copy.FollowReferences();
    return result;
}

} // namespace engine
