/*
 * Puts the running game at a given point of its story, lets the player act on one thing after
 * another, and fails when nothing noticeable follows within eight seconds. ForSomeOf picks the
 * moments and calls the test's act for hotspots that are on; the act hands its deed to
 * ExpectAnAnswer, which compares Look before and after. That then clears up with Finish, and calls
 * Enter again when the deed has led away from the moment, so that the next thing is tried from the
 * same start.
 */
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/StateHandler.h"
#include "scripting/GlobalVariables.h"
#include "speech/Dialog.h"
#include "tests/sample/SampleGame.h"
#include "tests/support/Rounds.h"

using namespace Vel;

/// Whatever the player tries, and however far the story is, something comes of it.
class SampleAnswersTest : public SampleGame
{
protected:
    /// Where the player can be, and what Wick carries in his hand there.
    struct Moment
    {
        int story;
        std::string scene;
        // Zero stands for empty hands: Enter then adds nothing to the inventory.
        int item = 0;
    };

    // The story is set and the item given before the scene changes, so the scene begins with both
    // in place. Start builds a new application, so pointers to hotspots from before this call must
    // not be used after it.
    void Enter(const Moment& moment)
    {
        Start();
        Run(0.1);
        GlobalVariables::SetPopupValue(1, moment.story);
        if (moment.item) KickStarter::runtimeInventory()->Add(moment.item);
        KickStarter::sceneChanger()->ChangeScene(moment.scene, false);
        Run(0.3);
        Finish();
    }

    // While Wick is still on his way to a hotspot the deed is not over, even if the game state is
    // already normal.
    static bool IsFree()
    {
        return KickStarter::stateHandler()->gameState() == GameState::Normal &&
               !KickStarter::playerInteraction()->GetHotspotMovingTo();
    }

    // Skips speech until the player is free and no caption is left. It gives up after 60 tries of
    // 0.1 seconds without a failure, so callers that need a free player ask IsFree themselves.
    void Finish()
    {
        for (int tries = 0; tries < 60; ++tries)
        {
            KickStarter::dialog()->KillDialog(true, true);
            Run(0.1);
            if (IsFree() && GetText("Caption").empty()) return;
        }
    }

    /// What a player would notice.
    std::string Look() const
    {
        // On the shore, with three things noted and one hotspot that is on and has one enabled
        // button, this gives "shore310": a hotspot's 1 means on, a button's 1 means disabled.
        std::string look = SceneChanger::CurrentSceneName() + std::to_string(seen.size());
        for (const Hotspot* hotspot : engine::scenes.FindAll<Hotspot>())
        {
            look += hotspot->IsOn() ? '1' : '0';
            for (const auto& button : hotspot->useButtons)
                look += button->isDisabled ? '1' : '0';
        }
        return look;
    }

    template <class Act>
    void ExpectAnAnswer(const Moment& moment, const std::string& trial, Act act)
    {
        const std::string before = Look();
        act();
        for (int steps = 0; steps < 80 && Look() == before; ++steps)
            Run(0.1);
        EXPECT_NE(Look(), before) << trial << " in " << moment.scene << " at " << moment.story;
        Finish();
        // Words alone are no reason to start again; another scene, another stage or a player who
        // is still busy is.
        const bool isStillThere = IsFree() && SceneChanger::CurrentSceneName() == moment.scene &&
                                  GlobalVariables::GetIntegerValue(1) == moment.story;
        if (!isStillThere) Enter(moment);
    }

    static Hotspot& Find(const std::string& name) { return *engine::scenes.FindObject(name)->GetComponent<Hotspot>(); }

    /// Acts on each thing that is there at these moments: at two, and at all when ROUNDS is set high.
    template <class Act>
    void ForSomeOf(const std::vector<Moment>& moments, Act act)
    {
        engine::Random dice;
        // The modulo below wraps the index: from 8 in a list of nine, two rounds take moments 8
        // and 0.
        const std::size_t first = static_cast<std::size_t>(dice.Range(0, static_cast<int>(moments.size())));
        // The cap keeps a high ROUNDS from taking a moment twice.
        const std::size_t count = std::min(moments.size(), static_cast<std::size_t>(Rounds(2)));
        for (std::size_t index = 0; index < count; ++index)
        {
            const Moment& moment = moments[(first + index) % moments.size()];
            Enter(moment);
            // Names outlast an Enter within act, pointers would not. Each is looked up again at
            // its turn, since an earlier deed may have switched the thing off.
            std::vector<std::string> names;
            for (const Hotspot* hotspot : engine::scenes.FindAll<Hotspot>())
                names.push_back(hotspot->Owner().name);
            for (const std::string& name : names)
            {
                if (Find(name).IsOn()) act(moment, name);
            }
        }
    }
};

TEST_F(SampleAnswersTest, EveryThingAnswersToEveryItem)
{
    const std::vector<Moment> moments = {{2, "shore", 1},     {5, "room", 2}, {5, "shore", 2},
                                         {6, "lamp-room", 3}, {6, "room", 3}, {6, "shore", 3},
                                         {9, "lamp-room", 4}, {9, "room", 4}, {9, "shore", 4}};
    ForSomeOf(moments,
              [&](const Moment& moment, const std::string& name)
              {
                  // Asked for at each thing, as the inventory may be a new one since the last.
                  const auto item = KickStarter::runtimeInventory()->GetInstance(moment.item);
                  ExpectAnAnswer(moment, "item " + std::to_string(moment.item) + " on " + name,
                                 [&]
                                 { KickStarter::playerInteraction()->UseInventoryOnHotspot(&Find(name), item, true); });
              });
}

TEST_F(SampleAnswersTest, EveryThingAnswersToEveryVerb)
{
    // The shore is there at 11 stages, the room at 8 and the lamp-room at 5, which makes 24
    // moments.
    std::vector<Moment> moments;
    for (int story = 0; story <= 10; ++story)
    {
        moments.push_back({story, "shore"});
        if (story >= 3) moments.push_back({story, "room"});
        if (story >= 6) moments.push_back({story, "lamp-room"});
    }
    ForSomeOf(moments,
              [&](const Moment& moment, const std::string& name)
              {
                  for (std::size_t verb = 0; verb < Find(name).useButtons.size(); ++verb)
                  {
                      // The verb before may have led to a new Enter, so the hotspot and its button
                      // are found afresh for each index.
                      Hotspot& hotspot = Find(name);
                      Button* button = hotspot.useButtons[verb].get();
                      if (!hotspot.IsOn() || button->isDisabled) continue;
                      ExpectAnAnswer(moment, "verb " + std::to_string(button->iconID) + " of " + name,
                                     [&] { KickStarter::playerInteraction()->UseHotspot(&hotspot, button); });
                  }
              });
}
