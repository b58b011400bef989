#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "scripting/VarPreset.h"
#include "speech/ITranslatable.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class GVar;

/// The variables of one scene. They begin anew whenever the scene is loaded.
class LocalVariables : public engine::Component, public ITranslatable
{
    REFLECT(LocalVariables, engine::Component, localVars, varPresets)

public:
    std::vector<std::shared_ptr<GVar>> localVars;
    std::vector<VarPreset> varPresets;

    void OnInitGameEngine();

    void AssignFromPreset(const VarPreset& preset);
    void AssignFromPreset(int presetID);
    const VarPreset* GetPreset(int presetID) const;

    // The text of the variable at this place of the list
    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;

    // --- Those of the current scene ---

    /// Or of the given component. None when there is no such variable.
    static GVar* GetVariable(int id, const LocalVariables* localVariables = nullptr);
    static GVar* GetVariable(const std::string& label, const LocalVariables* localVariables = nullptr);
    static const std::vector<std::shared_ptr<GVar>>& GetAllVars();

    // A default when there is no such variable

    static int GetIntegerValue(int id);
    static bool GetBooleanValue(int id);
    static std::string GetStringValue(int id, int languageNumber = 0);
    static float GetFloatValue(int id);
    static engine::Vector3 GetVector3Value(int id);
    static std::string GetPopupValue(int id, int languageNumber = 0);

    static void SetIntegerValue(int id, int value);
    static void SetBooleanValue(int id, bool value);
    static void SetStringValue(int id, const std::string& value);
    static void SetFloatValue(int id, float value);
    static void SetVector3Value(int id, const engine::Vector3& value);
    static void SetPopupValue(int id, int value);
};

} // namespace Vel
