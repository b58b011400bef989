/*
 * Breaks or bends the data of the sample's puzzles and checks that the engine either still plays
 * them or says in its log what is wrong. A test reads JSON from "sample", edits it in memory and
 * has ChangedSample::Make build a game from it in a temporary folder. It then starts a headless
 * Application there, runs fixed frames, taps about in the object "CloseUp" and judges by the
 * captured log and by which components are still enabled. Two of the tests collect long lists of
 * possible changes, put them in a repeatable random order and try a slice of them, so an index
 * printed by one run means the same change in the next.
 */
#include "engine/app/Application.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/EventHandlers.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Selectable.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "tests/support/ChangedSample.h"
#include "tests/support/Rounds.h"
#include "tests/support/TemporaryFolder.h"
#include <algorithm>
#include <gtest/gtest.h>
#include <iostream>
#include <random>
#include <ranges>

using Json = ChangedSample::Json;
namespace fs = std::filesystem;

/// A maker who changes the length of one list in the data of the sample's puzzles.
class PuzzleListsTest : public testing::Test
{
protected:
    // The order matters: Change::Text uses the values as indexes into its array of words, so both
    // have to be changed together.
    enum class Length
    {
        Empty,
        Shorter,
        Longer
    };
    // One list to alter. The file may be the scene itself or an asset that belongs to it; the
    // scene is what gets opened in either case.
    struct Change
    {
        std::string scene;
        fs::path file;
        Json::json_pointer list;
        Length length;

        // The last step of the pointer: "/objects/0/components/2/_exitCells" gives "_exitCells".
        // Play looks for this name in the log. The pointer is never empty, because FindLists
        // appends the field's name before it stores a change.
        std::string Field() const { return list.back(); }
        // Also the key by which FindChanges sorts, so it has to differ between any two changes:
        // file, pointer and length together do that.
        std::string Text() const
        {
            const char* lengths[] = {"empty", "shorter", "longer"};
            return file.string() + list.to_string() + " is " + lengths[static_cast<int>(length)];
        }
    };

    /// An object of a close-up.
    struct Part
    {
        std::string scene;
        Json::json_pointer place;
    };

    // One folder serves all rounds of a test. The games are made in "game", while the running
    // application gets "data" beside it.
    TemporaryFolder folder;
    std::vector<Change> changes;
    std::vector<Part> parts;

    static bool Contains(const std::string& line, const std::string& part)
    {
        return line.find(part) != std::string::npos;
    }

    // Collects the changes from the scenes and from the assets in the puzzle folder of the same
    // name, then brings them into a random but repeatable order.
    void FindChanges()
    {
        for (const auto& entry : fs::directory_iterator("sample/scenes"))
        {
            const std::string scene = entry.path().stem();
            const std::size_t before = changes.size();
            FindLists(scene, entry.path(), ChangedSample::Read(entry.path()), Json::json_pointer());
            const fs::path assets = fs::path("sample/assets/puzzles") / scene;
            // Assets are searched only if the scene itself had a list to change, and not every
            // scene has a folder of them.
            if (changes.size() == before || !fs::exists(assets)) continue;
            for (const auto& asset : fs::directory_iterator(assets))
                FindLists(scene, asset.path(), ChangedSample::Read(asset.path()), Json::json_pointer());
        }
        // A folder is listed in no particular order. Sorting first and shuffling with a fixed seed
        // gives an index the same meaning in each run; the shuffle spreads neighbouring changes,
        // so that a short run touches many puzzles.
        std::ranges::sort(changes, {}, &Change::Text);
        std::ranges::shuffle(changes, std::mt19937(1));
    }

    // Walks down the JSON until it meets a record whose "type" is a class of the mini-games, and
    // leaves that record to the other overload. Everything above it is only passed through, with
    // the pointer growing by one step per level.
    void FindLists(const std::string& scene, const fs::path& file, const Json& data, const Json::json_pointer& place)
    {
        const engine::Type* type =
            data.is_object() && data.contains("type") ? engine::Type::Find(data["type"].get<std::string>()) : nullptr;
        if (type && type->GetName().starts_with("Tinmoor2.MiniGames."))
        {
            FindLists(scene, file, data, place, *type);
            return;
        }
        // Iterating over a number or a text yields that same value again in this library, so
        // without this line the recursion would not end.
        if (!data.is_structured()) return;
        for (const auto& [key, value] : data.items())
            FindLists(scene, file, value, data.is_array() ? place / std::stoul(key) : place / key);
    }

