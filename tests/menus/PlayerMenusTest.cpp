/*
 * Runs menus that lie on canvases, often beside ones that the framework draws, and checks that
 * both follow the same rules for fading, pausing, selection, position and saving. The fixture
 * writes a canvas template into a temporary project and opens it; DesignCanvas then ties a menu to
 * that template by numeric IDs, and Build makes the running menus. A canvas instance appears only
 * once its menu is wanted, so tests turn a menu on before they look at its canvas. Other tests
 * cover copies of menus made for a line of speech or a hotspot, text boxes and dragging. The last
 * checks on pausing compare the state of the game with the menus that are on.
 */
#include "characters/NPC.h"
#include "characters/Player.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/EventSystem.h"
#include "engine/core/Background.h"
#include "engine/core/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Picture.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Lifecycle.h"
#include "engine/shapes/BoxCollider.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "kernel/SceneChanger.h"
#include "menus/JournalPage.h"
#include "menus/elements/MenuDrag.h"
#include "menus/elements/MenuInput.h"
#include "menus/elements/MenuJournal.h"
#include "persistence/MainData.h"
#include "persistence/Options.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"
#include "tests/menus/MenuFixture.h"
#include "tests/support/Rounds.h"

using namespace Vel;

// Provides one canvas template, "Question", which several menus of a test can share, since each
// gets a canvas of its own when it runs.
class PlayerMenusTest : public MenuFixture
{
protected:
    PlayerMenusTest()
    {
        // Two buttons, one above the other, on a panel that bounds the menu
        WriteFile("templates/Question.json", R"({"name": "Question", "components": [
            {"type": "Canvas"}, {"type": "CanvasGroup"}], "children": [
            {"name": "Panel", "components": [{"type": "ConstantID", "constantID": 1},
                {"type": "RectTransform", "sizeDelta": [300, 400]}], "children": [
                {"name": "Yes", "position": [0, 100], "components": [{"type": "ConstantID", "constantID": 2},
                    {"type": "RectTransform", "sizeDelta": [200, 60]}, {"type": "Image"}, {"type": "Button"}]},
                {"name": "No", "position": [0, -100], "components": [{"type": "ConstantID", "constantID": 3},
                    {"type": "RectTransform", "sizeDelta": [200, 60]}, {"type": "Image"}, {"type": "Button"}]}]}]})");
        // The template is written before the project is opened. Tests that write more files open
        // it again afterwards.
        OpenProject();
        Run(0.1);
    }

    // The numbers match the ConstantID components in the template: 1 is the panel that bounds the
    // menu, 2 and 3 are the two buttons. Changing one side without the other would leave the
    // elements without their buttons.
    Menu& DesignCanvas(const std::string& title)
    {
        Menu& menu = Design(title);
        menu.menuSource = MenuSource::EngineUiTemplate;
        menu.canvas = engine::resources.LoadTemplate("Question")->GetComponent<engine::Canvas>();
        menu.rectTransformID = 1;
        AddSlots(menu, "Yes").linkedUiID = 2;
        AddSlots(menu, "No").linkedUiID = 3;
        return menu;
    }
};

TEST_F(PlayerMenusTest, ACanvasIsLoadedByNameBesideTheGame)
{
    // 900 x 900 x 4 is more than three million bytes, which gives the loader real work to do
    // beside the game.
    WriteFile("large.png", engine::EncodePng({900, 900, std::vector<std::uint8_t>(900 * 900 * 4, 99)}));
    WriteFile("templates/Letter.json", R"({"name": "Letter", "components": [{"type": "Canvas"}], "children": [
        {"name": "Paper", "components": [{"type": "RectTransform"}, {"type": "Image", "sprite": "large"}]}]})");
    OpenProject();
    KickStarter::menuManager()->useAddressables = true;
    // Two menus ask for the same canvas by the same key, but only one of them still wants it when
    // it arrives.
    for (const char* title : {"Letter", "Left"})
    {
        Menu& designed = Design(title);
        designed.menuSource = MenuSource::EngineUiTemplate;
        designed.canvasAssetKey = "Letter";
    }
    Build();
    // Lets frames run on while loading is under way, so the time before the canvas arrives can be
    // observed.
    engine::background.isAwaited = false;

    Menu& letter = Get("Letter");
    Menu& left = Get("Left");
    // TurnOn reports false because the canvas is not there yet, but the wish is kept. Asking a
    // second time changes nothing.
    EXPECT_FALSE(letter.TurnOn());
    EXPECT_FALSE(letter.TurnOn());
    EXPECT_FALSE(left.TurnOn());
    EXPECT_TRUE(letter.IsOff());
    // Takes the wish back before the canvas arrives.
    left.TurnOff();
    // The number of frames that loading takes is not fixed, so they run until the menu comes on by
    // itself, without another call.
    while (letter.IsOff())
        RunFrame();
    EXPECT_TRUE(letter.RuntimeCanvas()->Owner().IsActive());
    RunFrame();
    EXPECT_TRUE(left.IsOff()) << "nobody wants it any more";
}

