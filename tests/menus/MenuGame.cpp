/*
 * Writes a small game to disk, with its menus, scenes, managers and project, and starts it for
 * tests to play. The menus come from one table of plans. isOnCanvas decides how they are written:
 * with elements linked to the objects of a canvas template, or with sizes and positions for menus
 * drawn without one. The JSON is put together as text by Fill and Join. Begin ends the running
 * application, writes the files anew and starts the game last, once they are in place.
 */
#include "tests/menus/MenuGame.h"
#include "engine/core/Text.h"
#include <vector>

namespace
{

/// An element, with more fields of its designer data.
struct Part
{
    std::string type;
    std::string title;
    // JSON members without braces or a leading comma, for MakeElements puts the comma in front.
    // May be empty, as for the players list.
    std::string fields;
    int slots = 0; ///< of a list
    // Slots in a row. It is a divisor in MakeCanvas, so it must not be 0.
    int columns = 1;
};

/// A menu.
struct Plan
{
    // Also names the files of the menu and its canvas, is the target of Crossfade, and is compared
    // in WriteMenus for special cases. Renaming a menu means changing the Crossfade calls and
    // those comparisons too.
    std::string title;
    engine::Vector2 place; ///< in percent of the screen
    // JSON members as in Part, but they must not be empty: WriteMenus adds more after a comma
    // without checking.
    std::string fields;
    std::vector<Part> parts;
};

struct Value
{
    std::string text;
    Value(std::string text) : text(std::move(text)) {}
    Value(const char* text) : text(text) {}
    Value(float number) : text(engine::ToText(number)) {}
    Value(std::integral auto number) : text(engine::ToText(number)) {}
};

/// $0 stands for the first value.
std::string Fill(std::string text, const std::vector<Value>& values)
{
    // Goes down from the highest index, since otherwise $1 would also match the start of $10. Text
    // put in is searched again for the lower placeholders, so a value must not contain a dollar
    // sign followed by a lower number. With no values the loop does not run.
    for (std::size_t index = values.size(); index-- > 0;)
        text = engine::ReplaceAll(text, "$" + engine::ToText(index), values[index].text);
    return text;
}

// Has to stand before plans, which reads it: objects at this level of a file are initialised in
// the order of their definition.
const std::string pauses = R"("pauseWhenEnabled": true, "autoSelectFirstVisibleElement": true)";

std::string Crossfade(const std::string& menu)
{
    return Fill(R"("label": "$0", "buttonClickType": "Crossfade", "switchMenuTitle": "$0")", {menu});
}

// The way is Next or Previous: it is the label and also completes ShiftNext or ShiftPrevious. The
// list is the title of an element in the same menu. The shift of 2 is one row in a list with two
// columns.
std::string Scroll(const std::string& list, const std::string& way)
{
    return Fill(R"("label": "$1", "buttonClickType": "OffsetElementSlot", "inventoryBoxTitle": "$0",
        "shiftInventory": "Shift$1", "shiftAmount": 2, "onlyShowWhenEffective": true)",
                {list, way});
}