    // Goes by the declared fields of the type instead of by the data. That way it also finds lists
    // inside records that carry no "type" of their own.
    void FindLists(const std::string& scene, const fs::path& file, const Json& record, const Json::json_pointer& place,
                   const engine::Type& type)
    {
        for (const auto& [name, value] : record.items())
        {
            const engine::Field* field = type.FindField(name);
            if (!field || field->type->kind != engine::Kind::List) continue;

            // An empty list gets its three changes as well, though MakeGame then leaves it as it
            // is.
            for (const Length length : {Length::Empty, Length::Shorter, Length::Longer})
                changes.push_back({scene, file, place / name, length});
            // Only elements that are records can hold further lists. The element type comes from
            // the field, so each entry is searched with the same type, at a place such as
            // "_rows/0".
            if (field->type->element->kind != engine::Kind::Value) continue;
            for (std::size_t index = 0; index < value.size(); ++index)
                FindLists(scene, file, value[index], place / name / index, field->type->element->type());
        }
    }

    /// Which of so many are tried this time.
    static auto ChooseSome(std::size_t count, int usual)
    {
        // With a first seed of 12 and 20 rounds this gives the indexes 12 to 31, or 12 to 24 if
        // there are just 25 entries. A seed beyond the end is cut to the count, which gives an
        // empty range and a test that tries nothing.
        const std::size_t first = std::min(count, static_cast<std::size_t>(FirstSeed()));
        return std::views::iota(first, std::min(count, first + static_cast<std::size_t>(Rounds(usual))));
    }

    // Takes the close-up from the top level of each scene and collects what lies beneath it.
    // Scenes without one add nothing.
    void FindParts()
    {
        for (const auto& entry : fs::directory_iterator("sample/scenes"))
        {
            // A copy, since the document it is taken from is a temporary that ends with this
            // statement. The iterators below point into it.
            const Json objects = ChangedSample::Read(entry.path())["objects"];
            const auto isCloseUp = [](const Json& object) { return object["name"] == "CloseUp"; };
            const auto closeUp = std::ranges::find_if(objects, isCloseUp);
            const auto index = static_cast<std::size_t>(closeUp - objects.begin());
            if (closeUp != objects.end())
                FindParts(entry.path().stem(), *closeUp, Json::json_pointer("/objects") / index);
        }
        // Sorted and shuffled for the same reason as the changes. As text, "/children/10" comes
        // before "/children/2", which does not matter as long as it is the same each time.
        std::ranges::sort(parts, {}, [](const Part& part) { return part.scene + part.place.to_string(); });
        std::ranges::shuffle(parts, std::mt19937(1));
    }

    // Adds a parent before its children, at any depth. The close-up it starts from is not added
    // itself, so it is never the one that is hidden.
    void FindParts(const std::string& scene, const Json& object, const Json::json_pointer& place)
    {
        const Json children = object.value("children", Json::array());
        for (std::size_t index = 0; index < children.size(); ++index)
        {
            const Json::json_pointer child = place / "children" / index;
            parts.push_back({scene, child});
            FindParts(scene, children[index], child);
        }
    }

    // Writes the game with this one list altered. The pointer was found in the same file, so it
    // leads to an existing list.
    void MakeGame(const Change& change) const
    {
        Json data = ChangedSample::Read(change.file);
        Json& list = data[change.list];
        if (change.length == Length::Empty) list = Json::array();
        // The check for an empty list keeps size() - 1 from wrapping round to a huge index.
        if (change.length == Length::Shorter && !list.empty()) list.erase(list.size() - 1);
        // Repeats the last entry, so [1, 2] becomes [1, 2, 2]. The new entry thus has a form that
        // the field can read, and just the length is unusual.
        if (change.length == Length::Longer && !list.empty()) list.push_back(Json(list.back()));
        ChangedSample::Make(folder.path / "game", change.file, data);
    }

