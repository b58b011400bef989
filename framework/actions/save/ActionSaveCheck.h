#pragma once
#include "actions/Conditions.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

enum class SaveCheck
{
    NumberOfSaveGames,
    NumberOfProfiles,
    IsSavingPossible,
    IsSlotEmpty,
    DoesProfileExist,
    DoesProfileNameExist
};
ENUM_NAMES(SaveCheck, NumberOfSaveGames, NumberOfProfiles, IsSavingPossible, IsSlotEmpty, DoesProfileExist,
           DoesProfileNameExist)

/// Asks which saves and profiles there are, or whether the game can be saved now.
class ActionSaveCheck : public ActionCheck
{
    REFLECT(ActionSaveCheck, ActionCheck, saveCheck, includeAutoSaves, checkByElementIndex, intValue, checkParameterID,
            intCondition, menuName, elementName, profileVarID)
    STEP(Save, "Check", "Queries the number of save files or profiles created, or if saving is possible.")

public:
    SaveCheck saveCheck = SaveCheck::NumberOfSaveGames;
    bool includeAutoSaves = true;
    bool checkByElementIndex = false; ///< the number is a place in the list rather than an ID
    int intValue = 0;                 ///< what a count is compared with, or the slot or profile
    int checkParameterID = -1;
    IntCondition intCondition = IntCondition::EqualTo;
    std::string menuName; ///< where the list of profiles may be scrolled
    std::string elementName;
    int profileVarID = 0; ///< a global String variable with a profile's name

    static std::shared_ptr<ActionSaveCheck> CreateNew_NumberOfSaveGames(int numSaves, bool includeAutosave = true,
                                                                        IntCondition condition = IntCondition::EqualTo);
    static std::shared_ptr<ActionSaveCheck> CreateNew_NumberOfProfiles(int numProfiles,
                                                                       IntCondition condition = IntCondition::EqualTo);
    static std::shared_ptr<ActionSaveCheck> CreateNew_IsSlotEmpty(int saveSlotID);
    static std::shared_ptr<ActionSaveCheck> CreateNew_IsSavingPossible();
    static std::shared_ptr<ActionSaveCheck> CreateNew_DoesProfileExist(int profileSlotID);
    static std::shared_ptr<ActionSaveCheck> DoesProfileNameExist(int globalStringVariableIDWithName);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    bool DoesProfileExist() const;
    bool IsProfileNameUsed() const;
};

} // namespace Vel