// The order matters: a menu's position becomes its ID, and an element's position decides its ID,
// its height on the canvas and its constant IDs. Some lists have fewer slots than there is to
// show, which gives the scroll buttons work: the bag has 4 slots for the five kinds of item
// carried at the start, the answers 3 for four options.
const std::vector<Plan> plans = {
    {"Bag",
     {14, 30},
     R"("appearType": "DuringGameplay")",
     {{"MenuInventoryBox", "Items", R"("canBeLooped": false)", 4, 2},
      {"MenuButton", "Earlier", Scroll("Items", "Previous")},
      {"MenuButton", "Later", Scroll("Items", "Next")},
      {"MenuButton", "Bench", Crossfade("Workbench")},
      {"MenuButton", "Break", R"("label": "Pause", "buttonClickType": "SimulateInput", "inputAxis": "Menu")"}}},
    {"Workbench",
     {14, 75},
     R"("appearType": "Manual")",
     {{"MenuCrafting", "Ingredients", R"("numSlots": 2)", 2, 2},
      {"MenuCrafting", "Product", R"("craftingType": "Output", "numSlots": 1)", 1},
      {"MenuButton", "Leave bench", R"("label": "Leave", "buttonClickType": "TurnOffMenu", "doFade": true)"}}},
    {"Chest",
     {86, 30},
     R"("appearType": "OnContainer")",
     {{"MenuLabel", "Owner", R"("labelType": "ActiveContainer")"},
      {"MenuInventoryBox", "Content", R"("inventoryBoxType": "Container")", 4, 2},
      {"MenuButton", "Deeper", Scroll("Content", "Next")},
      {"MenuButton", "Higher", Scroll("Content", "Previous")},
      {"MenuButton", "Shut", R"("label": "Shut", "buttonClickType": "TurnOffMenu", "doFade": true)"}}},
    {"Corner", {95, 95}, R"("appearType": "MouseOver")", {{"MenuButton", "To notes", Crossfade("Notes")}}},
    {"Held",
     {86, 75},
     R"("appearType": "WhileInventorySelected")",
     {{"MenuInventoryBox", "In hand", R"("inventoryBoxType": "DisplaySelected")", 1}}},
    {"Answers",
     {50, 85},
     R"("appearType": "DuringConversation")",
     {{"MenuDialogList", "Options", R"("markAlreadyChosen": true)", 3},
      {"MenuButton", "More answers", Scroll("Options", "Next")}}},
    {"Verbs",
     {50, 50},
     R"("appearType": "OnInteraction")",
     {{"MenuInteraction", "Verb list", R"("fixedIcon": false)", 3},
      {"MenuInventoryBox", "With", R"("inventoryBoxType": "HotspotBased", "limitToDefinedInteractions": false)", 2}}},
    {"Notes",
     {50, 50},
     R"("appearType": "Manual", )" + pauses,
     {{"MenuJournal", "Diary", R"("pages": [{"text": "One"}, {"text": "Two"}, {"text": "Three"}])"},
      {"MenuButton", "Turn",
       R"("label": "Turn", "buttonClickType": "OffsetJournal", "inventoryBoxTitle": "Diary",
         "shiftInventory": "ShiftNext", "loopJournal": true)"},
      {"MenuInventoryBox", "Papers", R"("inventoryBoxType": "CollectedDocuments")", 2},
      {"MenuInventoryBox", "Aims", R"("inventoryBoxType": "Objectives")", 2},
      {"MenuLabel", "Aim", R"("labelType": "SelectedObjective")"},
      {"MenuButton", "Shut notes", R"("label": "Shut", "buttonClickType": "TurnOffMenu", "doFade": true)"}}},
    {"Page",
     {50, 50},
     R"("appearType": "OnViewDocument", )" + pauses,
     {{"MenuLabel", "Heading", R"("labelType": "DocumentTitle")"},
      {"MenuJournal", "Text", R"("journalType": "DisplayActiveDocument")"},
      {"MenuButton", "Next page",
       R"("label": "Next", "buttonClickType": "OffsetJournal", "inventoryBoxTitle": "Text",
         "shiftInventory": "ShiftNext", "onlyShowWhenEffective": true)"},
      {"MenuButton", "Shut page", R"("label": "Shut", "buttonClickType": "TurnOffMenu", "doFade": true)"}}},
    {"Options",
     {50, 50},
     R"("appearType": "Manual", )" + pauses,
     {{"MenuCycle", "Language", R"("cycleType": "Language")"},
      {"MenuCycle", "Weather", R"("cycleType": "Variable", "varID": 1, "rightClickGoesBack": true)"},
      {"MenuToggle", "Subtitles", R"("toggleType": "Subtitles")"},
      {"MenuToggle", "Lamp", R"("toggleType": "Variable", "varID": 2)"},
      {"MenuSlider", "Music", R"("sliderType": "Music", "numberOfSteps": 5)"},
      {"MenuInput", "Name", R"("label": "Anna")"},
      {"MenuProfilesList", "Players", "", 2},
      {"MenuButton", "To pause", Crossfade("Pause")}}},
    {"Pause",
     {50, 50},
     R"("appearType": "OnInputKey", "toggleKey": "Menu", )" + pauses,
     {{"MenuButton", "Resume", R"("label": "Resume", "buttonClickType": "TurnOffMenu", "doFade": true)"},
      {"MenuSavesList", "Save", R"("saveListType": "Save")", 2},
      {"MenuSavesList", "Load", R"("saveListType": "Load")", 2},
      {"MenuButton", "To options", Crossfade("Options")},
      {"MenuButton", "To diary", Crossfade("Notes")}}},
    {"Subtitles",
     {50, 96},
     R"("appearType": "WhenSpeechPlays", "forceSubtitles": true, "ignoreMouseClicks": true)",
     {{"MenuLabel", "Line", R"("labelType": "DialogueLine")"}}},
    {"Label",
     {50, 44},
     R"("appearType": "OnHotspot", "ignoreMouseClicks": true)",
     {{"MenuLabel", "Place", R"("labelType": "Hotspot")"}}},
};

