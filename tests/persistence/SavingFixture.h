#pragma once
#include "events/EventManager.h"
#include "persistence/FileAccessState.h"
#include "persistence/Options.h"
#include "persistence/Remember.h"
#include "persistence/RememberData.h"
#include "persistence/SaveSystem.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"
#include "scripting/VariablesManager.h"
#include "tests/support/FrameworkTest.h"

/// Remembers a number. It can take its time to do so.
class NumberRecorder : public Vel::Remember
{
    REFLECT(NumberRecorder, Vel::Remember, number, framesToRestore)

public:
    int number = 0;
    int framesToRestore = 0;

    std::string SaveData() override;
    engine::Routine LoadDataCo(std::string data) override;
};

/// A game with a number that its scenes remember, and one that the whole game does. Its files are those of one player,
/// however often the program starts.
class SavingFixture : public FrameworkTest
{
protected:
    using SaveSystem = Vel::SaveSystem;

    std::vector<std::string> events; ///< what the save system has announced, with the slot

    SavingFixture();
    ~SavingFixture() override;

    /// The same game and the same player, but nothing of what was in memory.
    void StartAnew();

    /// Until the game goes on there.
    void Load(int saveID)
    {
        EXPECT_TRUE(SaveSystem::LoadGame(saveID));
        Run(0.1);
    }

    static SaveSystem& Saves() { return *Vel::KickStarter::saveSystem(); }
    static int GameNumber() { return Vel::GlobalVariables::GetIntegerValue(1); }
    static void SetGameNumber(int number) { Vel::GlobalVariables::SetIntegerValue(1, number); }
    static NumberRecorder& SceneNumber() { return *engine::scenes.FindFirst<NumberRecorder>(); }

    std::vector<std::string> TakeEvents() { return std::exchange(events, {}); }
    std::filesystem::path SlotFile(int saveID) const
    {
        return folder.path / "data" / ("Game_" + std::to_string(saveID) + ".save");
    }

private:
    class Listener;
    std::unique_ptr<Listener> listener;
};
