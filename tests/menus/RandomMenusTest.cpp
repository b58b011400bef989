#include "engine/canvas/EventSystem.h"
#include "engine/canvas/RectTransform.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Screen.h"
#include "engine/resources/Resources.h"
#include "engine/input/Input.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuInventoryBox.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAsset.h"
#include "scripting/GlobalVariables.h"
#include "speech/Conversation.h"
#include "tests/menus/MenuGame.h"
#include "tests/support/Rounds.h"
#include <gtest/gtest.h>

using namespace Vel;

/// A player with any device in a game that is all menus. After each frame, what must always hold is looked at.
class RandomMenusTest : public testing::Test
{
protected:
    using enum engine::Control;
    using enum engine::TouchPhase;

    /// What can be clicked: a slot of a menu, or a hotspot.
    struct Target
    {
        std::string name;
        engine::Ref<Menu> menu;
        engine::Ref<MenuElement> element;
        int slot = 0;
        engine::Rect place; ///< in pixels from the lower left
    };

    static constexpr std::array devices = {"MouseAndKeyboard", "TouchScreen", "KeyboardOrController"};
    static constexpr std::array ways = {"ContextSensitive", "ChooseInteractionThenHotspot",
                                        "ChooseHotspotThenInteraction"};

    engine::LogCapture log;
    MenuGame game;
    engine::Random dice;
    std::vector<std::string> acts;
    std::vector<Target> shown; ///< in the last frame
    bool usesPointer = false;  ///< for the click that is made now

    RandomMenusTest() { current = this; }
    ~RandomMenusTest() override
    {
        current = nullptr;
        for (const std::string& act : acts)
        {
            if (HasFailure()) std::cout << act << "\n";
        }
    }

    template <class List>
    const auto& Choose(const List& from)
    {
        return from[static_cast<std::size_t>(dice.Range(0, static_cast<int>(std::size(from))))];
    }
    bool Toss() { return dice.Range(0, 2) == 0; }

    static PlayerMenus& Menus() { return *KickStarter::playerMenus(); }
    static PlayerInput* Input() { return KickStarter::playerInput(); }
    static GameState State() { return KickStarter::stateHandler()->gameState(); }
    static InputMethod Device() { return KickStarter::settingsManager()->inputMethod; }

    void Begin()
    {
        game.Begin();
        acts.push_back(game.settings + game.transition + (game.isOnCanvas ? " on canvases" : " drawn"));
        EventManager::OnMenuElementClick.Clear();
        EventManager::OnMenuElementClick.Add(&OnClick);
        Wait(0.5f);
    }

    // --- What is there ---

    static engine::Rect FindPlace(const Menu& menu, const MenuElement& element, int slot)
    {
        if (const engine::RectTransform* transform = element.GetRectTransform(slot))
        {
            const auto corners = transform->GetWorldCorners();
            return {corners[0].x, corners[0].y, corners[2].x - corners[0].x, corners[2].y - corners[0].y};
        }
        const engine::Rect rect = menu.GetRectAbsolute(element.GetSlotRectRelative(slot));
        return {rect.x, static_cast<float>(engine::Screen::GetHeight()) - rect.YMax(), rect.width, rect.height};
    }

    static std::vector<Target> FindSlots()
    {
        std::vector<Target> slots;
        for (Menu* menu : PlayerMenus::GetMenus(true))
        {
            for (const auto& element : menu->elements)
            {
                const bool isShown = menu->IsEnabled() && element->IsVisible() && element->isClickable;
                for (int slot = 0; isShown && slot < element->numSlots; ++slot)
                {
                    const std::string name = menu->title + "/" + element->title + engine::ToText(slot);
                    slots.push_back({name, menu, element.get(), slot, FindPlace(*menu, *element, slot)});
                }
            }
        }
        return slots;
    }

    static std::vector<Target> FindHotspots()
    {
        std::vector<Target> hotspots;
        for (const Hotspot* hotspot : engine::scenes.FindAll<Hotspot>())
        {
            const engine::Vector2 place(
                KickStarter::CameraMain()->WorldToScreen(hotspot->GetTransform().GetPosition()));
            hotspots.push_back({hotspot->GetName(), {}, {}, 0, {place.x, place.y, 0, 0}});
        }
        return hotspots;
    }

    // --- What must always hold ---

    inline static RandomMenusTest* current = nullptr;

