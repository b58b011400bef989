/*
 * Fills a label with the designer's own text or with one that follows the game, such as a spoken
 * line, a hotspot or an item property. Each PreDisplay lets the base class refresh the text
 * through FindText, which picks a source by labelType, and then writes the result to the linked UI
 * label. The finders return either a text, which may be empty and then clears the label, or none,
 * which leaves the last text standing. The spoken line and its colour are kept between calls,
 * since Display and MeasureSlot use them later.
 */
#include "menus/elements/MenuLabel.h"
#include "engine/canvas/RichLabel.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/Document.h"
#include "inventory/InvInstance.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/GlobalVariables.h"
#include "speech/Dialog.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Speech.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::MenuLabel)

namespace Vel
{

MenuLabel::MenuLabel()
{
    slotSize = {10, 5};
}

bool MenuLabel::ShowsSpeech() const
{
    return labelType == Vel_LabelType::DialogueLine || labelType == Vel_LabelType::DialogueSpeaker;
}

void MenuLabel::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuTextElement::LoadEngineUI(menu, canvas, addEventListeners);
    uiText = LinkUIElement<engine::Label>(canvas);
}

void MenuLabel::OnMenuTurnOn(Menu* menu)
{
    MenuTextElement::OnMenuTurnOn(menu);
    // The text is found as soon as the menu turns on, rather than at the next display. A label has
    // just the one slot, 0.
    PreDisplay(0, Options::GetLanguage(), false);
}

void MenuLabel::SetSpeech(const std::shared_ptr<Speech>& newSpeech)
{
    speech = newSpeech;
    // From now on FindSpeechText keeps this line and no longer asks the dialog for the latest one.
    // ClearSpeech does not reset the flag. A null line counts as no line.
    isDuppingSpeech = true;
}

void MenuLabel::ClearSpeech()
{
    // Empties the kept text directly. Going through FindText would not be enough, as without
    // updateIfEmpty it can answer with the old text.
    if (ShowsSpeech()) labels.assign(1, {});
}

// --- The text ---

std::string MenuLabel::GetLabelToTranslate() const
{
    return labelType == Vel_LabelType::Normal ? label : std::string();
}

// Answers for callers outside the display pass. Unlike FindText it ignores an override, converts
// no tokens and does not touch the stored line. Spoken lines, item properties, document titles,
// objectives and containers give an empty text here, although the label can show them.
std::string MenuLabel::GetLabel(int /*slot*/, int language) const
{
    switch (labelType)
    {
    case Vel_LabelType::Normal: return TranslateLabel(language);
    case Vel_LabelType::Hotspot: return ShownText();
    case Vel_LabelType::DialogueSpeaker:
    {
        const Dialog* dialog = KickStarter::dialog();
        return dialog ? dialog->GetSpeaker(language) : std::string();
    }
    case Vel_LabelType::GlobalVariable:
    {
        const GVar* variable = GlobalVariables::GetVariable(variableID);
        return variable ? variable->GetValue(language) : std::string();
    }
    case Vel_LabelType::ActiveSaveProfile: return KickStarter::options()->GetProfileName();
    default: return {};
    }
}

void MenuLabel::OverrideLabel(const std::string& text, int newLineID)
{
    overrideLabel = text;
    overrideLineID = newLineID;
    // The base version is called on purpose: it refreshes the text, while the linked UI label only
    // receives it at the next full PreDisplay. An empty text ends the override.
    MenuTextElement::PreDisplay(0, Options::GetLanguage(), false);
}

void MenuLabel::PreDisplay(int slot, int language, bool isActive)
{
    // Has to come first, because ShownText still holds the previous text until the base class has
    // called FindText.
    MenuTextElement::PreDisplay(slot, language, isActive);
    SetText(ShownText());
    UpdateUIElement(uiText, uiComponentHideStyle);
}

std::string MenuLabel::FindText(int /*slot*/, int language)
{
    // An override wins over every label type and is translated under its own line ID.
    const NewText text = overrideLabel.empty() ? FindNewText(language)
                                               : RuntimeLanguages::Translate(overrideLabel, overrideLineID, language,
                                                                             Vel_TextType::MenuElement);
    // Tokens are only converted in a new text. With none, the text already shown is handed back,
    // so nothing changes.
    return text ? AdvGame::ConvertTokens(*text, language) : ShownText();
}

