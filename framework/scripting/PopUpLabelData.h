#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "speech/ITranslatable.h"
#include <string>
#include <vector>

namespace Vel
{

/// Labels that several pop-up variables share.
class PopUpLabelData : public engine::Object, public ITranslatable
{
    REFLECT(PopUpLabelData, engine::Object, id, labels, lineID, canTranslate)

public:
    int id = 0; ///< from 1 on
    std::vector<std::string> labels;
    int lineID = -1; ///< of their translations; -1 for none
    bool canTranslate = true;

    PopUpLabelData() = default;
    /// With an ID that is none of these.
    PopUpLabelData(const std::vector<int>& usedIDs, std::vector<std::string> labels, int lineID);

    int Length() const { return static_cast<int>(labels.size()); }
    /// Empty when there is no such label.
    std::string GetValue(int index) const;
    /// All labels, joined by "]".
    std::string GetPopUpsString() const;

    bool CanTranslate() const { return canTranslate && !GetPopUpsString().empty(); }
    std::string GetTranslatableString(int /*index*/) const override { return GetPopUpsString(); }
    int GetTranslationID(int /*index*/) const override { return lineID; }
};

} // namespace Vel
