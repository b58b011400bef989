/*
 * Lays out marked-up text with Pango and paints it with cairo, strip by strip. The constructor
 * repairs the bytes, shortens what is too long, picks a context by the text's direction and
 * measures the result; the const methods then only read that layout. FindPixels decides the pixels
 * and the scale that is really used, and counting, placing and drawing strips build on it. Places
 * are given from the text's upper left corner, so `origin` is subtracted from what Pango reports.
 * The contexts are shared, and adding a font file replaces them.
 */
#include "engine/graphics/TextLayout.h"
#include "engine/core/Text.h"
#include "engine/graphics/DrawPicture.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/GrowShape.h"
#include "engine/graphics/TextMarkup.h"
#include <fontconfig/fontconfig.h>
#include <hb.h>
#include <memory>
#include <pango/pangocairo.h>

namespace engine
{

namespace
{

constexpr float largestSize = 2048; ///< of letters
constexpr float largestRim = 256;   ///< of outlines and shadows

// Pango's contexts and font maps are GObjects and fall to the first overload, through the
// conversion to a plain pointer. A type that isn't one needs its own overload, or it would end up
// there as well.
struct Release
{
    void operator()(gpointer object) const { g_object_unref(object); }
    void operator()(PangoFontDescription* description) const { pango_font_description_free(description); }
    void operator()(PangoAttrList* attributes) const { pango_attr_list_unref(attributes); }
    void operator()(cairo_font_options_t* options) const { cairo_font_options_destroy(options); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* canvas) const { cairo_destroy(canvas); }
};

template <class T>
using Owned = std::unique_ptr<T, Release>;

/// Letters keep their shapes and distances at every size and place: no fitting to the pixels.
Owned<PangoContext> MakeContext(PangoFontMap* fonts, PangoDirection direction)
{
    Owned<PangoContext> context(pango_font_map_create_context(fonts));
    pango_context_set_base_dir(context.get(), direction);

    const Owned<cairo_font_options_t> options(cairo_font_options_create());
    cairo_font_options_set_antialias(options.get(), CAIRO_ANTIALIAS_GRAY);
    cairo_font_options_set_hint_style(options.get(), CAIRO_HINT_STYLE_NONE);
    cairo_font_options_set_hint_metrics(options.get(), CAIRO_HINT_METRICS_OFF);
    pango_cairo_context_set_font_options(context.get(), options.get());
    pango_context_set_round_glyph_positions(context.get(), false);
    return context;
}

struct Contexts
{
    Owned<PangoContext> fromLeft, fromRight; ///< for texts that run so
};

Contexts MakeContexts()
{
    const Owned<PangoFontMap> fonts(pango_cairo_font_map_new());
    // At 72 dots per inch, a point is as large as a pixel. The contexts hold on to the font map
    // themselves, so it may be released here.
    pango_cairo_font_map_set_resolution(PANGO_CAIRO_FONT_MAP(fonts.get()), 72);
    return {MakeContext(fonts.get(), PANGO_DIRECTION_LTR), MakeContext(fonts.get(), PANGO_DIRECTION_RTL)};
}

Contexts& GetContexts()
{
    static Contexts contexts = MakeContexts();
    return contexts;
}

int ToPango(float pixels)
{
    // Pango counts 1024 units to a pixel: 1.5 becomes 1536.
    return static_cast<int>(std::lround(pixels * PANGO_SCALE));
}

int SizeToPango(float size)
{
    // Written so that negative sizes and NaN give 0 too.
    return ToPango(size > 0 ? std::min(size, largestSize) : 0);
}

Owned<PangoFontDescription> Describe(const TextStyle& style)
{
    static const Font plain;
    const Font& font = style.font ? *style.font : plain;

    Owned<PangoFontDescription> description(pango_font_description_new());
    pango_font_description_set_family(description.get(), font.family.c_str());
    // Bold never makes a font lighter: 400 becomes 700, but 900 stays.
    pango_font_description_set_weight(
        description.get(), static_cast<PangoWeight>(style.isBold ? std::max(font.weight, 700) : font.weight));
    pango_font_description_set_style(description.get(),
                                     font.isItalic || style.isItalic ? PANGO_STYLE_ITALIC : PANGO_STYLE_NORMAL);
    pango_font_description_set_absolute_size(description.get(), SizeToPango(style.size));
    return description;
}

/// What a pair of tags changes; a value that says nothing changes nothing.
std::vector<PangoAttribute*> AttributesOf(const TextSpan& span)
{
    if (span.tag == "b") return {pango_attr_weight_new(PANGO_WEIGHT_BOLD)};
    if (span.tag == "i") return {pango_attr_style_new(PANGO_STYLE_ITALIC)};
    if (span.tag == "u") return {pango_attr_underline_new(PANGO_UNDERLINE_SINGLE)};
    if (span.tag == "s") return {pango_attr_strikethrough_new(true)};
    if (span.tag == "sub")
    {
        return {pango_attr_font_scale_new(PANGO_FONT_SCALE_SUBSCRIPT),
                pango_attr_baseline_shift_new(PANGO_BASELINE_SHIFT_SUBSCRIPT)};
    }
    if (span.tag == "sup")
    {
        return {pango_attr_font_scale_new(PANGO_FONT_SCALE_SUPERSCRIPT),
                pango_attr_baseline_shift_new(PANGO_BASELINE_SHIFT_SUPERSCRIPT)};
    }
    if (span.tag == "size")
    {
        const std::optional<float> size = ParseFloat(span.value);
        if (!size) return {};
        return {pango_attr_size_new_absolute(SizeToPango(*size))};
    }
    if (span.tag == "color")
    {
        PangoColor color;
        guint16 alpha;
        // The value is a view without a closing zero, hence the copy. A colour given without alpha
        // comes back with 0xffff.
        if (!pango_color_parse_with_alpha(&color, &alpha, std::string(span.value).c_str())) return {};
        std::vector<PangoAttribute*> attributes = {pango_attr_foreground_new(color.red, color.green, color.blue)};
        // Pango takes an alpha of 0 as not set, which would show the letters in full, so the least
        // is 1 of 65535.
        if (alpha != 0xffff) attributes.push_back(pango_attr_foreground_alpha_new(std::max<guint16>(alpha, 1)));
        return attributes;
    }
    return {};
}

Owned<PangoAttrList> AttributesOf(const std::vector<TextSpan>& spans)
{
    Owned<PangoAttrList> list(pango_attr_list_new());
    for (const TextSpan& span : spans)
    {
        for (PangoAttribute* attribute : AttributesOf(span))
        {
            // Start and end count bytes, not characters. The list takes over each attribute, so
            // none is freed here.
            attribute->start_index = static_cast<guint>(span.start);
            attribute->end_index = static_cast<guint>(span.end);
            pango_attr_list_insert(list.get(), attribute);
        }
    }
    return list;
}

/// How many bytes of text surely fill a place of this size, even when they are narrow letters.
std::size_t FindMostLetters(float width, float height, float letterSize)
{
    constexpr float smallestShare = 0.25f; // of a square, that a letter takes
    // Keeps the division from 0. A place of 1000 by 100 with letters of 20 gives 50 * 5 / 0.25 =
    // 1000.
    letterSize = std::max(letterSize, 1.0f);
    return static_cast<std::size_t>(width / letterSize * height / letterSize / smallestShare);
}

/// What is no text shows as unknown characters.
std::string MakeValid(std::string_view text)
{
    std::string valid;
    for (std::size_t position = 0; position < text.size();)
    {
        const char32_t character = NextCodePoint(text, position);
        // Zero characters are left out, since they would end the text for functions that read up
        // to a closing zero.
        if (character != 0) AppendCodePoint(valid, character);
    }
    return valid;
}

/// Numbers alone run from the left in every language.
bool RunsFromRight(std::string_view text)
{
    bool hasOthers = false, hasFromRight = false;
    for (std::size_t position = 0; position < text.size();)
    {
        const hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), NextCodePoint(text, position));
        // Digits, spaces and most punctuation belong to no script of their own and don't count.
        // "12:30" thus sets neither flag and runs from the left, while Hebrew with digits runs
        // from the right. Hebrew mixed with Latin does so only if the language does.
        if (script == HB_SCRIPT_COMMON || script == HB_SCRIPT_INHERITED) continue;

