#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// The languages of the running game.
class RuntimeLanguages : public engine::Component
{
    REFLECT(RuntimeLanguages, engine::Component)

public:
    void OnInitPersistentEngine() {}
};

} // namespace Vel
