/*
 * Runs menus that the framework draws itself through simulated frames and checks what a player
 * would notice: which ones are on, how far a fade has come, which slot a click or key reaches and
 * whether the game is held. A test sets up its menus with Design, turns them into running ones
 * with Build, and from then on reaches them through Get. Time passes only when frames are run, so
 * a check directly after a call shows what that call did on its own. Results gather in shared logs
 * of clicks, menu events and script steps, which have to be emptied between checks. Vertical
 * positions are counted from the top for menu rectangles and ClickAt, but from the bottom for
 * MoveTo and Touch.
 */
#include "actions/document/ActionDocumentOpen.h"
#include "engine/canvas/Canvas.h"
#include "engine/graphics/Texture.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "inventory/Document.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/InvInstance.h"
#include "menus/elements/MenuInput.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Cutscene.h"
#include "tests/menus/MenuFixture.h"

using namespace Vel;

REGISTER_TYPE(MenuTestElement)

void MenuTestElement::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuElement::LoadEngineUI(menu, canvas, addEventListeners);
    // Both handlers below name slot 0, so on a canvas this element stands for one button. The
    // click is wired only when listeners are asked for, the hover sound whenever the button was
    // found.
    auto* button = LinkUIElement<engine::Button>(canvas);
    if (addEventListeners) CreateUIEvent(button, menu, UIPointerState::PointerClick, 0);
    if (button) CreateHoverSoundHandler(button, menu, 0);
}

// Writes the click down before the base class acts on it, so the entry is there whatever the base
// answers. Title and slot are joined without a gap: slot 1 of "Below" becomes "Below1", and a
// right click adds " right".
bool MenuTestElement::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    clicks.push_back(title + std::to_string(slot) + (mouseState == MouseState::RightClick ? " right" : ""));
    return MenuElement::ProcessClick(menu, slot, mouseState);
}

// Adds to the fixture a record of menu events and of script steps, so that a test can compare what
// happened, and in which order, with a short list of names.
class MenuTest : public MenuFixture
{
protected:
    // Static because the event handlers are lambdas without captures, turned into plain function
    // pointers by the plus sign, and so cannot reach the test object. It outlives a single test
    // for the same reason, hence the clearing in the constructor.
    inline static std::vector<std::string> heard;

    MenuTest()
    {
        heard.clear();
        TestStep::log.clear();
        EventManager::OnMenuTurnOn.Add(+[](Menu* menu, bool isInstant)
                                       { heard.push_back(menu->title + (isInstant ? " on at once" : " on")); });
        EventManager::OnMenuTurnOff.Add(+[](Menu* menu, bool isInstant)
                                        { heard.push_back(menu->title + (isInstant ? " off at once" : " off")); });
    }
    using Log = std::vector<std::string>;
    // Hands over what was heard and leaves the list empty, so the next check sees only newer
    // events.
    static Log TakeHeard() { return std::exchange(heard, {}); }

    /// Runs a step that writes its name down.
    static ActionListAsset* MakeList(const std::string& name)
    {
        auto& list = engine::resources.Create<ActionListAsset>(name);
        list.actions = {std::make_shared<TestStep>(name)};
        return &list;
    }

    // The tests show fadeSpeed to be a duration in seconds, so these menus take one second each
    // way. Both scripts carry the title, which lets the log tell whose turn it was.
    Menu& DesignFading(const std::string& title)
    {
        Menu& menu = Design(title);
        menu.transitionType = MenuTransition::Fade;
        menu.fadeSpeed = 1;
        menu.actionListOnTurnOn = MakeList(title + " comes");
        menu.actionListOnTurnOff = MakeList(title + " goes");
        return menu;
    }
};

