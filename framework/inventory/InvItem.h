#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "interaction/cursor/CursorIcon.h"
#include <string>

namespace Vel
{

class ActionListAsset;

/// An item as designed. What the player carries are stacks of it.
class InvItem : public engine::Object
{
    REFLECT(InvItem, engine::Object, label, id, useActionList, lookActionList, unhandledActionList,
            unhandledGiveActionList, tex, activeTex, cursorIcon, useIconID)

public:
    std::string label;
    int id = 0;
    engine::Ref<ActionListAsset> useActionList;
    engine::Ref<ActionListAsset> lookActionList;
    // On hotspots that have no interaction for the item
    engine::Ref<ActionListAsset> unhandledActionList;
    engine::Ref<ActionListAsset> unhandledGiveActionList;

    engine::Ref<engine::Texture> tex;
    engine::Ref<engine::Texture> activeTex; ///< while the player can use it on something
    CursorIcon cursorIcon;                  ///< while it is selected; without a picture, `tex`
    int useIconID = 0;                      ///< the verb that stands for using it

    /// Whether the two can be combined.
    bool DoesHaveInventoryInteraction(const InvItem* /*invItem*/) const { return false; }

    /// 0 for the language that it was written in.
    std::string GetLabel(int /*languageNumber*/) const { return label; }
};

} // namespace Vel
