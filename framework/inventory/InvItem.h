#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/hotspots/HotspotPrefix.h"
#include "inventory/InvVar.h"
#include "inventory/ItemStackingMode.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class SceneObject;
}

namespace Vel
{

class ActionListAsset;
class InvCombineInteraction;
class InvInstance;
class InvInteraction;
class Menu;

/// An item as designed. What the player carries are stacks of it.
class InvItem : public engine::Object, public ITranslatable
{
    REFLECT(InvItem, engine::Object, label, id, altLabel, carryOnStart, carryOnStartNotDefault, carryOnStartIDs, vars,
            canCarryMultiple, count, canBeLowerCase, maxCount, itemStackingMode, tex, activeTex, selectedTex,
            linkedTemplate, cursorIcon, lineID, useIconID, binID, overrideUseSyntax, hotspotPrefix1, hotspotPrefix2,
            useActionList, lookActionList, interactions, combineInteractions, combineActionList, combineID,
            unhandledActionList, unhandledGiveActionList, unhandledCombineActionList, carryOnStartID, useSeparateSlots,
            selectSingle)

public:
    std::string label;
    int id = 0;
    std::string altLabel;        ///< shown in place of the label, unless it is empty
    int lineID = -1;             ///< of the translations
    bool canBeLowerCase = false; ///< inside a sentence
    int binID = -1;              ///< the category; -1 for none
    InvVars vars;

    // What a game begins with
    bool carryOnStart = false;
    bool carryOnStartNotDefault = false; ///< these players have it, rather than the default one
    std::vector<int> carryOnStartIDs;
    int count = 0; ///< how many

    // Stacks
    bool canCarryMultiple = false;
    int maxCount = 999; ///< in one stack
    ItemStackingMode itemStackingMode = ItemStackingMode::All;

    // Looks
    engine::Ref<engine::Texture> tex;
    engine::Ref<engine::Texture> activeTex;          ///< while the player can use it on something
    engine::Ref<engine::Texture> selectedTex;        ///< while it is selected
    CursorIcon cursorIcon;                           ///< while it is selected; without a picture, `tex`
    engine::Ref<engine::SceneObject> linkedTemplate; ///< the object that it becomes in a scene

    // "Use" it "on" something, where it has words of its own
    bool overrideUseSyntax = false;
    HotspotPrefix hotspotPrefix1 = HotspotPrefix("Use");
    HotspotPrefix hotspotPrefix2 = HotspotPrefix("on");

    // What the player can do with it
    int useIconID = 0; ///< the verb that stands for using it
    engine::Ref<ActionListAsset> useActionList;
    engine::Ref<ActionListAsset> lookActionList;
    std::vector<std::shared_ptr<InvInteraction>> interactions; ///< one for each verb
    std::vector<std::shared_ptr<InvCombineInteraction>> combineInteractions;
    // On hotspots and items that have no interaction for it
    engine::Ref<ActionListAsset> unhandledActionList;
    engine::Ref<ActionListAsset> unhandledGiveActionList;
    engine::Ref<ActionListAsset> unhandledCombineActionList;

    // Of older data; see `Upgrade`
    std::vector<engine::Ref<ActionListAsset>> combineActionList;
    std::vector<int> combineID;
    int carryOnStartID = -1;
    bool useSeparateSlots = false;
    bool selectSingle = false;

    InvItem() = default;
    explicit InvItem(int id);
    /// With an ID that is none of these.
    explicit InvItem(const std::vector<int>& usedIDs);
    explicit InvItem(const InvItem& source);

    /// Turns older data into today's, and gives every interaction an ID.
    void Upgrade();

    /// 0 for the language that it was written in.
    std::string GetLabel(int languageNumber) const;
    std::string ToString() const;
    InvVar* GetProperty(int propertyID) const { return InvVar::Find(vars, propertyID); }
    InvVar* GetProperty(const std::string& propertyName) const { return InvVar::Find(vars, propertyName); }
    /// Whether the two can be combined.
    bool DoesHaveInventoryInteraction(const InvItem* invItem) const;

    // --- As if the player had one ---

    /// A negative verb uses it as such.
    void RunUseInteraction(int iconID = -1);
    void RunExamineInteraction();
    void CombineWithSelf();
    void CombineWithItem(int otherItemID);
    void CombineWithItem(InvItem* otherItem);
    void Select();
    void ShowInteractionMenus();
    void ShowInteractionMenu(Menu* menu, bool includeInventoryItems);

    // --- Translations: the label, and then the texts of the properties ---

    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;
    Vel_TextType GetTranslationType(int index) const;

private:
    std::shared_ptr<InvInstance> menuInstance; ///< for which the interaction menus are open

    std::shared_ptr<InvInstance> MakeOne();
    const std::string& ShownLabel() const { return altLabel.empty() ? label : altLabel; }
};

} // namespace Vel
