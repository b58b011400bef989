#include "game/services/RunWithWeight.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(RunWithWeight)

int RunWithWeight::GetNextOutputIndex()
{
    if (NumSockets() < 1) return -1;

    const int drawn = engine::random.Range(0, totalWeight);
    int sum = 0;
    for (std::size_t output = 0; output < weightValues.size(); ++output)
    {
        sum += weightValues[output];
        if (drawn < sum) return static_cast<int>(output);
    }
    return -1;
}