    static void OnClick(Menu* /*menu*/, MenuElement* element, int slot, int /*mouseState*/)
    {
        if (!current) return;

        const auto target = std::ranges::find_if(current->shown, [&](const Target& target)
                                                 { return target.element.Get() == element && target.slot == slot; });
        const bool wasShown = target != current->shown.end();
        EXPECT_TRUE(wasShown) << element->title << slot;
        if (wasShown && current->usesPointer)
            EXPECT_TRUE(target->place.Contains(engine::input.GetPointerPosition())) << target->name;
    }

    void Frames(int count)
    {
        for (int frame = 0; frame < count; ++frame)
        {
            game.RunFrame();
            shown = FindSlots();
            if (!KickStarter::sceneChanger()->IsLoading()) Check();
        }
    }
    void Wait(float seconds) { Frames(static_cast<int>(seconds * 60)); }

    void Check()
    {
        const bool isPaused = Menus().ArePauseMenusOn();
        EXPECT_EQ(State() == GameState::Paused, isPaused);
        EXPECT_EQ(engine::clock.timeScale == 0, isPaused);

        const engine::SceneObject* selected = Menus().eventSystem ? Menus().eventSystem->GetSelected() : nullptr;
        EXPECT_TRUE(!selected || selected->IsActive()) << selected->name;
        ExpectNoComplaint();
    }

    void ExpectNoComplaint()
    {
        // Of what the player, or the choice of settings, can't have now
        constexpr std::array allowed = {"Cannot save at this time", "cannot be selected with this combination",
                                        "Invalid character", "as a Conversation is currently active"};
        for (const std::string& line : log.Lines())
        {
            const bool isComplaint = line.starts_with("Warning:") || line.starts_with("Error:");
            const auto isIn = [&](const char* part) { return engine::Contains(line, part); };
            EXPECT_TRUE(!isComplaint || std::ranges::any_of(allowed, isIn)) << line;
        }
        log.Clear();
    }

    // --- The player ---

    static void Report(engine::InputEvent event) { engine::input.Report(std::move(event)); }

    void Press(engine::Control control, int frames = 3)
    {
        Report(engine::ControlChange{control});
        Frames(frames);
        Report(engine::ControlChange{control, 0});
        Frames(2);
    }

    void Click(engine::Vector2 place, int frames = 3)
    {
        usesPointer = true;
        switch (Device())
        {
        case InputMethod::MouseAndKeyboard:
            Report(engine::PointerMove{place});
            Frames(2);
            Press(MouseLeft, frames);
            break;
        case InputMethod::TouchScreen:
            Report(engine::TouchReport{0, Began, place});
            Frames(frames);
            Report(engine::TouchReport{0, Ended, place});
            Frames(2);
            break;
        case InputMethod::KeyboardOrController:
            usesPointer = false;
            if (Input()) Input()->SetSimulatedCursorPosition(place);
            Frames(2);
            Press(ButtonSouth, frames);
            break;
        }
        usesPointer = false;
    }

    engine::Vector2 ChoosePlace()
    {
        std::vector<Target> targets = FindSlots();
        for (const Target& hotspot : FindHotspots())
            targets.push_back(hotspot);
        const engine::Vector2 anywhere(dice.Range(0.0f, 1280.0f), dice.Range(0.0f, 720.0f));
        targets.push_back({"anywhere", {}, {}, 0, {anywhere.x, anywhere.y, 0, 0}});
        const Target& target = Choose(targets);
        acts.back() += " " + target.name;
        return target.place.Center();
    }

    void Drag()
    {
        const bool hasFinger = Device() == InputMethod::TouchScreen;
        const auto move = [&](engine::Vector2 place) {
            hasFinger ? Report(engine::TouchReport{0, Moved, place}) : Report(engine::PointerMove{place});
        };
        const engine::Vector2 from = ChoosePlace();
        if (hasFinger) Report(engine::TouchReport{0, Began, from});
        else
        {
            move(from);
            Frames(1);
            Report(engine::ControlChange{MouseLeft});
        }
        engine::Vector2 place = from;
        for (int step = 0; step < 3; ++step)
        {
            Frames(dice.Range(1, 4));
            place = ChoosePlace();
            move(place);
        }
        if (hasFinger) Report(engine::TouchReport{0, Toss() ? Ended : Canceled, place});
        else Report(engine::ControlChange{MouseLeft, 0});
        Frames(1);
    }

