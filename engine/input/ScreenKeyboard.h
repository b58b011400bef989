#pragma once
#include <string>
#include <string_view>

namespace engine
{

/// The keyboard that a phone shows on its screen, with the one line of text that is typed on it.
class ScreenKeyboard
{
public:
    bool isAvailable = false; ///< whether this platform has one

    /// Starts with the text. False where there is none: there, typing comes as key events only.
    bool Open(std::string startText, int mostCharacters, bool onlyDigits = false);
    void Close();
    bool IsOpen() const { return isOpen; }
    const std::string& GetText() const { return text; }

private:
    friend class Input;

    bool isOpen = false;
    bool takesOnlyDigits = false;
    std::size_t characterLimit = 0;
    std::string text;

    void Type(std::string_view typed);
    void EraseLast();
};

} // namespace engine
