/*
 * Declares a step that renames a hotspot and offers the new name for translation through
 * ITranslatable.
 */
#pragma once
#include "actions/hotspot/HotspotReference.h"
#include "scripting/Action.h"
#include "speech/ITranslatable.h"

namespace Vel
{

class ActionRename : public Action, public HotspotReference, public ITranslatable
{
    REFLECT(ActionRename, Action, hotspot, parameterID, constantID, newName, newNameParameterID, lineID)
    NEEDS(hotspot)
    STEP(Hotspot, "Rename", "Renames a Hotspot, or an NPC with a Hotspot component.")

public:
    std::string newName; ///< an empty one changes nothing
    int newNameParameterID = -1;
    // -1 is also what CreateNew gives when no ID is named.
    int lineID = -1; ///< of the name's translations

    static std::shared_ptr<ActionRename> CreateNew(Hotspot* hotspotToRename, const std::string& newName,
                                                   int translationID = -1);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

    // The step has a single text, so the index makes no difference.
    std::string GetTranslatableString(int /*index*/) const override { return newName; }
    // Goes with newName: Run passes the same ID to SetName.
    int GetTranslationID(int /*index*/) const override { return lineID; }
};

} // namespace Vel
