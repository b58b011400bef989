/*
 * Creates, deletes, renames or switches save game profiles as one scripted step. The factory
 * functions fill in a step, AssignValues settles the profile number and the label's parameter
 * tokens, and Run does the work. Run reads the label that AssignValues left in newProfileLabel, so
 * the two must be called in that order. Run deals with creation first, then with profiles given by
 * ID, and last with the active profile or one found by its place in a list. It returns 0 on each
 * path, so the step never waits.
 */
#include "actions/save/ActionManageProfiles.h"
#include "actions/save/ListedProfile.h"
#include "actions/save/SaveSlotChoice.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(Vel::ActionManageProfiles)

namespace Vel
{

// --- Making steps ---

static std::shared_ptr<ActionManageProfiles> CreateStep(ManageProfileType type, DeleteProfileType choice,
                                                        const std::string& menuName, const std::string& elementName,
                                                        int indexOrID)
{
    const auto step = Action::CreateNew<ActionManageProfiles>();
    step->manageProfileType = type;
    step->deleteProfileType = choice;
    step->menuName = menuName;
    step->elementName = elementName;
    // One number serves two readings: Run takes it from slotVarID as a variable's ID when the
    // choice is SlotIndexFromVariable, and otherwise from profileIndex as a place or a profile ID.
    step->profileIndex = step->slotVarID = indexOrID;
    return step;
}

std::shared_ptr<ActionManageProfiles> ActionManageProfiles::CreateNew_CreateProfile(int labelGlobalStringVariableID)
{
    const auto step = Action::CreateNew<ActionManageProfiles>();
    // The type stays at its default, CreateProfile. An ID of 4 gives the label "[var:4]"; the
    // default of -1 gives "[var:-1]", which HasLabel keeps out of use because useCustomLabel is
    // then false.
    step->useCustomLabel = labelGlobalStringVariableID >= 0;
    step->customLabel = "[var:" + std::to_string(labelGlobalStringVariableID) + "]";
    return step;
}

std::shared_ptr<ActionManageProfiles> ActionManageProfiles::CreateNew_DeleteProfile(DeleteProfileType deleteProfileType,
                                                                                    const std::string& menuName,
                                                                                    const std::string& elementName,
                                                                                    int indexOrID)
{
    return CreateStep(ManageProfileType::DeleteProfile, deleteProfileType, menuName, elementName, indexOrID);
}

std::shared_ptr<ActionManageProfiles> ActionManageProfiles::CreateNew_RenameProfile(int labelGlobalStringVariableID,
                                                                                    DeleteProfileType renameProfileType,
                                                                                    const std::string& menuName,
                                                                                    const std::string& elementName,
                                                                                    int indexOrID)
{
    const auto step = CreateStep(ManageProfileType::RenameProfile, renameProfileType, menuName, elementName, indexOrID);
    // The variable goes into varID rather than customLabel; AssignValues hands both to
    // UpgradeLabel before it converts the label.
    step->varID = labelGlobalStringVariableID;
    return step;
}

std::shared_ptr<ActionManageProfiles>
ActionManageProfiles::CreateNew_SwitchActiveProfile(DeleteProfileType selectProfileType, const std::string& menuName,
                                                    const std::string& elementName, int indexOrID)
{
    return CreateStep(ManageProfileType::SwitchActiveProfile, selectProfileType, menuName, elementName, indexOrID);
}

// --- Running ---

bool ActionManageProfiles::HasLabel() const
{
    // Renaming takes a label whatever useCustomLabel says, while creating needs that flag.
    // Deleting and switching end up with an empty label.
    return manageProfileType == ManageProfileType::RenameProfile ||
           (manageProfileType == ManageProfileType::CreateProfile && useCustomLabel);
}

void ActionManageProfiles::AssignValues(const ActionParameters& parameters)
{
    // This has to come before the conversion below, which reads customLabel.
    UpgradeLabel(customLabel, varID);
    const FieldBinder bind(parameters);
    bind(profileIndex, profileIndexParameterID);
    // The parameters are at hand only here, so their tokens are replaced now and other tokens wait
    // for Run. A step without a label empties the field, so no text from an earlier run stays in
    // it.
    newProfileLabel =
        HasLabel() ? AdvGame::ConvertParameterTokens(customLabel, parameters, Options::GetLanguage()) : "";
}

float ActionManageProfiles::Run()
{
    if (!KickStarter::settingsManager()->useProfiles)
    {
        LogWarning("Save game profiles are not enabled - please set in Settings Manager to use this Action.");
        return 0;
    }
    Options& options = *KickStarter::options();
    const std::string label =
        HasLabel() && preProcessTokens ? AdvGame::ConvertTokens(newProfileLabel) : newProfileLabel;
    // Creating needs no existing profile and ends here, so the CreateProfile cases further down
    // only complete the switches.
    if (manageProfileType == ManageProfileType::CreateProfile)
    {
        options.CreateProfile(label);
        return 0;
    }

    // A negative number counts as 0, so -3 means place 0 or profile ID 0.
    int index = std::max(profileIndex, 0);
    // An ID names its profile directly, so menuName and elementName play no part here.
    if (deleteProfileType == DeleteProfileType::SetProfileID)
    {
        switch (manageProfileType)
        {
        case ManageProfileType::DeleteProfile: SaveSystem::DeleteProfileID(index); break;
        case ManageProfileType::RenameProfile: Options::RenameProfileID(label, index); break;
        case ManageProfileType::SwitchActiveProfile: Options::SwitchProfileID(index); break;
        case ManageProfileType::CreateProfile: break;
        }
        return 0;
    }

    std::optional<ListedProfile> profile;
    if (deleteProfileType == DeleteProfileType::ActiveProfile)
    {
        constexpr int activeProfile = -2;
        // The active profile is active already, so there is nothing to switch to.
        if (manageProfileType == ManageProfileType::SwitchActiveProfile) return 0;
        profile = ListedProfile{activeProfile};
    }
    else
    {
        if (deleteProfileType == DeleteProfileType::SlotIndexFromVariable)
        {
            const GVar* variable = GlobalVariables::GetVariable(slotVarID);
            if (!variable)
            {
                LogWarning("Could not " + std::string(engine::NameOf(manageProfileType)) + " - no variable found.");
                return 0;
            }
            index = variable->IntegerValue();
        }
        profile = ListedProfile::Find(index, menuName, elementName, "ProfilesLst");
        // Finding no profile at that place ends the step with nothing changed.
        if (!profile) return 0;
    }

    // The index and includeActive come from the same ListedProfile and have to be passed on as a
    // pair.
    switch (manageProfileType)
    {
    case ManageProfileType::DeleteProfile: SaveSystem::DeleteProfile(profile->index, profile->includeActive); break;
    case ManageProfileType::RenameProfile: options.RenameProfile(label, profile->index, profile->includeActive); break;
    case ManageProfileType::SwitchActiveProfile: options.SwitchProfile(profile->index, profile->includeActive); break;
    case ManageProfileType::CreateProfile: break;
    }
    return 0;
}

} // namespace Vel
