// Running list assets
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/AdvGame.h"
#include "scripting/RuntimeActionList.h"

namespace Vel
{

// The other overloads and SkipActionListAsset all end here, so the checks for a manager, an asset
// and runaway lists stand in this one place. The returned list is a component of a new scene
// object, so the caller doesn't own it.
RuntimeActionList* AdvGame::RunActionListAsset(ActionListAsset* asset, Conversation* endConversation, int index,
                                               bool doSkip, bool addToSkipQueue)
{
    const ActionListAssetManager* manager = KickStarter::actionListAssetManager();
    if (!manager)
    {
        VelDebug::LogWarning("Cannot run an ActionList asset file without the presence of the Action List Asset "
                             "Manager component - is this an Vel scene?");
        return nullptr;
    }
    if (!asset || asset->actions.empty()) return nullptr;

    constexpr int mostInstances = 500;
    // Counted before the new object exists, so the first run sees 0.
    const int running = manager->GetNumInstances(asset);
    // A list that keeps starting itself would fill the scene with objects. At 500 running
    // instances all of them are killed, not just the new one refused.
    if (running >= mostInstances)
    {
        VelDebug::LogWarning("ActionList asset '" + asset->name + "' would never end: it is stopped, as it runs " +
                                 std::to_string(running) + " times at once.",
                             asset);
        for (const engine::Ref<RuntimeActionList> list : asset->GetRuntimeInstances())
        {
            if (list) list->Kill();
        }
        return nullptr;
    }
    // The first instance bears the asset's name; one started while two others run is called "Intro
    // 2" for an asset named "Intro".
    engine::SceneObject& object =
        engine::scenes.CreateObject(running == 0 ? asset->name : asset->name + " " + std::to_string(running));
    auto& list = object.AddComponent<RuntimeActionList>();
    list.DownloadActions(*asset, endConversation, index, doSkip, addToSkipQueue);
    return &list;
}

RuntimeActionList* AdvGame::RunActionListAsset(ActionListAsset* asset, int parameterID, int parameterValue)
{
    // With no asset, an ID of -1 or an ID that isn't found there is no parameter to set, and the
    // call goes on as a plain run.
    if (ActionParameter* parameter = asset && parameterID >= 0 ? asset->GetParameter(parameterID) : nullptr)
    {
        // The value is written into the asset's own parameter, and before the run, as
        // DownloadActions reads from the asset. After the warning the list runs all the same, with
        // the value that was there.
        if (parameter->IsIntegerBased()) parameter->intValue = parameterValue;
        else
            VelDebug::LogWarning("Cannot update " + asset->name + "'s parameter '" + parameter->label +
                                     "' because it's value is not integer-based.",
                                 asset);
    }
    return RunActionListAsset(asset, nullptr, 0, false, true);
}

RuntimeActionList* AdvGame::RunActionListAsset(ActionListAsset* asset, engine::SceneObject* parameterValue)
{
    if (asset && asset->NumParameters() > 0)
    {
        // Only the first parameter is looked at, even if a later one would take a scene object.
        ActionParameter& parameter = *asset->GetParameters().front();
        if (parameter.parameterType == ParameterType::SceneObject) parameter.SetValue(parameterValue);
        else
            VelDebug::LogWarning("Cannot update " + asset->name + "'s parameter '" + parameter.label +
                                     "' because it is not a scene object.",
                                 asset);
    }
    return RunActionListAsset(asset, nullptr, 0, false, true);
}

// A bool as the third argument selects this overload: (asset, 3, true) starts at index 3, while
// (asset, 3, 1) sets parameter 3 to 1 and starts at index 0.
RuntimeActionList* AdvGame::RunActionListAsset(ActionListAsset* asset, int index, bool addToSkipQueue)
{
    return RunActionListAsset(asset, nullptr, index, false, addToSkipQueue);
}

// A bare nullptr as the second argument doesn't compile, as it fits the SceneObject overload
// equally well; it needs a typed pointer.
RuntimeActionList* AdvGame::RunActionListAsset(ActionListAsset* asset, Conversation* endConversation)
{
    return RunActionListAsset(asset, endConversation, 0, false, true);
}

RuntimeActionList* AdvGame::SkipActionListAsset(ActionListAsset* asset, int index, Conversation* endConversation)
{
    // Skipping is the same run with doSkip set, and it stays out of the skip queue.
    return RunActionListAsset(asset, endConversation, index, true, false);
}

} // namespace Vel
