/*
 * Wraps a designed document for the player, and lets the textures of single pages be replaced for
 * this instance alone. Both constructors settle the document first and then make sure that its
 * category is one for documents; without a document they only warn, and the instance stays
 * invalid.
 */
#include "inventory/DocumentInstance.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::DocumentInstance)

namespace Vel
{

DocumentInstance::DocumentInstance(Vel::Document* document) : Document(document)
{
    if (document) EnsureCategory();
    else VelDebug::LogWarning("Invalid Document");
}

DocumentInstance::DocumentInstance(int documentID)
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    Document = manager->GetDocument(documentID);
    if (Document) EnsureCategory();
    else VelDebug::LogWarning("Invalid Document with ID " + std::to_string(documentID));
}

void DocumentInstance::EnsureCategory()
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    // Written into the designed document itself, so other instances of it see the new category
    // too.
    if (!manager->IsInDocumentsCategory(Document->binID)) Document->binID = manager->GetFirstDocumentsCategoryID();
}

int DocumentInstance::DocumentID() const
{
    return Document ? Document->ID : -1;
}

int DocumentInstance::CategoryID() const
{
    return Document ? Document->binID : -1;
}

engine::Texture* DocumentInstance::GetPageTexture(int pageNumber) const
{
    // A replacement wins even when the document has no such page.
    const auto texture = textureOverrideDict.find(pageNumber);
    if (texture != textureOverrideDict.end()) return texture->second;

    const JournalPage* page = Document ? RecordAt(Document->pages, pageNumber) : nullptr;
    return page ? page->texture.Get() : nullptr;
}

void DocumentInstance::SetPageTexture(int pageNumber, engine::Texture* texture)
{
    if (texture) textureOverrideDict[pageNumber] = texture;
    else textureOverrideDict.erase(pageNumber);
}

} // namespace Vel
