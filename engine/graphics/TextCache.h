#pragma once
#include "engine/graphics/TextStyle.h"
#include "engine/graphics/Texture.h"
#include <list>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace engine
{

class TextLayout;

/// A text as a texture, drawn when it is first shown.
class DrawnText
{
public:
    DrawnText(std::string_view text, const TextStyle& style, float width, float scale);
    ~DrawnText();

    /// In whole pixels, without outline and shadow. An empty text is one line high.
    Vector2 GetSize() const { return size; }
    /// None when there is nothing to see.
    const Texture* GetTexture();
    /// Where the texture belongs, from the text's upper left corner. Known once there is one.
    const Rect& GetTexturePlace() const { return texturePlace; }
    /// The parts of the texture, from 0 to 1, that show the first so many characters.
    std::vector<Rect> FindCharacters(int count) const;
    /// About how many pixels it takes.
    double GetArea() const { return double(size.x) * size.y * scale * scale; }

private:
    std::unique_ptr<TextLayout> layout;
    Vector2 size;
    float scale;
    bool isDrawn = false;
    Texture texture;
    Rect texturePlace;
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
        Rect place;
        Color tint;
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
