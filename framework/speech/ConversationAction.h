#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What follows the answer to an option.
enum class ConversationAction
{
    ReturnToConversation,
    Stop,
    RunOtherConversation
};
ENUM_NAMES(ConversationAction, ReturnToConversation, Stop, RunOtherConversation)

} // namespace Vel
