/*
 * Plays random games from numbered seeds and checks that each can still come to rest. Begin sets
 * up menus and scripts, and then 40 turns fill a newly opened scene, do one random thing and let
 * some time pass. ComeToRest then closes whatever is open and waits, after which
 * DescribeWhatIsLeft must find nothing running, speaking or showing. Random draws decide both the
 * content and the moves, so adding, removing or reordering a draw changes what an old seed plays.
 */
#include "actions/actionlist/ActionRunActionList.h"
#include "actions/actionlist/ActionStopActionList.h"
#include "actions/dialogue/ActionConversation.h"
#include "actions/dialogue/ActionSpeech.h"
#include "actions/dialogue/ActionSpeechStop.h"
#include "actions/camera/ActionFade.h"
#include "actions/character/ActionCharFace.h"
#include "actions/engine/ActionPause.h"
#include "actions/input/ActionQTE.h"
#include "actions/menu/ActionMenuState.h"
#include "actions/scene/ActionScene.h"
#include "characters/NPC.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/GameState.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "persistence/ConstantID.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/ActiveList.h"
#include "scripting/AdvGame.h"
#include "scripting/Cutscene.h"
#include "scripting/DialogueOption.h"
#include "speech/Conversation.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"
#include "tests/persistence/SavingFixture.h"
#include "tests/support/Rounds.h"
#include <random>

using namespace Vel;

/// People who talk, conversations, menus and scripts that start each other, while the player does anything at any
/// moment.
class RandomTalkTest : public SavingFixture
{
protected:
    // The standard fixes this generator's sequence, so a seed is enough to get the same draws
    // again.
    std::minstd_rand random;
    std::vector<ActionListAsset*> assets; ///< which any scene may run
    // The objects in these lists may be destroyed in the middle of a game, so what PickFrom
    // returns must be checked before use.
    std::vector<engine::Ref<Cutscene>> lists;
    std::vector<engine::Ref<Conversation>> conversations;
    std::vector<engine::Ref<NPC>> people;
    engine::Ref<SceneSettings> filledScene;
    // Static because Answer, which counts it down, is a static callback and has no fixture at
    // hand.
    inline static int answersLeft = 0;
    static constexpr int firstConversation = 100; ///< its constant ID

    // Gives 0 to count - 1. The count must be at least 1, as it is a divisor.
    int Pick(int count) { return static_cast<int>(random() / 7 % static_cast<unsigned>(count)); }
    template <class T>
    T* PickFrom(const std::vector<engine::Ref<T>>& list)
    {
        // An empty list uses up no draw.
        return list.empty() ? nullptr : list[Pick(static_cast<int>(list.size()))].Get();
    }

    static PlayerMenus& Menus() { return *KickStarter::playerMenus(); }
    static GameState State() { return KickStarter::stateHandler()->gameState(); }

    void Begin(unsigned seed)
    {
        StartAnew();
        random.seed(seed);
        MakeMenus();
        assets.clear();
        // The lists and people of an earlier game must be gone before the assets are filled. With
        // both empty, their steps name no scene object: scripts run other assets, speech has no
        // speaker and a turn becomes a pause. That is what lets an asset run in any scene.
        lists.clear();
        people.clear();
        for (int index = 0; index < 4; ++index)
            assets.push_back(&engine::resources.Create<ActionListAsset>("Asset" + std::to_string(index)));
        // All four assets must exist first, since a step may point to a later one.
        for (int index = 0; index < 4; ++index)
            Fill(*assets[index], index);
        assets[3]->canRunMultipleInstances = true;
        assets[2]->actionListType = ActionListType::RunInBackground;

        KickStarter::speechManager()->scrollSubtitles = Pick(2) == 0;
        KickStarter::speechManager()->displayForever = Pick(4) == 0;
        answersLeft = 10;
        EventManager::OnStopSpeech.Add(&Answer);
    }

    /// Some have something to say whenever somebody falls silent.
    static void Answer(Char* speaker)
    {
        Dialog* dialog = KickStarter::dialog();
        // An answer ends too and calls this again. The budget of ten for each game is what breaks
        // that chain, and it counts down even when there is no dialog to answer in.
        if (answersLeft-- > 0 && dialog) dialog->StartDialog(speaker, "And another thing!", true);
    }

