/*
 * Finds the key for a typed character, with small and capital letters leading to the same one.
 */
#include "engine/input/Control.h"

namespace engine
{

Control KeyOf(char32_t character)
{
    // Relies on the letters standing in order in Control: 'c' lies 2 after 'a', and A + 2 is C.
    // The digits work likewise from Alpha0.
    if (character >= U'a' && character <= U'z') return Control::A + static_cast<int>(character - U'a');
    if (character >= U'A' && character <= U'Z') return Control::A + static_cast<int>(character - U'A');
    if (character >= U'0' && character <= U'9') return Control::Alpha0 + static_cast<int>(character - U'0');

    switch (character)
    {
    case U' ': return Control::Space;
    case U'.': return Control::Period;
    case U',': return Control::Comma;
    case U'-': return Control::Minus;
    case U'=': return Control::Equals;
    case U'/': return Control::Slash;
    case U'\\': return Control::Backslash;
    case U';': return Control::Semicolon;
    case U'\'': return Control::Quote;
    case U'`': return Control::Backquote;
    case U'[': return Control::LeftBracket;
    case U']': return Control::RightBracket;
    // Characters not listed, such as '?', have no key here.
    default: return Control::None;
    }
}

} // namespace engine
