/*
 * Gives the arriving object to the parameter of a cutscene or an action list asset, and starts
 * that list at once unless the character is to pause for it.
 */
#include "navigation/NodeCommand.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/VelDebug.h"
#include "persistence/Serializer.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListSource.h"
#include "scripting/Cutscene.h"

REGISTER_TYPE(Vel::NodeCommand)

namespace Vel
{

void NodeCommand::SetParameter(ActionListSource source, engine::SceneObject* sceneObject) const
{
    if (source == ActionListSource::InScene)
    {
        if (!cutscene) return;

        ActionParameter* parameter = parameterID >= 0 ? cutscene->GetParameter(parameterID) : nullptr;
        if (parameter) parameter->SetValue(sceneObject);
        // Comes after the parameter is set, so that the list starts with the new value.
        if (!pausesCharacter) cutscene->Interact();
        return;
    }
    if (!actionListAsset) return;

    ActionParameter* parameter = parameterID >= 0 ? actionListAsset->GetParameter(parameterID) : nullptr;
    if (parameter)
    {
        // An asset gets the object's constant ID along with the object. An ID of 0 brings a
        // warning, but the value is still set.
        const int constantID = Serializer::GetConstantID(sceneObject, false);
        if (constantID == 0)
            VelDebug::LogWarning(sceneObject->name + " requires a ConstantID script component!", sceneObject);
        parameter->SetValue(sceneObject, constantID);
    }
    if (!pausesCharacter) actionListAsset->Interact();
}

} // namespace Vel