TEST_F(PlayerMenusTest, ACanvasFollowsItsMenu)
{
    Menu& designed = DesignCanvas("Question");
    designed.uiTransitionType = UITransition::CanvasGroupFade;
    designed.fadeSpeed = 1;
    Build();
    Menu& question = Get("Question");
    // Before it is first turned on, the menu has no canvas instance at all.
    EXPECT_FALSE(question.RuntimeCanvas());

    question.TurnOn();
    RunFrame();
    // The reference is used to the end of the test, also after the change of scene, so the canvas
    // has to outlive the scene it was made in.
    const engine::SceneObject& object = question.RuntimeCanvas()->Owner();
    EXPECT_TRUE(object.IsActive());
    EXPECT_LT(question.RuntimeCanvasGroup()->alpha, 0.1f);
    Run(1.1);
    EXPECT_FLOAT_EQ(question.RuntimeCanvasGroup()->alpha, 1);

    // "Yes" lies 100 above the middle of the screen, 360 - 100 = 260 from the top, and "No" as far
    // below it, at 460.
    ClickAt({640, 260});
    EXPECT_EQ(TakeClicks(), std::vector<std::string>{"Yes0"});
    EXPECT_TRUE(menus.IsMouseOverMenu());
    question.elements[0]->SetIsVisible(false);
    OpenScene("Second");
    ClickAt({640, 460});
    EXPECT_EQ(TakeClicks(), std::vector<std::string>{"No0"});

    // Canvases are hidden while a picture is taken and shown again afterwards.
    menus.PreScreenshotBackup();
    EXPECT_FALSE(object.IsActive());
    menus.PostScreenshotBackup();
    EXPECT_TRUE(object.IsActive());

    question.TurnOff();
    Run(1.1);
    EXPECT_FALSE(object.IsActive());

    // The menu closes between the two calls. The second must go by the menu's present state and
    // not simply undo the first.
    question.TurnOn(false);
    menus.PreScreenshotBackup();
    question.TurnOff(false);
    menus.PostScreenshotBackup();
    EXPECT_FALSE(object.IsActive()) << "it has closed while the picture was taken";
}

TEST_F(PlayerMenusTest, TheGameStaysDarkWhileOneMenuMakesRoomForAnother)
{
    // The backdrop looked up below is drawn with this texture, so it is set before Build.
    KickStarter::menuManager()->pauseTexture = &engine::resources.Create<engine::Texture>();
    for (const char* title : {"Pause", "Options", "Title"})
    {
        Menu& designed = DesignCanvas(title);
        designed.pauseWhenEnabled = true;
        designed.uiTransitionType = UITransition::CanvasGroupFade;
        designed.fadeSpeed = 0.2f;
        // "Title" pauses the game as well but does without the dark backdrop.
        designed.usesPauseTexture = designed.title != "Title";
    }
    Build();
    Get("Pause").TurnOn();
    Run(0.5);
    const auto& canvas = *engine::scenes.FindObject("Pause backdrop")->GetComponent<engine::Canvas>();
    // A lower order puts the backdrop behind the menu that it belongs to.
    EXPECT_LT(canvas.order, Get("Pause").RuntimeCanvas()->order);

    menus.CrossFade(&Get("Options"));
    // Follows the change frame by frame: 0.2 s for "Pause" to go and 0.2 s for "Options" to come.
    // The alpha must stay at 1 even at the moment between them, or the scene would flash up.
    while (!Get("Options").IsOn() || Get("Options").IsFading())
    {
        RunFrame();
        EXPECT_FLOAT_EQ(menus.PauseTextureAlpha(), 1);
        EXPECT_TRUE(canvas.IsEnabled());
    }

    // The backdrop is a canvas too and must not be in the picture either.
    menus.PreScreenshotBackup();
    EXPECT_FALSE(canvas.Owner().IsActive());
    menus.PostScreenshotBackup();
    EXPECT_TRUE(canvas.Owner().IsActive());

    menus.CrossFade(&Get("Title"));
    Run(0.5);
    // Holding the game and darkening it are separate matters: the pause stays while the backdrop
    // is switched off.
    EXPECT_TRUE(state.IsPaused());
    EXPECT_FALSE(canvas.IsEnabled()) << "a title shows the scene as it is";
}

