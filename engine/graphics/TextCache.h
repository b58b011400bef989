#pragma once
#include "engine/graphics/TextStyle.h"
#include "engine/graphics/Texture.h"
#include <deque>
#include <list>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine
{

class TextLayout;

/// A text as a texture, or as several strips of a very high one. Each is drawn when it is first shown.
class DrawnText
{
public:
    DrawnText(std::string_view text, const TextStyle& style, float width, float scale);
    ~DrawnText();

    /// In whole pixels, without outline and shadow. An empty text is one line high.
    Vector2 GetSize() const { return size; }
    /// 0 when there is nothing to see.
    int CountStrips() const { return static_cast<int>(strips.size()); }
    const Texture& GetTexture(int strip = 0);
    /// Where the strip belongs, from the text's upper left corner.
    const Rect& GetPlace(int strip = 0) const { return strips[strip].place; }
    /// The parts of a strip, from 0 to 1, that show the first so many characters of the text.
    std::vector<Rect> FindCharacters(int count, int strip = 0) const;
    /// About how many pixels it takes. Of a very high text only some are drawn.
    double GetArea() const;

private:
    std::unique_ptr<TextLayout> layout;
    Vector2 size;
    float scale;

    struct Strip
    {
        Rect place;
        bool isDrawn = false;
        Texture texture = {};
    };
    std::deque<Strip> strips;
};

/// Keeps the texts that were measured or drawn last, so that one that stays costs no more than a picture.
class TextCache
{
public:
    /// How large the text is; with a width above 0 and a style that wraps, its lines break there.
    Vector2 Measure(std::string_view text, const TextStyle& style, float width = 0)
    {
        return Find(text, style, width, 1)->GetSize();
    }

    struct Drawing
    {
        std::shared_ptr<DrawnText> text; ///< keeps the texture while it is used; none when there is nothing to see
        Vector2 corner = {};             ///< the text's upper left one
        Color tint = {};

        Rect GetPlace(int strip = 0) const
        {
            const Rect& place = text->GetPlace(strip);
            return {corner.x + place.x, corner.y + place.y, place.width, place.height};
        }
    };
    /// The text within a place whose y axis runs down, as the style's anchor says. It stays sharp when the place will
    /// be shown `scale` times as large.
    Drawing Draw(std::string_view text, const TextStyle& style, const Rect& place, float scale = 1);

    void Clear();
    std::size_t GetCount() const { return texts.size(); }

private:
    static constexpr std::size_t mostTexts = 2000;
    static constexpr double mostPixels = 16e6;

    struct Entry
    {
        std::string key;
        std::shared_ptr<DrawnText> text;
    };

    std::list<Entry> texts; ///< the last used ones first
    std::unordered_map<std::string_view, std::list<Entry>::iterator> byKey;
    double pixels = 0; ///< that all of them cover
    std::string key;   ///< of the text that is looked up

    std::shared_ptr<DrawnText> Find(std::string_view text, const TextStyle& style, float width, float scale);
    void WriteKey(std::string_view text, const TextStyle& style, float width, float scale);
    void DropOldest();
};

extern TextCache textCache;

} // namespace engine