// On the screen below, 12 by 5 percent are 153.6 by 36 pixels.
const engine::Vector2 slotSize = {12, 5}; ///< in percent of the screen
// MakeCanvas repeats these numbers as referenceResolution in its JSON; both have to change
// together.
const engine::Vector2 screen = {1280, 720};
constexpr float gap = 6;

/// The templates for the controls are those of the game that shows every element.
std::string ControlFor(const std::string& elementType)
{
    if (elementType == "MenuToggle") return R"("template": "Toggle")";
    if (elementType == "MenuSlider") return R"("template": "Slider")";
    if (elementType == "MenuInput") return R"("template": "InputField")";
    return R"("template": "Button")";
}

std::string Join(const std::vector<std::string>& parts)
{
    return engine::Join(parts, ",\n");
}

/// The canvas, with an object for each slot. Their constant IDs count on from 2.
std::string MakeCanvas(const Plan& plan)
{
    const engine::Vector2 size = slotSize * screen / 100;
    std::vector<std::string> objects;
    // Measured from the upper left of the panel. Both grow while the slots are laid out and end as
    // the panel's size, with a gap left at the right and the bottom.
    float y = gap, width = 0;
    for (const Part& part : plan.parts)
    {
        const int count = std::max(part.slots, 1);
        for (int slot = 0; slot < count; ++slot)
        {
            // Rows fill first: in two columns slot 3 gets column 1 and row 1. In the first
            // element, where y is 6, that is the place (165.6, 48) and a width of 325.2.
            const auto column = static_cast<float>(slot % part.columns), row = static_cast<float>(slot / part.columns);
            const engine::Vector2 place =
                engine::Vector2(gap, y) + engine::Vector2(column, row) * (size + engine::Vector2(gap, gap));
            width = std::max(width, place.x + size.x + gap);
            const bool isText = part.type == "MenuLabel" || part.type == "MenuJournal";
            // The numbers run on over all parts from 2, because the panel has 1. MakeElements
            // counts in the same way and the two must stay in step, or elements would be linked to
            // the wrong objects.
            const std::string rect = Fill(
                R"({"type": "ConstantID", "constantID": $0}, {"type": "RectTransform", "anchorMin": [0, 1], "anchorMax": [0, 1], "sizeDelta": [$1, $2]})",
                {objects.size() + 2, size.x, size.y});
            // The anchor is the panel's upper left corner and the position is the object's middle,
            // with y pointing up. For the slot at (165.6, 48) this gives (242.4, -66).
            objects.push_back(Fill(
                R"({"name": "$0", "position": [$1, $2], $3"components": [$4$5]})",
                {part.title, place.x + size.x / 2, -place.y - size.y / 2, isText ? "" : ControlFor(part.type) + ", ",
                 rect,
                 isText ? R"(, {"type": "Label", "isRaycastTarget": false, "style": {"size": 18, "anchor": "Center"}})"
                        : ""}));
        }
        // Rounds up to whole rows: 4 slots in two columns make (4 + 1) / 2 = 2 rows, and y goes
        // from 6 to 90.
        y += static_cast<float>((count + part.columns - 1) / part.columns) * (size.y + gap);
    }
    // Offset from the middle of the screen. The bag at (14, 30) gives (-460.8, -144), and the sign
    // of y is turned in the call below, which puts it above the middle.
    const engine::Vector2 middle = (plan.place - engine::Vector2(50, 50)) * screen / 100;
    // The panel's constant ID 1 is what WriteMenus gives as rectTransformID. Whether the panel
    // catches the mouse hangs on the mere presence of the word ignoreMouseClicks in the plan,
    // whatever its value.
    return Fill(R"({"name": "$0", "components": [{"type": "Canvas"}, {"type": "CanvasGroup"}, {"type": "CanvasScaler",
            "scaling": "ScaleWithScreenSize", "referenceResolution": [1280, 720], "screenMatch": "Expand"}], "children": [
            {"name": "Panel", "position": [$1, $2], "components": [{"type": "ConstantID", "constantID": 1},
              {"type": "RectTransform", "sizeDelta": [$3, $4]}, {"type": "Image", "sprite": "panel", "border": 12, "isRaycastTarget": $6}], "children": [$5]}]})",
                {plan.title + " canvas", middle.x, -middle.y, width, y, Join(objects),
                 engine::Contains(plan.fields, "ignoreMouseClicks") ? "false" : "true"});
}

