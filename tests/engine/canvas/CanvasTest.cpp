/*
 * Checks where things on a canvas end up: positions and sizes that follow from anchors, layouts
 * and cameras, what a tap finds, and which colours reach the picture. The class adds a camera to
 * the fixture's canvas and two ways to look at the outcome, by the names of the objects hit and by
 * pixels. Tests mostly change fields directly, run a frame so that layout and drawing take them
 * in, and then compare. Places on the screen are pixels from the lower left, with the middle at
 * (640, 360) unless a test changes the screen.
 */
#include "engine/canvas/ColliderRaycaster.h"
#include "engine/canvas/GridLayout.h"
#include "engine/canvas/HorizontalLayout.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutElement.h"
#include "engine/canvas/RawImage.h"
#include "engine/canvas/VerticalLayout.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/TextCache.h"
#include "engine/graphics/TextLayout.h"
#include "engine/graphics/Texture.h"
#include "engine/shapes/CircleCollider.h"
#include "tests/support/CanvasFixture.h"

using namespace engine;

class CanvasTest : public CanvasFixture
{
protected:
    Camera& camera = Add<Camera>("MainCamera");

    CanvasTest()
    {
        camera.Owner().tag = "MainCamera";
        camera.GetTransform().SetPosition({0, 0, -10});
    }

    static std::vector<std::string> NamesAt(Vector2 place)
    {
        std::vector<std::string> names;
        for (const PointerHit& hit : EventSystem::Raycast(place))
            names.push_back(hit.object->name);
        return names;
    }

    /// Of the picture, from the lower left, as red, green and blue.
    static Color ColorAt(Vector2 place)
    {
        // Holds what was last drawn, so a frame has to run between a change and this call.
        const std::vector<std::uint8_t> pixels = painter.ReadPixels();
        // Rows are stored from the top down while places count upwards: with 720 rows, y = 460 is
        // row 259.
        const int row = painter.GetHeight() - 1 - static_cast<int>(place.y);
        const std::uint8_t* pixel = &pixels[4ull * (row * painter.GetWidth() + static_cast<int>(place.x))];
        return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f};
    }
};

TEST_F(CanvasTest, ObjectsFollowTheEdgesOfTheirParent)
{
    auto& panel = Add<RectTransform>({0, 0}, {400, 200});
    auto& corner = Add<RectTransform>({-10, -10}, {20, 20}, &panel.Owner());
    corner.SetAnchors({1, 1}, {1, 1});
    // The anchor is the parent's upper right corner, 200 and 100 from its middle, so -10 each way
    // gives (190, 90).
    corner.SetAnchoredPosition({-10, -10});
    auto& inside = Add<RectTransform>({0, 0}, {0, 0}, &panel.Owner());
    inside.SetAnchors({0, 0}, {1, 0.5f});
    // Between spread anchors the size is a difference from the stretch they span: 400 - 20 = 380
    // wide, and half of 200 high. The middle is that of the parent's lower half, at y = -50.
    inside.SetSizeDelta({-20, 0});
    inside.SetAnchoredPosition({0, 0});

    EXPECT_EQ(corner.GetTransform().GetLocalPosition(), Vector3(190, 90, 0));
    EXPECT_EQ(inside.GetSize(), Vector2(380, 100));
    EXPECT_EQ(inside.GetTransform().GetLocalPosition(), Vector3(0, -50, 0));

    panel.SetSize({600, 400});
    EXPECT_EQ(corner.GetTransform().GetLocalPosition(), Vector3(290, 190, 0));
    EXPECT_EQ(corner.GetAnchoredPosition(), Vector2(-10, -10));
    EXPECT_EQ(inside.GetSize(), Vector2(580, 200));

    corner.GetTransform().SetLocalPosition({0, 0, 0});
    // A local position is turned back into an anchored one: 0 minus the parent's corner at (300,
    // 200).
    EXPECT_EQ(corner.GetAnchoredPosition(), Vector2(-300, -200));
    // Local positions count from the parent's pivot, now its lower left, so the middle of the
    // panel becomes (300, 200). The panel's own anchored position stays, which puts that corner in
    // the middle of the screen.
    panel.SetPivot({0, 0});
    EXPECT_EQ(corner.GetTransform().GetLocalPosition(), Vector3(300, 200, 0));

    // On the screen, whose units are the world's
    EXPECT_EQ(panel.GetWorldCorners()[0], Vector3(640, 360, 0));
}

