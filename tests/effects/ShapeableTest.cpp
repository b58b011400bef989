/*
 * Drives a face with three blend shapes through two groups of shape keys and compares the weights
 * after each change. Keys of one group replace one another, but both groups write to the same
 * shapes, so a weight is the outcome of both. Keys are chosen by label or by ID, and the weights
 * are read after a frame has run.
 */
#include "effects/Shapeable.h"
#include "engine/graphics/BlendShapes.h"
#include "engine/graphics/SpriteRenderer.h"
#include "tests/support/SceneTest.h"

using namespace Vel;

TEST_F(SceneTest, AFaceTakesOneLookOfEachGroup)
{
    engine::SceneObject& face = AddObject("Face");
    auto& shapes = face.AddComponent<engine::BlendShapes>();
    for (int i = 0; i < 3; i++)
        shapes.shapes.emplace_back(&Add<engine::SpriteRenderer>());
    face.SetActive(false);
    auto& shapeable = face.AddComponent<Shapeable>();
    ShapeKey smile{.index = -1, .blendshapes = {{0, 100}, {1, 50}}, .label = "smile", .ID = 0};
    ShapeKey frown{.index = 2, .blendshapes = {}, .label = "frown", .ID = 1};
    ShapeKey still;
    still.label = "still";
    still.ID = 2;
    ShapeKey talk{.index = 1, .blendshapes = {}, .label = "talk", .ID = 0};
    shapeable.shapeGroups.resize(2);
    shapeable.shapeGroups[0].shapeKeys = {smile, frown, still};
    shapeable.shapeGroups[1].ID = 1;
    shapeable.shapeGroups[1].shapeKeys = {talk};
    face.SetActive(true);
    const auto weights = [&] { return std::array{shapes.GetWeight(0), shapes.GetWeight(1), shapes.GetWeight(2)}; };
    const auto expect = [&](float a, float b, float c)
    {
        const auto found = weights();
        EXPECT_NEAR(found[0], a, 0.1f);
        EXPECT_NEAR(found[1], b, 0.1f);
        EXPECT_NEAR(found[2], c, 0.1f);
    };
    RunFrame();
    expect(0, 0, 0);

    // Smile's own weights are scaled: 80% of 100 and of 50 give 80 and 40.
    shapeable.SetActiveKey(0, "smile", 80, 0);
    RunFrame();
    expect(80, 40, 0);
    shapeable.SetActiveKey(1, 0, 70, 0); // the stronger one counts
    RunFrame();
    expect(80, 70, 0);

    // Shape 1 stays at 70 because the other group still holds it.
    shapeable.SetActiveKey(0, "still", 100, 0);
    RunFrame();
    expect(0, 70, 0);

    shapeable.SetActiveKey(0, 1, 100, 1);
    Run(2);
    expect(0, 70, 100);
    EXPECT_EQ(shapeable.GetGroup(0)->GetActiveKeyID(), 1);
    // A negative time and a group that doesn't exist change nothing.
    shapeable.SetActiveKey(0, 0, 100, -1);
    shapeable.Change(2, 150, 0);
    Run(0.1);
    expect(0, 70, 100);
}
