#pragma once
#include "engine/math/Vector3.h"
#include <string>

namespace engine
{
class Object;
class SceneObject;
} // namespace engine

namespace Vel
{

class Variables;

/// The place of an add-on for visual state machines, which isn't part of this program: there are none, their variables
/// read as nothing, and what is sent to them is lost.
class StateScriptIntegration
{
public:
    static bool IsDefinePresent() { return false; }
    static bool HasFSM(const engine::SceneObject* /*sceneObject*/) { return false; }
    /// Without a name, that of the object's only machine.
    static void CallEvent(engine::SceneObject* /*linkedObject*/, const std::string& /*eventName*/,
                          const std::string& /*fsmName*/ = {})
    {
    }

    static int GetInt(const std::string& /*name*/, const Variables* /*variables*/) { return 0; }
    static bool GetBool(const std::string& /*name*/, const Variables* /*variables*/) { return false; }
    static std::string GetString(const std::string& /*name*/, const Variables* /*variables*/) { return {}; }
    static float GetFloat(const std::string& /*name*/, const Variables* /*variables*/) { return 0; }
    static engine::Vector3 GetVector3(const std::string& /*name*/, const Variables* /*variables*/) { return {}; }
    static engine::SceneObject* GetSceneObject(const std::string& /*name*/, const Variables* /*variables*/)
    {
        return nullptr;
    }
    static engine::Object* GetObject(const std::string& /*name*/, const Variables* /*variables*/) { return nullptr; }

    static void SetInt(const std::string& /*name*/, int /*value*/, Variables* /*variables*/) {}
    static void SetBool(const std::string& /*name*/, bool /*value*/, Variables* /*variables*/) {}
    static void SetString(const std::string& /*name*/, const std::string& /*value*/, Variables* /*variables*/) {}
    static void SetFloat(const std::string& /*name*/, float /*value*/, Variables* /*variables*/) {}
    static void SetVector3(const std::string& /*name*/, const engine::Vector3& /*value*/, Variables* /*variables*/) {}
    static void SetSceneObject(const std::string& /*name*/, engine::SceneObject* /*value*/, Variables* /*variables*/) {}
    static void SetObject(const std::string& /*name*/, engine::Object* /*value*/, Variables* /*variables*/) {}
};

} // namespace Vel
