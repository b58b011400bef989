#pragma once

namespace Vel
{

class Char;

/// Seconds that the character needs to the end of the path that it follows.
float GetWalkingTime(const Char& character);

} // namespace Vel