TEST_F(PlayerMenusTest, ACanvasStaysOnTheScreen)
{
    DesignCanvas("Question").uiPositionType = UIPositionType::AppearAtCursorAndFreeze;
    // The cursor is placed before the menu is turned on, since the position is taken when it
    // appears and then kept.
    MoveTo(10, 10);
    Build();
    Menu& question = Get("Question");
    question.TurnOn();
    Run(0.1);
    const auto corners = question.GetRectTransform()->GetWorldCorners();
    // Centred on 10, 10 the panel of 300 by 400 would reach past the left and lower edges, so it
    // is pushed in until its lower left corner lies at 0, 0.
    EXPECT_NEAR(corners[0].x, 0, 0.1f);
    EXPECT_NEAR(corners[0].y, 0, 0.1f);
    // IsPointInside counts from the top. The panel fills the lowest 400 of 720 and so begins at
    // 320: 400 is inside, 300 is above it.
    EXPECT_TRUE(question.IsPointInside({290, 400}));
    EXPECT_FALSE(question.IsPointInside({290, 300}));
}

TEST_F(PlayerMenusTest, MenusStayAboveTheSpeakerAndThePlayer)
{
    settings->cameraPerspective = CameraPerspective::TwoD;
    for (const auto& [title, type] : {std::pair("Speaker", Vel_PositionType::AboveSpeakingCharacter),
                                      std::pair("Player", Vel_PositionType::AbovePlayer)})
    {
        Menu& drawn = Design(title);
        drawn.positionType = type;
        drawn.manualPosition = {50, 50};
        AddSlots(drawn, "Text");
    }
    DesignCanvas("Speaker's canvas").uiPositionType = UIPositionType::AboveSpeakingCharacter;
    DesignCanvas("Player's canvas").uiPositionType = UIPositionType::AbovePlayer;
    Build();
    // The menus are on before there is a player or a speaker, so they have to find the characters
    // that arrive later.
    for (Menu* menu : PlayerMenus::GetMenus())
        menu->TurnOn();

    Char &player = AddPlayer(), &anna = Add<NPC>("Anna");
    for (Char* character : {&player, &anna})
    {
        // The menus aim at speechMenuPlacement, here a child one unit above the character, and not
        // at the character's own position.
        engine::SceneObject& head = character->Owner().AddChild(std::make_unique<engine::SceneObject>("Head"));
        head.transform.SetLocalPosition({0, 1, 0});
        character->speechMenuPlacement = &head.transform;
    }
    // A drawn menu counts from the top, so the head's height on the screen is turned over for it.
    // A canvas counts from the bottom like the camera and is compared directly. Two pixels of
    // difference are allowed.
    const auto isAbove = [](const Menu& menu, const Char& character)
    {
        const engine::Vector3 head =
            KickStarter::CameraMain()->WorldToScreen(character.speechMenuPlacement->GetPosition());
        if (!menu.IsEngineUI()) return Distance(menu.GetRect().Center(), engine::Vector2(head.x, 720 - head.y)) < 2;
        return Distance(engine::Vector2(menu.GetRectTransform()->GetTransform().GetPosition()), engine::Vector2(head)) <
               2;
    };
    // Makes Anna the speaker, so that the two kinds of position have different characters to
    // follow.
    KickStarter::dialog()->StartDialog(&anna, "The tide is coming in.");
    // Two places, with the characters on opposite sides each time: player at 3 and Anna at -3,
    // then -2 and 2. A menu that stayed put or followed the wrong one would fail.
    for (const float x : {3.0f, -2.0f})
    {
        player.Teleport({x, 0});
        anna.Teleport({-x, -2});
        Run(0.1);
        for (const Menu* menu : PlayerMenus::GetMenus())
            EXPECT_TRUE(isAbove(*menu, menu->title.starts_with("Player") ? player : anna)) << menu->title << " " << x;
    }
}

