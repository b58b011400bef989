/*
 * Registers VariablesManager and finds shared label sets by ID.
 */
#include "scripting/VariablesManager.h"
#include "engine/reflect/Register.h"
#include "scripting/PopUpLabelData.h"
#include "scripting/Timer.h"
#include <algorithm>

REGISTER_TYPE(Vel::VariablesManager)

namespace Vel
{

PopUpLabelData* VariablesManager::GetPopUpLabelData(int ID) const
{
    // 0 is the ID of an entry that was never given one, so it must not match.
    if (ID < 1) return nullptr;

    const auto found = std::ranges::find(popUpLabelData, ID, &PopUpLabelData::id);
    return found == popUpLabelData.end() ? nullptr : found->get();
}

} // namespace Vel