        const bool isFromRight = hb_script_get_horizontal_direction(script) == HB_DIRECTION_RTL;
        (isFromRight ? hasFromRight : hasOthers) = true;
    }
    return hasFromRight && (TextLayout::languageReadsFromRight || !hasOthers);
}

/// The side that the lines keep to.
PangoAlignment AlignmentOf(TextAnchor anchor)
{
    const float share = ShareOf(anchor).x;
    if (share == 0.5f) return PANGO_ALIGN_CENTER;
    return share == 0 ? PANGO_ALIGN_LEFT : PANGO_ALIGN_RIGHT;
}

void SetColor(cairo_t* canvas, const Color& color)
{
    cairo_set_source_rgba(canvas, color.r, color.g, color.b, color.a);
}

Owned<cairo_surface_t> SurfaceOver(ShapeMask& shape)
{
    // The surface borrows the shape's bytes, so the shape must outlive it. Its width serves as the
    // row size too, and so must be one that cairo accepts.
    return Owned<cairo_surface_t>(cairo_image_surface_create_for_data(shape.coverage.data(), CAIRO_FORMAT_A8,
                                                                      shape.width, shape.height, shape.width));
}

/// What the letters cover, without their colours.
ShapeMask FindShape(PangoLayout* layout, int width, int height, const cairo_matrix_t& place)
{
    // Cairo wants rows of whole 4 bytes, so a width of 13 becomes 16; the shape takes that as its
    // width.
    const int rowSize = cairo_format_stride_for_width(CAIRO_FORMAT_A8, width);
    ShapeMask shape = {rowSize, height, std::vector<std::uint8_t>(static_cast<std::size_t>(rowSize) * height)};
    const Owned<cairo_surface_t> surface = SurfaceOver(shape);
    const Owned<cairo_t> canvas(cairo_create(surface.get()));
    cairo_set_matrix(canvas.get(), &place);
    // Line by line, since the time grows much faster than the length of a path.
    PangoLayoutIter* line = pango_layout_get_iter(layout);
    do
    {
        PangoRectangle extents;
        pango_layout_iter_get_line_extents(line, nullptr, &extents);
        const double baseline = pango_units_to_double(pango_layout_iter_get_baseline(line));
        // The line's own x holds the shift from its alignment, and its path starts on the
        // baseline.
        cairo_move_to(canvas.get(), pango_units_to_double(extents.x), baseline);
        pango_cairo_layout_line_path(canvas.get(), pango_layout_iter_get_line_readonly(line));
        cairo_fill(canvas.get());
    } while (pango_layout_iter_next_line(line));
    pango_layout_iter_free(line);
    return shape;
}

