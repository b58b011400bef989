#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What a slot of a menu shows.
enum class ConversationDisplayType
{
    TextOnly,
    IconOnly,
    IconAndText
};
ENUM_NAMES(ConversationDisplayType, TextOnly, IconOnly, IconAndText)

} // namespace Vel