TEST_F(MenuTest, TurnsBackFromWhereItIs)
{
    DesignFading("Map");
    Build();
    Menu& map = Get("Map");
    EXPECT_TRUE(map.TurnOn());
    Run(0.3);
    EXPECT_TRUE(map.IsFadingIn());
    EXPECT_NEAR(map.GetFadeProgress(), 0.7f, 0.03f);

    EXPECT_TRUE(map.TurnOff());
    Run(0.1);
    EXPECT_NEAR(map.GetFadeProgress(), 0.8f, 0.05f);
    EXPECT_TRUE(map.TurnOn());
    Run(0.75);
    EXPECT_TRUE(map.IsFading());
    Run(0.1);
    EXPECT_TRUE(map.IsOn());
    // Turning on what is already on reports false and adds neither an event nor a script run, as
    // the two logs below confirm.
    EXPECT_FALSE(map.TurnOn());
    EXPECT_EQ(TakeHeard(), (Log{"Map on", "Map off", "Map on"}));
    EXPECT_EQ(TestStep::log, (Log{"Map comes", "Map goes", "Map comes"}));

    // What leaves already leaves at once when told to, and says so once.
    TestStep::log.clear();
    map.TurnOff();
    Run(0.2);
    // Cutting the fade short counts as a change and returns true, but the event and the script
    // already came when the leaving began. The entry therefore reads "Map off" and not "Map off at
    // once".
    EXPECT_TRUE(map.TurnOff(false));
    EXPECT_TRUE(map.IsOff());
    EXPECT_FALSE(map.TurnOff());
    EXPECT_EQ(TestStep::log, Log{"Map goes"});
    EXPECT_EQ(TakeHeard(), Log{"Map off"});
}

TEST_F(MenuTest, ALockedMenuStaysOff)
{
    Design("Map").isLocked = true;
    Build();
    // Both calls report false since neither changes anything, and no listener is told.
    EXPECT_FALSE(Get("Map").TurnOn());
    EXPECT_FALSE(Get("Map").TurnOff());
    EXPECT_TRUE(TakeHeard().empty());
}

TEST_F(MenuTest, ItsOwnScriptMayEndIt)
{
    Menu& designed = Design("Notice");
    designed.actionListOnTurnOn = MakeList("end");
    // The step looks the menu up when it runs, because the running menu exists only after Build.
    static_cast<TestStep&>(*designed.actionListOnTurnOn->actions[0]).onRun = [] { Get("Notice").TurnOff(); };
    Build();
    Get("Notice").TurnOn();
    // No frame has run since TurnOn, so the menu must already be off when that call returns,
    // although its own script ended it halfway through.
    EXPECT_TRUE(Get("Notice").IsOff());
}

TEST_F(MenuTest, MovesAsItsTransitionSays)
{
    Menu& designed = DesignFading("Map");
    designed.transitionType = MenuTransition::Zoom;
    designed.panMovement = PanMovement::Smooth;
    designed.zoomElements = true;
    Build();
    Get("Map").TurnOn();
    Run(0.5);
    // Half of the second has passed. An even pace would leave 0.5 of the fade, while the smooth
    // one leaves 0.25, and the zoom is the rest of it: 1 - 0.25 = 0.75.
    EXPECT_NEAR(Get("Map").GetFadeProgress(), 0.25f, 0.02f);
    EXPECT_NEAR(Get("Map").GetZoom(), 0.75f, 0.02f);
}

TEST_F(MenuTest, PausingMenusHoldTheGameUntilTheyAreGone)
{
    Menu& designed = DesignFading("Pause");
    designed.pauseWhenEnabled = true;
    Build();
    Get("Pause").TurnOn();
    // One frame is enough: the game is held from the start of the fade, not from its end.
    RunFrame();
    EXPECT_EQ(state.gameState(), GameState::Paused);
    // The fade gets through its second although the game is paused, so it cannot depend on game
    // time.
    Run(1.2);
    EXPECT_FLOAT_EQ(menus.PauseTextureAlpha(), 1);
    // The argument leaves that menu out of the question, and no other pausing menu is on.
    EXPECT_FALSE(menus.ArePauseMenusOn(&Get("Pause")));

    Get("Pause").TurnOff();
    Run(0.5);
    // Half of the fade is still to come, and a menu that is leaving goes on holding the game. The
    // next 0.6 s take it past the full second.
    EXPECT_EQ(state.gameState(), GameState::Paused);
    Run(0.6);
    EXPECT_EQ(state.gameState(), GameState::Normal);

    // On and off without a frame between them: the pause has to be taken back by the call itself.
    Get("Pause").TurnOn(false);
    Get("Pause").TurnOff(false);
    EXPECT_EQ(state.gameState(), GameState::Normal);
}

