/*
 * Checks what SettingsManager derives from its fields: the effective input and inventory
 * behaviour, the list of required inputs, and lookups of players, surfaces, events and the loading
 * scene. Many answers depend on several fields at once, so a stored value and the value returned
 * by the function of the same name may differ. Two tests therefore walk through tables of
 * combinations, with the row number, counted from 0, shown on failure. Some getters also write,
 * converting or completing older data when they are first asked.
 */
#include "kernel/SettingsManager.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "characters/Surface.h"
#include "events/EventBase.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "kernel/KickStarter.h"
#include "tests/support/SceneTest.h"

using namespace Vel;

namespace
{

constexpr auto chooseVerbFirst = Vel_InteractionMethod::ChooseInteractionThenHotspot;
constexpr auto chooseHotspotFirst = Vel_InteractionMethod::ChooseHotspotThenInteraction;
constexpr auto cycleCursor = SelectInteractions::CyclingCursorAndClickingHotspot;
constexpr auto cycleMenu = SelectInteractions::CyclingMenuAndClickingHotspot;

// The least that can be created from EventBase. Only the id matters here, for finding the next
// free one.
struct TestEvent : EventBase
{
    explicit TestEvent(int number) { id = number; }
    void Listen(bool /*on*/) override {}
    std::vector<Variant> Variants() const override { return {}; }
    std::string ConditionHelp() const override { return {}; }
};

} // namespace

class SettingsManagerTest : public SceneTest
{
protected:
    engine::Ref<SettingsManager> settings;

    void SetUp() override
    {
        SceneTest::SetUp();
        Reset();
    }

    // Replaces the settings with a new set and registers it. A test can call this midway so that
    // fields changed earlier do not affect its next part.
    void Reset()
    {
        settings = &engine::resources.Create<SettingsManager>();
        KickStarter::SetSettingsManager(settings);
    }
};

TEST_F(SettingsManagerTest, ReadsEveryKindOfSettingAndKeepsTheOtherDefaults)
{
    // Mixes the kinds of values that have to be read: names of enum values, lists of objects, a
    // nested object, a null texture and a colour as four numbers.
    WriteFile("assets/Settings.json", R"({
        "type": "SettingsManager", "movementMethod": "Drag", "players": [{"ID": 4, "isDefault": true}],
        "surfaces": [{"ID": 2, "label": "Wood"}], "saveLabels": {"defaultSaveLabel": "Game"},
        "activeInputs": [{"ID": 7, "inputName": "Journal"}], "sceneAttributes": [{"id": 1}],
        "musicStorages": [{"ID": 1}], "hotspotIconGraphic": {"texture": null}, "dragLineColor": [1, 0, 0, 1]})");
    Start();
    // Starts after the project was opened, so it catches only what reading the settings reports.
    engine::LogCapture log;
    const auto* read = engine::resources.Load<SettingsManager>("Settings");

    ASSERT_TRUE(read);
    // The message is evaluated only if the check fails, and then there is at least one line.
    // Calling front on an empty list would be undefined.
    EXPECT_TRUE(log.Lines().empty()) << log.Lines().front();
    EXPECT_EQ(read->movementMethod, MovementMethod::Drag);
    EXPECT_EQ(read->GetSurface("Wood"), read->GetSurface(2));
    EXPECT_EQ(read->saveLabels.defaultSaveLabel, "Game");
    EXPECT_TRUE(read->GetActiveInput(7));
    EXPECT_FALSE(read->GetActiveInput(1));

    // None of the fields from here on occur in the JSON, so they must keep the values they have by
    // default.
    EXPECT_EQ(read->customSaveFormat, "MMMM dd, yyyy");
    EXPECT_EQ(read->playerSwitching, PlayerSwitching::DoNotAllow);
    EXPECT_EQ(read->inventoryInteractions, InventoryInteractions::Single);
    EXPECT_EQ(read->touchScreenHotspotInput, TouchScreenHotspotInput::TouchTwice);
    EXPECT_EQ(read->cameraPerspective, CameraPerspective::ThreeD);
    EXPECT_FLOAT_EQ(read->defaultSfxVolume, 0.9f);
}

