/*
 * Checks the GUI by what it paints and by what its controls answer. A test hands its calls to
 * Draw(), which keeps them in a Sketch component and runs one pass; Point() and Click() send
 * pointer events and run the same calls again. Results come back through locals that the calls
 * capture by reference, or as pixels read from a painter in memory. Settings such as gui.color,
 * gui.depth and gui.transform hold from one call to the next, so their order matters.
 */
#include "engine/core/Text.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

/// Draws what the test wants.
class Sketch : public Component
{
    REFLECT(Sketch, Component)

public:
    // Does nothing at first, so that the sketch can run before a test has called Draw().
    std::function<void()> draw = [] {};

protected:
    void OnGui() override { draw(); }
};

class GuiTest : public SceneTest
{
protected:
    // The size of the painter's memory picture; a pixel's bytes start at 4 * (y * width + x).
    static constexpr int width = 320;
    static constexpr int height = 240;

    void SetUp() override
    {
        SceneTest::SetUp();
        painter.OpenInMemory(width, height);
        sketch = &Add<Sketch>();
        // Gives the new component a frame before the first pass asks it to draw.
        RunFrame();
    }

    // The function stays in place for later passes, so whatever it captures by reference has to
    // live as long as passes are run.
    void Draw(std::function<void()> draw)
    {
        sketch->draw = std::move(draw);
        gui.RunPass();
    }

    // Runs a pass for this one event, so the controls have answered by the time it returns.
    static void Point(GuiEventKind kind, GuiPoint place)
    {
        GuiEvent event;
        event.kind = kind;
        event.pointer = place;
        gui.AddEvent(event);
        gui.RunPass();
    }

    static void Click(GuiPoint place)
    {
        Point(GuiEventKind::PointerDown, place);
        Point(GuiEventKind::PointerUp, place);
    }

    // Counts y from the top, as the GUI does. Each call reads back the whole screen, and the
    // texture serves only to turn bytes into a Color.
    static Color At(int x, int y)
    {
        Texture picture;
        picture.SetPixels(width, height, painter.ReadPixels());
        return picture.GetPixel(x, y);
    }

    // Fills a texture with one color. Parts are cut off, not rounded: 0.5 * 255 becomes 127. The
    // texture is made by resources, so the reference holds after the return.
    Texture& MakeTexture(const Color& color, int textureWidth = 2, int textureHeight = 2)
    {
        auto& texture = resources.Create<Texture>();
        std::vector<std::uint8_t> pixels;
        for (int i = 0; i < textureWidth * textureHeight; i++)
            for (const float part : {color.r, color.g, color.b, color.a})
                pixels.push_back(std::uint8_t(part * 255));
        texture.SetPixels(textureWidth, textureHeight, std::move(pixels));
        return texture;
    }

private:
    Sketch* sketch = nullptr;
};

} // namespace

REGISTER_TYPE(Sketch)

TEST_F(GuiTest, RunsOnceForEachEventAndThenPaints)
{
    std::vector<std::string> seen;
    const auto listen = [&]
    {
        const GuiEvent& event = gui.GetEvent();
        std::string note = event.kind == GuiEventKind::KeyDown ? event.key
                           : event.kind == GuiEventKind::Paint ? "paint"
                                                               : "pointer";
        // The += hands back the note itself, so the space goes in first and the character after
        // it: "None é".
        if (event.character) AppendCodePoint(note += ' ', event.character);
        seen.push_back(note + (event.isShiftHeld ? "+" : ""));
    };
    GuiEvent key;
    key.kind = GuiEventKind::KeyDown;
    key.key = "Alpha7";
    gui.AddEvent(key);
    // The same event is changed and added again, so the queue has to hold a copy: "Alpha7" must
    // still come out first.
    key.key = "None";
    key.character = U'é';
    key.isShiftHeld = true;
    gui.AddEvent(key);
    GuiEvent move;
    move.kind = GuiEventKind::PointerMoved;
    gui.AddEvent(move);
    Draw(listen);
    // The move leaves no note: "pointer" would otherwise stand before "paint".
    EXPECT_EQ(seen, (std::vector<std::string>{"Alpha7", "None é+", "paint"}));

    seen.clear();
    // The events were used up by the last pass, so only painting is left.
    gui.RunPass();
    EXPECT_EQ(seen, (std::vector<std::string>{"paint"}));
}

