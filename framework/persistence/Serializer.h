#pragma once
#include "persistence/ConstantID.h"
#include "persistence/iFileFormatHandler.h"
#include <optional>
#include <string>
#include <string_view>

namespace Vel
{

class Paths;
struct OptionsData;

/// Turns records into text and back, by the format in force unless another one is given, and scene objects into the
/// numbers that records hold.
class Serializer
{
public:
    template <class T>
    static std::string SerializeObject(const T& object, bool addMethodName = false,
                                       const iFileFormatHandler* handler = nullptr)
    {
        const iFileFormatHandler& format = handler ? *handler : CurrentHandler();
        return (addMethodName ? format.GetSaveMethod() : std::string()) + format.SerializeObject(object);
    }

    /// None for an empty text, and after a warning for a damaged one. XML is recognised in any case.
    template <class T>
    static std::optional<T> DeserializeObject(std::string_view text, const iFileFormatHandler* handler = nullptr)
    {
        if (text.empty()) return std::nullopt;

        const iFileFormatHandler& format = IsXml(text) ? XmlHandler() : handler ? *handler : CurrentHandler();
        return format.DeserializeObject<T>(WithoutMethodName(text, format));
    }

    /// The record of one recorder.
    template <class T>
    static std::string SaveScriptData(const T& record)
    {
        return SerializeObject(record);
    }

    /// Silently none for the record of another recorder.
    template <class T>
    static std::optional<T> LoadScriptData(std::string_view text)
    {
        const iFileFormatHandler& format = CurrentHandler();
        return format.LoadScriptData<T>(WithoutMethodName(text, format));
    }

    /// New options when the text is of a format that was in force before.
    static std::optional<OptionsData> DeserializeOptionsData(std::string_view text);

    /// 0 when the object has no number.
    static int GetConstantID(const engine::SceneObject* object, bool reportMissing = true);
    static int GetConstantID(const engine::Transform* transform);

    static ConstantID* returnConstantID(int constantID) { return ConstantID::GetComponent(constantID); }

    template <class T>
    static T* returnComponent(int constantID)
    {
        return ConstantID::GetComponent<T>(constantID);
    }

    /// On an active object with this number, at or below the root.
    template <class T>
    static T* GetSceneObjectComponent(int constantID, const engine::SceneObject* root)
    {
        if (constantID == 0 || !root) return nullptr;

        for (T* component : root->GetComponentsInChildren<T>())
        {
            if (ConstantID::HasNumber(component->Owner(), constantID)) return component;
        }
        return nullptr;
    }

    static std::string CreatePathData(const Paths& path);
    static Paths* RestorePathData(Paths* path, const std::string& pathData);

private:
    static const iFileFormatHandler& CurrentHandler();
    static const iFileFormatHandler& XmlHandler();
    static bool IsXml(std::string_view text);
    static std::string_view WithoutMethodName(std::string_view text, const iFileFormatHandler& handler);
};

} // namespace Vel
