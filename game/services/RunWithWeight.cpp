/*
 * Draws a number and adds up the weights until their sum exceeds it, so an output's chance is its
 * weight's share of the total.
 */
#include "game/services/RunWithWeight.h"
#include "engine/core/Random.h"
#include "engine/app/TypeHelp.h"
#include "engine/reflect/Register.h"
#include <algorithm>
#include <numeric>

REGISTER_TYPE(RunWithWeight)

namespace
{

const bool areWeightEndingsExplained = engine::TypeHelp::AddNote(
    &RunWithWeight::StaticType, "It has one of its 'endings' for each weight, in their order.");

} // namespace

int RunWithWeight::GetNextOutputIndex()
{
    if (NumSockets() < 1) return -1;

    // With weights 1 and 3 and a total of 10, a draw of 0 takes output 0, 1 to 3 take output 1,
    // and 4 to 9 give -1. The larger of the two totals is used, so a totalWeight that is too small
    // doesn't cut off the last outputs.
    const int drawn =
        engine::random.Range(0, std::max(totalWeight, std::accumulate(weightValues.begin(), weightValues.end(), 0)));
    int sum = 0;
    for (std::size_t output = 0; output < weightValues.size(); ++output)
    {
        sum += weightValues[output];
        if (drawn < sum) return static_cast<int>(output);
    }
    return -1;
}