TEST_F(GuiTest, CountsFromTheTopWhileThePointerCountsFromTheBottom)
{
    // Screen y is taken from the height: 0 at the bottom becomes 240, and 235 becomes 5.
    EXPECT_EQ(Gui::FromScreen({10, 0}), (GuiPoint{10, height}));
    EXPECT_EQ(Gui::FromScreen({10, height - 5}), (GuiPoint{10, 5}));
}

TEST_F(GuiTest, WhatHasLessDepthLiesInFront)
{
    Texture& white = MakeTexture(Color::White);
    Draw(
        [&]
        {
            const auto fill = [&](const Color& color, int depth, const Rect& place)
            {
                gui.color = color;
                gui.depth = depth;
                gui.DrawTexture(place, &white);
            };
            // Drawn first but with the least depth, so the green that follows mustn't cover it.
            fill(Color::Red, -5, {0, 0, 20, 20});
            fill(Color::Green, 3, {0, 0, 40, 40});
            fill(Color::Blue, 3, {30, 0, 20, 20}); // later than the green one
        });
    EXPECT_EQ(At(10, 10), Color::Red);
    EXPECT_EQ(At(25, 25), Color::Green);
    // Green and blue overlap here with the same depth, and the later one wins.
    EXPECT_EQ(At(35, 10), Color::Blue);
}

TEST_F(GuiTest, DrawsTexturesStretchedFittedAndInPart)
{
    Texture& wide = MakeTexture(Color::White, 8, 4);
    std::vector<std::uint8_t> halves;
    // Two red columns on the left and two green ones on the right, in both rows.
    for (int i = 0; i < 8; i++)
        for (const int part : {i % 4 < 2 ? 255 : 0, i % 4 < 2 ? 0 : 255, 0, 255})
            halves.push_back(std::uint8_t(part));
    auto& redAndGreen = resources.Create<Texture>();
    redAndGreen.SetPixels(4, 2, halves);

    Draw(
        [&]
        {
            gui.DrawTexture({0, 0, 40, 40}, &wide);
            // The texture is twice as wide as high, so it fills 40 x 20 in the middle of the
            // square, from y = 10 to 30. Hence (70, 5) stays black and (70, 15) is white.
            gui.DrawTexture({50, 0, 40, 40}, &wide, TextureFit::KeepShape);
            // The part is given in shares of the texture: its right half, which is all green.
            gui.DrawTexturePart({100, 0, 40, 40}, &redAndGreen, {0.5f, 0, 0.5f, 1});
            gui.DrawTexture({150, 0, 40, 40}, nullptr);

            // Color and transform come last because they would also change the calls above.
            gui.color = {1, 1, 1, 0.5f};
            // Doubles the size and then moves it, so 0 to 10 becomes 200 to 220 across and 50 to
            // 70 down. That puts (218, 68) inside and (222, 68) outside.
            gui.transform = Matrix4::TRS({200, 50, 0}, {}, {2, 2, 1});
            gui.DrawTexture({0, 0, 10, 10}, &wide);
        });
    EXPECT_EQ(At(20, 2), Color::White);
    EXPECT_EQ(At(70, 5), Color::Black);
    EXPECT_EQ(At(70, 15), Color::White);
    EXPECT_EQ(At(51, 15), Color::White);
    EXPECT_EQ(At(130, 20), Color::Green);
    EXPECT_EQ(At(170, 20), Color::Black);
    EXPECT_NEAR(At(218, 68).r, 0.5f, 0.01f);
    EXPECT_EQ(At(222, 68), Color::Black);
}

