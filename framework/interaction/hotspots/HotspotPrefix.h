#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "speech/ITranslatable.h"
#include <string>

namespace Vel
{

/// A word of the sentence that says what a click would do.
class HotspotPrefix : public engine::Object, public ITranslatable
{
    REFLECT(HotspotPrefix, engine::Object, label, lineID)

public:
    std::string label;
    int lineID = -1; ///< of the translations

    HotspotPrefix() = default;
    explicit HotspotPrefix(std::string label) : label(std::move(label)) {}

    std::string GetTranslatableString(int /*index*/) const override { return label; }
    int GetTranslationID(int /*index*/) const override { return lineID; }
    /// As the player reads it.
    std::string GetLabel(int languageNumber) const;
};

} // namespace Vel
