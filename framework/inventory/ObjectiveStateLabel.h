#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "speech/ITranslatable.h"

namespace Vel
{

/// How the player reads that an objective is under way, complete or failed.
class ObjectiveStateLabel : public engine::Object, public ITranslatable
{
    REFLECT(ObjectiveStateLabel, engine::Object, label, lineID)

public:
    std::string label;
    int lineID = -1; ///< of the translations

    ObjectiveStateLabel() = default;
    explicit ObjectiveStateLabel(std::string label) : label(std::move(label)) {}

    std::string GetLabel(int languageNumber) const;
    std::string GetTranslatableString(int /*index*/) const override { return label; }
    int GetTranslationID(int /*index*/) const override { return lineID; }
};

} // namespace Vel
