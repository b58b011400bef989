#pragma once
#include "menus/ConversationDisplayType.h"
#include "menus/MenuListElement.h"
#include "menus/elements/IndexPrefixDisplay.h"
#include <optional>

namespace Vel
{

class ButtonDialog;
class Conversation;
class CursorIconBase;

enum class ElementSlotMapping
{
    List,
    FixedSlotIndex, ///< the one at that place
    FixedOptionID
};
ENUM_NAMES(ElementSlotMapping, List, FixedSlotIndex, FixedOptionID)

/// Shows the options of a conversation, or one of them, and runs those that the player chooses.
class MenuDialogList : public MenuListElement
{
    REFLECT(MenuDialogList, MenuListElement, elementSlotMapping, optionToShow, displayType, markAlreadyChosen,
            alreadyChosenFontColour, alreadyChosenFontHighlightedColour, indexPrefixDisplay, showWhenDisabled,
            autoRunOption, resetOffsetWhenRestart, limitMaxScroll, testIcon, showIndexNumbers, fixedOption)

public:
    ElementSlotMapping elementSlotMapping = ElementSlotMapping::List;
    int optionToShow = 1;          ///< its place, from 1 on, or its ID
    bool showWhenDisabled = false; ///< the option with that ID
    ConversationDisplayType displayType = ConversationDisplayType::TextOnly;
    IndexPrefixDisplay indexPrefixDisplay = IndexPrefixDisplay::None;
    bool autoRunOption = true; ///< otherwise a script hears of the click
    bool resetOffsetWhenRestart = true;
    bool limitMaxScroll = true; ///< the last page is full; otherwise it may end with empty slots

    // The texts of options that were chosen before
    bool markAlreadyChosen = false;
    engine::Color alreadyChosenFontColour = engine::Color::White;
    engine::Color alreadyChosenFontHighlightedColour = engine::Color::White;

    engine::Ref<engine::Texture> testIcon; ///< gives slots with icons their size

    // Of older data
    bool showIndexNumbers = false;
    bool fixedOption = false;

    engine::Ref<Conversation> overrideConversation; ///< that it shows in place of the active one

    MenuDialogList();

    /// None when there is no such option.
    ButtonDialog* GetDialogueOption(int slot) const;

    void OnDuplicated() override;
    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void OnMenuTurnOn(Menu* menu) override;
    void RecalculateSize(MenuSource source) override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;

    std::string GetLabel(int slot, int language) const override;
    std::string GetHotspotLabelOverride(int slot, int language) const override;
    int MaxSlotsForOffset() const override;

protected:
    void AutoSize() override;

private:
    struct DialogueOptionReference
    {
        std::string Label;
        engine::Ref<CursorIconBase> Icon;
        bool Chosen = false; ///< before
    };

    engine::Ref<Conversation> linkedConversation;                         ///< shown now
    std::vector<std::optional<DialogueOptionReference>> optionReferences; ///< by slot; none for an empty one

    const DialogueOptionReference* GetReference(int slot) const;
    std::optional<DialogueOptionReference> FindOption(int position, int slot) const;
    void FindFixedOption();
    void MarkChosen();
    void RunOption(int slot);
};

} // namespace Vel