void DrawShape(cairo_t* canvas, ShapeMask& shape, Vector2 offset, const Color& color)
{
    const Owned<cairo_surface_t> surface = SurfaceOver(shape);
    SetColor(canvas, color);
    cairo_mask_surface(canvas, surface.get(), offset.x, offset.y);
}

} // namespace

TextAnchor TextLayout::AnchorForLanguage(TextAnchor anchor)
{
    if (!languageReadsFromRight) return anchor;

    const int place = static_cast<int>(anchor), column = place % 3;
    // The anchors go in rows of three, and this mirrors the column: 3 becomes 5, 4 stays, and 5
    // becomes 3.
    return static_cast<TextAnchor>(place + 2 - 2 * column);
}

TextLayout::TextLayout(std::string_view text, const TextStyle& style, float width, float tallest) : style(style)
{
    // Only the member is limited, which FindPixels and Draw use; it bounds the size of their
    // pictures.
    this->style.outline = std::clamp(style.outline, 0.0f, largestRim);
    this->style.shadow.x = std::clamp(style.shadow.x, -largestRim, largestRim);
    this->style.shadow.y = std::clamp(style.shadow.y, -largestRim, largestRim);

    const bool isValid = g_utf8_validate(text.data(), static_cast<gssize>(text.size()), nullptr);
    const std::string replaced = isValid ? std::string() : MakeValid(text);
    TextMarkup markup(isValid ? text : replaced);

    const float share = ShareOf(style.anchor).y;
    // Done before the layout, whose cost grows with the text. Without a width to wrap at, the
    // widest picture is the limit.
    markup.Shorten(FindMostLetters(width > 0 ? width : largestSide, tallest, style.size), share);

    const Contexts& contexts = GetContexts();
    layout = pango_layout_new((RunsFromRight(markup.text) ? contexts.fromRight : contexts.fromLeft).get());
    // Otherwise Pango would take each paragraph's direction from its own text, and swap left and
    // right where it differs from the context's.
    pango_layout_set_auto_dir(layout, false);
    pango_layout_set_alignment(layout, AlignmentOf(style.anchor));
    pango_layout_set_font_description(layout, Describe(style).get());
    // Without a width, only the text's own breaks end a line. With one, a word that is too long is
    // broken between its letters.
    if (width > 0)
    {
        pango_layout_set_width(layout, ToPango(width));
        pango_layout_set_wrap(layout, PANGO_WRAP_WORD_CHAR);
    }

    SetText(markup);
    if (size.y > tallest)
    {
        // A text 2000 high where 1000 is allowed keeps 0.475 of its bytes. The spare 5% is there
        // because bytes don't spread evenly over the lines.
        const float fitting = 0.95f * tallest / size.y;
        markup.Shorten(static_cast<std::size_t>(static_cast<float>(markup.text.size()) * fitting), share);
        SetText(markup);
    }
}