std::string MakeElements(const Plan& plan, bool isOnCanvas)
{
    std::vector<std::string> elements;
    // Starts where MakeCanvas starts. The bag's four item slots take 2 to 5 and its next button 6.
    int id = 2;
    for (const Part& part : plan.parts)
    {
        std::string fields = Fill(R"("type": "$0", "ID": $1, "title": "$2")", {part.type, elements.size(), part.title});
        if (!part.fields.empty()) fields += ", " + part.fields;
        if (part.slots > 0) fields += Fill(R"(, "maxSlots": $0)", {part.slots});
        if (part.type == "MenuInventoryBox" || part.type == "MenuCrafting" || part.type == "MenuInteraction")
            fields += R"(, "displayType": "TextOnly")";
        // A list links one object per slot, another element a single one, just as many as
        // MakeCanvas made. Without a canvas there is nothing to link, and size, grid and textures
        // are given instead.
        if (isOnCanvas && part.slots > 0)
        {
            std::vector<std::string> slots;
            for (int slot = 0; slot < part.slots; ++slot)
                slots.push_back(Fill(R"({"uiButtonID": $0})", {id++}));
            fields += R"(, "uiSlots": [)" + Join(slots) + "]";
        }
        else if (isOnCanvas) fields += Fill(R"(, "linkedUiID": $0)", {id++});
        else
            fields += Fill(
                R"(, "sizeType": "Manual", "slotSize": [$0, $1], "slotSpacing": 0.4, "orientation": "Grid", "gridWidth": $2,
              "singleSlotBackgrounds": true, "backgroundTexture": "plate", "highlightTexture": "light", "fontScaleFactor": 1.4)",
                {slotSize.x, slotSize.y, part.columns});
        elements.push_back("{" + fields + "}");
    }
    return Join(elements);
}

} // namespace

void MenuGame::WriteMenus() const
{
    std::vector<std::string> names;
    for (const Plan& plan : plans)
    {
        std::string fields = plan.fields;
        if (plan.title != "Corner") fields += ", " + transition;
        if (isOnCanvas)
        {
            WriteFile("templates/" + plan.title + " canvas.json", MakeCanvas(plan));
            fields += Fill(R"(, "menuSource": "EngineUiTemplate", "canvas": "$0 canvas", "rectTransformID": 1)",
                           {plan.title});
            // These two menus go by the cursor; the others stay where their canvas puts the panel.
            if (plan.title == "Label") fields += R"(, "uiPositionType": "FollowCursor")";
            if (plan.title == "Verbs") fields += R"(, "uiPositionType": "AppearAtCursorAndFreeze")";
        }
        else
        {
            const std::string place = plan.title == "Label"   ? "FollowCursor"
                                      : plan.title == "Verbs" ? "AppearAtCursorAndFreeze"
                                                              : "Manual";
            fields += Fill(R"(, "positionType": "$0", "manualPosition": [$1, $2], "backgroundTexture": "panel")",
                           {place, plan.place.x, plan.place.y});
        }
        // The list of names still lacks this menu, so its size is the position in plans: the bag
        // gets 0, the workbench 1.
        WriteFile("assets/menus/" + plan.title + ".json",
                  Fill(R"({"type": "Menu", "id": $0, "title": "$1", $2, "elements": [$3]})",
                       {names.size(), plan.title, fields, MakeElements(plan, isOnCanvas)}));
        names.push_back("\"menus/" + plan.title + "\"");
    }
    WriteFile("assets/managers/menu.json",
              R"({"type": "MenuManager", "pauseTexture": "bar", "menus": [)" + Join(names) + "]}");
}

