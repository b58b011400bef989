/*
 * Runs configured events around saving, loading and switching profiles. The base class holds the
 * chosen moment and two handlers, one for events that carry a save ID and one for those that carry
 * a SaveFile, so that Run gets an ID either way. The derived classes connect each moment to the
 * handler that fits its event's signature.
 */
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventManager.h"
#include "persistence/FileAccessState.h"
#include "persistence/SaveFile.h"

namespace Vel
{

/// A saved game that is written or read: before, after, or when that fails.
class EventSaveFile : public EventBase
{
    REFLECT(EventSaveFile, EventBase, fileAccessState)

protected:
    FileAccessState fileAccessState = FileAccessState::Before;

    // Index of the chosen moment: the Variants of both derived classes list before, after and fail
    // in this order, and the numbers given to Hear count the same way.
    int Choice() const override { return static_cast<int>(fileAccessState); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::Integer, "Save ID"}};
    }

    void React(int saveID) { Run({saveID}); }
    // Reads the ID from the file, so an event connected to this handler has to supply a SaveFile
    // that is not null.
    void ReactToFile(SaveFile* saveFile) { Run({saveFile->saveID}); }
};

class EventSaveLoad : public EventSaveFile
{
    REFLECT(EventSaveLoad, EventSaveFile)

    std::vector<Variant> Variants() const override
    {
        return {{"Save/Load/Before", "OnBeforeLoading"},
                {"Save/Load/After", "OnFinishLoading"},
                {"Save/Load/Fail", "OnFailLoading"}};
    }

    std::string ConditionHelp() const override
    {
        switch (fileAccessState)
        {
        case FileAccessState::Before: return "Before a save-game file is loaded.";
        case FileAccessState::After: return "After a save-game file is loaded.";
        case FileAccessState::Fail: return "After a save-game file fails to load.";
        }
        // Reached only with a value outside the enumerators, which then gets an empty help text.
        return {};
    }

    void Listen(bool on) override
    {
        // Before loading the event carries the SaveFile, so it needs the handler that takes the ID
        // out of it.
        Hear<&Self::ReactToFile, 0>(on, EventManager::OnBeforeLoading);
        // Counting starts at 1 here: OnFinishLoading belongs to choice 1, After, and OnFailLoading
        // to choice 2, Fail. Both carry the bare ID.
        Hear<&Self::React, 1>(on, EventManager::OnFinishLoading, EventManager::OnFailLoading);
    }
};

class EventSaveSave : public EventSaveFile
{
    REFLECT(EventSaveSave, EventSaveFile)

    std::vector<Variant> Variants() const override
    {
        return {{"Save/Save/Before", "OnBeforeSaving"},
                {"Save/Save/After", "OnFinishSaving"},
                {"Save/Save/Fail", "OnFailSaving"}};
    }

    std::string ConditionHelp() const override
    {
        switch (fileAccessState)
        {
        case FileAccessState::Before: return "Before a save-game file is saved.";
        case FileAccessState::After: return "After a save-game file is saved.";
        case FileAccessState::Fail: return "After a save-game file fails to save.";
        }
        return {};
    }

    void Listen(bool on) override
    {
        // Saving is the reverse of loading: here the events before and on failure carry an ID, and
        // the one afterwards carries the SaveFile.
        Hear<&Self::React, 0>(on, EventManager::OnBeforeSaving);
        // Choice 1 stands between two events of another signature, which is why saving takes three
        // calls where loading manages with two.
        Hear<&Self::ReactToFile, 1>(on, EventManager::OnFinishSaving);
        Hear<&Self::React, 2>(on, EventManager::OnFailSaving);
    }
};

class EventSaveProfile : public EventBase
{
    REFLECT(EventSaveProfile, EventBase)

    std::vector<Variant> Variants() const override { return {{"Save/Switch profile", "OnSwitchProfile"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::Integer, "Profile ID"}};
    }

    std::string ConditionHelp() const override { return "Whenever the active profile is set."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnSwitchProfile); }
    // The ID is passed on without a filter, so switching to any profile runs the event.
    void React(int profileID) { Run({profileID}); }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventSaveFile)
REGISTER_TYPE(Vel::EventSaveLoad)
REGISTER_TYPE(Vel::EventSaveSave)
REGISTER_TYPE(Vel::EventSaveProfile)
