/*
 * Answers whether a document is in the player's collection, looking it up by ID on each check.
 */
#include "actions/document/ActionDocumentCheck.h"
#include "engine/reflect/Register.h"
#include "inventory/RuntimeDocuments.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionDocumentCheck)

namespace Vel
{

void ActionDocumentCheck::AssignValues(const ActionParameters& parameters)
{
    // Lets a parameter supply the ID that CheckCondition tests.
    FieldBinder(parameters).Document(documentID, parameterID);
}

bool ActionDocumentCheck::CheckCondition()
{
    return KickStarter::runtimeDocuments()->DocumentIsInCollection(documentID);
}

} // namespace Vel