void MenuGame::WriteScene(const std::string& name) const
{
    // Both scenes get this same content, since the name only chooses the file. Buttons refer to
    // interactions by the name of their object, so the two must agree. The linked IDs are those of
    // the inventory written in Begin, and the box holds five of them for the chest's 4 slots. Ring
    // adds 1 to variable 3, which leaves a trace of the bell being used.
    WriteFile("scenes/" + name + ".json", R"({"objects": [
  {"name": "GameEngine", "components": [
    {"type": "KickStarter"}, {"type": "MultiSceneChecker"}, {"type": "SceneSettings"}, {"type": "EventManager"},
    {"type": "ActionListManager"}, {"type": "LocalVariables"}, {"type": "PlayerInput"}, {"type": "PlayerInteraction"},
    {"type": "PlayerMovement"}, {"type": "PlayerCursor"}, {"type": "PlayerQTE"}, {"type": "NavigationManager"},
    {"type": "Dialog"}, {"type": "MenuSystem"}, {"type": "MenuPreview"}]},
  {"name": "MainCamera", "tag": "MainCamera", "position": [0, 0, -10], "components": [
    {"type": "Camera", "size": 3.6, "background": [0.5, 0.6, 0.7]}, {"type": "AudioListener"}, {"type": "MainCamera", "fadeTexture": "bar"}]},
  {"name": "Box", "position": [-2, 2], "components": [{"type": "BoxCollider"}, {"type": "SpriteRenderer", "sprite": "key"},
    {"type": "Container", "items": [{"linkedID": 7, "count": 1}, {"linkedID": 5, "count": 2}, {"linkedID": 8, "count": 1}, {"linkedID": 6, "count": 1}, {"linkedID": 3, "count": 1}]},
    {"type": "RememberContainer", "constantID": 11},
    {"type": "Hotspot", "hotspotName": "Box", "provideUseInteraction": true, "useButtons": [{"iconID": 0, "interaction": "Open the box"}]}]},
  {"name": "Sailor", "position": [0, 2], "components": [{"type": "BoxCollider"}, {"type": "SpriteRenderer", "sprite": "sailor"}, {"type": "NPC"},
    {"type": "Hotspot", "hotspotName": "Sailor", "provideUseInteraction": true, "useButtons": [{"iconID": 1, "interaction": "Talk to the sailor"}],
      "provideLookInteraction": true, "lookButton": {"interaction": "Look at the sailor"}}]},
  {"name": "Bell", "position": [2, 2], "components": [{"type": "BoxCollider"}, {"type": "SpriteRenderer", "sprite": "hook"},
    {"type": "Hotspot", "hotspotName": "Bell", "provideUseInteraction": true,
      "useButtons": [{"iconID": 0, "interaction": "Ring"}, {"iconID": 1, "interaction": "Ring"}],
      "provideInvInteraction": true, "invButtons": [{"invID": 2, "interaction": "Ring"}]}]},
  {"name": "Open the box", "components": [{"type": "Interaction", "actions": [{"type": "ActionContainerOpen", "container": "Box"}]}]},
  {"name": "Talk to the sailor", "components": [{"type": "Interaction", "actions": [{"type": "ActionConversation", "conversation": "Talk"}]}]},
  {"name": "Look at the sailor", "components": [{"type": "Interaction", "actions": [{"type": "ActionSpeech", "speaker": "Sailor", "isBackground": true, "messageText": "Ahoy."}]}]},
  {"name": "Ring", "components": [{"type": "Interaction", "actions": [{"type": "ActionVarSet", "variableID": 3, "setVarMethod": "IncreaseByValue", "intValue": 1}]}]},
  {"name": "Talk", "components": [{"type": "ConstantID", "constantID": 12}, {"type": "Conversation", "options": [
    {"ID": 0, "label": "The tide", "dialogueOption": "Answer"},
    {"ID": 1, "label": "The wind", "dialogueOption": "Answer", "autoTurnOff": true},
    {"ID": 2, "label": "The fish", "dialogueOption": "Answer"},
    {"ID": 3, "label": "Farewell", "conversationAction": "Stop"}]}]},
  {"name": "Answer", "components": [{"type": "DialogueOption", "actions": [{"type": "ActionSpeech", "speaker": "Sailor", "messageText": "Well."}]}]}
]})");
}

