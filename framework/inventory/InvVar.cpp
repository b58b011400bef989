/*
 * Compares, shows, saves and loads the value of a property by its type, and matches the properties
 * of a record with the catalogue's by ID. GetSaveData and LoadData are a pair, but the ID in front
 * and the splitting into pieces are up to the caller. TakeDefinitions completes a record's
 * properties in place, whereas Rebuild makes a new list from the catalogue and carries the old
 * values over.
 */
#include "inventory/InvVar.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "scripting/AdvGame.h"
#include "speech/RuntimeLanguages.h"
#include <algorithm>

REGISTER_TYPE(Vel::InvVar)

namespace Vel
{

InvVar::InvVar(const InvVar& source)
    : GVar(source), limitToCategories(source.limitToCategories), categoryIDs(source.categoryIDs)
{
}

InvVar::InvVar(int id, VariableType type)
{
    this->id = id;
    this->type = type;
}

// Only the two numbers are ever added, so 2 and 3 give 5; the rest is replaced even when addValues
// is set. The ID, type and label stay as they are.
void InvVar::TransferValues(const InvVar& other, bool addValues)
{
    val = addValues ? val + other.val : other.val;
    floatVal = addValues ? floatVal + other.floatVal : other.floatVal;
    textVal = other.textVal;
    textValLineID = other.textValLineID;
    vector3Val = other.vector3Val;
    popUpsLineID = other.popUpsLineID;
    popUpID = other.popUpID;
    sceneObjectVal = other.sceneObjectVal;
    objectVal = other.objectVal;
}

bool InvVar::HasSameValue(const InvVar& other) const
{
    // The switch compares just the member that this type uses, so the types must agree first.
    if (type != other.type) return false;
    switch (type)
    {
    case VariableType::Boolean: return BooleanValue() == other.BooleanValue();
    case VariableType::String: return textVal == other.textVal;
    case VariableType::Float: return floatVal == other.floatVal;
    case VariableType::Vector3: return vector3Val == other.vector3Val;
    case VariableType::SceneObject: return sceneObjectVal == other.sceneObjectVal;
    case VariableType::EngineObject: return objectVal == other.objectVal;
    case VariableType::Integer:
    case VariableType::PopUp: return val == other.val;
    }
    return false;
}

std::string InvVar::GetDisplayValue(int language, int itemCount) const
{
    switch (type)
    {
    // A value of 5 in a stack of 3 is shown as 15.
    case VariableType::Integer: return std::to_string(val * itemCount);
    case VariableType::Float: return ShowFloat(floatVal * static_cast<float>(itemCount));
    case VariableType::String:
        return RuntimeLanguages::Translate(textVal, textValLineID, language, Vel_TextType::InventoryProperty);
    default: return GetValue(language);
    }
}

// --- Saving. A text may hold what separates the pieces ("_") and the properties ("#"). ---

std::string InvVar::GetSaveData() const
{
    switch (type)
    {
    case VariableType::String:
        // The line ID goes last, so that LoadData can find it however many "_" the text holds. A
        // "#" in the text is masked, as it would end the property.
        return engine::ReplaceAll(AdvGame::PrepareStringForSaving(textVal), "#", "*HASH*") + "_" +
               std::to_string(textValLineID);
    case VariableType::Float: return engine::ToText(floatVal);
    case VariableType::Vector3: return AdvGame::VectorToText(vector3Val);
    default: return std::to_string(val);
    }
}

void InvVar::LoadData(const std::vector<std::string>& pieces)
{
    // The first piece is the ID, so a value needs a second one.
    if (pieces.size() < 2) return;

    switch (type)
    {
    case VariableType::Float:
        if (const auto value = engine::ParseFloat(pieces[1])) floatVal = *value;
        return;

    case VariableType::Vector3:
    {
        const std::vector<std::string> parts = engine::Split(pieces[1], ",");
        // All three parts must be numbers before anything is stored: "1,2" or "1,x,3" leaves the
        // old vector whole.
        const bool isWhole = parts.size() == 3 && std::ranges::all_of(parts, [](const std::string& part)
                                                                      { return engine::ParseFloat(part).has_value(); });
        if (isWhole) vector3Val = AdvGame::ParseVector(pieces[1]);
        return;
    }
    case VariableType::String:
    {
        const auto lineID = engine::ParseInt(pieces.back());
        // A text needs at least three pieces: the ID, the text and the line ID.
        if (pieces.size() < 3 || !lineID) return;

        // Puts back the "_" at which the text was split: the pieces 7, a, b and 12 give the text
        // "a_b" with the line ID 12.
        const std::string text = engine::Join({pieces.begin() + 1, pieces.end() - 1}, "_");
        // Undoes the steps of GetSaveData in reverse order: first the "#", then the rest.
        SetStringValue(AdvGame::PrepareStringForLoading(engine::ReplaceAll(text, "*HASH*", "#")), *lineID);
        return;
    }
    default:
        if (const auto value = engine::ParseInt(pieces[1])) val = *value;
    }
}

// --- Translations ---

std::string InvVar::GetTranslatableString(int /*index*/) const
{
    // This is about the pop-up texts only. For an item's property, textVal is translated through
    // InvItem, with textValLineID.
    return GetPopUpsString();
}

int InvVar::GetTranslationID(int /*index*/) const
{
    return popUpsLineID;
}

Vel_TextType InvVar::GetTranslationType(int /*index*/) const
{
    return Vel_TextType::InventoryProperty;
}

// --- The properties of a record ---

InvVar* InvVar::Find(const InvVars& properties, int id)
{
    if (id < 0) return nullptr;

    // Empty entries are skipped, and of several with the same ID the first wins.
    const auto found = std::ranges::find_if(properties, [=](const auto& one) { return one && one->id == id; });
    return found == properties.end() ? nullptr : found->get();
}

InvVar* InvVar::Find(const InvVars& properties, const std::string& label)
{
    if (label.empty()) return nullptr;

    const auto found = std::ranges::find_if(properties, [&](const auto& one) { return one && one->label == label; });
    return found == properties.end() ? nullptr : found->get();
}

void InvVar::TakeDefinitions(const InvVars& properties, const InvVars& definitions)
{
    for (const auto& property : properties)
    {
        const InvVar* definition = property ? Find(definitions, property->id) : nullptr;
        if (!definition) continue;

        // The type is taken over in any case, since it decides which member holds the value. The
        // label is only filled in when empty.
        property->type = definition->type;
        if (property->label.empty()) property->label = definition->label;
        // A record with pop-ups of its own, as a list or by popUpID, keeps them; otherwise all
        // three members come from the catalogue together.
        if (!property->popUps.empty() || property->popUpID > 0) continue;
        property->popUps = definition->popUps;
        property->popUpsLineID = definition->popUpsLineID;
        property->popUpID = definition->popUpID;
    }
}

InvVars InvVar::Copy(const InvVars& properties)
{
    InvVars copies;
    for (const auto& property : properties)
    {
        // Each copy is a new object, so changing its value leaves the original alone. Empty
        // entries are dropped, which may shift the indexes of those behind them.
        if (property) copies.push_back(std::make_shared<InvVar>(*property));
    }
    return copies;
}

InvVars InvVar::Rebuild(const InvVars& properties, int categoryID)
{
    InvVars rebuilt;
    const InventoryManager* manager = KickStarter::inventoryManager();

    for (const auto& definition : manager->invVars)
    {
        const bool isMeant = definition && definition->limitToCategories &&
                             std::ranges::find(definition->categoryIDs, categoryID) != definition->categoryIDs.end();
        if (!isMeant) continue;

        // Starting from a copy of the definition, a property that the record didn't have yet gets
        // the catalogue's value. Old properties that aren't meant for this category are left out.
        const auto& property = rebuilt.emplace_back(std::make_shared<InvVar>(*definition));
        if (const InvVar* old = Find(properties, definition->id)) property->TransferValues(*old, false);
        // TransferValues has just brought the old popUpID along, so the catalogue's is put back.
        property->popUpID = definition->popUpID;
    }
    return rebuilt;
}

} // namespace Vel