    void PressAnything()
    {
        constexpr std::array controls = {Tab,        Tab,        Up,        Down,        Left,        Right,
                                         Return,     A,          Backspace, PadUp,       PadDown,     PadLeft,
                                         PadDown,    PadRight,   PadDown,   ButtonStart, ButtonSouth, ButtonSouth,
                                         ButtonEast, MouseRight, WheelUp,   WheelDown};
        const engine::Control control = Choose(controls);
        acts.back() += " " + std::string(engine::NameOf(control));
        Press(control, dice.Range(1, 8));
    }

    // --- What scripts do meanwhile ---

    void RunScript()
    {
        Menu& menu = *Choose(PlayerMenus::GetMenus());
        MenuElement& element = *Choose(menu.elements);
        RuntimeInventory& inventory = *KickStarter::runtimeInventory();
        const int id = dice.Range(0, 9);
        const std::vector<std::pair<std::string, std::function<void()>>> scripts = {
            {"on " + menu.title,
             [&]
             {
                 if (menu.appearType == AppearType::Manual) menu.TurnOn(Toss());
             }},
            {"crossfade " + menu.title,
             [&]
             {
                 if (menu.appearType == AppearType::Manual) Menus().CrossFade(&menu);
             }},
            {"off " + menu.title, [&] { menu.TurnOff(Toss()); }},
            {"lock " + menu.title,
             [&]
             {
                 menu.ForceOff();
                 menu.isLocked = !menu.isLocked;
             }},
            {"hide or show " + element.title, [&] { element.SetIsVisible(!element.IsVisible()); }},
            {"language", [] { Options::SetLanguage(1 - Options::GetLanguage()); }},
            {"screen", [&] { engine::Screen::SetResolution(Toss() ? 1280 : 2400, Toss() ? 720 : 1080, false); }},
            {"save",
             []
             {
                 if (!Menus().IsSavingLocked()) SaveSystem::SaveGame(1);
             }},
            {"load",
             []
             {
                 if (SaveSystem::DoesSaveExist(1)) SaveSystem::LoadGame(1);
             }},
            {"scene", [&] { KickStarter::sceneChanger()->ChangeScene(Toss() ? "quay" : "inn", true); }},
            {"get or hold",
             [&]
             {
                 if (!inventory.IsCarryingItem(id)) inventory.Add(id);
                 else inventory.SelectItemByID(id, SelectItemMode::Use);
             }},
            {"lose", [&] { inventory.Remove(id); }},
            {"open the box", [] { engine::scenes.FindFirst<Container>()->Open(); }},
            {"read", [&] { KickStarter::runtimeDocuments()->OpenDocument(id % 3); }},
            {"aim", [&] { KickStarter::runtimeObjectives()->SetObjectiveState(id % 3, id % 2); }},
            {"talk",
             []
             {
                 if (State() == GameState::Normal) engine::scenes.FindFirst<Conversation>()->Interact();
             }},
        };
        const auto& [name, run] = Choose(scripts);
        acts.back() += " " + name;
        if (!KickStarter::sceneChanger()->IsLoading()) run();
    }

    void Act()
    {
        const int kind = dice.Range(0, 10);
        if (kind < 2) RunScript();
        else if (kind < 3) Drag();
        else if (kind < 5) PressAnything();
        else Click(ChoosePlace(), dice.Range(1, 6));
        Frames(dice.Range(0, 3) ? dice.Range(0, 20) : dice.Range(0, 60));
    }

    // --- The end ---

    void CloseEverything()
    {
        acts.emplace_back("close everything");
        engine::Screen::SetResolution(1280, 720, false);
        for (int turn = 0; turn < 6; ++turn)
        {
            for (Menu* menu : PlayerMenus::GetMenus(true))
            {
                menu->isLocked = false;
                if (menu->CanPause()) menu->TurnOff();
            }
            KickStarter::runtimeInventory()->SetNull();
            if (Input()) Input()->EndConversation();
            if (Input()) Input()->SetSimulatedCursorPosition({640, 100});
            Report(engine::PointerMove{{640, 100}});
            Wait(1);
        }
        EXPECT_EQ(State(), GameState::Normal);
        EXPECT_FALSE(Menus().IsMouseOverMenu() || Menus().IsMouseOverInteractionMenu());
        for (const Menu* menu : PlayerMenus::GetMenus(true))
            EXPECT_TRUE(menu->IsOff() || menu->title == "Bag" || menu->title == "Label") << menu->title;
    }

