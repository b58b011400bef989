#pragma once
#include "menus/MenuTextElement.h"
#include "menus/elements/ObjectiveText.h"
#include <optional>

namespace Vel
{

class Document;
class InvInstance;

enum class Vel_LabelType
{
    Normal, ///< the designer's text
    Hotspot,
    DialogueLine,
    DialogueSpeaker,
    GlobalVariable,
    ActiveSaveProfile,
    InventoryProperty,
    DocumentTitle,
    SelectedObjective,
    ActiveContainer
};
ENUM_NAMES(Vel_LabelType, Normal, Hotspot, DialogueLine, DialogueSpeaker, GlobalVariable, ActiveSaveProfile,
           InventoryProperty, DocumentTitle, SelectedObjective, ActiveContainer)

/// Of which item a label shows a property.
enum class InventoryPropertyType
{
    SelectedItem,
    LastClickedItem,
    MouseOverItem,
    CustomScript
};
ENUM_NAMES(InventoryPropertyType, SelectedItem, LastClickedItem, MouseOverItem, CustomScript)

/// Shows a text: the designer's own, or one that follows the game, such as the line that is said.
class MenuLabel : public MenuTextElement
{
    REFLECT(MenuLabel, MenuTextElement, label, labelType, variableID, useCharacterColour, autoAdjustHeight,
            updateIfEmpty, showPendingWhileMovingToHotspot, hideScrollingCharacters, inventoryPropertyType,
            itemPropertyID, multiplyByItemCount, selectedObjectiveLabelType, uiComponentHideStyle)

public:
    std::string label = "Label"; ///< of a normal one
    Vel_LabelType labelType = Vel_LabelType::Normal;
    int variableID = 0;
    bool updateIfEmpty = false; ///< otherwise the last text stays while there is none

    // Of lines that are said
    bool useCharacterColour = false;
    bool autoAdjustHeight = true;         ///< where the framework draws it with a size of its own
    bool hideScrollingCharacters = false; ///< a rich text is laid out whole, and then revealed

    bool showPendingWhileMovingToHotspot = false; ///< of the hotspot that the player walks to
    InventoryPropertyType inventoryPropertyType = InventoryPropertyType::SelectedItem;
    int itemPropertyID = 0; ///< negative for how many there are
    bool multiplyByItemCount = false;
    std::shared_ptr<InvInstance> OverrideInventoryInstance; ///< for a custom script
    SelectedObjectiveLabelType selectedObjectiveLabelType = SelectedObjectiveLabelType::Title;
    UIComponentHideStyle uiComponentHideStyle = UIComponentHideStyle::DisableObject;

    MenuLabel();

    void SetUITextColor(const engine::Color& color) const;
    static Vel::Document* Document();
    std::string GetPropertyDisplayValue(int language) const;

    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void OnMenuTurnOn(Menu* menu) override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    void SetSpeech(const std::shared_ptr<Speech>& newSpeech) override;
    void ClearSpeech() override;

    std::string GetLabel(int slot, int language) const override;
    std::string GetLabelToTranslate() const override;
    /// Replaces the text of any type, until it is empty again.
    void OverrideLabel(const std::string& newLabel, int newLineID) override;
    std::string GetTranslatableString(int /*index*/) const override { return label; }

protected:
    std::string FindText(int slot, int language) override;
    engine::Vector2 MeasureSlot(int slot) override;

private:
    std::string overrideLabel;
    int overrideLineID = -1;
    std::shared_ptr<Speech> speech;
    bool isDuppingSpeech = false; ///< the line was handed over, and stays
    engine::Color speechColour = engine::Color::White;

    bool ShowsSpeech() const;

    // None to leave the text as it is
    using NewText = std::optional<std::string>;
    NewText FindNewText(int language);
    NewText FindHotspotText() const;
    NewText FindSpeechText(int language);
    NewText FindLineText() const;
    NewText FindVariableText(int language) const;
    std::string FindObjectiveText(int language) const;
    /// An empty text only counts where the designer wants it.
    NewText UnlessEmpty(std::string text) const;
};

} // namespace Vel