void TextLayout::SetText(const TextMarkup& markup)
{
    pango_layout_set_text(layout, markup.text.data(), static_cast<int>(markup.text.size()));
    if (!markup.spans.empty()) pango_layout_set_attributes(layout, AttributesOf(markup.spans).get());

    PangoRectangle place;
    pango_layout_get_pixel_extents(layout, nullptr, &place);
    origin = Vector2(static_cast<float>(place.x), static_cast<float>(place.y));
    size = Vector2(static_cast<float>(place.width), static_cast<float>(place.height));
}

TextLayout::~TextLayout()
{
    g_object_unref(layout);
}

TextLayout::Pixels TextLayout::FindPixels(float scale) const
{
    PangoRectangle ink;
    pango_layout_get_pixel_extents(layout, &ink, nullptr);
    if (ink.width <= 0 || ink.height <= 0 || !(scale > 0)) return {};

    // With room for soft edges
    const float rim = style.outline + 1;
    // The shadow widens only the side it falls on. With an outline of 2 and a shadow x of -3, the
    // rim is 3, the left edge moves out by 6 and the right one by 3, so 9 are added to the width.
    const float left = ink.x - rim + std::min(style.shadow.x, 0.0f);
    const float top = ink.y - rim + std::min(style.shadow.y, 0.0f);
    const float width = ink.width + 2 * rim + std::abs(style.shadow.x);
    const float height = ink.height + 2 * rim + std::abs(style.shadow.y);
    // A text that would be too wide gets a smaller scale, so callers must go on with the one that
    // is returned.
    scale = std::min(scale, largestSide / width);

    // Rounded outwards, so that no edge is cut: -3.2 to 10.1 becomes -4 to 11, 15 pixels wide.
    const int pixelLeft = static_cast<int>(std::floor(left * scale));
    const int pixelTop = static_cast<int>(std::floor(top * scale));
    return {pixelLeft, pixelTop, static_cast<int>(std::ceil((left + width) * scale)) - pixelLeft,
            static_cast<int>(std::ceil((top + height) * scale)) - pixelTop, scale};
}