// Turns an empty text into none unless updateIfEmpty is set. With it off, "" keeps the last text
// and "Door" replaces it; with it on, both replace it.
MenuLabel::NewText MenuLabel::UnlessEmpty(std::string text) const
{
    return text.empty() && !updateIfEmpty ? NewText() : std::move(text);
}

MenuLabel::NewText MenuLabel::FindNewText(int language)
{
    switch (labelType)
    {
    case Vel_LabelType::Normal: return TranslateLabel(language);
    case Vel_LabelType::Hotspot: return FindHotspotText();
    case Vel_LabelType::DialogueLine:
    case Vel_LabelType::DialogueSpeaker: return FindSpeechText(language);
    case Vel_LabelType::GlobalVariable: return FindVariableText(language);
    case Vel_LabelType::ActiveSaveProfile: return KickStarter::options()->GetProfileName();
    case Vel_LabelType::InventoryProperty: return GetPropertyDisplayValue(language);
    case Vel_LabelType::DocumentTitle:
    {
        const Vel::Document* document = Document();
        // Without an open document the last title stays, whatever updateIfEmpty says.
        return document ? document->GetTitleText(language) : NewText();
    }
    case Vel_LabelType::SelectedObjective: return FindObjectiveText(language);
    case Vel_LabelType::ActiveContainer:
    {
        const PlayerInput* input = KickStarter::playerInput();
        // Without an open container this is an empty text rather than none, so the label is
        // cleared.
        return input && input->activeContainer ? input->activeContainer->GetLabel(language) : std::string();
    }
    }
    return {};
}

MenuLabel::NewText MenuLabel::FindHotspotText() const
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!parentMenu || !interaction) return {};

    // A menu that appears for one hotspot keeps its text once another one is active. Otherwise its
    // label would switch to the name of a hotspot the menu does not belong to.
    const bool isOfOtherHotspot = parentMenu->appearType == AppearType::OnInteraction && parentMenu->forHotspot &&
                                  parentMenu->forHotspot != interaction->GetActiveHotspot();
    if (isOfOtherHotspot) return {};

    const PlayerCursor* cursor = KickStarter::playerCursor();
    // The label of the hotspot walked to only takes over while no cursor is selected (ID -1) and
    // no valid item is in hand. If it turns out empty, the menu's usual hotspot label is used.
    const bool isPending = showPendingWhileMovingToHotspot && interaction->GetHotspotMovingTo() && cursor &&
                           cursor->GetSelectedCursorID() == -1 &&
                           !InvInstance::IsValid(KickStarter::runtimeInventory()->selectedInstance.get());
    const std::string pending = isPending ? interaction->MovingToHotspotLabel() : std::string();
    return UnlessEmpty(pending.empty() ? parentMenu->hotspotLabelData.HotspotLabel() : pending);
}

MenuLabel::NewText MenuLabel::FindSpeechText(int language)
{
    // The last line stays readable while the menu fades, even if the speech has already ended.
    if (parentMenu && parentMenu->IsFadingOut()) return {};

    const Dialog* dialog = KickStarter::dialog();
    if (!isDuppingSpeech) speech = dialog ? dialog->GetLatestSpeech(parentMenu) : nullptr;
    // With no line to show, keepTextInBuffer decides instead of updateIfEmpty: none keeps the last
    // text, an empty one clears it.
    if (!speech) return KickStarter::speechManager()->keepTextInBuffer ? NewText() : std::string();

    if (useCharacterColour)
    {
        // Stored as well as applied, because Display needs the colour where the framework draws
        // the label itself.
        speechColour = speech->GetColour();
        SetUITextColor(speechColour);
    }
    if (labelType == Vel_LabelType::DialogueLine) return FindLineText();

    std::string speaker = speech->GetSpeaker(language);
    // A line without a speaking character returns its speaker even when empty. Otherwise the
    // previous speaker's name would stay above a narrated line.
    return speech->GetSpeakingCharacter() ? UnlessEmpty(std::move(speaker)) : std::move(speaker);
}

