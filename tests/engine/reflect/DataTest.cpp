/*
 * Writes JSON assets, templates and scenes as files, loads them through resources and scenes, and
 * checks the objects that come out and the messages in the log. The reflected types at the top
 * supply the fields to be read, with defaults that show when a field was left alone. A test that
 * reads files writes them, calls Start() and then loads; some rewrite the scene between loads.
 * LogCapture begins after Start(), so a test sees just the messages of its own loads. The last
 * test needs no files and calls operations by name.
 */
#include "engine/app/TypeHelp.h"
#include "engine/core/Text.h"
#include "engine/math/Color.h"
#include "engine/math/Curve.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Copy.h"
#include "engine/reflect/Register.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

// The values are neither consecutive nor from zero, so storing a name's position instead of its
// value would show: "Angry" stands at position 1, which is the value of Calm.
enum class Mood : std::uint8_t
{
    Calm = 1,
    Angry = 5
};
ENUM_NAMES(Mood, Calm, Angry)

struct Gear
{
    REFLECT_VALUE(Gear, teeth, ratio)

    int teeth = 8;
    double ratio = 1;
};

class Note : public Object
{
    // The links run both ways: next shares ownership, while previous is a Ref, which reads as null
    // once its object is gone. With shared pointers in both directions, two notes that point at
    // each other would keep each other alive.
    REFLECT(Note, Object, text, next, previous)

public:
    std::string text;
    std::shared_ptr<Note> next;
    Ref<Note> previous;
};

class Letter : public Note
{
    REFLECT(Letter, Note, stamps)

public:
    std::int64_t stamps = 0;
};

class Recipe : public Asset
{
    REFLECT(Recipe, Asset, title, mood, gears, fixed, flags, notes, related, place, tint, area, curve, small, cook)

public:
    std::string title;
    Mood mood = Mood::Calm;
    std::vector<Gear> gears;
    std::array<int, 2> fixed{7, 7};
    std::deque<bool> flags;
    std::vector<std::shared_ptr<Note>> notes;
    Ref<Recipe> related;
    Vector3 place;
    Color tint;
    Rect area;
    Curve curve;
    std::int8_t small = 1;
    Ref<SceneObject> cook;
};

class Machine : public Component
{
    REFLECT(Machine, Component, speed, target, recipe, other)
    REFLECT_OPERATIONS(Start, SetSpeed, Say)

public:
    float speed = 1;
    Ref<Machine> target;
    Ref<Recipe> recipe;
    Ref<SceneObject> other;
    std::string said;

    void Start() { speed = 100; }
    void SetSpeed(int value) { speed = static_cast<float>(value); }
    void Say(const std::string& text) { said = text; }
};

class DataTest : public SceneTest
{
};

} // namespace

namespace Kitchen
{

/// No component, so "Machine" means the other one where a component is wanted.
class Machine : public Object
{
    REFLECT(Machine, Object)
};

} // namespace Kitchen

REGISTER_TYPE(Kitchen::Machine)
REGISTER_TYPE(Gear)
REGISTER_TYPE(Note)
REGISTER_TYPE(Letter)
REGISTER_TYPE(Recipe)
REGISTER_TYPE(Machine)

