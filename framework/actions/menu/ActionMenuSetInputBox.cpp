/*
 * Gives one menu element a new label or a new picture, in two phases. AssignValues applies the
 * parameters and, depending on elementContentType, prepares either runtimeText or
 * runtimeNewTexture. Run then finds the element by its two names and hands it the prepared value
 * through SetText or SetTexture. A text from a global variable is the exception: AssignValues
 * settles just the variable's ID, and SetText reads the value when the step runs.
 */
#include "actions/menu/ActionMenuSetInputBox.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuGraphic.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::ActionMenuSetInputBox)

namespace Vel
{

std::shared_ptr<ActionMenuSetInputBox> ActionMenuSetInputBox::CreateNew_SetDirectly(const std::string& menuName,
                                                                                    const std::string& elementName,
                                                                                    const std::string& newText)
{
    const auto step = Action::CreateNew<ActionMenuSetInputBox>();
    step->menuName = menuName;
    step->elementName = elementName;
    step->newLabel = newText;
    return step;
}

std::shared_ptr<ActionMenuSetInputBox> ActionMenuSetInputBox::CreateNew_SetFromVariable(const std::string& menuName,
                                                                                        const std::string& elementName,
                                                                                        int globalStringVariableID)
{
    // The label can stay empty, as SetText does not read it once the source is a global variable.
    const auto step = CreateNew_SetDirectly(menuName, elementName, {});
    step->setMenuInputBoxSource = SetMenuInputBoxSource::FromGlobalVariable;
    step->varID = globalStringVariableID;
    return step;
}

void ActionMenuSetInputBox::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(menuName, menuNameParameterID);
    bind(elementName, elementNameParameterID);
    // Resolved for pictures and typed texts as well, though SetText reads it just for the variable
    // source.
    varID = AssignVariableID(parameters, varParameterID, varID);
    if (elementContentType == ElementContentType::Text) AssignText(parameters);
    else AssignTexture(parameters);
}

// --- The text ---

void ActionMenuSetInputBox::AssignText(const ActionParameters& parameters)
{
    const int language = Options::GetLanguage();
    // The text may already come from a parameter here, while the line ID is still that of
    // newLabel. The branches below swap the ID to match, or else a translation of newLabel could
    // replace the parameter's text.
    runtimeText = {AssignString(parameters, newLabelParameterID, newLabel), newLabelLineID};

    const InventoryManager& manager = *KickStarter::inventoryManager();
    if (const ActionParameter* parameter = GetParameterWithID(parameters, newLabelParameterID))
    {
        if (parameter->parameterType == ParameterType::String || parameter->parameterType == ParameterType::PopUp)
        {
            // A text from a parameter has no translations of its own, which -1 stands for.
            runtimeText.lineID = -1;
        }
        else if (parameter->parameterType == ParameterType::InventoryItem)
        {
            const InvItem* item = manager.GetItem(parameter->intValue);
            // The item's own line lets its name be translated; an unknown item leaves the text
            // without one.
            runtimeText.lineID = item ? item->lineID : -1;
        }
        else if (parameter->parameterType == ParameterType::Document)
        {
            const Document* document = manager.GetDocument(parameter->intValue);
            runtimeText.lineID = document ? document->titleLineID : -1;
        }
        else if (parameter->parameterType == ParameterType::Objective) AssignObjectiveText(parameter->intValue);
    }
    // This comes last, as it needs the final pair of text and line ID: it translates first, then
    // fills in the parameters' values, and drops the ID if that changed something.
    runtimeText.ReplaceTokens([&](const std::string& text)
                              { return AdvGame::ConvertParameterTokens(text, parameters, language); });
}

void ActionMenuSetInputBox::AssignObjectiveText(int objectiveID)
{
    const Objective* objective = KickStarter::inventoryManager()->GetObjective(objectiveID);
    // An unknown objective leaves runtimeText as AssignText had set it up.
    if (!objective) return;

    const ObjectiveInstance* instance = KickStarter::runtimeObjectives()->GetObjective(objectiveID);
    // This relies on the order of the enumerators: from StateLabel on, a label is expected to need
    // an instance. After the warning the search still goes on, with a null state.
    if (!instance && selectedObjectiveLabelType >= SelectedObjectiveLabelType::StateLabel)
        LogWarning("Cannot find Objective instance with ID = " + std::to_string(objectiveID));

    const ObjectiveState* state = instance ? instance->CurrentState() : nullptr;
    const ObjectiveText found =
        ObjectiveText::Find(*objective, state, selectedObjectiveLabelType, Options::GetLanguage());
    // Text and ID are replaced together, so that they belong to the same label. The type falls
    // back to its default, MenuElement.
    runtimeText = {found.text, found.lineID};
}

