#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "menus/MenuListElement.h"

namespace Vel
{

enum class ElementSlotMapping
{
    List,
    FixedSlotIndex,
    FixedOptionID
};
ENUM_NAMES(ElementSlotMapping, List, FixedSlotIndex, FixedOptionID)

/// The number before each option.
enum class IndexPrefixDisplay
{
    None,
    GlobalOrder,
    DisplayOrder
};
ENUM_NAMES(IndexPrefixDisplay, None, GlobalOrder, DisplayOrder)

class Conversation;

/// Shows the options of a conversation.
class MenuDialogList : public MenuListElement
{
    REFLECT(MenuDialogList, MenuListElement, elementSlotMapping, indexPrefixDisplay)

public:
    ElementSlotMapping elementSlotMapping = ElementSlotMapping::List;
    IndexPrefixDisplay indexPrefixDisplay = IndexPrefixDisplay::None;
    engine::Ref<Conversation> overrideConversation; ///< that it shows in place of the active one
};

} // namespace Vel