TEST_F(CanvasTest, ANewParentKeepsThePlaceInTheWorldOrTheOneFromTheAnchors)
{
    auto& left = Add<RectTransform>({-300, 0}, {200, 200});
    auto& right = Add<RectTransform>({300, 0}, {100, 100});
    auto& piece = Add<RectTransform>({0, 0}, {20, 20}, &left.Owner());
    piece.SetAnchors({0, 0}, {0, 0});
    piece.SetAnchoredPosition({30, 40});
    const Vector2 place = ScreenPlaceOf(piece);

    // By default the place on the screen is kept and the anchored position is worked out anew. The
    // frame that follows must not undo that.
    piece.Owner().SetParent(&right.Owner());
    EXPECT_EQ(ScreenPlaceOf(piece), place);
    RunFrame();
    EXPECT_EQ(ScreenPlaceOf(piece), place);
    piece.Owner().SetParent(&left.Owner());
    EXPECT_EQ(piece.GetAnchoredPosition(), Vector2(30, 40));

    piece.Owner().SetParent(&right.Owner(), false);
    EXPECT_EQ(piece.GetAnchoredPosition(), Vector2(30, 40));
    // With false the anchored position is kept instead: the lower left of the new parent is at
    // (-50, -50), and (30, 40) is added.
    EXPECT_EQ(piece.GetTransform().GetLocalPosition(), Vector3(-20, -10, 0));
    piece.GetTransform().SetLocalPosition(Vector3::Zero);
    RunFrame();
    EXPECT_EQ(ScreenPlaceOf(piece), ScreenPlaceOf(right));

    // A copy lies where the original does.
    piece.SetAnchoredPosition({7, 8});
    SceneObject& copy = scenes.Instantiate(piece.Owner(), &right.Owner());
    EXPECT_EQ(copy.GetComponent<RectTransform>()->GetAnchoredPosition(), Vector2(7, 8));
    EXPECT_EQ(copy.transform.GetPosition(), piece.GetTransform().GetPosition());
}

TEST_F(CanvasTest, StaysWithinTheSafeArea)
{
    // As a phone with a notch at its left
    SetScreen(1600, 720);
    Screen::SetSafeArea({100, 20, 1500, 700});
    const Rect safe = Screen::GetSafeArea();
    auto& area = Add<RectTransform>({0, 0}, {0, 0});
    area.SetAnchors({safe.XMin() / 1600, safe.YMin() / 720}, {safe.XMax() / 1600, safe.YMax() / 720});
    Button& button = AddButton({0, 0}, {100, 40}, &area.Owner());
    auto& rect = *button.GetComponent<RectTransform>();
    rect.SetAnchors({0, 0}, {0, 0});
    rect.SetAnchoredPosition({50, 20});
    RunFrame();
    // The anchors hold plain shares of the screen by now, so this doesn't move the button.
    Screen::SetSafeArea({});

    // One unit is 1.25 pixels, after the width.
    EXPECT_EQ(ScreenPlaceOf(button), Vector2(100 + 62.5f, 20 + 25));
    // The button is 125 by 50 pixels, so its lower left corner is exactly (100, 20). The first tap
    // is just inside it and the second just outside.
    Tap({102, 22});
    EXPECT_TRUE(button.IsSelected());
    Tap({98, 22});
    EXPECT_FALSE(button.IsSelected());
}

TEST_F(CanvasTest, IsTappedThroughItsCamera)
{
    camera.size = 3.6f; // a hundred pixels for a unit
    canvas.mode = CanvasMode::World;
    canvas.GetTransform().SetLocalScale({0.01f, 0.01f, 0.01f});
    // One unit of the canvas is one pixel here, and its middle lies a hundred pixels to the right
    // of the screen's and above it, at (740, 460).
    canvas.GetTransform().SetPosition({1, 1, 0});
    canvas.GetComponent<RectTransform>()->SetSize({200, 200});
    Button& button = AddButton({0, 0});

    Tap({740, 460});
    EXPECT_TRUE(button.IsSelected());
    EXPECT_EQ(ColorAt({740, 460}), Color::White);
    Tap({640, 360});
    EXPECT_FALSE(button.IsSelected());

    // Before the camera, which moves and turns: always in the same place
    canvas.mode = CanvasMode::Camera;
    canvas.camera = &camera;
    for (const bool isOrthographic : {true, false})
    {
        camera.isOrthographic = isOrthographic;
        // The height changes sides between the passes, so the canvas has to follow the camera. The
        // same two taps must then do for both projections.
        camera.GetTransform().SetPosition({5, isOrthographic ? 3.0f : -3.0f, -20});
        camera.GetTransform().SetEuler({0, 0, 30});
        RunFrame();
        Tap({685, 375});
        EXPECT_TRUE(button.IsSelected());
        EXPECT_EQ(ColorAt({685, 375}), Color::White);
        Tap({695, 360});
        EXPECT_FALSE(button.IsSelected());
        EXPECT_EQ(ColorAt({695, 360}), Color::Black);
    }
}

