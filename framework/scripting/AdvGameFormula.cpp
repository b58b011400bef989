// Formulas
#include "engine/core/Text.h"
#include "kernel/VelDebug.h"
#include "scripting/AdvGame.h"
#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

namespace Vel
{

namespace
{

/// Reads a formula from left to right. A result is none where the formula makes no sense.
///     sum = product, then any number of ("+" or "-") product
///     product = value, then any number of ("*", "/", "%", "div" or "mod") value
///     value = any number of "-", then a number, a word or "(" sum ")"
class Formula
{
public:
    explicit Formula(std::string_view text) : text(text) {}

    std::optional<double> Calculate()
    {
        if (Peek() == '\0') return notANumber;

        const std::optional<double> result = ReadSum();
        return Peek() == '\0' ? result : std::nullopt;
    }

private:
    static constexpr double notANumber = std::numeric_limits<double>::quiet_NaN();
    static constexpr int deepestNesting = 200;

    std::string_view text; ///< what is left of it
    int nesting = 0;

    /// The next character that is no blank; 0 at the end.
    char Peek()
    {
        text.remove_prefix(std::min(text.find_first_not_of(" \t\r\n"), text.size()));
        return text.empty() ? '\0' : text.front();
    }

    bool Skip(char symbol)
    {
        if (Peek() != symbol) return false;

        text.remove_prefix(1);
        return true;
    }

    std::string_view ReadWhile(bool (*belongs)(char))
    {
        const auto end = std::ranges::find_if_not(text, belongs);
        const std::string_view word(text.begin(), end);
        text.remove_prefix(word.size());
        return word;
    }

    bool SkipWord(std::string_view word)
    {
        Peek();
        const std::string_view before = text;
        if (ReadWhile(&IsInWord) == word) return true;

        text = before;
        return false;
    }

    static bool IsInNumber(char c) { return (c >= '0' && c <= '9') || c == '.'; }
    static bool IsLetter(char c)
    {
        const bool isAscii = static_cast<unsigned char>(c) < 0x80;
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' || !isAscii;
    }
    static bool IsInWord(char c) { return IsLetter(c) || IsInNumber(c); }

    std::optional<double> ReadSum()
    {
        std::optional<double> sum = ReadProduct();
        while (sum)
        {
            const char operation = Skip('+') ? '+' : Skip('-') ? '-' : 0;
            if (operation == 0) break;

            const std::optional<double> next = ReadProduct();
            if (!next) return std::nullopt;
            *sum += operation == '+' ? *next : -*next;
        }
        return sum;
    }

    std::optional<double> ReadProduct()
    {
        std::optional<double> product = ReadValue();
        while (product)
        {
            const char operation = Skip('*')                      ? '*'
                                   : Skip('/') || SkipWord("div") ? '/'
                                   : Skip('%') || SkipWord("mod") ? '%'
                                                                  : 0;
            if (operation == 0) break;

            const std::optional<double> next = ReadValue();
            if (!next) return std::nullopt;
            if (operation == '*') *product *= *next;
            if (operation == '/') *product /= *next;
            if (operation == '%') *product = std::fmod(*product, *next);
        }
        return product;
    }

    std::optional<double> ReadValue()
    {
        double sign = 1;
        while (Skip('-'))
            sign = -sign;

        if (IsLetter(Peek())) return ReadWord();
        const std::optional<double> value = Skip('(') ? ReadParentheses() : engine::ParseDouble(ReadWhile(&IsInNumber));
        return value ? std::optional(sign * *value) : std::nullopt;
    }

    std::optional<double> ReadParentheses()
    {
        if (nesting == deepestNesting) return std::nullopt;

        ++nesting;
        const std::optional<double> result = ReadSum();
        --nesting;
        return Skip(')') ? result : std::nullopt;
    }

    /// Stands for nothing here; in a formula it is mostly a variable's text that should have been a number.
    std::optional<double> ReadWord()
    {
        ReadWhile(&IsInWord);
        return Peek() == '(' ? std::nullopt : std::optional(notANumber);
    }
};

} // namespace

double AdvGame::CalculateFormula(const std::string& formula)
{
    if (const std::optional<double> result = Formula(formula).Calculate()) return *result;

    VelDebug::LogWarning("Cannot compute formula: " + formula);
    return 0;
}

} // namespace Vel
