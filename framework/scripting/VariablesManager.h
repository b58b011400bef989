#pragma once
#include "engine/resources/Asset.h"
#include "scripting/VarPreset.h"
#include <memory>
#include <string>
#include <vector>

namespace Vel
{

class GVar;
class PopUpLabelData;
class Timer;

/// The game's variables and timers, as designed.
class VariablesManager : public engine::Asset
{
    REFLECT(VariablesManager, engine::Asset, vars, varPresets, updateRuntime, popUpLabelData, timers)

public:
    std::vector<std::shared_ptr<GVar>> vars; ///< games run with copies
    std::vector<VarPreset> varPresets;
    bool updateRuntime = true; ///< a choice of the editor's
    std::vector<std::shared_ptr<PopUpLabelData>> popUpLabelData;
    std::vector<std::shared_ptr<Timer>> timers; ///< each game resets them, and runs with these

    // The first that matches; none when there is none

    GVar* GetVariable(int id) const;
    GVar* GetVariable(const std::string& label) const;
    Timer* GetTimer(int id) const;
    PopUpLabelData* GetPopUpLabelData(int ID) const;
};

} // namespace Vel