TEST_F(GuiTest, SmoothLinesFadeOutAtTheirEdges)
{
    Draw(
        [&]
        {
            gui.color = Color::Green;
            // Two wide around y = 10.5, it reaches from 9.5 to 11.5: all of row 10 and half of the
            // rows 9 and 11.
            gui.DrawLine({10, 10.5f}, {100, 10.5f}, 2);
            gui.DrawLine({10, 100}, {100, 190}, 4, false);
            // Without length a line has no direction; nothing may be drawn.
            gui.DrawLine({200, 50}, {200, 50}, 4);
        });
    EXPECT_EQ(At(50, 10), Color::Green);
    EXPECT_NEAR(At(50, 9).g, 0.5f, 0.1f);
    EXPECT_NEAR(At(50, 11).g, 0.5f, 0.1f);
    EXPECT_EQ(At(50, 13), Color::Black);
    EXPECT_EQ(At(55, 145), Color::Green);
    EXPECT_EQ(At(200, 50), Color::Black);
}

TEST_F(GuiTest, AButtonIsClickedByAPressAndReleaseOnIt)
{
    std::vector<int> clicked;
    Draw(
        [&]
        {
            if (gui.Button({10, 10, 80, 30}, "First")) clicked.push_back(1);
            // Where both lie, from x = 50 to 90, the later button gets the click, as (60, 20)
            // shows.
            if (gui.Button({50, 10, 80, 30}, "Second")) clicked.push_back(2); // covers a part of the first
        });
    Click({20, 20});
    Click({60, 20});
    Click({200, 200});
    // The calls run in several passes for each click, but a button may say yes in only one of
    // them.
    EXPECT_EQ(clicked, (std::vector<int>{1, 2}));

    Point(GuiEventKind::PointerDown, {20, 20});
    // Pressed on the first button and released on the second, which counts for neither.
    Point(GuiEventKind::PointerMoved, {120, 20});
    Point(GuiEventKind::PointerUp, {120, 20});
    EXPECT_EQ(clicked.size(), 2u);
}

TEST_F(GuiTest, AWindowGrowsWithItsContentAndCanBeDragged)
{
    Rect window = {20, 20, 150, 21};
    int clicks = 0;
    int lines = 1;
    Draw(
        [&]
        {
            // Starts from the least height in each pass, so the height follows the content, while
            // the place is carried on from what Window() returned.
            window.height = 21;
            window = gui.Window(7, window, "Title",
                                [&]
                                {
                                    for (int i = 0; i < lines; i++)
                                        gui.Label("A line");
                                    gui.Space(4);
                                    if (gui.Button("Press")) clicks++;
                                    // Comes after the button, which thereby gets the press first;
                                    // a drag starts only where no control took it.
                                    gui.MakeWindowDraggable();
                                });
        });
    const float oneLine = window.height;
    EXPECT_GT(oneLine, 60);
    lines = 3;
    // The height changes only when the calls run again with the new number of lines.
    gui.RunPass();
    EXPECT_GT(window.height, oneLine + 30);

    // By its button it can't be dragged.
    const GuiPoint button = {window.x + 75, window.YMax() - 20};
    Point(GuiEventKind::PointerDown, button);
    // Two pixels aside is still on the button, so it is a click, and the window has to stay where
    // it is.
    Point(GuiEventKind::PointerMoved, {button.x + 2, button.y});
    Point(GuiEventKind::PointerUp, {button.x + 2, button.y});
    EXPECT_EQ(clicks, 1);
    EXPECT_EQ(window.Position(), Vector2(20, 20));

    Point(GuiEventKind::PointerDown, {30, 30});
    // The press was 10 pixels right of and below the window's corner. That distance is kept: 130 -
    // 10 = 120 and 80 - 10 = 70.
    Point(GuiEventKind::PointerMoved, {130, 80});
    Point(GuiEventKind::PointerUp, {130, 80});
    // After the release a move mustn't drag the window any further.
    Point(GuiEventKind::PointerMoved, {0, 0});
    EXPECT_EQ(window.Position(), Vector2(120, 70));
}

