/*
 * Changes the game at random while a menu with many kinds of element is open, and checks after
 * each change that the menu looks just as it does after being closed and opened again. An element
 * that misses a change shows up as differing pixels. Play runs it all: it seeds the random
 * numbers, makes the game, designs the menu, opens it, lists the changes and then plays its
 * rounds. The two tests differ just in whether the elements are tied to controls on a canvas.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/Toggle.h"
#include "engine/core/Random.h"
#include "engine/graphics/Painter.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/Document.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "menus/JournalPage.h"
#include "menus/elements/MenuButton.h"
#include "menus/elements/MenuCrafting.h"
#include "menus/elements/MenuCycle.h"
#include "menus/elements/MenuDialogList.h"
#include "menus/elements/MenuInventoryBox.h"
#include "menus/elements/MenuJournal.h"
#include "menus/elements/MenuLabel.h"
#include "menus/elements/MenuProfilesList.h"
#include "menus/elements/MenuSavesList.h"
#include "menus/elements/MenuSlider.h"
#include "menus/elements/MenuToggle.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/GlobalVariables.h"
#include "speech/Conversation.h"
#include "speech/RuntimeLanguages.h"
#include "tests/menus/elements/ElementFixture.h"
#include "tests/support/Rounds.h"

using namespace Vel;

/// One menu with nearly everything that menus show of the game, while the game changes.
class OpenMenusTest : public ElementFixture
{
protected:
    using Change = std::pair<const char*, std::function<void()>>;

    // MakeGame and the changes draw from this after Play has seeded it, so adding or moving a draw
    // changes the game that a seed gives.
    engine::Random random;
    // Has to be set before Play, as the design methods read it.
    bool isOnCanvas = false;
    int places = 0; ///< on the canvas
    std::vector<Conversation*> conversations;
    std::vector<Container*> containers;
    std::vector<Change> changes;

    // The pixel position in Play's failure message relies on this width of 1280.
    OpenMenusTest() { engine::painter.OpenInMemory(1280, 720); }

    // Fills rows of eight from the left, then moves down. Place 0 is at -545, 320, place 7 at 540,
    // 320 and place 8 at -545, 278. Steps of 155 and 42 keep controls of 150 by 38 from
    // overlapping.
    engine::Vector2 NextPlace()
    {
        const int place = places++;
        return {static_cast<float>(place % 8 * 155 - 545), static_cast<float>(320 - place / 8 * 42)};
    }

    template <class Element>
    Element& DesignList(const char* title, int slots)
    {
        auto& list = Design<Element>(title);
        list.maxSlots = slots;
        // Without a canvas the list gets no slots to tie, and no places are used up.
        list.uiSlots.resize(isOnCanvas ? slots : 0);
        for (UISlot& slot : list.uiSlots)
            Tie(slot.uiButtonID, engine::Controls::AddButton(CanvasObject(), NextPlace(), {150, 38}, ""));
        return list;
    }
    MenuInventoryBox& DesignBox(Vel_InventoryBoxType type)
    {
        auto& box = DesignList<MenuInventoryBox>(engine::NameOf(type).data(), 4);
        box.inventoryBoxType = type;
        box.displayType = ConversationDisplayType::TextOnly;
        // Red makes it visible in the pictures whether an entry has been read.
        box.markAlreadyRead = true;
        box.alreadyReadFontColour = engine::Color::Red;
        return box;
    }

    /// `add` makes the control.
    template <class Element, class Add>
    Element& DesignControl(const char* title, Add add)
    {
        auto& element = Design<Element>(title);
        if (isOnCanvas) Tie(element.linkedUiID, add(CanvasObject(), NextPlace(), engine::Vector2(150, 38)));
        return element;
    }

    // The change called "hide" picks elements 1 to 5 by index, so the order here decides which
    // ones can vanish: those from DisplaySelected to Options.
    void DesignMenu()
    {
        DesignBox(Vel_InventoryBoxType::Default);
        DesignBox(Vel_InventoryBoxType::DisplaySelected);
        DesignBox(Vel_InventoryBoxType::Container);
        DesignBox(Vel_InventoryBoxType::CollectedDocuments);
        DesignBox(Vel_InventoryBoxType::Objectives);
        auto& options = DesignList<MenuDialogList>("Options", 4);
        options.markAlreadyChosen = true;
        options.alreadyChosenFontColour = engine::Color::Red;
        DesignList<MenuSavesList>("Saves", 4);
        DesignList<MenuProfilesList>("Profiles", 3);

        // These wrappers give the functions one shape for DesignControl, which passes the canvas,
        // the position and the size. They add an empty text where the control takes one.
        const auto addButton = [](auto&&... place) -> auto&
        {
            return engine::Controls::AddButton(place..., "");
        };
        const auto addLabel = [](auto&&... place) -> auto&
        {
            return engine::Controls::AddLabel(place..., "");
        };
        const auto addToggle = [](auto&&... place) -> auto&
        {
            return engine::Controls::AddToggle(place..., "");
        };
        const auto addSlider = [](auto&&... place) -> auto&
        {
            return engine::Controls::AddSlider(place...);
        };
        // Variable 1 is shown twice, inside this button's label and by the label below, so one
        // change has to reach both.
        DesignControl<MenuButton>("Button", addButton).label = "There are [var:1]";
        auto& count = DesignControl<MenuLabel>("Count", addLabel);
        count.labelType = Vel_LabelType::GlobalVariable;
        count.variableID = 1;
        auto& toggle = DesignControl<MenuToggle>("Flag", addToggle);
        toggle.toggleType = Vel_ToggleType::Variable;
        toggle.varID = 2;
        DesignControl<MenuCycle>("Language", addButton).cycleType = Vel_CycleType::Language;
        auto& weather = DesignControl<MenuCycle>("Weather", addButton);
        weather.cycleType = Vel_CycleType::Variable;
        weather.varID = 3;
        auto& volume = DesignControl<MenuSlider>("Volume", addSlider);
        volume.sliderType = Vel_SliderType::Music;
        volume.lineID = 1;
        volume.label = "Volume";

        // Has to follow the designs, as it goes through the elements that exist by now.
        for (const auto& element : design.elements)
            element->fontScaleFactor = 1.2f;
        design.orientation = MenuOrientation::Horizontal;
        design.fitWithinScreen = false;
    }

    void MakeGame()
    {
        SpeechManager& speech = *KickStarter::speechManager();
        speech.Languages = {{.name = "English"}, {.name = "Deutsch"}};
        AddLine(1, "Volume", {"Lautstärke der Musik"}, Vel_TextType::MenuElement);
        AddLine(2, "Letter", {"Ein langer Brief"}, Vel_TextType::Document);
        AddLine(3, "Hello", {"Einen wunderschönen guten Tag"}, Vel_TextType::DialogueOption);
        // Comes after the lines have been added, so that the runtime gets them.
        KickStarter::runtimeLanguages()->TransferFromManager();

        AddVariable(1, VariableType::Integer);
        AddVariable(2, VariableType::Boolean);
        AddVariable(3, VariableType::PopUp).popUps = {"Calm", "A light breeze", "Storm"};
        // IDs run from 1 to 5 because the changes draw from that range. Names grow with the ID,
        // from 3 to 15 letters for items, so another entry also means another length.
        for (int id = 1; id <= 5; ++id)
        {
            AddItem(id, std::string(id * 3, 'a'));
            const auto document = std::make_shared<Document>(id);
            document->title = "Letter";
            // Documents 1, 3 and 5 are translated; 2 and 4 have no line and keep their title in
            // both languages.
            document->titleLineID = id % 2 ? 2 : -1;
            KickStarter::inventoryManager()->documents.push_back(document);
            const auto objective = std::make_shared<Objective>();
            objective->ID = id;
            objective->title = std::string(id * 2, 'o');
            KickStarter::inventoryManager()->objectives.push_back(objective);
        }
        for (int number = 0; number < 3; ++number)
        {
            auto& conversation = Add<Conversation>();
            for (int id = 1; id <= 4; ++id)
            {
                // The texts differ in length between conversations: 1 to 4 letters in the first, 6
                // to 9 in the second and 11 to 14 in the third.
                conversation.options.push_back(
                    std::make_shared<ButtonDialog>(id, std::string(number * 5 + id, 'x'), random.Value() < 0.6f));
                if (id == 2) conversation.options.back()->lineID = 3;
            }
            conversations.push_back(&conversation);
            containers.push_back(&Add<Container>());
            // The containers start with none, one and two items.
            for (int item = 0; item < number; ++item)
                containers.back()->Add(item + 1, 1);
        }
    }

    void ListChanges()
    {
        PlayerInput& input = *KickStarter::playerInput();
        RuntimeInventory& inventory = *KickStarter::runtimeInventory();
        RuntimeDocuments& documents = *KickStarter::runtimeDocuments();
        RuntimeObjectives& objectives = *KickStarter::runtimeObjectives();
        // Gives 1 to 5, as the upper end is left out. The remainder by 3 then gives valid indices
        // for the three conversations and containers.
        const auto id = [this] { return random.Range(1, 6); };
        // Asked afresh at the time of a change, since other changes start and end conversations.
        // It can be null, so the options are touched after a check.
        const auto talk = [this, &input] { return input.activeConversation.Get(); };
        changes = {
            {"language", [] { Options::SetLanguage(1 - Options::GetLanguage()); }},
            {"number", [=] { GlobalVariables::SetIntegerValue(1, id() * id() * 1000); }},
            {"flag", [=] { GlobalVariables::SetBooleanValue(2, id() % 2); }},
            {"weather", [=] { GlobalVariables::GetVariable(3)->SetIntegerValue(id() % 3); }},
            {"add item",
             [=, &inventory] { inventory.playerInvCollection->Add(std::make_shared<InvInstance>(id(), 1)); }},
            {"use item up", [=, &inventory] { inventory.Remove(id()); }},
            {"select item", [=, &inventory] { inventory.SelectItemByID(id(), SelectItemMode::Use); }},
            {"deselect item", [&inventory] { inventory.SetNull(); }},
            {"open container", [=, this] { containers[id() % 3]->Open(); }},
            {"close container",
             [&input]
             {
                 if (input.activeContainer) input.activeContainer->Close();
             }},
            {"fill container", [=, this] { containers[id() % 3]->Add(id(), 1); }},
            {"collect", [=, &documents] { documents.AddToCollection(id()); }},
            {"lose", [=, &documents] { documents.RemoveFromCollection(id()); }},
            {"read", [=, &documents] { documents.OpenDocument(id()); }},
            {"objective", [=, &objectives] { objectives.SetObjectiveState(id(), id() % 2); }},
            {"cancel", [=, &objectives] { objectives.CancelObjective(id()); }},
            {"talk", [=, this, &input] { input.activeConversation = conversations[id() % 3]; }},
            {"fall silent", [&input] { input.activeConversation = nullptr; }},
            {"option",
             [=]
             {
                 // The remainder plus one gives the option IDs 1 to 4; a draw of 4 becomes 1 and 5
                 // becomes 2.
                 if (talk()) talk()->SetOptionState(id() % 4 + 1, id() % 2, false);
             }},
            {"rename option",
             [=]
             {
                 if (talk()) talk()->RenameOption(id() % 4 + 1, std::string(id(), 'n'), -1);
             }},
            {"choose",
             [=]
             {
                 // Here the remainder is an index from 0 to 3, not an ID.
                 if (talk()) talk()->options[id() % 4]->hasBeenChosen = id() % 2;
             }},
            {"hide", [=, this] { menu->elements[id()]->SetIsVisible(id() % 2); }},
            {"save", [] { SaveSystem::SaveNewGame(); }},
            {"delete save",
             [=]
             {
                 // The ID is drawn blindly, so there may be no such save.
                 if (SaveSystem::DoesSaveExist(id())) SaveSystem::DeleteSave(id());
             }},
            {"profile", [=] { KickStarter::options()->RenameProfile(std::string(id() * 2, 'p')); }},
            {"volume", [=] { Options::SetMusicVolume(static_cast<float>(id()) / 6); }},
        };
    }

    /// Once controls have faded to their colours.
    std::vector<std::uint8_t> TakePicture()
    {
        Run(0.2);
        return engine::painter.ReadPixels();
    }

    void Reopen()
    {
        // The pause gives the menu time to close before it is opened anew.
        menu->TurnOff(false);
        Run(0.1);
        menu->TurnOn(false);
    }

    void Play()
    {
        settings->useProfiles = true;
        random = engine::Random(FirstSeed());
        MakeGame();
        DesignMenu();
        Open();
        ListChanges();

        std::string done;
        for (int round = 0; round < Rounds(25); ++round)
        {
            const auto& [name, apply] = changes[random.Range(0, static_cast<int>(changes.size()))];
            // Keeps the whole path to a difference, since an earlier change may have led up to it.
            done += std::string(name) + ", ";
            apply();
            // Taken before Reopen, which would wipe out the very difference that is looked for.
            const std::vector<std::uint8_t> live = TakePicture();
            Reopen();
            const std::vector<std::uint8_t> anew = TakePicture();
            // Finds the first byte that differs. With four bytes to a pixel and 1280 pixels to a
            // row, byte 5128 is pixel 1282, reported as 2, 1.
            const auto place = std::ranges::mismatch(live, anew).in1 - live.begin();
            ASSERT_TRUE(live == anew) << "at " << place / 4 % 1280 << ", " << place / 4 / 1280 << " after " << done;
        }
    }
};

// `SEED=12 ROUNDS=20` plays another game for longer.

TEST_F(OpenMenusTest, LookAsTheyWouldAfterBeingOpenedAgain)
{
    // isOnCanvas is still false here, so no element is tied to a canvas control.
    Play();
}

TEST_F(OpenMenusTest, LookSoOnCanvasesToo)
{
    isOnCanvas = true;
    Play();
}
