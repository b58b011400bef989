/*
 * Keeps one line of UTF-8 text in step with a phone's keyboard. `Open` sets the text and its
 * limits and starts SDL's text input; `Type` and `EraseLast` edit the text until `Close`, which
 * leaves it readable.
 */
#include "engine/input/ScreenKeyboard.h"
#include "engine/core/Text.h"
#include <SDL.h>

namespace engine
{

bool ScreenKeyboard::Open(std::string startText, int mostCharacters, bool onlyDigits)
{
    if (!isAvailable) return false;

    text = std::move(startText);
    characterLimit = std::max(mostCharacters, 0);
    takesOnlyDigits = onlyDigits;
    isOpen = true;
    SDL_StartTextInput();
    return true;
}

void ScreenKeyboard::Close()
{
    if (!isOpen) return;

    isOpen = false;
    SDL_StopTextInput();
}

void ScreenKeyboard::Type(std::string_view typed)
{
    if (!isOpen) return;

    // The limit counts code points, not bytes. A start text beyond it stays whole but takes
    // nothing more.
    std::size_t length = CountCodePoints(text);
    for (std::size_t position = 0; position < typed.size() && length < characterLimit;)
    {
        const char32_t character = NextCodePoint(typed, position);
        if (takesOnlyDigits && (character < U'0' || character > U'9')) continue;
        AppendCodePoint(text, character);
        length++;
    }
}

void ScreenKeyboard::EraseLast()
{
    if (!isOpen) return;

    // Continuation bytes look like 10xxxxxx: é (C3 A9) loses A9 in the loop and C3 after it.
    const auto isContinued = [](char byte) { return (byte & 0xC0) == 0x80; };
    while (!text.empty() && isContinued(text.back()))
        text.pop_back();
    if (!text.empty()) text.pop_back();
}

} // namespace engine
