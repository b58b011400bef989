/*
 * Breaks a small sample game in one place at a time, plays it, and compares the warnings and
 * errors with those expected. For each entry of the table MakeGame copies the sample afresh and
 * replaces one piece of text in one file; Play then starts the copy without a window, runs it for
 * up to 60 frames and returns what was logged. Both the number of messages and their order count,
 * so a message that is repeated, missing or unexpected fails the test, as does any message for an
 * entry that is no mistake.
 */
#include "engine/app/Application.h"
#include "engine/core/Log.h"
#include "tests/support/TemporaryFolder.h"
#include <fstream>
#include <gtest/gtest.h>
#include <sstream>

namespace fs = std::filesystem;

/// A maker's mistakes in a small game: each is told once, and the game goes on.
class MistakesTest : public testing::Test
{
protected:
    // One change to the sample and what it should cause. `file` is relative to the game's folder.
    // Each message is only a part of the line expected at its place, while the list as a whole
    // must be complete: an empty one means that the game has nothing to say about the change.
    struct Mistake
    {
        std::string file;
        std::string right; ///< empty for a file that should not be there
        // Takes the place of `right`, or is the whole content of the file where `right` is empty.
        std::string wrong;
        std::vector<std::string> messages; ///< in this order
    };

    // A relative path, so the tests have to run from the folder that contains "tests".
    const fs::path original = "tests/data/hut";
    TemporaryFolder folder;

    void MakeGame(const Mistake& mistake) const
    {
        const fs::path file = folder.path / "game" / mistake.file;
        // Clears away the last mistake, as changes must not add up. Only "game" is removed; the
        // "data" folder beside it stays from one entry to the next.
        fs::remove_all(folder.path / "game");
        fs::copy(original, folder.path / "game", fs::copy_options::recursive);

        std::stringstream content;
        // A file that should not be there has nothing to read. The text then stays empty, and
        // searching it for an empty `right` gives place 0, where `wrong` is put in.
        if (!mistake.right.empty()) content << std::ifstream(file).rdbuf();
        std::string text = content.str();
        const std::size_t place = text.find(mistake.right);
        // Fails when the sample no longer contains the text, since the entry would otherwise test
        // an unchanged game. The ASSERT leaves only MakeGame, so Play still runs for that entry.
        ASSERT_NE(place, std::string::npos) << mistake.right;
        // A new file may lie in a folder that the sample lacks, such as "old" for "old/stove.svg".
        fs::create_directories(file.parent_path());
        // Only the first match is replaced, so `right` must hold enough of its surroundings to
        // pick out the place that is meant.
        std::ofstream(file) << text.replace(place, mistake.right.size(), mistake.wrong);
    }

    /// Returns the warnings and errors.
    std::vector<std::string> Play() const
    {
        // Begins before the game is made, so that messages from its construction and start are
        // caught as well.
        engine::LogCapture log;
        engine::Application game(
            {.gameFolder = folder.path / "game", .dataFolder = folder.path / "data", .headless = true});
        const bool isRunning = game.Start();
        // If the start fails no frame is run, but what was logged up to then is still returned.
        // The 60 frames give mistakes that show only during play, such as a script that would
        // never end, the time to appear, and a message logged in every frame would be counted each
        // time.
        for (int frame = 0; isRunning && frame < 60; ++frame)
            game.RunFrame(engine::Application::fixedFrame);

        std::vector<std::string> lines = log.Lines();
        // Other lines may change without harm, so only those that begin with "Warning" or "Error"
        // are kept, in the order they were logged.
        std::erase_if(lines, [](const std::string& line)
                      { return !line.starts_with("Warning") && !line.starts_with("Error"); });
        return lines;
    }
};