    /// The first click counts.
    void RingTheBell()
    {
        acts.emplace_back("ring the bell");
        const SettingsManager& settings = *KickStarter::settingsManager();
        if (settings.ChoosesVerbFirst())
            KickStarter::playerCursor()->SetCursor(KickStarter::cursorManager()->GetCursorIconFromID(0));
        const int before = GlobalVariables::GetIntegerValue(3);
        const std::vector<Target> hotspots = FindHotspots();
        Click(std::ranges::find(hotspots, "Bell", &Target::name)->place.Center());
        const bool asksForVerb = Menus().AreInteractionMenusOn();
        Wait(0.3f);
        EXPECT_TRUE(asksForVerb || GlobalVariables::GetIntegerValue(3) > before);
    }
};

/// `SEED=12` begins there, and `ACTS=3,40` leaves out all other acts: so one finds those that matter.
TEST_F(RandomMenusTest, StayInOrderWhateverHappens)
{
    const char* list = std::getenv("ACTS");
    const std::vector<std::string> chosen = engine::Split(list ? list : "", ",");
    for (int round = 0; round < Rounds(8) && !HasFailure(); ++round)
    {
        const int seed = FirstSeed() + round;
        SCOPED_TRACE("SEED=" + engine::ToText(seed));
        dice.Seed(static_cast<std::uint64_t>(seed) * 1000);
        acts.clear();
        game.isOnCanvas = Toss();
        game.transition = Toss()
                              ? R"("fadeSpeed": 0.2, "transitionType": "Fade", "uiTransitionType": "CanvasGroupFade")"
                              : R"("fadeSpeed": 0)";
        game.settings = std::string(R"("inputMethod": ")") + Choose(devices) + R"(", "interactionMethod": ")" +
                        Choose(ways) + R"(", "touchScreenHotspotInput": "TouchDown", )";
        for (const char* option :
             {R"("selectInteractions": "CyclingMenuAndClickingHotspot")", R"("cancelInteractions": "ClickOffMenu")",
              R"("inventoryInteractions": "Multiple")", R"("selectInventoryDisplay": "HideFromMenu")",
              R"("inventoryDragDrop": true)", R"("touchUpWhenPaused": true)", R"("canReorderItems": true)",
              R"("allowGameplayDuringConversations": true)", R"("clickUpInteractions": true)"})
        {
            if (dice.Range(0, 4) == 0) game.settings += std::string(option) + ", ";
        }
        Begin();
        for (int act = 0; act < 60 && !HasFailure(); ++act)
        {
            if (list && std::ranges::find(chosen, engine::ToText(act)) == chosen.end()) continue;

            dice.Seed(static_cast<std::uint64_t>(seed) * 1000 + static_cast<std::uint64_t>(act) + 1);
            acts.push_back(engine::ToText(act));
            Act();
        }
        if (!HasFailure()) CloseEverything();
        if (!HasFailure()) RingTheBell();
    }
}

TEST_F(RandomMenusTest, KeysReachWhateverCanBeClicked)
{
    game.settings = R"("inputMethod": "KeyboardOrController", )";
    for (const bool isOnCanvas : {false, true})
    {
        game.isOnCanvas = isOnCanvas;
        Begin();
        for (const char* title : {"Notes", "Options", "Pause"})
        {
            Menu& menu = *PlayerMenus::GetMenuWithName(title);
            menu.TurnOn(false);
            Frames(5);
            const auto findSelected = [&]() -> std::string
            {
                const engine::SceneObject* object = Menus().eventSystem ? Menus().eventSystem->GetSelected() : nullptr;
                const auto isSelected = [&](const Target& slot)
                {
                    if (isOnCanvas) return object && slot.element->GetObjectToSelect(slot.slot) == object;
                    return slot.element.Get() == menu.selected_element.Get() && slot.slot == menu.selected_slot;
                };
                const auto slot = std::ranges::find_if(shown, isSelected);
                return slot == shown.end() ? "nothing" : slot->name;
            };
            std::vector<std::string> reached = {findSelected()};
            for (std::size_t index = 0; index < reached.size(); ++index)
            {
                for (const engine::Control direction : {PadUp, PadDown, PadLeft, PadRight})
                {
                    const auto from = std::ranges::find(shown, reached[index], &Target::name);
                    ASSERT_NE(from, shown.end()) << reached[index];
                    menu.Select(from->element, from->slot);
                    Frames(3);
                    Press(direction);
                    const std::string now = findSelected();
                    if (std::ranges::find(reached, now) == reached.end()) reached.push_back(now);
                }
            }
            for (const Target& slot : shown)
                EXPECT_TRUE(slot.menu.Get() != &menu || std::ranges::count(reached, slot.name) > 0) << slot.name;
            menu.TurnOff(false);
            Frames(5);
        }
    }
}