TEST_F(MenuTest, OneMenuMakesRoomForAnother)
{
    DesignFading("First");
    Design("Plain");
    DesignFading("Next");
    Build();
    Get("First").TurnOn(false);
    Get("Plain").TurnOn();
    RunFrame();
    // The plain menu goes at once, while "First" needs a second. "Next" waits for the slowest, so
    // it is still off after 0.8 s and on its way in after 1.2 s.
    menus.CrossFade(&Get("Next"));
    EXPECT_TRUE(Get("Plain").IsOff());
    EXPECT_TRUE(Get("First").IsFadingOut());
    Run(0.8);
    EXPECT_TRUE(Get("Next").IsOff());
    Run(0.4);
    EXPECT_TRUE(Get("First").IsOff());
    EXPECT_TRUE(Get("Next").IsFadingIn());

    // A locked target could not come, so the cross-fade must leave "Next" alone. Its own fade in
    // then simply finishes.
    Get("First").isLocked = true;
    menus.CrossFade(&Get("First"));
    Run(1.1);
    EXPECT_TRUE(Get("Next").IsOn()) << "it would make room for nothing";
}

TEST_F(MenuTest, ADocumentIsClosedWithItsMenu)
{
    Design("Letter", AppearType::OnViewDocument);
    Build();
    KickStarter::inventoryManager()->documents = {std::make_shared<Document>(4)};
    KickStarter::runtimeDocuments()->OpenDocument(4);
    Run(0.1);
    EXPECT_TRUE(Get("Letter").IsOn());

    Get("Letter").TurnOff();
    Run(0.1);
    EXPECT_TRUE(Get("Letter").IsOff());
    // Closing the menu has to close the document too. Were it still active, the OnViewDocument
    // rule would have reason to show the menu again.
    EXPECT_FALSE(KickStarter::runtimeDocuments()->ActiveDocument());
}

TEST_F(MenuTest, AScriptWaitsUntilItsDocumentIsPutAway)
{
    Design("Letter", AppearType::OnViewDocument);
    Build();
    KickStarter::inventoryManager()->documents = {std::make_shared<Document>(4)};
    const auto open = std::make_shared<ActionDocumentOpen>();
    open->documentID = 4;
    open->willWait = true;
    auto& script = Add<Cutscene>();
    script.actions = {open, std::make_shared<TestStep>("read")};
    script.Interact();
    Run(0.5);
    EXPECT_TRUE(Get("Letter").IsOn());
    // The second step has not run while the letter is on, since willWait holds the list at the
    // first one.
    EXPECT_TRUE(TestStep::log.empty());

    Get("Letter").TurnOff();
    Run(0.1);
    EXPECT_EQ(TestStep::log, std::vector<std::string>{"read"});
}

TEST_F(MenuTest, ThePauseMenuTakesThePlaceOfADocument)
{
    Design("Letter", AppearType::OnViewDocument).pauseWhenEnabled = true;
    Design("Pause").pauseWhenEnabled = true;
    Build();
    KickStarter::inventoryManager()->documents = {std::make_shared<Document>(4)};
    KickStarter::runtimeDocuments()->OpenDocument(4);
    Run(0.1);
    ASSERT_TRUE(Get("Letter").IsOn());

    // Both menus pause the game. The document is still what "Letter" is shown for, yet it must
    // give way and not come back while "Pause" is on.
    menus.CrossFade(&Get("Pause"));
    Run(0.1);
    EXPECT_TRUE(Get("Pause").IsOn());
    EXPECT_TRUE(Get("Letter").IsOff());
}

TEST_F(MenuTest, ThePointerIsOverNoMenuThatIsSwitchedOff)
{
    AddSlots(Design("Panel"), "Slots");
    Build();
    Get("Panel").TurnOn();
    const engine::Vector2 place = Get("Panel").GetRect().Center();
    // The menu's rectangle counts from the top and the pointer from the bottom of a screen 720
    // high, so the height is turned over.
    MoveTo(place.x, 720 - place.y);
    RunFrame();
    EXPECT_TRUE(menus.IsMouseOverMenu());

    state.SetMenuSystem(false);
    RunFrame();
    EXPECT_FALSE(menus.IsMouseOverMenu());
    state.SetMenuSystem(true);
}

