/*
 * Declares a check on one document, named by a fixed ID or by a parameter.
 */
#pragma once
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Tests whether the player has a document.
class ActionDocumentCheck : public ActionCheck
{
    REFLECT(ActionDocumentCheck, ActionCheck, documentID, parameterID)
    STEP(Document, "Check", "Checks to see if a particular Document is in the Player's possession.")

public:
    int documentID = 0;
    // At -1 no parameter is chosen and documentID counts.
    int parameterID = -1;

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;
};

} // namespace Vel
