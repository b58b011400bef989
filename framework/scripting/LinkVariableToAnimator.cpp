/*
 * Ties one variable to the animator parameter of the same name. For ordinary variables the value
 * is pushed to the animator in every frame. For those linked to custom script, the upload and
 * download events move the value in either direction instead. While a save is under way, downloads
 * read a backup of the parameter rather than the animator.
 */
#include "scripting/LinkVariableToAnimator.h"
#include "engine/animation/Animator.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::LinkVariableToAnimator)

namespace Vel
{

// --- Set-up ---

void LinkVariableToAnimator::OnEnabled()
{
    // An animator that is already assigned is kept. When none is found the set-up still goes on,
    // because the methods that use the animator check for it first.
    if (!_animator) _animator = GetComponent<engine::Animator>();
    if (!_animator)
        VelDebug::LogWarning("No Animator component found for Link Variable To Animator on " + GetName(), this);
    // A first attempt, which finds nothing when the variable sits in a component that has not been
    // assigned yet. OnStarted looks up that component and tries again.
    FindVariable();

    Listen(EventManager::OnDownloadVariable, &LinkVariableToAnimator::OnDownload);
    Listen(EventManager::OnUploadVariable, &LinkVariableToAnimator::OnUpload);
    Listen(EventManager::OnPrepareSaveThread, &LinkVariableToAnimator::OnPrepareSaveThread);
    Listen(EventManager::OnFinishSaving, &LinkVariableToAnimator::OnFinishSaving);
    Listen(EventManager::OnFailSaving, &LinkVariableToAnimator::OnFailSaving);
}

void LinkVariableToAnimator::OnStarted()
{
    // The component has to be known before FindVariable is called below, since that method does
    // not search for it.
    if (variableLocation == LinkableVariableLocation::Component && !variables)
    {
        variables = GetComponent<Variables>();
        if (!variables)
        {
            VelDebug::LogWarning("No Variables component found for Link Variable To Animator on " + GetName(), this);
            return;
        }
    }
    if (sharedVariableName.empty())
    {
        VelDebug::LogWarning("No shared variable name set for Link Variable To Animator on " + GetName(), this);
        return;
    }
    FindVariable();
    if (!linkedVariable && KickStarter::runtimeVariables())
        VelDebug::LogWarning(
            "Variable '" + sharedVariableName + "' was not found for Link Variable To Animator on " + GetName(), this);
}

void LinkVariableToAnimator::FindVariable()
{
    // Returning once the variable is known lets both OnEnabled and OnStarted call this, while the
    // first synchronisation below happens just once.
    if (linkedVariable || sharedVariableName.empty()) return;

    if (variableLocation == LinkableVariableLocation::Global)
        linkedVariable = GlobalVariables::GetVariable(sharedVariableName);
    else if (variables) linkedVariable = variables->GetVariable(sharedVariableName);
    if (!linkedVariable) return;

    // Decides which side wins at the start. Both handlers ignore variables without a custom script
    // link; OnFrame brings the animator in line for those.
    if (linkedVariable->updateLinkOnStart) OnDownload(linkedVariable, variables);
    else OnUpload(linkedVariable, variables);
}

// --- Keeping both at the same value ---

void LinkVariableToAnimator::OnFrame()
{
    // Custom script variables are left out, as a push in each frame would overwrite a parameter
    // before it could be downloaded.
    if (linkedVariable && linkedVariable->link != VarLink::CustomScript) SendToAnimator();
}

void LinkVariableToAnimator::OnUpload(GVar* variable, Variables* /*holder*/)
{
    // The event may concern another variable, so the pointers are compared. The holder adds
    // nothing to that test.
    if (variable == linkedVariable && variable->link == VarLink::CustomScript) SendToAnimator();
}

void LinkVariableToAnimator::SendToAnimator()
{
    if (!_animator) return;

    // A pop-up is sent as the index of its label. Types without a case, such as texts and vectors,
    // leave the animator untouched.
    switch (linkedVariable->type)
    {
    case VariableType::Boolean: _animator->SetBool(sharedVariableName, linkedVariable->BooleanValue()); break;
    case VariableType::Integer:
    case VariableType::PopUp: _animator->SetInteger(sharedVariableName, linkedVariable->IntegerValue()); break;
    case VariableType::Float: _animator->SetFloat(sharedVariableName, linkedVariable->FloatValue()); break;
    default: break;
    }
}

void LinkVariableToAnimator::OnDownload(GVar* variable, Variables* /*holder*/)
{
    if (variable != linkedVariable || variable->link != VarLink::CustomScript) return;
    // A backup is enough on its own; the animator is needed only when there is none.
    if (!saveDataBackup && !_animator) return;

    const float value = saveDataBackup ? *saveDataBackup : _animator->GetFloat(sharedVariableName);
    // The float is converted to the variable's type: 0 is false and any other number true, while
    // 2.9 becomes 2 for an integer or a pop-up.
    switch (variable->type)
    {
    case VariableType::Boolean: variable->SetBooleanValue(value != 0); break;
    case VariableType::Integer:
    case VariableType::PopUp: variable->SetIntegerValue(engine::TruncateToInt(value)); break;
    case VariableType::Float: variable->SetFloatValue(value); break;
    default: break;
    }
}

// --- Saving ---

void LinkVariableToAnimator::OnPrepareSaveThread(SaveFile* /*saveFile*/)
{
    // Taken before the save is written, so that OnDownload need not touch the animator meanwhile.
    if (_animator) saveDataBackup = _animator->GetFloat(sharedVariableName);
}

// Without this reset, later downloads would keep returning the value from the time of the save.
void LinkVariableToAnimator::OnFinishSaving(SaveFile* /*saveFile*/)
{
    saveDataBackup.reset();
}

// A failed save has to drop the backup too, for the same reason as a finished one.
void LinkVariableToAnimator::OnFailSaving(int /*saveID*/)
{
    saveDataBackup.reset();
}

} // namespace Vel
