#pragma once
#include "engine/core/Ref.h"
#include "inventory/InvVar.h"
#include "menus/JournalPage.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

/// Something to read, as designed.
class Document : public engine::Object, public ITranslatable
{
    REFLECT(Document, engine::Object, ID, title, titleLineID, rememberLastOpenPage, carryOnStart, texture, pages, binID,
            vars)

public:
    int ID = 0;
    std::string title;
    int titleLineID = -1;
    bool rememberLastOpenPage = false; ///< it opens where the player left it
    bool carryOnStart = false;
    engine::Ref<engine::Texture> texture; ///< in lists
    std::vector<std::shared_ptr<JournalPage>> pages;
    int binID = 0; ///< the category
    InvVars vars;

    Document() = default;
    explicit Document(int ID) : ID(ID) {}
    /// With an ID that is none of these.
    explicit Document(const std::vector<int>& usedIDs);

    const std::string& Title();
    InvVar* GetProperty(int propertyID) const { return InvVar::Find(vars, propertyID); }
    InvVar* GetProperty(const std::string& propertyName) const { return InvVar::Find(vars, propertyName); }
    void RebuildProperties();

    /// 0 for the language that it was written in.
    std::string GetTitleText(int languageNumber) const;
    /// The first page is 0.
    std::string GetPageText(int pageIndex, int languageNumber) const;

    // Translations: the title, the pages, and then the texts of the properties
    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;
    Vel_TextType GetTranslationType(int index) const;
};

} // namespace Vel