    void MakeMenus()
    {
        // Returns the new menu so that callers can set what only a few menus need.
        const auto add = [](const std::string& title, AppearType appearType, float fadeSpeed) -> Menu&
        {
            auto& designed = KickStarter::menuManager()->menus;
            auto& menu = engine::resources.Create<Menu>();
            // Read before the menu is added, so the IDs run from 1 in the order of the calls
            // below.
            menu.id = static_cast<int>(designed.size()) + 1;
            menu.title = title;
            menu.appearType = appearType;
            menu.transitionType = MenuTransition::Fade;
            menu.fadeSpeed = fadeSpeed;
            designed.emplace_back(&menu);
            return menu;
        };
        KickStarter::menuManager()->menus.clear();
        Menu& subtitles = add("Subtitles", AppearType::WhenSpeechPlays, 0.2f);
        subtitles.oneMenuPerSpeech = subtitles.forceSubtitles = true;
        add("Narration", AppearType::WhenSpeechPlays, 0).forceSubtitles = true;
        add("Options", AppearType::DuringConversation, 0.3f);
        add("HUD", AppearType::DuringGameplay, 0.2f);
        add("Pause", AppearType::Manual, 0.4f).pauseWhenEnabled = true;
        add("Map", AppearType::Manual, 0).pauseWhenEnabled = true;
        add("Notes", AppearType::Manual, 0.3f);
        // Comes last, as the live menus are made from the finished list of designs.
        Menus().RebuildMenus();
    }

    /// A scene that has just opened has nobody in it yet.
    void FillScene()
    {
        SceneSettings* scene = KickStarter::sceneSettings();
        // This is called on every turn but fills a scene just once. There may also be no scene
        // settings at the moment, and then a later turn does it.
        if (!scene || filledScene == scene) return;

        filledScene = scene;
        people.clear();
        lists.clear();
        conversations.clear();
        for (int index = 0; index < 2; ++index)
            people.emplace_back(&Add<NPC>("Person" + std::to_string(index)));
        for (int index = 0; index < 2; ++index)
        {
            conversations.emplace_back(&Add<Conversation>("Conversation" + std::to_string(index)));
            // The constant IDs 100 and 101 are the same in every scene, so an asset can name a
            // conversation without pointing to it.
            conversations.back()->Owner().AddComponent<ConstantID>().constantID = firstConversation + index;
        }
        for (int index = 0; index < 4; ++index)
            lists.emplace_back(&Add<Cutscene>("List" + std::to_string(index)));

        // A second loop, because a cutscene's steps may point to any that come after it.
        for (int index = 0; index < 4; ++index)
        {
            Fill(*lists[index], index);
            if (Pick(4) == 0) lists[index]->triggerTime = 0.5f;
        }
        // Options point to the last conversation, so both must exist by now.
        for (int index = 0; index < 2; ++index)
            FillConversation(*conversations[index], index);
    }

    void FillConversation(Conversation& conversation, int index)
    {
        conversation.autoPlay = Pick(3) == 0;
        conversation.isTimed = Pick(3) == 0;
        conversation.timer = 2;
        // Gives -1 to 2 while there are one to three options, so the default may also be one that
        // doesn't exist.
        conversation.defaultOption = Pick(4) - 1;
        const int count = 1 + Pick(3);
        for (int number = 0; number < count; ++number)
        {
            auto& option =
                *conversation.options.emplace_back(std::make_shared<ButtonDialog>(conversation.GetIDArray()));
            option.autoTurnOff = Pick(2) == 0;
            option.conversationAction = static_cast<ConversationAction>(Pick(3));
            option.newConversation = conversations.back();
            // One option in five stays without an answer to run.
            if (Pick(5) == 0) continue;

            auto& answer = Add<DialogueOption>("Answer" + std::to_string(index) + std::to_string(number));
            option.dialogueOption = &answer;
            // Answers of the first conversation count as level 2 and may still open the second
            // one. Those of the second count as level 3 and can open no conversation and start no
            // script.
            Fill(answer, 2 + index);
        }
    }

    /// Each starts only those that come later, so that all of them end.
    template <class List>
    void Fill(List& list, int index)
    {
        // One to five steps, never an empty script.
        const int count = 1 + Pick(5);
        for (int step = 0; step < count; ++step)
            list.actions.push_back(MakeStep(index));
        if (Pick(5) == 0) list.isSkippable = false;
    }

