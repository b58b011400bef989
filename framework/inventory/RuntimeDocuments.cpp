/*
 * Keeps the collected documents and the open one, and turns both into the player's record and
 * back. Each document is wrapped in an instance that carries its last page and whether it was
 * read. A collected document that is opened shares its instance with the list, and any other gets
 * one of its own. Adding and removing reset the inventory boxes before the event is raised,
 * whereas starting the engine and loading a record rebuild the list without either.
 */
#include "inventory/RuntimeDocuments.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "inventory/Document.h"
#include "inventory/DocumentInstance.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include <algorithm>

REGISTER_TYPE(Vel::RuntimeDocuments)

namespace Vel
{

// Negative IDs mean no document, like the -1 that is saved when none is open.
static Document* FindDocument(int documentID)
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    return documentID >= 0 ? manager->GetDocument(documentID) : nullptr;
}

// From then on, each scene that initialises drops the open document without an event, while the
// collection stays.
void RuntimeDocuments::OnEnabled()
{
    Listen(EventManager::OnInitialiseScene, &RuntimeDocuments::OnInitialiseScene);
}

void RuntimeDocuments::OnInitPersistentEngine()
{
    activeDocumentInstance = nullptr;
    collectedDocuments.clear();

    for (const auto& document : KickStarter::inventoryManager()->documents)
    {
        if (document && document->carryOnStart)
            collectedDocuments.push_back(std::make_shared<DocumentInstance>(document.get()));
    }

    // Whoever becomes the player takes over what his record holds.
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->PlayersHaveOwnItems()) return;
    // Only the default player's record receives the starting documents here.
    if (PlayerData* first = KickStarter::saveSystem()->GetPlayerData(settings->GetDefaultPlayerID()))
        SavePlayerDocuments(*first);
}

// --- The open document ---

Document* RuntimeDocuments::ActiveDocument() const
{
    return activeDocumentInstance ? activeDocumentInstance->Document.Get() : nullptr;
}

// The old document is closed first, so listeners hear of its closing before the new one opens.
// Opening the document that is already open does nothing.
void RuntimeDocuments::OpenDocument(Document* document)
{
    if (!document || document == ActiveDocument()) return;

    CloseDocument();
    // With the collected instance, the read mark and the page stay in the collection. A document
    // that isn't collected gets a temporary instance, so its read mark isn't kept there.
    auto instance = GetCollectedDocumentInstance(document);
    if (!instance) instance = std::make_shared<DocumentInstance>(document);
    // Set before the event, so that listeners asking for the active document get the new one.
    activeDocumentInstance = instance;
    instance->hasBeenViewed = true;
    EventManager::Call_OnHandleDocument(instance.get(), true);
}

void RuntimeDocuments::OpenDocument(int documentID)
{
    OpenDocument(FindDocument(documentID));
}

void RuntimeDocuments::CloseDocument()
{
    // This copy keeps the instance alive through the event, even if a listener closes it or opens
    // another.
    const auto closed = activeDocumentInstance;
    if (!closed) return;

    EventManager::Call_OnHandleDocument(closed.get(), false);
    // During the event the document still counts as open. If a listener has put another one in its
    // place, that one is left alone.
    if (activeDocumentInstance == closed) activeDocumentInstance = nullptr;
}

// --- The collection ---

void RuntimeDocuments::AddToCollection(Document* document, bool addToFront)
{
    // A document is collected once at most. Adding it again changes neither its place nor how far
    // it was read, and raises no event.
    if (!document || GetCollectedDocumentInstance(document)) return;

    const auto instance = std::make_shared<DocumentInstance>(document);
    collectedDocuments.insert(addToFront ? collectedDocuments.begin() : collectedDocuments.end(), instance);
    PlayerMenus::ResetInventoryBoxes();
    EventManager::Call_OnAddRemoveDocument(instance.get(), true);
}

void RuntimeDocuments::AddToCollection(int documentID)
{
    AddToCollection(FindDocument(documentID));
}

void RuntimeDocuments::RemoveFromCollection(const Document* document)
{
    if (document) RemoveFromCollection(document->ID);
}

void RuntimeDocuments::RemoveFromCollection(int documentID)
{
    // Holding the instance here keeps it valid for the event after it has left the list. If it is
    // the open document, it also stays open.
    const auto instance = GetCollectedDocumentInstance(documentID);
    if (!instance) return;

    std::erase(collectedDocuments, instance);
    PlayerMenus::ResetInventoryBoxes();
    EventManager::Call_OnAddRemoveDocument(instance.get(), false);
}

