#pragma once
#include <vector>

namespace Vel
{
class GVar;
}

namespace Tinmoor2::MiniGames
{

// A text variable that holds whole numbers, as "0,3,12".

/// Empty when the text is, or holds anything else.
std::vector<int> ReadIntegerList(const Vel::GVar& variable);
void WriteIntegerList(Vel::GVar& variable, const std::vector<int>& numbers);

} // namespace Tinmoor2::MiniGames
