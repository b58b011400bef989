#pragma once
#include "engine/scene/Component.h"

/// Marks objects that serve the designers as models.
class TemplateCreator : public engine::Component
{
    REFLECT(TemplateCreator, engine::Component)
};