void RuntimeDocuments::ClearCollection()
{
    // The open document has its own reference and isn't closed by this.
    collectedDocuments.clear();
    PlayerMenus::ResetInventoryBoxes();
}

// Documents are matched by ID, not by pointer.
std::shared_ptr<DocumentInstance> RuntimeDocuments::GetCollectedDocumentInstance(const Document* document) const
{
    return document ? GetCollectedDocumentInstance(document->ID) : nullptr;
}

std::shared_ptr<DocumentInstance> RuntimeDocuments::GetCollectedDocumentInstance(int documentID) const
{
    for (const auto& instance : collectedDocuments)
    {
        if (instance->Document && instance->Document->ID == documentID) return instance;
    }
    return nullptr;
}

std::vector<int>
RuntimeDocuments::GetCollectedDocumentIDs(const std::optional<std::vector<int>>& limitToCategoryIDs) const
{
    std::vector<int> ids;
    for (const auto& instance : collectedDocuments)
    {
        // Without a list every category counts, but an empty list lets nothing through.
        const bool isListed = !limitToCategoryIDs || std::ranges::find(*limitToCategoryIDs, instance->CategoryID()) !=
                                                         limitToCategoryIDs->end();
        if (instance->Document && isListed) ids.push_back(instance->DocumentID());
    }
    return ids;
}

// --- How far the player has read ---

bool RuntimeDocuments::HasBeenRead(const Document* document) const
{
    return document && HasBeenRead(document->ID);
}

// Asks only the collection, so a document that was read without being collected counts as unread.
bool RuntimeDocuments::HasBeenRead(int documentID) const
{
    const auto instance = GetCollectedDocumentInstance(documentID);
    return instance && instance->hasBeenViewed;
}

// Page 1 is also the answer for an invalid instance and for a document that doesn't remember its
// page.
int RuntimeDocuments::GetLastOpenPage(const DocumentInstance* documentInstance)
{
    const bool isRemembered =
        DocumentInstance::IsValid(documentInstance) && documentInstance->Document->rememberLastOpenPage;
    return isRemembered ? documentInstance->lastOpenPage : 1;
}

void RuntimeDocuments::SetLastOpenPage(DocumentInstance* documentInstance, int page)
{
    if (DocumentInstance::IsValid(documentInstance) && documentInstance->Document->rememberLastOpenPage)
        documentInstance->lastOpenPage = page;
}

// --- Saving: "ID:page:read", joined by "|" ---

void RuntimeDocuments::SavePlayerDocuments(PlayerData& playerData) const
{
    std::vector<std::string> records;
    for (const auto& instance : collectedDocuments)
    {
        // Document 4, left on page 3 and read, becomes "4:3:1". With an unread document 9 on page
        // 1 after it, the whole text is "4:3:1|9:1:0".
        records.push_back(std::to_string(instance->DocumentID()) + ":" + std::to_string(instance->lastOpenPage) + ":" +
                          (instance->hasBeenViewed ? "1" : "0"));
    }
    playerData.activeDocumentID = activeDocumentInstance ? activeDocumentInstance->DocumentID() : -1;
    playerData.collectedDocumentData = engine::Join(records, "|");
    // The pages already stand in the records above.
    playerData.lastOpenDocumentPagesData.clear();
}

void RuntimeDocuments::AssignPlayerDocuments(const PlayerData& playerData)
{
    const int openID = playerData.activeDocumentID;
    activeDocumentInstance = nullptr; // that of the player before
    collectedDocuments.clear();
    for (const std::string& record : engine::Split(playerData.collectedDocumentData, "|"))
    {
        std::vector<std::string> fields = engine::Split(record, ":");
        // A short record is padded so that the page and the read mark can be looked up.
        fields.resize(3);
        // An ID that can't be read becomes -1, and the record is skipped, as is one whose document
        // no longer exists.
        Document* document = FindDocument(engine::ParseInt(fields[0]).value_or(-1));
        if (!document) continue;

        const auto& instance = collectedDocuments.emplace_back(std::make_shared<DocumentInstance>(document));
        // A saved page is taken over only if the document remembers its page; otherwise the new
        // instance keeps its initial one.
        SetLastOpenPage(instance.get(), engine::ParseInt(fields[1]).value_or(instance->lastOpenPage));
        instance->hasBeenViewed = engine::ParseInt(fields[2]) == 1;
    }
    // Must come after the list is rebuilt, so that the open document is found there and shares its
    // instance. This raises the opening event and marks the document as read.
    OpenDocument(openID);
}

} // namespace Vel