// A rich label gets the whole line while it scrolls, and only visibleCharacters grows, so words do
// not jump to another row as they appear. At character index 5 the full text is set but its
// display is limited to 5 characters. Once scrolling ends the limit is lifted. Other labels just
// take the part in displayText.
MenuLabel::NewText MenuLabel::FindLineText() const
{
    auto* richText = hideScrollingCharacters ? engine::Cast<engine::RichLabel>(uiText.Get()) : nullptr;
    if (!richText) return UnlessEmpty(speech->displayText);

    const bool isScrolling = speech->IsScrolling();
    richText->visibleCharacters = isScrolling ? speech->CurrentCharIndex() : engine::Label::allCharacters;
    return UnlessEmpty(isScrolling ? speech->log.textWithRichTextTags : speech->displayText);
}

MenuLabel::NewText MenuLabel::FindVariableText(int language) const
{
    if (const GVar* variable = GlobalVariables::GetVariable(variableID)) return variable->GetValue(language);

    // Logged each time the text is looked for, and the label keeps what it showed.
    VelDebug::LogWarning("Label element '" + title + "' cannot display Global Variable " + std::to_string(variableID) +
                         " as it does not exist!");
    return {};
}

// Returns a plain string, so with no objective selected the label is emptied rather than left as
// it was.
std::string MenuLabel::FindObjectiveText(int language) const
{
    const ObjectiveInstance* instance = KickStarter::runtimeObjectives()->SelectedObjective();
    if (!instance || !instance->linkedObjective) return {};

    return ObjectiveText::Find(*instance->linkedObjective, instance->CurrentState(), selectedObjectiveLabelType,
                               language)
        .text;
}

std::string MenuLabel::GetPropertyDisplayValue(int language) const
{
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    std::shared_ptr<InvInstance> instance;
    switch (inventoryPropertyType)
    {
    case InventoryPropertyType::SelectedItem: instance = inventory.selectedInstance; break;
    case InventoryPropertyType::LastClickedItem: instance = inventory.lastClickedInstance; break;
    case InventoryPropertyType::MouseOverItem: instance = inventory.hoverInstance; break;
    case InventoryPropertyType::CustomScript: instance = OverrideInventoryInstance; break;
    }
    if (!InvInstance::IsValid(instance.get())) return {};
    // A negative ID asks for the amount: with three of the item, the label reads "3".
    if (itemPropertyID < 0) return std::to_string(instance->count);

    if (const InvVar* property = instance->GetProperty(itemPropertyID))
        return property->GetDisplayValue(language, multiplyByItemCount ? instance->count : 1);

    VelDebug::LogWarning("Inventory Property with ID " + std::to_string(itemPropertyID) + " not found");
    return {};
}

Document* MenuLabel::Document()
{
    return KickStarter::runtimeDocuments()->ActiveDocument();
}

// --- Its look ---

void MenuLabel::SetUITextColor(const engine::Color& color) const
{
    if (uiText) uiText->style.color = color;
}

void MenuLabel::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    if (ShowsSpeech() && useCharacterColour) style.color = speechColour;

    const bool fitsHeight =
        labelType == Vel_LabelType::DialogueLine && autoAdjustHeight && sizeType == Vel_SizeType::Manual;
    // An empty text leaves the height alone unless updateIfEmpty is set, so the box does not
    // collapse between lines.
    if (fitsHeight && (!ShownText().empty() || updateIfEmpty))
    {
        // Wrapping must be on before measuring, since the height depends on how many rows the text
        // takes at this width.
        style.wraps = true;
        relativeRect.height = style.Measure(ShownText(), relativeRect.width).y;
    }
    MenuTextElement::Display(style, slot, zoom, isActive);
    DrawText(relativeRect, ShownText(), style, zoom);
}

engine::Vector2 MenuLabel::MeasureSlot(int slot)
{
    // A line has its whole room from the start.
    const bool isLine = labelType == Vel_LabelType::DialogueLine && speech && overrideLabel.empty();
    // Measuring the full line keeps the size steady while only part of it is displayed. An
    // override is not the spoken line, so it is measured the usual way.
    return isLine ? Measure(speech->FullText() + " ") : MenuTextElement::MeasureSlot(slot);
}

} // namespace Vel
