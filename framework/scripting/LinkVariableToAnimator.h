#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include <optional>
#include <string>

namespace engine
{
class Animator;
}

namespace Vel
{

class GVar;
class SaveFile;
class Variables;

enum class LinkableVariableLocation
{
    Global,
    Component
};
ENUM_NAMES(LinkableVariableLocation, Global, Component)

/// Keeps a parameter of the object's animator at the value of the variable with the same name. Where the variable is
/// linked to custom code, the parameter is what it is linked to.
class LinkVariableToAnimator : public engine::Component
{
    REFLECT(LinkVariableToAnimator, engine::Component, sharedVariableName, variables, _animator, variableLocation)

public:
    std::string sharedVariableName;
    engine::Ref<Variables> variables;        ///< on the same object unless given
    engine::Ref<engine::Animator> _animator; ///< on the same object unless given
    LinkableVariableLocation variableLocation = LinkableVariableLocation::Component;

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Ref<GVar> linkedVariable;
    std::optional<float> saveDataBackup; ///< the parameter while a save is being written, perhaps by another thread

    void FindVariable();
    void SendToAnimator();
    void OnDownload(GVar* variable, Variables* holder);
    void OnUpload(GVar* variable, Variables* holder);
    void OnPrepareSaveThread(SaveFile* saveFile);
    void OnFinishSaving(SaveFile* saveFile);
    void OnFailSaving(int saveID);
};

} // namespace Vel