TEST_F(PlayerMenusTest, AnAnimatedCanvasComesAndGoesWhileItPausesTheGame)
{
    // The clips move alpha from 0 to 1 and back in half a second. The states that play them have
    // to be called "On" and "Off", as the menu asks for them by these names.
    WriteFile("assets/in.json", R"({"type": "AnimationClip", "length": 0.5, "tracks": [
        {"component": "CanvasGroup", "field": "alpha", "curve": {"keys": [[0, 0], [0.5, 1]]}}]})");
    WriteFile("assets/out.json", R"({"type": "AnimationClip", "length": 0.5, "tracks": [
        {"component": "CanvasGroup", "field": "alpha", "curve": {"keys": [[0, 1], [0.5, 0]]}}]})");
    WriteFile("assets/curtain.json", R"({"type": "AnimatorController", "layers": [{"states": [
        {"name": "On", "clip": "in"}, {"name": "Off", "clip": "out"}]}]})");
    WriteFile("templates/Question.json", R"({"name": "Question", "components": [
        {"type": "Canvas"}, {"type": "CanvasGroup"}, {"type": "Animator", "controller": "curtain"}]})");
    // The template was replaced after the constructor had opened the project, so it is opened
    // again.
    OpenProject();
    Menu& designed = DesignCanvas("Pause");
    // The new template has no buttons, so the two elements would have nothing to link to.
    designed.elements.clear();
    designed.pauseWhenEnabled = true;
    designed.uiTransitionType = UITransition::CustomAnimationStates;
    // The same half second as the clips, so the menu is done when its animation is.
    designed.fadeSpeed = 0.5f;
    Build();

    Menu& menu = Get("Pause");
    const auto alphaAfter = [&](double seconds)
    {
        Run(seconds);
        // Game time stands still throughout, so the animation has to run on a clock that the pause
        // does not stop.
        EXPECT_EQ(engine::clock.timeScale, 0);
        return menu.RuntimeCanvasGroup()->alpha;
    };
    menu.TurnOn();
    // After 0.25 s of the clip's 0.5 s alpha is halfway; after 0.65 s in all it rests at 1.
    EXPECT_NEAR(alphaAfter(0.25), 0.5f, 0.1f);
    EXPECT_EQ(alphaAfter(0.4), 1);
    menu.TurnOff();
    EXPECT_NEAR(alphaAfter(0.25), 0.5f, 0.1f);
}

TEST_F(PlayerMenusTest, AMenuThatFollowsTheCursorIsThereFromTheStart)
{
    Menu& drawn = Design("Drawn");
    drawn.positionType = Vel_PositionType::FollowCursor;
    drawn.manualPosition = {50, 50};
    AddSlots(drawn, "Hint");
    DesignCanvas("Canvas").uiPositionType = UIPositionType::FollowCursor;
    Build();
    MoveTo(900, 300);
    // The cursor moves while both menus are off.
    RunFrame();
    for (const char* title : {"Drawn", "Canvas"})
    {
        Get(title).TurnOn();
        // No frame has run since TurnOn, so the menu must already be at the cursor; one that was
        // placed a frame late would show briefly in its old spot. The cursor's height of 300 is
        // 720 - 300 = 420 from the top.
        EXPECT_TRUE(Get(title).IsPointInside({900, 420})) << title;
    }
}

TEST_F(PlayerMenusTest, KeysSelectOnACanvas)
{
    UseKeys();
    Menu& designed = DesignCanvas("Question");
    designed.pauseWhenEnabled = true;
    designed.firstSelectedElement = "Yes";
    Build();
    Menu& question = Get("Question");
    question.TurnOn();
    Run(0.2);
    // The menu names "Yes" as its first choice, so it is selected without a key press.
    EXPECT_TRUE(question.elements[0]->IsSelectedByEventSystem(0));
    Press(engine::Control::Down);
    Run(0.1);
    Release(engine::Control::Down);
    EXPECT_TRUE(question.elements[1]->IsSelectedByEventSystem(0));
    Press(engine::Control::Space);
    Run(0.1);
    EXPECT_EQ(TakeClicks(), std::vector<std::string>{"No0"});

    question.TurnOff();
    Run(0.1);
    // Once the menu has closed, nothing on it may stay selected, or later keys would still reach
    // the hidden button.
    EXPECT_FALSE(menus.IsEventSystemSelectingObject());
}

