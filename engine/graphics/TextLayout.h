#pragma once
#include "engine/graphics/Picture.h"
#include "engine/graphics/TextStyle.h"
#include <filesystem>
#include <string_view>
#include <vector>

struct _PangoLayout;

namespace engine
{

struct TextMarkup;

/// A text with its tags, broken into lines and ready to be drawn. The anchor's column also aligns its lines.
class TextLayout
{
public:
    /// Set for the player's language. Texts with letters of that language then run as it does, whatever foreign word
    /// they begin with.
    static inline bool languageReadsFromRight = false;
    /// Designers place texts for languages that read from left to right. In others, lines keep to the other side.
    static TextAnchor AnchorForLanguage(TextAnchor anchor);

    /// The longest side of a picture, which is more than a screen has. A higher text is drawn as several strips.
    static constexpr float largestSide = 4096;

    /// With a width above 0 the lines wrap at it. Of a text that would be higher than `tallest`, only about as much is
    /// laid out as fits, from where its anchor holds it.
    TextLayout(std::string_view text, const TextStyle& style, float width, float tallest = largestSide);
    ~TextLayout();
    TextLayout(const TextLayout&) = delete;
    TextLayout& operator=(const TextLayout&) = delete;

    /// In whole pixels. An empty text is one line high.
    Vector2 GetSize() const { return size; }

    struct Drawing
    {
        Rect place;      ///< from the text's upper left corner: outlines and slanted letters may lie outside it
        Picture picture; ///< empty when there is nothing to see
    };
    /// With so many pixels of the picture for each pixel of the text's size.
    Drawing Draw(float scale = 1, int strip = 0) const;
    /// 0 when there is nothing to see.
    int CountStrips(float scale) const;
    Rect FindPlace(float scale, int strip) const;

    /// Where the first so many characters are drawn, tags not counted: whole lines, and the parts of the last one. From
    /// the text's upper left corner.
    std::vector<Rect> FindCharacters(int count) const;

    /// How far from the left a letter would come that is typed there, in a text without tags. The place is in bytes.
    float FindCaret(std::size_t place) const;
    bool IsRightToLeft() const;

    /// Makes a font file known to all later layouts. False when it is none.
    static bool AddFontFile(const std::filesystem::path& file);

private:
    _PangoLayout* layout = nullptr;
    TextStyle style;
    Vector2 origin;
    Vector2 size;

    /// Where the picture lies, in its own pixels.
    struct Pixels
    {
        int left = 0;
        int top = 0;
        int width = 0;
        int height = 0;
        float scale = 1;
    };

    void SetText(const TextMarkup& markup);
    Pixels FindPixels(float scale) const;
    Pixels FindStrip(float scale, int strip) const;
    Rect ToPlace(const Pixels& pixels) const;
};

} // namespace engine
