#pragma once
#include "engine/math/Color.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include "scripting/ActionCategory.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class Action;
class ActionType;

enum class DisplayActionsInEditor
{
    ArrangedHorizontally,
    ArrangedVertically
};
ENUM_NAMES(DisplayActionsInEditor, ArrangedHorizontally, ArrangedVertically)

enum class ActionListEditorScrollWheel
{
    PansWindow,
    ZoomsWindow
};
ENUM_NAMES(ActionListEditorScrollWheel, PansWindow, ZoomsWindow)

/// The catalogue of script steps that designers choose from.
class ActionsManager : public engine::Asset
{
    REFLECT(ActionsManager, engine::Asset, displayActionsInInspector, displayActionsInEditor,
            allowMultipleActionListWindows, actionListEditorScrollWheel, invertPanning, focusOnPastedActions, panSpeed,
            autoPanNearWindowEdge, defaultClass, defaultClassName, AllActions)

public:
    // How scripts are edited
    bool displayActionsInInspector = false;
    DisplayActionsInEditor displayActionsInEditor = DisplayActionsInEditor::ArrangedVertically;
    bool allowMultipleActionListWindows = false;
    ActionListEditorScrollWheel actionListEditorScrollWheel = ActionListEditorScrollWheel::PansWindow;
    bool invertPanning = false;
    bool focusOnPastedActions = true;
    float panSpeed = 1;
    bool autoPanNearWindowEdge = true;

    int defaultClass = -1;        ///< an index, in older data; the next field replaces it
    std::string defaultClassName; ///< of the step that a new list begins with
    std::vector<std::shared_ptr<ActionType>> AllActions;

    void OnLoaded() override { std::erase(AllActions, nullptr); } // entries that could not be read

    /// Empty, after a warning, when there is none.
    static std::string GetDefaultAction();
    std::string _GetDefaultAction();
    void Upgrade();

    /// As messages name the step: "Camera: Fade".
    std::string GetActionTypeLabel(const Action* action) const;
    static std::string GetOwnLabel(const Action& action);

    // --- The catalogue; without an entry for a step, the index is that of the default class ---

    int GetActionTypeIndex(const Action* action) const;
    ActionType* GetActionType(const Action* action) const;
    /// What the GUI pass draws next takes the colour too.
    engine::Color GetActionTypeColor(const Action* action) const;
    int GetActionSubCategory(const Action* action) const;

    std::string GetActionName(int index) const;
    ActionCategory GetActionCategory(int index) const;
    bool IsActionTypeEnabled(int index) const;
    int GetActionsSize() const { return static_cast<int>(AllActions.size()); }
    bool DoesActionExist(const std::string& className) const;

    std::vector<std::string> GetActionTitles() const;
    std::vector<ActionType*> GetActionTypesInCategory(ActionCategory category) const;
    std::vector<std::string> GetActionSubCategories(ActionCategory category) const;
    int GetEnabledActionTypeIndex(ActionCategory category, int subCategoryIndex) const;

private:
    /// -1 when the class is not in the catalogue.
    int Find(const Action& action) const;
};

} // namespace Vel