TEST_F(SettingsManagerTest, ATouchActsWhereItLiesUnlessItMovesACursor)
{
    struct Case
    {
        InputMethod input;
        bool hasOffset;
        MovementMethod movement;
        bool actsDirectly;
        bool dragsCursor;
    };
    // A touch acts directly unless the cursor is offset, as row 3 shows. First person cancels the
    // offset again: row 4 has it switched on and still acts directly.
    const Case cases[] = {
        {InputMethod::MouseAndKeyboard, false, MovementMethod::PointAndClick, false, false},
        {InputMethod::MouseAndKeyboard, true, MovementMethod::FirstPerson, false, false},
        {InputMethod::TouchScreen, false, MovementMethod::PointAndClick, true, false},
        {InputMethod::TouchScreen, true, MovementMethod::PointAndClick, false, true},
        {InputMethod::TouchScreen, true, MovementMethod::FirstPerson, true, false},
    };
    // Stored for all rows, so wherever ClickOnHotspot is returned, it was derived from the touch
    // input and not read from the field.
    settings->seeInteractions = SeeInteractions::CursorOverHotspot;
    for (const Case& test : cases)
    {
        SCOPED_TRACE(&test - cases);
        settings->inputMethod = test.input;
        settings->offsetTouchCursor = test.hasOffset;
        settings->movementMethod = test.movement;

        const auto seen = test.actsDirectly ? SeeInteractions::ClickOnHotspot : SeeInteractions::CursorOverHotspot;
        EXPECT_EQ(settings->SeeInteractions(), seen);
        EXPECT_EQ(settings->CanUseCursor(), !test.actsDirectly);
        EXPECT_EQ(settings->CanClickOffInteractionMenu(), test.actsDirectly);
        EXPECT_EQ(settings->MouseOverForInteractionMenu(), !test.actsDirectly);
        EXPECT_EQ(settings->CanDragCursor(), test.dragsCursor);
    }
}

TEST_F(SettingsManagerTest, TheWayOfInteractingDecidesWhatItemsCanDo)
{
    struct Case
    {
        Vel_InteractionMethod method;
        SelectInteractions selection;
        bool cyclesItems;
        bool hasManyItemVerbs;
        bool isTouch;
        bool canSelect;
        bool canDrag;
        RightClickInventory rightClick; ///< without dragging
    };
    constexpr auto clickMenu = SelectInteractions::ClickingMenu;
    constexpr auto context = Vel_InteractionMethod::ContextSensitive;
    constexpr auto custom = Vel_InteractionMethod::CustomScript;
    constexpr auto examines = RightClickInventory::ExaminesItem;
    constexpr auto nothing = RightClickInventory::DoesNothing;
    // Some neighbouring rows differ in a single field to show what tips the result. Choosing the
    // verb first while cycling through items, row 4, rules out dragging, and row 5 without cycling
    // allows it. With the cycling menu, several verbs per item prevent dragging with a mouse, row
    // 7, but not on a touch screen, row 9. Row 10 is the only one in which items cannot be
    // selected at all.
    const Case cases[] = {
        {context, clickMenu, true, true, false, true, true, examines},
        {context, cycleCursor, true, false, false, true, true, examines},
        {custom, clickMenu, true, true, false, true, true, nothing},
        {custom, clickMenu, true, false, false, true, true, examines},
        {chooseVerbFirst, clickMenu, true, true, false, true, false, nothing},
        {chooseVerbFirst, clickMenu, false, true, false, true, true, examines},
        {chooseHotspotFirst, clickMenu, true, true, false, true, true, examines},
        {chooseHotspotFirst, cycleMenu, true, true, false, true, false, examines},
        {chooseHotspotFirst, cycleMenu, true, false, false, true, true, examines},
        {chooseHotspotFirst, cycleMenu, true, true, true, true, true, examines},
        {chooseHotspotFirst, cycleCursor, true, false, false, false, false, nothing},
        {chooseHotspotFirst, cycleCursor, false, false, false, true, false, examines},
        {chooseHotspotFirst, cycleCursor, false, false, true, true, true, examines},
    };
    for (const Case& test : cases)
    {
        SCOPED_TRACE(&test - cases);
        settings->interactionMethod = test.method;
        settings->selectInteractions = test.selection;
        settings->cycleInventoryCursors = test.cyclesItems;
        settings->inventoryInteractions =
            test.hasManyItemVerbs ? InventoryInteractions::Multiple : InventoryInteractions::Single;
        settings->inputMethod = test.isTouch ? InputMethod::TouchScreen : InputMethod::MouseAndKeyboard;
        settings->rightClickInventory = examines;

        // Dragging is switched off first, because a right click does nothing in any row once it is
        // on.
        settings->SetInventoryDragDrop(false);
        EXPECT_EQ(settings->RightClickInventory(), test.rightClick);
        settings->SetInventoryDragDrop(true);
        EXPECT_EQ(settings->RightClickInventory(), nothing);
        // The setting is only a wish. In row 7 it is on, which silences the right click, yet the
        // getter still reports that dragging is not possible.
        EXPECT_EQ(settings->InventoryDragDrop(), test.canDrag);

        // Made anew for each row, so that a message from an earlier row cannot count for this one.
        // The argument true below asks for that message.
        engine::LogCapture log;
        EXPECT_EQ(settings->CanSelectItems(true), test.canSelect);
        EXPECT_EQ(log.Contains("Inventory items cannot be selected"), !test.canSelect);
    }
}

