#pragma once
#include "engine/resources/Asset.h"
#include <memory>
#include <vector>

namespace Vel
{

class PopUpLabelData;
class Timer;

/// The game's variables and timers, as designed.
class VariablesManager : public engine::Asset
{
    REFLECT(VariablesManager, engine::Asset, popUpLabelData, timers)

public:
    std::vector<std::shared_ptr<PopUpLabelData>> popUpLabelData;
    std::vector<std::shared_ptr<Timer>> timers;

    PopUpLabelData* GetPopUpLabelData(int ID) const;
};

} // namespace Vel
