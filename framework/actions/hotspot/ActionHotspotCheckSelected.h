/*
 * Declares a check that is true when a given hotspot is selected, or when none is, and that can
 * also report which one it found.
 */
#pragma once
#include "actions/hotspot/HotspotReference.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

class ActionHotspotCheckSelected : public ActionCheck, public HotspotReference
{
public:
    enum class SelectedCheckMethod
    {
        SpecificHotspot,
        NoneSelected
    };

private:
    REFLECT(ActionHotspotCheckSelected, ActionCheck, hotspot, parameterID, constantID, selectedCheckMethod, includeLast,
            selectedHotspotParameterID)
    STEP(Hotspot, "Check selected", "Queries whether or not the chosen Hotspot, or no Hotspot, is currently selected.")

public:
    SelectedCheckMethod selectedCheckMethod = SelectedCheckMethod::SpecificHotspot;
    // Read for SpecificHotspot alone; NoneSelected takes no notice of it.
    bool includeLast = false;            ///< while none is selected, the last one counts
    int selectedHotspotParameterID = -1; ///< takes the selected one

    static std::shared_ptr<ActionHotspotCheckSelected> CreateNew_SpecificHotspot(Hotspot* hotspot,
                                                                                 bool includeLastSelected = false);
    static std::shared_ptr<ActionHotspotCheckSelected> CreateNew_NoneSelected();

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    // Bound by AssignValues and written by CheckCondition. The output is optional, so it is tested
    // before use.
    engine::Ref<ActionParameter> runtimeSelectedHotspotParameter;

    // Null when no hotspot counts, which is the result that NoneSelected looks for.
    Hotspot* FindSelected() const;
};
ENUM_NAMES(ActionHotspotCheckSelected::SelectedCheckMethod, SpecificHotspot, NoneSelected)

} // namespace Vel
