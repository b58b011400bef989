#pragma once
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "kernel/ConstantIDManager.h"
#include <string>
#include <vector>

namespace Vel
{

enum class AutoManual
{
    Automatic,
    Manual
};
ENUM_NAMES(AutoManual, Automatic, Manual)

/// Gives a scene object the number by which saves refer to it. All such components of one object have the same number.
class ConstantID : public engine::Component
{
    REFLECT(ConstantID, engine::Component, constantID, retainInTemplate, autoManual)

public:
    int constantID = 0;            ///< 0 when it is not set
    bool retainInTemplate = false; ///< copies of the object's template keep the number
    AutoManual autoManual = AutoManual::Automatic;

    /// After a script has created the object at run time.
    virtual void OnSpawn();
    /// The object's state as text; empty when there is nothing to save.
    virtual std::string SaveData();
    /// Before the remembered state of the scene is restored: the time to apply what the designer chose.
    virtual void OnInitialiseScene() {}

    void SetManualID(int id);
    /// All of the object's components get it.
    static void Renumber(engine::SceneObject& object, int id);

    using engine::Component::GetComponent; // on the same object

    /// What lies on others is placed after them.
    int CountParents() const;
    /// Players record what they carry themselves, and take it from scene to scene.
    bool IsOfPlayer() const;

    /// Whether one of the object's components has it.
    static bool HasNumber(const engine::SceneObject& object, int id);

    // Look-ups by number. Only enabled objects are found. With several scenes open the same number may exist in more
    // than one: without a scene, the main one and that of the kept objects go first.

    static ConstantID* GetComponent(int id);
    static ConstantID* GetComponent(int id, const engine::Scene* scene, bool sceneOnlyPrioritises);

    template <class T>
    static T* GetComponent(int id, const engine::SceneObject* under = nullptr)
    {
        if (id == 0) return nullptr;
        if (const ConstantIDManager* registry = Registry()) return registry->GetComponent<T>(id, true);

        for (T* candidate : under ? under->GetComponentsInChildren<T>(true) : engine::scenes.FindAll<T>(true))
        {
            if (HasNumber(candidate->Owner(), id)) return candidate;
        }
        return nullptr;
    }

    template <class T>
    static T* GetComponent(int id, const engine::Scene* scene, bool sceneOnlyPrioritises)
    {
        const ConstantIDManager* registry = Registry();
        return registry ? registry->GetComponent<T>(id, scene, sceneOnlyPrioritises) : nullptr;
    }

    template <class T>
    static std::vector<T*> GetComponents(const engine::Scene* scene)
    {
        const ConstantIDManager* registry = Registry();
        return registry ? registry->GetComponents<T>(scene) : std::vector<T*>();
    }

    // Lists as one text, for the fields of records

    static std::string ArrayToString(const std::vector<bool>& values);
    static std::string ArrayToString(const std::vector<int>& values);
    static std::string ArrayToString(const std::vector<float>& values);
    static std::string ArrayToString(const std::vector<std::string>& values);
    /// What is no number counts as 0, so that the others keep their places.
    static std::vector<int> StringToIntArray(const std::string& text);
    static std::vector<float> StringToFloatArray(const std::string& text);
    static std::vector<bool> StringToBoolArray(const std::string& text);
    static std::vector<std::string> StringToStringArray(const std::string& text);

protected:
    bool wasRestored = false; ///< as a record says, before the scene has begun

    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;

private:
    bool hasStarted = false;

    void OnSceneBegins();
    /// None before the framework has started.
    static const ConstantIDManager* Registry();
};

} // namespace Vel
