#pragma once
#include "engine/canvas/Label.h"

namespace engine
{

/// A label for those who ask for rich text. It shows what any label does.
class RichLabel : public Label
{
    REFLECT(RichLabel, Label)
};

} // namespace engine