TEST_F(MistakesTest, AreToldOnce)
{
    // The files that many entries change. Each entry still starts from an untouched copy, so the
    // order of the table doesn't matter.
    const std::string hut = "scenes/hut.json";
    const std::string bag = "assets/menus/bag.json";
    const std::string items = "assets/managers/inventory.json";
    // For example, the entry that turns "iconID": 1 into 7 expects exactly one line, which
    // contains "there is no verb with the iconID 7". Taking the first "}" from cursor.json expects
    // two: the file is no valid JSON, and so the Cursor manager is unassigned. An added
    // old/stove.svg makes the name 'stove' ambiguous beside pictures/stove.svg. A pause of 0 that
    // skips back to step 0 would go round without time passing, and has to be reported instead of
    // hanging the test.
    const Mistake mistakes[] = {
        // No mistakes
        {hut, "Bye, cat!", "Bye, dog!", {}},
        {bag, R"("buttonClickType": "TurnOffMenu")", R"("buttonClickType": "SimulateInput", "inputAxis": "Wave")", {}},
        {hut, R"("type": "ActionConversation", "conversation": "Cat")", R"("type": "ActionDocumentOpen")", {}},
        {"assets/managers/settings.json", "PointAndClick", "Direct", {}}, // the inputs may come from elsewhere
        {hut,
         R"({"name": "Floor",)",
         R"({"name": "Peephole", "position": [0, 0, 5], "components": [{"type": "Camera", "enabled": false}]},
            {"name": "Statue", "position": [0, 0, 9], "components": [{"type": "MeshRenderer"}]}, {"name": "Floor",)",
         {}},

        // What makes the whole game dark or dead
        {hut,
         R"("View", "position": [0, 0, -10])",
         R"("View", "position": [0, 0])",
         {"'position' should be [0, 0, -10]"}},
        {hut, R"("tag": "MainCamera", )", "", {"lacks the 'MainCamera' tag"}},
        {"templates/GameEngine.json", R"({"type": "KickStarter"}, )", "", {"has no object with a KickStarter"}},
        {"templates/GameEngine.json", R"({"type": "Dialog"}, )", "", {"and so needs Dialog"}},
        {"project.json", R"("width": 1280)", R"("width": 0)", {"'width' and 'height' must be above 0"}},
        {"assets/managers/cursor.json",
         "}",
         "",
         {"'assets/managers/cursor.json' is no valid JSON", "Unassigned Vel Manager(s): Cursor"}},

        // What is there twice
        {hut,
         R"({"name": "Fire")",
         R"({"name": "Ben", "components": [{"type": "Player"}]}, {"name": "Fire")",
         {"'Anna' and 'Ben' both have a Player"}},
        {hut, R"("constantID": 2)", R"("constantID": 1)", {"'Anna' and 'Stove' have the same constantID 1"}},
        {hut, R"({"ID": 2, "label")", R"({"ID": 1, "label")", {"two options have the number 1"}},
        {hut, R"("size": 3.6)", R"("size": 3.6, "size": 4)", {"has \"size\" twice"}},
        {items, R"("items": [)", R"("items": [{"id": 1, "label": "Ash"}, )", {"two items have the number 1"}},
        {bag, R"("id": 0)", R"("id": 1)", {"two menus have the number 1"}},
        {bag, R"("title": "Bag")", R"("title": "Verbs")", {"two menus are named 'Verbs'"}},
        {"assets/managers/speech.json", R"("lineID": 1)", R"("lineID": 0)", {"two lines have the number 0"}},
        {"assets/managers/variables.json", R"("id": 1)", R"("id": 0)", {"two variables have the number 0"}},
        {"old/stove.svg",
         "",
         R"(<svg viewBox="0 0 1 1"/>)",
         {"'stove' may be 'old/stove.svg' or 'pictures/stove.svg'"}},

        {hut,
         R"({"name": "Arrival")",
         R"({"name": "Fire", "components": [{"type": "AudioSource"}, {"type": "Sound"}]}, {"name": "Arrival")",
         {"several objects are named 'Fire', and this means the first"}},
        {hut,
         R"("messageText": "It is cold.")",
         R"("messageText": "It is cold.", "lineID": 0)",
         {"has the lineID 0, whose translations are of \"How cold it is!\""}},

        // What is not there
        {hut, R"("iconID": 1)", R"("iconID": 7)", {"there is no verb with the iconID 7"}},
        {hut, R"("invID": 0, "interaction")", R"("invID": 7, "interaction")", {"there is no item with the invID 7"}},
        {items, R"("combineID": 1)", R"("combineID": 7)", {"combines with the item 7, which doesn't exist"}},
        {"assets/menus/verbs.json", "OnInteraction", "Manual", {"opens the menu with the appearType 'OnInteraction'"}},
        {bag, R"("toggleKey": "Bag")", R"("toggleKey": "Bagg")", {"Cannot find Input button 'Bagg'"}},
        {"sounds/fire.wav", "RIFF", "riff", {"can't be read"}},

        {hut, R"("variableID": 0)", R"("variableID": 7)", {"there is no global variable with the variableID 7"}},
        {bag,
         R"("buttonClickType": "TurnOffMenu")",
         R"("buttonClickType": "Crossfade", "switchMenuTitle": "Sack")",
         {"there is no 'Sack' among the menus"}},
        {hut,
         R"("type": "ActionConversation", "conversation": "Cat")",
         R"("type": "ActionScene", "chooseSceneBy": "Name", "sceneName": "gardn")",
         {"there is no 'gardn' among the project's 'scenes'"}},
        {items,
         R"("items": [)",
         R"("recipes": [{"label": "Torch", "ingredients": [{"itemID": 7}], "resultID": 8}], "items": [)",
         {"there is no item with the resultID 8", "'Torch' is made of the item 7, which doesn't exist"}},
        {"assets/managers/variables.json",
         R"("vars": [)",
         R"("timers": [{"linkToVariable": true, "variableID": 7}], "vars": [)",
         {"there is no global variable with the variableID 7"}},
        {"assets/managers/settings.json",
         R"("movementMethod")",
         R"("players": [{}, {}], "movementMethod")",
         {"two players have the number 0"}},
        {hut,
         R"("label": "Bye, cat!")",
         R"("label": "Bye, cat!", "linkToInventory": true, "linkedInventoryID": 7)",
         {"there is no item with the linkedInventoryID 7"}},
        {"assets/menus/verbs.json", R"("fixedIcon")", R"("iconID": 7, "fixedIcon")", {"no verb with the iconID 7"}},
        {bag,
         R"("buttonClickType": "TurnOffMenu")",
         R"("buttonClickType": "OffsetElementSlot", "inventoryBoxTitle": "Thing")",
         {"'Close': there is no element named 'Thing'"}},
        {hut,
         R"("type": "ActionConversation", "conversation": "Cat")",
         R"("type": "ActionMenuState", "changeType": "HideMenuElement", "menuToChange": "Bag", "elementToChange": "Thing")",
         {"the menu 'Bag' has no element 'Thing'"}},
        {hut, R"("size": [1, 1])", R"("size": [1, 0])", {"the Hotspot 'Stove' needs a collider with an area"}},

        {items, R"(, "actionList": "burn")", "", {"combined with the item 1, as there is no 'actionList'"}},
        {hut,
         R"("label": "Bye, cat!")",
         R"("label": "Bye, cat!", "conversationAction": "RunOtherConversation")",
         {"needs a 'newConversation'"}},
        {bag, "MenuButton", "MenuKnob", {"among the kinds of 'MenuElement': ", "Null element found"}},

        {hut,
         R"({"type": "Paths"}, )",
         R"({"type": "Paths"}, {"type": "DetectHotspots"}, )",
         {"notices hotspots only with a collider", "should be moved to the Ignore Raycast layer"}},

        // What means something else
        {items, "carryOnStart", "carryOnStartNotDefault", {"counts only with 'carryOnStart'"}},
        {bag, "OnInputKey", "Manual", {"'toggleKey' counts only with"}},
        {hut,
         R"("type": "ActionConversation", "conversation": "Cat")",
         R"("type": "ActionScene", "sceneName": "garden")",
         {"counts only with \"chooseSceneBy\": \"Name\""}},
        {hut, R"("provideUseInteraction": true, )", "", {"offered only with 'provideUseInteraction'"}},
        {hut, "WalkToMarker", "WalkTo", {"only with 'setProximity'"}},
        {hut, R"("position": [2, -1])", R"("position": [2, 1])", {"'Before the stove' lies outside the ground"}},
        {hut,
         R"("position": [-4, -1], "components": [{"type": "PlayerStart")",
         R"("position": [4, 1], "components": [{"type": "PlayerStart")",
         {"'Door' lies outside the ground"}},
        {hut, R"("position": [2, 0])", R"("position": [2])", {"expected [x, y, z]"}},
        {hut, "[0.4, 0.3, 0.2]", "[100, 80, 50]", {"a colour go from 0 to 1"}},
        {bag, R"("maxSlots": 4)", R"("maxSlots": 0)", {"with 'maxSlots' below 1 it shows nothing"}},
        {"assets/menus/name.json", R"("manualPosition": [50, 55], )", "", {"half a screen away from what it follows"}},

        // Scripts without an end
        {hut,
         R"("timeToPause": 0.1)",
         R"("timeToPause": 0, "endings": [{"resultAction": "Skip", "skipAction": 0}])",
         {"'Arrival' would never end"}},
        {hut,
         R"({"type": "ActionPause", "timeToPause": 0.1})",
         R"({"type": "ActionRunActionList", "actionList": "Arrival"})",
         {"'Arrival' can't run itself"}},
    };
    for (const Mistake& mistake : mistakes)
    {
        // Names the entry in every failure below, as all of them share the same checks.
        SCOPED_TRACE(mistake.file + ": " + mistake.wrong);
        MakeGame(mistake);
        const std::vector<std::string> lines = Play();
        // Prints all lines when the number is wrong, which shows the surplus message or the lack
        // of one.
        EXPECT_EQ(lines.size(), mistake.messages.size()) << testing::PrintToString(lines);
        // The check above doesn't stop the test, so the loop ends with the shorter list and never
        // reads past either. With 2 lines for 1 expected message, only the first is compared.
        for (std::size_t index = 0; index < std::min(lines.size(), mistake.messages.size()); ++index)
            EXPECT_NE(lines[index].find(mistake.messages[index]), std::string::npos) << lines[index];
    }
}
