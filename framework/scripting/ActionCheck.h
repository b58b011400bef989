#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// A step that tests something: output 0 when the condition holds, else output 1.
class ActionCheck : public Action
{
    REFLECT(ActionCheck, Action, resultActionTrue, skipActionTrue, skipActionTrueActual, linkedCutsceneTrue,
            linkedAssetTrue, resultActionFail, skipActionFail, skipActionFailActual, linkedCutsceneFail,
            linkedAssetFail)

public:
    // The two outputs in older data; `Upgrade` turns them into `endings`
    ResultAction resultActionTrue = ResultAction::Continue;
    int skipActionTrue = -1;
    engine::Ref<Action> skipActionTrueActual;
    engine::Ref<Cutscene> linkedCutsceneTrue;
    engine::Ref<ActionListAsset> linkedAssetTrue;
    ResultAction resultActionFail = ResultAction::Stop;
    int skipActionFail = -1;
    engine::Ref<Action> skipActionFailActual;
    engine::Ref<Cutscene> linkedCutsceneFail;
    engine::Ref<ActionListAsset> linkedAssetFail;

    virtual bool CheckCondition() { return false; }

    int NumSockets() const override { return 2; }
    void Upgrade() override;
    int GetNextOutputIndex() override { return CheckCondition() ? 0 : 1; }

    using Action::SetOutputs;
    void SetOutputs(const ActionEnd& actionEndOnPass, const ActionEnd& actionEndOnFail);
};

} // namespace Vel