void MenuGame::Begin()
{
    application.reset();
    // The source path is relative, so the tests must run from the directory that contains the
    // tests folder. Without overwrite_existing a second Begin in the same folder would fail on the
    // files already there.
    std::filesystem::copy("tests/data/menus", folder.path / "game",
                          std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
    // The scene names have to match those written below. The input Menu is the toggle key of the
    // pause menu and also what the bag's Pause button simulates.
    WriteFile("project.json", R"({"name": "Menus", "scenes": ["quay", "inn"],
  "layers": ["Default", "Ignore Raycast", "DistantHotspot", "NavMesh", "BackgroundImage"],
  "inputs": [
    {"name": "Horizontal", "controls": ["Right", "PadRight"], "opposite": ["Left", "PadLeft"]},
    {"name": "Vertical", "controls": ["Up", "PadUp"], "opposite": ["Down", "PadDown"]},
    {"name": "Menu", "controls": ["Tab", "ButtonStart"]},
    {"name": "InteractionA", "controls": ["ButtonSouth"]},
    {"name": "InteractionB", "controls": ["ButtonEast"]},
    {"name": "CursorHorizontal", "controls": ["RightStickRight"], "opposite": ["RightStickLeft"]},
    {"name": "CursorVertical", "controls": ["RightStickUp"], "opposite": ["RightStickDown"]}]})");
    // The settings member is placed between two others, so it must be empty or end with a comma.
    WriteFile("assets/managers/settings.json", R"({"type": "SettingsManager", "cameraPerspective": "TwoD",
  "movementMethod": "None", "spawnPersistentEngineTemplate": false, "useProfiles": true, )" +
                                                   settings + R"("maxSaves": 3})");
    // The recipe takes rope and hook, both carried from the start, which fits the workbench's two
    // ingredient slots, and yields the grapnel. Three documents and three objectives are defined
    // for lists with 2 slots.
    WriteFile("assets/managers/inventory.json", R"({"type": "InventoryManager", "items": [
    {"id": 0, "label": "Key", "tex": "key", "carryOnStart": true, "canCarryMultiple": true, "count": 3},
    {"id": 1, "label": "Rope", "tex": "rope", "carryOnStart": true},
    {"id": 2, "label": "Hook", "tex": "hook", "carryOnStart": true},
    {"id": 3, "label": "Grapnel", "tex": "hook"},
    {"id": 4, "label": "Fish", "tex": "key", "carryOnStart": true},
    {"id": 5, "label": "Coin", "tex": "key", "carryOnStart": true, "canCarryMultiple": true, "maxCount": 5},
    {"id": 6, "label": "Map", "tex": "key"},
    {"id": 7, "label": "Net", "tex": "rope"}, {"id": 8, "label": "Oar", "tex": "hook"}],
  "documents": [
    {"ID": 0, "title": "Letter", "carryOnStart": true, "pages": [{"text": "Dear Anna"}, {"text": "Yours"}]},
    {"ID": 1, "title": "Bill", "carryOnStart": true, "pages": [{"text": "3 coins"}]},
    {"ID": 2, "title": "Chart", "carryOnStart": true, "pages": [{"text": "Here"}]}],
  "objectives": [{"ID": 0, "title": "Go"}, {"ID": 1, "title": "Stay"}, {"ID": 2, "title": "Sing"}],
  "recipes": [{"id": 0, "label": "Grapnel", "ingredients": [{"itemID": 1}, {"itemID": 2}], "resultID": 3}]})");
    WriteFile("assets/managers/variables.json", R"({"type": "VariablesManager", "vars": [
    {"id": 1, "label": "Weather", "type": "PopUp", "popUps": ["Calm", "Breeze", "Storm"]},
    {"id": 2, "label": "Lamp", "type": "Boolean"}, {"id": 3, "label": "Rung", "type": "Integer"}]})");
    WriteScene("quay");
    WriteScene("inn");
    WriteMenus();
    // Clears what an earlier run may have left in this folder; if it does not exist, nothing
    // happens. It has to come before Start.
    std::filesystem::remove_all(folder.path / "data");
    Start();
}
