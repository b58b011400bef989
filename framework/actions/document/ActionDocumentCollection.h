#pragma once
#include "scripting/Action.h"

namespace Vel
{

/// Gives a document to the player, or takes it away.
class ActionDocumentCollection : public Action
{
public:
    enum class DocumentCollectionMethod
    {
        Add,
        Remove,
        Clear
    };

private:
    REFLECT(ActionDocumentCollection, Action, documentCollectionMethod, documentID, parameterID, addToFront)
    STEP(Document, "Add or remove", "Adds or removes a document from the player's collection, or removes all of them.")

public:
    DocumentCollectionMethod documentCollectionMethod = DocumentCollectionMethod::Add;
    int documentID = 0; ///< must exist, whatever the method
    int parameterID = -1;
    bool addToFront = false;

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
};
ENUM_NAMES(ActionDocumentCollection::DocumentCollectionMethod, Add, Remove, Clear)

} // namespace Vel
