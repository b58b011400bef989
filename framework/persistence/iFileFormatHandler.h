#pragma once
#include "engine/reflect/Register.h"
#include "persistence/SingleLevelData.h"
#include <optional>
#include <string>
#include <string_view>

namespace Vel
{

/// Turns records into text and back. A text that is damaged or not whole is refused with a warning, and gives nothing.
class iFileFormatHandler
{
public:
    virtual ~iFileFormatHandler() = default;

    /// Stands in front of a saved game, to tell its format.
    virtual std::string GetSaveMethod() const = 0;
    virtual std::string GetSaveExtension() const = 0;

    template <class T>
    std::string SerializeObject(const T& object) const
    {
        return Write(&object, engine::FieldTypeOf<T>());
    }

    template <class T>
    std::optional<T> DeserializeObject(std::string_view text) const
    {
        T object;
        return Read(text, &object, engine::FieldTypeOf<T>()) ? std::optional(std::move(object)) : std::nullopt;
    }

    /// Passes silently over the text of another type.
    template <class T>
    std::optional<T> LoadScriptData(std::string_view text) const
    {
        return IsRecordOf(text, T::StaticType()) ? DeserializeObject<T>(text) : std::nullopt;
    }

    virtual std::string SerializeAllRoomData(const std::vector<SingleLevelData>& rooms) const;
    virtual std::optional<std::vector<SingleLevelData>> DeserializeAllRoomData(std::string_view text) const;

protected:
    virtual std::string Write(const void* value, const engine::FieldType& type) const = 0;
    /// Warns when it answers false; the value may then be half filled.
    virtual bool Read(std::string_view text, void* value, const engine::FieldType& type) const = 0;
    /// By the beginning of the text.
    virtual bool IsRecordOf(std::string_view text, const engine::Type& type) const = 0;
};

} // namespace Vel
