#pragma once
#include "engine/reflect/Reflect.h"
#include "engine/scene/Component.h"
#include "scripting/ActionParameter.h"
#include <vector>

namespace Vel
{

class ActionList;
class ActionListAsset;

/// Holds values for the parameters of a list, and gives them to it before it runs.
class SetParametersBase : public engine::Component
{
    REFLECT(SetParametersBase, engine::Component, initialGUIData, successiveGUIData)

public:
    /// One set of values, in the order of the list's parameters.
    class GUIData
    {
        REFLECT_VALUE(GUIData, fromParameters, parameterIDs)

        ActionParameters fromParameters;
        std::vector<int> parameterIDs; ///< for each value, a parameter that supplies it; -1 for none
    };

    GUIData initialGUIData;
    std::vector<GUIData> successiveGUIData; ///< for the second run, the third and so on

    /// The values for the first run have the index 0.
    void AssignParameterValues(ActionList& actionList, int runIndex = 0) const;
    void AssignParameterValues(ActionListAsset& actionListAsset, int runIndex = 0) const;
    const ActionParameters& GetFromParameters(int index) const;

    /// Those that the values name.
    virtual std::vector<ActionListAsset*> GetReferencedActionListAssets() const;

    /// The same values for a list whose parameters may have changed since; new ones take the list's own.
    static GUIData SyncLists(const ActionParameters& externalParameters, const GUIData& data);
    /// By position. An object that goes from a scene to an asset, or back, takes its ConstantID along.
    static void BulkAssignParameterValues(const ActionParameters& externalParameters,
                                          const ActionParameters& fromParameters, bool sendingToAsset,
                                          bool isAssetFile);
};

} // namespace Vel
