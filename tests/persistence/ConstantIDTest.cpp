/*
 * Tests the ground that saving stands on: when recorders are told of a scene and given their data,
 * how lists and paths become a text and come back, and how numbers lead to objects and components.
 * CountingRecorder notes what it is called with, so the first two tests can read the outcome from
 * its fields. The others call the static functions of ConstantID and Serializer directly and
 * compare texts, numbers and log lines.
 */
#include "characters/Player.h"
#include "engine/canvas/Canvas.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "navigation/Paths.h"
#include "persistence/Remember.h"
#include "persistence/Serializer.h"
#include "tests/support/SceneTest.h"

using namespace Vel;

namespace
{

class CountingRecorder : public Remember
{
    REFLECT(CountingRecorder, Remember)

public:
    int initialised = 0;
    std::string loaded;

    void OnInitialiseScene() override { ++initialised; }
    void LoadData(const std::string& text) override { loaded = text; }
};

class ConstantIDTest : public SceneTest
{
protected:
    // Writes the number straight into the component, without going through SetManualID.
    template <class T>
    T& AddWithNumber(int number, engine::SceneObject& object)
    {
        T& id = object.AddComponent<T>();
        id.constantID = number;
        return id;
    }
};

} // namespace

REGISTER_TYPE(CountingRecorder)

TEST_F(ConstantIDTest, HearsOfTheSceneOnceWhileEnabled)
{
    auto& recorder = Add<CountingRecorder>();
    recorder.SetEnabled(false);
    EventManager::OnInitialiseScene();
    EXPECT_EQ(recorder.initialised, 0);

    // The event missed while disabled isn't made up for: after enabling, a frame and a second
    // event, the count is 1.
    recorder.SetEnabled(true);
    RunFrame();
    EventManager::OnInitialiseScene();
    EXPECT_EQ(recorder.initialised, 1);
}

TEST_F(ConstantIDTest, RestoresInItsFirstStep)
{
    auto& recorder = Add<CountingRecorder>();
    // No frame runs afterwards, so the routine must hand over the data before it first waits.
    recorder.StartRoutine(recorder.LoadDataCo("data"));
    EXPECT_EQ(recorder.loaded, "data");
}

TEST_F(ConstantIDTest, KeepsListsInOneText)
{
    using Texts = std::vector<std::string>;
    // The first text contains both separators, which have to be replaced before joining, and the
    // empty one must keep its place between two bars.
    const Texts texts = {"a|b:c", "", "d"};
    EXPECT_EQ(ConstantID::ArrayToString(texts), "a*PIPE*b*COLON*c||d");
    EXPECT_EQ(ConstantID::StringToStringArray(ConstantID::ArrayToString(texts)), texts);
    EXPECT_EQ(ConstantID::ArrayToString(Texts()), "");
    EXPECT_EQ(ConstantID::StringToStringArray(""), Texts());

    EXPECT_EQ(ConstantID::ArrayToString(std::vector{true, false}), "True|False");
    // An unknown word counts as true, while a text that is no number becomes 0. The list keeps its
    // length either way.
    EXPECT_EQ(ConstantID::StringToBoolArray("True|anything|False"), (std::vector{true, true, false}));
    EXPECT_EQ(ConstantID::StringToIntArray("3|x|-7"), (std::vector{3, 0, -7}));
    EXPECT_EQ(ConstantID::StringToFloatArray(ConstantID::ArrayToString(std::vector{0.1f, -2.0f})),
              (std::vector{0.1f, -2.0f}));
}

TEST_F(ConstantIDTest, NamesObjectsWithoutANumber)
{
    const engine::LogCapture log;
    engine::SceneObject& door = AddObject("Door");
    // The second argument set to false keeps the log quiet; the calls without it leave a warning.
    EXPECT_EQ(Serializer::GetConstantID(&door, false), 0);
    EXPECT_EQ(log.Lines().size(), 0);
    EXPECT_EQ(Serializer::GetConstantID(&door.transform), 0);
    EXPECT_TRUE(log.Contains("'Door' was not saved because it has no ConstantID component."));

    auto& id = door.AddComponent<ConstantID>();
    EXPECT_EQ(Serializer::GetConstantID(&door), 0);
    EXPECT_TRUE(log.Contains("'Door' was not saved because its ConstantID number is not set."));
    id.SetManualID(12);
    EXPECT_EQ(Serializer::GetConstantID(&door), 12);
    // The cast chooses the overload for objects, since there is also one that takes a transform.
    EXPECT_EQ(Serializer::GetConstantID(static_cast<engine::SceneObject*>(nullptr)), 0);
}

TEST_F(ConstantIDTest, FindsTheComponentBelowARoot)
{
    engine::SceneObject& root = AddObject("Menu");
    engine::SceneObject& plain = root.AddChild(std::make_unique<engine::SceneObject>("Plain"));
    // This Paths comes first below the root but has no number beside it, so a search that took the
    // first component found would fail.
    plain.AddComponent<Paths>();
    engine::SceneObject& child = root.AddChild(std::make_unique<engine::SceneObject>("Numbered"));
    AddWithNumber<ConstantID>(5, child);
    Paths& path = child.AddComponent<Paths>();

    EXPECT_EQ(Serializer::GetSceneObjectComponent<Paths>(5, &root), &path);
    EXPECT_EQ(Serializer::GetSceneObjectComponent<Paths>(6, &root), nullptr);
    // 0 means that no number is set and must not find anything.
    EXPECT_EQ(Serializer::GetSceneObjectComponent<Paths>(0, &root), nullptr);
    child.SetActive(false);
    EXPECT_EQ(Serializer::GetSceneObjectComponent<Paths>(5, &root), nullptr);
}

TEST_F(ConstantIDTest, KeepsPathsInOneText)
{
    Paths& path = Add<Paths>();
    path.nodes = {{1, 2, 3}, {4.5f, 0, -1}};
    path.pathType = Vel_PathType::Loop;
    path.nodePause = 2;
    const std::string text = Serializer::CreatePathData(path);
    EXPECT_EQ(text, "1:2:3|4.5:0:-1");

    // The added node has two coordinates instead of three and is dropped. Type and pause were
    // changed above, so that their return to the plain values shows.
    Serializer::RestorePathData(&path, text + "|7:8");
    EXPECT_EQ(Serializer::CreatePathData(path), text);
    EXPECT_EQ(path.pathType, Vel_PathType::ForwardOnly);
    EXPECT_EQ(path.nodePause, 0);
    EXPECT_TRUE(path.affectY);
    Serializer::RestorePathData(&path, "");
    EXPECT_TRUE(path.nodes.empty());
}
