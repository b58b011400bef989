#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Keeps its object when the scene changes.
class SurviveSceneChanges : public engine::Component
{
    REFLECT(SurviveSceneChanges, engine::Component)

protected:
    void OnStarted() override;
};

} // namespace Vel