    engine::Options OptionsFor(const std::string& scene) const
    {
        return {
            .gameFolder = folder.path / "game", .dataFolder = folder.path / "data", .scene = scene, .headless = true};
    }

    // Each frame lasts the same fixed time, so the outcome does not hang on how fast the machine
    // is.
    static void Run(engine::Application& game, int frames)
    {
        for (int frame = 0; frame < frames; ++frame)
            game.RunFrame(engine::Application::fixedFrame);
    }

    // Looks for the targets anew before each tap, because the tap before may have hidden, added or
    // removed some. Ends early once nothing is left to tap.
    static void TapAnything(engine::Application& game, const engine::SceneObject& closeUp, int taps)
    {
        for (int tap = 0; tap < taps; ++tap)
        {
            const auto targets = closeUp.GetComponentsInChildren<engine::PointerDownHandler>();
            if (targets.empty()) return;

            // Used as an index, so this relies on a Range that leaves out its upper end.
            const int chosen = engine::random.Range(0, static_cast<int>(targets.size()));
            // The handler is an interface without an owner, hence the cast across to the component
            // that implements it. Whatever handles a press here has to be a component.
            Tap(game, dynamic_cast<engine::Component*>(targets[static_cast<std::size_t>(chosen)])->Owner());
        }
    }

    // Presses and releases at the spot where the main camera shows the object. The two phases are
    // reported in separate frames, and 20 more give the puzzle time to respond.
    static void Tap(engine::Application& game, const engine::SceneObject& target)
    {
        const engine::Vector2 place(engine::Camera::GetMain()->WorldToScreen(target.transform.GetPosition()));
        for (const engine::TouchPhase phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended})
        {
            engine::input.Report(engine::TouchReport{0, phase, place});
            Run(game, 1);
        }
        Run(game, 20);
    }

    // Accepts two outcomes: the mini-game on the close-up is still enabled after the taps, or the
    // log says that something stays disabled and names the changed field.
    void Play(const Change& change) const
    {
        // Made before the application, so that messages from its start are caught too.
        engine::LogCapture log;
        engine::Application game(OptionsFor(change.scene));
        ASSERT_TRUE(game.Start());
        // Seeded after the start, so that a change that is tried again meets the same random
        // numbers from here on.
        engine::random.Seed(1);
        Run(game, 20);
        const engine::SceneObject& closeUp = *engine::scenes.FindObject("CloseUp");
        TapAnything(game, closeUp, 25);

        // Just the components on the close-up itself; those of its children are not asked.
        const auto controllers = closeUp.GetComponents<engine::Component>();
        const bool isPlayed = std::ranges::all_of(
            controllers, [](const auto* component)
            { return component->IsEnabled() || !component->GetType().GetName().starts_with("Tinmoor2.MiniGames."); });
        const std::vector<std::string> lines = log.Lines();
        // Both texts must be in the same line. A message about some other field does not excuse a
        // puzzle that is off.
        const bool isTold =
            std::ranges::any_of(lines, [&](const std::string& line)
                                { return Contains(line, "stays disabled") && Contains(line, change.Field()); });
        EXPECT_TRUE(isPlayed || isTold) << testing::PrintToString(lines);
        if (std::getenv("SHOW_MESSAGES") && !isPlayed)
        {
            for (const std::string& line : lines)
                if (Contains(line, "stays disabled")) std::cout << "  " << line << std::endl;
        }
        if (std::getenv("SHOW_MESSAGES") && isPlayed) std::cout << "  is played" << std::endl;
    }
};

/// ROUNDS=30 tries them all, SEED=12 begins with the twelfth.
TEST_F(PuzzleListsTest, ChangedOnesArePlayedOrTold)
{
    FindChanges();
    // If the search found next to nothing, the loop below would pass without having tried
    // anything.
    ASSERT_GT(changes.size(), 300u);

    for (const std::size_t index : ChooseSome(changes.size(), 20))
    {
        SCOPED_TRACE(changes[index].Text());
        // Written and flushed before the game is made, so the index is known even if the game
        // crashes.
        std::cout << index << ": " << changes[index].Text() << std::endl;
        MakeGame(changes[index]);
        Play(changes[index]);
    }
}

