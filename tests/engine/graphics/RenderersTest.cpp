/*
 * Draws small scenes into a screen kept in memory and compares single pixels with the colours
 * expected there. The fixture opens that screen with a camera and a white square; the tests add
 * renderers through its helpers, change one property after another, and read a place with At,
 * which runs a whole frame first, so that a change shows in the next reading. The tests with flat
 * pictures come first, where sorting decides; a mesh makes the camera keep a depth for its pixels.
 * Once a camera is moved or has perspective, places given to At are mere screen positions.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/graphics/PaintedTexture.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/ParticleSystem.h"
#include "engine/graphics/RenderTexture.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/SolidScene.h"
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

/// One unit is ten pixels, and (0, 0) the middle of a screen of 100 by 100.
class RenderersTest : public SceneTest
{
protected:
    Camera* camera = nullptr;
    Sprite* square = nullptr; ///< white, two units wide

    void SetUp() override
    {
        SceneTest::SetUp();
        painter.OpenInMemory(100, 100);
        layers.SetSortingNames({"Far", "Default", "Near"});
        camera = &AddCamera();
        Texture& white = resources.Create<Texture>();
        white.SetPixels(2, 2, std::vector<std::uint8_t>(16, 255));
        square = &resources.Create<Sprite>();
        square->texture = &white;
        square->pixelsPerUnit = 1;
    }

    // Cameras look along positive z, so from -10 everything near z = 0 lies before them, and a
    // smaller z is nearer.
    Camera& AddCamera()
    {
        Camera& added = Add<Camera>("Camera");
        added.GetTransform().SetPosition({0, 0, -10});
        return added;
    }

    SpriteRenderer& AddSquare(const Vector3& position, const Color& color)
    {
        SpriteRenderer& renderer = Add<SpriteRenderer>();
        renderer.sprite = square;
        renderer.color = color;
        renderer.GetTransform().SetPosition(position);
        return renderer;
    }

    /// A mesh of one piece, whose corners go round from the lower left one.
    MeshRenderer& AddPanel(const std::vector<Vector3>& corners, const Color& color)
    {
        Mesh& mesh = resources.Create<Mesh>();
        mesh.vertices = corners;
        mesh.triangles = {0, 1, 2, 0, 2, 3};
        // Texture positions count down from the top: the lower left corner gets (0, 1), so that
        // the texture's first row is shown at the upper edge.
        mesh.texturePositions = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
        MeshRenderer& renderer = Add<MeshRenderer>("Panel");
        renderer.mesh = &mesh;
        renderer.color = color;
        return renderer;
    }
    MeshRenderer& AddPanel(float z, const Color& color)
    {
        return AddPanel({{-1, -1, z}, {1, -1, z}, {1, 1, z}, {-1, 1, z}}, color);
    }

    /// The same in 800 triangles, from one corner along two sides.
    MeshRenderer& AddFinePanel(const Vector3& start, const Vector3& right, const Vector3& up, const Color& color)
    {
        // Twenty cells need 21 corners in each direction: 441 corners in all, and 20 * 20 * 2 =
        // 800 triangles.
        constexpr int cells = 20, row = cells + 1;
        MeshRenderer& renderer = AddPanel(0, color);
        Mesh& mesh = *renderer.mesh;
        mesh.vertices.clear();
        mesh.triangles.clear();
        mesh.texturePositions.clear();
        for (int i = 0; i < row * row; i++)
        {
            // The remainder gives the column and the quotient the row, so corner 22 is the second
            // one of the second row, at (0.05, 0.05).
            const float x = static_cast<float>(i % row) / cells, y = static_cast<float>(i / row) / cells;
            mesh.vertices.push_back(start + right * x + up * y);
            mesh.texturePositions.emplace_back(x, 1 - y);
            // The corners at the far ends of a row or column begin no cell; without this check the
            // indices would run into the next row or beyond the last corner.
            if (x < 1 && y < 1)
                mesh.triangles.insert(mesh.triangles.end(), {i, i + 1, i + row + 1, i, i + row + 1, i + row});
        }
        return renderer;
    }

    /// The colour at a place in the world, in the next frame.
    Color At(float x, float y)
    {
        RunFrame();
        const Texture& screen = Screen::Capture({0, 0, 100, 100});
        // World y goes up and pixel rows go down, so (2.5, 2.5) is pixel (75, 25). The cast cuts
        // off the fraction: 0.05 and 0.15 are the neighbouring columns 50 and 51.
        return screen.GetPixel(static_cast<int>(50 + x * 10), static_cast<int>(50 - y * 10));
    }
};

} // namespace

// Each change is made to win over the criterion before it: 0.001 of distance beats age, an order
// beats distance, and a layer beats an order.
TEST_F(RenderersTest, SortsByLayerThenOrderThenDistanceThenAge)
{
    SpriteRenderer& red = AddSquare({0, 0, 1}, Color::Red);
    SpriteRenderer& green = AddSquare({0, 0, 1}, Color::Green);
    EXPECT_EQ(At(0, 0), Color::Green) << "the newer one covers the older";

    red.GetTransform().SetPosition({0, 0, 0.999f});
    EXPECT_EQ(At(0, 0), Color::Red) << "the nearer one";
    green.order = 1;
    EXPECT_EQ(At(0, 0), Color::Green);
    red.SetSortingLayer("Near");
    EXPECT_EQ(At(0, 0), Color::Red);
    red.SetSortingLayer("Far");
    EXPECT_EQ(At(0, 0), Color::Green);
    green.SetEnabled(false);
    EXPECT_EQ(At(0, 0), Color::Red);
    DestroyNow(&red.Owner());
    EXPECT_EQ(At(0, 0), Color::Black);
}

TEST_F(RenderersTest, AGroupIsSortedAsOneThing)
{
    SortingGroup& group = Add<SortingGroup>("Person");
    SpriteRenderer& body = AddSquare({0, 0, 0}, Color::Red);
    SpriteRenderer& hat = AddSquare({0, 0, 0}, Color::Blue);
    SpriteRenderer& bush = AddSquare({0, 0, 0}, Color::Green);
    body.Owner().SetParent(&group.Owner());
    hat.Owner().SetParent(&body.Owner());
    body.order = 50;
    hat.order = 60;
    bush.order = 5;

    EXPECT_EQ(At(0, 0), Color::Green) << "orders within the group don't count outside";
    // The group as a whole now lies at 6, over the bush at 5; within it the hat at 60 still covers
    // the body at 50.
    group.order = 6;
    EXPECT_EQ(At(0, 0), Color::Blue);
    hat.order = 40;
    EXPECT_EQ(At(0, 0), Color::Red);

    SortingGroup& inner = body.Owner().AddComponent<SortingGroup>();
    // If this order counted outside the outer group, -100 would put body and hat below the bush,
    // and the pixel would be green.
    inner.order = -100;
    EXPECT_EQ(At(0, 0), Color::Red) << "a group in a group stays within it";
    inner.SetEnabled(false);
    group.SetEnabled(false);
    hat.order = 60;
    EXPECT_EQ(At(0, 0), Color::Blue);
}

TEST_F(RenderersTest, ACameraLeavesOutAFigure)
{
    SceneObject& figure = AddObject("Figure");
    AddSquare({0, 0, 0}, Color::Red).Owner().SetParent(&figure);
    AddPanel({{2, -1, 0}, {4, -1, 0}, {4, 1, 0}, {2, 1, 0}}, Color::Green).Owner().SetParent(&figure);
    auto& lamp = Add<Light>("Lamp");
    lamp.GetTransform().SetPosition({-3, 0, 0});
    lamp.Owner().SetParent(&figure);
    AddSquare({0, 3, 0}, Color::Blue);
    for (const bool isLeftOut : {false, true})
    {
        camera->leftOut = isLeftOut ? &figure : nullptr;
        EXPECT_EQ(At(0, 0), isLeftOut ? Color::Black : Color::Red);
        EXPECT_EQ(At(3, 0), isLeftOut ? Color::Black : Color::Green);
        // Only the lamp is at this place, and some red is expected in both rounds: leaving out a
        // figure hides its pictures and meshes but not its light.
        EXPECT_GT(At(-3, 0).r, 0);
        EXPECT_EQ(At(0, 3), Color::Blue);
    }
}

TEST_F(RenderersTest, CamerasDrawTheirLayersInTheirPartOfTheScreen)
{
    AddSquare({0, 0, 0}, Color::Red);
    AddSquare({2, 0, 0}, Color::Green).Owner().layer = 3;
    camera->visibleLayers = Layers::MaskOf(0);
    EXPECT_EQ(At(2, 0), Color::Black);

    // A second one in the upper right quarter, over the first although it is older
    camera->depth = -1;
    // The quarter shows the same ten units of height in 50 pixels, so a unit is five pixels and
    // its middle lies at (2.5, 2.5). The green square at x = 2 is therefore found ten pixels
    // further right, at 3.5.
    Camera& second = AddCamera();
    second.viewport = {0.5f, 0.5f, 0.5f, 0.5f};
    second.background = Color::Blue;
    EXPECT_EQ(At(2.5f, 2.5f), Color::Red);
    EXPECT_EQ(At(3.5f, 2.5f), Color::Green);
    EXPECT_EQ(At(0.1f, 0.1f), Color::Blue);
    EXPECT_EQ(At(-0.1f, -0.1f), Color::Red);
    second.clearMode = ClearMode::Depth;
    EXPECT_EQ(At(0.5f, 0.5f), Color::Red);
    camera->depth = 1;
    EXPECT_EQ(At(3.5f, 2.5f), Color::Black);
}

TEST_F(RenderersTest, ASpriteIsPlacedByItsPivotAndMirroredAboutIt)
{
    Texture& picture = resources.Create<Texture>();
    picture.SetPixels(4, 1, {9, 9, 9, 255, 255, 0, 0, 255, 0, 0, 255, 255, 9, 9, 9, 255});
    Sprite& sprite = resources.Create<Sprite>();
    sprite.texture = &picture;
    sprite.part = {1, 0, 2, 1}; // red, blue
    sprite.pivot = {0, 0};
    // A pixel is two units wide, so the part of two pixels covers 4 by 2 units. The grey pixels
    // beside the part must not get into the picture.
    sprite.pixelsPerUnit = 0.5f;
    SpriteRenderer& renderer = Add<SpriteRenderer>();
    renderer.sprite = &sprite;

    EXPECT_EQ(renderer.GetBounds().Min(), Vector3(0, 0, 0));
    EXPECT_EQ(renderer.GetBounds().Max(), Vector3(4, 2, 0));
    EXPECT_GT(At(0.9f, 1).r, 0.9f);
    EXPECT_GT(At(3.1f, 1).b, 0.9f);
    EXPECT_EQ(At(-0.1f, 1), Color::Black);

    renderer.flipX = true;
    EXPECT_EQ(renderer.GetBounds().Min(), Vector3(-4, 0, 0));
    EXPECT_GT(At(-0.9f, 1).r, 0.9f);

    // A quarter turn takes (x, y) to (-y, x): the red place at (-0.9, 1) moves to (-1, -0.9), and
    // the blue one at (-3.1, 1) to (-1, -3.1).
    renderer.GetTransform().SetLocalEuler({0, 0, 90});
    EXPECT_GT(At(-1, -0.9f).r, 0.9f);
    EXPECT_GT(At(-1, -3.1f).b, 0.9f);
}

TEST_F(RenderersTest, AFloorInPerspectiveKeepsItsMiddleLine)
{
    camera->isOrthographic = false;
    camera->fieldOfView = 90;
    camera->GetTransform().SetPosition({0, 1, 0});
    Texture& picture = resources.Create<Texture>();
    picture.SetPixels(1, 2, {0, 0, 255, 255, 255, 0, 0, 255}); // blue is far
    Sprite& sprite = resources.Create<Sprite>();
    sprite.texture = &picture;
    sprite.pixelsPerUnit = 0.25f;
    SpriteRenderer& floor = Add<SpriteRenderer>();
    floor.sprite = &sprite;
    floor.GetTransform().SetPosition({0, 0, 5});
    floor.GetTransform().SetLocalEuler({90, 0, 0}); // from z = 1 to 9

    // The middle, at z = 5, is seen a fifth of the half screen below the horizon.
    EXPECT_GT(At(0, -1.5f).r, 0.6f);
    // At 7.5 pixels below the horizon the floor is about 6.7 units away, beyond its middle; at 15
    // pixels it is about 3.3 away. Colours stretched evenly over the screen would meet 28 pixels
    // below the horizon, and both places would be blue.
    EXPECT_GT(At(0, -0.75f).b, 0.6f);
    EXPECT_EQ(At(0, 0.2f), Color::Black);
}

TEST_F(RenderersTest, NothingStaysOfAPictureWhenTheLastCameraIsGone)
{
    AddSquare({}, Color::White);
    EXPECT_EQ(At(0, 0), Color::White);
    camera->SetEnabled(false);
    EXPECT_EQ(At(0, 0), Color::Black);
}

TEST_F(RenderersTest, HundredsOfSpritesAreAFewDrawCalls)
{
    for (int i = 0; i < 300; i++)
        AddSquare({i % 20 - 10.0f, i / 20 - 7.0f, 0}, Color::White);
    RunFrame();
    EXPECT_LE(painter.GetDrawCalls(), 2);
}

TEST_F(RenderersTest, ACameraDrawsIntoATexture)
{
    auto& mirror = resources.Create<RenderTexture>("Mirror");
    mirror.SetSize(20, 10);
    SpriteRenderer& seen = AddSquare({-30, 0, 0}, Color::Red.WithAlpha(0.5f));
    Camera& mirrorCamera = AddCamera();
    mirrorCamera.GetTransform().SetPosition({-30, 0, -10});
    mirrorCamera.size = 2;
    mirrorCamera.target = &mirror;
    mirrorCamera.background = Color::Clear;
    EXPECT_EQ(mirrorCamera.GetAspect(), 2);

    // The square is 5 of the texture's pixels wide and high.
    auto* sprite = &resources.Create<Sprite>();
    sprite->texture = &mirror;
    // The texture is shown 4 by 2 units large, so the square in it is one unit wide, and 1.5 is
    // within the frame but on its clear background.
    sprite->pixelsPerUnit = 5;
    SpriteRenderer& frame = Add<SpriteRenderer>();
    frame.sprite = sprite;
    EXPECT_NEAR(At(0, 0).r, 0.5f, 0.01f);
    EXPECT_EQ(At(1.5f, 0), Color::Black);

    const Picture picture = mirror.Read();
    EXPECT_EQ(picture.width, 20);
    // Four bytes for each pixel: row 5, column 10. Its red is a full 255 beside an alpha of 128,
    // so colours aren't stored multiplied by their alpha.
    const std::uint8_t* middle = &picture.pixels[4 * (5 * 20 + 10)];
    EXPECT_EQ(middle[0], 255);
    EXPECT_NEAR(middle[3], 128, 1);
    EXPECT_EQ(picture.pixels[3], 0);

    mirrorCamera.SetEnabled(false);
    Destroy(&seen.Owner());
    EXPECT_NEAR(At(0, 0).r, 0.5f, 0.01f) << "it keeps what was drawn";
    mirrorCamera.SetEnabled(true);
    EXPECT_EQ(At(0, 0), Color::Black);
}

TEST_F(RenderersTest, MaterialsColourAndReplaceWhatIsShown)
{
    Texture& blue = resources.Create<Texture>();
    blue.SetPixels(1, 1, {0, 0, 255, 255});
    Material& glass = resources.Create<Material>("Glass");
    glass.color = Color::Red;
    SpriteRenderer& left = AddSquare({-2, 0, 0}, Color::White);
    SpriteRenderer& right = AddSquare({2, 0, 0}, Color::White);
    left.materials[0] = right.materials[0] = &glass;
    EXPECT_EQ(At(-2, 0), Color::Red);

    // The first call gives the renderer a copy of its own and later calls return that same one, so
    // changing it leaves the right square, which shares the glass, as it was.
    Material* own = left.GetOwnMaterial();
    EXPECT_EQ(own, left.GetOwnMaterial());
    EXPECT_EQ(own->GetName(), "Glass (Instance)");
    EXPECT_EQ(left.GetOwnMaterial(1), nullptr);
    EXPECT_EQ(own->FindTexture("_Color"), nullptr);
    *own->FindColor("_Color") = Color::White;
    *own->FindTexture("_MainTex") = &blue;
    EXPECT_EQ(At(-2, 0), Color::Blue);
    EXPECT_EQ(At(2, 0), Color::Red);

    // The right square still refers to the glass. Once that is destroyed, the square is shown as
    // if it had no material.
    DestroyNow(&glass);
    EXPECT_EQ(At(2, 0), Color::White);
}

// --- Cameras that see meshes ---

TEST_F(RenderersTest, EachPixelOfAMeshHasADepth)
{
    // Two that cut through each other
    AddPanel({{-2, -1, -1}, {2, -1, 1}, {2, 1, 1}, {-2, 1, -1}}, Color::Red).order = -5;
    // The red panel is nearer on the left and the green one on the right: at x = -0.5 their depths
    // are -0.25 and 0.25. By order alone green would cover both places.
    AddPanel({{-2, -1, 1}, {2, -1, -1}, {2, 1, -1}, {-2, 1, 1}}, Color::Green).order = 5;
    EXPECT_EQ(At(-0.5f, 0), Color::Red);
    EXPECT_EQ(At(0.5f, 0), Color::Green);

    // Pictures, too, whatever their order. What is see-through lets the colours behind it shine through.
    SpriteRenderer& picture = AddSquare({0, 0, -0.1f}, Color::Blue);
    picture.order = 9;
    EXPECT_EQ(At(-0.9f, 0), Color::Red);
    EXPECT_EQ(At(0, 0.5f), Color::Blue);
    picture.GetTransform().SetPosition({0, 0, -2});
    EXPECT_EQ(At(-0.9f, 0), Color::Blue);
    AddPanel(-3, Color::White.WithAlpha(0.5f)).order = -9;
    EXPECT_NEAR(At(-0.9f, 0).r, 0.5f, 0.01f);
    EXPECT_EQ(At(-0.9f, 0).b, 1);
}

TEST_F(RenderersTest, SeeThroughThingsThatCrossAreSeenInTheirOrder)
{
    SpriteRenderer& red = AddSquare({0, 0, 0}, Color::Red);
    SpriteRenderer& green = AddSquare({0, 0, 0}, Color::Green);
    red.GetTransform().SetLocalEuler({0, 45, 0});
    green.GetTransform().SetLocalEuler({0, -45, 0});
    // Far from the crossing, this mesh is only here to make the camera draw with depth.
    AddPanel({{3, 3, 0}, {4, 3, 0}, {4, 4, 0}, {3, 4, 0}}, Color::Blue);
    const Color left = At(-0.4f, 0), right = At(0.4f, 0);
    EXPECT_TRUE((left == Color::Red && right == Color::Green) || (left == Color::Green && right == Color::Red));
    // From behind, the right side of the screen shows world x = -0.4. The square that lay behind
    // there is now in front, and it is the one that was in front on the right.
    camera->GetTransform().SetPosition({0, 0, 10});
    camera->GetTransform().SetLocalEuler({0, 180, 0});
    EXPECT_EQ(At(0.4f, 0), right) << "what lay behind on the other side";
}

TEST_F(RenderersTest, LargeGlassLiesBetweenWhatIsBehindItAndWhatIsBefore)
{
    // It stands at a slant, so both pictures are on the other side than their distance says.
    MeshRenderer& glass = AddFinePanel({-6, -4, 0}, {12, 0, 0}, {0, 8, 0}, Color::White.WithAlpha(0.5f));
    // Turned this way the glass is at z = x: at -3 it lies before the blue square at -1, and at 3
    // behind the one at 1.
    glass.GetTransform().SetLocalEuler({0, -45, 0});
    AddSquare({-3, 0, -1}, Color::Blue);
    AddSquare({3, 0, 1}, Color::Blue);
    EXPECT_NEAR(At(-3, 0).r, 0.5f, 0.01f);
    EXPECT_EQ(At(-3, 0).b, 1);
    EXPECT_EQ(At(3, 0), Color::Blue);

    AddFinePanel({-4, -4, 6}, {8, 0, 0}, {0, 8, 0}, Color::Green.WithAlpha(0.5f));
    EXPECT_NEAR(At(0, 3).g, 0.75f, 0.01f) << "glass behind glass";
    EXPECT_EQ(At(3, 0), Color::Blue);

    glass.GetTransform().SetLocalScale(Vector3::Zero);
    EXPECT_EQ(At(-3, 0), Color::Blue);
}

TEST_F(RenderersTest, ALargeMeshDoesNotCoverWhoStandsInIt)
{
    // A wall with a hole, and in the same mesh something far before it
    Texture& texture = resources.Create<Texture>();
    texture.SetPixels(4, 1, {255, 0, 0, 255, 255, 0, 0, 255, 255, 0, 0, 255, 0, 0, 0, 0});
    Material& material = resources.Create<Material>("Wall");
    material.texture = &texture;
    MeshRenderer& room = AddFinePanel({-4, -4, 4}, {8, 0, 0}, {0, 8, 0}, Color::White);
    room.materials[0] = &material;
    // One corner pulled forward makes the mesh reach from z = -4 to 4. Its middle at 0 is before
    // the picture at 3, though the wall itself stays behind it.
    room.mesh->vertices.front().z = -4;
    AddSquare({0, 0, 3}, Color::Blue);
    EXPECT_EQ(At(0, 0), Color::Blue);

    camera->isOrthographic = false;
    room.color.a = 0.5f;
    room.mesh->vertices.front().z = -12;
    EXPECT_EQ(At(0, 0), Color::Blue) << "glass all around the camera";
}

TEST_F(RenderersTest, ALargePictureIsAsSharpWithMeshesAsWithout)
{
    // Stripes of one pixel, which any smaller copy turns grey
    constexpr int width = 1000, height = 100;
    std::vector<std::uint8_t> pixels(width * height * 4, 255);
    for (int i = 0; i < width * height; i += 2)
        pixels[i * 4] = 0;
    Texture& stripes = resources.Create<Texture>();
    stripes.SetPixels(width, height, pixels);
    square->texture = &stripes;
    square->pixelsPerUnit = 10;
    const auto contrast = [this] { return std::abs(At(0.05f, 0).r - At(0.15f, 0).r); };

    SpriteRenderer& backdrop = AddSquare({0, 0, 0}, Color::White);
    EXPECT_GT(contrast(), 0.95f);
    MeshRenderer& panel = AddPanel({{3, 3, -1}, {4, 3, -1}, {4, 4, -1}, {3, 4, -1}}, Color::Blue);
    // At 0.6 a screen pixel covers about 1.67 stripes and full contrast is impossible, so the two
    // ways of drawing are compared with each other.
    for (const Vector3& scale : {Vector3(1, 1, 1), Vector3(0.6f, 0.6f, 1)})
    {
        backdrop.GetTransform().SetLocalScale(scale);
        panel.SetEnabled(false);
        const float without = At(0.05f, 0).r;
        panel.SetEnabled(true);
        EXPECT_NEAR(At(0.05f, 0).r, without, 0.02f) << scale.x;
    }

    backdrop.SetEnabled(false);
    Material& material = resources.Create<Material>("Stripes");
    material.texture = &stripes;
    MeshRenderer& wall = AddPanel(0, Color::White);
    wall.materials[0] = &material;
    wall.GetTransform().SetLocalScale({50, 5, 1});
    EXPECT_GT(contrast(), 0.95f) << "on a mesh";

    camera->isOrthographic = false;
    camera->fieldOfView = 90;
    camera->near = 0.01f;
    camera->GetTransform().SetPosition({0, 0, -0.1f});
    // At a distance of 0.1, a field of 90 degrees shows 0.2 units in 100 pixels, 0.002 for each;
    // the wall's 2 units hold 1000 stripes, also 0.002 each.
    wall.GetTransform().SetLocalScale({1, 0.1f, 0.02f});
    EXPECT_GT(contrast(), 0.95f) << "close by";
}

TEST_F(RenderersTest, ADrawingCloseToTheEyesDoesNotFillTheMemory)
{
    // Stands in for the screen and keeps only the scale at which the texture of the last batch was
    // wanted.
    struct : SolidTarget
    {
        float scale = 0;
        void Draw(const SolidBatch& batch) override { scale = batch.surface.texture->GetScale(); }
    } target;

    WriteFile("wall.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="512" height="16"/>)");
    resources.Open(folder.path / "game");
    const Texture& wall = *resources.Load<Texture>("wall");
    const auto findDrawnWidth = [&](float distance)
    {
        camera->GetTransform().SetPosition({0, 0, -distance});
        CameraView view(*camera);
        SolidScene scene(view.GetProjection(), view.GetArea(), painter.GetClip());
        // From here on the view's quads are gathered in the scene rather than painted, until Draw
        // hands them to the target.
        view.SetScene(&scene);
        view.DrawQuad(wall, {{{-256, -8, 0}, {256, -8, 0}, {256, 8, 0}, {-256, 8, 0}}}, {0, 0, 1, 1}, Color::White);
        scene.Draw(target);
        return target.scale * 512;
    };

    EXPECT_EQ(findDrawnWidth(1), 4096) << "without perspective, its size is the designer's choice";
    camera->isOrthographic = false;
    camera->fieldOfView = 90;
    // At 25 units a unit is 2 pixels, so the 512 units take 1024. At 1 unit they would take 25600,
    // and the drawing stops at 2048.
    EXPECT_EQ(findDrawnWidth(25), 1024);
    EXPECT_EQ(findDrawnWidth(1), 2048);
}

TEST_F(RenderersTest, ParticlesFaceACameraThatSeesMeshes)
{
    auto& fire = Add<ParticleSystem>("Fire");
    fire.sprite = square;
    fire.rate = fire.speed = 0;
    fire.startColor = fire.endColor = Color::Red;
    fire.Emit(1);
    camera->GetTransform().SetPosition({-10, 0, 0});
    camera->GetTransform().SetLocalEuler({0, 90, 0});
    EXPECT_EQ(At(0.8f, 0.8f), Color::Black) << "in a flat game they stay in its plane";

    // The panel is on its edge for this camera and colours nothing measured here; its presence
    // makes the particle turn.
    AddPanel(3, Color::Blue);
    EXPECT_EQ(At(0.8f, 0.8f), Color::Red);
    camera->GetTransform().SetPosition({0, 10, 0});
    camera->GetTransform().SetLocalEuler({90, 0, 0});
    EXPECT_EQ(At(0.8f, 0.8f), Color::Red) << "from above";
}

TEST_F(RenderersTest, TheOrderDecidesWhereThingsHaveOneDepth)
{
    MeshRenderer& wall = AddPanel(0, Color::Red);
    SpriteRenderer& picture = AddSquare({0, 0, 0}, Color::Green);
    EXPECT_EQ(At(0.5f, 0.3f), Color::Green) << "the newer one";
    wall.order = 1;
    EXPECT_EQ(At(0.5f, 0.3f), Color::Red);
    MeshRenderer& carpet = AddPanel(0, Color::Blue);
    EXPECT_EQ(At(0.5f, 0.3f), Color::Red);
    carpet.order = 2;
    EXPECT_EQ(At(0.5f, 0.3f), Color::Blue);

    SortingGroup& group = picture.Owner().AddComponent<SortingGroup>();
    group.order = 3;
    EXPECT_EQ(At(0.5f, 0.3f), Color::Green);
}

TEST_F(RenderersTest, WhatReachesBehindTheCameraKeepsItsVisiblePart)
{
    camera->isOrthographic = false;
    camera->fieldOfView = 90;
    camera->GetTransform().SetPosition({0, 0, 0});
    Texture& halves = resources.Create<Texture>();
    halves.SetPixels(2, 1, {255, 0, 0, 255, 0, 255, 0, 255});
    Material& material = resources.Create<Material>("Halves");
    material.texture = &halves;

    // A wall beside the player, from 10 behind to 30 before the camera; its middle lies at 10.
    AddPanel({{1, -9, -10}, {1, -9, 30}, {1, 9, 30}, {1, 9, -10}}, Color::White).materials[0] = &material;
    // The wall is one unit to the right, so at distance z it is seen at 5 / z: 4.9 is just over
    // one unit away, in the red half. The corners behind the camera have no place on the screen,
    // so the wall must be cut before it is projected.
    EXPECT_GT(At(4.9f, 0).r, 0.9f);
    EXPECT_GT(At(4.9f, 4.5f).r, 0.9f) << "also close by";
    EXPECT_GT(At(5 / 5.0f, 0).r, 0.6f) << "a texture knows perspective";
    EXPECT_GT(At(5 / 20.0f, 0).g, 0.6f);
    EXPECT_EQ(At(-1, 0), Color::Black);
}

TEST_F(RenderersTest, DepthChangesNothingAboutWhereCamerasDraw)
{
    AddSquare({0, 0, 0}, Color::Red);
    AddPanel({{1, 1, 0}, {3, 1, 0}, {3, 3, 0}, {1, 3, 0}}, Color::Green).Owner().layer = 3;
    camera->visibleLayers = Layers::MaskOf(0);
    Camera& second = AddCamera();
    second.visibleLayers = Layers::MaskOf(3);
    second.depth = 1;
    second.clearMode = ClearMode::Depth;
    EXPECT_EQ(At(0, 0), Color::Red);
    EXPECT_EQ(At(2, 2), Color::Green);

    // The right half keeps ten pixels to a unit around its middle at pixel 75, so the panel begins
    // at 85, which is 3.5.
    second.viewport = {0.5f, 0, 0.5f, 1};
    EXPECT_EQ(At(0, 0), Color::Red);
    EXPECT_EQ(At(3.5f, 2), Color::Green);
    EXPECT_EQ(At(-1.5f, 2), Color::Black);

    auto& mirror = resources.Create<RenderTexture>("Mirror");
    mirror.SetSize(20, 20);
    second.viewport = {0, 0, 1, 1};
    second.target = &mirror;
    second.clearMode = ClearMode::Color;
    second.background = Color::Clear;
    RunFrame();
    const Picture picture = mirror.Read();
    // Two pixels for a unit around (10, 10) put world (2, 2) at column 14, row 6; the other pixel,
    // at (-2, -2), is clear.
    EXPECT_EQ(picture.pixels[4 * (6 * 20 + 14) + 1], 255);
    EXPECT_EQ(picture.pixels[4 * (14 * 20 + 6) + 3], 0);
}
