/*
 * Checks how text with tags is parsed, laid out, drawn and cached, up to a caption in the world.
 * Describe turns parsed markup into one line to compare, and FindInk gives the box of opaque
 * pixels in a drawing; the tests mostly compare such boxes and sizes with each other, or within
 * wide tolerances, because exact letter shapes depend on the installed fonts. The text cache and
 * the reading direction are global, so the cache tests clear the one first, and the test that
 * switches the other leaves it reading from the left.
 */
#include "engine/core/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/GrowShape.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderers.h"
#include "engine/graphics/TextCache.h"
#include "engine/graphics/TextLayout.h"
#include "engine/graphics/TextMarkup.h"
#include "engine/graphics/TextRenderer.h"
#include "engine/scene/Transform.h"
#include "tests/support/SceneTest.h"
#include <fontconfig/fontconfig.h>

using namespace engine;

namespace
{

// Gives the text without its tags, and after it each span with its value and the piece it covers,
// so that one string shows both.
std::string Describe(const TextMarkup& markup)
{
    std::string result = markup.text;
    for (const TextSpan& span : markup.spans)
    {
        result += " | " + std::string(span.tag) + "(" + std::string(span.value) + ") " +
                  markup.text.substr(span.start, span.end - span.start);
    }
    return result;
}

/// The opaque part of a drawing, in pixels from the text's upper left corner.
Rect FindInk(const TextLayout::Drawing& drawing)
{
    // Starts with a box turned inside out, which each opaque pixel widens. Right and bottom are
    // exclusive, so one pixel gives a width of 1; a drawing without ink gives a negative width.
    int left = drawing.picture.width, top = drawing.picture.height, right = 0, bottom = 0;
    for (int y = 0; y < drawing.picture.height; y++)
    {
        for (int x = 0; x < drawing.picture.width; x++)
        {
            if (drawing.picture.pixels[4 * (y * drawing.picture.width + x) + 3] < 128) continue;
            left = std::min(left, x), right = std::max(right, x + 1);
            top = std::min(top, y), bottom = std::max(bottom, y + 1);
        }
    }
    return {drawing.place.x + left, drawing.place.y + top, float(right - left), float(bottom - top)};
}

// A screen that was read back is opaque everywhere, so its red, which is bright where white
// letters are, takes the place of the alpha that FindInk looks at.
std::vector<std::uint8_t> BrightnessAsAlpha(std::vector<std::uint8_t> pixels)
{
    for (std::size_t i = 0; i < pixels.size(); i += 4)
        pixels[i + 3] = pixels[i];
    return pixels;
}

TextStyle StyleOf(float size, TextAnchor anchor = TextAnchor::TopLeft)
{
    TextStyle style;
    style.size = size;
    style.anchor = anchor;
    return style;
}

std::string FindSystemFont(const char* name)
{
    FcPattern* wanted = FcNameParse(reinterpret_cast<const FcChar8*>(name));
    FcConfigSubstitute(nullptr, wanted, FcMatchPattern);
    FcDefaultSubstitute(wanted);
    FcResult result;
    FcPattern* found = FcFontMatch(nullptr, wanted, &result);
    FcChar8* file = nullptr;
    FcPatternGetString(found, FC_FILE, 0, &file);
    // The file name belongs to the found pattern, so it is copied before the patterns are
    // destroyed. Fontconfig gives its nearest match when the name isn't installed.
    const std::string path = reinterpret_cast<const char*>(file);
    FcPatternDestroy(found);
    FcPatternDestroy(wanted);
    return path;
}

} // namespace

TEST(TextMarkupTest, TakesOutItsTagsAndLeavesTheRest)
{
    // A tag that is never closed lasts to the end of the text. Unknown tags, closing tags without
    // a beginning and a color without a value remain as text, and spans are listed in the order in
    // which they begin.
    const std::pair<const char*, const char*> cases[] = {
        {"plain", "plain"},
        {"a <b>bold</b> word", "a bold word | b() bold"},
        {"<color=red>one <i>two</i></color>", "one two | color(red) one two | i() two"},
        {"<b>b <i>both</b> i</i>", "b both i | b() b both | i() both i"},
        {"<color=\"#ff0000\">quoted</color>", "quoted | color(#ff0000) quoted"},
        {"<b>never closed", "never closed | b() never closed"},
        {"2 < 3 > 1, <grin>, </b>, <color>, <b", "2 < 3 > 1, <grin>, </b>, <color>, <b"},
        {"<<b>>x</b>", "<>x | b() >x"},
        {"", ""},
    };
    for (const auto& [source, expected] : cases)
        EXPECT_EQ(Describe(TextMarkup(source)), expected);
}