/// With each device, drawn by the framework or on canvases, a player sees the same after the same choices.
TEST_F(RandomMenusTest, TheSameChoicesLeadToTheSame)
{
    const auto findChoices = []
    {
        std::vector<Target> choices = FindSlots();
        const Menu* leading = nullptr; // by keys
        for (const Target& slot : choices)
        {
            if (slot.menu->IsBlocking() || slot.menu->title == "Answers") leading = slot.menu;
        }
        std::erase_if(choices,
                      [=](const Target& slot)
                      {
                          const std::string_view type = slot.element->GetType().GetShortName();
                          return type == "MenuSlider" || type == "MenuInput" || slot.menu->title == "Corner" ||
                                 (leading && slot.menu.Get() != leading);
                      });
        if (State() != GameState::Normal) return choices;
        for (const Target& hotspot : FindHotspots())
            choices.push_back(hotspot);
        return choices;
    };
    const auto choose = [this](const Target& choice)
    {
        if (!choice.menu || !choice.menu->CanCurrentlyKeyboardControl(State())) return Click(choice.place.Center());
        choice.menu->Select(choice.element, choice.slot);
        Frames(3);
        Press(ButtonSouth);
    };

    for (int round = 0; round < Rounds(2) && !HasFailure(); ++round)
    {
        const int seed = FirstSeed() + round;
        std::vector<std::string> first;
        for (int player = 0; player < 6 && !HasFailure(); ++player)
        {
            game.isOnCanvas = player >= 3;
            game.settings = std::string(R"("inputMethod": ")") + devices[player % 3] + R"(", "interactionMethod": ")" +
                            ways[seed % 2] +
                            R"(", "touchScreenHotspotInput": "TouchDown", "inventoryDisableLeft": false, )";
            acts.clear();
            Begin();
            dice.Seed(static_cast<std::uint64_t>(seed));
            for (std::size_t turn = 0; turn < 25 && !HasFailure(); ++turn)
            {
                const std::vector<Target> choices = findChoices();
                std::string seen = "rung " + engine::ToText(GlobalVariables::GetIntegerValue(3));
                for (const Target& choice : choices)
                    seen += ", " + choice.name + (choice.element ? " " + choice.element->GetLabel(choice.slot, 0) : "");
                if (player == 0) first.push_back(seen);
                ASSERT_EQ(seen, first[turn]) << "SEED=" << seed;
                if (!choices.empty())
                {
                    const Target& choice = Choose(choices);
                    acts.push_back(choice.name);
                    choose(choice);
                }
                Wait(1.2f);
            }
        }
    }
}