namespace
{

/// The object with this name, wherever it is.
Json* FindObject(Json& data, const std::string& name)
{
    // value() throws on anything but an object, so the kind is checked first. Any record with a
    // fitting "name" counts, not just scene objects, and the first one met wins.
    if (data.is_object() && data.value("name", "") == name) return &data;
    if (!data.is_structured()) return nullptr;
    for (Json& value : data)
    {
        if (Json* found = FindObject(value, name)) return found;
    }
    return nullptr;
}

// Picks the component by a field that is written in its data. Both the object and the field must
// exist, as neither result is checked before it is used.
Json& FindComponent(Json& scene, const std::string& object, const std::string& field)
{
    Json& components = FindObject(scene, object)->at("components");
    return *std::ranges::find_if(components, [&](const Json& component) { return component.contains(field); });
}

} // namespace

/// ROUNDS=15 hides half of them, and with SEED=330 the others. All at once take longer than a test may.
TEST_F(PuzzleListsTest, HiddenPartsDoNoHarm)
{
    FindParts();
    // Guards against a search that finds too little, as in the test above.
    ASSERT_GT(parts.size(), 500u);

    for (const std::size_t index : ChooseSome(parts.size(), 22))
    {
        const auto& [scene, place] = parts[index];
        const fs::path file = "sample/scenes/" + scene + ".json";
        Json data = ChangedSample::Read(file);
        // The part is inactive from the start of the scene, and with it whatever lies beneath it.
        data[place]["active"] = false;
        ChangedSample::Make(folder.path / "game", file, data);
        const std::string name = data[place]["name"];
        SCOPED_TRACE(scene + " without " + name);
        std::cout << index << ": " << scene << " without " << name << std::endl;

        const engine::LogCapture log;
        engine::Application game(OptionsFor(scene));
        ASSERT_TRUE(game.Start());
        engine::random.Seed(1);
        Run(game, 20);
        const engine::SceneObject& closeUp = *engine::scenes.FindObject("CloseUp");
        TapAnything(game, closeUp, 10);

        // A script may show it later.
        for (auto* transform : closeUp.GetComponentsInChildren<engine::Transform>(true))
            if (transform->GetName() == name) transform->Owner().SetActive(true);
        TapAnything(game, closeUp, 10);
        // Stricter than Play: a hidden part is no mistake in the data, so here a message is a
        // failure too.
        EXPECT_FALSE(log.Contains("stays disabled")) << testing::PrintToString(log.Lines());
    }
}