TEST(TextLayoutTest, MeasuresLinesAndTags)
{
    const auto measure = [](std::string_view text, float width = 0)
    { return TextLayout(text, StyleOf(20), width).GetSize(); };

    const Vector2 word = measure("harbour");
    EXPECT_NEAR(word.x, 75, 15);
    EXPECT_NEAR(word.y, 24, 5);
    EXPECT_EQ(measure("").y, word.y);
    EXPECT_EQ(measure("harbour\nharbour").x, word.x);
    EXPECT_NEAR(measure("harbour\nharbour").y, 2 * word.y, 2);
    EXPECT_GT(measure("<b>harbour</b>").x, word.x);
    EXPECT_GT(measure("<size=40>harbour</size>").x, 1.8f * word.x);

    // The two extra pixels let "harbour" itself fit, but not "the harbour", so the three lines are
    // "the", "harbour" and "at night".
    const Vector2 wrapped = measure("the harbour at night", word.x + 2);
    EXPECT_LE(wrapped.x, word.x + 2);
    EXPECT_NEAR(wrapped.y, 3 * word.y, 3);
    // A word that is too long breaks within.
    EXPECT_GT(measure("harbourharbour", word.x).y, word.y);
}

TEST(TextLayoutTest, RunsAsThePlayersLanguageReads)
{
    // Text in one script keeps its own direction whatever the language. Where scripts are mixed
    // the language decides, not the first letter: Bob comes first in one row and last in another.
    struct Case
    {
        const char* text;
        bool beginsRightInEnglish, beginsRightInHebrew;
    };
    const Case cases[] = {
        {"Bob, שלום!", false, true}, {"שלום Bob!", false, true}, {"שלום!", true, true},
        {"Hello!", false, false},    {"-12", false, false},
    };
    for (const Case& row : cases)
    {
        // The direction is shared by all layouts. English comes last, so the following tests find
        // it reading from the left.
        for (const bool isHebrew : {true, false})
        {
            TextLayout::languageReadsFromRight = isHebrew;
            const TextLayout layout(row.text, StyleOf(20), 0);
            // This is the first character of the string, not the leftmost one: its middle lies in
            // the right half when the line begins there.
            const bool beginsRight = layout.FindCharacters(1).front().Center().x > layout.GetSize().x / 2;
            EXPECT_EQ(beginsRight, isHebrew ? row.beginsRightInHebrew : row.beginsRightInEnglish) << row.text;
        }
    }
}

TEST(TextLayoutTest, KeepsLinesToTheAnchorsSideInEveryScript)
{
    for (const char* text : {"a longer line\nno", "שלום עולם טוב\nלא", "שלום עולם טוב\nBob"})
    {
        const float width = TextLayout(text, StyleOf(20), 0).GetSize().x;
        const auto shortLine = [&](TextAnchor anchor)
        {
            // The second line alone: its ink lies in the lower half.
            TextLayout::Drawing drawing = TextLayout(text, StyleOf(20, anchor), 0).Draw();
            // An eighth of the bytes is half the pixels; times four it is bytes again, rounded
            // down to whole pixels. Clearing them removes the first line.
            const auto half = static_cast<std::ptrdiff_t>(drawing.picture.pixels.size() / 8 * 4);
            std::fill_n(drawing.picture.pixels.begin(), half, 0);
            return FindInk(drawing);
        };
        EXPECT_LT(shortLine(TextAnchor::Left).XMax(), width / 2) << text;
        EXPECT_GT(shortLine(TextAnchor::Right).x, width / 2) << text;
        EXPECT_NEAR(shortLine(TextAnchor::Center).Center().x, width / 2, 4) << text;
    }
}

TEST(TextLayoutTest, DrawsOutlineAndShadowAroundTheLetters)
{
    const TextLayout plain("I", StyleOf(40), 0);
    const Rect letter = FindInk(plain.Draw());

    TextStyle style = StyleOf(40);
    style.outline = 3;
    const Rect outlined = FindInk(TextLayout("I", style, 0).Draw());
    EXPECT_NEAR(outlined.x, letter.x - 3, 1);
    EXPECT_NEAR(outlined.height, letter.height + 6, 1.5f);

    style.outline = 0;
    style.shadow = {-10, 5};
    style.shadowColor = Color::Black;
    const TextLayout shadowed("I", style, 0);
    const Rect withShadow = FindInk(shadowed.Draw());
    EXPECT_NEAR(withShadow.x, letter.x - 10, 1);
    EXPECT_NEAR(withShadow.YMax(), letter.YMax() + 5, 1);
    EXPECT_EQ(shadowed.GetSize(), plain.GetSize());

    // Twice as fine, in the same place
    const TextLayout::Drawing fine = plain.Draw(2);
    EXPECT_NEAR(fine.place.width, plain.Draw().place.width, 1);
    EXPECT_NEAR(fine.picture.width, 2 * fine.place.width, 0.01f);
}