TEST_F(PlayerMenusTest, EachLineHasACopyOfItsOwn)
{
    Menu& designed = Design("Subtitles", AppearType::WhenSpeechPlays);
    designed.oneMenuPerSpeech = true;
    designed.forceSubtitles = true;
    Build();
    // GetMenus(true) includes the copies and GetMenus() does not, so the difference is their
    // number. The signed sizes keep the subtraction from wrapping round.
    const auto countCopies = [&]
    {
        Run(0.1);
        return std::ssize(PlayerMenus::GetMenus(true)) - std::ssize(PlayerMenus::GetMenus());
    };
    auto& dialog = *KickStarter::dialog();
    const auto line = dialog.StartDialog(nullptr, "The tide is coming in.");
    EXPECT_EQ(countCopies(), 1);
    EXPECT_EQ(menus.GetMenusAssignedToSpeech(line.get()).size(), 1u);

    // It goes with its line, but not while the game is paused.
    state.SetEnforcePauseMode(true);
    // The line ends while the game is paused. Its copy stays until the pause is lifted and goes
    // then.
    dialog.KillDialog(true, true);
    EXPECT_EQ(countCopies(), 1);
    state.SetEnforcePauseMode(false);
    EXPECT_EQ(countCopies(), 0);

    // The design is changed and built anew. With neither the menu nor the speech settings forcing
    // subtitles, and the player's option off, a line gets no copy.
    designed.forceSubtitles = false;
    KickStarter::speechManager()->forceSubtitles = false;
    KickStarter::options()->optionsData.showSubtitles = false;
    Build();
    dialog.StartDialog(nullptr, "Nobody reads this.");
    EXPECT_EQ(countCopies(), 0);
}

TEST_F(PlayerMenusTest, TheCopyForAHotspotGoesWithIt)
{
    settings->cameraPerspective = CameraPerspective::TwoD;
    Design("Label", AppearType::OnHotspot).oneMenuPerSpeech = true;
    Build();
    const auto countCopies = [&]
    {
        Run(0.2);
        return std::ssize(PlayerMenus::GetMenus(true)) - std::ssize(PlayerMenus::GetMenus());
    };
    MoveTo(640, 360);
    // The hotspot goes in two ways: destroyed where it is, or left behind with its scene. The copy
    // must vanish both times, although in the second case nobody destroys the door directly.
    for (const bool leavesScene : {false, true})
    {
        engine::SceneObject& door = AddObject("Door");
        door.AddComponent<engine::BoxCollider>();
        door.AddComponent<Hotspot>();
        // The pointer rests in the middle of the screen, where the door appears, so the copy is
        // made without any movement.
        EXPECT_EQ(countCopies(), 1);

        if (leavesScene) KickStarter::sceneChanger()->ChangeScene("Second", true);
        else engine::Destroy(&door);
        EXPECT_EQ(countCopies(), 0) << leavesScene;
    }
}