/// None when the text says something else than the line, as one with other texts in it does.
static int FindLineID(const GVar& variable)
{
    if (!variable.canTranslate) return -1;

    const SpeechLine* line = KickStarter::speechManager()->GetLine(variable.textValLineID);
    const bool isOther =
        line && line->text != variable.textVal && std::ranges::count(variable.GetTranslations(), variable.textVal) == 0;
    return isOther ? -1 : variable.textValLineID;
}

void ActionMenuSetInputBox::SetText(MenuElement& element) const
{
    if (setMenuInputBoxSource == SetMenuInputBoxSource::EnteredHere)
    {
        // A copy, because ReplaceTokens changes the object it is called on. The tokens in
        // runtimeText remain, and a later Run converts them again with the values of that time.
        ScriptedText text = runtimeText;
        if (preProcessTokens) text.ReplaceTokens([](const std::string& part) { return AdvGame::ConvertTokens(part); });
        element.OverrideLabel(text.text, text.lineID);
        return;
    }
    // An unknown variable leaves the label untouched, without a warning.
    if (const GVar* variable = GlobalVariables::GetVariable(varID))
        element.OverrideLabel(variable->textVal, FindLineID(*variable));
}

// --- The picture ---

void ActionMenuSetInputBox::AssignTexture(const ActionParameters& parameters)
{
    // Starts with the texture set directly or by a parameter; an item, document or objective may
    // replace it below.
    runtimeNewTexture = AssignObject(parameters, newTextureParameterID, newTexture);

    const InventoryManager& manager = *KickStarter::inventoryManager();
    const ActionParameter* parameter = GetParameterWithID(parameters, newTextureParameterID);
    if (!parameter) return;

    // Takes a pointer to a member, so that one lambda serves three unrelated classes. A null
    // subject keeps the texture from AssignObject.
    const auto take = [this](const auto* subject, auto field)
    {
        if (subject) runtimeNewTexture = subject->*field;
    };
    if (parameter->parameterType == ParameterType::InventoryItem)
        take(manager.GetItem(parameter->intValue), &InvItem::tex);
    else if (parameter->parameterType == ParameterType::Document)
        take(manager.GetDocument(parameter->intValue), &Document::texture);
    else if (parameter->parameterType == ParameterType::Objective)
        take(manager.GetObjective(parameter->intValue), &Objective::texture);
}

void ActionMenuSetInputBox::SetTexture(MenuElement& element) const
{
    // Without a texture the element keeps its picture, so this step can't be used to clear one.
    if (!runtimeNewTexture) return;

    // Graphics come first, as they take the texture through their own setter whatever the kind of
    // menu. Other elements have just a background to change, which is refused for a menu drawn by
    // the engine's UI. An element without a parent menu gets the background too.
    if (auto* graphic = engine::Cast<MenuGraphic>(&element)) graphic->SetNormalGraphicTexture(runtimeNewTexture);
    else if (element.ParentMenu() && element.ParentMenu()->IsEngineUI())
        LogWarning("Only 'Vel' Menus and Graphic elements can have their texture updated at runtime");
    else element.backgroundTexture = runtimeNewTexture;
}

float ActionMenuSetInputBox::Run()
{
    // An empty name ends the step quietly; the warning below is for names that are set but match
    // nothing.
    if (menuName.empty() || elementName.empty()) return 0;

    MenuElement* element = PlayerMenus::GetElementWithName(menuName, elementName);
    if (!element) LogWarning("Cannot find Element '" + elementName + "' within Menu '" + menuName + "'");
    else if (elementContentType == ElementContentType::Text) SetText(*element);
    else SetTexture(*element);
    return 0;
}

} // namespace Vel