TEST_F(CanvasTest, AFrameIsAsFineAsItsCornersHoweverFarItStretches)
{
    WriteFile("frame.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="40" height="40">
        <rect width="40" height="40" rx="10" fill="#808080"/></svg>)");
    std::string fault;
    Texture texture;
    texture.SetDrawing(Drawing::Load(folder.path / "game/frame.svg", fault));
    Sprite sprite;
    sprite.texture = &texture;
    auto& frame = Add<Image>({0, 0}, {1200, 30});
    frame.sprite = &sprite;
    // As wide as the rounding in the drawing, so the round corners lie wholly within the border.
    // Parts drawn from copies of different fineness would need more than one draw call.
    frame.border = 10;
    RunFrame();
    RunFrame();
    EXPECT_EQ(painter.GetDrawCalls(), 1) << "all its parts are drawn from one copy";
}

TEST_F(CanvasTest, TapsReachSpritesOnlyThroughARaycaster)
{
    camera.size = 3.6f;
    auto& ball = Add<CircleCollider>("Ball");
    ball.GetTransform().SetPosition({1, 0, 0});
    // At a hundred pixels for a unit the ball's middle is at x = 740, and the image reaches from
    // 730 to 770. So 750 meets both, and 700 just the ball.
    auto& image = Add<Image>({110, 0}, {40, 40});
    RunFrame();

    using Names = std::vector<std::string>;
    EXPECT_EQ(NamesAt({750, 360}), Names({"Image"}));
    auto& raycaster = camera.Owner().AddComponent<ColliderRaycaster>();
    EXPECT_EQ(NamesAt({750, 360}), Names({"Image", "Ball"}));
    EXPECT_EQ(NamesAt({700, 360}), Names({"Ball"}));
    image.SetEnabled(false);
    EXPECT_EQ(NamesAt({750, 360}), Names({"Ball"}));
    DestroyNow(&raycaster);
    EXPECT_EQ(NamesAt({750, 360}), Names());
}

TEST_F(CanvasTest, LayoutsPlaceTheirChildrenInOrder)
{
    auto& row = Add<HorizontalLayout>({0, 0}, {300, 100});
    row.spacing = {10, 10};
    row.alignment = TextAnchor::Center;
    std::vector<RectTransform*> children;
    for (const float width : {20.0f, 40.0f, 60.0f})
        children.push_back(&Add<RectTransform>({0, 0}, {width, 20}, &row.Owner()));
    // A frame has to run before a layout shows. The places come back in the order of children,
    // whatever the order of the siblings.
    const auto places = [&]
    {
        RunFrame();
        std::vector<Vector2> found;
        for (const RectTransform* child : children)
            found.emplace_back(child->GetTransform().GetLocalPosition());
        return found;
    };
    // With its gaps the content is 20 + 40 + 60 + 2 * 10 = 140 wide and starts at -70, which puts
    // the first middle at -60.
    EXPECT_EQ(places(), std::vector<Vector2>({{-60, 0}, {-20, 0}, {40, 0}}));

    children[1]->Owner().AddComponent<LayoutElement>().ignoresLayout = true;
    children[1]->SetAnchoredPosition({5, 50});
    // Now last in the row: 60 + 10 + 20 = 90 starts at -45, so the widest child is at -15 and this
    // one at 35. The one that ignores the layout keeps its own place.
    children[0]->Owner().SetSiblingIndex(2);
    EXPECT_EQ(places(), std::vector<Vector2>({{35, 0}, {5, 50}, {-15, 0}}));

    // Removes the component alone; the object stays and takes the next layout.
    DestroyNow(&row);
    children[0]->Owner().SetParent(&canvas.Owner());
    auto& column = children[1]->Owner().GetParent()->AddComponent<VerticalLayout>();
    children[0]->Owner().SetParent(&column.Owner());
    children[1]->GetComponent<LayoutElement>()->ignoresLayout = false;
    // Placed from the upper left corner at (-150, 50) without gaps: the middles are at heights 40,
    // 20 and 0, and half of each child's width from the left edge.
    EXPECT_EQ(places(), std::vector<Vector2>({{-140, 0}, {-130, 40}, {-120, 20}}));

    DestroyNow(&column);
    auto& grid = children[1]->Owner().GetParent()->AddComponent<GridLayout>();
    grid.cellSize = {140, 40};
    grid.spacing = {20, 20};
    // Two cells and their gap fill the width, 140 + 20 + 140 = 300, so the third in order,
    // children[0], begins the second row.
    EXPECT_EQ(places(), std::vector<Vector2>({{-80, -30}, {-80, 30}, {80, 30}}));
    EXPECT_EQ(children[0]->GetSize(), Vector2(140, 40));
}