    // The index is the level of the script being filled and limits what its steps may start.
    // Numbers that share a case make it more likely: speech has three chances in fifteen, while a
    // change of scene comes up in one step of sixty, a quarter of the single default.
    std::shared_ptr<Action> MakeStep(int index)
    {
        const char* titles[] = {"Pause", "Map", "Notes"};
        switch (Pick(15))
        {
        case 12: return ActionFade::CreateNew(Pick(2) ? FadeType::fadeIn : FadeType::fadeOut, 0.4f);
        case 13:
        {
            if (people.empty()) return ActionPause::CreateNew(0.1f);

            const auto turn = ActionCharFace::CreateNew_BodyFace(PickFrom(people), &people.front()->Owner());
            turn->willWait = true;
            return turn;
        }
        case 14: return ActionQTE::CreateNew_SingleKeypress("Jump", 0.5f);
        case 0:
        case 1:
        case 2:
        {
            // One line in three has no speaker and is told by a narrator.
            NPC* speaker = Pick(3) ? PickFrom(people) : nullptr;
            return ActionSpeech::CreateNew(speaker, "Well, well.", -1, Pick(3) > 0);
        }
        case 3: return ActionSpeechStop::CreateNew(SpeechMenuLimit::All, SpeechMenuType::All, "", Pick(2) == 0);
        case 4:
        case 5:
        {
            if (index >= 3) return ActionPause::CreateNew(0.3f);

            // From level 0 this gives 1, 2 or 3, and from level 2 always 3. Level 3 has returned
            // above, as Pick(0) would divide by zero.
            const int next = index + 1 + Pick(3 - index);
            const auto run = lists.empty() || Pick(2) ? ActionRunActionList::CreateNew(assets[next])
                                                      : ActionRunActionList::CreateNew(lists[next].Get());
            run->willWait = Pick(2) == 0;
            return run;
        }
        case 6: return ActionPause::CreateNew(static_cast<float>(Pick(10)) / 10);
        case 7:
        case 8:
        {
            // Those that answer in the last conversation open none.
            if (index > 2) return ActionPause::CreateNew(-1);

            const auto talk = std::make_shared<ActionConversation>();
            // At level 2 only the second conversation, 101, is left. Lower levels may open either.
            talk->constantID = firstConversation + (index == 2 ? 1 : Pick(2));
            talk->willWait = Pick(2) == 0;
            talk->overrideOptions = Pick(3) == 0;
            // Three sockets cover the most options that FillConversation makes.
            talk->numSockets = 3;
            if (talk->overrideOptions) talk->SetOutputs({ActionEnd(false), ActionEnd(true), ActionEnd(false)});
            return talk;
        }
        case 9: return ActionMenuState::CreateNew_TurnOnMenu(titles[Pick(3)], false, Pick(2) == 0, Pick(2) == 0);
        case 10: return ActionMenuState::CreateNew_TurnOffMenu(titles[Pick(3)], false, Pick(2) == 0, Pick(2) == 0);
        default:
            if (Pick(4) > 0) return ActionPause::CreateNew(0.2f);
            return ActionScene::CreateNew_Switch(Pick(2) ? "Second" : "Empty", true);
        }
    }

    // Does one thing that a player or the game might do at this moment, whether or not it fits
    // what is going on.
    void Act()
    {
        PlayerInput& input = *KickStarter::playerInput();
        Menu* menu = PlayerMenus::GetMenuWithName(std::array{"Pause", "Map", "Notes"}[Pick(3)]);
        Conversation* conversation = input.activeConversation;
        // An open conversation is answered in half of the turns. The number may be that of an
        // option the conversation doesn't have.
        if (conversation && Pick(2)) return conversation->RunOption(Pick(3), false);

        switch (Pick(17))
        {
        case 0: input.SimulateInputButton("SkipSpeech"); break;
        case 1: KickStarter::actionListManager()->EndCutscene(); break;
        case 2:
            if (conversation) input.EndConversation();
            break;
        case 3:
        case 4: menu->IsOn() ? menu->TurnOff(Pick(2) == 0) : menu->TurnOn(Pick(2) == 0); break;
        case 5: Menus().CrossFade(menu); break;
        case 6: SaveSystem::SaveGame(1); break;
        case 7:
            // Until some turn has saved there is nothing to load, so the turn does nothing.
            if (SaveSystem::DoesSaveExist(1)) SaveSystem::LoadGame(1);
            break;
        case 8: KickStarter::sceneChanger()->ChangeScene(Pick(2) ? "Second" : "Empty", true, true); break;
        case 9:
            // The people list keeps its entry for the destroyed person, so later picks may come up
            // empty.
            if (NPC* person = Pick(3) ? nullptr : PickFrom(people)) engine::Destroy(&person->Owner());
            break;
        case 10: KickStarter::dialog()->KillDialog(true, Pick(2) == 0); break;
        case 11:
            if (Pick(3) == 0) Menus().RebuildMenus();
            break;
        case 12:
        case 13: Disturb(); break;
        default:
            // Three draws in seventeen end here. New scripts are started only during gameplay, as
            // a player would; what they start themselves has no such limit.
            if (!KickStarter::stateHandler()->IsInGameplay()) break;
            if (Pick(2)) AdvGame::RunActionListAsset(assets[Pick(4)]);
            else if (Cutscene* list = PickFrom(lists)) list->Interact();
        }
    }