int TextLayout::CountStrips(float scale) const
{
    // Rounds up: one pixel more than the largest side makes two strips, and nothing to see makes
    // none.
    return (FindPixels(scale).height + static_cast<int>(largestSide) - 1) / static_cast<int>(largestSide);
}

TextLayout::Pixels TextLayout::FindStrip(float scale, int strip) const
{
    Pixels pixels = FindPixels(scale);
    const int start = strip * static_cast<int>(largestSide);
    pixels.top += start;
    // The last strip gets what is left, and any beyond it a height of 0.
    pixels.height = std::clamp(pixels.height - start, 0, static_cast<int>(largestSide));
    return pixels;
}

Rect TextLayout::ToPlace(const Pixels& pixels) const
{
    // Needs a scale above 0, which FindPixels gives whenever there is something to see.
    return {static_cast<float>(pixels.left) / pixels.scale - origin.x,
            static_cast<float>(pixels.top) / pixels.scale - origin.y, static_cast<float>(pixels.width) / pixels.scale,
            static_cast<float>(pixels.height) / pixels.scale};
}

Rect TextLayout::FindPlace(float scale, int strip) const
{
    return ToPlace(FindStrip(scale, strip));
}

TextLayout::Drawing TextLayout::Draw(float scale, int strip) const
{
    const Pixels pixels = FindStrip(scale, strip);
    if (pixels.height <= 0) return {};

    // The outlines of letters beyond the strip's edges reach into it.
    scale = pixels.scale;
    const Vector2 shadow = style.shadow;
    const bool isWhole = CountStrips(scale) == 1;
    // Extra rows above and below let the neighbours' letters take part; they are cut off at the
    // end. An outline of 2 and a shadow y of -3 at scale 2 need (2 + 3 + 1) * 2 = 12 rows.
    const int margin = isWhole ? 0 : static_cast<int>(std::ceil((style.outline + std::abs(shadow.y) + 1) * scale));
    const int rows = pixels.height + 2 * margin;
    const cairo_matrix_t place = {
        scale, 0, 0, scale, static_cast<double>(-pixels.left), static_cast<double>(margin - pixels.top)};
    const auto draw = [&](cairo_t* canvas)
    {
        if (style.outline > 0 || !(shadow == Vector2::Zero))
        {
            // The shadow comes first, then the outline, then the letters, as each covers the one
            // before. Shadow and outline share one grown shape, so the shadow is as fat as the
            // outlined letters.
            ShapeMask shape = GrowShape(FindShape(layout, pixels.width, rows, place), style.outline * scale);
            if (!(shadow == Vector2::Zero)) DrawShape(canvas, shape, shadow * scale, style.shadowColor);
            if (style.outline > 0) DrawShape(canvas, shape, Vector2::Zero, style.outlineColor);
        }
        // Set only now, because the shapes are in pixels already.
        cairo_set_matrix(canvas, &place);
        cairo_move_to(canvas, 0, 0);
        SetColor(canvas, style.color);
        pango_cairo_show_layout(canvas, layout);
    };
    Picture picture = DrawPicture(pixels.width, rows, draw);
    // In bytes, 4 to a pixel: a width of 100 and a margin of 12 make 4800 at each end.
    const auto edge = static_cast<std::ptrdiff_t>(4) * pixels.width * margin;
    picture.pixels.erase(picture.pixels.end() - edge, picture.pixels.end());
    picture.pixels.erase(picture.pixels.begin(), picture.pixels.begin() + edge);
    picture.height = pixels.height;
    return {ToPlace(pixels), std::move(picture)};
}

