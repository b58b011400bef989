#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace Vel
{

enum class ManageProfileType
{
    CreateProfile,
    DeleteProfile,
    RenameProfile,
    SwitchActiveProfile
};
ENUM_NAMES(ManageProfileType, CreateProfile, DeleteProfile, RenameProfile, SwitchActiveProfile)

/// Which profile is meant.
enum class DeleteProfileType
{
    ActiveProfile,
    SetSlotIndex, ///< by its place among the profiles, or on a menu that shows them
    SlotIndexFromVariable,
    SetProfileID
};
ENUM_NAMES(DeleteProfileType, ActiveProfile, SetSlotIndex, SlotIndexFromVariable, SetProfileID)

/// Creates, renames or deletes a profile, or makes it the active one.
class ActionManageProfiles : public Action
{
    REFLECT(ActionManageProfiles, Action, manageProfileType, deleteProfileType, profileIndex, profileIndexParameterID,
            varID, slotVarID, customLabel, useCustomLabel, preProcessTokens, menuName, elementName)
    STEP(Save, "Manage profiles", "Creates, renames and deletes save game profiles.")

public:
    ManageProfileType manageProfileType = ManageProfileType::CreateProfile;
    DeleteProfileType deleteProfileType = DeleteProfileType::ActiveProfile;
    int profileIndex = 0; ///< a place in the list, or a profile ID
    int profileIndexParameterID = -1;
    int varID = -1;               ///< of older data; see `UpgradeLabel`
    int slotVarID = 0;            ///< a global Integer variable
    std::string customLabel;      ///< the new one; may hold text tokens
    bool useCustomLabel = false;  ///< for a profile that is created
    bool preProcessTokens = true; ///< the label keeps what its tokens stand for now
    std::string menuName;         ///< where the list of profiles may be scrolled
    std::string elementName;

    static std::shared_ptr<ActionManageProfiles> CreateNew_CreateProfile(int labelGlobalStringVariableID = -1);
    static std::shared_ptr<ActionManageProfiles> CreateNew_DeleteProfile(DeleteProfileType deleteProfileType,
                                                                         const std::string& menuName,
                                                                         const std::string& elementName, int indexOrID);
    static std::shared_ptr<ActionManageProfiles> CreateNew_RenameProfile(int labelGlobalStringVariableID,
                                                                         DeleteProfileType renameProfileType,
                                                                         const std::string& menuName,
                                                                         const std::string& elementName, int indexOrID);
    static std::shared_ptr<ActionManageProfiles> CreateNew_SwitchActiveProfile(DeleteProfileType selectProfileType,
                                                                               const std::string& menuName,
                                                                               const std::string& elementName,
                                                                               int indexOrID);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    std::string newProfileLabel;

    bool HasLabel() const;
};

} // namespace Vel
