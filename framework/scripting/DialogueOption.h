#pragma once
#include "scripting/ActionList.h"

namespace Vel
{

/// A script that answers one option of a conversation.
class DialogueOption : public ActionList
{
    REFLECT(DialogueOption, ActionList)
};

} // namespace Vel
