#include "engine/graphics/TextCache.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/TextLayout.h"
#include "engine/math/Overlap.h"
#include <cmath>

namespace engine
{

TextCache textCache;

namespace
{

/// A whole book's worth of lines on the finest screen; what comes after that is left out.
constexpr float tallest = 65'536;

/// Only then the colours must be part of the picture; any other text is drawn white, and tinted where it is shown.
bool HasOwnColors(std::string_view text, const TextStyle& style)
{
    return style.outline > 0 || !(style.shadow == Vector2::Zero) || text.find("<color=") != text.npos;
}

} // namespace

DrawnText::DrawnText(std::string_view text, const TextStyle& style, float width, float scale)
    : layout(std::make_unique<TextLayout>(text, style, width, tallest / std::max(scale, 1.0f))),
      size(layout->GetSize()),
      scale(scale)
{
    const int count = layout->CountStrips(scale);
    for (int strip = 0; strip < count; ++strip)
        strips.emplace_back().place = layout->FindPlace(scale, strip);
}

DrawnText::~DrawnText() = default;

const Texture& DrawnText::GetTexture(int strip)
{
    Strip& shown = strips[strip];
    if (!std::exchange(shown.isDrawn, true)) shown.texture.SetPicture(layout->Draw(scale, strip).picture);
    return shown.texture;
}

double DrawnText::GetArea() const
{
    return double(size.x) * scale * std::min(size.y * scale, TextLayout::largestSide);
}

std::vector<Rect> DrawnText::FindCharacters(int count, int strip) const
{
    const Rect& texturePlace = strips[strip].place;
    std::vector<Rect> parts;
    for (const Rect& place : layout->FindCharacters(count))
    {
        const Rect shown = Intersect(place, texturePlace);
        if (shown.width <= 0 || shown.height <= 0) continue;

        parts.push_back({(shown.x - texturePlace.x) / texturePlace.width,
                         (shown.y - texturePlace.y) / texturePlace.height, shown.width / texturePlace.width,
                         shown.height / texturePlace.height});
    }
    return parts;
}

TextCache::Drawing TextCache::Draw(std::string_view text, const TextStyle& style, const Rect& place, float scale)
{
    if (text.empty()) return {};

    // In steps, so that it isn't drawn anew for a hair's breadth
    scale = std::round(scale * 64) / 64;
    const std::shared_ptr<DrawnText> drawn = Find(text, style, place.width, scale);
    if (drawn->CountStrips() == 0) return {};

    // Whole pixels within the place, which keeps the letters sharp when the place lies on whole pixels itself.
    const Vector2 share = ShareOf(style.anchor);
    const float x = std::round((place.width - drawn->GetSize().x) * share.x);
    const float y = std::round((place.height - drawn->GetSize().y) * share.y);
    return {drawn, {place.x + x, place.y + y}, HasOwnColors(text, style) ? Color::White : style.color};
}

void TextCache::Clear()
{
    byKey.clear();
    texts.clear();
    pixels = 0;
}

std::shared_ptr<DrawnText> TextCache::Find(std::string_view text, const TextStyle& style, float width, float scale)
{
    TextStyle look = style;
    if (!HasOwnColors(text, style)) look.color = Color::White;
    if (!style.wraps) width = 0;

    WriteKey(text, look, width, scale);
    if (const auto known = byKey.find(key); known != byKey.end())
    {
        texts.splice(texts.begin(), texts, known->second);
        return known->second->text;
    }

    DropOldest();
    texts.push_front({key, std::make_shared<DrawnText>(text, look, width, scale)});
    byKey[texts.front().key] = texts.begin();
    pixels += texts.front().text->GetArea();
    return texts.front().text;
}

/// Everything that makes a text look as it does, as bytes behind the text itself.
void TextCache::WriteKey(std::string_view text, const TextStyle& style, float width, float scale)
{
    const auto add = [this](const auto&... values)
    { (key.append(reinterpret_cast<const char*>(&values), sizeof(values)), ...); };

    key = text;
    add(TextLayout::languageReadsFromRight, width, scale, style.font ? style.font->GetInstanceId() : 0, style.size,
        style.color, style.isBold, style.isItalic, ShareOf(style.anchor).x, style.outline, style.outlineColor,
        style.shadow, style.shadowColor);
}

void TextCache::DropOldest()
{
    while (!texts.empty() && (texts.size() >= mostTexts || pixels > mostPixels))
    {
        pixels -= texts.back().text->GetArea();
        byKey.erase(texts.back().key);
        texts.pop_back();
    }
}

} // namespace engine
