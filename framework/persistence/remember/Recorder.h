#pragma once
#include "engine/scene/SceneObject.h"
#include "persistence/Remember.h"
#include "persistence/RememberData.h"
#include "persistence/Serializer.h"
#include <optional>

namespace Vel
{

/// What the recorders have in common. Each has a record of its own, which it fills and applies:
///     class RememberName : public Recorder<NameData>
///     {
///         REFLECT(RememberName, Remember)
template <class Record>
class Recorder : public Remember
{
public:
    std::string SaveData() override
    {
        Record record;
        record.objectID = constantID;
        record.savePrevented = savePrevented;
        return Fill(record) ? Serializer::SaveScriptData(record) : std::string();
    }
    void LoadData(const std::string& text) override
    {
        if (const std::optional<Record> record = Read(text)) Apply(*record);
    }

protected:
    /// False when there is nothing to record.
    virtual bool Fill(Record& record) = 0;
    virtual void Apply(const Record& record) = 0;

    /// None when the text is the record of another recorder, or restores nothing.
    std::optional<Record> Read(const std::string& text)
    {
        std::optional<Record> record = Serializer::LoadScriptData<Record>(text);
        if (record) savePrevented = record->savePrevented;
        return savePrevented ? std::nullopt : std::move(record);
    }

    /// The component to record is the one that the designer chose, or else that of the object.
    template <class T>
    T* Find(engine::Ref<T>& chosen) const
    {
        if (!chosen) chosen = GetComponent<T>();
        return chosen;
    }
};

} // namespace Vel