TEST(GrowShapeTest, ARimIsRoundAndEndsWithinPixels)
{
    ShapeMask dot = {9, 9, std::vector<std::uint8_t>(81)};
    dot.coverage[4 * 9 + 4] = 255;
    // The expected values are what 2.5 + 1 - distance gives, kept between 0 and 1: a distance of 3
    // gives 0.5, or 127, and (2, 2), 2.83 away, gives 0.67, or 171. (2, 1), at 2.24, is still
    // full.
    const ShapeMask disc = GrowShape(dot, 2.5f);
    const auto at = [&](int right, int down) { return disc.coverage[(4 + down) * 9 + 4 + right]; };
    for (const int side : {-1, 1})
    {
        EXPECT_EQ(at(2 * side, 0), 255);
        EXPECT_EQ(at(2 * side, side), 255);
        EXPECT_NEAR(at(3 * side, 0), 127, 2);
        EXPECT_NEAR(at(0, 3 * side), 127, 2);
        EXPECT_NEAR(at(2 * side, -2 * side), 171, 2);
        EXPECT_EQ(at(4 * side, 0), 0);
        EXPECT_EQ(at(3 * side, 3 * side), 0);
    }
    // What reaches beyond the edge is cut off.
    EXPECT_EQ(GrowShape(dot, 100).coverage, std::vector<std::uint8_t>(81, 255));
}