TEST_F(PlayerMenusTest, SavesRememberWhatIsOnLockedAndWritten)
{
    Design("Map");
    Menu& notes = Design("Notes");
    AddSlots(notes, "Tab");
    auto journal = std::make_shared<MenuJournal>();
    journal->ID = 5;
    // The tab and the journal have the IDs 0 and 5, which return in the saved text for the
    // elements.
    notes.elements.push_back(journal);
    Design("HUD", AppearType::DuringGameplay);
    Build();

    AddLine(12, "The first day", {}, Vel_TextType::JournalEntry);
    // Taken by reference, so that the pages are added to the running journal itself.
    auto& pages = engine::Cast<MenuJournal>(Get("Notes").elements[1].get())->pages;
    const auto addPage = [&](int lineID, const std::string& text)
    {
        pages.push_back(std::make_shared<JournalPage>());
        pages.back()->lineID = lineID;
        pages.back()->text = text;
    };
    pages.clear();
    addPage(12, "The first day");
    // The text contains the characters that separate entries in the save, so it returns whole only
    // if they are escaped.
    addPage(-1, "By hand: 1*2 | 3~4");
    Get("Map").TurnOn();
    Get("Notes").isLocked = true;
    Get("Notes").elements[0]->SetIsVisible(false);
    MainData saved;
    menus.SaveMainData(saved);
    // One entry for each menu, as ID and value: "Map" is 1, "Notes" 2 and "HUD" 3.
    EXPECT_EQ(saved.menuLockData, "1:False|2:True|3:False");
    // "HUD" is missing because its rule, and not the player, decides when it shows.
    EXPECT_EQ(saved.menuVisibilityData, "1:True|2:False");
    // Menu 2 with its elements: 0 is hidden, 5 visible.
    EXPECT_EQ(saved.menuElementVisibilityData, "2:0=False+5=True");

    // Starts again from the design, so the lock, the hidden tab and the pages can only come from
    // the save.
    Build();
    // Open on purpose, to show that loading a lock also closes the menu.
    Get("Notes").TurnOn();
    menus.LoadMainData(saved);
    EXPECT_TRUE(Get("Map").IsOn());
    EXPECT_TRUE(Get("Notes").isLocked);
    EXPECT_TRUE(Get("Notes").IsOff());
    EXPECT_FALSE(Get("Notes").IsVisible()) << "a menu that was open when it is locked goes";
    EXPECT_FALSE(Get("Notes").elements[0]->IsVisible());
    const auto& loaded = *engine::Cast<MenuJournal>(Get("Notes").elements[1].get());
    ASSERT_EQ(loaded.pages.size(), 2u);
    EXPECT_EQ(loaded.pages[0]->text, "The first day");
    EXPECT_EQ(loaded.pages[1]->text, "By hand: 1*2 | 3~4");
    // The page shown is part of the save too, and not just the texts.
    EXPECT_EQ(loaded.showPage, 1);

    // Older and damaged saves lose nothing that can be kept.
    saved = {};
    // The fields are menu, element, pages and page shown. The first page has a number and a text;
    // "99" has no text and is dropped, as are the entries "x" and "2:5", so one page remains.
    saved.menuJournalData = "2:5:7*Dear diary~99:9|x|2:5";
    // "maybe" is no answer, so "Notes" keeps the lock that it had, while "TRUE" counts in spite of
    // its capitals.
    saved.menuLockData = "2:maybe|1:TRUE|:";
    // The first two entries lack an element or a value and are passed over; the third shows the
    // tab again.
    saved.menuElementVisibilityData = "2|2:0=|2:0=true";
    menus.LoadMainData(saved);
    EXPECT_EQ(loaded.pages.size(), 1u);
    EXPECT_EQ(loaded.pages[0]->text, "Dear diary");
    EXPECT_TRUE(Get("Notes").isLocked);
    EXPECT_TRUE(Get("Map").isLocked);
    EXPECT_TRUE(Get("Notes").elements[0]->IsVisible());
    // An empty list of pages is a proper value and clears the journal, unlike an entry that is cut
    // short.
    saved.menuJournalData = "2:5::1";
    menus.LoadMainData(saved);
    EXPECT_TRUE(loaded.pages.empty());
}

TEST_F(PlayerMenusTest, AnotherItemsVerbsFollowAlsoWhileTimeStandsStill)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->cancelInteractions = CancelInteractions::ClickOffMenu;
    for (int id : {1, 2})
        AddItem(id);
    const std::shared_ptr<InvInstance> lamp = Carry(1), oil = Carry(2);
    Menu& designed = Design("Verbs", AppearType::OnInteraction);
    designed.pauseWhenEnabled = true;
    designed.transitionType = MenuTransition::Fade;
    designed.fadeSpeed = 0.3f;
    Build();

    const Menu& verbs = Get("Verbs");
    menus.EnableInteractionMenus(lamp.get());
    // Time enough for the fade of 0.3 s. From here on the menu itself keeps game time at 0.
    Run(0.5);
    EXPECT_TRUE(verbs.IsOn());
    EXPECT_EQ(verbs.forInvInstance, lamp);
    EXPECT_EQ(engine::clock.timeScale, 0);

    // The menu has to leave the lamp before it returns for the oil: after 0.2 s it is still going,
    // and after 0.8 s both fades, 0.6 s together, are over.
    menus.EnableInteractionMenus(oil.get());
    Run(0.2);
    EXPECT_TRUE(verbs.IsFadingOut());
    Run(0.6);
    EXPECT_TRUE(verbs.IsOn());
    EXPECT_EQ(verbs.forInvInstance, oil);
}