TEST_F(SettingsManagerTest, ListsTheInputsThatTheSettingsNeed)
{
    settings->inputMethod = InputMethod::TouchScreen;
    // The whole text is compared, so order matters as well as content. Each input begins with a
    // line break, followed by its name and kind.
    EXPECT_EQ(settings->GetInputList(), "\nToggleCursor (Button)\nFlashHotspots (Button)\nEndCutscene (Button)"
                                        "\nEndConversation (Button)");

    // Drops the touch screen again, which makes the next list the one for mouse and keyboard.
    Reset();
    settings->movementMethod = MovementMethod::FirstPerson;
    EXPECT_EQ(settings->GetInputList(),
              "\nInteractionA (Button)\nInteractionB (Button)\nCursorHorizontal (Axis)\nCursorVertical (Axis)"
              "\nToggleCursor (Button)\nHorizontal (Axis)\nVertical (Axis)\nRun (Button/Axis)\nToggleRun (Button)"
              "\nJump (Button)\nMouse ScrollWheel (Axis)\nFlashHotspots (Button)\nEndCutscene (Button)"
              "\nEndConversation (Button)");

    Reset();
    auto& cursor = engine::resources.Create<CursorManager>();
    cursor.cursorIcons = {std::make_shared<CursorIcon>()};
    cursor.cursorIcons[0]->label = "Pick up";
    // The icon inputs are taken from the registered CursorManager, so it must be set before the
    // list is requested. The label Pick up becomes Icon_Pickup, with the space removed.
    KickStarter::SetCursorManager(&cursor);
    settings->inputMethod = InputMethod::TouchScreen;
    settings->interactionMethod = chooseVerbFirst;
    settings->runConversationsWithKeys = true;
    EXPECT_EQ(settings->GetInputList(),
              "\nToggleCursor (Button)\nCycleCursors (Button)\nCycleCursorsBack (Button)\nIcon_Pickup (Button)"
              "\nFlashHotspots (Button)\nEndCutscene (Button)\nEndConversation (Button)"
              "\nDialogueOption[1-9] (Buttons)");
}

