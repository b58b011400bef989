#pragma once
#include "menus/ConversationDisplayType.h"
#include "menus/MenuListElement.h"
#include "menus/elements/IndexPrefixDisplay.h"

namespace Vel
{

class ButtonDialog;
class Conversation;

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
    ElementSource FindSource() const override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;

    std::string GetLabel(int slot, int language) const override;
    std::string GetHotspotLabelOverride(int slot, int language) const override;
    int MaxSlotsForOffset() const override;

protected:
    bool ShowsText() const override { return displayType != ConversationDisplayType::IconOnly; }
    engine::Texture* FindPicture(int slot) const override;
    ElementSource FindEntry(int slot) const override;
    void ShowUISlots(int count) override;
    void AutoSize() override;

private:
    struct DialogueOptionReference
    {
        engine::Ref<ButtonDialog> Option;
        bool Chosen = false; ///< before
    };

    engine::Ref<Conversation> linkedConversation;          ///< shown now
    std::vector<DialogueOptionReference> optionReferences; ///< by slot

    Conversation* FindConversation() const;
    /// While its menu goes, it stays as the player has left it.
    bool IsOver() const;
    void Link(Conversation* conversation);
    void ListOptions();
    void AddOption(ButtonDialog* option);
    const DialogueOptionReference* GetReference(int slot) const;
    void MarkChosen();
    void RunOption(int slot);
};

} // namespace Vel
