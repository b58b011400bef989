/*
 * Picks the step's next output at random from its sockets on every call.
 */
#include "actions/custom/ActionCheckMultipleTemplate.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionCheckMultipleTemplate)

namespace Vel
{

int ActionCheckMultipleTemplate::GetNextOutputIndex()
{
    return engine::random.Range(0, numSockets);
}

} // namespace Vel