/// With items that are dragged, a canvas hears of a press when it begins, while it is held, and when it ends.
TEST_F(RandomMenusTest, APressTakesOneItemOutOfTheChest)
{
    for (const char* device : devices)
    {
        for (const bool isOnCanvas : {false, true})
        {
            SCOPED_TRACE(std::string(device) + (isOnCanvas ? " on a canvas" : ""));
            game.isOnCanvas = isOnCanvas;
            game.settings = std::string(R"("inventoryDragDrop": true, "inputMethod": ")") + device + R"(", )";
            Begin();
            auto& chest = *engine::scenes.FindFirst<Container>();
            chest.Open();
            Wait(0.5f);
            auto& box = *engine::Cast<MenuInventoryBox>(PlayerMenus::GetElementWithName("Chest", "Content"));
            box.containerSelectMode = ContainerSelectMode::MoveToInventory;
            const auto countAfter = [&](auto press)
            {
                press();
                Wait(0.5f);
                return chest.invCollection->GetCount(false);
            };
            const auto click = [&](int frames)
            { return [=, this, &box] { Click(FindPlace(*box.ParentMenu(), box, 0).Center(), frames); }; };
            EXPECT_EQ(countAfter(click(10)), 4);
            EXPECT_EQ(countAfter(click(2)), 3);
            if (Device() != InputMethod::KeyboardOrController) continue;

            Input()->SetCanKeyboardControlMenusDuringGameplay(true);
            box.ParentMenu()->Select(&box, 0);
            Frames(3);
            EXPECT_EQ(countAfter([&] { Press(ButtonSouth, 10); }), 2);
        }
    }
}

TEST_F(RandomMenusTest, ThePressThatClosesTheVerbsOfAnItemDragsAnother)
{
    game.isOnCanvas = true;
    for (const char* device : {"MouseAndKeyboard", "TouchScreen"})
    {
        game.settings =
            std::string(R"("inventoryDragDrop": true, "inventoryDropLookNoDrag": true, "dragThreshold": 0.02,
            "inventoryInteractions": "Multiple", "interactionMethod": "ChooseHotspotThenInteraction",
            "cancelInteractions": "ClickOffMenu", "inputMethod": ")") +
            device + R"(", )";
        Begin();
        RuntimeInventory& inventory = *KickStarter::runtimeInventory();
        Menus().EnableInteractionMenus(inventory.GetInstance(1).get());
        Wait(0.5f);
        EXPECT_TRUE(Menus().AreInteractionMenusOn());

        const MenuElement& bag = *PlayerMenus::GetElementWithName("Bag", "Items");
        const engine::Vector2 place = FindPlace(*bag.ParentMenu(), bag, 2).Center();
        Report(engine::PointerMove{place});
        Report(engine::TouchReport{0, Began, place});
        if (Device() == InputMethod::MouseAndKeyboard) Report(engine::ControlChange{MouseLeft});
        Frames(10);
        EXPECT_FALSE(Menus().AreInteractionMenusOn());
        EXPECT_EQ(inventory.SelectedItem(), KickStarter::inventoryManager()->GetItem(2)) << device;
    }
}

TEST_F(RandomMenusTest, VerbsThatMoveToThePointerStay)
{
    game.isOnCanvas = true;
    game.settings = R"("interactionMethod": "ChooseHotspotThenInteraction", )";
    Begin();
    for (const engine::Vector2 place : {engine::Vector2(500, 200), {800, 300}})
    {
        Report(engine::PointerMove{place});
        Wait(0.5f);
        EXPECT_FALSE(Menus().AreInteractionMenusOn());
        Menus().EnableInteractionMenus(KickStarter::runtimeInventory()->GetInstance(1).get());
        Wait(0.5f);
        EXPECT_TRUE(Menus().AreInteractionMenusOn());
    }
}

/// A finger on a drawn menu, which acts when it lifts.
TEST_F(RandomMenusTest, ATapMeansTheSlotThatItIsOn)
{
    const auto tap = [this](const char* menu, const char* element, int slot)
    {
        const MenuElement& tapped = *PlayerMenus::GetElementWithName(menu, element);
        Click(FindPlace(*tapped.ParentMenu(), tapped, slot).Center());
        Wait(0.5f);
    };
    static std::string combined;
    for (const bool dragsItems : {false, true})
    {
        game.settings = R"("inputMethod": "TouchScreen", "touchUpWhenPaused": true, "inventoryDragDrop": )" +
                        std::string(dragsItems ? "true, " : "false, ");
        Begin();
        const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
        Click({640, 100}); // elsewhere
        Wait(0.5f);
        tap("Bag", "Items", 1);
        EXPECT_EQ(inventory.lastClickedInstance, inventory.GetInstance(1)) << dragsItems;
        if (dragsItems) continue;

        combined.clear();
        EventManager::OnInventoryCombine.Add(+[](InvItem* one, InvItem* other)
                                             { combined += one->label + " and " + other->label; });
        tap("Bag", "Items", 2);
        EXPECT_EQ(combined, "Rope and Hook");
    }
}

