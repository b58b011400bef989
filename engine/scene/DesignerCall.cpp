/*
 * Sends the chosen object a message whose argument is the text, or the number if that is empty.
 */
#include "engine/scene/DesignerCall.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::DesignerCall)

namespace engine
{

void DesignerCall::Run() const
{
    if (object) object->SendMessage(operation, text.empty() ? Argument(number) : Argument(text));
}

} // namespace engine