std::vector<Rect> TextLayout::FindCharacters(int count) const
{
    const char* text = pango_layout_get_text(layout);
    const int characters = pango_layout_get_character_count(layout);
    // From characters to bytes, as Pango's lines count: one "é" is 1 character but 2 bytes.
    const int end = static_cast<int>(g_utf8_offset_to_pointer(text, std::clamp(count, 0, characters)) - text);

    // The outer lines reach beyond the text's edges, for outlines and slanted letters.
    constexpr float beyond = 2 * largestRim;
    std::vector<Rect> places;
    float top = -beyond;
    PangoLayoutIter* iterator = pango_layout_get_iter(layout);
    do
    {
        PangoLayoutLine* line = pango_layout_iter_get_line_readonly(iterator);
        const int start = pango_layout_line_get_start_index(line);
        const int lineEnd = start + pango_layout_line_get_length(line);
        int lineTop, lineBottom;
        pango_layout_iter_get_line_yrange(iterator, &lineTop, &lineBottom);
        const bool isLast = pango_layout_iter_at_last_line(iterator);
        // Each line reaches down to where the next begins, so the places leave no gaps between
        // them.
        const float bottom = isLast ? size.y + beyond : static_cast<float>(lineBottom) / PANGO_SCALE - origin.y;
        if (lineEnd <= end)
        {
            places.push_back({-beyond, top, size.x + 2 * beyond, bottom - top});
        }
        else if (start < end)
        {
            int* ranges = nullptr;
            int rangeCount = 0;
            // Where directions mix, characters that follow each other in the text may lie apart in
            // the line, hence several ranges. The caller must free the array.
            pango_layout_line_get_x_ranges(line, start, end, &ranges, &rangeCount);
            for (int i = 0; i < rangeCount; i++)
            {
                const float left = static_cast<float>(ranges[2 * i]) / PANGO_SCALE - origin.x;
                const float right = static_cast<float>(ranges[2 * i + 1]) / PANGO_SCALE - origin.x;
                places.push_back({left, top, right - left, bottom - top});
            }
            g_free(ranges);
        }
        top = bottom;
    } while (pango_layout_iter_next_line(iterator));
    pango_layout_iter_free(iterator);
    return places;
}

float TextLayout::FindCaret(std::size_t place) const
{
    const std::size_t length = std::string_view(pango_layout_get_text(layout)).size();
    PangoRectangle caret;
    // The place counts bytes of the text that the layout holds, which may be shorter than what was
    // given; beyond its end the caret stays at the end.
    pango_layout_get_cursor_pos(layout, static_cast<int>(std::min(place, length)), &caret, nullptr);
    return static_cast<float>(caret.x) / PANGO_SCALE - origin.x;
}

bool TextLayout::IsRightToLeft() const
{
    // Reads back which of the two contexts the constructor chose.
    return pango_context_get_base_dir(pango_layout_get_context(layout)) == PANGO_DIRECTION_RTL;
}

bool TextLayout::AddFontFile(const std::filesystem::path& file)
{
    if (!FcConfigAppFontAddFile(nullptr, reinterpret_cast<const FcChar8*>(file.c_str()))) return false;
    // New font maps are needed, as the old ones may have listed their fonts already. Existing
    // layouts hold on to their old context and stay usable.
    GetContexts() = MakeContexts();
    return true;
}

} // namespace engine

#ifdef __SANITIZE_ADDRESS__
/// Fontconfig keeps its memory by offsets, which the check for leaks can't follow.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:libfontconfig";
}
/// The check guesses the size of a loaded library's thread-local memory from its address. For a graphics driver's it
/// guesses wrong in one run of 256, and crashes.
extern "C" const char* __lsan_default_options()
{
    return "print_suppressions=0:intercept_tls_get_addr=0";
}
#endif