/// Whatever the right click does with the item in hand, the slot below it doesn't add anything.
TEST_F(RandomMenusTest, ARightClickOnASlotActsOnTheItemInHand)
{
    game.isOnCanvas = true;
    static std::string examined;
    struct Case
    {
        const char* way;
        const char* effect;
        std::string examined;
        bool isKept;
        const char* device = "MouseAndKeyboard";
    };
    for (const Case& test : {Case{"ContextSensitive", "DeselectsItem", "", false},
                             {"ContextSensitive", "ExaminesItem", "Rope", true},
                             {"ContextSensitive", "DoesNothing", "", false},
                             {"ChooseInteractionThenHotspot", "DeselectsItem", "", false},
                             {"ChooseInteractionThenHotspot", "ExaminesItem", "", false},
                             {"ChooseHotspotThenInteraction", "ExaminesItem", "", false},
                             {"ContextSensitive", "DeselectsItem", "", false, "KeyboardOrController"},
                             {"ContextSensitive", "ExaminesItem", "Rope", true, "KeyboardOrController"}})
    {
        game.settings = std::string(R"("interactionMethod": ")") + test.way + R"(", "rightClickInventory": ")" +
                        test.effect + R"(", "cycleInventoryCursors": false, "inputMethod": ")" + test.device + R"(", )";
        Begin();
        auto& looking = engine::resources.Create<ActionListAsset>("Look");
        for (const auto& item : KickStarter::inventoryManager()->items)
            item->lookActionList = &looking;
        EventManager::OnInventoryInteract.Clear();
        EventManager::OnInventoryInteract.Add(+[](InvItem* item, int) { examined += item->label; });
        RuntimeInventory& inventory = *KickStarter::runtimeInventory();
        const MenuElement& bag = *PlayerMenus::GetElementWithName("Bag", "Items");
        for (const bool hasChest : {false, true})
        {
            SCOPED_TRACE(std::string(test.device) + " " + test.way + " " + test.effect +
                         (hasChest ? " beside the chest" : ""));
            if (hasChest) engine::scenes.FindFirst<Container>()->Open();
            Wait(0.5f);
            examined.clear();
            inventory.SetNull();
            inventory.SelectItemByID(1, SelectItemMode::Use);
            const engine::Vector2 place = FindPlace(*bag.ParentMenu(), bag, 2).Center();
            Report(engine::PointerMove{place});
            Input()->SetSimulatedCursorPosition(place);
            Frames(2);
            const engine::Control button = Device() == InputMethod::MouseAndKeyboard ? MouseRight : ButtonEast;
            Press(button, 5);
            EXPECT_EQ(examined, test.examined);
            EXPECT_EQ(inventory.SelectedItem() != nullptr, test.isKept);
            inventory.SetNull();
            Press(button, 5);
            if (test.way == std::string("ContextSensitive")) EXPECT_EQ(examined, test.examined + "Hook");
        }
    }
    EventManager::OnInventoryInteract.Clear();
}

TEST_F(RandomMenusTest, EachFingerOnACanvasTapsByItself)
{
    game.isOnCanvas = true;
    for (const char* device : {"MouseAndKeyboard", "TouchScreen"})
    {
        SCOPED_TRACE(device);
        game.settings = std::string(R"("inputMethod": ")") + device + R"(", )";
        Begin();
        RuntimeInventory& inventory = *KickStarter::runtimeInventory();
        const MenuElement& bag = *PlayerMenus::GetElementWithName("Bag", "Items");
        const auto put = [&](int finger, engine::TouchPhase phase, engine::Vector2 place)
        {
            Report(engine::TouchReport{finger, phase, place});
            Frames(3);
        };
        const auto expectTaps = [&]
        {
            for (const int slot : {1, 2, 1})
            {
                const engine::Vector2 place = FindPlace(*bag.ParentMenu(), bag, slot).Center();
                put(1, Began, place);
                put(1, Ended, place);
                Wait(0.5f);
                EXPECT_EQ(inventory.SelectedItem(), inventory.GetInstance(slot)->invItem.Get());
                inventory.SetNull();
            }
        };
        expectTaps();
        const engine::Vector2 edge(640, 100);
        put(0, Began, edge);
        Wait(0.5f);
        expectTaps();
        put(0, Ended, edge);

        // Two on the same slot are no tap, whichever leaves first.
        const engine::Vector2 place = FindPlace(*bag.ParentMenu(), bag, 1).Center();
        for (const int first : {0, 1})
        {
            put(0, Began, place);
            put(1, Began, place);
            put(first, Ended, place);
            put(1 - first, Ended, place);
            Wait(0.5f);
            EXPECT_FALSE(inventory.SelectedItem());
        }
        expectTaps();
    }
}
