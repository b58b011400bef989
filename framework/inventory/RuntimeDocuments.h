#pragma once
#include "engine/scene/Component.h"
#include <memory>
#include <optional>
#include <vector>

namespace Vel
{

class Document;
class DocumentInstance;
struct PlayerData;

/// The documents that the player has collected, and the one that is open.
class RuntimeDocuments : public engine::Component
{
    REFLECT(RuntimeDocuments, engine::Component)

public:
    void OnInitPersistentEngine();

    DocumentInstance* ActiveDocumentInstance() const { return activeDocumentInstance.get(); }
    Document* ActiveDocument() const;
    /// It need not be in the collection.
    void OpenDocument(Document* document);
    void OpenDocument(int documentID);
    void CloseDocument();

    void AddToCollection(Document* document, bool addToFront = false);
    void AddToCollection(int documentID);
    void RemoveFromCollection(const Document* document);
    void RemoveFromCollection(int documentID);
    /// Without a word.
    void ClearCollection();

    std::shared_ptr<DocumentInstance> GetCollectedDocumentInstance(const Document* document) const;
    std::shared_ptr<DocumentInstance> GetCollectedDocumentInstance(int documentID) const;
    bool DocumentIsInCollection(int documentID) const { return GetCollectedDocumentInstance(documentID) != nullptr; }
    /// In the order in which they came; only of these categories, if they are given.
    std::vector<int> GetCollectedDocumentIDs(const std::optional<std::vector<int>>& limitToCategoryIDs = {}) const;

    bool HasBeenRead(const Document* document) const;
    bool HasBeenRead(int documentID) const;
    // The first page is 1. Only some documents remember it.
    static int GetLastOpenPage(const DocumentInstance* documentInstance);
    static void SetLastOpenPage(DocumentInstance* documentInstance, int page);

    void SavePlayerDocuments(PlayerData& playerData) const;
    void AssignPlayerDocuments(const PlayerData& playerData);

protected:
    void OnEnabled() override;

private:
    std::shared_ptr<DocumentInstance> activeDocumentInstance;
    std::vector<std::shared_ptr<DocumentInstance>> collectedDocuments;

    void OnInitialiseScene() { activeDocumentInstance = nullptr; }
};

} // namespace Vel