TEST(TextLayoutTest, LaysOutOnlyWhatCanBeSeenOfAWholeBook)
{
    std::string book = "First";
    for (int i = 0; i < 50'000; i++)
        book += " word";
    book += "<b> last</b>";

    TextMarkup markup(book);
    // With 1 the end is kept: three times the five characters of " word" and the five of " last"
    // make 20, and the bold span moves along with its text.
    markup.Shorten(20, 1);
    EXPECT_EQ(Describe(markup), " word word word last | b()  last");

    TextStyle style = StyleOf(20, TextAnchor::Bottom);
    style.outline = 2;
    const TextLayout layout(book, style, 400);
    EXPECT_GT(layout.GetSize().y, 3000);
    EXPECT_LE(layout.GetSize().y, TextLayout::largestSide);
    EXPECT_EQ(layout.Draw().picture.height, std::ceil(layout.Draw().place.height)) << "drawn in its own size";
}

TEST(TextLayoutTest, DrawsAVeryHighTextInStripsWithoutSeams)
{
    std::string credits;
    for (int line = 0; line < 300; line++)
        credits += "Everybody who helped\n";
    TextStyle style = StyleOf(20);
    style.outline = 3;
    // Without the last argument a layout ends at largestSide, as for the book above; with it the
    // text may be higher and is drawn in strips.
    const TextLayout layout(credits, style, 0, 1e5f);
    constexpr float scale = 1.5f;
    ASSERT_EQ(layout.CountStrips(scale), 3);

    // Each line is like the others, also where a strip begins.
    Picture whole;
    for (int strip = 0; strip < 3; strip++)
    {
        const TextLayout::Drawing drawing = layout.Draw(scale, strip);
        EXPECT_NEAR(drawing.place.y, layout.Draw(scale).place.y + strip * TextLayout::largestSide / scale, 0.01f);
        whole.width = drawing.picture.width;
        whole.height += drawing.picture.height;
        whole.pixels.insert(whole.pixels.end(), drawing.picture.pixels.begin(), drawing.picture.pixels.end());
    }
    const auto countInk = [&](int firstRow, int rows)
    {
        int count = 0;
        for (std::size_t i = std::size_t(4) * whole.width * firstRow;
             i < std::size_t(4) * whole.width * (firstRow + rows); i += 4)
            count += whole.pixels[i + 3] > 127;
        return count;
    };
    // The last line break begins one more, empty line, hence 301.
    const float lineHeight = (layout.GetSize().y / 301) * scale;
    // A window of two whole lines holds the same ink wherever it begins, so the rows around a seam
    // can be compared with rows far from one.
    const int rows = static_cast<int>(2 * lineHeight);
    const int usual = countInk(1000, rows);
    for (const int seam : {4096, 8192})
        EXPECT_NEAR(countInk(seam - rows / 2, rows), usual, usual * 0.05);
}

TEST(TextCacheTest, DrawsATextOnceInAllColours)
{
    textCache.Clear();
    TextStyle style = StyleOf(16, TextAnchor::BottomRight);
    const TextCache::Drawing white = textCache.Draw("door", style, {10, 10, 100, 50});
    style.color = Color::Red;
    const TextCache::Drawing red = textCache.Draw("door", style, {10, 10, 100, 50});
    // One picture in white serves all colours, and the tint carries the colour.
    EXPECT_EQ(white.text, red.text);
    EXPECT_EQ(red.tint, Color::Red);
    EXPECT_NEAR(red.GetPlace().XMax(), 110, 3);
    EXPECT_NEAR(red.GetPlace().YMax(), 60, 6);

    // With colours in the text, these are part of the picture.
    const TextCache::Drawing mixed = textCache.Draw("<color=#00ff00>door</color>", style, {});
    EXPECT_EQ(mixed.tint, Color::White);
    EXPECT_NE(mixed.text, red.text);
    EXPECT_FALSE(textCache.Draw("", style, {}).text);
    EXPECT_FALSE(textCache.Draw("  ", style, {}).text);
}

TEST(TextCacheTest, ForgetsTheTextsThatWereNotUsedForLongest)
{
    textCache.Clear();
    const auto title = textCache.Draw("title", StyleOf(16), {}).text;
    const auto once = textCache.Draw("once", StyleOf(16), {}).text;
    for (int i = 0; i < 3000; i++)
    {
        textCache.Measure(std::to_string(i), StyleOf(16));
        // The title is used again every 1000 texts, so when the cache has to drop some, it is not
        // among the oldest, while "once" is.
        if (i % 1000 == 0) textCache.Measure("title", StyleOf(16));
    }
    EXPECT_LT(textCache.GetCount(), 2500u);
    EXPECT_EQ(textCache.Draw("title", StyleOf(16), {}).text, title);
    // The variable still holds the old text, so its address can't be reused and a different
    // pointer proves a new drawing.
    EXPECT_NE(textCache.Draw("once", StyleOf(16), {}).text, once);
    EXPECT_GT(once->GetTexture().GetWidth(), 0); // who still shows it, keeps it

    // These are only twenty texts, far fewer than before, but very large ones: some are dropped
    // all the same, so size counts as well as number.
    for (int i = 0; i < 20; i++)
        textCache.Measure("<size=2000>W</size>" + std::to_string(i), StyleOf(16));
    EXPECT_LT(textCache.GetCount(), 20u);
}

using FontTest = SceneTest;

TEST_F(FontTest, ComesFromAFileOrFromTheSystemByItsName)
{
    std::filesystem::create_directories(folder.path / "game/fonts");
    std::filesystem::copy_file(FindSystemFont("DejaVu Sans Mono:bold"), folder.path / "game/fonts/machine.ttf");
    WriteFile("fonts/hand.json", R"({"type": "Font", "family": "DejaVu Serif", "isItalic": true})");
    WriteFile("fonts/broken.ttf", "no font");
    Start();

    Font* machine = resources.Load<Font>("machine");
    ASSERT_TRUE(machine);
    EXPECT_EQ(machine->family, "DejaVu Sans Mono");
    EXPECT_EQ(machine->weight, 700);
    TextStyle style = StyleOf(20);
    style.font = machine;
    // Narrow and wide letters measure the same only in a font of fixed width, which shows that the
    // file's font was used.
    EXPECT_EQ(textCache.Measure("iiii", style), textCache.Measure("WWWW", style));

    const Vector2 plain = textCache.Measure("Hello there", StyleOf(20));
    style.font = resources.Load<Font>("hand");
    ASSERT_TRUE(style.font);
    EXPECT_FALSE(textCache.Measure("Hello there", style) == plain);

    const LogCapture log;
    EXPECT_FALSE(resources.Load<Font>("broken"));
    EXPECT_TRUE(log.Contains("broken.ttf"));
}

TEST_F(FontTest, ACaptionStandsInTheWorldAsSharpAsTheScreenAllows)
{
    painter.OpenInMemory(200, 200);
    auto& camera = Add<Camera>("Camera");
    camera.GetTransform().SetPosition({0, 0, -10});
    camera.size = 1; // 100 pixels for each unit
    auto& caption = Add<TextRenderer>("Caption");
    caption.text = "mm";
    caption.style = StyleOf(40, TextAnchor::Bottom);
    caption.GetTransform().SetPosition({0, 0.5f, 0});

    const Bounds bounds = caption.GetBounds();
    EXPECT_NEAR(bounds.center.x, 0, 0.01f);
    EXPECT_NEAR(bounds.Min().y, 0.5f, 0.01f);
    EXPECT_NEAR(bounds.Size().x, 0.78f, 0.15f);

    const auto findInk = []
    {
        renderers.Draw();
        const Rect ink = FindInk({{0, 0, 200, 200}, {200, 200, BrightnessAsAlpha(painter.ReadPixels())}});
        painter.Present();
        return ink;
    };
    const Rect ink = findInk();
    // The caption's lower edge is at y = 0.5, which is 50 pixels above the middle of the screen,
    // at row 50.
    EXPECT_NEAR(ink.Center().x, 100, 3);
    EXPECT_NEAR(ink.YMax(), 40, 10); // its foot, less the room below the letters
    camera.size = 2;
    EXPECT_NEAR(findInk().width, ink.width / 2, 2);
    painter.Close();
}
