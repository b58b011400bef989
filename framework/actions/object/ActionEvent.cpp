/*
 * Runs a list of designer calls in order, and on a skip runs either the same list or its
 * replacement.
 */
#include "actions/object/ActionEvent.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionEvent)

namespace Vel
{

namespace
{

void CallAll(const std::vector<engine::DesignerCall>& calls)
{
    for (const engine::DesignerCall& call : calls)
        call.Run();
}

} // namespace

float ActionEvent::Run()
{
    CallAll(engineEvent);
    return 0;
}

void ActionEvent::Skip()
{
    // With the flag set and skipEvent empty, a skip calls nothing.
    CallAll(ignoreWhenSkipping ? skipEvent : engineEvent);
}

} // namespace Vel
