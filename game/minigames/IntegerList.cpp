/*
 * Stores whole numbers in a variable's text and reads them back, split at the commas.
 */
#include "game/minigames/IntegerList.h"
#include "engine/core/Text.h"
#include "scripting/GVar.h"

namespace Tinmoor2::MiniGames
{

std::vector<int> ReadIntegerList(const Vel::GVar& variable)
{
    std::vector<int> numbers;
    for (const std::string& piece : engine::Split(variable.GetValue(0), ","))
    {
        const std::optional<int> number = engine::ParseInt(piece);
        // One bad piece discards the numbers before it too: "0,x,12" gives an empty list, not 0
        // alone.
        if (!number) return {};
        numbers.push_back(*number);
    }
    return numbers;
}

void WriteIntegerList(Vel::GVar& variable, const std::vector<int>& numbers)
{
    std::vector<std::string> pieces;
    for (const int number : numbers)
        pieces.push_back(std::to_string(number));
    variable.SetStringValue(engine::Join(pieces, ","), -1);
}

} // namespace Tinmoor2::MiniGames
