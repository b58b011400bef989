#pragma once
#include "engine/resources/Asset.h"
#include <memory>
#include <vector>

namespace Vel
{

class Timer;

/// The game's variables and timers, as designed.
class VariablesManager : public engine::Asset
{
    REFLECT(VariablesManager, engine::Asset, timers)

public:
    std::vector<std::shared_ptr<Timer>> timers;
};

} // namespace Vel
