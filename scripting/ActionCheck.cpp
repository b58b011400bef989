/*
 * Turns the separate pass and fail fields of a check into a list of two endings, pass first.
 */
#include "scripting/ActionCheck.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionCheck)

namespace Vel
{

void ActionCheck::Upgrade()
{
    constexpr int converted = -99;
    // The marker stops a second conversion. Endings that are already there are kept too, and then
    // the old fields stay as they are.
    if (skipActionTrue == converted || !endings.empty()) return;

    ActionEnd pass;
    pass.resultAction = resultActionTrue;
    pass.skipAction = skipActionTrue;
    pass.skipActionActual = skipActionTrueActual;
    pass.linkedCutscene = linkedCutsceneTrue;
    pass.linkedAsset = linkedAssetTrue;

    ActionEnd fail;
    fail.resultAction = resultActionFail;
    fail.skipAction = skipActionFail;
    fail.skipActionActual = skipActionFailActual;
    fail.linkedCutscene = linkedCutsceneFail;
    fail.linkedAsset = linkedAssetFail;

    endings = {pass, fail};
    skipActionTrue = converted;
}

void ActionCheck::SetOutputs(const ActionEnd& actionEndOnPass, const ActionEnd& actionEndOnFail)
{
    // Replaces all earlier endings, in the order that Upgrade uses.
    endings = {actionEndOnPass, actionEndOnFail};
}

} // namespace Vel