TEST_F(MenuTest, OnlyWhatIsStillWantedFollowsAnotherMenu)
{
    DesignFading("First").pauseWhenEnabled = true;
    DesignFading("Subtitles").appearType = AppearType::WhenSpeechPlays;
    Design("Next");
    Build();
    Menu &first = Get("First"), &next = Get("Next");
    // Leaves "First" halfway through its fade out with "Next" waiting behind it. "Next" is turned
    // off first so that each round starts alike.
    const auto begin = [&]
    {
        next.TurnOff();
        first.TurnOn(false);
        menus.CrossFade(&next);
        EXPECT_TRUE(next.IsOff());
        Run(0.5);
    };
    // Ending "First" at once must bring "Next" on within the same call, without waiting for a
    // frame.
    begin();
    first.TurnOff(false);
    EXPECT_TRUE(next.IsOn()) << "the first one is ended at once";

    begin();
    // Turning "First" back on drops the waiting menu for good: "Next" stays off even when "First"
    // later leaves in the normal way.
    first.TurnOn();
    Run(1.1);
    first.TurnOff();
    Run(1.1);
    EXPECT_TRUE(next.IsOff()) << "the player has returned to the first one";

    begin();
    // "Next" is not on yet, but turning it off still takes back its place in the queue.
    next.TurnOff();
    Run(1.1);
    EXPECT_TRUE(next.IsOff());

    Get("Subtitles").TurnOn(false);
    menus.CrossFade(&next);
    EXPECT_TRUE(next.IsOn()) << "a subtitle is in nobody's way";

    first.TurnOn(false);
    EXPECT_EQ(state.gameState(), GameState::Paused);
    // Rebuilding while a pausing menu is on must also release the game, or nothing would be left
    // to end the pause.
    menus.RebuildMenus();
    EXPECT_EQ(state.gameState(), GameState::Normal);
}

TEST_F(MenuTest, EachShowsByItsOwnRule)
{
    // Each title ends in a space, so the titles of the menus that are on join into one readable
    // line in the order of this table.
    const std::pair<AppearType, std::string> types[] = {
        {AppearType::DuringGameplay, "play "},
        {AppearType::DuringCutscene, "cutscene "},
        {AppearType::ExceptWhenPaused, "unpaused "},
        {AppearType::DuringGameplayAndConversations, "talk "},
        {AppearType::WhileInventorySelected, "item "},
        {AppearType::OnInputKey, "key "},
        {AppearType::MouseOver, "mouse "},
        {AppearType::OnContainer, "container "},
        {AppearType::OnViewDocument, "document "},
        {AppearType::OnHotspot, "hotspot "},
        {AppearType::OnInteraction, "interaction "},
        {AppearType::WhenSpeechPlays, "speech "},
        {AppearType::DuringConversation, "options "},
        {AppearType::WhileLoading, "loading "},
    };
    for (const auto& [type, title] : types)
        AddSlots(Design(title, type), "Slots");
    for (const auto& menu : KickStarter::menuManager()->menus)
    {
        menu->positionType = Vel_PositionType::Aligned; // all lie in one corner
        menu->alignment = engine::TextAnchor::TopLeft;
        // Only the OnInputKey menu reacts to this key below; the others carry it to show that
        // their own rule decides.
        menu->toggleKey = "Journal";
    }
    // Well away from the top left corner, so no menu lies under the pointer at the start.
    MoveTo(600, 300);
    Build();
    const auto shown = [&]
    {
        Run(0.1);
        std::string titles;
        for (const auto& [type, title] : types)
            titles += Get(title).IsOn() ? title : "";
        return titles;
    };

    EXPECT_EQ(shown(), "play unpaused talk ");
    // The comma makes AddItem run first, so the item exists before an instance of it is made.
    KickStarter::runtimeInventory()->selectedInstance = (AddItem(1), std::make_shared<InvInstance>(1, 1));
    Press(engine::Control::J);
    EXPECT_EQ(shown(), "play unpaused talk item key ");
    Release(engine::Control::J);
    KickStarter::runtimeInventory()->SetNull();
    MoveTo(20, 700);
    // The key menu stays on after the key is released, because a press toggles it. The pointer at
    // height 700 is 20 below the top edge and so lies over the stacked menus.
    EXPECT_EQ(shown(), "play unpaused talk key mouse hotspot "); // the label names the slot
    EXPECT_TRUE(menus.IsMouseOverMenu());
    MoveTo(600, 300);

    state.SetEnforceCutsceneMode(true);
    EXPECT_EQ(shown(), "cutscene unpaused talk key ");
    state.SetEnforceCutsceneMode(false);
    state.SetEnforcePauseMode(true);
    // Of all the rules only the toggled menu survives an enforced pause, and the others return
    // when it ends.
    EXPECT_EQ(shown(), "key ");
    state.SetEnforcePauseMode(false);
    EXPECT_EQ(shown(), "play unpaused talk key ");
}

