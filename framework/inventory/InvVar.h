#pragma once
#include "scripting/GVar.h"

namespace Vel
{

class InvVar;
using InvVars = std::vector<std::shared_ptr<InvVar>>;

/// A property of an item, a document, an objective or a scene. The catalogue says which there are; each record has
/// values of its own.
class InvVar : public GVar
{
    REFLECT(InvVar, GVar, limitToCategories, categoryIDs)

public:
    bool limitToCategories = false; ///< only records of these categories have the property
    std::vector<int> categoryIDs;

    InvVar() = default;
    explicit InvVar(const InvVar& source);
    /// Without a value.
    InvVar(int id, VariableType type);

    /// Numbers may be added to what there is.
    void TransferValues(const InvVar& other, bool addValues);
    bool HasSameValue(const InvVar& other) const;
    /// As the player reads it; numbers are for all items of a stack.
    std::string GetDisplayValue(int language, int itemCount = 1) const;

    /// The value as text, without the ID.
    std::string GetSaveData() const;
    /// The pieces between "_", the ID first. What can't be read leaves the value as it is.
    void LoadData(const std::vector<std::string>& pieces);

    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;
    Vel_TextType GetTranslationType(int index) const override;

    // --- The properties of a record ---

    /// None for a negative ID or an empty label, too.
    static InvVar* Find(const InvVars& properties, int id);
    static InvVar* Find(const InvVars& properties, const std::string& label);
    /// What the catalogue says of them, their type above all, needn't be repeated in a record's own data.
    static void TakeDefinitions(const InvVars& properties, const InvVars& definitions);
    static InvVars Copy(const InvVars& properties);
    /// Those of the catalogue that are for this category, with the values that they have already.
    static InvVars Rebuild(const InvVars& properties, int categoryID);
};

} // namespace Vel
