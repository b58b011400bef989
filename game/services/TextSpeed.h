#pragma once
#include "engine/scene/Component.h"
#include <string>

namespace Vel
{
class GVar;
}

/// Lets the player choose how fast texts appear and give way to the next ones, by a global Float variable where 1 is
/// the usual speed.
class TextSpeed : public engine::Component
{
    REFLECT(TextSpeed, engine::Component, variable, secondsPerLetter, lettersPerSecond)

public:
    std::string variable = "Text speed"; ///< its label

    // At the usual speed
    float secondsPerLetter = 0.055f; ///< that a whole line stays
    float lettersPerSecond = 45;     ///< while it appears

protected:
    void OnEnabled() override;

private:
    void Apply(Vel::GVar* speed);
};
