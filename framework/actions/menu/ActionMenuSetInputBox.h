/*
 * Holds the settings of a step that overwrites what a menu element shows. Two enums choose the
 * path: elementContentType decides between text and picture, and for a text setMenuInputBoxSource
 * decides between newLabel and a global variable. Fields of the paths not chosen have no effect on
 * the element. AssignValues has to run before Run, as it fills the private runtime fields that Run
 * reads.
 */
#pragma once
#include "actions/menu/ScriptedText.h"
#include "engine/core/Ref.h"
#include "menus/elements/ObjectiveText.h"
#include "scripting/Action.h"
#include "speech/ITranslatable.h"

namespace engine
{
class Texture;
}

namespace Vel
{

class MenuElement;

/// Replaces the text or the picture of a menu element.
class ActionMenuSetInputBox : public Action, public ITranslatable
{
public:
    enum class ElementContentType
    {
        Text,
        Texture
    };
    enum class SetMenuInputBoxSource
    {
        EnteredHere,
        FromGlobalVariable
    };

private:
    REFLECT(ActionMenuSetInputBox, Action, menuName, menuNameParameterID, elementName, elementNameParameterID,
            elementContentType, setMenuInputBoxSource, newLabel, newLabelParameterID, newLabelLineID, varID,
            varParameterID, preProcessTokens, selectedObjectiveLabelType, newTexture, newTextureParameterID)
    STEP(Menu, "Update content", "Replaces the text within an element.")

public:
    std::string menuName; ///< both names may hold text tokens
    int menuNameParameterID = -1;
    std::string elementName;
    int elementNameParameterID = -1;
    ElementContentType elementContentType = ElementContentType::Text;

    SetMenuInputBoxSource setMenuInputBoxSource = SetMenuInputBoxSource::EnteredHere;
    std::string newLabel; ///< a parameter may also name an item, a document or an objective
    int newLabelParameterID = -1;
    // Links newLabel to its translations; -1 means that it has none.
    int newLabelLineID = -1;
    // Shows up in the element just with the source FromGlobalVariable. AssignValues writes the
    // parameter's choice back into this field.
    int varID = 0; ///< of a global variable
    int varParameterID = -1;
    bool preProcessTokens = false; ///< the element keeps what they stand for now
    // Matters when the label's parameter names an objective: it picks which of the objective's
    // texts to show.
    SelectedObjectiveLabelType selectedObjectiveLabelType = SelectedObjectiveLabelType::Title;

    engine::Ref<engine::Texture> newTexture; ///< likewise
    int newTextureParameterID = -1;

    static std::shared_ptr<ActionMenuSetInputBox>
    CreateNew_SetDirectly(const std::string& menuName, const std::string& elementName, const std::string& newText);
    static std::shared_ptr<ActionMenuSetInputBox>
    CreateNew_SetFromVariable(const std::string& menuName, const std::string& elementName, int globalStringVariableID);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

    // The step has a single text to translate, so the index makes no difference.
    std::string GetTranslatableString(int /*index*/) const override { return newLabel; }
    int GetTranslationID(int /*index*/) const override { return newLabelLineID; }

private:
    // The label after parameters are applied. Its line ID may differ from newLabelLineID, as an
    // item or document brings its own.
    ScriptedText runtimeText;
    // Null means that the element's picture is left alone.
    engine::Ref<engine::Texture> runtimeNewTexture;

    void AssignText(const ActionParameters& parameters);
    void AssignObjectiveText(int objectiveID);
    void AssignTexture(const ActionParameters& parameters);
    void SetText(MenuElement& element) const;
    void SetTexture(MenuElement& element) const;
};
ENUM_NAMES(ActionMenuSetInputBox::ElementContentType, Text, Texture)
ENUM_NAMES(ActionMenuSetInputBox::SetMenuInputBoxSource, EnteredHere, FromGlobalVariable)

} // namespace Vel