TEST_F(DataTest, AnAssetIsReadWithEveryKindOfField)
{
    // "$id" names a record for the others in the file: the first note's "next" points ahead to
    // "b", which points back to "a", and the last entry is "a" itself again. The null between them
    // has to keep its place in the list.
    WriteFile("assets/Soup.json", R"({
        "type": "Recipe", "title": "Soup", "mood": "Angry", // comments are fine
        "gears": [{"teeth": 12}, {"ratio": 0.5}], "fixed": [1, 2], "flags": [true, false],
        "notes": [{"type": "Letter", "$id": "a", "text": "first", "stamps": 9007199254740993, "next": "b"}, null,
                  {"$id": "b", "text": "second", "previous": "a"}, "a"],
        "related": "Stew", "place": [1, 2.5, -3], "tint": [1, 0, 0], "area": {"width": 4},
        "curve": {"keys": [{"time": 0, "value": 1}, {"time": 1, "value": 3}]}, "small": -128, "cook": "Cook"
    })");
    WriteFile("assets/food/Stew.json", R"({"type": "Recipe", "title": "Stew", "related": "Soup"})");
    WriteFile("templates/Cook.json", R"({"components": [{"type": "Machine", "speed": 3}]})");
    Start();
    const Recipe* soup = resources.Load<Recipe>("Soup");
    ASSERT_TRUE(soup);
    EXPECT_EQ(soup->mood, Mood::Angry);
    EXPECT_EQ(soup->gears[0].teeth, 12);
    // The second gear gives just a ratio, so teeth stays at 8.
    EXPECT_EQ(soup->gears[1].teeth, 8);
    EXPECT_EQ(soup->gears[1].ratio, 0.5);
    EXPECT_EQ(soup->fixed, (std::array{1, 2}));
    EXPECT_EQ(soup->flags, (std::deque<bool>{true, false}));
    EXPECT_EQ(soup->place, Vector3(1, 2.5f, -3));
    EXPECT_EQ(soup->tint, Color::Red);
    EXPECT_EQ(soup->area, (Rect{0, 0, 4, 0}));
    EXPECT_EQ(soup->curve.keys.size(), 2u);
    EXPECT_EQ(soup->small, -128);
    EXPECT_EQ(soup->cook->GetComponent<Machine>()->speed, 3);
    // Soup and Stew refer to each other, and following the circle has to end at the same Soup, not
    // at a second one.
    EXPECT_EQ(soup->related->related, soup);
    EXPECT_EQ(resources.Load<Recipe>("food/Stew"), soup->related);
    EXPECT_EQ(resources.Load<Recipe>("drinks/Stew"), nullptr);

    ASSERT_EQ(soup->notes.size(), 4u);
    // This is 2^53 + 1, which a double can't hold: read by way of one, it would turn into
    // 9007199254740992.
    EXPECT_EQ(Cast<Letter>(soup->notes[0].get())->stamps, 9007199254740993);
    EXPECT_EQ(soup->notes[1], nullptr);
    EXPECT_EQ(soup->notes[0]->next, soup->notes[2]);
    EXPECT_EQ(soup->notes[2]->previous, soup->notes[0].get());
    EXPECT_EQ(soup->notes[3], soup->notes[0]);

    // A deep copy has records of its own, tied together in the same way.
    const Recipe& copy = resources.Copy(*soup);
    EXPECT_NE(copy.notes[0], soup->notes[0]);
    EXPECT_EQ(copy.notes[0]->next, copy.notes[2]);
    EXPECT_EQ(copy.notes[2]->previous, copy.notes[0].get());
    EXPECT_EQ(copy.notes[3], copy.notes[0]);
    // Another asset is referred to and not copied, so both soups share one Stew.
    EXPECT_EQ(copy.related, soup->related);
    EXPECT_EQ(copy.gears[0].teeth, 12);
}

TEST_F(DataTest, ASceneRefersForwardAndToTemplates)
{
    WriteFile("templates/Mill.json",
              R"({"name": "Mill", "rotation": 45, "components": [{"type": "Machine", "speed": 2}],
        "children": [{"name": "Wheel"}]})");
    // "belt:Machine" joins an id and a component type, while "Wheel" is a plain name. Both lie
    // further down than the Engine that uses them, so they can't be looked up until the later
    // objects exist.
    WriteFile("scenes/Second.json", R"({"objects": [
        {"name": "Engine", "layer": "Default", "components": [{"type": "Machine", "target": "belt:Machine", "other": "Wheel"}]},
        {"name": "Belt", "id": "belt", "position": [1, 2], "scale": 2, "active": false, "components": [{"type": "Machine"}],
         "children": [{"name": "Wheel"}]},
        {"name": "Mill", "template": "Mill", "components": [{"type": "Machine", "target": "Engine"}]}
    ]})");
    Start();
    LogCapture messages;
    ASSERT_TRUE(scenes.Load("Second"));
    EXPECT_EQ(messages.Lines(), std::vector<std::string>{});
    // Belt is inactive, and true has its Machine counted too. The Mill adds no fourth one: its
    // entry changes the Machine that came from the template, which keeps speed 2 and gains the
    // target.
    const auto machines = scenes.FindAll<Machine>(true);
    ASSERT_EQ(machines.size(), 3u);
    EXPECT_EQ(machines[0]->target, machines[1]);
    EXPECT_EQ(machines[0]->other->GetParent(), &machines[1]->Owner());
    EXPECT_EQ(machines[2]->speed, 2);
    EXPECT_EQ(machines[2]->target, machines[0]);
    // A single number for the rotation turns about z, and a single number for the scale applies to
    // all three axes.
    EXPECT_EQ(machines[2]->GetTransform().GetEuler().z, 45);
    EXPECT_TRUE(machines[2]->Owner().FindChild("Wheel"));
    EXPECT_FALSE(machines[1]->Owner().IsActive());
    EXPECT_EQ(machines[1]->GetTransform().GetLocalScale(), Vector3(2, 2, 2));
}

