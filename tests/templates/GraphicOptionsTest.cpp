/*
 * Tests the menu for graphic options, from the lists that the player sees, through the text stored
 * in a global variable, to the engine's quality settings. The fixture sets two quality levels and
 * builds a menu with five lists, whose entries the tests choose as a player would. `SaveAndApply`
 * writes the variable and applies it, while `Apply` works from the text already stored, which lets
 * a test put in a text of its own. The last test is about scrolling within an open list instead.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Toggle.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "menus/elements/MenuCycle.h"
#include "templates/AutoScroll.h"
#include "templates/GraphicOptionsUI.h"
#include "tests/menus/elements/ElementFixture.h"

using namespace Vel;
using namespace Vel::Templates::GraphicOptions;
using engine::quality;

/// A menu with all the lists. The one for the resolutions belongs to an element of the menu.
class GraphicOptionsTest : public ElementFixture
{
protected:
    GVar& variable = AddVariable(1, VariableType::String);
    GraphicOptionsUI* ui = nullptr;
    engine::Dropdown *resolutions, *preset, *antiAliasing, *textures, *verticalSync;

    GraphicOptionsTest()
    {
        variable.label = "GraphicOptionsData";
        variable.link = VarLink::OptionsData;
        quality.SetLevels({{"Fast", 1, 1, 0}, {"Fine", 4, 0, 1}});

        auto& cycle = Design<MenuCycle>("Resolution");
        cycle.cycleUIBasis = CycleUIBasis::Dropdown;
        engine::SceneObject& canvas = CanvasObject();
        resolutions = &Tie(cycle.linkedUiID, AddList(canvas, {}));
        preset = &AddList(canvas, {"Fast", "Fine", "Custom"});
        auto& group = AddObject("Advanced");
        group.SetParent(&canvas, false);
        group.AddComponent<engine::RectTransform>();
        antiAliasing = &AddList(group, {"Off", "2", "4", "8"});
        textures = &AddList(group, {"Full", "Half", "Quarter"});
        verticalSync = &AddList(group, {"Off", "On"});

        ui = &canvas.AddComponent<GraphicOptionsUI>();
        ui->unusedAdvancedOptions = GraphicOptionsUI::UnusedAdvancedOptions::NonInteractable;
        ui->advancedOptionsCanvasGroup = &group.AddComponent<engine::CanvasGroup>();
        ui->resolutionDropdown = &resolutions->Owner();
        ui->qualityPresetDropdown = &preset->Owner();
        ui->antiAliasingDropdown = &antiAliasing->Owner();
        ui->textureQualityDropdown = &textures->Owner();
        ui->vSyncDropdown = &verticalSync->Owner();
        Open();
        Reopen();
    }
    // The quality settings are shared by the whole program, so the levels are taken away again for
    // the tests that follow.
    ~GraphicOptionsTest() override { quality.SetLevels({}); }

    static engine::Dropdown& AddList(engine::SceneObject& parent, std::vector<std::string> options)
    {
        return engine::Controls::AddDropdown(parent, {}, {100, 20}, std::move(options));
    }
    // Time passes after each switch, so that the menu is really off before it is turned on again.
    void Reopen()
    {
        menu->TurnOff(false);
        Run(0.1);
        menu->TurnOn(false);
        Run(0.1);
    }
    // One digit for each list, in the order preset, anti-aliasing, textures, vertical sync. Each
    // digit is the index of an entry and not the setting itself; the resolution is left out.
    std::string ShownValues() const
    {
        std::string text;
        for (const engine::Dropdown* list : {preset, antiAliasing, textures, verticalSync})
            text += std::to_string(list->GetValue());
        return text;
    }
};

TEST_F(GraphicOptionsTest, StoresAndAppliesWhatThePlayerChooses)
{
    // Preset 1 is "Fine": its 4 samples are entry 2 of "Off, 2, 4, 8", its texture limit 0 is
    // "Full", and its vertical sync is "On".
    EXPECT_EQ(ShownValues(), "1201");
    EXPECT_EQ(resolutions->caption->text, ui->GetResolutionLabel(engine::Screen::GetResolution()));
    EXPECT_FALSE(ui->advancedOptionsCanvasGroup->isInteractable);

    preset->Choose(0);
    EXPECT_EQ(quality.GetLevel(), 0);
    EXPECT_EQ(ShownValues(), "0210") << "anti-aliasing is too expensive to change at once";

    // Entry 2 is "Custom", which is no quality level: it only opens the advanced lists and leaves
    // the level at 0.
    preset->Choose(2);
    EXPECT_TRUE(ui->advancedOptionsCanvasGroup->isInteractable);
    EXPECT_EQ(quality.GetLevel(), 0);
    preset->Choose(0);
    // Changing a single setting turns the preset from "Fast" to "Custom", hence the first 2 in the
    // values below.
    textures->Choose(2);
    EXPECT_EQ(ShownValues(), "2220");
    EXPECT_TRUE(ui->advancedOptionsCanvasGroup->isInteractable);

    ui->SaveAndApply();
    // The stored preset is 0 although the list shows 2: it keeps the level on which the custom
    // values are based, and `usingAdvancedOptions` tells that they count.
    EXPECT_EQ(variable.TextValue(),
              R"({"screenResolutionIndex":0,"isFullScreen":false,"qualityPresetIndex":0,"usingAdvancedOptions":true,)"
              R"("antiAliasingLevel":2,"textureQualityLevel":2,"vSyncCount":0})");
    // The stored 2 is an index into the list, whose entry there is 4 samples.
    EXPECT_EQ(quality.GetAntiAliasing(), 4);
    EXPECT_EQ(quality.GetTextureLimit(), 2);

    // Changed behind the menu's back, so that `Apply` has to bring the limit of 2 back from the
    // stored text.
    quality.SetTextureLimit(0);
    ui->Apply();
    Reopen();
    EXPECT_EQ(ShownValues(), "2220");
    EXPECT_EQ(resolutions->options.size(), ui->Resolutions().size());
}

TEST_F(GraphicOptionsTest, GivesTheWindowItsSize)
{
    // Index 1 picks the second of the sizes passed below, 640 by 360.
    const GraphicOptionsData data{.screenResolutionIndex = 1};
    data.Apply({{1280, 720}, {640, 360}});
    RunFrame();
    EXPECT_EQ(engine::Screen::GetWidth(), 640);
    EXPECT_EQ(engine::Screen::GetHeight(), 360);
}

TEST_F(GraphicOptionsTest, BearsAnyStoredText)
{
    engine::LogCapture log;
    // The bad resolution is logged without stopping the rest: the preset, which the text doesn't
    // name, ends up as 0, and the anti-aliasing of 77 as 8, the highest in the list.
    variable.SetTextValue(R"({"screenResolutionIndex":99,"usingAdvancedOptions":true,"antiAliasingLevel":77})");
    ui->Apply();
    EXPECT_TRUE(log.Contains("Invalid resolution index."));
    EXPECT_EQ(quality.GetLevel(), 0);
    EXPECT_EQ(quality.GetAntiAliasing(), 8);

    // This isn't complete JSON, so there is no data to return, and the log names the variable and
    // its text.
    variable.SetTextValue("[7");
    EXPECT_FALSE(ui->GetSaveData());
    EXPECT_TRUE(log.Contains("Variable GraphicOptionsData has invalid value: [7"));

    // A variable of another type doesn't count as found, and its old text must stay as it was.
    variable.type = VariableType::Integer;
    ui->SaveAndApply();
    EXPECT_TRUE(log.Contains("Could not apply Graphic Options data because no Global String variable was found"));
    EXPECT_EQ(variable.TextValue(), "[7");
}

TEST_F(GraphicOptionsTest, KeepsTheSelectedEntryInView)
{
    // A list of ten entries, of which a window shows three
    engine::Dropdown& dropdown = AddList(CanvasObject(), {});
    dropdown.options.resize(10);
    dropdown.SetValueSilently(5);
    const auto addPart = [](engine::SceneObject& parent, const char* name, engine::Vector2 size)
    {
        auto& object = AddObject(name);
        object.SetParent(&parent, false);
        auto& rect = object.AddComponent<engine::RectTransform>();
        rect.SetSize(size);
        return &rect;
    };
    const engine::RectTransform* window = addPart(dropdown.Owner(), "Scrollbar", {100, 60});
    engine::RectTransform* content = addPart(dropdown.Owner(), "Content", {100, 200});
    std::vector<engine::RectTransform*> entries;
    for (int index = 0; index < 10; ++index)
    {
        entries.push_back(addPart(content->Owner(), "Entry", {100, 20}));
        // Entries lie below each other in steps of 20, so entry 5 is at -100 and out of a window
        // that is 60 high until the content is scrolled.
        entries.back()->SetAnchoredPosition({0, -20.0f * static_cast<float>(index)});
        entries.back()->Owner().AddComponent<engine::Toggle>();
    }

    dropdown.Owner().AddComponent<AutoScroll>().OnSubmit();
    // From the chosen entry down to the last and then up to the first, so that scrolling is tried
    // in both directions and at both ends.
    for (const int index : {5, 6, 7, 8, 9, 8, 7, 6, 5, 4, 3, 2, 1, 0})
    {
        entries[index]->GetComponent<engine::Toggle>()->Select();
        // No frame has run since the selection, so the entry must already be in view.
        const engine::Vector2 place(entries[index]->GetTransform().GetPosition());
        EXPECT_TRUE(window->ContainsScreenPoint(place, nullptr)) << index;
    }
}
