/*
 * Sets up a game with two switchable players and short ways to lead, find and move them.
 * AllowSwitching has to come first: it fills settings->players, which Find reads by index, and
 * settles who is led. SwitchTo and ChangeScene each run 0.2 seconds, so that tests can look at the
 * outcome right after the call.
 */
#pragma once
#include "actions/player/ActionPlayerSwitch.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "kernel/SceneChanger.h"
#include "persistence/SaveSystem.h"
#include "scripting/Cutscene.h"
#include "tests/support/FrameworkTest.h"

/// A game that can switch between its players.
class SeveralPlayersTest : public FrameworkTest
{
protected:
    // Keeps alive the objects whose Player components are handed to the player templates.
    std::vector<std::unique_ptr<engine::SceneObject>> templates;

    static Vel::SaveSystem& Saves() { return *Vel::KickStarter::saveSystem(); }

    /// A template, which is in no scene.
    Vel::Player* MakeTemplate(const std::string& name)
    {
        engine::SceneObject& object = AddObject(name);
        object.AddComponent<Vel::Player>();
        // The copy is kept and the original destroyed at once, so that no extra player stays in
        // the scene.
        templates.push_back(engine::Scenes::Copy(object));
        engine::DestroyNow(&object);
        return templates.back()->GetComponent<Vel::Player>();
    }

    /// Anna is the first one; Ben begins in the scene "Second".
    void AllowSwitching()
    {
        settings->playerSwitching = Vel::PlayerSwitching::Allow;
        for (const char* name : {"Anna", "Ben"})
        {
            auto& added = settings->players.emplace_back(std::make_shared<Vel::PlayerTemplate>(MakeTemplate(name)));
            // The ID equals the index, 0 for Anna and 1 for Ben, provided that the list was empty.
            added->ID = static_cast<int>(settings->players.size()) - 1;
        }
        settings->players[0]->isDefault = true;
        settings->players[1]->SetStartingSceneName("Second");
        Saves().SetInitialPlayerID();
    }

    /// None when the player isn't in the scene.
    Vel::Player* Find(int playerID) const { return settings->players[playerID]->GetSceneInstance(); }

    void SwitchTo(int playerID)
    {
        auto& script = Add<Vel::Cutscene>();
        script.actions = {Vel::ActionPlayerSwitch::CreateNew(playerID, false, false)};
        script.Interact();
        Run(0.2);
    }

    void ChangeScene(const std::string& name)
    {
        // ASSERT leaves only this method, so the calling test goes on even if the change is
        // refused.
        ASSERT_TRUE(Vel::KickStarter::sceneChanger()->ChangeScene(name, true));
        Run(0.2);
    }
};