TEST_F(SettingsManagerTest, KnowsItsPlayersWithAndWithoutSwitching)
{
    auto& anna = Add<Player>("Anna");
    auto& ben = Add<Player>("Ben");
    settings->legacyPlayer = &anna;
    EXPECT_EQ(settings->player(), &anna);
    // Without switching there is one player for everybody, so even the unknown ID 5 leads to the
    // same template.
    EXPECT_EQ(settings->GetPlayerTemplate(5), settings->PlayerTemplate());
    settings->SetDefaultPlayer(&ben);
    EXPECT_EQ(settings->player(), &ben);

    settings->playerSwitching = PlayerSwitching::Allow;
    // With switching, a player not yet in the list is added with the next ID, 0 for Anna and 1 for
    // Ben, and becomes the default. Setting Anna once more finds her entry and makes 0 the default
    // again.
    settings->SetDefaultPlayer(&anna);
    settings->SetDefaultPlayer(&ben);
    EXPECT_EQ(settings->GetPlayerIDArray(), (std::vector{0, 1}));
    EXPECT_EQ(settings->GetDefaultPlayerID(), 1);
    settings->SetDefaultPlayer(&anna);
    EXPECT_EQ(settings->GetDefaultPlayerID(), 0);

    // Instances in the scene are matched to entries by ID. Only Ben is given the one of his entry,
    // so Anna is not listed.
    ben.id = 1;
    EXPECT_EQ(settings->GetAllPlayerInstances(), std::vector{&ben});
    // Entry 1 keeps its ID but loses its player, which makes it the empty one.
    settings->players[1]->playerOb = nullptr;
    EXPECT_EQ(settings->GetEmptyPlayerID(), 1);
}

TEST_F(SettingsManagerTest, UpgradesAndCompletesOlderData)
{
    EXPECT_EQ(settings->AspectRatio(), -1);
    settings->forceAspectRatio = true;
    // Asking for the ratio converts the old flag: it is cleared and the enforcement becomes Fixed.
    // The two checks below hold only after this call.
    EXPECT_EQ(settings->AspectRatio(), 1.5f);
    EXPECT_FALSE(settings->forceAspectRatio);
    EXPECT_EQ(settings->AspectRatioEnforcement(), AspectRatioEnforcement::Fixed);

    // The getter also stores the name it comes up with, as the field shows afterwards.
    EXPECT_EQ(settings->SavePrefix(), "Test");
    EXPECT_EQ(settings->saveFileName, "Test");

    EXPECT_EQ(settings->GetNextAvailableEventID(), 0);
    for (const int id : {3, 0, 1})
        settings->events.push_back(std::make_shared<TestEvent>(id));
    // The lowest gap is filled: with 3, 0 and 1 taken the answer is 2, not 4.
    EXPECT_EQ(settings->GetNextAvailableEventID(), 2);
}

TEST_F(SettingsManagerTest, ASurfaceWithoutALabelIsCalledByItsNumber)
{
    for (const auto& [id, label] : {std::pair(0, "Stone"), std::pair(3, "")})
    {
        // The reference stays valid when the list grows, since the list holds pointers and the
        // surface itself does not move.
        Surface& surface = *settings->surfaces.emplace_back(std::make_shared<Surface>());
        surface.ID = id;
        surface.label = label;
    }
    EXPECT_EQ(settings->GetSurface("Stone"), settings->surfaces[0].get());
    EXPECT_EQ(settings->GetSurface("Surface3"), settings->surfaces[1].get());
    // The name made from the number stands in only for a missing label. Surface 0 is called Stone,
    // so Surface0 finds nothing.
    EXPECT_EQ(settings->GetSurface("Surface0"), nullptr);
}

TEST_F(SettingsManagerTest, KnowsTheLoadingSceneByNumberOrName)
{
    // Already matches the open scene, but has no effect until the loading screen is in use and the
    // scene is chosen by name. Until then the number decides, which is why changing it to 1 turns
    // the answer to false.
    settings->loadingSceneName = "Empty";
    EXPECT_FALSE(settings->IsInLoadingScene());
    settings->useLoadingScreen = true;
    EXPECT_TRUE(settings->IsInLoadingScene());
    settings->loadingScene = 1;
    EXPECT_FALSE(settings->IsInLoadingScene());
    settings->loadingSceneIs = ChooseSceneBy::Name;
    EXPECT_TRUE(settings->IsInLoadingScene());
}
