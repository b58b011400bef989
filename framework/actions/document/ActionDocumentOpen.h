#pragma once
#include "scripting/Action.h"

namespace Vel
{

class Document;
class MenuJournal;

/// Opens a document, or shows it in a menu of the designer's choice.
class ActionDocumentOpen : public Action
{
    REFLECT(ActionDocumentOpen, Action, documentID, parameterID, addToCollection, setElement, menuName, menuParameterID,
            documentElementName, elementParameterID)
    STEP(Document, "Open", "Opens a document, causing any Menu of 'Appear type: On View Document' to open.")

public:
    int documentID = 0;
    int parameterID = -1;
    bool addToCollection = false;
    bool setElement = false; ///< shows it in this journal
    std::string menuName;    ///< may hold text tokens
    int menuParameterID = -1;
    std::string documentElementName;
    int elementParameterID = -1;

    void AssignParentList(ActionList* list) override;
    void AssignValues(const ActionParameters& parameters) override;
    /// With `willWait`, until the player closes it.
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;

private:
    engine::Ref<LocalVariables> localVariables;
    engine::Ref<Document> runtimeDocument;
    engine::Ref<MenuJournal> runtimeJournal;

    void ShowInJournal() const;
};

} // namespace Vel