TEST_F(DataTest, MistakesAreReportedWithTheirPlaceAndTheRestIsRead)
{
    // Each field is pasted into a Machine and has to cause exactly one message. 1e300 is a valid
    // number in JSON but far above the largest float, about 3.4e38, so it is refused instead of
    // becoming infinite.
    struct
    {
        std::string_view field, message;
    } const cases[] = {
        {R"("speeed": 2)", "speeed: 'Machine' has no such field"},
        {R"("speed": "fast")", "speed: expected a number, found \"fast\""},
        {R"("speed": 1e300)", "speed: expected a smaller number, found 1e+300"},
        {R"("recipe": "Nothing")", "recipe: there is no 'Recipe' named 'Nothing'"},
        {R"("target": "Nobody")", "target: there is no 'Machine' named 'Nobody'"},
        {R"("target": 5)", "target: expected a name or null, found 5"},
    };
    WriteFile("scenes/Second.json", "");
    Start();
    for (const auto& [field, message] : cases)
    {
        SCOPED_TRACE(field);
        // The second Machine, with speed 9, stands behind the mistake and shows that reading goes
        // on after it.
        WriteFile("scenes/Second.json", R"({"objects": [{"name": "Engine", "components": [{"type": "Machine", )" +
                                            std::string(field) + R"(}, {"type": "Machine", "speed": 9}]}]})");
        LogCapture messages;
        ASSERT_TRUE(scenes.Load("Second"));
        ASSERT_EQ(messages.Lines().size(), 1u);
        EXPECT_EQ(messages.Lines()[0],
                  "Error: scenes/Second.json: objects[0].\"Engine\".components[0].Machine." + std::string(message));
        EXPECT_EQ(scenes.FindAll<Machine>().back()->speed, 9);
    }
}

TEST_F(DataTest, ARecordWithFieldsOfAnotherKindLacksItsType)
{
    // Neither note has a "type". The first has just a field of Note and is read as one. The second
    // has "typ" and "stamps", which Note lacks, so it is reported and leaves a null in its place.
    WriteFile("assets/Soup.json",
              R"({"type": "Recipe", "notes": [{"text": "Plain"}, {"typ": "Letter", "stamps": 2}]})");
    Start();
    LogCapture messages;
    const Recipe* soup = resources.Load<Recipe>("Soup");
    ASSERT_TRUE(soup);
    EXPECT_EQ(soup->notes[0]->text, "Plain");
    EXPECT_FALSE(soup->notes[1]);
    EXPECT_EQ(
        messages.Lines(),
        std::vector<std::string>{"Error: assets/Soup.json: notes[1]: the type is missing among the kinds of 'Note'"});
}

TEST_F(DataTest, MistakesInScenesAreCalledWhatTheyAre)
{
    struct
    {
        std::string_view object, message;
    } const cases[] = {
        {R"({"name": "Cat", "position": "left"})", R"("Cat".position: expected [x, y, z], found "left")"},
        {R"({"name": "Cat", "tag": "MainCamer"})", R"("Cat".tag: the project's 'tags' don't name "MainCamer")"},
        {R"({"template": "Hose"})", R"(there is no template "Hose")"},
        {R"({"name": "Eye", "components": [{"type": "Camera", "size": 0}]})",
         R"("Eye".components[0].Camera: 'size' must be above 0)"},
        {R"({"name": "Cat", "components": [{"type": "SpriteRenderer", "sortingLayer": "Frnt"}]})",
         R"("Cat".components[0].SpriteRenderer: the project's 'sortingLayers' don't name "Frnt")"},
        {R"({"name": "Cat"}, {"name": "Cat", "components": [{"type": "Machine", "target": "Cat"}]})",
         R"("Cat".components[0].Machine.target: several objects are named 'Cat', and the first has no 'Machine': )"
         R"(give the one that is meant an 'id')"},
        {R"({"template": "Town"})",
         R"(children[49]: with the template "Street" there would be more than 50000 objects)"},
    };
    const auto repeat = [](const std::string& object, int count)
    {
        std::string list = object;
        for (int i = 1; i < count; i++)
            list += ", " + object;
        return R"({"children": [)" + list + "]}";
    };
    // A Street is 1 object with 999 children, so 1000. Town counts 1 itself: after 49 Streets it
    // has 1 + 49 * 1000 = 49001 objects, and the next, children[49], would make 50001, just above
    // the limit of 50000.
    WriteFile("templates/Street.json", repeat("{}", 999));
    WriteFile("templates/Town.json", repeat(R"({"template": "Street"})", 60));
    Start();
    for (const auto& [object, message] : cases)
    {
        SCOPED_TRACE(object);
        WriteFile("scenes/Second.json", R"({"objects": [)" + std::string(object) + "]}");
        LogCapture messages;
        ASSERT_TRUE(scenes.Load("Second"));
        EXPECT_TRUE(messages.Contains(message)) << ::testing::PrintToString(messages.Lines());
    }
}

