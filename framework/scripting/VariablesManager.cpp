/*
 * Looks up the game's variables, timers and pop-up label data by searching their lists for the
 * first entry with the given id or label.
 */
#include "scripting/VariablesManager.h"
#include "engine/reflect/Register.h"
#include "scripting/GVar.h"
#include "scripting/PopUpLabelData.h"
#include "scripting/Records.h"
#include "scripting/Timer.h"

REGISTER_TYPE(Vel::VariablesManager)

namespace Vel
{

GVar* VariablesManager::GetVariable(int id) const
{
    return FindRecord(vars, &GVar::id, id);
}

GVar* VariablesManager::GetVariable(const std::string& label) const
{
    return FindRecord(vars, &GVar::label, label);
}

Timer* VariablesManager::GetTimer(int id) const
{
    return FindRecord(timers, &Timer::id, id);
}

PopUpLabelData* VariablesManager::GetPopUpLabelData(int ID) const
{
    // An ID of 0 or less gives none, even if an entry carries it.
    return ID < 1 ? nullptr : FindRecord(popUpLabelData, &PopUpLabelData::id, ID);
}

} // namespace Vel