    template <class T>
    void HideOrDestroy(const std::vector<engine::Ref<T>>& things)
    {
        T* thing = PickFrom(things);
        if (!thing) return;

        // One in four is gone for good. The others are switched over, so something hidden can come
        // back in a later turn, perhaps while a script waits for it.
        if (Pick(4) == 0) engine::Destroy(&thing->Owner());
        else thing->Owner().SetActive(!thing->Owner().IsActive());
    }

    /// Takes away, at any moment, what some script may just be waiting for.
    void Disturb()
    {
        StateHandler& systems = *KickStarter::stateHandler();
        // Half of the draws switch a whole system off or on again. It may stay off for the rest of
        // the turns, so ComeToRest has to turn all three back on.
        switch (Pick(6))
        {
        case 0: return HideOrDestroy(people);
        case 1: return HideOrDestroy(lists);
        case 2: return HideOrDestroy(conversations);
        case 3: return systems.SetInputSystem(!systems.InputSystemIsEnabled());
        case 4: return systems.SetCameraSystem(!systems.CameraSystemIsEnabled());
        default: return systems.SetMenuSystem(!systems.MenuSystemIsEnabled());
        }
    }

    /// The player closes what is open, and then only waits.
    void ComeToRest()
    {
        StateHandler& systems = *KickStarter::stateHandler();
        // Sixty turns of half a second give the game thirty seconds. Closing things once isn't
        // enough, since the end of a line or a conversation can let a script go on and open the
        // next.
        for (int turn = 0; turn < 60; ++turn)
        {
            // A game that is still being loaded brings switches of its own.
            systems.SetInputSystem(true);
            systems.SetCameraSystem(true);
            systems.SetMenuSystem(true);
            for (const char* title : {"Pause", "Map", "Notes"})
                PlayerMenus::GetMenuWithName(title)->TurnOff();
            // There may be no player input at the moment, for instance between two scenes.
            if (PlayerInput* input = KickStarter::playerInput())
            {
                input->SimulateInputButton("SkipSpeech");
                input->EndConversation();
            }
            Run(0.5);
        }
    }

    static std::string DescribeWhatIsLeft()
    {
        // Names everything that is left instead of stopping at the first find, so a failed seed
        // shows the whole picture. An empty text means that the game is at rest.
        std::string left;
        if (State() != GameState::Normal) left += "state " + std::string(engine::NameOf(State())) + "; ";
        if (engine::clock.timeScale != 1) left += "time stands still; ";
        for (const auto& speech : KickStarter::dialog()->SpeechList())
            left += "line " + speech->ToString() + "; ";
        for (const Menu* menu : PlayerMenus::GetMenus(true))
        {
            // The HUD belongs to normal gameplay, so it is reported when it is missing and any
            // other menu when it is on. A duplicate is reported in either case.
            const bool belongs = menu->title == "HUD";
            if (menu->IsEnabled() != belongs || menu->IsDuplicate()) left += "menu " + menu->title + "; ";
        }
        const auto addRuns = [&](const auto& records)
        {
            for (const auto& record : records)
            {
                // Records of finished lists may still be there; only running ones count.
                if (record->IsRunning()) left += "list " + record->actionList->GetName() + "; ";
            }
        };
        addRuns(KickStarter::actionListManager()->ActiveLists());
        addRuns(KickStarter::actionListAssetManager()->ActiveLists());
        for (const Conversation* conversation : engine::scenes.FindAll<Conversation>())
        {
            if (conversation->HasActionListOverride() || conversation->IsActive(true))
                left += "conversation " + conversation->GetName() + "; ";
        }
        return left;
    }
};

TEST_F(RandomTalkTest, LeavesNothingBehindOnceNothingRunsAnyMore)
{
    // Setting SEED to the number in a failure's trace plays that one game alone. Text that is no
    // number counts as 0.
    const char* only = std::getenv("SEED");
    const int first = only ? std::atoi(only) : 0;
    for (int seed = first; seed < first + (only ? 1 : Rounds(12)); ++seed)
    {
        SCOPED_TRACE("SEED=" + std::to_string(seed));
        Begin(seed);
        for (int turn = 0; turn < 40; ++turn)
        {
            // Has to come before each act, because the last one may have led to a new, empty
            // scene.
            FillScene();
            Act();
            // Between 0 and 0.9 seconds, so the next act can follow at once or fall into the
            // middle of a fade, a line or a pause.
            Run(static_cast<double>(Pick(10)) / 10);
        }
        ComeToRest();
        ASSERT_EQ(DescribeWhatIsLeft(), "");
    }
}