// Data that is odd but valid. Each case alters one file, and the puzzle must then start and take
// taps without a single line in the log.
TEST_F(PuzzleListsTest, UnusualOnesArePlayed)
{
    struct Case
    {
        std::string scene;
        fs::path file;
        // A plain function pointer, so the lambdas below cannot capture anything.
        void (*change)(Json& data);
    };
    const Case cases[] = {
        {"maze", "sample/scenes/maze.json",
         [](Json& scene) { FindComponent(scene, "CloseUp", "_exitCells")["_exitCells"][1] = "Exit 1"; }},
        {"orbit", "sample/scenes/orbit.json",
         [](Json& scene)
         {
             (*FindObject(scene, "2B"))["children"] =
                 std::exchange((*FindObject(scene, "Place B"))["children"], Json::array());
             for (const char* place : {"Place A", "Place B", "Place C", "Place D"})
                 FindComponent(scene, place, "orbitBallType").erase("orbitBallType");
         }},
        {"lever", "sample/scenes/lever.json",
         [](Json& scene) { FindComponent(scene, "Column B", "_leverPlaces")["_leverPlaces"].push_back("A1"); }},
        {"lever", "sample/assets/puzzles/lever/lever.json",
         [](Json& levers) { levers["StartLeverPositions"][0] = -1; }},
        {"flowers", "sample/assets/puzzles/flowers/flowers.json",
         [](Json& flowers) {
             // Five colours with one of them twice. The library makes an array of the braces,
             // since the entries are not pairs.
             flowers["BeesColors"] = {"Red", "Yellow", "Blue", "Blue", "Green"};
         }},
        {"flags", "sample/scenes/flags.json",
         [](Json& scene)
         {
             // All six flags start at the height that is expected of them again after the taps
             // below.
             for (const char* flag : {"Flag 1", "Flag 2", "Flag 3", "Flag 4", "Flag 5", "Flag 6"})
                 (*FindObject(scene, flag))["position"] = {0, -9};
         }},
        {"battleship", "sample/templates/puzzles/SeaCell.json",
         [](Json& cell)
         {
             // Needs a reference to the array inside the JSON value; erasing from a copy would
             // leave the cell as it was.
             std::erase_if(cell["components"].get_ref<Json::array_t&>(),
                           [](const Json& component) { return component["type"] == "Sound"; });
             FindComponent(cell, "Cell", "_cellConfig")["_isOnPlayArea"] = false;
         }},
        {"bulletin", "sample/scenes/bulletin.json",
         [](Json& scene) { FindComponent(scene, "CloseUp", "_treeSticker").erase("_treeSticker"); }},
    };
    for (const Case& test : cases)
    {
        SCOPED_TRACE(test.scene);
        Json data = ChangedSample::Read(test.file);
        test.change(data);
        ChangedSample::Make(folder.path / "game", test.file, data);

        const engine::LogCapture log;
        engine::Application game(OptionsFor(test.scene));
        ASSERT_TRUE(game.Start());
        Run(game, 30);
        // The case has put the children of "Place B" beneath "2B", yet the ball must be found at
        // "Place B".
        if (test.scene == "orbit") EXPECT_EQ(engine::scenes.FindObject("Ball B")->GetParent()->name, "Place B");
        if (test.scene == "lever") Tap(game, *engine::scenes.FindObject("Lever A"));
        if (test.scene == "flags")
        {
            // Each of them goes back to its peg.
            for (const auto* flag : engine::scenes.FindObject("Rope")->GetComponentsInChildren<engine::Selectable>())
                if (flag->GetName().starts_with("Flag")) Tap(game, flag->Owner());
            for (const char* flag : {"Flag 1", "Flag 2", "Flag 3", "Flag 4", "Flag 5", "Flag 6"})
                EXPECT_NEAR(engine::scenes.FindObject(flag)->transform.GetLocalPosition().y, -9, 0.01f) << flag;
        }
        TapAnything(game, *engine::scenes.FindObject("CloseUp"), 5);
        EXPECT_EQ(log.Lines(), std::vector<std::string>());
    }
}

TEST_F(PuzzleListsTest, AWrongNameIsToldAndCrashesNothing)
{
    struct Case
    {
        std::string scene;
        std::string right;
        std::string wrong;
        std::string tapped;
        std::string told;
    };
    const Case cases[] = {
        {"lighthouse", R"(["AL1",)", R"(["Al1",)", "AL2", "its '_leftAnswers' is missing"},
        {"lighthouse", R"(["AM1",)", R"(["Am1",)", "AM2", "its '_middleAnswers' is missing"},
        {"lighthouse", R"(["AR1",)", R"(["Ar1",)", "AR2", "its '_rightAnswers' is missing"},
        {"lever", R"(["B1","B2",)", R"(["B1","A1",)", "A1", "'B2' is missing in '_leverPlaces'"},
        {"maze", R"("_mazeConfig":"maze")", R"("_mazeConfig":"mace")", "Knob", "its '_mazeConfig' is missing"},
    };
    for (const Case& test : cases)
    {
        SCOPED_TRACE(test.wrong);
        const fs::path file = "sample/scenes/" + test.scene + ".json";
        std::string text = ChangedSample::Read(file).dump();
        // dump() writes no spaces, so the texts above have none either. For the lever, ["B1","B2",
        // becomes ["B1","A1", so that "A1" is there twice and "B2" is missing. If the text were
        // not found, replace would throw and the test would fail.
        text.replace(text.find(test.right), test.right.size(), test.wrong);
        ChangedSample::Make(folder.path / "game", file, Json::parse(text));

        const engine::LogCapture log;
        engine::Application game(OptionsFor(test.scene));
        ASSERT_TRUE(game.Start());
        Run(game, 30);
        Tap(game, *engine::scenes.FindObject(test.tapped));
        TapAnything(game, *engine::scenes.FindObject("CloseUp"), 5);
        EXPECT_TRUE(log.Contains(test.told)) << testing::PrintToString(log.Lines());
    }
}

