/*
 * Adds a document to the player's collection, removes one or clears the collection, within a
 * single call. AssignValues settles the ID first; Run looks it up in the inventory manager and
 * passes the document it finds to RuntimeDocuments.
 */
#include "actions/document/ActionDocumentCollection.h"
#include "engine/reflect/Register.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeDocuments.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionDocumentCollection)

namespace Vel
{

void ActionDocumentCollection::AssignValues(const ActionParameters& parameters)
{
    FieldBinder(parameters).Document(documentID, parameterID);
}

float ActionDocumentCollection::Run()
{
    RuntimeDocuments& documents = *KickStarter::runtimeDocuments();
    Document* document = KickStarter::inventoryManager()->GetDocument(documentID);
    // An ID that matches no document ends the step without touching the collection.
    if (!document) return 0;

    switch (documentCollectionMethod)
    {
    // Only this case uses addToFront.
    case DocumentCollectionMethod::Add: documents.AddToCollection(document, addToFront); break;
    case DocumentCollectionMethod::Remove: documents.RemoveFromCollection(document); break;
    case DocumentCollectionMethod::Clear: documents.ClearCollection(); break;
    }
    return 0;
}

} // namespace Vel
