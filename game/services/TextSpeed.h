#pragma once
#include "engine/scene/Component.h"
#include <string>

namespace Vel
{
class GVar;
}

/// Lets the player choose how fast texts give way to the next ones, by a global Float variable where 1 is the usual
/// speed.
class TextSpeed : public engine::Component
{
    REFLECT(TextSpeed, engine::Component, variable, secondsPerLetter)

public:
    std::string variable = "Text speed"; ///< its label
    float secondsPerLetter = 0.055f;     ///< at the usual speed

protected:
    void OnEnabled() override;

private:
    void Apply(Vel::GVar* speed);
};
