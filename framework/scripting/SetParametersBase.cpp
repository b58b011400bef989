/*
 * Copies a stored set of parameter values into the parameters of an action list, position by
 * position. The AssignParameterValues overloads pick the set for the given run and describe the
 * target with two flags, and BulkAssignParameterValues does the copying. SyncLists rebuilds a
 * stored set after a list's parameters have changed, matching them by ID, so that the copying by
 * position still pairs the right ones.
 */
#include "scripting/SetParametersBase.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Asset.h"
#include "engine/scene/SceneObject.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "persistence/Serializer.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Variables.h"
#include <algorithm>

REGISTER_TYPE(Vel::SetParametersBase)
REGISTER_TYPE(Vel::SetParametersBase::GUIData)

namespace Vel
{

// --- Giving the values to a list ---

void SetParametersBase::AssignParameterValues(ActionList& actionList, int runIndex) const
{
    const bool isOfAsset = actionList.source == ActionListSource::AssetFile;
    // A list that runs from an asset without syncing counts as a copy and gets the flags true and
    // false, so scene objects are sent with their constant IDs. With syncing the flags are false
    // and true, and for a list of the scene both are false.
    const bool isCopy = isOfAsset && !actionList.syncParamValues;
    BulkAssignParameterValues(actionList.GetParameters(), GetFromParameters(runIndex), isCopy, isOfAsset && !isCopy);
}

void SetParametersBase::AssignParameterValues(ActionListAsset& actionListAsset, int runIndex) const
{
    BulkAssignParameterValues(actionListAsset.GetParameters(), GetFromParameters(runIndex), false, true);
}

const ActionParameters& SetParametersBase::GetFromParameters(int index) const
{
    // Run 0 reads the initial set, run 1 reads successiveGUIData[0] and run 2 reads [1]. A run
    // beyond the last set makes at() throw std::out_of_range.
    return index <= 0 ? initialGUIData.fromParameters : successiveGUIData.at(index - 1).fromParameters;
}

std::vector<ActionListAsset*> SetParametersBase::GetReferencedActionListAssets() const
{
    std::vector<ActionListAsset*> assets;
    // The bound is inclusive because index 0 is the initial set: two successive sets give the
    // indices 0, 1 and 2. An asset that is named twice is listed twice.
    for (int index = 0; index <= std::ssize(successiveGUIData); ++index)
    {
        for (const auto& parameter : GetFromParameters(index))
        {
            if (!parameter || parameter->parameterType != ParameterType::EngineObject) continue;
            if (auto* asset = engine::Cast<ActionListAsset>(parameter->objectValue.Get())) assets.push_back(asset);
        }
    }
    return assets;
}

// --- Following the parameters of a list ---

SetParametersBase::GUIData SetParametersBase::SyncLists(const ActionParameters& externalParameters, const GUIData& data)
{
    // Matches are removed from this copy, so a stored value is used once even if IDs repeat.
    // Example: stored IDs 5 and 7 with parameterIDs 2 and 9, synced to a list with 7 and 8, give 7
    // with its value and 9, then 8 with the list's own value and -1; 5 is dropped.
    GUIData rest = data;
    GUIData result;
    for (const auto& external : externalParameters)
    {
        if (!external) continue;

        const auto known = std::ranges::find_if(rest.fromParameters, [&](const auto& parameter)
                                                { return parameter && parameter->ID == external->ID; });
        if (known == rest.fromParameters.end())
        {
            result.fromParameters.push_back(std::make_shared<ActionParameter>(*external, true));
            result.parameterIDs.push_back(-1);
            continue;
        }
        // Taken before the erase below, which invalidates the iterator.
        const auto index = known - rest.fromParameters.begin();
        result.fromParameters.push_back(std::make_shared<ActionParameter>(**known, true));
        rest.fromParameters.erase(known);

        // parameterIDs may be shorter than the values, and a missing entry becomes -1. Erasing at
        // the same index keeps both vectors aligned for the next search.
        const bool hasID = index < std::ssize(rest.parameterIDs);
        result.parameterIDs.push_back(hasID ? rest.parameterIDs[index] : -1);
        if (hasID) rest.parameterIDs.erase(rest.parameterIDs.begin() + index);
    }
    return result;
}

// --- Copying ---

namespace
{

void AssignSceneObject(ActionParameter& target, const ActionParameter& from, bool withConstantID)
{
    engine::SceneObject* object = from.sceneObject;
    if (!object) return target.SetValue(from.intValue);
    if (!withConstantID) return target.SetValue(object);

    const int constantID = Serializer::GetConstantID(object, false);
    // A missing ID only causes a warning; the object is still assigned, with 0 as its constant ID.
    if (constantID == 0) VelDebug::LogWarning(object->name + " requires a ConstantID script component!", object);
    target.SetValue(object, constantID);
}

void AssignVariable(ActionParameter& target, const ActionParameter& from)
{
    Variables* variables = from.variables;
    if (!variables && from.constantID != 0) variables = ConstantID::GetComponent<Variables>(from.constantID);
    target.SetValue(variables, from.intValue);
}

} // namespace

void SetParametersBase::BulkAssignParameterValues(const ActionParameters& externalParameters,
                                                  const ActionParameters& fromParameters, bool sendingToAsset,
                                                  bool isAssetFile)
{
    // Parameters beyond the shorter list keep the values they have. Null entries are skipped too,
    // but still take up their position.
    const std::size_t count = std::min(externalParameters.size(), fromParameters.size());
    for (std::size_t index = 0; index < count; ++index)
    {
        if (!externalParameters[index] || !fromParameters[index]) continue;

        ActionParameter& target = *externalParameters[index];
        const ActionParameter& from = *fromParameters[index];
        // The target's type decides which field is read. The type of the stored value is not
        // compared, so both lists must be in the same order.
        switch (target.parameterType)
        {
        case ParameterType::SceneObject:
        {
            target.sceneObjectParameterReferences = from.sceneObjectParameterReferences;
            // This matters only when both flags are true: a template is then passed as a plain
            // object, without a constant ID.
            const bool isTemplate =
                isAssetFile && from.sceneObjectParameterReferences == SceneObjectParameterReferences::ReferenceTemplate;
            AssignSceneObject(target, from, sendingToAsset && !isTemplate);
            break;
        }
        case ParameterType::String: target.SetValue(from.stringValue); break;
        case ParameterType::Float: target.SetValue(from.floatValue); break;
        case ParameterType::EngineObject: target.SetValue(from.objectValue.Get()); break;
        case ParameterType::Vector3: target.SetValue(from.vector3Value); break;
        case ParameterType::ComponentVariable: AssignVariable(target, from); break;
        default: target.SetValue(from.intValue); break;
        }
    }
}

} // namespace Vel
