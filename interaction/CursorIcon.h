#pragma once
#include "interaction/CursorIconBase.h"
#include <string>

namespace Vel
{

/// A verb: one of the things that the player can do with a hotspot.
class CursorIcon : public CursorIconBase
{
    REFLECT(CursorIcon, CursorIconBase, label, id)

public:
    std::string label = "Icon 1";
    int id = 0;

    /// The named input that selects this verb.
    std::string GetButtonName() const;
    /// As the player reads it.
    std::string GetLabel(int /*languageNumber*/) const { return label; }
};

} // namespace Vel
