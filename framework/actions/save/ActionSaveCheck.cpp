/*
 * Answers yes or no to a question about saves and profiles. The factory functions store the
 * question and its number, AssignValues may replace the number with a parameter's value, and
 * CheckCondition picks the matching query. The number in intValue changes its meaning with the
 * question: a count to compare with, a save slot or a profile. Questions about profiles that need
 * a lookup first go to the two private helpers, which answer false when the lookup finds nothing.
 */
#include "actions/save/ActionSaveCheck.h"
#include "actions/save/ListedProfile.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(Vel::ActionSaveCheck)

namespace Vel
{

// --- Making steps ---

static std::shared_ptr<ActionSaveCheck> CreateStep(SaveCheck saveCheck, int intValue = 0,
                                                   IntCondition condition = IntCondition::EqualTo)
{
    const auto step = Action::CreateNew<ActionSaveCheck>();
    step->saveCheck = saveCheck;
    step->intValue = intValue;
    step->intCondition = condition;
    return step;
}

std::shared_ptr<ActionSaveCheck> ActionSaveCheck::CreateNew_NumberOfSaveGames(int numSaves, bool includeAutosave,
                                                                              IntCondition condition)
{
    const auto step = CreateStep(SaveCheck::NumberOfSaveGames, numSaves, condition);
    step->includeAutoSaves = includeAutosave;
    return step;
}

std::shared_ptr<ActionSaveCheck> ActionSaveCheck::CreateNew_NumberOfProfiles(int numProfiles, IntCondition condition)
{
    return CreateStep(SaveCheck::NumberOfProfiles, numProfiles, condition);
}

std::shared_ptr<ActionSaveCheck> ActionSaveCheck::CreateNew_IsSlotEmpty(int saveSlotID)
{
    // checkByElementIndex stays false here, so the number is taken as a save ID and not as a place
    // in the list.
    return CreateStep(SaveCheck::IsSlotEmpty, saveSlotID);
}

std::shared_ptr<ActionSaveCheck> ActionSaveCheck::CreateNew_IsSavingPossible()
{
    return CreateStep(SaveCheck::IsSavingPossible);
}

std::shared_ptr<ActionSaveCheck> ActionSaveCheck::CreateNew_DoesProfileExist(int profileSlotID)
{
    return CreateStep(SaveCheck::DoesProfileExist, profileSlotID);
}

std::shared_ptr<ActionSaveCheck> ActionSaveCheck::DoesProfileNameExist(int globalStringVariableIDWithName)
{
    const auto step = CreateStep(SaveCheck::DoesProfileNameExist);
    // The name is read from this variable at the time of the check, so intValue plays no part.
    step->profileVarID = globalStringVariableIDWithName;
    return step;
}

// --- Running ---

void ActionSaveCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(intValue, checkParameterID);
}

bool ActionSaveCheck::CheckCondition()
{
    switch (saveCheck)
    {
    case SaveCheck::NumberOfSaveGames:
        // The count found is compared with intValue: three saves against an intValue of 2 fail
        // under EqualTo. The autosave can change the outcome through includeAutoSaves.
        return Holds(intCondition, KickStarter::saveSystem()->GetNumSaves(includeAutoSaves), intValue);
    case SaveCheck::NumberOfProfiles: return Holds(intCondition, KickStarter::options()->GetNumProfiles(), intValue);
    case SaveCheck::IsSavingPossible: return !KickStarter::playerMenus()->IsSavingLocked(this, false);
    // The same number is given both as ID and as place, and the last argument says which of them
    // counts.
    case SaveCheck::IsSlotEmpty: return !SaveSystem::DoesSaveExist(intValue, intValue, !checkByElementIndex);
    case SaveCheck::DoesProfileExist: return DoesProfileExist();
    case SaveCheck::DoesProfileNameExist: return IsProfileNameUsed();
    }
    // Reached only if saveCheck holds none of the listed values.
    return false;
}

bool ActionSaveCheck::DoesProfileExist() const
{
    // An ID is looked up as it stands, negative or not, and needs no menu.
    if (!checkByElementIndex) return Options::DoesProfileIDExist(intValue);

    // A place below 0 counts as 0. The list may be scrolled, so the place shown on the menu is
    // first turned into a real one.
    const auto profile = ListedProfile::Find(std::max(intValue, 0), menuName, elementName, "ProfilesList");
    return profile && KickStarter::options()->DoesProfileExist(profile->index, profile->includeActive);
}

bool ActionSaveCheck::IsProfileNameUsed() const
{
    const GVar* variable = GlobalVariables::GetVariable(profileVarID);
    // A missing variable gives a warning and then the same answer as a name that no profile has.
    if (variable) return KickStarter::options()->DoesProfileExist(variable->TextValue());

    LogWarning("Could not check for profile name - no variable found.");
    return false;
}

} // namespace Vel