TEST_F(CanvasTest, APictureFillsFromItsSide)
{
    auto& image = Add<Image>({0, 0}, {100, 100});
    struct
    {
        FillFrom from;
        Vector2 shown, hidden;
    } const cases[] = {{FillFrom::Left, {600, 360}, {680, 360}},
                       {FillFrom::Right, {680, 360}, {600, 360}},
                       {FillFrom::Bottom, {640, 320}, {640, 400}},
                       {FillFrom::Top, {640, 400}, {640, 320}}};
    // The image covers 590 to 690 across and 310 to 410 upwards, so both places lie well off the
    // line through its middle where the filling ends.
    for (const auto& [from, shown, hidden] : cases)
    {
        image.fillFrom = from;
        image.fillAmount = 0.5f;
        RunFrame();
        EXPECT_EQ(ColorAt(shown), Color::White);
        EXPECT_EQ(ColorAt(hidden), Color::Black);
    }
    image.fillAmount = 0;
    RunFrame();
    EXPECT_EQ(ColorAt({640, 400}), Color::Black);
}

TEST_F(CanvasTest, ACroppedPictureKeepsItsShape)
{
    Texture texture;
    // Two equal rows of red, green, green, red.
    texture.SetPixels(4, 2, {255, 0, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255, 255, 0, 0, 255,
                             255, 0, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255, 255, 0, 0, 255});
    auto& image = Add<RawImage>({0, 0}, {200, 200});
    image.texture = &texture;
    RunFrame();
    EXPECT_GT(ColorAt({560, 360}).r, 0.9f);
    // A square out of four by two pixels keeps the middle two columns, so the green has to reach
    // the sides.
    image.isCropped = true;
    RunFrame();
    // At x = 560 linear blending with the red next to it would leave 0.7 of the green, hence a
    // limit of 0.6.
    for (const float x : {560.0f, 640.0f, 720.0f})
        EXPECT_GT(ColorAt({x, 360}).g, 0.6f);
}

TEST_F(CanvasTest, ACoarserPictureLeavesTextsAsTheyAre)
{
    auto& label = Add<Label>({0, 0}, {400, 100});
    label.text = "WMWM";
    label.style.size = 40;
    RunFrame();
    const std::vector<std::uint8_t> before = painter.ReadPixels();
    quality.SetTextureLimit(2);
    RunFrame();
    EXPECT_EQ(painter.ReadPixels(), before);
    quality.SetTextureLimit(0);
}

TEST_F(CanvasTest, TextsKeepToTheSideOfTheLanguage)
{
    auto& label = Add<Label>({0, 0}, {600, 100});
    label.text = "<b>MMMM</b>";
    label.style.size = 60;
    label.style.anchor = TextAnchor::Left;
    // The last pass checks the way back and leaves the static setting at false.
    for (const bool readsFromRight : {false, true, false})
    {
        TextLayout::languageReadsFromRight = readsFromRight;
        RunFrame();
        const std::vector<std::uint8_t> pixels = painter.ReadPixels();
        long left = 0, right = 0;
        // i counts pixels, so its remainder by the width is the column. The red of each half is
        // summed, and the text has to stay within one half.
        for (std::size_t i = 0; i < pixels.size() / 4; ++i)
            (static_cast<int>(i) % painter.GetWidth() < painter.GetWidth() / 2 ? left : right) += pixels[4 * i];
        EXPECT_EQ(left > 0, !readsFromRight);
        EXPECT_EQ(right > 0, readsFromRight);
    }
}

TEST_F(CanvasTest, ATextAppearsLetterByLetterWithoutANewLayout)
{
    auto& label = Add<Label>({0, 0}, {200, 100});
    label.text = "<b>MMMM</b>\nMMMM";
    label.style.size = 30;
    RunFrame();
    // Counted once the text has been laid out; changing visibleCharacters must add nothing to it.
    const std::size_t layouts = textCache.GetCount();

    const auto brightness = [&](int count)
    {
        label.visibleCharacters = count;
        RunFrame();
        const std::vector<std::uint8_t> pixels = painter.ReadPixels();
        long sum = 0;
        for (std::size_t i = 0; i < pixels.size(); i += 4)
            sum += pixels[i];
        return sum;
    };
    const long all = brightness(Label::allCharacters);
    EXPECT_EQ(brightness(0), 0);
    long before = 0;
    for (const int count : {1, 2, 3, 4})
    {
        const long now = brightness(count);
        EXPECT_GT(now, before);
        before = now;
    }
    // Tags don't count but the line break does: four letters, the break as the fifth, then four
    // more, so nine is the whole text.
    EXPECT_EQ(brightness(5), before) << "the line break";
    EXPECT_GT(brightness(6), before);
    EXPECT_NEAR(brightness(9), all, all / 1000);
    EXPECT_EQ(textCache.GetCount(), layouts);
}
