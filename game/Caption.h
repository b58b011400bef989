#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <string>

namespace engine
{
class TextRenderer;
}

/// Shows what is said, on the text of its object, for as long as it takes to read it. A click ends it earlier.
class Caption : public engine::Component
{
    REFLECT(Caption, engine::Component, secondsPerLetter, shortestTime)

public:
    float secondsPerLetter = 0.055f;
    float shortestTime = 1.6f;

    void Say(const std::string& text);
    void Clear() { Say({}); }
    bool IsTalking() const { return timeLeft > 0; }

protected:
    void OnCreated() override;
    void OnFrame() override;

private:
    static constexpr float clickDelay = 0.3f; ///< so that the click which has led to it doesn't count

    engine::Ref<engine::TextRenderer> renderer;
    float timeShown = 0;
    float timeLeft = 0;

    bool IsClickedAway() const;
};
