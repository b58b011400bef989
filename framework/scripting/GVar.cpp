/*
 * Holds one variable of the game: its typed value, its texts and translations, and its link to
 * storage outside. The type decides which value field counts; booleans, integers and pop-ups share
 * one integer. Setters compare before they store and raise the change event only for a real
 * difference. Texts and pop-up labels are translated through a list that is built when first
 * needed and rebuilt when a text is replaced. Presets and copies from other variables mostly pass
 * through the same setters.
 */
#include "scripting/GVar.h"
#include "engine/core/Text.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Copy.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Asset.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "persistence/Options.h"
#include "scripting/PopUpLabelData.h"
#include "scripting/Records.h"
#include "scripting/RuntimeVariables.h"
#include "scripting/VariablesManager.h"
#include "speech/RuntimeLanguages.h"
#include <charconv>
#include <cmath>
#include <limits>

REGISTER_TYPE(Vel::GVar)

namespace Vel
{

// The text history is copied by the initialiser and the other fields through reflection. The
// object's name is refreshed last, because it depends on the copied type and object.
GVar::GVar(const GVar& assetVar) : engine::Object(), ITranslatable(), designedText(assetVar.designedText)
{
    engine::Copy().Fields(&assetVar, this, StaticType());
    UpdateObjectName();
}

GVar::GVar(const std::vector<int>& usedIDs)
{
    AssignUniqueID(usedIDs);
    // Needs the ID assigned above; ID 0 gives "Variable 1".
    label = "Variable " + std::to_string(id + 1);
}

void GVar::AssignUniqueID(const std::vector<int>& usedIDs)
{
    id = FindFreeID(usedIDs);
}

// --- The value ---

void GVar::AnnounceChange()
{
    EventManager::Call_OnVariableChange(this);
}

void GVar::SetBooleanValue(bool value)
{
    const int newValue = value ? 1 : 0;
    if (val == newValue) return;

    val = newValue;
    AnnounceChange();
}

void GVar::SetIntegerValue(int value)
{
    // With three labels the range is 0 to 2, so 7 becomes 2 and -4 becomes 0. The clamp comes
    // before the comparison, so a value that ends up at the current one raises no event.
    if (type == VariableType::PopUp) value = value < 0 ? 0 : std::min(value, GetNumPopUpValues() - 1);
    if (val == value) return;

    val = value;
    AnnounceChange();
}

void GVar::SetFloatValue(float value)
{
    // A difference too small to count is still stored, only without an event.
    const bool hasChanged = !engine::Approximately(floatVal, value);
    floatVal = value;
    if (hasChanged) AnnounceChange();
}

void GVar::SetTextValue(const std::string& value)
{
    // -1 says that no translation line is known for the text.
    SetStringValue(value, -1);
}

void GVar::SetStringValue(const std::string& value, int newLineID)
{
    // Must be worked out before ReplaceText overwrites the old text. The same text with a line ID
    // still goes through, because its translations may differ, but it raises no event.
    const bool hasChanged = textVal != value;
    if (hasChanged || newLineID >= 0) ReplaceText(value, newLineID);
    if (hasChanged) AnnounceChange();
}

void GVar::ReplaceText(const std::string& value, int newLineID)
{
    if (type == VariableType::String)
    {
        // The search needs the old text together with its line, so it has to run before textVal
        // changes. The translations are then rebuilt from the line it found.
        textValLineID = designedText.FindLineID(textVal, textValLineID, value, newLineID);
        CreateRuntimeTranslations();
    }
    textVal = value;
}

void GVar::SetVector3Value(const engine::Vector3& value)
{
    const bool hasChanged = !(vector3Val == value);
    vector3Val = value;
    if (hasChanged) AnnounceChange();
}

void GVar::SetSceneObjectValue(engine::SceneObject* value)
{
    const bool hasChanged = sceneObjectVal != value;
    sceneObjectVal = value;
    // Refreshed even for the same object, whose name may have changed since.
    textVal = value ? value->name : std::string();
    if (hasChanged) AnnounceChange();
}

void GVar::SetEngineObjectValue(engine::Asset* value)
{
    const bool hasChanged = objectVal != value;
    objectVal = value;
    textVal = value ? value->name : std::string();
    if (hasChanged) AnnounceChange();
}

void GVar::UpdateObjectName()
{
    if (type == VariableType::SceneObject) textVal = sceneObjectVal ? sceneObjectVal->name : std::string();
    if (type == VariableType::EngineObject) textVal = objectVal ? objectVal->name : std::string();
}

// This variable's own type picks the field to read, and nothing is converted, so the other one
// should have the same type. CopyFromVariable is the one that converts. Booleans, integers and
// pop-ups fall to the default case.
void GVar::TakeValue(const GVar& other)
{
    switch (type)
    {
    case VariableType::String: SetStringValue(other.textVal, other.textValLineID); break;
    case VariableType::Float: SetFloatValue(other.floatVal); break;
    case VariableType::Vector3: SetVector3Value(other.vector3Val); break;
    case VariableType::SceneObject: SetSceneObjectValue(other.sceneObjectVal); break;
    case VariableType::EngineObject: SetEngineObjectValue(other.objectVal); break;
    default: SetIntegerValue(other.val); break;
    }
}

void GVar::AssignPreset(const PresetValue& presetValue)
{
    if (ignorePresets) return;

    switch (type)
    {
    case VariableType::String: SetTextValue(presetValue.textVal); break;
    case VariableType::Float: SetFloatValue(presetValue.floatVal); break;
    case VariableType::Vector3: SetVector3Value(presetValue.vector3Val); break;
    case VariableType::SceneObject: SetSceneObjectValue(presetValue.sceneObjectVal); break;
    case VariableType::EngineObject: SetEngineObjectValue(presetValue.objectVal); break;
    default: SetIntegerValue(presetValue.val); break;
    }
}

// Returns whether the preset has an entry for this ID, even if ignorePresets keeps the value as it
// is. If an ID occurs twice, the later entry wins.
bool GVar::AssignPreset(const VarPreset& preset)
{
    bool isKnown = false;
    for (const PresetValue& value : preset.presetValues)
    {
        if (value.id != id) continue;

        AssignPreset(value);
        isKnown = true;
    }
    return isKnown;
}

namespace
{

float ToNumber(const GVar& variable)
{
    switch (variable.type)
    {
    case VariableType::Boolean:
    case VariableType::Integer:
    case VariableType::PopUp: return static_cast<float>(variable.val);
    // Text that is not a number counts as 0.
    case VariableType::String: return engine::ParseFloat(variable.textVal).value_or(0);
    default: return variable.floatVal;
    }
}

} // namespace

void GVar::CopyFromVariable(GVar& oldVar, VariableLocation oldLocation)
{
    // Lets a custom script bring the source up to date before it is read.
    if (oldLocation == VariableLocation::Global) oldVar.Download(VariableLocation::Global);

    switch (type)
    {
    case VariableType::String:
    {
        const bool hasLine = oldVar.type == VariableType::String && oldVar.canTranslate;
        // Takes the text as shown in the current language, so a number or a label arrives as its
        // display text. The line goes along only from a translatable String. ReplaceText is called
        // directly, so this case raises no change event.
        ReplaceText(oldVar.GetValue(Options::GetLanguage()), hasLine ? oldVar.textValLineID : -1);
        break;
    }
    case VariableType::Float: SetFloatValue(ToNumber(oldVar)); break;
    case VariableType::Vector3: SetVector3Value(oldVar.vector3Val); break;
    case VariableType::SceneObject: SetSceneObjectValue(oldVar.sceneObjectVal); break;
    case VariableType::EngineObject: SetEngineObjectValue(oldVar.objectVal); break;
    default:
    {
        const bool mayHaveFraction = oldVar.type == VariableType::String || oldVar.type == VariableType::Float;
        // Comes before the value is set, so that listeners to the change event already find the
        // new labels.
        if (type == VariableType::PopUp) TakeTranslations(oldVar);
        // Fractions are cut off, not rounded: "3.9" becomes 3.
        SetIntegerValue(mayHaveFraction ? engine::TruncateToInt(ToNumber(oldVar)) : oldVar.val);
        break;
    }
    }
}

// --- As text ---

std::string GVar::GetValue(int languageNumber) const
{
    // Language 0 is the original, for which FindTranslation returns none.
    if (!canTranslate) languageNumber = 0;

    switch (type)
    {
    case VariableType::Boolean: return BooleanValue() ? "True" : "False";
    case VariableType::Integer: return std::to_string(val);
    case VariableType::String:
    {
        const std::string* translation = FindTranslation(languageNumber);
        return translation ? *translation : textVal;
    }
    case VariableType::Float: return ShowFloat(floatVal);
    case VariableType::PopUp: return GetPopUpForIndex(val, languageNumber);
    case VariableType::Vector3:
        return "(" + engine::ToText(vector3Val.x) + ", " + engine::ToText(vector3Val.y) + ", " +
               engine::ToText(vector3Val.z) + ")";
    case VariableType::SceneObject: return sceneObjectVal ? sceneObjectVal->name : std::string();
    case VariableType::EngineObject: return objectVal ? objectVal->name : std::string();
    }
    return {};
}

namespace
{

float RoundToDigits(float value, int digits)
{
    char text[32];
    // The digits are significant ones, not decimal places. These conversions ignore the locale, so
    // the text always reads back with a point.
    const auto end = std::to_chars(std::begin(text), std::end(text), value, std::chars_format::general, digits).ptr;
    std::from_chars(text, end, value);
    return value;
}

} // namespace

// Hides the small error that float arithmetic leaves behind. 0.70000005, one step above the float
// for 0.7, is shown as 0.7. But 9.000001 is kept: it is at least 1 and survives rounding to seven
// digits, although it lies close enough to 9 to be taken for an error.
std::string GVar::ShowFloat(float value)
{
    // From 1 on, what has no more than seven digits may well be meant.
    const bool isMeant = std::abs(value) >= 1 && RoundToDigits(value, 7) == value;
    const float rounded = RoundToDigits(value, 6);
    // The gap to the next larger float, which grows with the value, so the tolerance of four steps
    // below grows with it.
    const float step = std::nextafter(std::abs(value), std::numeric_limits<float>::infinity()) - std::abs(value);
    const bool isLeftOver = !isMeant && std::abs(rounded - value) <= 4 * step;
    return engine::ToText(isLeftOver ? rounded : value);
}

std::string GVar::PopUpValue() const
{
    return GetPopUpForIndex(val, Options::GetLanguage());
}

// Looks for a translation first, then for the variable's own labels, then for the shared ones that
// popUpID names.
std::string GVar::GetPopUpForIndex(int index, int languageNumber) const
{
    // Setting a pop-up that has no labels can leave it at -1, which is shown as empty text.
    if (index < 0) return {};

    const auto labelOf = [&](const std::vector<std::string>& labels)
    { return index < std::ssize(labels) ? labels[index] : std::string(); };

    // All labels are translated as one text: index 1 of "Rot]Blau" is "Blau". If the translation
    // has too few parts, the result is empty, not the original label.
    if (const std::string* translation = FindTranslation(languageNumber))
        return labelOf(engine::Split(*translation, "]"));
    if (popUpID < 1) return labelOf(popUps);

    const PopUpLabelData* shared = GetSharedLabels();
    return shared ? shared->GetValue(index) : std::string();
}

int GVar::GetNumPopUpValues() const
{
    if (popUpID < 1) return static_cast<int>(popUps.size());

    const PopUpLabelData* shared = GetSharedLabels();
    return shared ? shared->Length() : 0;
}

std::string GVar::GetPopUpsString() const
{
    // Uses the same separator at which GetPopUpForIndex splits a translation.
    if (popUpID < 1) return engine::Join(popUps, "]");

    const PopUpLabelData* shared = GetSharedLabels();
    return shared ? shared->GetPopUpsString() : std::string();
}

const PopUpLabelData* GVar::GetSharedLabels() const
{
    const VariablesManager* manager = KickStarter::variablesManager();
    return manager->GetPopUpLabelData(popUpID);
}

std::string GVar::ToString() const
{
    std::string text = std::string(engine::NameOf(type)) + " Variable ID " + std::to_string(id);
    if (!label.empty()) text += "; " + label;
    return text;
}

// --- The link ---

void GVar::Upload(VariableLocation location, Variables* variables)
{
    if (location == VariableLocation::Local) return;

    // Saves the options as a whole; only a custom script is told which variable it is.
    if (link == VarLink::OptionsData) Options::SavePrefs(true);
    if (link != VarLink::CustomScript) return;
    EventManager::Call_OnUploadVariable(this, variables);
}

void GVar::Download(VariableLocation location, Variables* variables)
{
    // Only custom scripts supply values here; a link to the options does nothing.
    if (location == VariableLocation::Local || link != VarLink::CustomScript) return;
    EventManager::Call_OnDownloadVariable(this, variables);
}

// --- Translations ---

bool GVar::HasTranslations() const
{
    return canTranslate && (type == VariableType::String || type == VariableType::PopUp);
}

void GVar::CreateRuntimeTranslations() const
{
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();

    // Cleared before the check, so that a variable that can't be translated keeps no old texts.
    runtimeTranslations.clear();
    if (!HasTranslations()) return;

    int lineID = type == VariableType::String ? textValLineID : popUpsLineID;
    // Shared labels bring their own line, which replaces the variable's. Line -1 stands for labels
    // that are absent or not translatable.
    if (type == VariableType::PopUp && popUpID > 0)
    {
        const PopUpLabelData* shared = GetSharedLabels();
        lineID = shared && shared->CanTranslate() ? shared->lineID : -1;
    }
    runtimeTranslations = languages->GetTranslations(lineID);
}

// The pointer leads into the cached list, so it must not be kept beyond the next rebuild. None
// tells the caller to use the original text.
const std::string* GVar::FindTranslation(int languageNumber) const
{
    if (languageNumber < 1) return nullptr;

    if (runtimeTranslations.empty()) CreateRuntimeTranslations();
    if (languageNumber > std::ssize(runtimeTranslations)) return nullptr;

    // The list leaves out the original, so language 1 is at index 0. An empty entry counts as not
    // translated.
    const std::string& translation = runtimeTranslations[languageNumber - 1];
    return translation.empty() ? nullptr : &translation;
}

void GVar::TakeTranslations(const GVar& other)
{
    // If the source has not built its list yet, this one becomes empty too, and FindTranslation
    // later builds it from this variable's own line.
    runtimeTranslations = other.HasTranslations() ? other.runtimeTranslations : std::vector<std::string>();
}

std::string GVar::GetTranslatableString(int /*index*/) const
{
    switch (type)
    {
    case VariableType::PopUp: return GetPopUpsString();
    case VariableType::String: return textVal;
    default: return {};
    }
}

int GVar::GetTranslationID(int /*index*/) const
{
    return type == VariableType::String ? textValLineID : popUpsLineID;
}

Vel_TextType GVar::GetTranslationType(int /*index*/) const
{
    return Vel_TextType::Variable;
}

bool GVar::IsGlobalVariable() const
{
    // Compares addresses, not IDs, so a local variable or a copy with the same ID does not count
    // as global.
    const auto isIn = [&](const GVars& variables)
    { return std::ranges::find(variables, this, &std::shared_ptr<GVar>::get) != variables.end(); };

    const RuntimeVariables* store = KickStarter::runtimeVariables();
    if (isIn(store->globalVars)) return true;

    const VariablesManager* manager = KickStarter::variablesManager();
    return isIn(manager->vars);
}

bool GVar::SaveTemplateReference() const
{
    return type == VariableType::SceneObject &&
           sceneObjectSaveReferences == SceneObjectParameterReferences::ReferenceTemplate;
}

} // namespace Vel