TEST_F(GuiTest, ControlsOfALayoutLieBelowOrBesideEachOther)
{
    // Styles without text room, so that the places are plain to see.
    GuiStyle style;
    // An empty label with a background paints just its box, which makes the layout visible as
    // colors.
    style.background = &MakeTexture(Color::Red);
    style.padding = {5, 5};
    GuiStyle group = style;
    group.background = &MakeTexture(Color::Blue);

    Draw(
        [&]
        {
            gui.GetSkin().spacing = 10;
            gui.Area({50, 50, 200, 100},
                     [&]
                     {
                         gui.Row(
                             [&]
                             {
                                 gui.Label("", &style);
                                 gui.Space(30);
                                 gui.Label("", &style);
                             },
                             &group);
                         gui.Label("", &style);
                     });
        });
    // Measured, because the height of a line depends on the font.
    const int line = static_cast<int>(style.Measure("").y);
    // Top of the area, upper padding of the row, its labels, lower padding, and the spacing of 10
    // before the next control.
    const int second = 50 + 5 + line + 5 + 10;
    EXPECT_EQ(At(52, 52), Color::Blue);
    EXPECT_EQ(At(60, 60), Color::Red);
    EXPECT_EQ(At(100, 60), Color::Blue); // between the two
    EXPECT_EQ(At(110, 60), Color::Red);
    EXPECT_EQ(At(240, 60), Color::Blue); // a row takes all the width of its column
    // Lies within that spacing, where nothing is painted.
    EXPECT_EQ(At(60, second - 5), Color::Black);
    EXPECT_EQ(At(60, second + 2), Color::Red);
    // The area ends at 50 + 200 = 250, and a label that stands directly in it fills the whole
    // width.
    EXPECT_EQ(At(249, second + 2), Color::Red);
    EXPECT_EQ(At(251, second + 2), Color::Black);
}

TEST_F(GuiTest, TextShowsWhereItsAnchorSays)
{
    // The share of a place that letters cover, whatever the font
    const auto coverage = [](const Rect& place)
    {
        const std::vector<std::uint8_t> pixels = painter.ReadPixels();
        double sum = 0;
        for (int y = int(place.y); y < int(place.YMax()); y++)
            for (int x = int(place.x); x < int(place.XMax()); x++)
                sum += pixels[4 * (y * width + x)] / 255.0;
        return sum / (place.width * place.height);
    };
    const Rect place = {20, 20, 280, 200};
    // Cells of 93 x 66 pixels, a third of the place each way: 280 / 3 and 200 / 3, rounded down.
    const float thirds[] = {20, 113, 206};
    const float rows[] = {20, 87, 154};
    for (int anchor = 0; anchor < 9; anchor++)
    {
        GuiStyle style;
        style.size = 30;
        // The anchors count row by row from the upper left: 5 is column 5 % 3 = 2 and row 5 / 3 =
        // 1, the middle of the right side.
        style.anchor = static_cast<TextAnchor>(anchor);
        // Letters of the round before would otherwise count in their old cell.
        painter.Clear(Color::Black);
        Draw([&] { gui.Label(place, "mmm", &style); });
        for (int cell = 0; cell < 9; cell++)
        {
            const double covered = coverage({thirds[cell % 3], rows[cell / 3], 93, 66});
            // Accepts 0.07 to 0.19, as fonts differ in weight; the other cells have to be entirely
            // empty.
            if (cell == anchor) EXPECT_NEAR(covered, 0.13, 0.06) << anchor;
            else EXPECT_EQ(covered, 0) << anchor << " in " << cell;
        }
    }
}