// --- Elements that the framework draws ---

TEST_F(MenuTest, LaysItsElementsOut)
{
    Menu& designed = Design("Bar");
    designed.orientation = MenuOrientation::Horizontal;
    designed.positionType = Vel_PositionType::Aligned;
    designed.alignment = engine::TextAnchor::BottomRight;
    AddSlots(designed, "Left", 2);
    AddSlots(designed, "Hidden").SetIsVisible(false);
    MenuTestElement& grid = AddSlots(designed, "Right", 5);
    grid.orientation = ElementOrientation::Grid;
    Build();

    const Menu& bar = Get("Bar");
    // Slots are 100 by 40. "Left" is one column of two, the grid has three columns in two rows,
    // and "Hidden" takes no room: 400 by 80, which in the corner of 1280 by 720 starts at 880,
    // 640.
    EXPECT_EQ(bar.GetRect(), (engine::Rect{880, 640, 400, 80}));
    const MenuElement& right = *bar.GetElementWithName("Right");
    // Slot 4 is the middle of the second row: 100 for "Left" plus one column gives 200, and one
    // row gives 40.
    EXPECT_EQ(right.GetSlotRectRelative(4), (engine::Rect{200, 40, 100, 40}));
    EXPECT_EQ(bar.GetSlotCentre(right, 2), engine::Vector2(1230, 660));
}

TEST_F(MenuTest, TheTopmostMenuTakesTheClick)
{
    AddSlots(Design("Below"), "Below", 2);
    AddSlots(Design("Above"), "Above", 2);
    Build();
    Get("Below").TurnOn();
    Get("Above").TurnOn();
    // Both menus lie in the middle, from 320 to 400. Slot 0 ends at 360, so 345 hits the first
    // slot and 375 the second. The menu designed later is on top.
    ClickAt({640, 345});
    EXPECT_EQ(TakeClicks(), Log{"Above0"});
    EXPECT_EQ(menus.MouseOverMenuElement(), Get("Above").elements[0].get());
    EXPECT_EQ(menus.GetHotspotLabel(), "Above0");

    Get("Above").TurnOff();
    ClickAt({640, 375});
    EXPECT_EQ(TakeClicks(), Log{"Below1"});
    ClickAt({100, 100});
    EXPECT_EQ(TakeClicks(), Log{});

    // A finger can be drawn away before it clicks.
    settings->inputMethod = InputMethod::TouchScreen;
    settings->touchUpWhenPaused = true;
    // Touch counts from the bottom, so 375 is 345 from the top and hits slot 0, where ClickAt with
    // the same number hit slot 1.
    Touch(engine::TouchPhase::Began, {640, 375});
    Run(0.3);
    EXPECT_EQ(TakeClicks(), Log{});
    Touch(engine::TouchPhase::Ended, {640, 375});
    Run(0.1);
    EXPECT_EQ(TakeClicks(), Log{"Below0"});

    // A quick one counts as well, and a key needs no finger.
    Run(0.4);
    Touch(engine::TouchPhase::Began, {640, 375});
    // One frame between touch and release must be enough for the tap to be noticed.
    RunFrame();
    Touch(engine::TouchPhase::Ended, {640, 375});
    Run(0.1);
    EXPECT_EQ(TakeClicks(), Log{"Below0"});
    Get("Below").elements[0]->alternativeInputButton = "Journal";
    Press(engine::Control::J);
    Run(0.1);
    EXPECT_EQ(TakeClicks(), Log{"Below0"});
}