TEST_F(PlayerMenusTest, SavingHasToWait)
{
    EXPECT_FALSE(menus.IsSavingLocked());
    menus.SetPreventSaving(true);
    // Has to be in place before the question is asked, since the reason is written to the log
    // during the call. The last argument asks for that reason.
    const engine::LogCapture log;
    EXPECT_TRUE(menus.IsSavingLocked(nullptr, true));
    EXPECT_TRUE(log.Contains("saving has been manually locked"));
}

TEST_F(PlayerMenusTest, TheSelectionLeavesAControlThatIsHidden)
{
    Menu& designed = DesignCanvas("Question");
    // No first element is named, so the menu itself chooses the first visible one, "Yes".
    designed.pauseWhenEnabled = designed.autoSelectFirstVisibleElement = true;
    UseKeys();
    Build();
    Menu& question = Get("Question");
    question.TurnOn();
    Run(0.1);

    engine::SceneObject* yes = question.GetElementWithName("Yes")->GetObjectToSelect(0);
    ASSERT_EQ(menus.eventSystem->GetSelected(), yes);
    // Hides the button's object directly, without telling the menu element, so the menu must
    // notice it by itself in a later frame.
    yes->SetActive(false);
    Run(0.1);
    EXPECT_EQ(menus.eventSystem->GetSelected(), question.GetElementWithName("No")->GetObjectToSelect(0));
}

/// Whatever happens to menus, what is seen and what holds the game follows from which of them are on.
TEST_F(PlayerMenusTest, StaysInOrderWhateverHappensInRandomTurns)
{
    for (int index = 0; index < 4; ++index)
    {
        Menu& menu = DesignCanvas("Canvas" + std::to_string(index));
        menu.uiTransitionType = UITransition::CanvasGroupFade;
        // The four canvases cover the combinations: 0 and 2 change at once, 1 and 3 fade, and 2
        // and 3 also hold the game.
        menu.fadeSpeed = index % 2 ? 0.2f : 0;
        menu.pauseWhenEnabled = index > 1;
    }
    AddSlots(Design("Drawn"), "Drawn", 3);
    Build();

    for (int round = 0; round < Rounds(400); ++round)
    {
        // Names the round in any failure, so the step that led to it can be found.
        SCOPED_TRACE(round);
        // Fetched anew each round because a rebuild in the round before may have replaced the
        // menus.
        const std::vector<Menu*> all = PlayerMenus::GetMenus();
        Menu& menu = *all[engine::random.Range(0, static_cast<int>(all.size()))];
        // The upper bound is not included, so the values run from 0 to 8 and match the cases.
        // Turning on has two of them, which keeps enough menus open for the others to act on.
        switch (engine::random.Range(0, 9))
        {
        case 0:
        case 1: menu.TurnOn(engine::random.Range(0, 2) == 0); break;
        case 2: menu.TurnOff(engine::random.Range(0, 2) == 0); break;
        case 3: menu.ForceOff(); break;
        case 4: menus.CrossFade(&menu); break;
        case 5: menu.isLocked = !menu.isLocked; break;
        case 6: menus.ForceOffAllMenus(engine::random.Range(0, 2) == 0); break;
        case 7: menus.RebuildMenus(); break;
        case 8: MoveTo(engine::random.Range(0.0f, 1280.0f), engine::random.Range(0.0f, 720.0f)); break;
        }
        // Up to 0.3 s against fades of 0.2 s: the next turn sometimes meets a finished change and
        // sometimes one under way.
        Run(engine::random.Range(0.0f, 0.3f));
    }
    for (Menu* menu : PlayerMenus::GetMenus())
        menu->isLocked = false;
    // Long enough for a fade out and a fade in after it, 0.4 s together, so that nothing is still
    // moving when the checks begin.
    Run(1);

    bool isPaused = false;
    for (const Menu* menu : PlayerMenus::GetMenus())
    {
        EXPECT_FALSE(menu->IsFading());
        // Exactly one of the two must hold; a menu that is neither or both has lost its state.
        EXPECT_NE(menu->IsOn(), menu->IsOff());
        // A drawn menu has no canvas, and neither has one that was never turned on.
        if (menu->RuntimeCanvas()) EXPECT_EQ(menu->RuntimeCanvas()->Owner().IsActive(), menu->IsOn());
        isPaused |= menu->IsOn() && menu->IsBlocking();
    }
    // Checked in both directions: no pause may be left behind, and none may be missing.
    EXPECT_EQ(state.gameState() == GameState::Paused, isPaused);
}

