/*
 * Gives two-way steps their pair of outputs, either converted from the older fields or set by
 * code, with the pass output first because GetNextOutputIndex answers 0 for it.
 */
#include "scripting/ActionCheck.h"
#include "engine/app/TypeHelp.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionCheck)

namespace Vel
{

namespace
{

const bool areCheckEndingsExplained = engine::TypeHelp::AddNote(
    &ActionCheck::StaticType,
    "Of its 'endings', the first counts when the condition holds, the second when it doesn't.");

} // namespace

void ActionCheck::Upgrade()
{
    // The marker keeps later calls from converting again, even after endings has been emptied.
    constexpr int converted = -99;
    if (skipActionTrue == converted || !endings.empty()) return;

    endings = {ActionEnd(resultActionTrue, skipActionTrue, skipActionTrueActual, linkedCutsceneTrue, linkedAssetTrue),
               ActionEnd(resultActionFail, skipActionFail, skipActionFailActual, linkedCutsceneFail, linkedAssetFail)};
    skipActionTrue = converted;
}

void ActionCheck::SetOutputs(const ActionEnd& actionEndOnPass, const ActionEnd& actionEndOnFail)
{
    endings = {actionEndOnPass, actionEndOnFail};
}

} // namespace Vel
