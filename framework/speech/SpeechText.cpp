// The tokens and the rich text in a line
#include "characters/Char.h"
#include "engine/core/Text.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"
#include <algorithm>
#include <array>
#include <optional>

namespace Vel
{

std::u32string Speech::ToCharacters(std::string_view text)
{
    std::u32string result;
    for (std::size_t position = 0; position < text.size();)
        result += engine::NextCodePoint(text, position);
    return result;
}

std::string Speech::ToText(std::u32string_view text)
{
    std::string result;
    for (const char32_t character : text)
        engine::AppendCodePoint(result, character);
    return result;
}

int Speech::GetLengthWithoutRichText(std::string text)
{
    constexpr std::array openings = {
        "[var:", "[localvar:", "[wait:", "[continue:", "[expression:", "[paramlabel:", "[param:"};
    for (const char* opening : openings)
        text = engine::ReplaceAll(text, opening, "");
    return static_cast<int>(engine::CountCodePoints(text));
}

/// Takes the tokens out and notes their places. A token without its end is plain text.
std::string Speech::DetermineGaps(const std::string& message)
{
    // Listeners may answer with tokens again; this ends a circle.
    constexpr int mostReplacements = 100;

    speechGaps.clear();
    continueIndex = -1;

    const Dialog* dialog = KickStarter::dialog();
    const std::vector<std::string> eventKeys = dialog ? dialog->SpeechEventTokenKeys() : std::vector<std::string>();
    std::u32string text = ToCharacters(message);
    std::size_t position = 0;
    int replacements = 0;

    const auto take = [&](std::u32string_view token)
    {
        if (text.compare(position, token.size(), token) != 0) return false;
        text.erase(position, token.size());
        return true;
    };
    const auto takeValue = [&](const std::u32string& opening) -> std::optional<std::string>
    {
        if (text.compare(position, opening.size(), opening) != 0) return std::nullopt;
        const std::size_t end = text.find(U']', position);
        if (end == text.npos) return std::nullopt;

        const std::size_t start = position + opening.size();
        std::string value = ToText(std::u32string_view(text).substr(start, end - start));
        text.erase(position, end + 1 - position);
        return value;
    };
    const auto takeEvent = [&]
    {
        for (const std::string& key : eventKeys)
        {
            if (key.empty() || replacements == mostReplacements) continue;
            const auto value = takeValue(ToCharacters("[" + key + ":"));
            if (!value) continue;

            ++replacements;
            speechGaps.push_back(SpeechGap::Token(static_cast<int>(position), key, *value));
            const std::string replacement = EventManager::Call_OnRequestSpeechTokenReplacement(this, key, *value);
            text.insert(position, ToCharacters(replacement));
            if (replacement == "[" + key + ":" + *value + "]") position += ToCharacters(replacement).size();
            return true;
        }
        return false;
    };

    while ((position = text.find(U'[', position)) != text.npos)
    {
        const int index = static_cast<int>(position);
        if (take(U"[continue]")) continueIndex = index;
        else if (take(U"[hold]"))
        {
            if (continueIndex == -1) continueIndex = index;
            holdForever = true;
        }
        else if (const auto label = speaker ? takeValue(U"[expression:") : std::nullopt)
            speechGaps.push_back(SpeechGap::Expression(index, speaker->GetExpressionID(*label)));
        else if (take(U"[wait]")) speechGaps.push_back(SpeechGap::WaitForPlayer(index));
        else if (const auto seconds = takeValue(U"[wait:"))
            speechGaps.push_back(SpeechGap::Wait(index, std::max(engine::ParseFloat(*seconds).value_or(0), 0.0f)));
        else if (!takeEvent()) ++position;
    }

    std::ranges::stable_sort(speechGaps, {}, &SpeechGap::characterIndex);
    return ToText(text);
}

/// Takes the tags out of a text that scrolls, so that they can be put around each part of it.
std::string Speech::DetermineRichTextTags(const std::string& message)
{
    richTextTagInstances.clear();
    const Dialog* dialog = KickStarter::dialog();
    if (!CanScroll() || !dialog) return message;

    std::vector<RichTextTag> tags;
    for (const std::string& name : dialog->richTextTags)
    {
        if (!name.empty()) tags.emplace_back(name);
    }

    // Bytes are as good as characters to find tags; the places are counted at the end.
    std::string text = message;
    std::size_t position = 0;
    const auto takeTag = [&](const RichTextTag& tag)
    {
        const bool opens = text.compare(position, tag.openTag.size(), tag.openTag) == 0;
        const bool closes = text.compare(position, tag.closeTag.size(), tag.closeTag) == 0;
        const std::size_t end = text.find('>', position);
        if ((!opens && !closes) || end == text.npos) return false;

        const std::string written = text.substr(position, end + 1 - position);
        text.erase(position, written.size());
        const int index = static_cast<int>(engine::CountCodePoints(std::string_view(text).substr(0, position)));
        ShiftLaterPlaces(index, static_cast<int>(engine::CountCodePoints(written)));
        if (opens) richTextTagInstances.push_back({index, 0, written, tag.closeTag});
        else
        {
            for (RichTextTagInstance& instance : richTextTagInstances)
            {
                if (!instance.IsValid() && instance.closeText == tag.closeTag) instance.endIndex = index;
            }
        }
        return true;
    };
    while ((position = text.find('<', position)) != text.npos)
    {
        if (std::ranges::none_of(tags, takeTag)) ++position;
    }
    return text;
}

/// When something was taken out of the text.
void Speech::ShiftLaterPlaces(int index, int length)
{
    const auto shift = [&](int& place)
    {
        if (place > index) place = std::max(place - length, index);
    };
    shift(continueIndex);
    for (SpeechGap& gap : speechGaps)
        shift(gap.characterIndex);
}

std::string Speech::GetTextPortion(int index) const
{
    const int end = std::clamp(index, 0, static_cast<int>(characters.size()));
    const std::u32string_view text = characters;
    if (richTextTagInstances.empty()) return ToText(text.substr(0, end));

    // Each tag that has a part in it is opened and closed within it.
    std::string portion;
    for (int place = 0; place <= end && end > 0; ++place)
    {
        for (auto tag = richTextTagInstances.rbegin(); tag != richTextTagInstances.rend(); ++tag)
        {
            if (tag->IsValid() && tag->startIndex < place && std::min(tag->endIndex, end) == place)
                portion += tag->closeText;
        }
        if (place == end) break;
        for (const RichTextTagInstance& tag : richTextTagInstances)
        {
            if (tag.IsValid() && tag.endIndex > place && tag.startIndex == place) portion += tag.openText;
        }
        engine::AppendCodePoint(portion, text[place]);
    }
    return portion;
}

} // namespace Vel
