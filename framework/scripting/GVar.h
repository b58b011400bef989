#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Reflect.h"
#include "scripting/SceneObjectParameterReferences.h"
#include "scripting/VarLink.h"
#include "scripting/VarPreset.h"
#include "scripting/VariableLocation.h"
#include "scripting/VariableType.h"
#include "speech/DesignedText.h"
#include "speech/ITranslatable.h"
#include "speech/Vel_TextType.h"
#include <memory>
#include <string>
#include <vector>

namespace engine
{
class Asset;
class SceneObject;
} // namespace engine

namespace Vel
{

class PopUpLabelData;
class Variables;

/// A variable of the game, of a scene or of an object. The type decides which field holds the value.
class GVar : public engine::Object, public ITranslatable
{
    REFLECT(GVar, engine::Object, label, id, type, val, floatVal, textVal, sceneObjectVal, sceneObjectSaveReferences,
            objectVal, popUps, vector3Val, link, stateScriptVar, updateLinkOnStart, canTranslate, popUpID,
            ignorePresets, textValLineID, popUpsLineID)

public:
    std::string label;
    int id = 0; ///< unique in its list
    VariableType type = VariableType::Boolean;
    int val = 0; ///< a number, a flag (1 is true), or the index of a pop-up's label
    float floatVal = 0;
    std::string textVal; ///< also the name of the object that is assigned
    engine::Ref<engine::SceneObject> sceneObjectVal;
    SceneObjectParameterReferences sceneObjectSaveReferences = SceneObjectParameterReferences::ReferenceSceneInstance;
    engine::Ref<engine::Asset> objectVal;
    std::vector<std::string> popUps; ///< the labels, unless `popUpID` names shared ones
    engine::Vector3 vector3Val;
    VarLink link = VarLink::None;
    std::string stateScriptVar;
    bool updateLinkOnStart = false; ///< begins with the value of what it is linked to, rather than the other way round
    bool canTranslate = true;
    int popUpID = 0; ///< shared labels; 0 for its own
    bool ignorePresets = false;
    int textValLineID = -1; ///< of the text's translations; -1 for none
    int popUpsLineID = -1;  ///< of the labels'

    GVar() = default;
    /// The copy that a game runs with.
    explicit GVar(const GVar& assetVar);
    /// With an ID that is none of these.
    explicit GVar(const std::vector<int>& usedIDs);
    void AssignUniqueID(const std::vector<int>& usedIDs);

    // --- The value. A change is announced; the same value again is none. ---

    bool BooleanValue() const { return val == 1; }
    void SetBooleanValue(bool value);
    int IntegerValue() const { return val; }
    /// A pop-up takes the nearest label that it has.
    void SetIntegerValue(int value);
    float FloatValue() const { return floatVal; }
    void SetFloatValue(float value);
    const std::string& TextValue() const { return textVal; }
    /// Translated only as long as it is the designed one.
    void SetTextValue(const std::string& value);
    /// The text with its translations; -1 when there is no line of its own.
    void SetStringValue(const std::string& value, int newLineID = -1);
    engine::Vector3 Vector3Value() const { return vector3Val; }
    void SetVector3Value(const engine::Vector3& value);
    engine::SceneObject* SceneObjectValue() const { return sceneObjectVal; }
    void SetSceneObjectValue(engine::SceneObject* value);
    engine::Asset* EngineObjectValue() const { return objectVal; }
    void SetEngineObjectValue(engine::Asset* value);

    /// As text that can be shown, whatever the type.
    std::string GetValue(int languageNumber = 0) const;
    /// A fraction without what sums have left behind: 0.7 rather than 0.70000005.
    static std::string ShowFloat(float value);
    /// The chosen label in the player's language.
    std::string PopUpValue() const;
    std::string GetPopUpForIndex(int index, int languageNumber = 0) const;
    int GetNumPopUpValues() const;
    /// All labels, joined by "]".
    std::string GetPopUpsString() const;

    /// Of a variable of the same type.
    void TakeValue(const GVar& other);
    /// Takes the value of a variable of any type.
    void CopyFromVariable(GVar& oldVar, VariableLocation oldLocation);
    void AssignPreset(const PresetValue& presetValue);
    /// False when the preset has nothing for this variable.
    bool AssignPreset(const VarPreset& preset);

    // --- The link; the component is the one that holds the variable, if one does ---

    void Upload(VariableLocation location, Variables* variables = nullptr);
    void Download(VariableLocation location, Variables* variables = nullptr);

    // --- Translations ---

    void CreateRuntimeTranslations() const;
    bool HasTranslations() const;
    /// One text for each language after the first; empty when there are none.
    const std::vector<std::string>& GetTranslations() const { return runtimeTranslations; }
    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;
    virtual Vel_TextType GetTranslationType(int index) const;

    /// Rather than one of a scene or an object.
    bool IsGlobalVariable() const;
    /// Saves know the object by its name, as a template, rather than by its ConstantID.
    bool SaveTemplateReference() const;
    std::string ToString() const;

private:
    mutable std::vector<std::string> runtimeTranslations; ///< made when first needed
    DesignedText designedText;

    void AnnounceChange();
    void ReplaceText(const std::string& value, int newLineID);
    void UpdateObjectName();
    const PopUpLabelData* GetSharedLabels() const;
    /// None when there is no translation into this language, or a blank one.
    const std::string* FindTranslation(int languageNumber) const;
    void TakeTranslations(const GVar& other);
};

/// As the stores hold them; some may be none.
using GVars = std::vector<std::shared_ptr<GVar>>;

} // namespace Vel