TEST_F(DataTest, ATemplateCantContainItself)
{
    // The circle takes two steps, House to Room to House, so comparing a template with the one
    // directly around it wouldn't find it.
    WriteFile("templates/House.json", R"({"children": [{"template": "Room"}]})");
    WriteFile("templates/Room.json", R"({"children": [{"template": "House"}]})");
    Start();
    LogCapture messages;
    // House still loads; just the entry in Room that closes the circle is refused, with a single
    // message. The empty quotes stand for Room's root, which has no name.
    ASSERT_TRUE(resources.LoadTemplate("House"));
    EXPECT_EQ(messages.Lines(), std::vector<std::string>{"Error: templates/Room.json: \"\".children[0]: the template "
                                                         "can't contain itself: \"House\""});
}

TEST_F(DataTest, HelpNamesFieldsChoicesAndDefaults)
{
    const std::string help = TypeHelp::Describe(Recipe::StaticType());
    for (const char* line : {R"("mood": "Calm"                            Calm, Angry)", R"("title": "")",
                             R"("place": [0, 0, 0]                        [x, y, z])", "list of [teeth, ratio]",
                             "list of Note (a record)", "Recipe (its name)", "list of true or false"})
        EXPECT_TRUE(Contains(help, line)) << line << "\n" << help;
    // The space in front keeps "Kitchen::Machine" from passing for this one.
    EXPECT_TRUE(Contains(TypeHelp::ListAll(), " Machine"));
    // There can be an example of every class.
    for (const Type* type : Type::AllOf(Component::StaticType()))
        EXPECT_TRUE(TypeHelp::Describe(*type).starts_with(type->GetShortName())) << type->GetName();
}

TEST_F(DataTest, NoFileCanCrashTheProgram)
{
    // A parser that calls itself for each bracket could run out of stack at this depth.
    const std::string deep = std::string(100'000, '[') + std::string(100'000, ']');
    // These go from no text at all, through valid JSON of the wrong shape, to bytes that aren't
    // valid UTF-8. None has to load, but each has to leave a message and a program that can still
    // run a frame.
    const std::string_view contents[] = {
        "",
        "[]",
        "null",
        "5",
        R"({"objects": 5})",
        R"({"objects": [5, null, [], {"components": {}}, {"children": [0]}]})",
        R"({"objects": [{"components": [5, {}, {"type": 5}, {"type": "Recipe"}, {"type": "Component"}]}]})",
        R"({"objects": [{"name": 5, "layer": 99, "position": "here", "scale": [1, 2, 3, 4], "active": 1}]})",
        R"({"objects": [{"rotation": 1e300}]})",
        R"({"objects": [{"components": [{"type": "Transform"}]}]})",
        R"({"objects": [{"template": "../../etc/passwd"}, {"template": "Loop"}]})",
        deep,
        "\xff\xfe{}"};
    WriteFile("scenes/Second.json", "");
    WriteFile("templates/Loop.json", R"({"children": [{"template": "Loop"}]})");
    // Six things don't fit: a mood without that name, 300 for an int8_t, three numbers for two
    // places, and three entries in notes that give no Note. They match the six messages counted at
    // the end.
    WriteFile(
        "assets/Soup.json",
        R"({"type": "Recipe", "mood": "Hungry", "small": 300, "fixed": [1, 2, 3], "notes": [{"type": "Machine"}, "x", 5]})");
    Start();
    for (const std::string_view content : contents)
    {
        // Cut short, or a failure would print all 200,000 brackets.
        SCOPED_TRACE(content.substr(0, 80));
        WriteFile("scenes/Second.json", content);
        LogCapture messages;
        scenes.Load("Second");
        EXPECT_FALSE(messages.Lines().empty());
        RunFrame();
    }
    LogCapture messages;
    EXPECT_EQ(resources.Load<Recipe>("Soup")->mood, Mood::Calm);
    EXPECT_EQ(messages.Lines().size(), 6u);
}

TEST_F(DataTest, OperationsAreCalledByName)
{
    Machine& machine = Add<Machine>();
    machine.Owner().SendMessage("Start");
    EXPECT_EQ(machine.speed, 100);
    machine.Owner().SendMessage("SetSpeed", 7);
    EXPECT_EQ(machine.speed, 7);
    machine.Owner().SendMessage("Say", std::string("hello"));
    EXPECT_EQ(machine.said, "hello");
    machine.Owner().SendMessage("Explode");
}
