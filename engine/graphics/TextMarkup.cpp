/*
 * Splits a tagged text into plain bytes and the spans its tags cover. The constructor appends
 * plain pieces one by one and takes the text's length at that moment as a span's start or end, so
 * positions count no tag bytes. Shorten later cuts a window out of that text and moves the spans
 * along with it.
 */
#include "engine/graphics/TextMarkup.h"
#include <algorithm>
#include <array>

namespace engine
{

namespace
{

struct KnownTag
{
    std::string_view name;
    bool hasValue;
};

constexpr auto knownTags = std::to_array<KnownTag>({{"b", false},
                                                    {"i", false},
                                                    {"u", false},
                                                    {"s", false},
                                                    {"sub", false},
                                                    {"sup", false},
                                                    {"size", true},
                                                    {"color", true},
                                                    {"link", true}});

// The form has to fit too: size without a value, or b with one, stays in the text as it was
// written.
bool IsKnown(std::string_view name, bool hasValue)
{
    return std::ranges::any_of(knownTags,
                               [&](const KnownTag& tag) { return tag.name == name && tag.hasValue == hasValue; });
}

std::string_view WithoutQuotes(std::string_view value)
{
    const bool isQuoted = value.size() >= 2 && value.front() == '"' && value.back() == '"';
    return isQuoted ? value.substr(1, value.size() - 2) : value;
}

} // namespace

TextMarkup::TextMarkup(std::string_view source)
{
    // Marks a span that is still open. It is larger than the text can be long, so the last loop
    // turns it into the text's end.
    constexpr std::size_t open = std::string_view::npos;

    // False when this is no tag of ours, or closes nothing.
    const auto readTag = [&](std::string_view tag)
    {
        if (tag.starts_with('/'))
        {
            // The search runs from the back, so of two open sizes the inner one is closed first.
            // Other tags opened since then stay open, which lets pairs overlap.
            const auto last =
                std::find_if(spans.rbegin(), spans.rend(),
                             [&](const TextSpan& span) { return span.end == open && span.tag == tag.substr(1); });
            if (last == spans.rend()) return false;
            last->end = text.size();
            return true;
        }

        const std::size_t equals = tag.find('=');
        const std::string_view name = tag.substr(0, equals);
        if (!IsKnown(name, equals != tag.npos)) return false;
        const std::string_view value = equals == tag.npos ? std::string_view() : WithoutQuotes(tag.substr(equals + 1));
        spans.push_back({name, value, text.size(), open});
        return true;
    };

    while (!source.empty())
    {
        const std::size_t plain = std::min(source.find('<'), source.size());
        text += source.substr(0, plain);
        source.remove_prefix(plain);

        // The source is now empty or begins with '<'. When the tag is refused, that one character
        // becomes text and the search goes on right behind it, so a real tag after a stray '<' is
        // still found.
        const std::size_t end = source.find('>');
        if (end != source.npos && readTag(source.substr(1, end - 1)))
        {
            source.remove_prefix(end + 1);
        }
        else if (!source.empty())
        {
            text += '<';
            source.remove_prefix(1);
        }
    }

    for (TextSpan& span : spans)
        span.end = std::min(span.end, text.size());
}

void TextMarkup::Shorten(std::size_t length, float share)
{
    if (text.size() <= length) return;

    // Whole words, as far as there are any
    const auto findEdge = [this](std::size_t position)
    {
        // A blank counts only within 100 bytes. Otherwise the cut falls here, moved past the
        // continuation bytes of UTF-8 so that it splits no letter.
        const std::size_t blank = text.find_first_of(" \n", position);
        if (blank < position + 100) return blank;
        while (position < text.size() && (text[position] & 0xC0) == 0x80)
            position++;
        return position;
    };
    // Of 1000 bytes with a length of 200 and a share of 0.5, 400 are skipped; the window from 400
    // to 600 then has both ends moved forward to an edge.
    const auto before = static_cast<std::size_t>(static_cast<double>(text.size() - length) * share);
    const std::size_t first = before == 0 ? 0 : findEdge(before);
    const std::size_t last = std::max(first, findEdge(before + length));
    text = text.substr(first, last - first);
    for (TextSpan& span : spans)
    {
        // A span outside the window is kept, but becomes empty.
        span.start = std::clamp(span.start, first, last) - first;
        span.end = std::clamp(span.end, first, last) - first;
    }
}

} // namespace engine
