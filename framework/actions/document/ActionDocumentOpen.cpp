/*
 * Opens a document for the player, or hands it to a journal element of a menu. AssignValues looks
 * up the document and, with setElement, the journal; Run and Skip then work on these runtime
 * references and do not open anything if the document is null. With isRunning set, Run no longer
 * starts anything but checks whether the document is still the active one.
 */
#include "actions/document/ActionDocumentOpen.h"
#include "engine/reflect/Register.h"
#include "inventory/Document.h"
#include "inventory/DocumentInstance.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeDocuments.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "menus/elements/MenuJournal.h"
#include "menus/PlayerMenus.h"
#include "scripting/FieldBinder.h"
#include "scripting/LocalVariables.h"

REGISTER_TYPE(Vel::ActionDocumentOpen)

namespace Vel
{

void ActionDocumentOpen::AssignParentList(ActionList* list)
{
    // AssignValues expands the menu and element names with these, so the list has to be assigned
    // before the values.
    localVariables = LocalVariablesOf(list);
}

void ActionDocumentOpen::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind.Document(documentID, parameterID);
    bind(menuName, menuParameterID);
    bind(documentElementName, elementParameterID);
    runtimeDocument = KickStarter::inventoryManager()->GetDocument(documentID);
    runtimeJournal = nullptr;
    if (!setElement) return;

    runtimeJournal = engine::Cast<MenuJournal>(PlayerMenus::GetElementWithName(
        ExpandName(menuName, localVariables, parameters), ExpandName(documentElementName, localVariables, parameters)));
}

void ActionDocumentOpen::ShowInJournal() const
{
    if (!runtimeJournal)
    {
        LogWarning("Could not find Journal to assign Document");
        return;
    }
    // A document that has not been collected gets a fresh instance of its own.
    const auto collected = KickStarter::runtimeDocuments()->GetCollectedDocumentInstance(runtimeDocument);
    runtimeJournal->OverrideDocument =
        collected ? collected : std::make_shared<DocumentInstance>(runtimeDocument.Get());
}

float ActionDocumentOpen::Run()
{
    RuntimeDocuments& documents = *KickStarter::runtimeDocuments();
    if (isRunning)
    {
        // Another document opened in its place ends the wait just as closing it does.
        isRunning = runtimeDocument && documents.ActiveDocument() == runtimeDocument;
        return isRunning ? defaultPauseTime : 0;
    }
    if (!runtimeDocument) return 0;

    if (addToCollection) documents.AddToCollection(runtimeDocument);
    if (setElement)
    {
        ShowInJournal();
        return 0;
    }
    documents.OpenDocument(runtimeDocument);
    isRunning = willWait;
    return willWait ? defaultPauseTime : 0;
}

/// Without menus nobody can close it.
bool ActionDocumentOpen::CanFinish() const
{
    return KickStarter::stateHandler()->MenuSystemIsEnabled();
}

void ActionDocumentOpen::Skip()
{
    RuntimeDocuments& documents = *KickStarter::runtimeDocuments();
    if (!runtimeDocument) return;

    if (addToCollection) documents.AddToCollection(runtimeDocument);
    // A step that waits would end with its document closed, so it is not opened here at all, and
    // closed only if it is the active one. A step that does not wait leaves it open.
    if (setElement) ShowInJournal();
    else if (!willWait) documents.OpenDocument(runtimeDocument);
    else if (documents.ActiveDocument() == runtimeDocument) documents.CloseDocument();
}

} // namespace Vel
