/*
 * Describes a check on a menu: is it visible, is it locked, or is a named element of it visible.
 * checkType picks the question, and elementToCheck decides the answer just for the last one.
 * AssignParentList and AssignValues prepare the private fields that CheckCondition reads.
 */
#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Tests whether a menu or a part of it shows, or whether the menu is locked.
class ActionMenuCheck : public ActionCheck
{
public:
    enum class MenuCheckType
    {
        MenuIsVisible,
        MenuIsLocked,
        ElementIsVisible
    };

private:
    REFLECT(ActionMenuCheck, ActionCheck, checkType, menuToCheck, menuToCheckParameterID, elementToCheck,
            elementToCheckParameterID)
    STEP(Menu, "Check state", "Queries the visibility of menu elements, and the enabled or locked state of menus.")

public:
    MenuCheckType checkType = MenuCheckType::MenuIsVisible;
    std::string menuToCheck; ///< both names may hold text tokens
    int menuToCheckParameterID = -1;
    std::string elementToCheck;
    int elementToCheckParameterID = -1;

    // Relies on checkType starting as MenuIsVisible, since it doesn't set it.
    static std::shared_ptr<ActionMenuCheck> CreateNew_MenuIsOn(const std::string& menuName);
    static std::shared_ptr<ActionMenuCheck> CreateNew_MenuIsLocked(const std::string& menuName);
    static std::shared_ptr<ActionMenuCheck> CreateNew_ElementIsVisible(const std::string& menuName,
                                                                       const std::string& elementName);

    void AssignParentList(ActionList* list) override;
    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    engine::Ref<LocalVariables> localVariables;
    // The names as CheckCondition looks them up, with tokens expanded; both are empty until
    // AssignValues has run.
    std::string _menuToCheck;
    std::string _elementToCheck;
};
ENUM_NAMES(ActionMenuCheck::MenuCheckType, MenuIsVisible, MenuIsLocked, ElementIsVisible)

} // namespace Vel