TEST_F(PlayerMenusTest, OnlyTheLastTextBoxTakesKeys)
{
    for (const char* title : {"Left", "Right"})
    {
        Menu& designed = Design(title);
        auto box = std::make_shared<MenuInput>();
        // The boxes share a title on purpose, so only the menu tells them apart.
        box->title = "Box";
        box->label = "";
        box->linkedButton = std::string(title) + " button";
        designed.elements = {box};
        AddSlots(designed, box->linkedButton);
    }
    Build();
    // The return type is written out because the lambda would otherwise return a copy of the box,
    // and the checks would read that.
    const auto select = [&](const char* title) -> MenuInput&
    {
        auto& box = *engine::Cast<MenuInput>(Get(title).elements[0].get());
        box.ProcessClick(&Get(title), 0, MouseState::SingleClick);
        return box;
    };
    for (Menu* menu : PlayerMenus::GetMenus())
        menu->TurnOn();
    // Press and release each get a frame, so a key counts as one stroke and is up again before the
    // next.
    const auto type = [&](engine::Control key)
    {
        Press(key);
        RunFrame();
        Release(key);
        RunFrame();
    };
    MenuInput& left = select("Left");
    type(engine::Control::A);
    MenuInput& right = select("Right");
    type(engine::Control::B);
    // If the left box went on taking keys beside the right one, this would read "abb".
    EXPECT_EQ(left.GetContents() + right.GetContents(), "ab");

    // What an input method composes takes room in the box that has the cursor.
    const float width = left.relativeRect.width;
    // Text that is still being composed is not part of the contents yet, but the box must already
    // grow for it.
    engine::input.Report(engine::Composition{"A very long word"});
    Run(0.1);
    EXPECT_FLOAT_EQ(left.relativeRect.width, width);
    EXPECT_GT(right.relativeRect.width, width);

    type(engine::Control::Return);
    // The entry is the title "Right button" followed by slot 1, which Return passes to the linked
    // button. The left button must stay silent.
    EXPECT_EQ(TakeClicks(), std::vector<std::string>{"Right button1"});
}

TEST_F(PlayerMenusTest, AMenuStaysWhereItWasDragged)
{
    Menu& designed = Design("Map");
    const auto handle = std::make_shared<MenuDrag>();
    handle->title = "Handle";
    // Lets the menu move by up to 100 from its place in each direction, which both drags below
    // respect.
    handle->dragRect = {-100, -100, 200, 200};
    designed.elements = {handle};
    Build();
    Menu& map = Get("Map");
    map.TurnOn();
    Run(0.4);
    const engine::Vector2 grip = map.GetRectAbsolute(map.elements[0]->relativeRect).Center();
    // The handle's rectangle counts from the top and touches from the bottom, so the height is
    // turned over.
    const engine::Vector2 place(grip.x, 720 - grip.y), way(60, 0);

    // By finger, also after a tap elsewhere
    settings->inputMethod = InputMethod::TouchScreen;
    Touch(engine::TouchPhase::Began, place);
    Run(0.1);
    Touch(engine::TouchPhase::Moved, place + way);
    Run(0.1);
    Touch(engine::TouchPhase::Ended, place + way);
    Run(0.4);
    // The drag is remembered as an offset from the designed place, here 60 to the right.
    EXPECT_EQ(map.GetDragStart(), way);
    // A tap 180 to the left of the old place misses the handle and must not pull the menu after
    // it.
    Touch(engine::TouchPhase::Began, place - way * 3);
    Run(0.2);
    Touch(engine::TouchPhase::Ended, place - way * 3);
    Run(0.4);
    EXPECT_EQ(map.GetDragStart(), way);

    // By mouse, also past another click
    settings->inputMethod = InputMethod::MouseAndKeyboard;
    // The handle now lies 60 further right, so that is where the mouse has to take hold.
    MoveTo(place.x + way.x, place.y);
    RunFrame();
    Press(engine::Control::MouseLeft);
    Run(0.1);
    MoveTo(place.x, place.y);
    // Another button goes down in the middle of the drag, which must go on as long as the left one
    // is held.
    Press(engine::Control::MouseRight);
    Run(0.1);
    MoveTo(place.x - way.x, place.y);
    Run(0.1);
    // The mouse went from 60 right of the old place to 60 left of it, 120 in all: 60 - 120 = -60.
    EXPECT_EQ(map.GetDragStart(), -way);
}