TEST_F(MenuTest, KeysGoFromSlotToSlot)
{
    UseKeys();
    Menu& designed = Design("Pause");
    designed.pauseWhenEnabled = true;
    AddSlots(designed, "Title").isClickable = false;
    AddSlots(designed, "Grid", 6).orientation = ElementOrientation::Grid;
    AddSlots(designed, "Back");
    Build();
    Get("Pause").TurnOn();
    Run(0.2);
    const auto press = [&](engine::Control key)
    {
        Press(key);
        Run(0.3); // held for long, it is still one step
        Release(key);
        Run(0.3);
        const Menu& pause = Get("Pause");
        return pause.selected_element->title + std::to_string(pause.selected_slot);
    };
    using enum engine::Control;
    // "Title" comes first but cannot be clicked, so the selection starts in the grid. Its rows are
    // 0 1 2 and 3 4 5: Down from 1 gives 4, Up from 1 finds nothing and stays, and Down from 3
    // leaves for "Back".
    EXPECT_EQ(Get("Pause").selected_element->title, "Grid");
    EXPECT_EQ(press(Right), "Grid1");
    EXPECT_EQ(press(Down), "Grid4");
    EXPECT_EQ(press(Up), "Grid1");
    EXPECT_EQ(press(Up), "Grid1");
    EXPECT_EQ(press(Left), "Grid0");
    EXPECT_EQ(press(Down), "Grid3");
    EXPECT_EQ(press(Down), "Back0");
    Press(Space);
    Run(0.1);
    EXPECT_EQ(TakeClicks(), Log{"Back0"});
}

TEST_F(MenuTest, ScrollsWithinItsEntries)
{
    MenuTestElement slots;
    const struct
    {
        // Ten entries end at offset 6. One step beyond that goes to 0 when looped and stays at 6
        // otherwise; two steps back from 1 stop at 0 or, looped, land on 6. Two entries fit
        // without scrolling, so their offset remains 0.
        int offset, entries, amount;
        bool isNext, isLooped;
        int expected;
    } cases[] = {
        {6, 10, 1, true, true, 0},  {6, 10, 1, true, false, 6}, {1, 10, 2, false, false, 0}, {1, 10, 2, false, true, 6},
        {0, 10, 3, true, false, 3}, {0, 2, 1, true, false, 0},  {0, 2, 1, true, true, 0},
    };
    for (const auto& test : cases)
    {
        slots.offset = test.offset;
        slots.ShiftAmong(test.entries, test.amount, test.isNext, test.isLooped);
        EXPECT_EQ(slots.offset, test.expected) << test.offset << " by " << test.amount;
    }
}

TEST_F(MenuTest, AScreenKeyboardTypesIntoTheBoxThatWasTouched)
{
    settings->inputMethod = InputMethod::TouchScreen;
    settings->touchUpWhenPaused = true;
    engine::ScreenKeyboard& keyboard = engine::input.screenKeyboard;
    keyboard.isAvailable = true;
    Menu& designed = Design("Names");
    for (const char* title : {"Own", "Cat's"})
    {
        const auto box = std::make_shared<MenuInput>();
        box->title = title;
        box->label = "Zo";
        // Without a tap neither box has the cursor, which is why the keyboard is still closed at
        // first.
        box->requireSelection = true;
        box->sizeType = Vel_SizeType::AbsolutePixels;
        box->slotSize = {100, 40};
        designed.elements.push_back(box);
    }
    AddSlots(designed, "Done");
    engine::Cast<MenuInput>(designed.elements[0].get())->linkedButton = "Done";
    Build();
    Menu& names = Get("Names");
    names.TurnOn();
    Run(0.2);
    const auto read = [&](int index) { return engine::Cast<MenuInput>(names.elements[index].get())->GetContents(); };
    const auto tap = [this](engine::Vector2 place)
    {
        Touch(engine::TouchPhase::Began, place);
        Run(0.1);
        Touch(engine::TouchPhase::Ended, place);
        Run(0.1);
    };

    EXPECT_FALSE(keyboard.IsOpen());
    // Three elements of 40 stand in the middle, from 300 to 420. A height of 400 from the bottom
    // is 320 from the top, inside the first box.
    tap({640, 400});
    ASSERT_TRUE(keyboard.IsOpen());
    engine::input.Report(engine::TypedText{"é, w"});
    // Text and key arrive in the same frame, and the text must go in first: "Zo" and "é, w" lose
    // only the "w".
    Press(engine::Control::Backspace);
    Run(0.1);
    EXPECT_EQ(read(0), "Zoé, ");
    EXPECT_EQ(read(1), "Zo");

    // The last letter may come together with the key that closes the keyboard.
    engine::input.Report(engine::TypedText{"B"});
    Press(engine::Control::Return);
    Run(0.1);
    EXPECT_FALSE(keyboard.IsOpen());
    EXPECT_EQ(read(0), "Zoé, B");
    // Return clicks the linked button "Done", and does so just once.
    EXPECT_EQ(TakeClicks().size(), 1u);
    // The keyboard belongs to the engine's shared input, so it is put back for the tests that
    // follow.
    keyboard.isAvailable = false;
}
