#pragma once
#include <string>

namespace Vel
{

class Speech;

/// A place in a line where something happens: a wait, a new expression, or an event of the game's own.
struct SpeechGap
{
    static constexpr int noExpression = -1;

    int characterIndex = 0;         ///< in the text without tokens
    float waitTime = -1;            ///< in seconds; negative for expressions and for waits without an end
    bool pauseIsIndefinite = false; ///< until the player skips it
    int expressionID = noExpression;
    // "[key:value]"
    std::string tokenKey = {};
    std::string tokenValue = {};

    static SpeechGap Wait(int characterIndex, float seconds) { return {characterIndex, seconds}; }
    static SpeechGap WaitForPlayer(int characterIndex) { return {characterIndex, -1, true}; }
    static SpeechGap Expression(int characterIndex, int expressionID)
    {
        return {characterIndex, -1, false, expressionID};
    }
    static SpeechGap Token(int characterIndex, std::string key, std::string value)
    {
        return {characterIndex, 0, false, noExpression, std::move(key), std::move(value)};
    }

    /// Tells of its token, if it is one.
    void CallEvent(Speech& speech) const;
};

} // namespace Vel