// A close-up with a list that is too short starts hidden. It must not complain or turn itself off
// until it is shown.
TEST_F(PuzzleListsTest, AScriptMayCompleteOneBeforeItIsShown)
{
    const fs::path file = "sample/scenes/lever.json";
    Json data = ChangedSample::Read(file);
    // emplace leaves an existing key alone, so this works because the close-up has no "active" of
    // its own.
    FindObject(data, "CloseUp")->emplace("active", false);
    Json& places = FindComponent(data, "Column B", "_leverPlaces")["_leverPlaces"];
    places.erase(places.size() - 1);
    ChangedSample::Make(folder.path / "game", file, data);

    const engine::LogCapture log;
    engine::Application game(OptionsFor("lever"));
    ASSERT_TRUE(game.Start());
    Run(game, 5);
    engine::SceneObject* closeUp = nullptr;
    // The close-up is hidden at this point, so the search has to include inactive objects, which
    // is what the true asks for.
    for (auto* canvas : engine::scenes.FindAll<engine::Canvas>(true))
        if (canvas->GetName() == "CloseUp") closeUp = &canvas->Owner();
    ASSERT_TRUE(closeUp);
    const auto areAllOn = [&]
    {
        return std::ranges::all_of(closeUp->GetComponentsInChildren<engine::Component>(true),
                                   [](const auto* component) { return component->IsEnabled(); });
    };
    EXPECT_TRUE(areAllOn());
    EXPECT_FALSE(log.Contains("stays disabled"));
    closeUp->SetActive(true);
    // No frame runs in between: the lists are checked while SetActive is still at work.
    EXPECT_FALSE(areAllOn());
    EXPECT_TRUE(log.Contains("stays disabled"));
}

// Turns or moves one arrow so that there is nothing where it points. A tap must be told in the log
// and leave the arrow as usable as before.
TEST_F(PuzzleListsTest, AnArrowThatLeadsNowhereDoesNothing)
{
    struct Case
    {
        std::string scene;
        std::string arrow;
        std::string field;
        Json value;
    };
    const Case cases[] = {
        {"water", "Down 2", "_arrowDirection", "Up"},
        {"picture", "Left 2", "_row", 3},
        {"picture", "Left 2", "_column", 1},
        {"picture", "Top 1", "_arrowDirection", "Bottom"},
    };
    for (const Case& test : cases)
    {
        SCOPED_TRACE(test.arrow + ": " + test.field);
        const fs::path file = "sample/scenes/" + test.scene + ".json";
        Json data = ChangedSample::Read(file);
        FindComponent(data, test.arrow, test.field)[test.field] = test.value;
        ChangedSample::Make(folder.path / "game", file, data);

        const engine::LogCapture log;
        engine::Application game(OptionsFor(test.scene));
        ASSERT_TRUE(game.Start());
        Run(game, 30);
        const engine::SceneObject& arrow = *engine::scenes.FindObject(test.arrow);
        Tap(game, arrow);
        // Exactly one line for one tap. It is an ASSERT because the next check reads the first
        // line.
        ASSERT_EQ(log.Lines().size(), 1u);
        EXPECT_TRUE(log.Contains("'" + test.arrow + "' leads nowhere")) << log.Lines()[0];
        EXPECT_TRUE(arrow.GetComponent<engine::Image>()->IsEnabled());
        EXPECT_TRUE(arrow.GetComponent<engine::Selectable>()->isInteractable);
    }
}
